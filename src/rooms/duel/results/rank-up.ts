// The scene in which the old rank's crest gives way to the new one. Its timeline is in the style sheet.
import './rank-up.css';
import { haptic, reducedMotion } from '../../../base/ui/feel';
import { answerWhenCalm } from '../../../base/ui/feel/calm';
import { confetti } from '../../../base/ui/feel/confetti';
import { type Content, drawing, html } from '../../../base/ui/html';
import { openLayer, Z } from '../../../base/ui/overlays';
import { fmtInt, t } from '../../../game/core/texts';
import { type RankInfo, rankLabel } from '../../../game/meta/rank-ladder';
import { rankCrestSvg } from './rank-crests';

/**
 * The count starts when the scene opens. A caller can pass its own `shownMs` instead.
 */
const SHOWN_MS = 6000;
/**
 * The layer stays open this long after leaving begins, so the `ru-leaving` styles have time to
 * show before it is removed.
 */
const LEAVE_MS = 420;
const FLAKES = 90;
/**
 * The first shower falls at once. With the usual six seconds, more follow at 2 and 4 seconds.
 */
const SHOWER_EVERY_MS = 2000;

/** Closes by its button, or by itself after six seconds; `onDone` runs once, after it has gone. */
export function showRankUpAnimation(
  oldRank: RankInfo | null,
  newRank: RankInfo,
  onDone?: () => void,
  shownMs = SHOWN_MS,
): void {
  haptic('success');
  const { el, close, lifetime } = openLayer({
    id: 'rankUpScreen',
    level: Z.sheet,
    isStill: true,
    onBack: leave,
    onClose: onDone,
    content:
      () => html`<div class="ru-crests">${oldRank && crestHTML(oldRank, 'ru-old')}${crestHTML(newRank, 'ru-new')}</div>
      <div class="ru-words"><h2 class="ribbon">${t('rank.up.title')}</h2>
        <div class="ru-names">${oldRank && html`<b class="ru-old" aria-hidden="true">${rankLabel(oldRank.name)}</b>`}<b class="ru-new">${rankLabel(newRank.name)}</b></div>
        <p class="ru-sub">${nextGoalText(newRank)}</p>
        <button type="button" class="btn primary big" @click=${leave}>${t('rank.up.ok')}</button></div>`,
  });
  // Showers, the automatic exit and the wait for calm hang on this child. It can end when leaving
  // begins while the outer lifetime still runs the delayed close.
  const showing = lifetime.child();
  el.style.setProperty('--rank', newRank.colour);

  function shower(): void {
    if (!reducedMotion())
      showing.add(confetti({ colors: [newRank.colour, '#ffffff', '#ffd700'], count: FLAKES }));
  }
  function leave(): void {
    // The button, the back action and the timer all lead here. Only the first gets through, so a
    // single close is scheduled.
    if (showing.ended) return;
    showing.end();
    el.classList.add('ru-leaving');
    // This must use the outer lifetime, because `showing` has just ended.
    lifetime.after(LEAVE_MS, close);
  }
  const button = el.querySelector('button');
  answerWhenCalm(button, showing, () => button?.focus());
  shower();
  showing.every(SHOWER_EVERY_MS, shower);
  showing.after(shownMs, leave);
}

function crestHTML(rank: RankInfo, className: string): Content {
  return html`<div class="${className}">${drawing(rankCrestSvg(rank))}</div>`;
}

/**
 * Gives the distance to the next rank: with `next.min` at 300 and 213 trophies it is 87. Without a
 * next rank there is no number to show.
 */
function nextGoalText({ next, trophies }: RankInfo): string {
  if (!next) return t('rank.up.top');
  return t('rank.up.span', { n: fmtInt(next.min - trophies), rank: rankLabel(next.name).toUpperCase() });
}
