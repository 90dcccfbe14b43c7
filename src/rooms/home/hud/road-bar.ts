// The trophy road in the lobby's top row.
import { S } from '../../../base/save';
import { haptic } from '../../../base/ui/feel';
import { fmtCurrency } from '../../../base/ui/format';
import { html, type Markup } from '../../../base/ui/html';
import { trophyIconHTML } from '../../../base/ui/markup';
import { roadHasPrizes, shownRoadAt, stopArtHTML } from '../../../base/ui/markup/road-art';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { rankLabel } from '../../../game/meta/rank-ladder';
import { claimableStops, type TrophyRoadStop, trophyRoadReward } from '../../../game/meta/road-stops';

const ART_SIZE = 34;

/** Without a road screen to open, the bar only tells how far it is to the next stop. */
export function roadBarHTML(): Markup {
  const { pct, next } = shownRoadAt(S.trophies);
  const toClaim = MV.openBattleRoad && funFlags.on('roadResults') ? claimableStops(S).at(0) : undefined;
  const count = fmtCurrency(S.trophies);
  const detail = toClaim ? t('lobby.road.claimable') : detailOf(next, S.trophies);
  const open = () => {
    haptic('light');
    MV.openBattleRoad?.(toClaim?.key, { fromHud: true });
  };
  return html`<button type="button" class="lob-road ${toClaim && 'claim'}" ?disabled=${!MV.openBattleRoad}
      aria-label=${t('lobby.road.aria', { trophies: count, detail })} @click=${open}>
    <span class="lob-road-count">${trophyIconHTML(14)}${count}</span>
    <span class="lob-road-title">${t('lobby.road.title')}</span>
    <span class="bar thin"><i style="width:${percent(pct)}"></i></span>
    <span class="lob-road-reward" title=${toClaim ? t('lobby.road.ready') : rewardText(next)}>
      ${stopArtHTML(toClaim ?? next, ART_SIZE)}${toClaim && html`<span class="badge">!</span>`}
    </span>
  </button>`;
}

export function percent(share: number): string {
  return `${(share * 100).toFixed(1)}%`;
}

function detailOf(next: TrophyRoadStop | null, trophies: number): string {
  return next
    ? t('lobby.road.detail', { reward: rewardText(next), n: next.min - trophies })
    : rewardText(null);
}

function rewardText(stop: TrophyRoadStop | null): string {
  if (!stop) return t('lobby.road.complete');
  if (stop.creatureSp) return t('lobby.road.next-creature');
  if (!roadHasPrizes()) return t('lobby.road.next-rank', { rank: rankLabel(stop.rank.name) });
  const reward = trophyRoadReward(stop.rankIdx);
  if (reward.kind === 'grand') return t('lobby.road.next-grand');
  return reward.kind === 'egg'
    ? t('lobby.road.next-egg', { rarity: t(`lobby.road.rarity.${reward.rarity}`) })
    : t('lobby.road.next-item', { item: t(`lobby.road.item.${reward.currency}`) });
}
