// Things that open by themselves wait until the player is in the menus with nothing else open.
import { queueGift as queue } from '../../base/ui/unasked/gifts';
import { funFlags } from '../../game/core/flags';
import { attempt, report } from '../../game/core/report';
import { shows } from './on-demand';

type Shows = NonNullable<typeof shows.loaded>;
type Urgency = { priority: number; delayMs: number };

/** One at a time, the highest priority first. A name that is waiting already is not queued again. */
export function queueGift(name: string, priority: number, show: () => void, delayMs = 0): void {
  if (funFlags.on('claimHub')) queue(name, priority, show, { delayMs });
  else setTimeout(() => attempt(`gift.${name}`, show), delayMs);
}

/** Queued only once its code is here: while that loads the screen looks free, and the next gift would not wait. */
export function queueShow(name: string, { priority, delayMs }: Urgency, show: (code: Shows) => void): void {
  shows.load().then(
    (code) => queue(name, priority, () => show(code), { delayMs, settleMs: 0 }),
    (error) => report('progression.load', error),
  );
}
