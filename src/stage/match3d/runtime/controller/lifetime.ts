// Everything that a match starts and must end: listeners, subscriptions, timers.
import { attempt } from '../../../../game/core/report';

export class Lifetime {
  private readonly abort = new AbortController();
  private readonly timers = new Set<ReturnType<typeof setTimeout>>();
  private readonly offs: (() => void)[] = [];

  get ended(): boolean {
    return this.abort.signal.aborted;
  }

  /** For `addEventListener`. */
  get signal(): AbortSignal {
    return this.abort.signal;
  }

  onEnd(off: () => void): void {
    this.offs.push(off);
  }

  later(ms: number, work: () => void): void {
    if (this.ended) return;
    const timer = setTimeout(() => {
      this.timers.delete(timer);
      work();
    }, ms);
    this.timers.add(timer);
  }

  /** Never resolves once the lifetime has ended, so what awaits it simply stops. */
  wait(ms: number): Promise<void> {
    return new Promise((resolve) => this.later(ms, resolve));
  }

  end(): void {
    this.abort.abort();
    for (const timer of this.timers) clearTimeout(timer);
    this.timers.clear();
    for (const off of this.offs.splice(0)) attempt('match.dispose', off);
  }
}
