// How each kind of minion looks in 3D, which file shows it, and which species summon it. Every file faces +z.
import { Color } from 'three';
import { own } from '../../../../../game/core/own';
import type { SpeciesId } from '../../../../../game/rules/creatures';
import { zoneElementColor } from '../../../../kit3d/element-colors';

export const MINION_MODEL_BASE = '/models/minions/';

export const CLIP_ROLES = ['idle', 'walk', 'run', 'fly', 'attack'] as const;
export type ClipRole = (typeof CLIP_ROLES)[number];

interface VariantRow {
  readonly file: string;
  readonly h?: number;
  /** Laid across its heading. */
  readonly across?: boolean;
}

export interface MinionKind {
  /** Absent for the ghost, which is a creature's model. */
  readonly file?: string;
  /** By element for turrets, by the owner's species for posts. */
  readonly variants?: Readonly<Record<string, VariantRow>>;
  /** Height, and height above the floor, in radii. */
  readonly h: number;
  readonly lift?: number;
  /** Factor on its brightness. */
  readonly tone?: number;
  readonly tintByType?: boolean;
  /** Multiplies the file's colours, where the element does not tint them. */
  readonly color?: number;
  /** Red, green and blue of its file are multiplied by these as well, so that it does not melt into its owner. */
  readonly coat?: readonly [red: number, green: number, blue: number];
  /** A kind with clips moves about and faces its heading; the others stand and sway. */
  readonly clips?: readonly ClipRole[];
  /** The ground speed at which a clip plays at its own rate. */
  readonly strides?: Partial<Record<ClipRole, number>>;
  /** Others stand until they are fully there. */
  readonly isBornRunning?: boolean;
  /** In radians away from the camera, which would otherwise see little but its back. */
  readonly lean?: number;
  readonly sway?: number;
  readonly bob?: number;
}

export interface MinionVariant {
  readonly url: string;
  readonly h: number;
  readonly across: boolean;
}

export const MINION_KINDS = {
  cub: {
    file: 'cub.glb',
    h: 3.9,
    tone: 1.3,
    tintByType: true,
    coat: [1.25, 1.8, 3.7],
    clips: ['idle', 'walk', 'attack'],
    strides: { walk: 40, run: 128 },
  },
  herd: {
    file: 'herd.glb',
    h: 3.5,
    tone: 1.15,
    clips: ['idle', 'run'],
    isBornRunning: true,
    lean: 0.42,
    strides: { run: 190 },
  },
  crow: { file: 'crow.glb', h: 3.2, lift: 1.3, tone: 2.2, color: 0xa070ff, clips: ['idle', 'fly', 'attack'] },
  shroom: { file: 'shroom.glb', h: 2.4, sway: 0.05, bob: 0.02 },
  totem: { file: 'totem.glb', h: 4.4, sway: 0.015, bob: 0.015 },
  turret: {
    file: 'turret-poison.glb',
    h: 4.6,
    sway: 0.03,
    bob: 0.02,
    variants: { storm: { file: 'turret-storm.glb' } },
  },
  post: {
    file: 'minion-post.glb',
    h: 2.4,
    tintByType: true,
    variants: {
      glacieraptor: { file: 'minion-wall.glb', h: 1.05, across: true },
      irongrove: { file: 'minion-post-irongrove.glb' },
      voltstag: { file: 'minion-post-voltstag.glb' },
      stonegolem: { file: 'minion-post-stonegolem.glb', h: 1.2, across: true },
    },
  },
  ghost: { h: 3.4, tintByType: true },
} as const satisfies Record<string, MinionKind>;

export const GHOST_LOOK = { creature: 'phantomfang', opacity: 0.55, rim: 1, color: 0xbfe6ff } as const;

/** The kind that a species' super summons, and its variant. */
export const MINION_SPECIES: Readonly<
  Partial<Record<SpeciesId, readonly [kind: keyof typeof MINION_KINDS, variant?: string]>>
> = {
  blazelion: ['cub'],
  sparkhorn: ['herd'],
  nightraven: ['crow'],
  phantomfang: ['ghost'],
  gravemoss: ['shroom'],
  cryswolf: ['totem'],
  thundermane: ['turret', 'storm'],
  briarwing: ['turret', 'poison'],
  glacieraptor: ['post', 'glacieraptor'],
  voltstag: ['post', 'voltstag'],
  irongrove: ['post', 'irongrove'],
  stonegolem: ['post', 'stonegolem'],
};

const WHITE = new Color(0xffffff);

export function minionKind(name: string): MinionKind | undefined {
  return own(MINION_KINDS, name);
}

/** A key without a variant of its own gets the kind's plain file. Nothing for the ghost and unknown kinds. */
export function minionVariant(name: string, key?: string): MinionVariant | undefined {
  const kind = minionKind(name);
  if (!kind?.file) return undefined;
  const row = kind.variants && own(kind.variants, key);
  return {
    url: MINION_MODEL_BASE + (row?.file ?? kind.file),
    h: row?.h ?? kind.h,
    across: row?.across ?? false,
  };
}

/** The pale element colour that tinted models are multiplied by. */
export function minionTint(element: string, into: Color): Color {
  return into.set(zoneElementColor(element)).lerp(WHITE, 0.6);
}
