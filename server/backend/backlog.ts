// What one socket still wants done, one thing after the other.
import { setImmediate as nextRound, setTimeout as pause } from 'node:timers/promises';

type Work = string | (() => Promise<void>);

/** What each frame takes besides its text. */
const FRAME_LENGTH = 100;
/** So long may a line that is gone, or is still busy in another tab, hold up its device's next one. */
const LONGEST_DELAY_MS = 2000;

export class Backlog {
  /** In characters, of the frames that wait and of the one in hand. */
  length = 0;
  private waiting: Work[] = [];
  private running: Promise<void> | undefined;

  constructor(
    private readonly carryOut: (frame: string) => Promise<void>,
    private readonly fail: (error: unknown) => void,
  ) {}

  add(work: Work): void {
    this.waiting.push(work);
    this.length += lengthOf(work);
    this.running ??= Promise.resolve().then(() => this.run());
  }

  /** Leaves only the first frames of those that fit. */
  cut(most: number, fits: (frame: string) => boolean): void {
    const kept = this.waiting.filter((work) => typeof work === 'string' && fits(work)).slice(0, most);
    for (const work of this.waiting) this.length -= lengthOf(work);
    for (const work of kept) this.length += lengthOf(work);
    this.waiting = kept;
  }

  /** When nothing waits any more. */
  get done(): Promise<void> {
    return this.running ?? Promise.resolve();
  }

  private async run(): Promise<void> {
    for (let work = this.waiting.shift(); work !== undefined; work = this.waiting.shift()) {
      try {
        await (typeof work === 'string' ? this.carryOut(work) : work());
      } catch (error) {
        this.fail(error);
      }
      this.length -= lengthOf(work);
      // Much is answered at once. Without a pause nobody else would be heard until all of it is.
      if (this.waiting.length) await nextRound();
    }
    this.running = undefined;
  }
}

/**
 * The backlogs of each device. A line may drop while something still waits, and an older write must not overtake those that
 * come over the next line.
 */
export class Backlogs {
  private readonly byDevice = new Map<string, Set<Backlog>>();

  /** Resolves once nothing waits any more of what the device has asked for before, or that takes too long. */
  async add(device: string, backlog: Backlog): Promise<void> {
    const earlier = [...(this.byDevice.get(device) ?? [])];
    this.byDevice.set(device, new Set([...earlier, backlog]));
    const isDone = Promise.all(earlier.map(({ done }) => done));
    await Promise.race([isDone, pause(LONGEST_DELAY_MS, undefined, { ref: false })]);
  }

  remove(device: string, backlog: Backlog): void {
    const own = this.byDevice.get(device);
    own?.delete(backlog);
    if (!own?.size) this.byDevice.delete(device);
  }
}

function lengthOf(work: Work): number {
  return typeof work === 'string' ? work.length + FRAME_LENGTH : 0;
}
