// One battle track played from its two stems.
import { clamp } from '../../../game/core/numbers';
import { resumeContext, setLevel, sourceInto } from '../web-audio';
import { ENGINE_PATIENCE_MS, restEngineSoon } from './engine';
import { applyAudioSession } from './settings';
import type { Stems } from './stem-cache';

/**
 * Plays two buffers, core and drive, as one track on the audio engine's clock. While it sounds, a
 * run holds a pair of sources; while it rests, it holds only an offset in seconds. start() turns
 * that offset into a clock origin and stop() turns the clock back into an offset, so the next
 * start resumes there. The array of sources also serves as a token: a late callback compares it
 * with the current one and does nothing once it has been replaced.
 */
interface StemListeners {
  ended(): void;
  /** The engine would not run. */
  stalled(position: number): void;
}

/** Both stems start at the same moment, a little ahead. */
const START_AHEAD_SECONDS = 0.04;
/**
 * Keeps a start this far from the end, so that a run without a loop still has a positive length
 * left to play.
 */
const LAST_START_SECONDS = 0.01;

export class StemRun {
  private sources: AudioBufferSourceNode[] | undefined;
  private offset = 0;
  /** The engine's time at which the loop's first sample played. */
  private origin = 0;

  constructor(
    readonly stems: Stems,
    private readonly loops: boolean,
    private readonly listeners: StemListeners,
  ) {}

  get running(): boolean {
    return this.sources !== undefined;
  }

  start(volume: number): void {
    if (this.running) return;
    const { engine, core, drive, duration } = this.stems;
    resumeContext(engine.context);
    applyAudioSession();
    setLevel(engine.output, volume);
    this.offset = clamp(this.offset, 0, duration - LAST_START_SECONDS);
    const startAt = engine.context.currentTime + START_AHEAD_SECONDS;
    // Set back by the offset, so that clock minus origin is the position: at clock 10 with offset
    // 3, startAt is 10.04 and origin 7.04.
    this.origin = startAt - this.offset;
    const sources = [
      this.startStem(engine.core, core, startAt),
      this.startStem(engine.drive, drive, startAt),
    ];
    this.sources = sources;
    this.watch(sources);
  }

  stop(): void {
    // Must come before the sources are cleared, since position() then returns the old offset.
    this.offset = this.position();
    for (const source of this.sources ?? []) {
      source.stop();
      source.disconnect();
    }
    this.sources = undefined;
    restEngineSoon();
  }

  private position(): number {
    if (!this.running) return this.offset;
    const { engine, duration } = this.stems;
    const played = Math.max(0, engine.context.currentTime - this.origin);
    return this.loops ? played % duration : Math.min(played, duration);
  }

  private startStem(target: AudioNode, buffer: AudioBuffer, startAt: number): AudioBufferSourceNode {
    const { lead, duration } = this.stems;
    const source = sourceInto(target, buffer);
    source.loop = this.loops;
    source.loopStart = lead;
    source.loopEnd = lead + duration;
    source.start(startAt, lead + this.offset, this.loops ? undefined : duration - this.offset);
    return source;
  }

  private watch(sources: AudioBufferSourceNode[]): void {
    sources[0].onended = () => {
      if (this.sources !== sources) return;
      this.stop();
      // Has to follow stop(), which has just stored the end position as the offset.
      this.offset = 0;
      this.listeners.ended();
    };
    setTimeout(() => {
      if (this.sources !== sources || this.stems.engine.context.state === 'running') return;
      this.stop();
      this.listeners.stalled(this.offset);
    }, ENGINE_PATIENCE_MS);
  }
}
