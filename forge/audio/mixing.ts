// Puts sounds on one another, across the stereo field and into a room.
import { TAU } from '../../src/game/core/numbers';
import { allPass, filter } from './filters';
import {
  addInto,
  fromDb,
  type Mono,
  peakOf,
  RATE,
  type Stereo,
  samplesIn,
  shape,
  silence,
  sum,
  toDb,
} from './signal';

export interface Layer {
  of: Mono | Stereo;
  at?: number;
  level?: number;
  /** From -1 to 1. */
  pan?: number;
}

export interface Room {
  /** A chest is 0.3, a hall 1, a canyon 2. */
  size: number;
  decay: number;
  /** The room swallows what is above this pitch. */
  dark: number;
  level: number;
}

const ECHO_LINES = [1031, 1327, 1523, 1871, 2053, 2311, 2539, 2803];
const DIFFUSERS = [142, 379, 107, 277];
const WIDENERS = [101, 173, 311];
const FIRST_ECHO_SECONDS = 0.015;

/** Every layer is brought to the same peak first, so that `level` alone decides the balance. */
export function layers(...parts: readonly Layer[]): Stereo {
  return blend(parts.map((part) => ({ ...part, level: (part.level ?? 0) - toDb(peakOf(sidesOf(part.of))) })));
}

/** Adds layers as loud as they are. */
export function blend(parts: readonly Layer[]): Stereo {
  const ends = parts.map(({ of, at = 0 }) => Math.round(at * RATE) + sidesOf(of)[0].length);
  const mix = silence(Math.max(...ends));
  for (const part of parts) mixInto(mix, part);
  return mix;
}

export function mixInto(mix: Stereo, { of, at = 0, level = 0, pan = 0 }: Layer): void {
  sidesOf(of).forEach((sound, side) => {
    const share = Math.min(1, side === 0 ? 1 - pan : 1 + pan);
    addInto(mix[side], sound, Math.round(at * RATE), fromDb(level) * share);
  });
}

/** Wide on headphones, yet whole again on a phone's one speaker. */
export function wide(sound: Mono, amount = 0.7): Stereo {
  const smeared = WIDENERS.reduce((side, delay) => allPass(side, delay), sound);
  const difference = filter(smeared, 'high', 220);
  return [sum(sound, shape(difference, amount)), sum(sound, shape(difference, -amount))];
}

export function inRoom(sound: Stereo, room: Room): Stereo {
  return blend([{ of: sound }, { of: echoesOf(sound, room) }]);
}

/** The room alone: eight delay lines that feed one another. */
export function echoesOf(sound: Stereo, { size, decay, dark, level }: Room): Stereo {
  const length = sound[0].length + samplesIn(decay);
  const inputs = sound.map((side) => diffused(side, length, size));
  const lines = ECHO_LINES.map((delay) => new Float32Array(Math.round(delay * size) | 1));
  const kept = lines.map((line) => 10 ** ((-3 * line.length) / RATE / decay));
  const [softened, heard] = [new Float64Array(lines.length), new Float64Array(lines.length)];
  const [softening, gain] = [1 - Math.exp((-TAU * dark) / RATE), fromDb(level)];
  const echoes = silence(length);
  for (let index = 0; index < length; index++) {
    for (let line = 0; line < lines.length; line++) {
      softened[line] += softening * (lines[line][index % lines[line].length] - softened[line]);
      heard[line] = softened[line] * kept[line];
      echoes[line & 1][index] += gain * (line & 2 ? -heard[line] : heard[line]);
    }
    stir(heard);
    for (let line = 0; line < lines.length; line++) {
      lines[line][index % lines[line].length] = heard[line] + inputs[line & 1][index] / 2;
    }
  }
  return echoes;
}

function sidesOf(sound: Mono | Stereo): Stereo {
  return sound instanceof Float32Array ? [sound, sound] : sound;
}

function diffused(sound: Mono, length: number, size: number): Mono {
  const delayed: Mono = new Float32Array(length);
  addInto(delayed, sound, samplesIn(FIRST_ECHO_SECONDS));
  return DIFFUSERS.reduce((input, delay) => allPass(input, Math.ceil(delay * Math.min(1.3, size))), delayed);
}

/** Mixes every line into every other without gaining or losing energy (a Hadamard transform). */
function stir(values: Float64Array): void {
  for (let stride = 1; stride < values.length; stride *= 2) {
    for (let one = 0; one < values.length; one++) {
      if (one & stride) continue;
      const other = values[one | stride];
      values[one | stride] = (values[one] - other) * Math.SQRT1_2;
      values[one] = (values[one] + other) * Math.SQRT1_2;
    }
  }
}
