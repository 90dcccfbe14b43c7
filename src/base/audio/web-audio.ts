// The few moves on the platform's audio engine that sounds, music and the evolution score share.
import { funFlags } from '../../game/core/flags';
import { attempt } from '../../game/core/report';
import { assetUrl } from '../platform/assets';

/** Exponential ramps can neither start from nor reach zero. */
export const NEAR_SILENCE = 0.0001;
const QUICK_FADE_SECONDS = 0.006;
/** A finger that lands permits no sound yet, only one that lifts. */
const GESTURES = ['touchend', 'click', 'keydown'] as const;
const HEARD_FIRST = { capture: true, passive: true };

const waitingForGesture = new Set<() => void>();

export function hasWebAudio(): boolean {
  return typeof AudioContext !== 'undefined';
}

/** Browsers refuse to play or resume until the player has touched the page. That is no failure. */
export function allowRefusal(request: Promise<unknown> | undefined): void {
  request?.catch(() => undefined);
}

export function resumeContext(context: AudioContext): void {
  if (context.state !== 'running') allowRefusal(context.resume());
}

/** A running context drains the battery even while silent. */
export function restContext(context: AudioContext): void {
  if (context.state === 'running' && funFlags.on('sfxIdleSuspend')) allowRefusal(context.suspend());
}

export function gainInto(target: AudioNode, level: number): GainNode {
  const stage = target.context.createGain();
  stage.gain.value = level;
  stage.connect(target);
  return stage;
}

export function filterInto(
  target: AudioNode,
  type: BiquadFilterType,
  hertz: number,
  q = 1,
): BiquadFilterNode {
  const filter = target.context.createBiquadFilter();
  filter.type = type;
  filter.frequency.value = hertz;
  filter.Q.value = q;
  filter.connect(target);
  return filter;
}

export function sourceInto(target: AudioNode, buffer: AudioBuffer): AudioBufferSourceNode {
  const source = target.context.createBufferSource();
  source.buffer = buffer;
  source.connect(target);
  return source;
}

export function approach(stage: GainNode, level: number, timeConstant: number): void {
  stage.gain.cancelScheduledValues(0);
  stage.gain.setTargetAtTime(level, stage.context.currentTime, timeConstant);
}

/** To silence as fast as can be done without a click. */
export function quickFade(stage: GainNode): void {
  approach(stage, 0, QUICK_FADE_SECONDS);
}

export function setLevel(stage: GainNode, level: number): void {
  stage.gain.cancelScheduledValues(0);
  stage.gain.value = level;
}

/** Pins the level where it is now, so that a ramp can start from there. Returns that moment. */
export function holdLevel(stage: GainNode): number {
  const now = stage.context.currentTime;
  const level = stage.gain.value;
  stage.gain.cancelScheduledValues(now);
  stage.gain.setValueAtTime(level, now);
  return now;
}

/** White noise, shaped by `envelope` over the share of its length. */
export function noiseBuffer(
  context: BaseAudioContext,
  seconds: number,
  channels = 1,
  envelope = (_share: number) => 1,
): AudioBuffer {
  const length = Math.ceil(seconds * context.sampleRate);
  const buffer = context.createBuffer(channels, length, context.sampleRate);
  for (let channel = 0; channel < channels; channel++) {
    const samples = buffer.getChannelData(channel);
    for (let index = 0; index < length; index++)
      samples[index] = (Math.random() * 2 - 1) * envelope(index / length);
  }
  return buffer;
}

export async function fetchSound(context: BaseAudioContext, path: string): Promise<AudioBuffer> {
  return context.decodeAudioData(await fetchSoundFile(path));
}

export async function fetchSoundFile(path: string): Promise<ArrayBuffer> {
  const response = await fetch(assetUrl(path));
  // Files bundled with a phone shell answer with status 0.
  if (!response.ok && response.status !== 0) throw new Error(`HTTP ${response.status}`);
  return response.arrayBuffer();
}

/**
 * Calls once, within the next touch, click or key, because phones let sound begin only there.
 * A listener that is already waiting is not added again.
 */
export function onNextGesture(listener: () => void): void {
  waitingForGesture.add(listener);
  for (const gesture of GESTURES) window.addEventListener(gesture, hearGesture, HEARD_FIRST);
}

function hearGesture(): void {
  // Escape and the end of a scroll permit nothing, so whoever waits gets the next gesture, too.
  const isPermitted = navigator.userActivation?.isActive ?? true;
  const listeners = [...waitingForGesture];
  if (isPermitted) {
    waitingForGesture.clear();
    for (const gesture of GESTURES) window.removeEventListener(gesture, hearGesture, HEARD_FIRST);
  }
  for (const listener of listeners) attempt('audio.unlock', listener);
}
