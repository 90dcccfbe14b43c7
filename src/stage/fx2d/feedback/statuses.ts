// The particles that a body gives off for as long as it burns, drips or reels.
import { pickOne } from '../../../game/core/chance';
import { clamp } from '../../../game/core/numbers';
import { own } from '../../../game/core/own';
import { anyDirection, isLowQuality, lasting, within } from './scatter';
import type { ParticleShape, Range, VfxParticle } from './types';

interface Emitter {
  /** Particles a second. */
  rate: number;
  /** One that is listed twice comes twice as often. */
  shapes: readonly ParticleShape[];
  /**
   * Picked anew for each particle, independently of its shape.
   */
  colours: readonly string[];
  /** Without it they circle over the head. */
  drift?: { vx: Range; vy: Range };
  seconds: Range;
  /**
   * The radius before `emitted` multiplies it by the body's scale and by 1.25.
   */
  size: Range;
  /**
   * Reaches only the particles whose shape is in `FALLING_SHAPES`, so a wet body's droplets fall
   * while its bubbles keep their speed.
   */
  gravity?: number;
  /**
   * The fastest turn in radians a second; each particle draws its own between this and its
   * negative, so they turn both ways.
   */
  spin?: number;
  wander?: boolean;
}

/**
 * Keyed by the status names that `statusEmit` is handed. A status without an entry here gives off
 * nothing.
 */
const EMITTERS: Record<string, Emitter> = {
  burn: {
    rate: 20,
    shapes: ['flame', 'flame', 'ember'],
    colours: ['#ff8a2a', '#ff6a1f', '#ffb02e'],
    drift: { vx: [-20, 20], vy: [-55, -115] },
    seconds: [0.5, 0.85],
    size: [3.2, 5.2],
    wander: true,
  },
  poison: {
    rate: 11,
    shapes: ['bubble', 'bubble', 'wisp'],
    colours: ['#86efac', '#4ade80', '#a3e635'],
    drift: { vx: [-14, 14], vy: [-26, -52] },
    seconds: [0.9, 1.5],
    size: [3, 6],
    wander: true,
  },
  frozen: {
    rate: 10,
    shapes: ['star', 'shard'],
    colours: ['#bae6fd', '#e0f2fe', '#7dd3fc'],
    drift: { vx: [-14, 14], vy: [-20, 10] },
    seconds: [0.7, 1.1],
    size: [2.6, 4.2],
    spin: 5,
    gravity: 28,
    wander: true,
  },
  wet: {
    rate: 12,
    shapes: ['droplet', 'bubble'],
    colours: ['#7dd3fc', '#38bdf8', '#e0f2fe'],
    drift: { vx: [-16, 16], vy: [-10, 26] },
    seconds: [0.5, 0.9],
    size: [2.4, 4.2],
    gravity: 380,
    wander: true,
  },
  slow: {
    rate: 8,
    shapes: ['wisp', 'bubble'],
    colours: ['#c084fc', '#a855f7', '#d8b4fe'],
    drift: { vx: [-10, 10], vy: [8, 22] },
    seconds: [1, 1.5],
    size: [3.5, 6.5],
    wander: true,
  },
  ink: {
    rate: 9,
    shapes: ['droplet'],
    colours: ['#1e293b', '#334155', '#0f172a'],
    drift: { vx: [-14, 14], vy: [-6, 20] },
    seconds: [0.6, 1],
    size: [3, 5],
    gravity: 320,
  },
  shield: {
    rate: 9,
    shapes: ['star'],
    colours: ['#fde68a', '#f5b83d', '#fff7d6'],
    drift: { vx: [-16, 16], vy: [-34, -70] },
    seconds: [0.6, 1],
    size: [2.2, 3.8],
    wander: true,
  },
  invincible: {
    rate: 13,
    shapes: ['star', 'ember'],
    colours: ['#bbf7d0', '#4ade80', '#ffffff'],
    drift: { vx: [-24, 24], vy: [-50, -100] },
    seconds: [0.5, 0.9],
    size: [2.4, 4.2],
    wander: true,
  },
  phase: {
    rate: 9,
    shapes: ['wisp'],
    colours: ['#c7d2fe', '#818cf8', '#a5b4fc'],
    drift: { vx: [-12, 12], vy: [-24, -46] },
    seconds: [0.9, 1.4],
    size: [4, 7],
    wander: true,
  },
  dmgred: {
    rate: 6,
    shapes: ['shard'],
    colours: ['#d6d3d1', '#a8a29e', '#f5f5f4'],
    drift: { vx: [-12, 12], vy: [-24, -8] },
    seconds: [0.6, 1],
    size: [2.5, 4],
    spin: 5,
  },
  dizzy: {
    rate: 9,
    shapes: ['star'],
    colours: ['#fde68a', '#fbbf24', '#fff7d6'],
    seconds: [0.55, 0.85],
    size: [2.6, 4.2],
    wander: true,
  },
};
const FALLING_SHAPES: readonly ParticleShape[] = ['droplet', 'shard', 'star'];
/**
 * The particle limits are compared once per call, before anything is added, so one call may
 * overshoot them a little. `seconds` caps the time that a single call makes up for.
 */
const MOST = { bodies: 40, particles: 220, particlesAtLowQuality: 90, seconds: 0.1 };
/**
 * The radius at which the listed speeds and gravity hold as they stand.
 */
const USUAL_RADIUS = 22;

/** By body: when it was last asked for, and the share of a particle that each status still owes. */
const clocks = new Map<unknown, { last: number; owed: Record<string, number> }>();

/** Call it in every frame. `key` tells the bodies apart; `now` is in seconds. */
export function statusEmit(
  parts: VfxParticle[],
  key: unknown,
  x: number,
  y: number,
  radius: number,
  statuses: Readonly<Record<string, unknown>>,
  now: number,
): void {
  // A body seen for the first time starts at `now`, so its first call emits nothing.
  const clock = clocks.get(key) ?? { last: now, owed: {} };
  clocks.set(key, clock);
  // A call adds one body at most, so dropping one is enough. A Map keeps the order of first
  // insertion, so the body known longest goes, even if it is still in use; it then starts afresh
  // at its next call.
  if (clocks.size > MOST.bodies) clocks.delete(clocks.keys().next().value);
  // After a long gap a body resumes with a tenth of a second's worth instead of a burst, and a
  // clock that runs backwards counts as no time.
  const dt = clamp(now - clock.last, 0, MOST.seconds);
  // Moved on before the return below, so time spent at the particle limit is not owed later.
  clock.last = now;
  if (parts.length > (isLowQuality() ? MOST.particlesAtLowQuality : MOST.particles)) return;
  for (const [status, holds] of Object.entries(statuses)) {
    const emitter = holds ? own(EMITTERS, status) : undefined;
    if (!emitter) continue;
    // The fraction carries over between frames, or slow emitters would never reach a whole
    // particle. Burn at 60 frames a second gains 20 * 1.1 / 60, about 0.37 a frame: 0.37, 0.73,
    // 1.1, so the third frame emits one and keeps 0.1.
    let owed = (clock.owed[status] ?? 0) + dt * emitter.rate * 1.1 * (isLowQuality() ? 0.5 : 1);
    for (; owed >= 1; owed--) parts.push(emitted(emitter, x, y, radius));
    clock.owed[status] = owed;
  }
}

/**
 * Speed, size and gravity follow the body's scale, which stops at 0.6: radius 44 gives 2, radius
 * 11 gives 0.6 and not 0.5. The starting place uses the radius itself, so it stays on small bodies
 * too. The spreads are in order: a spinning star ends up with the quarter-turn angle of the last
 * one.
 */
function emitted(emitter: Emitter, x: number, y: number, radius: number): VfxParticle {
  const { drift, gravity, spin, wander } = emitter;
  const scale = Math.max(0.6, radius / USUAL_RADIUS);
  const shape = pickOne(Math.random, emitter.shapes);
  const start = drift ? fromBody(drift) : fromOrbit();
  return {
    x: x + start.x * radius,
    y: y + start.y * radius,
    vx: start.vx * scale,
    vy: start.vy * scale,
    ...lasting(within(emitter.seconds)),
    shape,
    col: pickOne(Math.random, emitter.colours),
    r: within(emitter.size) * scale * 1.25,
    wander: wander || shape === 'wisp',
    ...(gravity && FALLING_SHAPES.includes(shape) && { grav: gravity * scale }),
    ...(spin && { spin: within([-spin, spin]), rot: anyDirection() }),
    ...(shape === 'star' && { rot: within([0, Math.PI / 2]) }),
  };
}

/** The place is in radii from the body's middle. */
function fromBody({ vx, vy }: NonNullable<Emitter['drift']>) {
  // With y downwards this spans from 0.55 radii below the middle to 0.95 above it.
  return { x: within([-0.75, 0.75]), y: within([0.55, -0.95]), vx: within(vx), vy: within(vy) };
}

/**
 * A point on a flat ellipse 0.95 radii above the middle, with a velocity roughly along its tangent
 * and a slight lift of 10. At angle 0 the particle starts at the right end with vx 0 and vy 2; at
 * a quarter turn it starts at the near edge with vx -46 and vy -10. It then flies straight, and
 * its short life makes that pass for circling.
 */
function fromOrbit() {
  const angle = anyDirection();
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  return { x: 0.75 * cos, y: 0.22 * sin - 0.95, vx: -46 * sin, vy: 12 * cos - 10 };
}
