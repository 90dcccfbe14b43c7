// Where sounds come from: tones, noise, struck bodies, and clouds of small grains.
import { lerp, TAU } from '../../src/game/core/numbers';
import {
  addInto,
  type Curve,
  chance,
  FALL_TO_SILENCE,
  follow,
  type Mono,
  RATE,
  render,
  samplesIn,
  sum,
} from './signal';

export type Material = keyof typeof MATERIALS;

export interface Strike {
  /** From felt (0) to steel (1). */
  hard?: number;
  /** A factor on how long it rings. */
  ring?: number;
  /** The pitch starts this factor higher and falls, as on a drum. */
  bend?: number;
  seed?: number;
}

/** Each mode's pitch ratio and level; how long the lowest rings; how much sooner the higher ones die. */
const MATERIALS = {
  wood: { ratios: [1, 2.57, 4.95, 7.6], levels: [1, 0.5, 0.28, 0.14], ring: 0.16, loss: 0.7 },
  stone: {
    ratios: [1, 1.47, 2.09, 2.74, 3.9, 5.3],
    levels: [1, 0.8, 0.7, 0.5, 0.4, 0.3],
    ring: 0.11,
    loss: 0.35,
  },
  glass: { ratios: [1, 2.32, 4.25, 6.63], levels: [1, 0.55, 0.34, 0.2], ring: 1.1, loss: 0.5 },
  metal: {
    ratios: [1, 1.51, 2, 2.66, 3.01, 4.17, 5.43],
    levels: [0.8, 0.7, 1, 0.6, 0.5, 0.45, 0.3],
    ring: 1.4,
    loss: 0.42,
  },
  bell: {
    ratios: [0.5, 1, 1.19, 1.5, 2, 3.01],
    levels: [0.35, 1, 0.25, 0.25, 0.6, 0.2],
    ring: 2.4,
    loss: 0.8,
  },
  bar: { ratios: [1, 2.756, 5.404], levels: [1, 0.35, 0.2], ring: 1.3, loss: 0.7 },
  skin: {
    ratios: [1, 1.59, 2.14, 2.3, 2.65, 2.92],
    levels: [1, 0.6, 0.42, 0.3, 0.26, 0.2],
    ring: 0.5,
    loss: 0.9,
  },
};
const HIGHEST_MODE_HZ = 17_000;
const BEND_SETTLING = 38;

/** A sine, made richer by `brightness`. Ratios of 1 or 2 sound brassy, 1.41 or 3.5 metallic. */
export function tone(seconds: number, pitch: Curve, brightness: Curve = 0, ratio = 1): Mono {
  const [pitchAt, brightnessAt] = [follow(pitch), follow(brightness)];
  let phase = 0;
  return render(seconds, (time) => {
    phase += (TAU * pitchAt(time)) / RATE;
    return Math.sin(phase + brightnessAt(time) * Math.sin(phase * ratio));
  });
}

/** Three detuned saws: brass, strings, gathered energy. Meant to go through a low-pass filter. */
export function ensemble(seconds: number, pitch: Curve): Mono {
  const pitchAt = follow(pitch);
  const players = [0.994, 1, 1.007].map((detune, player) => {
    let phase = player / 3;
    return render(seconds, (time) => {
      const step = (pitchAt(time) * detune) / RATE;
      phase = (phase + step) % 1;
      return (2 * phase - 1 - roundedCorner(phase, step)) / 3;
    });
  });
  return sum(...players);
}

/** White is spray, pink is air, brown is weight. */
export function noise(seconds: number, colour: 'white' | 'pink' | 'brown', seed = 1): Mono {
  const random = chance(seed);
  let [slow, middle, fast] = [0, 0, 0];
  return render(seconds, () => {
    const white = random() * 2 - 1;
    slow = 0.9965 * slow + white * 0.099;
    middle = 0.963 * middle + white * 0.2965;
    fast = 0.57 * fast + white * 1.0527;
    if (colour === 'white') return white;
    return colour === 'brown' ? slow : (slow + middle + fast + white * 0.1848) * 0.22;
  });
}

/** A struck body. No two seeds ring quite alike. */
export function body(material: Material, hertz: number, seconds: number, strike: Strike = {}): Mono {
  const { hard = 0.6, ring = 1, bend = 1, seed = 1 } = strike;
  const { ratios, levels, ring: lowestRings, loss } = MATERIALS[material];
  const random = chance(seed);
  const contactSeconds = lerp(0.0022, 0.0002, hard);
  const modes = ratios.map((ratio, mode) => {
    const pitch = hertz * ratio * lerp(0.997, 1.003, random());
    const level =
      pitch > HIGHEST_MODE_HZ
        ? 0
        : levels[mode] * lerp(0.8, 1.2, random()) * Math.exp((hard - 1) * 0.9 * (ratio - 1));
    const rings = (lowestRings * ring) / ratio ** loss;
    let phase = random() * Math.PI;
    return render(seconds, (time) => {
      phase += (TAU * pitch * (1 + (bend - 1) * Math.exp(-time * BEND_SETTLING))) / RATE;
      const edges = Math.min(1, time / contactSeconds, (seconds - time) * 50);
      return level * edges * Math.exp((FALL_TO_SILENCE * time) / rings) * Math.sin(phase);
    });
  });
  return sum(...modes);
}

/** Scatters `count` grains over `seconds`, thinning out towards the end when `crowding` is above 1. */
export function cloud(
  seconds: number,
  count: number,
  seed: number,
  grain: (random: () => number) => Mono,
  crowding = 1.5,
): Mono {
  const random = chance(seed);
  const sound = new Float32Array(samplesIn(seconds));
  for (let made = 0; made < count; made++) {
    addInto(
      sound,
      grain(random),
      samplesIn(0.85 * seconds * random() ** crowding),
      lerp(0.2, 1, random() ** 2),
    );
  }
  return sound;
}

/** Embers, sparks, grit. */
export function crackle(seconds: number, perSecond: number, low: number, high: number, seed = 1): Mono {
  function tick(random: () => number): Mono {
    const pitch = between(low, high, random());
    const length = 0.002 + 6 / pitch;
    return render(
      length,
      (time) => Math.exp((FALL_TO_SILENCE * time) / length) * Math.sin(TAU * pitch * time),
    );
  }
  return cloud(seconds, seconds * perSecond, seed, tick, 1);
}

/** Short tones that rise as they reach the surface. Small and many is spray, few and low a plunge. */
export function bubbles(seconds: number, count: number, low: number, high: number, seed = 1): Mono {
  return cloud(seconds, count, seed, (random) => {
    const pitch = between(low, high, random());
    const length = 0.02 + 22 / pitch;
    const rise = lerp(0.12, 0.55, random());
    return render(length, (time) => {
      const share = time / length;
      const level = Math.min(1, share * 8) * Math.exp(-5 * share) * (1 - share);
      return level * Math.sin(TAU * pitch * time * (1 + rise * share));
    });
  });
}

/** Evenly by ear, not by number. */
function between(low: number, high: number, share: number): number {
  return low * (high / low) ** share;
}

/** Takes the corner off a saw's jump, which would otherwise fold back as false tones. */
function roundedCorner(phase: number, step: number): number {
  if (phase < step) return -((phase / step - 1) ** 2);
  return phase > 1 - step ? ((phase - 1) / step + 1) ** 2 : 0;
}
