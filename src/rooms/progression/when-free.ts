// Things that open by themselves wait until the player is in the menus with nothing else open.
import { Lifetime } from '../../base/platform/lifetime';
import { menusAreShown } from '../../base/ui/navigation';
import { topLayer } from '../../base/ui/overlays';
import { funFlags } from '../../game/core/flags';
import { report } from '../../game/core/report';
import { shows } from './on-demand';

type Shows = NonNullable<typeof shows.loaded>;
type Urgency = { priority: number; delayMs: number };

interface Gift {
  priority: number;
  show(): void;
  dueAt: number;
}

const LOOK_EVERY_MS = 250;

const waiting = new Map<string, Gift>();
let watch: Lifetime | undefined;

/** One at a time, the highest priority first. A name that is waiting already is not queued again. */
export function queueGift(name: string, priority: number, show: () => void, delayMs = 0): void {
  if (waiting.has(name)) return;
  waiting.set(name, { priority, show, dueAt: performance.now() + delayMs });
  if (watch) return;
  watch = new Lifetime('gift');
  watch.every(LOOK_EVERY_MS, showNext);
}

/** Queued only once its code is here: while that loads the screen looks free, and the next gift would not wait. */
export function queueShow(name: string, { priority, delayMs }: Urgency, show: (code: Shows) => void): void {
  shows.load().then(
    (code) => queueGift(name, priority, () => show(code), delayMs),
    (error) => report('progression.load', error),
  );
}

function showNext(): void {
  if (funFlags.on('claimHub') && (!menusAreShown() || topLayer())) return;
  const due = [...waiting].filter(([, { dueAt }]) => dueAt <= performance.now());
  const [next] = due.sort(([, one], [, other]) => other.priority - one.priority);
  if (!next) return;
  const [name, { show }] = next;
  waiting.delete(name);
  if (!waiting.size) {
    watch?.end();
    watch = undefined;
  }
  show();
}
