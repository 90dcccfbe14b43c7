// The scene in which the old rank's crest gives way to the new one. Its timeline is in the style sheet.
import './rank-up.css';
import { hap, reducedMotion } from '../../../base/ui/feel';
import { rankIconBG } from '../../../base/ui/markup';
import { layer, Z } from '../../../base/ui/overlays';
import { fmtInt, t } from '../../../game/core/texts';
import { type RankInfo, rankLabel } from '../../../game/meta/rank-ladder';
import { confetti } from './confetti';

const SHOWN_MS = 6000;
const LEAVE_MS = 420;
const CREST_SIZE = 150;
const FLAKES = 90;
const SHOWER_EVERY_MS = 2000;

/** Closes by its button, or by itself after six seconds; `onDone` runs once, after it has gone. */
export function showRankUpAnimation(oldRank: RankInfo | null, newRank: RankInfo, onDone?: () => void): void {
  hap('success');
  const { el, close } = layer({
    id: 'rankUpScreen',
    z: Z.sheet,
    dismissable: false,
    html: `<h2 class="ribbon">${t('rank.up.title')}</h2>
      <div class="ru-ranks">${oldRank ? rankHTML(oldRank, 'ru-old') : ''}${rankHTML(newRank, 'ru-new')}</div>
      <p class="ru-sub">${nextGoalText(newRank)}</p>
      <button type="button" class="btn primary big">${t('rank.up.ok')}</button>`,
  });
  el.style.setProperty('--rank', newRank.c);

  const showers: (() => void)[] = [];
  const shower = () => {
    if (!reducedMotion())
      showers.push(confetti({ colors: [newRank.c, '#ffffff', '#ffd700'], count: FLAKES }));
  };
  const showerTimer = setInterval(shower, SHOWER_EVERY_MS);
  const limit = setTimeout(leave, SHOWN_MS);
  function leave(): void {
    if (el.classList.contains('ru-leaving')) return;
    el.classList.add('ru-leaving');
    clearTimeout(limit);
    clearInterval(showerTimer);
    for (const end of showers) end();
    setTimeout(() => {
      close();
      onDone?.();
    }, LEAVE_MS);
  }
  shower();
  el.querySelector('button')?.addEventListener('click', leave);
}

function rankHTML(rank: RankInfo, className: string): string {
  return `<div class="${className}">${rankIconBG(rank, CREST_SIZE)}<b>${rankLabel(rank.name)}</b></div>`;
}

function nextGoalText({ next, min }: RankInfo): string {
  if (!next) return t('rank.up.top');
  return t('rank.up.span', { n: fmtInt(next.min - min), rank: rankLabel(next.name).toUpperCase() });
}
