// The timers and count-ups of one screen, so that all of them can be stopped at once.
import { lerp } from '../../../game/core/numbers';
import { attempt } from '../../../game/core/report';
import { fmtInt } from '../../../game/core/texts';

export class Ticker {
  private readonly timers: ReturnType<typeof setTimeout>[] = [];
  /** The newest count of each element; an older one sees that it was replaced. */
  private readonly counts = new Map<Element, object>();

  at(ms: number, work: () => void): void {
    this.timers.push(setTimeout(() => attempt('results.step', work), ms));
  }

  count(element: Element | null, from: number, to: number, ms: number): void {
    if (!element) return;
    const run = { startedAt: performance.now() };
    const frame = () => {
      if (this.counts.get(element) !== run) return;
      const share = Math.min(1, (performance.now() - run.startedAt) / ms);
      element.textContent = fmtInt(Math.round(lerp(from, to, 1 - (1 - share) ** 3)));
      if (share < 1) requestAnimationFrame(frame);
    };
    this.counts.set(element, run);
    frame();
  }

  stop(): void {
    for (const timer of this.timers.splice(0)) clearTimeout(timer);
    this.counts.clear();
  }
}
