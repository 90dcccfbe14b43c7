// What a stop of the trophy road looks like, wherever one is shown.

import { t } from '../../../game/core/texts';
import { ROAD_RARITY_ACCENT, type TrophyRoadStop, trophyRoadReward } from '../../../game/meta/road-stops';
import { SPECIES } from '../../../game/rules/creatures';
import { html, type Markup } from '../html';
import { icon } from '../icons';
import { speciesThumbHTML } from './creature-art';
import { currencyIconHTML } from './icon-images';

const EGG_SHARE = 0.9;

/** Without a stop the road is complete, which the crown stands for. */
export function stopArtHTML(stop: TrophyRoadStop | null, size: number): Markup {
  if (!stop) return icon('crown', size);
  if (stop.creatureSp) {
    const name = SPECIES[stop.creatureSp].name || t('lobby.road.creature');
    return html`<span class="road-creature" role="img" aria-label="${name}">${speciesThumbHTML(stop.creatureSp, size)}</span>`;
  }
  const reward = trophyRoadReward(stop.rankIdx);
  if (reward.kind === 'grand') return icon('crown', size);
  if (reward.kind === 'currency') return currencyIconHTML(reward.currency, size);
  const glow = `filter:drop-shadow(0 0 .3rem ${ROAD_RARITY_ACCENT[reward.rarity]})`;
  return html`<span class="road-egg" style="${glow}">${icon('egg', Math.round(size * EGG_SHARE))}</span>`;
}
