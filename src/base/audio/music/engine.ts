// The music's own audio engine. Phones ignore a media element's volume, so fades go through here.
import { funFlags } from '../../../game/core/flags';
import { attempt } from '../../../game/core/report';
import { allowRefusal, gainInto, hasWebAudio, restContext } from '../web-audio';
import { DRIVE_LEVEL, STEM_SAMPLE_RATE } from './tracks';

export interface MusicEngine {
  context: AudioContext;
  /** The level of both stems together. */
  output: GainNode;
  core: GainNode;
  drive: GainNode;
}

/** How long a resumed engine gets to start running before the plain element takes over. */
export const ENGINE_PATIENCE_MS = 1500;
export const VOLUME_SMOOTHING_SECONDS = 0.015;
const IDLE_MS = 3000;

let engine: MusicEngine | undefined;
let idleTimer: ReturnType<typeof setTimeout> | undefined;
let isPlaying = () => false;

export function existingEngine(): MusicEngine | undefined {
  return engine;
}

export function openEngine(): MusicEngine | undefined {
  if (!funFlags.on('musicLayers') || !hasWebAudio()) return undefined;
  if (!engine) {
    engine = attempt('music.engine', createEngine);
    restEngineSoon();
  }
  return engine;
}

export function keepEngineAwakeWhile(playing: () => boolean): void {
  isPlaying = playing;
}

export function restEngineSoon(): void {
  clearTimeout(idleTimer);
  if (engine) idleTimer = setTimeout(restEngine, IDLE_MS);
}

export function restEngine(): void {
  if (engine && !isPlaying()) restContext(engine.context);
}

/** The next need opens a new one. */
export function closeEngine(): void {
  allowRefusal(engine?.context.close());
  engine = undefined;
}

function createEngine(): MusicEngine {
  const context =
    attempt('music.rate', () => new AudioContext({ sampleRate: STEM_SAMPLE_RATE })) ?? new AudioContext();
  const output = gainInto(context.destination, 0);
  return { context, output, core: gainInto(output, 1), drive: gainInto(output, DRIVE_LEVEL) };
}
