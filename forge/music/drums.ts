// Our own drums: the soundfont's are polite, and a fight needs hide, dust and iron.
import { filter } from '../audio/filters';
import { blend, type Layer, layers, wide } from '../audio/mixing';
import { chance, type Stereo, shape, struck, swell } from '../audio/signal';
import { body, noise } from '../audio/sources';
import { crunch, snap, thump } from '../sounds/parts';
import type { Note } from './figures';

/** `hard` runs from 0 to 1. */
type Drum = (hard: number, seed: number) => Layer[];

/**
 * The keys are the names a note's hit may use; playDrums looks them up directly, so an unlisted
 * name throws.
 */
const DRUMS: Record<string, Drum> = {
  war: (hard, seed) => hide(68, 0.8, hard, seed),
  tom: (hard, seed) => hide(104, 0.5, hard, seed),
  frame: (hard, seed) => [
    ...hide(150, 0.3, hard * 0.8, seed),
    { of: hiss(5200, struck(0.12, 0.004), seed), level: -18 },
  ],
  boom: (hard, seed) => [...hide(46, 1.4, hard, seed), crunch(500, 0.9, { level: -8 })],
  rim: (hard, seed) => [{ of: body('wood', 720, 0.12, { hard, seed }) }, snap(3600, { level: -12 })],
  anvil: (hard, seed) => [
    { of: body('metal', 440, 0.7, { hard, ring: 0.5, seed }) },
    snap(2400, { level: -8 }),
  ],
  // Three hands land at 0, 11 and 24 ms, each higher and longer than the last. Hardness is
  // ignored, so only the mix level makes a clap louder.
  clap: (_, seed) =>
    [0, 0.011, 0.024].map((at, hand) => ({
      of: hiss(1250 + 200 * hand, struck(0.04 + 0.03 * hand), seed + hand),
      at,
    })),
  shaker: (_, seed) => [{ of: wide(hiss(6200, swell(0.025, 0.1, 1.6), seed), 0.4) }],
};
/** Several takes at several strengths, so that no two neighbours are the same. */
const TAKES = 3;
const STRENGTHS = 4;
/**
 * Full level plays at 0 dB, and 0.5 at -13 dB.
 */
const DYNAMIC_RANGE_DB = 26;
const LOOSENESS_SECONDS = 0.004;

export function playDrums(notes: readonly Note[], beatSeconds: number, startSeconds: number): Stereo {
  const takes = new Map<string, Stereo>();
  const random = chance(notes.length);
  const strokes = notes.map(({ hit = '', at, level }, index) => {
    // Rounding up gives even the faintest stroke a strength of 0.25; a level of 0.6 becomes 0.75.
    // The exact level still sets the loudness below.
    const [hard, take] = [Math.ceil(level * STRENGTHS) / STRENGTHS, index % TAKES];
    const id = `${hit} ${hard} ${take}`;
    // Each mix of drum, strength and take is synthesised once and then reused, so a long part
    // costs few sounds.
    const of = takes.get(id) ?? layers(...DRUMS[hit](hard, take + 1));
    takes.set(id, of);
    const time = startSeconds + at * beatSeconds + (random() - 0.5) * LOOSENESS_SECONDS;
    return { of, at: time, level: DYNAMIC_RANGE_DB * (level - 1) };
  });
  return blend(strokes);
}

/**
 * A harder stroke is brighter as well as louder: the hiss goes from 1375 Hz at -10.75 dB for 0.25
 * to 2800 Hz at -4 dB for 1.
 */
function hide(pitch: number, length: number, hard: number, seed: number): Layer[] {
  return [
    {
      of: body('skin', pitch, length, {
        hard: 0.25 + hard / 2,
        bend: 1.35 + hard / 3,
        ring: length * 1.6,
        seed,
      }),
    },
    thump(pitch * 1.7, pitch * 0.95, length * 0.5, { level: -9 + 5 * hard }),
    { of: hiss(900 + 1900 * hard, struck(0.05), seed), level: -13 + 9 * hard },
  ];
}

/**
 * The envelope comes after the filter, so the filter's ringing cannot blur the attack.
 */
function hiss(colour: number, level: (time: number) => number, seed: number) {
  return shape(filter(noise(0.15, 'white', seed), 'band', colour, 0.9), level);
}
