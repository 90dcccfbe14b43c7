// How each hat sits, and how each kind of body carries one.
import { isOwnKey } from '../../../game/core/own';
import { hasModel } from '../models/catalog';

/**
 * `k` scales the hat; `drop` sinks it below the head's top, as a share of the head's height;
 * `brim` is its radius at the seat, or 0 for one that horns cannot pierce.
 */
export const HAT3D_SEATS = {
  santa: { k: 1.1, drop: 0.1, brim: 0.45 },
  beanie: { k: 1.05, drop: 0.12, brim: 0.49 },
  earmuffs: { k: 1.3, drop: 0.45, brim: 0 },
  elf: { k: 1.05, drop: 0.1, brim: 0.44 },
  antlers: { k: 1.25, drop: 0.1, brim: 0 },
  tophat: { k: 0.95, drop: 0.08, brim: 0.57 },
  ginger: { k: 1.05, drop: 0.1, brim: 0.46 },
  northstar: { k: 1, drop: 0.08, brim: 0.48 },
} as const;

export type HatId = keyof typeof HAT3D_SEATS;

/** These leave the top of the head free, and with it the creature's crest. */
export const OPEN_HATS: ReadonlySet<HatId> = new Set(['earmuffs', 'antlers']);

/** `up` and `fwd` are shares of the head's height and depth. */
export interface BodyPlan {
  readonly up: number;
  readonly fwd: number;
  readonly pitch: number;
}

const HAT_BODY_PLANS = {
  quad: { up: -0.05, fwd: -0.1, pitch: 0.1 },
  biped: { up: -0.08, fwd: -0.05, pitch: 0 },
  bird: { up: -0.08, fwd: -0.1, pitch: 0.05 },
  serpent: { up: -0.1, fwd: -0.15, pitch: 0.05 },
  octo: { up: -0.05, fwd: 0, pitch: 0 },
} as const satisfies Record<string, BodyPlan>;

const { quad, biped, bird, serpent, octo } = HAT_BODY_PLANS;

/** Every other species walks on four legs. A heap of moss, stone or wool lifts the hat, and so do a frog's eyes. */
const SPECIES_PLANS = {
  stonegolem: { ...biped, up: 0.12 },
  sparkhorn: { ...quad, up: 0.16 },
  leafmantis: biped,
  rootkin: biped,
  mudgolem: biped,
  irongrove: biped,
  gravemoth: bird,
  boltpyrax: bird,
  boulderawk: { ...bird, up: 0.08 },
  thornraven: bird,
  nightraven: bird,
  swampserpent: { ...serpent, up: 0.1 },
  aquaserpent: serpent,
  mistviper: serpent,
  voidwyrm: serpent,
  krakling: octo,
};

export function isHatId(value: unknown): value is HatId {
  return isOwnKey(HAT3D_SEATS, value);
}

/** The id may carry its stage letter. */
export function bodyPlanFor(id: string): BodyPlan | undefined {
  const species = id.replace(/-[abc]$/, '');
  if (isOwnKey(SPECIES_PLANS, species)) return SPECIES_PLANS[species];
  return hasModel(species) ? quad : undefined;
}
