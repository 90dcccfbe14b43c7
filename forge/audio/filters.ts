// What colours a sound: filters, saturation, ring modulation.
import { clamp, TAU } from '../../src/game/core/numbers';
import { type Curve, follow, type Mono, RATE, shape } from './signal';

/**
 * Reshapes mono sounds sample by sample into new arrays of the same length. The filter and the
 * all-pass carry memory between samples that starts at zero in each call, so a sound has to be
 * passed whole, not in pieces.
 */
export type FilterKind = 'low' | 'band' | 'high' | 'highShelf';

const SAMPLES_PER_RETUNE = 16;
const ALL_PASS_FEEDBACK = 0.6;

/** A state-variable filter, which stays stable while its cut-off moves. `boostDb` is for the shelf. */
export function filter(sound: Mono, kind: FilterKind, cutoff: Curve, q = 0.7, boostDb = 0): Mono {
  const filtered = new Float32Array(sound.length);
  const cutoffAt = follow(cutoff);
  const damping = 1 / q;
  // Half the boost, as a gain whose square is the full one: 4 dB gives 1.259, squared 1.585.
  const shelf = 10 ** (boostDb / 40);
  const [inputShare, bandShare, lowShare] = outputShares(kind, damping, shelf);
  let [tuning, feedback, bandState, lowState] = [0, 0, 0, 0];
  for (let index = 0; index < sound.length; index++) {
    if (index === 0 || (typeof cutoff !== 'number' && index % SAMPLES_PER_RETUNE === 0)) {
      // tan grows without bound towards half the sample rate, so the cut-off is held between about
      // 9 Hz and 20.7 kHz.
      tuning = Math.tan(Math.PI * clamp(cutoffAt(index / RATE) / RATE, 0.0002, 0.47)) * Math.sqrt(shelf);
      feedback = 1 / (1 + tuning * (tuning + damping));
    }
    const band = feedback * (bandState + tuning * (sound[index] - lowState));
    const low = lowState + tuning * band;
    bandState = 2 * band - bandState;
    lowState = 2 * low - lowState;
    filtered[index] = inputShare * sound[index] + bandShare * band + lowShare * low;
  }
  return filtered;
}

/** Warm saturation: the added overtones carry a low sound through a phone's speaker. */
export function saturate(sound: Mono, amount: number): Mono {
  // Dividing by tanh(amount) keeps 1 at 1 while quiet samples grow: with amount 2, 0.1 becomes
  // about 0.2. An amount of 0 gives NaN.
  return sound.map((sample) => Math.tanh(sample * amount) / Math.tanh(amount));
}

/** Turns harmonic into strange. */
export function ringModulate(sound: Mono, hertz: number, depth: number): Mono {
  return shape(sound, (time) => 1 - depth + depth * Math.sin(TAU * hertz * time));
}

/** Smears a sound in time without colouring it. */
export function allPass(sound: Mono, delaySamples: number): Mono {
  const smeared = new Float32Array(sound.length);
  const line = new Float32Array(delaySamples);
  for (let index = 0; index < sound.length; index++) {
    // This slot was last written delaySamples ago, so it has to be read before it is overwritten.
    const delayed = line[index % delaySamples];
    const fed = sound[index] + ALL_PASS_FEEDBACK * delayed;
    line[index % delaySamples] = fed;
    smeared[index] = delayed - ALL_PASS_FEEDBACK * fed;
  }
  return smeared;
}

/**
 * High is the input less the damped band and the low. The shelf's shares leave deep tones at 1 and
 * bring high ones to shelf squared.
 */
function outputShares(kind: FilterKind, damping: number, shelf: number): [number, number, number] {
  if (kind === 'low') return [0, 0, 1];
  if (kind === 'band') return [0, damping, 0];
  if (kind === 'high') return [1, -damping, -1];
  return [shelf * shelf, damping * (1 - shelf) * shelf, 1 - shelf * shelf];
}
