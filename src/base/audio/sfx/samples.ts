// Loads the bank's files, combat sounds first, and finds what to play for a key: its own file, an
// alias's file, or a synthesized stand-in.
import { own } from '../../../game/core/own';
import { messageOf, report } from '../../../game/core/report';
import { feel } from '../feel';
import { playLayer } from '../layers';
import { fetchSoundFile } from '../web-audio';
import { MANIFEST, SAMPLE_VARIANTS, type SoundAlias, samplePath } from './manifest';
import { openMixer } from './mixer';
import { SYNTH_RECIPES } from './synth-recipes';

export interface Sound {
  buffer: AudioBuffer;
  rate: number;
  gain: number;
  lp?: number;
  hp?: number;
}

interface SampleFile {
  key: string;
  variant: number;
}

interface Sample {
  decoded?: AudioBuffer;
  /** As it came. Only a sound that is decoded when it is wanted keeps it. */
  file?: ArrayBuffer;
  decoding?: Promise<void>;
}

const LOAD_ORDER = [
  'shot_',
  'cast_',
  'hit_',
  'heavy_hit',
  'dash',
  'super',
  'ko',
  'my_death',
  'fight_start',
  'crate',
  '',
];
/**
 * Decoded, a sound takes thirty times its file's room. What must sound at once stays so: all of the fight, and the answer
 * to a touch. Of these others only what was heard last does.
 */
const DECODED_WHEN_WANTED = /^(cry|forge|intro|result|wheel)_/;
const MOST_SPARE_SECONDS = 6;
const LOADERS = 6;
const MOST_ALIAS_HOPS = 3;
const SYNTH = { sampleRate: 44_100, gain: 0.5 };
const TOTAL_FILES = Object.values(SAMPLE_VARIANTS).reduce((sum, files) => sum + files, 0);

/** Key -> its loaded variants by index. */
const samples = new Map<string, Map<number, Sample>>();
/** Those decoded when they were wanted, the latest last. */
const spare = new Map<Sample, AudioBuffer>();
const lastVariants = new Map<string, number>();
const standIns = new Map<string, AudioBuffer>();
let standInsReady: Promise<void> | undefined;
const progress = { started: false, loaded: 0, failed: 0, firstFailure: '' };

export function loadSamples(): void {
  if (progress.started) return;
  progress.started = true;
  const context = openMixer()?.context;
  if (!context) {
    progress.failed = TOTAL_FILES;
    return;
  }
  const queue = filesInLoadOrder();
  void Promise.all(Array.from({ length: LOADERS }, () => workThrough(queue, context))).then(logOutcome);
}

export function sampleStatus() {
  const { loaded, failed } = progress;
  return { loaded, failed, pending: TOTAL_FILES - loaded - failed, total: TOTAL_FILES };
}

/** That variant, else the first one that is loaded. When it must be decoded first, `again` is called after that. */
export function crySample(key: string, variant: number, again: () => void): AudioBuffer | undefined {
  const loaded = samples.get(key);
  const sample = loaded && (loaded.get(variant) ?? loaded.get(Math.min(...loaded.keys())));
  return sample && decoded(sample, again);
}

/** Nothing while the sound is decoded; `again` is then called with the variant that was chosen. */
export function resolveSound(
  requested: string,
  variant?: number,
  again?: (variant: number) => void,
): Sound | undefined {
  const followed: SoundAlias[] = [];
  let key = requested;
  for (;;) {
    const chosen = chooseSample(key, key === requested ? variant : undefined);
    if (chosen) {
      const buffer = decoded(chosen.sample, () => again?.(chosen.variant));
      return buffer && followed.reduce(throughAlias, { buffer, rate: 1, gain: 1 });
    }
    const alias = own(MANIFEST, key)?.alias;
    if (!alias || followed.length === MOST_ALIAS_HOPS) break;
    followed.push(alias);
    key = alias.key;
  }
  if (followed.some((alias) => alias.noSynth)) return undefined;
  const buffer = standIns.get(requested) ?? standIns.get(key);
  return buffer && { buffer, rate: 1, gain: SYNTH.gain };
}

function decoded(sample: Sample, again: () => void): AudioBuffer | undefined {
  const { decoded, file } = sample;
  const context = openMixer()?.context;
  if (decoded && file) keepDecoded(sample, decoded);
  if (decoded || !context || !file) return decoded;
  sample.decoding ??= decodeSpare(sample, context, file);
  void sample.decoding.then(again);
  return undefined;
}

async function decodeSpare(sample: Sample, context: AudioContext, file: ArrayBuffer): Promise<void> {
  try {
    // Decoding takes the file away from its owner.
    keepDecoded(sample, await context.decodeAudioData(file.slice(0)));
    sample.decoding = undefined;
  } catch (error) {
    forget(sample);
    progress.loaded--;
    await noteFailure(messageOf(error));
  }
}

function keepDecoded(sample: Sample, buffer: AudioBuffer): void {
  sample.decoded = buffer;
  spare.delete(sample);
  spare.set(sample, buffer);
  let seconds = 0;
  for (const { duration } of spare.values()) seconds += duration;
  for (const [oldest, { duration }] of spare) {
    if (seconds <= MOST_SPARE_SECONDS || oldest === sample) return;
    seconds -= duration;
    spare.delete(oldest);
    oldest.decoded = undefined;
  }
}

function throughAlias(sound: Sound, { rate = 1, gain = 1, lp, hp }: SoundAlias): Sound {
  return {
    buffer: sound.buffer,
    rate: sound.rate * rate,
    gain: sound.gain * gain,
    lp: lp ? Math.min(lp, sound.lp ?? lp) : sound.lp,
    hp: hp ? Math.max(hp, sound.hp ?? hp) : sound.hp,
  };
}

/** Left to chance, no variant plays twice in a row. */
function chooseSample(key: string, wanted: number | undefined) {
  const loaded = samples.get(key);
  if (!loaded) return undefined;
  const fresh = [...loaded.keys()].filter(
    (variant) => loaded.size === 1 || variant !== lastVariants.get(key),
  );
  const variant =
    wanted !== undefined && loaded.has(wanted) ? wanted : fresh[Math.floor(Math.random() * fresh.length)];
  lastVariants.set(key, variant);
  const sample = loaded.get(variant);
  return sample && { sample, variant };
}

function filesInLoadOrder(): SampleFile[] {
  const rankOf = (key: string) => LOAD_ORDER.findIndex((prefix) => key.startsWith(prefix));
  return Object.entries(SAMPLE_VARIANTS)
    .sort(([one], [other]) => rankOf(one) - rankOf(other))
    .flatMap(([key, files]) => Array.from({ length: files }, (_, variant) => ({ key, variant })));
}

async function workThrough(queue: SampleFile[], context: AudioContext): Promise<void> {
  for (let file = queue.shift(); file; file = queue.shift()) {
    const path = samplePath(file.key, file.variant);
    try {
      const bytes = await fetchSoundFile(path);
      keep(
        file,
        DECODED_WHEN_WANTED.test(file.key)
          ? { file: bytes }
          : { decoded: await context.decodeAudioData(bytes) },
      );
      progress.loaded++;
    } catch (error) {
      void noteFailure(`${path} ${messageOf(error)}`);
    }
  }
}

/** Some browsers can't decode these files at all. */
function noteFailure(failure: string): Promise<void> {
  progress.failed++;
  progress.firstFailure ||= ` first failure: ${failure}`;
  standInsReady ??= renderStandIns().catch((error) => report('sfx.synth', error));
  return standInsReady;
}

function keep({ key, variant }: SampleFile, sample: Sample): void {
  samples.set(key, (samples.get(key) ?? new Map()).set(variant, sample));
}

function forget(broken: Sample): void {
  for (const [key, variants] of samples) {
    for (const [variant, sample] of variants) if (sample === broken) variants.delete(variant);
    if (variants.size === 0) samples.delete(key);
  }
}

async function renderStandIns(): Promise<void> {
  if (typeof OfflineAudioContext === 'undefined' || feel.get('sfxSynth', true) === false) return;
  for (const [key, { length, layers }] of Object.entries(SYNTH_RECIPES)) {
    const studio = new OfflineAudioContext(1, Math.ceil(length * SYNTH.sampleRate), SYNTH.sampleRate);
    for (const layer of layers) playLayer(studio.destination, layer, 0);
    standIns.set(key, await studio.startRendering());
  }
}

function logOutcome(): void {
  console.debug(`[sfx] samples loaded ${progress.loaded} failed ${progress.failed}${progress.firstFailure}`);
}
