// One synthesized layer of a sound: a tone or filtered noise that glides, rises and dies away.
import { filterInto, gainInto, NEAR_SILENCE, noiseBuffer, sourceInto } from './web-audio';

/** Times in seconds, pitches and cut-offs in Hz. */
interface Shape {
  from: number;
  to?: number;
  length: number;
  peak: number;
  attack: number;
  /** Its offset from the start of the sound. */
  at?: number;
}

/**
 * The two kinds are told apart by the presence of `wave`; a noise layer needs a filter type and
 * `q` instead.
 */
export type Layer = (Shape & { wave: OscillatorType }) | (Shape & { noise: BiquadFilterType; q: number });

const TAIL_SECONDS = 0.02;

/**
 * Builds the chain from the target backwards, envelope first, and schedules it all at once.
 * `attack` must be shorter than `length`, since the rise has to end before the fall does.
 */
export function playLayer(target: AudioNode, layer: Layer, soundStart: number): void {
  const start = soundStart + (layer.at ?? 0);
  const end = start + layer.length;
  const envelope = gainInto(target, NEAR_SILENCE);
  // An exponential ramp can neither start from zero nor reach it, so near silence takes its place
  // at both ends.
  envelope.gain.setValueAtTime(NEAR_SILENCE, start);
  envelope.gain.exponentialRampToValueAtTime(layer.peak, start + layer.attack);
  envelope.gain.exponentialRampToValueAtTime(NEAR_SILENCE, end);

  const { source, frequency } = 'wave' in layer ? toneInto(envelope, layer.wave) : noiseInto(envelope, layer);
  glide(frequency, layer.from, layer.to, start, end);
  source.start(start);
  source.stop(end + TAIL_SECONDS);
}

/**
 * Only connects the oscillator; starting and stopping it is left to the caller.
 */
export function toneInto(target: AudioNode, wave: OscillatorType) {
  const source = target.context.createOscillator();
  source.type = wave;
  source.connect(target);
  return { source, frequency: source.frequency };
}

export function glide(
  frequency: AudioParam,
  from: number,
  to: number | undefined,
  start: number,
  end: number,
): void {
  frequency.setValueAtTime(from, start);
  // An exponential glide covers equal musical intervals in equal times: from 140 to 2200 Hz it
  // passes about 555 Hz halfway. Without `to` the pitch stays put.
  if (to !== undefined) frequency.exponentialRampToValueAtTime(to, end);
}

/**
 * Noise has no pitch of its own, so the filter's cut-off is returned as the frequency to glide.
 */
function noiseInto(target: AudioNode, layer: Extract<Layer, { noise: BiquadFilterType }>) {
  const filter = filterInto(target, layer.noise, layer.from, layer.q);
  return {
    source: sourceInto(filter, noiseBuffer(target.context, layer.length)),
    frequency: filter.frequency,
  };
}
