// Three kinds of animal, seven elements in the breath and three moods make all 63 cries.
// The game then tunes each species by pitch and brightness.
import { CRY_KINDS, type CryKind } from '../../src/base/audio/sfx/manifest';
import { hashSeed } from '../../src/game/core/rng';
import { ELEMENT_IDS, type ElementId } from '../../src/game/rules/creatures';
import { filter, saturate } from '../audio/filters';
import { wide } from '../audio/mixing';
import { along, type Motion, type Stereo, shape } from '../audio/signal';
import { type Mouth, type Throat, voice } from '../audio/throat';
import { MATTER } from './matter';
import { heardIn, type Recipes } from './parts';

/** Pitch factor, loudness and mouth at even steps through the cry. Two humps are two syllables. */
interface Call {
  bend: readonly number[];
  loud: readonly number[];
  mouth: readonly Mouth[];
}

interface Animal extends Pick<Throat, 'size' | 'breath' | 'flutter' | 'warble'> {
  pitch: number;
  rough: number;
  calls: Record<CryKind, Call>;
}

/** Lions, bulls, serpents, dragons: a chest like a barrel, never in a hurry. */
const GREAT: Animal = {
  pitch: 108,
  size: 1.25,
  rough: 0.6,
  breath: 0.4,
  flutter: 24,
  warble: { rate: 5, depth: 0.02 },
  calls: {
    select: {
      bend: [0.75, 0.85, 1.35, 1.15, 0.65],
      loud: [0.5, 0.45, 1, 0.7, 0],
      mouth: ['growl', 'growl', 'ah', 'oh', 'oo'],
    },
    super: {
      bend: [0.7, 1.4, 1.75, 1.7, 1.5, 0.7],
      loud: [0.5, 1, 1, 0.95, 0.7, 0],
      mouth: ['growl', 'ah', 'ah', 'eh', 'oh'],
    },
    ko: {
      bend: [1.5, 1.15, 0.8, 0.6, 0.45],
      loud: [1, 0.7, 0.35, 0.4, 0],
      mouth: ['ah', 'ah', 'oh', 'growl'],
    },
  },
};

/** Geckos, moths, golems: small throats that chirr and croak in threes. */
const STRANGE: Animal = {
  pitch: 205,
  size: 0.95,
  rough: 0.45,
  breath: 0.3,
  flutter: 41,
  warble: { rate: 17, depth: 0.07 },
  calls: {
    select: {
      bend: [1.1, 1.5, 1, 1.6, 1, 2, 1.7],
      loud: [0.6, 0.8, 0.05, 0.9, 0.05, 1, 0],
      mouth: ['oo', 'eh', 'oo', 'eh', 'ee'],
    },
    super: {
      bend: [0.8, 1.2, 0.9, 2, 2.3, 2.2, 1.3],
      loud: [0.6, 0.7, 0.2, 1, 1, 0.9, 0],
      mouth: ['oh', 'oo', 'eh', 'ah', 'eh'],
    },
    ko: {
      bend: [2, 1.2, 1.5, 0.9, 1, 0.5],
      loud: [1, 0.2, 0.75, 0.2, 0.35, 0],
      mouth: ['ee', 'eh', 'oh', 'oo'],
    },
  },
};

/** Foxes, wolves, cats, ravens: a yip, then a clear call with an edge. */
const SWIFT: Animal = {
  pitch: 285,
  size: 0.82,
  rough: 0.4,
  breath: 0.35,
  flutter: 0,
  warble: { rate: 7, depth: 0.025 },
  calls: {
    select: {
      bend: [1, 1.7, 1.1, 1.6, 1.9, 1.6, 1.2, 0.9],
      loud: [0.8, 0.8, 0.05, 0.8, 1, 0.7, 0.35, 0],
      mouth: ['oh', 'eh', 'oh', 'ah', 'oo'],
    },
    super: {
      bend: [0.9, 2, 2.2, 2.35, 2.3, 1],
      loud: [0.7, 1, 1, 0.9, 0.6, 0],
      mouth: ['oh', 'ah', 'oo', 'oo', 'oh'],
    },
    ko: {
      bend: [2.3, 1.7, 1.2, 1.1, 0.8, 0.65],
      loud: [1, 0.7, 0.2, 0.35, 0.2, 0],
      mouth: ['eh', 'ah', 'oh', 'oo'],
    },
  },
};

/** In the order of the game's cry families. */
const ANIMALS = [GREAT, STRANGE, SWIFT];
const SECONDS: Record<CryKind, number> = { select: 0.74, super: 1.25, ko: 0.95 };
const ONSET_SECONDS = 0.04;
const ELEMENT_PITCHES: Record<ElementId, number> = {
  fire: 1,
  water: 1.06,
  nature: 1.12,
  storm: 1.19,
  earth: 0.84,
  shadow: 0.9,
  ice: 1.26,
};

export const CRIES: Recipes = Object.fromEntries(
  ELEMENT_IDS.flatMap((element) =>
    CRY_KINDS.map((kind) => [
      `cry_${element}_${kind}`,
      (family: number) => cry(ANIMALS[family], element, kind),
    ]),
  ),
);

function cry(animal: Animal, element: ElementId, kind: CryKind): Stereo {
  const { bend, loud, mouth } = animal.calls[kind];
  const seconds = SECONDS[kind];
  const isFierce = kind === 'super';
  const seed = hashSeed(`${element} ${kind} ${animal.pitch}`) % 1000;
  const [bendAt, loudAt] = [spread(bend, seconds), spread(loud, seconds)];
  const level: Motion = (time) => loudAt(time) * Math.min(1, time / ONSET_SECONDS);

  function throat(tuning: number, size: number) {
    const sound = voice(seconds, {
      ...animal,
      mouth,
      pitch: (time) => animal.pitch * ELEMENT_PITCHES[element] * tuning * bendAt(time),
      size: animal.size * size,
      rough: (time) => animal.rough + (isFierce ? 0.35 * level(time) : 0),
      flutter: isFierce ? 0 : animal.flutter,
      seed: seed + size * 100,
    });
    return shape(sound, level);
  }

  // A second, smaller throat and a chest an octave below: no animal sings a pure line.
  return heardIn(
    isFierce ? 'hall' : 'field',
    { of: saturate(throat(1, 1), 1.5) },
    { of: wide(throat(1.013, 0.9)), level: -7 },
    { of: filter(throat(0.5, 1.35), 'low', 650 / animal.size), level: isFierce ? -8 : -13 },
    { of: wide(shape(MATTER[element](seconds, seed), level)), level: isFierce ? -7 : -10 },
  );
}

function spread(values: readonly number[], seconds: number): Motion {
  return along(values.map((value, step) => [(step * seconds) / (values.length - 1), value]));
}
