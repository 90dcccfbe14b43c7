// Rewards and news that open by themselves: all are shown, one after the other, each on a free screen.
import { Lifetime } from '../../platform/lifetime';
import { breakCalm, calmFor } from './calm';

interface Gift {
  priority: number;
  show(): void;
  dueAt: number;
  settleMs: number;
}

const GIFT_SETTLE_MS = 1200;

const LOOK_EVERY_MS = 250;
/** A gift whose code is still loading leaves the screen free for a moment. */
const LEAST_GAP_MS = 1500;

const waiting = new Map<string, Gift>();
let watch: Lifetime | undefined;
let lastShownAt: number | undefined;

/** The highest priority first, then the earliest. A name that is waiting already is not queued again. */
export function queueGift(
  name: string,
  priority: number,
  show: () => void,
  { delayMs = 0, settleMs = GIFT_SETTLE_MS } = {},
): void {
  if (waiting.has(name)) return;
  waiting.set(name, { priority, show, settleMs, dueAt: performance.now() + delayMs });
  if (watch) return;
  watch = new Lifetime('gift');
  watch.every(LOOK_EVERY_MS, showNext);
}

function showNext(): void {
  const now = performance.now();
  if (lastShownAt !== undefined && now - lastShownAt < LEAST_GAP_MS) return;
  const calm = calmFor();
  const due = [...waiting].filter(([, { dueAt }]) => dueAt <= now);
  const [next] = due.sort(([, one], [, other]) => other.priority - one.priority);
  if (!next || calm < next[1].settleMs) return;
  const [name, { show }] = next;
  waiting.delete(name);
  lastShownAt = now;
  breakCalm();
  if (!waiting.size) {
    watch?.end();
    watch = undefined;
  }
  show();
}
