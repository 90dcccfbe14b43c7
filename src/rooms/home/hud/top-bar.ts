// The lobby's top bar: trainer card, streak and missions, trophy road, season pass, wallet and bell.
import './top-bar.css';
import { S } from '../../../base/save';
import { html, type Markup } from '../../../base/ui/html';
import { avatarHTML, rankCrestHTML, walletHTML } from '../../../base/ui/markup';
import { clamp01 } from '../../../game/core/numbers';
import { t } from '../../../game/core/texts';
import { fmtRounded, rankLabel, rankOf } from '../../../game/meta/rank-ladder';
import { oneRoadOn, trainerXpNeeded } from '../../../game/rules/economy';
import { bellHTML } from '../bell/button';
import { openProfile } from '../on-demand';
import type { HomeCounts } from '../rail/counts';
import { passCardHTML, streakHTML } from './progress-chips';
import { percent, roadBarHTML } from './road-bar';

/**
 * Assembles the lobby's header from builders in neighbouring modules and adds the trainer card
 * itself. The counts go to the streak chip alone. The id duelCurr and the classes tcard, tname and
 * xptxt are also the selectors by which the row's layout finds its parts, so a change of name has
 * to be made in both places. The trainer card follows one of two scales: the rank's progress when
 * oneRoadOn() holds, otherwise the trainer's level and XP.
 */
export function topBarHTML(counts: HomeCounts): Markup {
  return html`<header class="topbar" data-ts-fixed>
    ${trainerCardHTML()}
    ${streakHTML(counts)}
    <div id="lobBattleRoad">${roadBarHTML()}</div>
    ${passCardHTML()}
    <div id="duelCurr">${walletHTML()}</div>
    <div id="lobNotifBell">${bellHTML()}</div>
  </header>`;
}

function trainerCardHTML(): Markup {
  const name = S.name || t('home.topbar.trainer');
  const rank = rankOf(S.trophies);
  // The bar must follow the same switch as standingWords, or it would show one scale and the words
  // another. XP beyond what the level needs is clamped to a full bar.
  const share = oneRoadOn() ? rank.progress : clamp01(S.xp / trainerXpNeeded(S.lvl));
  // The separator belongs to each part, so an empty list leaves no stray dot behind the rank.
  const standing = standingWords().map((words) => ` · ${words}`);
  return html`<button type="button" id="lobTrainer" class="tcard" aria-haspopup="dialog" @click=${() => openProfile()}>
    <span id="lobTav" class="avatar">${avatarHTML(S)}</span>
    <span class="tinfo">
      <span id="lobTname" class="tname" data-fit="8">${name}</span>
      <span class="xptxt" data-fit="8">${rankCrestHTML(rank, 15)} ${rankLabel(rank.name)}<span>${standing}</span></span>
      <span class="bar lob-xpbar"><i style="width:${percent(share)}"></i></span>
    </span>
  </button>`;
}

/**
 * Gives two parts, level and XP, on the older scale; on the single road it gives one part, or none
 * at the top.
 */
function standingWords(): string[] {
  if (!oneRoadOn()) {
    const experience = { now: fmtRounded(S.xp), need: fmtRounded(trainerXpNeeded(S.lvl)) };
    return [t('mm.roster.level', { n: S.lvl }), t('home.shell.xp', experience)];
  }
  const { nextMin } = rankOf(S.trophies);
  // At the highest rank there is no next threshold, so nothing is said. Otherwise a threshold of
  // 500 with 420 trophies gives 80.
  return nextMin === null ? [] : [t('home.shell.to-next', { n: fmtRounded(nextMin - S.trophies) })];
}
