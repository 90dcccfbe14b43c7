// Sound as numbers, and the curves that shape it. Times are seconds, levels decibels, pitches Hz.
import { lerp, smoothstep } from '../../src/game/core/numbers';
import { randomStream } from '../../src/game/core/rng';

/**
 * Holds sound as arrays of samples, and levels or pitches as functions of time. Makers such as
 * struck and along return a Motion, follow turns a plain number into one, and render and shape
 * evaluate it at index / RATE for each sample. Of the helpers that take arrays, addInto alone
 * writes into its argument.
 */
export const RATE = 44_100;

export type Mono = Float32Array;
export type Stereo = readonly [left: Mono, right: Mono];
export type Motion = (time: number) => number;
export type Curve = number | Motion;
export type Path = readonly (readonly [time: number, value: number])[];

const NOTE_STEPS: Record<string, number> = { C: 0, D: 2, E: 4, F: 5, G: 7, A: 9, B: 11 };
/** e to this power is a fall of 60 dB. */
export const FALL_TO_SILENCE = -6.9;

export const fromDb = (decibels: number) => 10 ** (decibels / 20);
/**
 * The floor turns silence into -180 dB instead of minus infinity, so the result can still be added
 * and subtracted.
 */
export const toDb = (level: number) => 20 * Math.log10(Math.max(level, 1e-9));
export const samplesIn = (seconds: number) => Math.max(1, Math.round(seconds * RATE));
export const follow = (curve: Curve): Motion => (typeof curve === 'number' ? () => curve : curve);

/** Neighbouring seeds give unrelated streams. */
export const chance = (seed: number) => randomStream(Math.imul(Math.floor(seed), 2654435761));

/** "F#3" as a MIDI note number. */
export function midi(note: string): number {
  const [, letter, accidental, octave] = /^([A-G])([#b]?)(\d)$/.exec(note) ?? [];
  if (!letter) throw new Error(`Not a note: ${note}`);
  const bend = accidental === '#' ? 1 : -accidental.length;
  return NOTE_STEPS[letter] + bend + 12 * (Number(octave) + 1);
}

export function hz(note: string): number {
  return 440 * 2 ** ((midi(note) - 69) / 12);
}

/** The natural fall of a struck pitch: exponential, then level. */
export function slide(from: number, to: number, seconds: number): Motion {
  // Equal times bring equal ratios: from 200 to 50, halfway is 100. Both ends have to be above
  // zero.
  return (time) => from * (to / from) ** Math.min(1, time / seconds);
}

/** A fast rise, then silence after `length`. */
export function struck(length: number, attack = 0.001): Motion {
  return (time) => (time < attack ? time / attack : Math.exp((FALL_TO_SILENCE * (time - attack)) / length));
}

/** Rises to 1 at `peak` and is gone at `length`; sharper with a higher power. */
export function swell(peak: number, length: number, power = 2): Motion {
  // The power applies to both branches, and the clamp at 0 keeps an even power from bringing the
  // sound back after `length`.
  return (time) => (time < peak ? time / peak : Math.max(0, (length - time) / (length - peak))) ** power;
}

export function along(path: Path): Motion {
  return (time) => {
    // The first point later than now: 0 means before the path, -1 past its end, and both hold the
    // nearest value. Times have to ascend; where two points share a time, the value jumps to the
    // second.
    const next = path.findIndex(([at]) => time < at);
    if (next <= 0) return path[next === 0 ? 0 : path.length - 1][1];
    const [[fromTime, from], [toTime, to]] = [path[next - 1], path[next]];
    return lerp(from, to, (time - fromTime) / (toTime - fromTime));
  };
}

/** Wanders around 1, `rate` times a second: keeps long tones alive. */
export function drift(seed: number, rate: number, depth: number): Motion {
  const random = chance(seed);
  const stops = Array.from({ length: 512 }, () => random() * 2 - 1);
  return (time) => {
    // The stops wrap after 512, so at rate 2 the drift repeats after 256 seconds.
    const stop = Math.floor(time * rate);
    const share = smoothstep(0, 1, time * rate - stop);
    return 1 + depth * lerp(stops[stop % stops.length], stops[(stop + 1) % stops.length], share);
  };
}

/**
 * Asks for each sample once and in order; tone and noise rely on this, as they carry phase or
 * filter state between calls.
 */
export function render(seconds: number, sampleAt: Motion): Mono {
  return new Float32Array(samplesIn(seconds)).map((_, index) => sampleAt(index / RATE));
}

export function shape(sound: Mono, level: Curve): Mono {
  const shaped = new Float32Array(sound.length);
  const levelAt = follow(level);
  for (let index = 0; index < sound.length; index++) shaped[index] = sound[index] * levelAt(index / RATE);
  return shaped;
}

export function addInto(target: Mono, sound: Mono, start = 0, level = 1): void {
  // What would run past the target's end is dropped: 100 samples from 950 in a target of 1000 add
  // 50. A start beyond the end adds nothing.
  const length = Math.min(sound.length, target.length - start);
  for (let index = 0; index < length; index++) target[start + index] += sound[index] * level;
}

export function sum(...sounds: readonly Mono[]): Mono {
  const total = new Float32Array(Math.max(...sounds.map((sound) => sound.length)));
  for (const sound of sounds) addInto(total, sound);
  return total;
}

export function both([left, right]: Stereo, change: (side: Mono) => Mono): Stereo {
  return [change(left), change(right)];
}

export function silence(samples: number): Stereo {
  return [new Float32Array(samples), new Float32Array(samples)];
}

export function peakOf(sides: readonly Mono[]): number {
  let peak = 0;
  // A plain loop, because spreading a long sound into Math.max could exceed the engine's limit on
  // arguments.
  for (const side of sides) for (const sample of side) peak = Math.max(peak, Math.abs(sample));
  return peak;
}
