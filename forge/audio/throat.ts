// A creature's voice: uneven pulses and breath, shaped by a mouth that moves.
import { clamp01, TAU } from '../../src/game/core/numbers';
import { filter, saturate } from './filters';
import { along, type Curve, chance, drift, follow, type Mono, RATE, render, shape, sum } from './signal';
import { noise } from './sources';

export type Mouth = keyof typeof MOUTHS;

export interface Throat {
  pitch: Curve;
  mouth: readonly Mouth[];
  /** 1 is a human, 2 a beast twice as large. */
  size: number;
  /** From pure (0) to torn (1). */
  rough: Curve;
  breath: number;
  /** Flutters a second; a purr is 24. */
  flutter: number;
  warble: { rate: number; depth: number };
  seed: number;
}

/** The first four resonances of each shape, for a human's size. */
const MOUTHS = {
  ah: [750, 1250, 2600, 3600],
  oh: [480, 860, 2500, 3400],
  oo: [380, 820, 2300, 3200],
  eh: [560, 1800, 2550, 3600],
  ee: [310, 2250, 3000, 3800],
  growl: [420, 980, 1900, 3100],
};
const RESONANCE_LEVELS = [1, 0.75, 0.4, 0.28];
const FOLDS_OPEN_SHARE = 0.62;

export function voice(seconds: number, throat: Throat): Mono {
  const { size, seed, flutter, breath } = throat;
  const air = filter(noise(seconds, 'white', seed + 3), 'high', 700 / size);
  const breathing = pulses(seconds, throat).map(
    (pulse, index) => pulse + breath * air[index] * (0.3 + 0.9 * Math.max(0, pulse)),
  );
  const fluttering = shape(breathing, (time) => (flutter ? 0.55 + 0.45 * Math.sin(TAU * flutter * time) : 1));
  const strain = 1.6 + 2 * follow(throat.rough)(seconds / 2);
  return throughMouth(saturate(filter(fluttering, 'high', 110 / size), strain), throat.mouth, size);
}

export function throughMouth(sound: Mono, shapes: readonly Mouth[], size: number, sharpness = 7): Mono {
  const secondsPerShape = sound.length / RATE / (shapes.length - 1);
  const resonances = RESONANCE_LEVELS.map((level, resonance) => {
    const centre = along(
      shapes.map((mouth, step) => [step * secondsPerShape, MOUTHS[mouth][resonance] / size]),
    );
    return shape(filter(sound, 'band', centre, sharpness * (1 + resonance / 4)), level);
  });
  // Some of the raw voice passes too: without it a throat sounds like a flute.
  const rasp = filter(filter(sound, 'high', 2200 / size), 'low', 5200 / Math.sqrt(size));
  return sum(...resonances, shape(filter(sound, 'low', 300 / size), 0.06), shape(rasp, 0.3));
}

/** In a rough voice every other pulse is weaker and later. */
function pulses(seconds: number, { pitch, rough, warble, seed }: Throat): Mono {
  const [pitchAt, roughAt, random] = [follow(pitch), follow(rough), chance(seed)];
  const [wander, fray] = [drift(seed + 7, 13, 0.045), drift(seed + 9, 8, 0.6)];
  const pulse = { phase: 0, isOdd: false, level: 1, pace: 1 };
  return render(seconds, (time) => {
    const warbled = 1 + warble.depth * Math.sin(TAU * warble.rate * time);
    pulse.phase += (pitchAt(time) * wander(time) * warbled * pulse.pace) / RATE;
    if (pulse.phase >= 1) {
      const torn = clamp01(roughAt(time) * fray(time));
      pulse.phase -= 1;
      pulse.isOdd = !pulse.isOdd;
      pulse.level = 1 - torn * ((pulse.isOdd ? 0.6 : 0) + 0.35 * random());
      pulse.pace = 1 + torn * ((pulse.isOdd ? 0.06 : 0) + 0.2 * (random() - 0.5));
    }
    return pulse.level * foldsAt(pulse.phase);
  });
}

/** The folds open slowly and snap shut; the snap carries the overtones. */
function foldsAt(phase: number): number {
  if (phase >= FOLDS_OPEN_SHARE) return -1.3 * Math.exp((FOLDS_OPEN_SHARE - phase) * 30);
  return Math.sin((Math.PI * phase) / FOLDS_OPEN_SHARE) ** 2 * (0.5 + phase);
}
