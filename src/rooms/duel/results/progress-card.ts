// The progress card of the full panel: trophy rank, trainer level, season and the next unlock.
import type { Lifetime } from '../../../base/platform/lifetime';
import { S } from '../../../base/save';
import { restartClass } from '../../../base/ui/dom-writes';
import { haptic, reducedMotion } from '../../../base/ui/feel';
import { type Content, html, nothing } from '../../../base/ui/html';
import { rankCrestHTML, seasonXpIconHTML, trainerXpIconHTML } from '../../../base/ui/markup';
import { clamp } from '../../../game/core/numbers';
import { fmtInt, t } from '../../../game/core/texts';
import { rankLabel, rankOf } from '../../../game/meta/rank-ladder';
import { oneRoadOn, SEASON_MAX, trainerXpNeeded } from '../../../game/rules/economy';
import { playFlash, warmFlashes } from '../../../stage/fx2d/painted';
import { barHTML, countWhile, deltaHTML, faceHTML, setBar } from './pieces';
import { cue, REVEAL } from './reveal';
import type { ShownResult, UnlockProgress } from './types';

interface ProgressRow {
  kind: 'rank' | 'trainer' | 'season' | 'unlock';
  isSilhouette?: boolean;
  picture: Content;
  name: string;
  value: Content;
  bar: Content;
  caption?: Content;
}

const ICON_SIZE = 32;
/**
 * The first two delays count from the `performance` step of the reveal; the refill delay counts
 * from the moment of the level-up.
 */
const FILL = { rankDelayMs: 150, trainerDelayMs: 300, ms: 800, refillDelayMs: 60 };

/**
 * A row that does not apply comes as `false` and is skipped. With `oneRoadOn()` there is no
 * trainer row, which `fillProgressCard` has to allow for.
 */
export function progressCardHTML(result: ShownResult): Content {
  const rows = [
    rankRow(result),
    !oneRoadOn() && trainerRow(result),
    seasonRow(result),
    unlockRow(result.unlock),
  ];
  return html`<div class="arCard arProgCard well" data-rvl="performance">
    <h3 class="arH kicker">${t('results.progress.title')}</h3>${rows.map((row) => (row ? rowHTML(row) : ''))}
  </div>`;
}

/**
 * The rows are drawn as they stood before the match, and this moves them to where they stand now.
 * The save must already hold the rewards by then: the rows work out their starting points by
 * taking the gains off it.
 */
export function fillProgressCard(dialog: HTMLElement, result: ShownResult, lifetime: Lifetime): void {
  const rowOf = (name: string) => dialog.querySelector<HTMLElement>(`[data-prog="${name}"]`);
  // With reduced motion the work runs at once, in the order of the calls, so the level-up steps
  // below still end on the right share.
  const at = (ms: number, work: () => void) => (result.reduced ? work() : lifetime.after(ms, work));
  at(REVEAL.performance + FILL.rankDelayMs, () => {
    const count = dialog.querySelector<HTMLElement>('.arTroCount');
    countWhile(
      lifetime,
      count,
      result.reduced ? result.newTrophies : result.oldTrophies,
      result.newTrophies,
      FILL.ms,
    );
    setBar(rowOf('rank'), rankOf(result.newTrophies).progress, FILL.ms);
    setBar(rowOf('season'), S.seasonXp / SEASON_MAX, FILL.ms);
  });

  const trainer = rowOf('trainer');
  if (!trainer) return;
  const fillsAt = REVEAL.performance + FILL.trainerDelayMs;
  const fill = () => setBar(trainer, S.xp / trainerXpNeeded(S.lvl), FILL.ms);
  // Without a level-up one fill is enough. With one, the bar first runs full, then changes level,
  // then fills again: 300, 1100 and 1160 ms after the `performance` step.
  if (!result.trainerLeveled) {
    at(fillsAt, fill);
    return;
  }
  warmFlashes('levelup');
  at(fillsAt, () => setBar(trainer, 1, FILL.ms));
  at(fillsAt + FILL.ms, () => levelUp(trainer));
  // The short wait gives the emptied bar a chance to be painted. Set in the same moment, the
  // browser would see only the last value and the bar would not start from empty.
  at(fillsAt + FILL.ms + FILL.refillDelayMs, fill);
}

/**
 * Until now the row still carried the old level's name. The bar drops to 0 without a transition,
 * ready for the refill that `fillProgressCard` has planned.
 */
function levelUp(row: HTMLElement): void {
  row.classList.add('arLvUp');
  row.querySelector('.arProgName')?.replaceChildren(t('results.progress.trainer-lv', { lvl: S.lvl }));
  restartClass(row, 'arBarFlash');
  setBar(row, 0);
  haptic('light');
  cue('unlock_progress');
  if (!reducedMotion()) flashOver(row);
}

function flashOver(row: HTMLElement): void {
  const { left, top, width, height } = (row.querySelector('.bar') ?? row).getBoundingClientRect();
  // The flash is centred on the bar and 0.9 of its width, within limits: a bar of 300 pixels gets
  // 270, one of 200 gets 220 instead of 180.
  const place = { x: left + width / 2, y: top + height / 2, width: clamp(0.9 * width, 220, 380) };
  playFlash(row.closest('.mv-layer'), 'levelup', { ...place, seconds: 0.9, z: 6 });
}

function rankRow(result: ShownResult): ProgressRow {
  const [before, rank] = [rankOf(result.oldTrophies), rankOf(result.newTrophies)];
  // After a change of rank the old progress means nothing on the new rank's bar. A climb starts it
  // empty and a fall starts it full, so it moves in the direction of the change.
  const changedRankStart = rank.index > before.index ? 0 : 1;
  return {
    kind: 'rank',
    picture: rankCrestHTML(rank, ICON_SIZE),
    name: rankLabel(rank.name),
    value: html`<span class="arTroCount">${fmtInt(result.oldTrophies)}</span> ${deltaHTML(result.trophyDelta)}`,
    bar: barHTML(rank.index === before.index ? before.progress : changedRankStart, rank.colour),
    caption: rankCaption(result),
  };
}

/**
 * A rank-up comes first, with its XP if there was any. Otherwise the caption tells the distance to
 * the next rank: at 460 trophies with the next one from 500, that is 40. The top rank has no next.
 */
function rankCaption({ rankedUp, rankXp, newTrophies }: ShownResult): Content {
  if (rankedUp)
    return html`<span class="arCapGood">${rankXp ? t('results.rank.new-xp', { n: rankXp }) : t('results.rank.new')}</span>`;
  const { next } = rankOf(newTrophies);
  if (!next) return t('results.rank.top');
  return t('results.rank.to-next', { n: fmtInt(next.min - newTrophies), rank: rankLabel(next.name) });
}

function trainerRow({ reward, trainerLeveled }: ShownResult): ProgressRow {
  const gained = reward.xp ?? 0;
  const levelBefore = trainerLeveled ? S.lvl - 1 : S.lvl;
  // `S.xp` counts within the current level, so after a level-up the gain reaches back into the
  // level before. With 30 XP now, 50 gained and 100 needed for the old level, the bar starts at 1
  // + (30 - 50) / 100 = 0.8.
  const start = (trainerLeveled ? 1 : 0) + (S.xp - gained) / trainerXpNeeded(levelBefore);
  return {
    kind: 'trainer',
    picture: trainerXpIconHTML(ICON_SIZE),
    name: t('results.progress.trainer-lv', { lvl: levelBefore }),
    value: outOfHTML(S.xp, trainerXpNeeded(S.lvl)),
    bar: barHTML(start, 'var(--calm)'),
    caption: html`${gained ? t('results.progress.xp-gain', { n: gained }) : ''} <span class="arCapGood arLvBadge">${t('results.progress.level-up')}</span>`,
  };
}

function seasonRow({ seasonXp, rankXp }: ShownResult): ProgressRow {
  // XP for a new rank goes into the season as well, so both parts are shown as the gain and both
  // are taken off for the bar's start.
  const earned = seasonXp + rankXp;
  return {
    kind: 'season',
    picture: seasonXpIconHTML(ICON_SIZE),
    name: t('results.progress.season'),
    value: html`${outOfHTML(S.seasonXp, SEASON_MAX)} ${deltaHTML(earned)}`,
    bar: barHTML((S.seasonXp - earned) / SEASON_MAX, 'var(--storm)'),
  };
}

function unlockRow(unlock: UnlockProgress | null): ProgressRow | false {
  // Written as `!(need > 0)` so that `NaN` is refused along with 0 and negative numbers; the share
  // below divides by it.
  if (!unlock || !(unlock.need > 0)) return false;
  const { need, unit, name } = unlock;
  // Kept within the goal, so 12 of 10 reads as 10/10.
  const have = clamp(unlock.have, 0, need);
  return {
    kind: 'unlock',
    isSilhouette: unlock.silhouette,
    picture: faceHTML(unlock.sp, 0, ICON_SIZE),
    name: t('results.unlock.row', { title: unlock.title ?? t('results.unlock.next'), name }),
    value: outOfHTML(have, need),
    bar: barHTML(have / need, 'var(--yes)'),
    caption: unit && t('results.unlock.count', { have: fmtInt(have), need: fmtInt(need), unit }),
  };
}

function outOfHTML(have: number, need: number): Content {
  return html`${fmtInt(have)}<span class="arMax">/${fmtInt(need)}</span>`;
}

/**
 * `data-prog` is the name by which `fillProgressCard` finds the row. Only the unlock row has a
 * reveal step of its own; the others appear with the card.
 */
function rowHTML({ kind, isSilhouette, picture, name, value, bar, caption }: ProgressRow): Content {
  return html`<div class="arProg" data-prog=${kind} data-rvl=${kind === 'unlock' ? kind : nothing} ?data-silhouette=${isSilhouette}>
    <span class="arProgIc">${picture}</span><div class="arProgBody">
    <div class="arProgTop"><b class="arProgName">${name}</b><b class="arProgVal">${value}</b></div>
    ${bar}${caption ? html`<small class="arProgCap">${caption}</small>` : ''}
  </div></div>`;
}
