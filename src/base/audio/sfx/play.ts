// Plays one sound of the manifest: find it, place it, keep its gap, win a voice, start it.
import { own } from '../../../game/core/own';
import { FEEL_DEFAULTS, feelNumber } from '../feel';
import { filterInto, gainInto, sourceInto } from '../web-audio';
import { MANIFEST, type SoundEntry } from './manifest';
import { fadeIn, type Mixer, openMixer, wake } from './mixer';
import { type PlaceOptions, place } from './placement';
import { loadSamples, resolveSound, type Sound } from './samples';
import { enabled } from './sound-switch';
import { addVoice, admit, count, type VoiceRequest } from './voices';

export interface PlayOptions extends PlaceOptions {
  variant?: number;
  vol?: number;
  rate?: number;
  /** Seconds. */
  delay?: number;
  /**
   * The share by which the rate may stray, in place of the manifest's tuned one. Zero gives the
   * exact rate.
   */
  pitchJitter?: number;
}

interface VoiceStart {
  bus: AudioNode;
  buffer: AudioBuffer;
  rate: number;
  gain: number;
  pan: number;
  delay: number;
  /** Puts filters before the voice's level and returns where the source plugs in. */
  colour(level: AudioNode, start: number, end: number): AudioNode;
}

/** Other fighters sound a little softer than the player. */
export const OTHERS_LEVEL = 0.8;
const QUIETEST_LEVEL = 0.012;
const SLOWEST_RATE = 0.3;
const LEVEL_JITTER = 0.08;
/**
 * Keeps the voice on the books a little past its computed end.
 */
const VOICE_TAIL_SECONDS = 0.03;
/** A volley keeps its rhythm: a shot that comes a little early waits instead of being dropped. */
const SHOTS = { key: /^(shot|cast)_/, longestWaitMs: 90, ownPriorityBonus: 2 };

/**
 * Key -> the planned start on the clock of performance.now(). For a shot that waits, this lies in
 * the future.
 */
const lastStarts = new Map<string, number>();

/**
 * An unknown key, a muted bank or a sound without a buffer ends here silently and isn't counted.
 * From there on, each call is counted once more by its outcome: started, or the reason for the
 * refusal.
 */
export function play(key: string, options: PlayOptions = {}): void {
  const entry = own(MANIFEST, key);
  const mixer = entry && audibleMixer();
  // Runs once a file has been decoded. The variant is fixed so that the second try asks for that
  // very file and not for another one by chance.
  const again = (variant: number) => play(key, { ...options, variant });
  const sound = mixer && resolveSound(key, options.variant, again);
  if (!entry || !mixer || !sound) return;

  count(key, 'calls');
  const refusal = tryToStart(mixer, key, entry, sound, options);
  count(key, refusal ?? 'started');
}

/** The engine, when sounds may be heard at all. */
export function audibleMixer(): Mixer | undefined {
  // Checked before the engine is opened, so a muted or hidden page neither creates it nor starts
  // the loading.
  if (!enabled() || globalThis.document?.hidden) return undefined;
  const mixer = openMixer();
  if (mixer) loadSamples();
  return mixer;
}

/**
 * Builds the chain backwards, from the bus to the source: source, filters, level, panner, bus. The
 * caller must have won a place with admit first, as nothing is checked here.
 */
export function startVoice(request: VoiceRequest, voice: VoiceStart): void {
  wake();
  fadeIn();
  const t0 = voice.bus.context.currentTime + voice.delay;
  // A slower rate lasts longer: a buffer of 1.5 s at rate 0.75 sounds for 2 s.
  const end = t0 + voice.buffer.duration / voice.rate;
  const stage = gainInto(pannedInto(voice.bus, voice.pan), voice.gain);
  const source = sourceInto(voice.colour(stage, t0, end), voice.buffer);
  source.playbackRate.value = voice.rate;
  source.start(t0);
  addVoice({ ...request, t0, end: end + VOICE_TAIL_SECONDS, source, stage });
}

/**
 * Returns why the sound was refused, or `undefined` once it has started. The cheap tests come
 * before admit, and the start is noted after it, so a refused sound doesn't hold back the next one
 * of its key.
 */
function tryToStart(mixer: Mixer, key: string, entry: SoundEntry, sound: Sound, options: PlayOptions) {
  const placement = place(options, entry.prio);
  if (!placement) return 'culled';

  const isShot = SHOTS.key.test(key);
  const now = performance.now();
  // A key that hasn't played yet counts as infinitely long ago and waits 0 ms. With a gap of 50
  // ms, a call 20 ms after the last start would wait 30 ms: a shot does so, any other sound is
  // refused.
  const waitMs = Math.max(0, (lastStarts.get(key) ?? Number.NEGATIVE_INFINITY) + entry.gap - now);
  if (waitMs > (isShot ? SHOTS.longestWaitMs : 0)) return 'gap';
  if (waitMs > 0) count(key, 'deferred');

  const closeness = placement.attenuation * (options.own || options.mine ? 1 : OTHERS_LEVEL);
  const level = entry.gain * sound.gain * (options.vol ?? 1) * closeness;
  // Written as a negation so that a level of NaN is refused too; `level < QUIETEST_LEVEL` would
  // let it through.
  if (!(level >= QUIETEST_LEVEL)) return 'culled';

  const request = { key, level, prio: entry.prio + (isShot && options.own ? SHOTS.ownPriorityBonus : 0) };
  if (!admit(request, entry.max, mixer.context.currentTime)) return 'dropped';

  // Notes the planned start, not the call, so that a third early shot queues behind the second.
  // Once the wait would pass 90 ms, shots are refused as well.
  lastStarts.set(key, now + waitMs);
  startVoice(request, {
    bus: mixer.buses[entry.bus],
    buffer: sound.buffer,
    rate: playbackRate(entry, sound, options),
    gain: jittered(level, LEVEL_JITTER),
    pan: placement.pan,
    delay: Math.max(0, options.delay ?? 0) + waitMs / 1000,
    colour: (stage) => filteredInto(stage, sound),
  });
  return undefined;
}

function playbackRate(entry: SoundEntry, sound: Sound, options: PlayOptions): number {
  // The tuned jitter works relative to its default: left at the default, the manifest's `jit`
  // applies unchanged, and doubled, it doubles.
  const jitter = options.pitchJitter ?? (entry.jit * feelNumber('pitchJitter')) / FEEL_DEFAULTS.pitchJitter;
  return Math.max(SLOWEST_RATE, jittered(sound.rate * (options.rate || 1), jitter));
}

function jittered(value: number, share: number): number {
  // With a share of 0.08, a value of 1 lands between 0.92 and 1.08.
  return value * (1 + (Math.random() * 2 - 1) * share);
}

function filteredInto(target: AudioNode, { lp, hp }: Sound): AudioNode {
  const lowPassed = lp ? filterInto(target, 'lowpass', lp) : target;
  return hp ? filterInto(lowPassed, 'highpass', hp) : lowPassed;
}

/**
 * A centred sound goes straight to the bus and saves a node.
 */
function pannedInto(bus: AudioNode, pan: number): AudioNode {
  if (pan === 0) return bus;
  const panner = bus.context.createStereoPanner();
  panner.pan.value = pan;
  panner.connect(bus);
  return panner;
}
