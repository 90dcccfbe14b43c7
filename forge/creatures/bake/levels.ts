// The two levels of detail and what each may weigh.

export interface Level {
  readonly suffix: string;
  readonly triangles: number;
  readonly bytes: number;
  readonly positionBits: number;
  readonly colorBits: number;
}

export const LEVELS = {
  hero: { suffix: '.glb', triangles: 12_000, bytes: 180_000, positionBits: 13, colorBits: 9 },
  foe: { suffix: '.foe.glb', triangles: 3500, bytes: 60_000, positionBits: 10, colorBits: 8 },
} as const satisfies Record<string, Level>;

export type LevelName = keyof typeof LEVELS;

/** Of the lit material. */
export const ROUGHNESS = 0.66;
