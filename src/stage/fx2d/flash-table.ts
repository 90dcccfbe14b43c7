// The painted flashes: each one's size in sprite pixels, and the anchor that lands on the point where it plays.

export type FlashName = keyof typeof FLASHES;

export const FLASHES = {
  levelup: { frames: 6, w: 160, h: 135, ox: 80, oy: 116.1 },
  'evolve-gold': { frames: 6, w: 160, h: 146, ox: 80, oy: 87.6 },
  'evolve-prism': { frames: 6, w: 160, h: 146, ox: 80, oy: 87.6 },
} as const;

export function framePaths(name: FlashName): string[] {
  return Array.from({ length: FLASHES[name].frames }, (_, frame) => `assets/vfx/fx/${name}-f${frame}.webp`);
}
