// What a prismatic creature looks like and does: an echo that follows its super, a rider on its basic hits.
import type { EchoStep, PrismPalette, PrismRider } from '../prism-types';
import type { ElementId } from './elements';
import type { SpeciesId } from './species';

/**
 * The two parts that a single species may override, kept apart from the palette so that
 * PRISM_SPECIES cannot change colours. PRISM_TYPES requires both parts for each element, which
 * leaves no element without a default, while PRISM_SPECIES takes them as Partial, so a species may
 * name one and keep its type's other. For example cinderfox, a fire species, gives only a rider
 * with t 3 and dps 7 in place of 2.5 and 6, and the two fire echo steps still stand for it.
 */
interface PrismPowers {
  /**
   * A list, because one echo is made of several steps, two or three in these tables, each with its
   * own `op` and the numbers that go with it. An override must list every step it wants to keep:
   * thornstag enlarges the nature ring from r 160 to 175 and the field from 125 to 140, and
   * repeats the heal of 0.12 unchanged, since leaving it out would drop the heal. The readonly
   * marks are checked at compile time only, and nothing here freezes the arrays.
   */
  readonly echo: readonly EchoStep[];
  /**
   * One object whose `kind` goes with its other fields. To change a single number an override must
   * restate the rest: stonegolem lowers `kb` from 70 to 40 and repeats the earth values for
   * `shredT`, `shred`, `every` and `staggerT`.
   */
  readonly rider: PrismRider;
}

// biome-ignore format: palette, echo and rider of each type in a few lines
export const PRISM_TYPES: Readonly<Record<ElementId, PrismPalette & PrismPowers>> = {
  fire: {
    core: '#fff1c2', glow: '#ff7a3c', accent: '#ffb347', prismA: '#c084fc', prismB: '#67e8f9', particle: 'ember',
    echo: [
      { op: 'field', r: 110, t: 3.5, dps: 20, status: { burnT: 2.5 } },
      { op: 'shards', n: 8, dmg: 18, spd: 330, r: 8, burnOnHit: 2 },
    ],
    rider: { kind: 'burn', t: 2.5, dps: 6 },
  },
  water: {
    core: '#e0fbff', glow: '#37bdf8', accent: '#7dd3fc', prismA: '#a78bfa', prismB: '#f0abfc', particle: 'bubble',
    echo: [
      { op: 'wave', spd: 240, r: 66, base: 70, wet: 5 },
      { op: 'ring', r: 130, dmg: 20, status: { wetT: 4, slowT: 1.5 } },
    ],
    rider: { kind: 'soak', wetT: 3, slowT: 0.9, every: 3, burst: 0.35, burstR: 70 },
  },
  nature: {
    core: '#eaffd9', glow: '#56d97a', accent: '#a3e635', prismA: '#67e8f9', prismB: '#fde68a', particle: 'leaf',
    echo: [
      { op: 'ring', r: 160, dmg: 32, status: { slowT: 2.5 } },
      { op: 'field', r: 125, t: 3.2, dps: 8, status: { slowT: 1.2 } },
      { op: 'heal', frac: 0.12 },
    ],
    rider: { kind: 'snare', poisonT: 2.2, every: 3, rootT: 0.55 },
  },
  storm: {
    core: '#f5edff', glow: '#b07cff', accent: '#facc15', prismA: '#67e8f9', prismB: '#f472b6', particle: 'spark',
    echo: [
      { op: 'field', r: 115, t: 3, dps: 12, status: { slowT: 1 } },
      { op: 'ring', r: 130, dmg: 22, status: { frozenT: 0.6 } },
      { op: 'shards', n: 6, dmg: 16, spd: 420, r: 7, slowOnHit: 1 },
    ],
    rider: { kind: 'spark', frac: 0.3, r: 170 },
  },
  earth: {
    core: '#fff3dc', glow: '#e0a35e', accent: '#fcd34d', prismA: '#93c5fd', prismB: '#f0abfc', particle: 'shard',
    echo: [
      { op: 'self', status: { damageReductionT: 2.5 } },
      { op: 'ring', r: 140, dmg: 30, status: { slowT: 1.5 } },
      { op: 'shards', n: 8, dmg: 20, spd: 300, r: 10 },
    ],
    rider: { kind: 'crush', shredT: 3, shred: 0.1, every: 3, kb: 70, staggerT: 0.35 },
  },
  shadow: {
    core: '#f1e9ff', glow: '#9b6dff', accent: '#c4b5fd', prismA: '#67e8f9', prismB: '#fb7185', particle: 'wisp',
    echo: [
      { op: 'field', r: 115, t: 3.5, dps: 15, status: { poisonedT: 2 } },
      { op: 'drain', r: 140, dmg: 26, heal: 0.6, status: { blindT: 1.5 } },
    ],
    rider: { kind: 'drain', steal: 0.15, every: 3, blindT: 1.2 },
  },
  ice: {
    core: '#f0f9ff', glow: '#93c5fd', accent: '#e0f2fe', prismA: '#c4b5fd', prismB: '#f9a8d4', particle: 'snow',
    echo: [
      { op: 'field', r: 115, t: 3.5, dps: 11, status: { slowT: 1.5 } },
      { op: 'ring', r: 120, dmg: 20, status: { frozenT: 0.8 } },
      { op: 'shards', n: 8, dmg: 16, spd: 340, r: 8, slowOnHit: 1.5 },
    ],
    rider: { kind: 'chill', slowT: 1.2, every: 4, freezeT: 0.7 },
  },
};

/** An echo or a rider here replaces that of the species' type as a whole. */
export const PRISM_SPECIES: Readonly<Partial<Record<SpeciesId, Partial<PrismPowers>>>> = {
  blazelion: {
    echo: [
      { op: 'field', r: 125, t: 3.6, dps: 22, status: { burnT: 3 } },
      { op: 'shards', n: 10, dmg: 18, spd: 340, r: 9, burnOnHit: 2.5 },
    ],
    rider: { kind: 'burn', t: 2.5, dps: 6, flare: 0.5, flareR: 80 },
  },
  thornstag: {
    echo: [
      { op: 'ring', r: 175, dmg: 36, status: { slowT: 3 } },
      { op: 'field', r: 140, t: 3.2, dps: 9, status: { slowT: 1.4 } },
      { op: 'heal', frac: 0.12 },
    ],
    rider: { kind: 'snare', poisonT: 2.2, every: 1, rootT: 0.5 },
  },
  aquaserpent: {
    echo: [
      { op: 'wave', spd: 220, r: 76, base: 80, wet: 6 },
      { op: 'ring', r: 130, dmg: 20, status: { wetT: 4, slowT: 1.5 } },
    ],
    rider: { kind: 'soak', wetT: 3, slowT: 0.9, every: 3, burst: 0.35, burstR: 70, curBonus: 1 },
  },
  cinderfox: { rider: { kind: 'burn', t: 3, dps: 7 } },
  voltfox: { rider: { kind: 'spark', frac: 0.3, r: 170, chainBonus: 1, chainMult: 0.8 } },
  stonegolem: { rider: { kind: 'crush', shredT: 3, shred: 0.1, every: 3, kb: 40, staggerT: 0.35 } },
};
