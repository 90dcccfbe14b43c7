// Whoever wants something done goes ahead while there is time for everybody. Otherwise they wait in line, and those go first
// whose line has used the least of late.
import { setImmediate, setTimeout } from 'node:timers';
import type { Guest } from './lines';
import { turnMs, workFor } from './payers';

interface Waiting {
  guest: Guest;
  begin(): void;
  /** Nothing needs to wait for those who have left. */
  isOff(): boolean;
}

/** An extra is what somebody wants done beyond what is ordinary, at a bad time. */
interface TimeForExtras {
  isExtra(guest: Guest): boolean;
  isLeft(): boolean;
}

/** Then the others are heard. */
const LONGEST_TURN_MS = 4;
const LOOK_AGAIN_MS = 10;

export class Queue {
  private readonly waiting = new Set<Waiting>();
  private isServing = false;

  constructor(private readonly time: TimeForExtras) {}

  /** Nothing when it may begin at once. */
  turn(guest: Guest, isOff: () => boolean): Promise<void> | undefined {
    if (turnMs() < LONGEST_TURN_MS && !this.time.isExtra(guest)) return undefined;
    return new Promise((resolve) => {
      this.waiting.add({ guest, begin: resolve, isOff });
      if (!this.isServing) this.serveSoon();
    });
  }

  private serveSoon(): void {
    this.isServing = true;
    const serve = () => this.serve();
    // The looking itself is nobody's.
    workFor(undefined, () => {
      if (this.next()) setImmediate(serve);
      else setTimeout(serve, LOOK_AGAIN_MS).unref();
    });
  }

  private serve(): void {
    const next = turnMs() < LONGEST_TURN_MS ? this.next() : undefined;
    if (next) {
      this.waiting.delete(next);
      next.begin();
      // What an extra costs shows only later. Otherwise there is time for another once this is done as far as it goes.
      if (this.time.isExtra(next.guest)) this.serveSoon();
      else queueMicrotask(() => process.nextTick(() => this.serve()));
    } else if (this.waiting.size) this.serveSoon();
    else this.isServing = false;
  }

  private next(): Waiting | undefined {
    let [next, least] = [undefined as Waiting | undefined, Number.POSITIVE_INFINITY];
    for (const each of this.waiting) {
      if (each.isOff()) return each;
      const used = each.guest.line.share + each.guest.share;
      if (used < least && this.mayBegin(each)) [next, least] = [each, used];
    }
    return next;
  }

  private mayBegin({ guest, isOff }: Waiting): boolean {
    return isOff() || !this.time.isExtra(guest) || this.time.isLeft();
  }
}
