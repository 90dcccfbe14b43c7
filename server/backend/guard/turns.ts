// When somebody is made to wait, and why. Nobody is while all use much alike, or while the process answers in time. But
// when it is late, and some use many times what most do, those share what is left of its time, and wait for that.
import { setImmediate, setTimeout } from 'node:timers';
import type { Guest, Network } from './lines';
import { totalWaitMs, workFor } from './payers';

/** Who uses that much of the process's time, and so many times what most others do, stands out until it uses no more than they. */
const STANDS_OUT = { share: 0.01, timesUsual: 5 };
/**
 * No household has to use less, or a school that came in all at once could not play on. But all who stand out together must
 * leave the others enough.
 */
const LEAST_SHARE = { each: 0.01, together: 0.7 };
/** How long it may take the event loop, on average, to hear of what somebody asks. */
const LATE_MS = 1;
/** What is left for those who stand out shrinks with each look at which the process is late, and grows again. */
const LEFT = { least: 0.1, whenLate: 0.7, whenCalm: 1.1 };
/** Who goes on to use so much, though it should wait and the others are late, costs that by merely being there. */
const MOST_UNBIDDEN_MS = 300;
const TRY_AGAIN_MS = 10;

export class Turns {
  private leftShare = 1;
  /** What each who stands out may use of that. */
  private partShare = Number.POSITIVE_INFINITY;
  private leastShare = LEAST_SHARE.each;
  private waitedMs = totalWaitMs();
  private readonly waiting = new Map<Guest, (() => void)[]>();
  private isServing = false;

  /** Nothing when this guest may go ahead. */
  turn(guest: Guest): Promise<void> | undefined {
    if (!this.mustWait(guest)) return undefined;
    return new Promise((begin) => {
      const own = this.waiting.get(guest);
      if (own) own.push(begin);
      else this.waiting.set(guest, [begin]);
      if (!this.isServing) this.serveIn(TRY_AGAIN_MS);
    });
  }

  mustWait({ line }: Guest): boolean {
    return this.hasHadItsPart(line.network);
  }

  /** To be called again and again, with all who are there. Gives those whom it does not help to keep waiting. */
  look(present: Network[], ms: number): Network[] {
    const isLate = totalWaitMs() - this.waitedMs > LATE_MS * ms;
    this.waitedMs = totalWaitMs();
    for (const network of present)
      if (!this.hasHadItsPart(network)) network.unbiddenMs = 0;
      else if (isLate) network.unbiddenMs += network.freshMs;

    present.sort((one, other) => one.householdShare - other.householdShare);
    // Of a quarter, so that many abusers do not make themselves the usual ones.
    const usualShare = present[Math.floor(present.length / 4)]?.householdShare ?? 0;
    const most = Math.max(STANDS_OUT.share, usualShare * STANDS_OUT.timesUsual);
    // Who is made to wait uses less, and wants as much as before.
    for (const network of present)
      network.standsOut = network.householdShare > (network.standsOut ? usualShare : most);

    const standingOut = present.filter(({ standsOut }) => standsOut);
    const count = standingOut.length;
    const households = standingOut.reduce((sum, network) => sum + network.households, 0);
    this.leastShare = Math.min(LEAST_SHARE.each, LEAST_SHARE.together / households);
    const leftShare = this.leftShare * (isLate ? LEFT.whenLate : LEFT.whenCalm);
    this.leftShare = count ? Math.min(1, Math.max(LEFT.least, leftShare)) : 1;
    const partShare = Math.max(STANDS_OUT.share, this.leftShare / count);
    this.partShare = this.leftShare < 1 ? partShare : Number.POSITIVE_INFINITY;
    return present.filter(({ unbiddenMs }) => unbiddenMs > MOST_UNBIDDEN_MS);
  }

  private hasHadItsPart({ standsOut, share, householdShare }: Network): boolean {
    return standsOut && share > this.partShare && householdShare > this.leastShare;
  }

  /** One thing after the other: what each costs shows only once it has begun. */
  private serveIn(ms: number): void {
    this.isServing = true;
    const serve = () => {
      const next = this.next();
      const own = next && this.waiting.get(next);
      if (next && own) {
        this.waiting.delete(next);
        own.shift()?.();
        if (own.length) this.waiting.set(next, own);
      }
      this.isServing = false;
      if (this.waiting.size) this.serveIn(next ? 0 : TRY_AGAIN_MS);
    };
    // The looking itself is nobody's.
    workFor(undefined, () => (ms ? setTimeout(serve, ms).unref() : setImmediate(serve)));
  }

  /** Whoever has waited longest since its last turn, of those who need not wait any more. */
  private next(): Guest | undefined {
    for (const guest of this.waiting.keys()) if (!this.mustWait(guest) || this.isModest(guest)) return guest;
    return undefined;
  }

  /** Has used less than its part of its line's: it must not wait for a greedy neighbour. */
  private isModest({ line, share }: Guest): boolean {
    return share * line.network.playerCount < this.partShare;
  }
}
