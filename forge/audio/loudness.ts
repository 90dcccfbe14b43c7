// How loud a sound seems, in LUFS, and how its peaks are held down.
import { filter } from './filters';
import { both, fromDb, type Mono, RATE, type Stereo, samplesIn } from './signal';

const GATES = { absolute: -70, relative: -10 };
const LIMITER = { attackSeconds: 0.002, releaseSeconds: 0.07 };
const PHONE_SPEAKER_HZ = 400;

/** Integrated loudness, with the gates of broadcast practice. */
export function loudness(sound: Stereo): number {
  const audible = blockLoudness(sound, 0.4, 0.1).filter((block) => block > GATES.absolute);
  const gate = meanLoudness(audible) + GATES.relative;
  return meanLoudness(audible.filter((block) => block > gate));
}

/** For a short sound: its loudest 200 ms, about as long as the ear adds up. */
export function punch(sound: Stereo): number {
  return Math.max(...blockLoudness(sound, 0.2, 0.02));
}

export function onPhoneSpeaker(sound: Stereo): Stereo {
  return both(sound, (side) => filter(filter(side, 'high', PHONE_SPEAKER_HZ), 'high', PHONE_SPEAKER_HZ));
}

export function blockLoudness(sound: Stereo, windowSeconds: number, hopSeconds: number): number[] {
  const energies = energyPerHop(sound, samplesIn(hopSeconds));
  const hops = Math.round(windowSeconds / hopSeconds);
  return Array.from({ length: Math.max(1, energies.length - hops + 1) }, (_, first) => {
    const energy = energies.slice(first, first + hops).reduce((total, part) => total + part, 0);
    return -0.691 + 10 * Math.log10(energy / samplesIn(windowSeconds) + 1e-12);
  });
}

/**
 * The gain, sample by sample, that keeps a sound under the ceiling. It eases down before a peak and up
 * after it. For a loop it goes round twice, so that the gain meets itself at the seam.
 */
export function limiterGain([left, right]: Stereo, ceilingDb: number, loops = false): Mono {
  const ceiling = fromDb(ceilingDb);
  const gain = left.map((sample, index) =>
    Math.min(1, ceiling / Math.max(Math.abs(sample), Math.abs(right[index]))),
  );
  for (const seconds of [LIMITER.releaseSeconds, LIMITER.attackSeconds]) {
    const recovery = Math.exp(-1 / (seconds * RATE));
    let current = 1;
    for (let step = 0; step < gain.length * (loops ? 2 : 1); step++) {
      current = Math.min(gain[step % gain.length], 1 - (1 - current) * recovery);
      gain[step % gain.length] = current;
    }
    gain.reverse();
  }
  return gain;
}

export function withGain(sound: Stereo, gain: Mono): Stereo {
  return both(sound, (side) => side.map((sample, index) => sample * gain[index]));
}

function energyPerHop(sound: Stereo, hop: number): number[] {
  const energies = new Array<number>(Math.ceil(sound[0].length / hop)).fill(0);
  for (const side of sound) {
    const weighted = filter(filter(side, 'highShelf', 1500, Math.SQRT1_2, 4), 'high', 38, 0.5);
    for (let index = 0; index < weighted.length; index++)
      energies[Math.floor(index / hop)] += weighted[index] ** 2;
  }
  return energies;
}

function meanLoudness(blocks: readonly number[]): number {
  const energy = blocks.reduce((total, block) => total + 10 ** (block / 10), 0);
  return 10 * Math.log10(energy / Math.max(1, blocks.length) + 1e-12);
}
