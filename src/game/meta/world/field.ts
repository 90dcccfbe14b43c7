// A field to walk on, seen from above: x runs to the right and y down, in world units. Angles turn from +x to +y.
import { between, type Random } from '../../core/chance';
import { stageOf } from '../../rules/combat';
import type { SpeciesId } from '../../rules/creatures';
import type { CreatureRecord } from '../save-record';

export interface Spot {
  x: number;
  y: number;
}

export interface Round extends Spot {
  r: number;
}

export interface Obstacle extends Round {
  kind: string;
}

/** Only drawn; `seed` varies its look. */
export interface Decoration extends Round {
  seed: number;
}

export type PickupKind = 'chest' | 'gem' | 'coin' | 'dna';

export interface Pickup extends Round {
  kind: PickupKind;
  taken: boolean;
}

export interface Body extends Round {
  sp: SpeciesId;
  stage: number;
  vx: number;
  vy: number;
  aim: number;
  hitFlash: number;
}

interface Walker extends Body {
  speed: number;
}

export interface WildCreature {
  sp: SpeciesId;
  lvl: number;
  prism?: 1;
}

export interface Roamer extends Body, WildCreature {
  /** Seconds to its next turn. */
  wanderTimer: number;
}

export interface Field {
  W: number;
  H: number;
  obstacles: Obstacle[];
  decos: Decoration[];
  chests: Pickup[];
  roamers: Roamer[];
  me: Walker;
}

/** How much farther than touching the walker reaches. */
export const REACH = { pickup: 8, roamer: 10 };
const WALKER_RADIUS = 24;
const LARGEST_SOLID = 42;

/** In the middle of a square field, facing up. */
export function exploreMe(lead: Pick<CreatureRecord, 'sp' | 'stage'>, side: number, speed: number): Walker {
  const standing = { vx: 0, vy: 0, aim: -Math.PI / 2, hitFlash: 0 };
  return {
    x: side / 2,
    y: side / 2,
    r: WALKER_RADIUS,
    speed,
    sp: lead.sp,
    stage: stageOf(lead),
    ...standing,
  };
}

export function isPool({ kind }: Pick<Obstacle, 'kind'>): boolean {
  return kind === 'water' || kind === 'lava';
}

/** Pools keep their size. Anything taller would hide a creature. */
export function cutToSize(obstacle: Obstacle): Obstacle {
  return isPool(obstacle) ? obstacle : { ...obstacle, r: Math.min(obstacle.r, LARGEST_SOLID) };
}

export function distance(one: Spot, other: Spot): number {
  const across = one.x - other.x;
  const down = one.y - other.y;
  return Math.sqrt(across * across + down * down);
}

export function anySpot(chance: Random, side: number, margin: number): Spot {
  return { x: between(chance, margin, side - margin), y: between(chance, margin, side - margin) };
}

/** The first spot that is not refused, or else the last one drawn. */
export function drawUntilFree(draws: number, draw: () => Spot, isRefused: (spot: Spot) => boolean): Spot {
  let spot = draw();
  for (let drawn = 1; drawn < draws && isRefused(spot); drawn++) spot = draw();
  return spot;
}

export function isNearAny(spot: Spot, obstacles: readonly Obstacle[], gap: number): boolean {
  return obstacles.some((obstacle) => distance(spot, obstacle) < obstacle.r + gap);
}
