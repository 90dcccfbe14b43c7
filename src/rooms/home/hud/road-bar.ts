// The trophy road in the lobby's top row.
import { S } from '../../../base/save';
import { haptic } from '../../../base/ui/feel';
import { fmtCurrency } from '../../../base/ui/format';
import { html, type Markup } from '../../../base/ui/html';
import { trophyIconHTML } from '../../../base/ui/markup';
import { stopArtHTML } from '../../../base/ui/markup/road-art';
import { go } from '../../../base/ui/navigation';
import { t } from '../../../game/core/texts';
import { roadAt, type TrophyRoadStop, trophyRoadReward } from '../../../game/meta/road-stops';
import { roadStopsToClaim } from '../rail/counts';

/**
 * Draws the trophy road's button from the trophies in the save. roadAt supplies the share of the
 * bar and the next stop, and roadStopsToClaim the stops already reached. A stop that can be
 * claimed takes precedence over the next one in the words, the picture and the badge, and a tap
 * leads to it. The next stop is null at the end of the road, and the helpers for the words turn
 * that into the "complete" text.
 */
const ART_SIZE = 34;

export function roadBarHTML(): Markup {
  const { pct, next } = roadAt(S.trophies);
  // Only the first waiting stop matters here. With an empty list this is undefined, and a tap
  // opens the road without naming a stop.
  const toClaim = roadStopsToClaim().at(0);
  const count = fmtCurrency(S.trophies);
  const detail = toClaim ? t('lobby.road.claimable') : detailOf(next, S.trophies);
  const open = () => {
    haptic('light');
    go('road', { stop: toClaim?.key });
  };
  return html`<button type="button" class="lob-road ${toClaim && 'claim'}"
      aria-label=${t('lobby.road.aria', { trophies: count, detail })} @click=${open}>
    <span class="lob-road-title" data-fit="7">${t('lobby.road.title')}</span>
    <span class="lob-road-count">${trophyIconHTML(14)}${count}</span>
    <span class="bar thin"><i style="width:${percent(pct)}"></i></span>
    <span class="lob-road-reward" title=${toClaim ? t('lobby.road.ready') : rewardText(next)}>
      ${stopArtHTML(toClaim ?? next, ART_SIZE)}${toClaim && html`<span class="badge">!</span>`}
    </span>
  </button>`;
}

/**
 * Expects a share from 0 to 1 and does not clamp it. One decimal is kept, so 0.4567 becomes
 * "45.7%".
 */
export function percent(share: number): string {
  return `${(share * 100).toFixed(1)}%`;
}

/**
 * Says what comes next and how many trophies are still needed: with 430 trophies and a stop at
 * 500, n is 70.
 */
function detailOf(next: TrophyRoadStop | null, trophies: number): string {
  return next
    ? t('lobby.road.detail', { reward: rewardText(next), n: next.min - trophies })
    : rewardText(null);
}

function rewardText(stop: TrophyRoadStop | null): string {
  if (!stop) return t('lobby.road.complete');
  // Has to come before the lookup by rank below, or a stop that holds a creature would be
  // described by its rank's reward.
  if (stop.creatureSp) return t('lobby.road.next-creature');
  const reward = trophyRoadReward(stop.rankIdx);
  if (reward.kind === 'grand') return t('lobby.road.next-grand');
  // After the grand prize and the egg, what remains is named by its currency.
  return reward.kind === 'egg'
    ? t('lobby.road.next-egg', { rarity: t(`lobby.road.rarity.${reward.rarity}`) })
    : t('lobby.road.next-item', { item: t(`lobby.road.item.${reward.currency}`) });
}
