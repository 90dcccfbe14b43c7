// The instruments of the evolution score: tones and noise sweeps in a small hall. Times are seconds on
// the engine's clock, pitches Hz.
import { glide, toneInto } from '../layers';
import { approach, filterInto, gainInto, NEAR_SILENCE, noiseBuffer, sourceInto } from '../web-audio';

export interface Tone {
  wave: OscillatorType;
  from: number;
  to?: number;
  decay: number;
  peak: number;
  attack: number;
}

export interface Sweep {
  filter: BiquadFilterType;
  from: number;
  to: number;
  q: number;
  length: number;
  peak: number;
  rise?: number;
}

const HALL = { output: 0.9, send: 0.32, seconds: 1.6, decayCurve: 2.6 };
const NOISE_SECONDS = 2;
const USUAL_RISE_SHARE = 0.9;
const TAIL_SECONDS = 0.05;
const STOP = { timeConstant: 0.05, teardownMs: 400 };

const buffersByRate = new Map<number, { noise: AudioBuffer; hall: AudioBuffer }>();

export class Band {
  private readonly output: GainNode;
  private readonly send: GainNode;
  private readonly sources: AudioScheduledSourceNode[] = [];

  constructor(private readonly context: BaseAudioContext) {
    this.output = gainInto(context.destination, HALL.output);
    const hall = context.createConvolver();
    hall.buffer = buffersOf(context).hall;
    hall.connect(this.output);
    this.send = gainInto(hall, HALL.send);
  }

  bus(level: number): GainNode {
    const bus = gainInto(this.output, level);
    bus.connect(this.send);
    return bus;
  }

  tone(bus: AudioNode, start: number, { wave, from, to, decay, peak, attack }: Tone): void {
    const end = start + attack + decay;
    const { source, frequency } = toneInto(envelopeInto(bus, peak, start, start + attack, end), wave);
    glide(frequency, from, to, start, start + decay);
    this.run(source, start, end + TAIL_SECONDS);
  }

  sweep(bus: AudioNode, start: number, sweep: Sweep): void {
    const { length, rise = USUAL_RISE_SHARE * length } = sweep;
    const end = start + length;
    const filter = filterInto(
      envelopeInto(bus, sweep.peak, start, start + rise, end),
      sweep.filter,
      sweep.from,
      sweep.q,
    );
    glide(filter.frequency, sweep.from, sweep.to, start, end);
    const source = sourceInto(filter, buffersOf(this.context).noise);
    source.loop = true;
    this.run(source, start, end + TAIL_SECONDS);
  }

  run(source: AudioScheduledSourceNode, start: number, end: number): void {
    source.start(start);
    source.stop(end);
    this.sources.push(source);
  }

  stop(): void {
    approach(this.output, NEAR_SILENCE, STOP.timeConstant);
    setTimeout(() => {
      for (const source of this.sources) source.stop();
      this.output.disconnect();
    }, STOP.teardownMs);
  }
}

function envelopeInto(bus: AudioNode, peak: number, start: number, peakAt: number, end: number): GainNode {
  const envelope = gainInto(bus, NEAR_SILENCE);
  envelope.gain.setValueAtTime(NEAR_SILENCE, start);
  envelope.gain.linearRampToValueAtTime(peak, peakAt);
  envelope.gain.exponentialRampToValueAtTime(NEAR_SILENCE, end);
  return envelope;
}

function buffersOf(context: BaseAudioContext) {
  const buffers = buffersByRate.get(context.sampleRate) ?? {
    noise: noiseBuffer(context, NOISE_SECONDS),
    hall: noiseBuffer(context, HALL.seconds, 2, (share) => (1 - share) ** HALL.decayCurve),
  };
  buffersByRate.set(context.sampleRate, buffers);
  return buffers;
}
