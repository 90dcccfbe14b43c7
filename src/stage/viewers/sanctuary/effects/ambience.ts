// The life of the islands themselves: some of it by day, some by night, most of it only from near by.
import { Color } from 'three';
import { clamp, fract, TAU } from '../../../../game/core/numbers';
import type { Point } from '../../../../game/meta/sanctuary/shapes';
import type { HaloSource, PoolSource, SmokeSource } from '../scenery';
import { DEPTH_SCALE } from '../shared';
import { addSmoke, type Emitter, type MapWindow } from './air';

const TONES = {
  lava: new Color(0xffb050),
  mote: new Color(0xfff0b8),
  ripple: new Color(0xd8f4ff),
  glint: new Color(0xe4f6ff),
  firefly: new Color(0xd8ff7a),
  body: new Color(0x2a2018),
};
const LEAVES = [0x7ac040, 0xb8c840, 0xe8a23a, 0x5aa83a].map((color) => new Color(color));
const WINGS = [0xffd24d, 0xffffff, 0xff9ab8, 0x9adcff, 0xffa64d].map((color) => new Color(color));
/**
 * Darkened copies in the same order as WINGS, so one index picks a matching pair. They are made
 * once, not in each frame.
 */
const LOWER_WINGS = WINGS.map((color) => color.clone().multiplyScalar(0.8));
/** So much smoke comes from a crater, which glows. */
const CRATER_PUFFS = 8;
const RING_POINTS = 9;
/**
 * The least daylight, 1 - night, at which each still appears: motes stay until night passes 0.75,
 * butterflies until 0.7. Fireflies start at a night of 0.25, so for a while all of them are out.
 */
const DAY = { motes: 0.25, butterflies: 0.3 };
const NIGHT = 0.25;
const MOST = { halos: 40, ripples: 10 };
/** How far a light reaches into the view from outside, in map pixels. */
const MARGIN = 80;

/** Of the many on all islands only those on the screen are drawn, and of these the first few. */
function* seen<Source extends Point>(
  sources: readonly Source[],
  { cx, cy, width, height }: MapWindow,
  most: number,
): Generator<[index: number, source: Source]> {
  // Only sources that pass the test use up the allowance. The index yielded is the place in the
  // full list, not among the visible ones, so phases and tones stay with their source while the
  // view moves.
  let left = most;
  for (let index = 0; index < sources.length && left > 0; index++) {
    const { x, y } = sources[index];
    if (Math.abs(x - cx) > width / 2 + MARGIN || Math.abs(y - cy) > height / 2 + MARGIN) continue;
    left--;
    yield [index, sources[index]];
  }
}

/** Steady chance for the thing of a number. */
function share(index: number, a: number, b: number): number {
  // The same number gives the same value in every frame, so the specks need no stored state.
  return fract(Math.sin(index * a) * b);
}

export function plumes(sources: readonly SmokeSource[]): Emitter {
  return (air) => {
    const { time, glow } = air;
    for (const { x, y, top, w, n, rise } of sources) {
      const pulse = 0.45 + 0.15 * Math.sin(3.1 * time + x);
      if (n > CRATER_PUFFS) glow.add(x, top, y * DEPTH_SCALE, TONES.lava, 3.4 * w, pulse);
      // Puts neighbouring plumes out of step. It must not be negative, because % keeps the sign
      // and an age below 0 would break the puff's fade.
      const offset = Math.abs(0.013 * x + 0.007 * y);
      for (let index = 0; index < n; index++) {
        // Spreads the puffs evenly over one life of about 13 seconds: with 4 puffs the ages are a
        // quarter apart, and each starts again at the top of its source once it has passed 1.
        const age = (0.075 * time + index / n + offset) % 1;
        const sway = 0.35 * w * Math.sin(5 * age + 1.7 * index + offset);
        const at = {
          x: x + sway + 4 * w * age * age,
          y: top + age * rise,
          z: (y + 3 * Math.sin(3 * age + index)) * DEPTH_SCALE,
        };
        addSmoke(air, at, age, w * (1.7 + 3.6 * age), 0.42, 0.8);
      }
    }
  };
}

/** Drifting specks of light, and a falling leaf for every eight of them. They follow the view. */
export function motes(count: number): Emitter {
  return ({ time, night, glow, soft, view }) => {
    const day = 1 - night;
    if (day < DAY.motes) return;
    const size = clamp(view.scale, 0.7, 1.6);
    for (let index = 0; index < count; index++) {
      const [a, b, c] = [
        share(index, 12.9898, 43758.5),
        share(index, 78.233, 12543.7),
        share(index, 39.346, 9871.3),
      ];
      // Places are shares of the view, not map points, so the count needed stays the same at any
      // zoom. A speck takes about 83 to 167 seconds to cross.
      const across = fract(a + time * (0.006 + 0.006 * c));
      const down = fract(across + 0.45 * (b - 0.5) + 0.02 * Math.sin(0.2 * time + index) + 0.003 * time);
      // Fades within an eighth of each border, so that the jump from one side to the other is not
      // seen. At 0.05 from the left the factor is 0.4.
      const edge = Math.min(1, 8 * across, 8 * (1 - across), 8 * down, 8 * (1 - down));
      const twinkle = 0.4 + 0.6 * Math.sin(time * (0.9 + c) + 3.1 * index) ** 2;
      const x = view.cx + (across - 0.5) * view.width;
      const z = (view.cy + (down - 0.5) * view.height) * DEPTH_SCALE;
      const height = 14 + 70 * c + 6 * Math.sin(0.7 * time + index);
      glow.add(x, height, z, TONES.mote, (2 + 2.4 * b) * size, 0.28 * edge * twinkle * day);
    }
    for (let index = 0; index < Math.ceil(count / 8); index++) {
      // One fall takes about 38 to 56 seconds, and the leaf sinks from 160 to 10 above the ground.
      const fall = fract(time * (0.018 + 0.004 * (index % 3)) + 0.37 * index);
      const across = fract(0.61 * index + 0.55 * fall) - 0.5;
      const down = fract(0.29 * index + 0.2 * fall) - 0.5;
      const x = view.cx + across * view.width + 30 * Math.sin(0.8 * time + index);
      const z = (view.cy + down * view.height) * DEPTH_SCALE;
      const turning = 2.6 + 2.4 * Math.abs(Math.sin(2.3 * time + 1.9 * index));
      // The first and last tenth of the fall fade, which hides the leap from the ground back to
      // the top.
      const alpha = 0.9 * day * Math.min(1, 10 * fall, 10 * (1 - fall));
      soft.add(x, 150 * (1 - fall) + 10, z, LEAVES[index % LEAVES.length], turning * size, alpha);
    }
  };
}

export function ripples(pools: readonly PoolSource[]): Emitter {
  return ({ time, glow, view }) => {
    for (const [index, { x, y, r }] of seen(pools, view, MOST.ripples))
      for (let ring = 0; ring < 2; ring++) {
        // The two rings of a pool are half a life apart, so one is always spreading while the
        // other fades. A life lasts about 4.5 seconds.
        const age = (0.22 * time + 0.5 * ring + 0.31 * index) % 1;
        const radius = r * (0.1 + 0.8 * age);
        for (let dot = 0; dot < RING_POINTS; dot++) {
          const angle = (TAU * dot) / RING_POINTS + index;
          // Squeezes the ring to 0.62 of its width in map terms, before the map's depth is
          // converted to the model's.
          const z = (y + Math.sin(angle) * radius * 0.62) * DEPTH_SCALE;
          glow.add(x + Math.cos(angle) * radius, 1.5, z, TONES.ripple, 3.4, 0.3 * (1 - age) ** 2);
        }
      }
  };
}

/** Round lamps and crystals. */
export function halos(sources: readonly HaloSource[]): Emitter {
  // Made once, in the order of the sources; this is why seen has to yield the index from the full
  // list.
  const tones = sources.map(({ col }) => new Color(col));
  return ({ time, night, glow, view }) => {
    for (const [index, { x, y, h, s }] of seen(sources, view, MOST.halos)) {
      const flicker = 0.85 + 0.15 * Math.sin(1.4 * time + 1.3 * index);
      // A faint 0.06 is left by day, so lamps never go fully dark; at full night it is 0.86 before
      // the flicker.
      glow.add(x, h, y * DEPTH_SCALE, tones[index], s, (0.06 + 0.8 * night) * flicker);
    }
  };
}

/** Flashes of sun on the ice. */
export function glints(points: readonly Point[]): Emitter {
  return ({ time, glow }) => {
    for (const [index, { x, y }] of points.entries()) {
      // Positive only while the sine is above 0.9, about a seventh of the time, and 1 at its peak.
      // The differing speeds keep the flashes from coming together.
      const flash = 10 * (Math.sin(time * (0.9 + 0.13 * (index % 7)) + 2.7 * index) - 0.9);
      if (flash > 0)
        glow.add(x, 4 + 3 * (index % 5), y * DEPTH_SCALE, TONES.glint, 9 * flash + 2, Math.min(1, flash));
    }
  };
}

export function fireflies(points: readonly Point[]): Emitter {
  return ({ time, night, glow }) => {
    if (night < NIGHT) return;
    for (const [index, { x, y }] of points.entries()) {
      const phase = 1.7 * index;
      const brightness = 0.5 + 0.5 * Math.sin(time * (1.3 + 0.2 * (index % 5)) + phase);
      // The dim part of each pulse is skipped, so a firefly goes out for a moment instead of
      // glowing without pause.
      if (brightness < 0.2) continue;
      const height = 30 + 18 * Math.sin(0.7 * time + 2 * phase);
      const z = (y + 30 * Math.cos(0.35 * time + phase)) * DEPTH_SCALE;
      glow.add(x + 40 * Math.sin(0.4 * time + phase), height, z, TONES.firefly, 7, brightness * night);
    }
  };
}

export function butterflies(points: readonly Point[]): Emitter {
  return ({ time, night, soft }) => {
    const day = 1 - night;
    if (day < DAY.butterflies) return;
    for (const [index, point] of points.entries()) {
      const phase = 2.3 * index;
      const way = (0.18 + 0.04 * (index % 4)) * time + phase;
      const x = point.x + 55 * Math.sin(way);
      // The depth swings twice for each swing sideways, so the path is a loop that crosses itself
      // around the point, shaped a little differently by each phase.
      const z = (point.y + 22 * Math.sin(2 * way - phase)) * DEPTH_SCALE;
      const bob = 4 * Math.abs(Math.sin(3.1 * time + phase));
      const height = 16 + 6 * Math.sin(0.9 * time + phase) + bob;
      // One beat narrows the wings and draws them inward together, which looks like folding. It
      // never drops below 0.3, so the span runs from 1.65 to 5.5.
      const beat = 0.3 + 0.7 * Math.abs(Math.sin(13 * time + phase));
      const [span, size, alpha] = [5.5 * beat, 9 * beat + 2.5, 0.95 * day];
      const [upper, lower] = [WINGS[index % WINGS.length], LOWER_WINGS[index % WINGS.length]];
      for (const side of [-1, 1]) {
        soft.add(x + side * span, height + 2, z, upper, size, alpha);
        soft.add(x + side * 0.7 * span, height - 2.5, z, lower, 0.7 * size, alpha);
      }
      // One unit nearer to the camera than the wings, which stand at z.
      soft.add(x, height, z + 1, TONES.body, 3.2, alpha);
    }
  };
}
