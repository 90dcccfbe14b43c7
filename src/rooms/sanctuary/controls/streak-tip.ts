// A small card under the streak's chip: how the streak grows, and whether its shield is ready.
import { mvNow } from '../../../base/platform/clock';
import type { Lifetime } from '../../../base/platform/lifetime';
import { S } from '../../../base/save';
import { sfxPlay } from '../../../base/ui/feel';
import { elementOf, html } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { rich } from '../../../base/ui/rich-text';
import { fmtPercent, t, tn } from '../../../game/core/texts';
import { localDay, SHIELD_REST_DAYS } from '../../../game/meta/sanctuary/work-streak';
import { streakFigures } from '../common/figures';

const SHOWN_MS = 9000;

/**
 * Shared by all calls, so at most one card is up. It is not reset when a card goes: an ended
 * lifetime counts as none.
 */
let open: Lifetime | undefined;

/** A second call closes it. `stay` ends with the map. */
export function toggleStreakTip(anchor: Element, stay: Lifetime): void {
  if (open && !open.ended) {
    open.end();
    return;
  }
  // Everything the card needs hangs on this child lifetime. The timer, a press outside and the end
  // of the map all end it, and ending it removes the card.
  const tip = stay.child();
  open = tip;
  const { left, bottom } = anchor.getBoundingClientRect();
  const card =
    elementOf(html`<aside class="panel sc-tip" role="status" data-may-overlap style="--x:${left}px;--y:${bottom}px">
    <b class="title">${icon('flame', 24)}${headingText()}</b>
    <p>${rich('sanctuary.fx.tip-how')}</p>
    <p>${icon('lock', 16)} ${shieldText()}</p>
  </aside>`);
  document.body.append(card);
  tip.add(() => card.remove());
  tip.after(SHOWN_MS, () => tip.end());
  const closeOutside = ({ target }: Event) => target instanceof Node && !card.contains(target) && tip.end();
  // Listening starts one timer turn later, so the event that opened the card can't close it as
  // well. With `capture` the window hears of a press before the elements below it, even if one of
  // them stops the event.
  tip.after(0, () => tip.listen(window, 'pointerdown', closeOutside, { capture: true }));
  sfxPlay('ui_tap', { vol: 0.4 });
}

/**
 * Reads the figures anew at opening; the text then stays as it is while the card is up.
 */
function headingText(): string {
  const { day, percent } = streakFigures(mvNow());
  const name = day > 0 ? t('sanctuary.fx.tip-day', { day }) : t('sanctuary.fx.tip-daily');
  return percent > 0 ? `${name} · +${fmtPercent(percent)}` : name;
}

function shieldText() {
  const usedOn = S.sanctuary?.streak?.shieldDay ?? null;
  // The day of use is taken off along with one more, so on the day after it the whole rest is
  // still ahead. If the rest were 7 days and the shield was used on day 100, day 103 gives 7 -
  // (103 - 1 - 100) = 5 days left. A shield never used gives 0, which reads as ready.
  const daysLeft = usedOn === null ? 0 : SHIELD_REST_DAYS - (localDay(mvNow()) - 1 - usedOn);
  return daysLeft > 0 ? tn('sanctuary.fx.shield-used', daysLeft) : rich('sanctuary.fx.shield-ready');
}
