// What a meter or the road leads to, as a small picture with a label.

import { fmtCurrency } from '../../../../base/ui/format';
import { type Content, html, type Markup } from '../../../../base/ui/html';
import { stopArtHTML } from '../../../../base/ui/markup/road-art';
import { t } from '../../../../game/core/texts';
import { ROAD_RARITY_ACCENT, type TrophyRoadStop, trophyRoadReward } from '../../../../game/meta/road-stops';
import { SPECIES } from '../../../../game/rules/creatures';

/**
 * Turns a road stop into a picture, a label and an accent colour, and draws any such goal as a
 * small badge. stopInfo makes the choice for road stops, while goalHTML accepts every StopDisplay,
 * so the meters can pass goals that they built themselves.
 */
export interface StopDisplay {
  icon: Content;
  label: string;
  accent: string;
}

const ACCENTS = { plain: '#ffd54a', grand: '#ffd700', creature: '#38bdf8' };

export function stopInfo(stop: TrophyRoadStop | null, size = 44): StopDisplay {
  const icon = stopArtHTML(stop, size);
  // Null means that the road has no further stop; the art is still drawn for it.
  if (!stop) return { icon, label: t('results.seq.road-complete'), accent: ACCENTS.plain };
  // A creature on the stop decides the display before the reward of its rank is looked at.
  if (stop.creatureSp)
    return { icon, label: SPECIES[stop.creatureSp].name.toUpperCase(), accent: ACCENTS.creature };
  const reward = trophyRoadReward(stop.rankIdx);
  if (reward.kind === 'grand') return { icon, label: t('results.seq.grand-prize'), accent: ACCENTS.grand };
  if (reward.kind === 'currency')
    return { icon, label: `+${fmtCurrency(reward.r[reward.currency])}`, accent: ACCENTS.plain };
  // After the grand and currency cases, what remains is shown as an egg, and its rarity sets both
  // the label and the colour.
  const rarity = t(`results.seq.rarity.${reward.rarity}`).toUpperCase();
  return { icon, label: t('results.seq.egg', { rarity }), accent: ROAD_RARITY_ACCENT[reward.rarity] };
}

export function goalHTML({ icon, label, accent }: StopDisplay): Markup {
  return html`<span class="rsqGoal" style="--accent:${accent}">${icon}<small data-fit="8">${label}</small></span>`;
}
