// Builds the world piece by piece, a piece between two tasks of the page, whose menus share this thread.
import { nextTask } from '../creature/framing/measuring';

type Piece = () => unknown;

export class WorkQueue {
  private readonly waiting = new Map<string, Piece>();
  private isRunning = false;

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
        await this.finish(piece);
        break;
      }
    }
    this.isRunning = false;
  }

  private async finish(piece: Piece): Promise<void> {
    try {
      await piece();
    } catch (error) {
      this.onFailure(error);
    }
  }
}
