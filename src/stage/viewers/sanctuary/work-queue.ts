// Builds the world piece by piece, a piece between two tasks of the page, whose menus share this thread.
import { nextTask } from '../runtime/turns';

type Piece = () => unknown;

export class WorkQueue {
  private readonly waiting = new Map<string, Piece>();
  private isRunning = false;
  /** The piece that has held the page up most, for the debug handle. */
  longest = { key: '', ms: 0 };

  constructor(private readonly onFailure: (error: unknown) => void) {}

  /** In the order of the calls. A piece that still waits under the same key is dropped: the newer one knows better. */
  add(key: string, piece: Piece): void {
    this.waiting.delete(key);
    this.waiting.set(key, piece);
    if (!this.isRunning) void this.run();
  }

  has(key: string): boolean {
    return this.waiting.has(key);
  }

  drop(key: string): void {
    this.waiting.delete(key);
  }

  private async run(): Promise<void> {
    this.isRunning = true;
    while (this.waiting.size > 0) {
      await nextTask();
      for (const [key, piece] of this.waiting) {
        this.waiting.delete(key);
        await this.finish(key, piece);
        break;
      }
    }
    this.isRunning = false;
  }

  private async finish(key: string, piece: Piece): Promise<void> {
    const began = performance.now();
    try {
      const done = piece();
      const ms = performance.now() - began;
      if (ms > this.longest.ms) this.longest = { key, ms };
      await done;
    } catch (error) {
      this.onFailure(error);
    }
  }
}
