// Bursts in all directions: plain, by the element of who was knocked out, and by the species of a super.
import { own } from '../../../game/core/own';
import type { ElementId, SpeciesId } from '../../../game/rules/creatures';
import { anyDirection, flying, isLowQuality, lasting, scatter, within } from './scatter';
import type { ParticleShape, VfxParticle, VfxState } from './types';

type Burst = readonly [count: number, speed: number, seconds: number, colour: string, size: number];

interface ElementBurst {
  shape: ParticleShape;
  count: number;
  speed: number;
  seconds: number;
  /** What sets its particles apart. */
  habit?(particle: VfxParticle): Partial<VfxParticle>;
}

/**
 * Called from a `habit`, so each particle gets its own spin, in either direction, and its own
 * starting angle.
 */
const tumbling = (most: number) => ({ spin: within([-most, most]), rot: anyDirection() });

// biome-ignore format: a row for each element
const ELEMENT_BURSTS: Record<ElementId, ElementBurst> = {
  fire: { shape: 'ember', count: 22, speed: 130, seconds: 0.85, habit: ({ vy }) => ({ vy: vy - within([50, 100]) }) },
  water: { shape: 'droplet', count: 20, speed: 230, seconds: 0.65, habit: () => ({ grav: 420 }) },
  nature: { shape: 'leaf', count: 18, speed: 150, seconds: 1.05, habit: ({ vy }) => ({ vy: vy - 10, wander: true, ...tumbling(3) }) },
  storm: { shape: 'zigzag', count: 16, speed: 320, seconds: 0.42 },
  shadow: { shape: 'wisp', count: 14, speed: 90, seconds: 1.15, habit: () => ({ r: within([6, 12]), wander: true }) },
  earth: { shape: 'shard', count: 20, speed: 190, seconds: 0.75, habit: () => ({ grav: 260, ...tumbling(7) }) },
  ice: { shape: 'shard', count: 18, speed: 210, seconds: 0.7, habit: () => tumbling(7) },
};

/**
 * Speed and size are upper bounds, which `spawnParticles` scales down for each particle:
 * voltstag's 140 and 4 become speeds from 56 to 140 and radii from 1.8 to 4.
 */
const SUPER_BURSTS: Partial<Record<SpeciesId, Burst>> = {
  boltpyrax: [16, 200, 0.6, '#facc15', 6],
  lavabeast: [22, 280, 1.1, '#ef4444', 8],
  mudgolem: [18, 220, 0.9, '#78716c', 7],
  voltstag: [10, 140, 0.6, '#a3e635', 4],
  irongrove: [12, 140, 0.7, '#4d7c0f', 5],
  voidwyrm: [20, 200, 1, '#581c87', 8],
  gravemoth: [20, 70, 0.5, '#365314', 3],
  scorchtalon: [18, 240, 1, '#fb923c', 7],
  thundermane: [20, 260, 1.2, '#facc15', 8],
  emberveil: [16, 210, 0.9, '#f97316', 6],
  briarblade: [12, 180, 0.7, '#4ade80', 5],
  thornwolf: [14, 200, 0.8, '#86efac', 5],
  shockglacer: [10, 130, 0.6, '#7dd3fc', 4],
  swampserpent: [16, 200, 0.9, '#78716c', 6],
  sparkhorn: [16, 210, 0.9, '#a3e635', 6],
  rootkin: [12, 150, 0.8, '#4d7c0f', 5],
  galestrike: [14, 200, 0.9, '#a8a29e', 5],
  voidgale: [18, 190, 0.9, '#581c87', 7],
  gravemoss: [20, 250, 1, '#365314', 7],
  pyroclast: [24, 290, 1.2, '#ef4444', 9],
};
const USUAL_CAP = 80;

/** Nothing once the list is over its cap; but a burst is never cut short. */
export function spawnParticles(
  parts: VfxParticle[],
  x: number,
  y: number,
  [count, speed, seconds, col, size]: Burst,
  cap = USUAL_CAP,
): void {
  // Checked once, before the burst: with the usual cap a list of 80 still takes a whole burst and
  // one of 81 takes none. Low quality halves the limit to 40.
  if (parts.length > (isLowQuality() ? cap / 2 : cap)) return;
  scatter(parts, count, () => ({
    x,
    y,
    col,
    r: size * within([0.45, 1]),
    ...flying(speed * within([0.4, 1])),
    ...lasting(seconds),
  }));
}

/**
 * `element` may be any string. A known one gets its own burst plus white sparks, and neither looks
 * at a cap; any other gets two plain bursts, which do.
 */
export function koElementBurst(
  parts: VfxParticle[],
  x: number,
  y: number,
  element: string,
  col: string,
): void {
  const burst = own(ELEMENT_BURSTS, element);
  if (!burst) {
    spawnParticles(parts, x, y, [18, 270, 0.9, col, 9]);
    // Checks the cap again with the first burst already in the list, so the white one can be
    // missing: at normal quality, 70 particles and 18 more are over 80.
    spawnParticles(parts, x, y, [10, 185, 0.55, '#ffffff', 5]);
    return;
  }
  const { shape, count, speed, seconds, habit } = burst;
  scatter(parts, count, () => {
    // Only the starting time varies, while `maxT` stays the same for the burst. For fire, `t` lies
    // between 0.595 and 1.02 with a `maxT` of 0.85, so the particles don't all go out together.
    const life = { t: seconds * within([0.7, 1.2]), maxT: seconds };
    const particle = { x, y, col, shape, r: within([4, 8]), ...flying(speed * within([0.45, 1.1])), ...life };
    // The habit sees the finished particle and is spread last, so its values win. Fire turns a
    // `vy` of 20 into one between -80 and -30, which is upwards, and shadow replaces the radius.
    // Storm has no habit, and spreading undefined adds nothing.
    return { ...particle, ...habit?.(particle) };
  });
  // The same white sparks for every known element, gone sooner than its own particles.
  scatter(parts, 8, () => ({
    x,
    y,
    col: '#ffffff',
    r: within([3, 5]),
    ...flying(150 * within([0.5, 1.1])),
    ...lasting(0.4),
  }));
}

interface SuperBurstExtras {
  /** Takes the rings. */
  state?: VfxState;
  /**
   * Asks for a small ring besides the particles. It needs `state` as well.
   */
  ringCol?: string;
  fallbackCol?: string;
}

/** A species without a burst of its own shows nothing unless it is given `fallbackCol`. */
export function superBurstAt(
  parts: VfxParticle[],
  x: number,
  y: number,
  sp: string,
  { state, ringCol, fallbackCol }: SuperBurstExtras = {},
): void {
  // Does nothing without `state`. Rings start at radius 0 and go to another list than the
  // particles, so the particle cap doesn't hold them back.
  const ring = (col: string, maxR: number, seconds: number) =>
    state?.magicBursts.push({ x, y, col, r: 0, maxR, ...lasting(seconds) });
  const burst = own(SUPER_BURSTS, sp);
  if (burst) spawnParticles(parts, x, y, burst);
  else if (fallbackCol) {
    // The general burst brings its own wide ring of 150, which a species with its own burst
    // doesn't get.
    spawnParticles(parts, x, y, [16, 200, 0.9, fallbackCol, 6]);
    ring(fallbackCol, 150, 0.4);
  } else return;
  // Reached with either kind of burst, so a fallback with `ringCol` shows two rings, 150 and 60
  // wide in radius.
  if (ringCol) ring(ringCol, 60, 0.3);
}
