// The lobby's top bar: trainer card, trophy road and wallet.
import './top-bar.css';
import './hud.css';
import { S } from '../../../base/save';
import { html, type Markup } from '../../../base/ui/html';
import { avatarHTML, rankCrestHTML, walletHTML } from '../../../base/ui/markup';
import { clamp01 } from '../../../game/core/numbers';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { fmtRounded, rankLabel, rankOf } from '../../../game/meta/rank-ladder';
import { oneRoadOn, trainerXpNeeded } from '../../../game/rules/economy';
import { percent, roadBarHTML } from './road-bar';

export function topBarHTML(): Markup {
  return html`<header class="topbar" data-ts-fixed>
    ${trainerCardHTML()}
    <div id="lobBattleRoad">${roadBarHTML()}</div>
    <div id="duelCurr">${walletHTML()}</div>
  </header>`;
}

function trainerCardHTML(): Markup {
  const name = S.name || t('home.topbar.trainer');
  const rank = rankOf(S.trophies);
  const share = oneRoadOn() ? rank.prog : clamp01(S.xp / trainerXpNeeded(S.lvl));
  return html`<div id="lobTrainer" class="trainer tcard">
    <button type="button" class="avatar" aria-label=${name} ?disabled=${!MV.openProfile} @click=${() => MV.openProfile?.()}>
      ${avatarHTML(S)}
    </button>
    <div class="tinfo">
      <div class="tname">${name}</div>
      <div class="xptxt">${rankCrestHTML(rank, 15)} ${[rankLabel(rank.name), ...standingWords()].join(' · ')}</div>
      <div class="lob-xpbar"><i style="width:${percent(share)}"></i></div>
    </div>
  </div>`;
}

function standingWords(): string[] {
  if (!oneRoadOn()) {
    const experience = { now: fmtRounded(S.xp), need: fmtRounded(trainerXpNeeded(S.lvl)) };
    return [t('mm.roster.level', { n: S.lvl }), t('home.shell.xp', experience)];
  }
  const { nextMin } = rankOf(S.trophies);
  return nextMin === null ? [] : [t('home.shell.to-next', { n: fmtRounded(nextMin - S.trophies) })];
}
