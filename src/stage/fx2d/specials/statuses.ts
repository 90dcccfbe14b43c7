// What befalls a foe shows as particles of its own around the ring.
import type { StatusTimer } from '../../../game/rules/abilities';
import type { EmitterDef } from '../engine';
import { type SuperKit, smokeDef } from '../player';

/**
 * The y axis points down the screen, so a quarter turn backwards points up.
 */
const UP = -Math.PI / 2;

/** In the colours of the effect, or those given. */
export function risingEmbers({ hot, mid, deep }: SuperKit, changes?: Partial<EmitterDef>): EmitterDef {
  return {
    frames: ['fire_embers', 'glow'],
    life: [0.7, 1.2],
    speed: [30, 130],
    spread: 1.3,
    direction: UP,
    drag: 0.8,
    size: [10, 18],
    colours: [hot, mid, deep],
    alpha: [0, 0, 0.12, 1, 0.7, 0.8, 1, 0],
    scale: [0, 1, 1, 0.4],
    ...changes,
  };
}

/**
 * The satisfies clause checks each key against StatusTimer yet keeps the exact keys, from which
 * ShownStatus is made. Entries that leave out the kit look the same for every species, so a status
 * can be told by its colour.
 */
export const STATUS_LOOKS = {
  dizzyT: () => ({
    frames: 'ice_sparkle',
    life: [0.8, 1.2],
    speed: [8, 40],
    spin: [-6, 6],
    size: [16, 26],
    colours: [0xffe066, 0xfff4b0],
    alpha: [0, 0, 0.2, 1, 1, 0],
    scale: [0, 0.3, 0.3, 1.1, 1, 0.7],
  }),
  blindT: (kit) =>
    smokeDef(kit, {
      colours: [0x15151f, 0x2a2a40],
      size: [50, 74],
      speed: [10, 50],
      alpha: [0, 0, 0.2, 0.6, 1, 0],
      alphaMax: 0.6,
    }),
  frozenT: () => ({
    frames: 'ice_shards',
    life: [0.7, 1],
    speed: [4, 20],
    size: [30, 46],
    rotation: [-0.5, 0.5],
    colours: [0xffffff, 0xa8ecff],
    alpha: [0, 0, 0.15, 1, 0.8, 1, 1, 0],
    scale: [0, 0.2, 0.25, 1.1, 1, 0.9],
  }),
  // A negative speed sends the dust backwards along its heading; shrunkT draws its lights together
  // in the same way.
  slowT: (kit) =>
    smokeDef(kit, { colours: [0xc2a070, 0x7a6a50], speed: [-70, -30], size: [30, 46], lift: 6 }),
  burnT: (kit) => risingEmbers(kit, { colours: [0xffffff, 0xffc040, 0xff7a20] }),
  // The negative gravity works upward, so the bubbles of light gain height. In wetT it is positive
  // and works against the lift, so that the drops fall again.
  poisonedT: () => ({
    frames: 'glow',
    life: [1, 1.5],
    speed: [10, 40],
    spread: 1.6,
    direction: UP,
    gravity: -50,
    size: [10, 18],
    colours: [0xd8ff7a, 0x84e040],
    alpha: [0, 0, 0.25, 0.9, 1, 0],
  }),
  wetT: () => ({
    frames: 'water_spray',
    life: [0.5, 0.8],
    speed: [20, 70],
    lift: 140,
    gravity: 520,
    size: [20, 34],
    colours: [0xffffff, 0x4cc8ff],
    alpha: [0, 1, 1, 0],
  }),
  shrunkT: () => ({
    frames: 'glow',
    life: [0.4, 0.6],
    speed: [-80, -40],
    size: [14, 22],
    colours: 0xffffff,
    alpha: [0, 1, 1, 0],
  }),
} as const satisfies Partial<Record<StatusTimer, (kit: SuperKit) => EmitterDef>>;

/**
 * Follows the table by itself. A new look also passes the filter in specialRecipe without a change
 * there.
 */
export type ShownStatus = keyof typeof STATUS_LOOKS;

/** At each of ten places around the ring one particle, a little further out for each status before it. */
export const STATUS_RING = { particles: 10, turn: 0.3, radius: 0.8, wider: 0.12, flatness: 0.9 };
