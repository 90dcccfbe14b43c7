// `npm run forge -- sounds [key…]`: makes the sound bank's files, then judges them as they will be heard.
import { type Bus, MANIFEST, SAMPLE_VARIANTS, samplePath } from '../../src/base/audio/sfx/manifest';
import { readAudio, writeAudio } from '../audio/files';
import { filter } from '../audio/filters';
import { limiterGain, onPhoneSpeaker, punch, withGain } from '../audio/loudness';
import { both, fromDb, peakOf, RATE, type Stereo, shape, toDb } from '../audio/signal';
import { publicPath, showProgress } from '../kit/output';
import { COMBAT } from './combat';
import { CRIES } from './cries';
import { CLIPS, MENUS } from './menus';

/**
 * `make` is a function so that a run for a few keys makes only the files it wants.
 */
interface SoundFile {
  path: string;
  bus: Bus;
  make(): Stereo;
}

const RECIPES = { ...COMBAT, ...MENUS, ...CRIES };
/**
 * Targets in LUFS, used twice: `levelled` aims for them and `faultsOf` measures against them.
 */
const BUS_LOUDNESS: Record<Bus, number> = { combat: -16, ui: -17, stinger: -15 };
/**
 * The ceiling lies 2 dB below full scale because lossy coding can lift peaks. `straysDb` counts
 * both ways: a combat sound passes from -20 to -12.
 */
const LIMITS = { ceilingDb: -2, straysDb: 4, lostOnPhoneDb: 12 };
const ENDING = { quietShare: 0.001, fadeSeconds: 0.02 };
const RUMBLE_HZ = 30;
const LEVELLING_PASSES = 3;
const KILOBITS = 96;

/**
 * A wanted key matches any part of a path, and an empty list takes all files. Faults are thrown
 * only at the end, when each file is already written.
 */
export async function make(wanted: string[]): Promise<void> {
  const files = soundFiles().filter(
    ({ path }) => wanted.length === 0 || wanted.some((key) => path.includes(key)),
  );
  const faults = files.flatMap((file, done) => {
    // Write before judging: `faultsOf` reads the finished file back from disk.
    writeAudio(file.path, levelled(trimmed(file.make()), BUS_LOUDNESS[file.bus]), KILOBITS);
    showProgress('sounds', done + 1, files.length);
    return faultsOf(file);
  });
  if (faults.length > 0) throw new Error(`Some sounds are off:\n${faults.join('\n')}`);
}

function soundFiles(): SoundFile[] {
  const samples = Object.entries(SAMPLE_VARIANTS).flatMap(([key, variants]) =>
    Array.from({ length: variants }, (_, variant) => ({
      path: samplePath(key, variant),
      bus: MANIFEST[key].bus,
      // For cries the variant is the animal's index: 0 great, 1 strange, 2 swift. Their variant
      // count may not exceed that list.
      make: () => RECIPES[key](variant),
    })),
  );
  return [
    ...samples,
    ...Object.entries(CLIPS).map(([path, make]): SoundFile => ({ path, bus: 'stinger', make })),
  ];
}

function trimmed(sound: Stereo): Stereo {
  const quiet = peakOf(sound) * ENDING.quietShare;
  // The side that lasts longer sets the end for both, so they stay equally long. A silent sound
  // gives -1 + 1 = 0 and comes out empty.
  const end = Math.max(...sound.map((side) => side.findLastIndex((sample) => Math.abs(sample) > quiet))) + 1;
  // Full level until the last 0.02 seconds, then a straight line down: 0.005 seconds before the
  // end it gives 0.25.
  const fade = (time: number) => Math.min(1, (end / RATE - time) / ENDING.fadeSeconds);
  return both(sound, (side) => shape(filter(side.slice(0, end), 'high', RUMBLE_HZ), fade));
}

function levelled(sound: Stereo, target: number): Stereo {
  let result = sound;
  // Limiting takes back some of the loudness just gained, so each pass measures again and adds
  // what is lacking. The limiter comes last in a pass, so the result ends under the ceiling.
  for (let pass = 0; pass < LEVELLING_PASSES; pass++) {
    const gain = fromDb(target - punch(result));
    const raised = both(result, (side) => shape(side, gain));
    result = withGain(raised, limiterGain(raised, LIMITS.ceilingDb));
  }
  return result;
}

function faultsOf({ path, bus }: SoundFile): string[] {
  const sound = readAudio(publicPath(path));
  const [heard, peak] = [punch(sound), toDb(peakOf(sound))];
  const lostOnPhone = heard - punch(onPhoneSpeaker(sound));
  const checks = [
    peak >= 0 && `clips at ${peak.toFixed(1)} dB`,
    !(Math.abs(heard - BUS_LOUDNESS[bus]) <= LIMITS.straysDb) && `stands at ${heard.toFixed(1)} LUFS`,
    lostOnPhone > LIMITS.lostOnPhoneDb && `loses ${lostOnPhone.toFixed(1)} dB on a phone`,
  ];
  return checks.filter(Boolean).map((fault) => `${path} ${fault}`);
}
