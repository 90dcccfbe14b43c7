// What waits for a connection to the database. All that may run beside each other goes together, so the more there is,
// the less each costs.
import { setImmediate } from 'node:timers';

export interface Waiting {
  /** What nobody else may hold meanwhile. */
  locks?: readonly string[];
  /** It has been found not to get on with others. */
  isAlone?: boolean;
}

const LARGEST_BATCH = 64;
/** While one waits for the disk, the next can be worked out. */
const MOST_AT_ONCE = 4;

export class BatchQueue<Item extends Waiting> {
  private readonly waiting: Item[] = [];
  private readonly held = new Set<string>();
  private running = 0;
  private isDue = false;

  /** `carryOut` never rejects, and gives back what must be carried out alone. */
  constructor(private readonly carryOut: (batch: readonly Item[]) => Promise<Item[]>) {}

  add(item: Item): void {
    this.waiting.push(item);
    if (this.isDue) return;
    this.isDue = true;
    // All that come in the same round of the event loop go together.
    setImmediate(() => {
      this.isDue = false;
      this.begin();
    });
  }

  private begin(): void {
    while (this.running < MOST_AT_ONCE) {
      const batch = this.takeBatch();
      if (!batch.length) return;
      void this.run(batch);
    }
  }

  private async run(batch: readonly Item[]): Promise<void> {
    const locks = batch.flatMap((item) => item.locks ?? []);
    for (const lock of locks) this.held.add(lock);
    this.running++;
    const again = await this.carryOut(batch);
    this.waiting.unshift(...again.map((item) => ({ ...item, isAlone: true })));
    this.running--;
    for (const lock of locks) this.held.delete(lock);
    this.begin();
  }

  /** Whoever wants what another holds, or wanted before, waits for it here and keeps nobody else waiting. */
  private takeBatch(): Item[] {
    const batch: Item[] = [];
    const wanted = new Set(this.held);
    for (let at = 0; at < this.waiting.length && batch.length < LARGEST_BATCH; ) {
      const { locks = [], isAlone = false } = this.waiting[at];
      const isFree = !locks.some((lock) => wanted.has(lock));
      for (const lock of locks) wanted.add(lock);
      if (isFree && !(isAlone && batch.length)) batch.push(...this.waiting.splice(at, 1));
      else at++;
      if (batch[0]?.isAlone) break;
    }
    return batch;
  }
}
