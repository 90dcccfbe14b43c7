// Who the rival is, and what the arena does for one element.
import './reveal.css';
import { assetUrl } from '../../../base/platform/assets';
import type { Lifetime } from '../../../base/platform/lifetime';
import { html, type Markup } from '../../../base/ui/html';
import { typeIconHTML } from '../../../base/ui/markup';
import { t } from '../../../game/core/texts';
import { rpRankOf } from '../../../game/meta/ranked/ladder';
import type { RankedMap } from '../../../game/meta/ranked/maps';
import { mapDisplay } from '../../../game/meta/ranked/names';
import type { PickRecord } from '../../../game/meta/ranked/picks';
import { TYPES, typeColour } from '../../../game/rules/creatures';
import { emblemHTML, TIER_LOOKS } from './emblem';
import { faceHTML, openRankedPage, sceneHTML, signedPercent } from './pieces';

/** A person's creatures are not known yet, so their rank stands on the card. */
export interface RivalCard {
  name: string;
  subtitle: string;
  /**
   * When it is given, the card shows its face, type colour and level, and no emblem.
   */
  creature?: PickRecord;
  /**
   * Shows only where there is no creature: it then decides the emblem and the colour of the card.
   */
  rp?: number;
}

const CARD_LANDS_MS = 700;
/**
 * Pairs a factor of the map with its text key; `def` goes with the `hp` text. The order here is
 * the order of the chips.
 */
const STATS = [
  ['atk', 'ranked.reveal.atk'],
  ['def', 'ranked.reveal.hp'],
  ['spd', 'ranked.reveal.speed'],
] as const;

export function showMapReveal(
  life: Lifetime,
  map: RankedMap,
  { name, subtitle, creature, rp }: RivalCard,
  onCardHit?: () => void,
): void {
  const rank = rpRankOf(rp);
  const content =
    () => html`<div class="rk-page rk-reveal" style="--tc:${map.bonusType ? TYPES[map.bonusType].color : 'var(--lagoon)'}"><img class="rk-ground" loading="lazy" alt="" src=${assetUrl(`assets/terrain/maps/duel_${map.id}_ground.webp`)}>${sceneHTML(map)}
    <div class="rk-card" style="--tc:${creature ? typeColour(creature.sp) : TIER_LOOKS[rank.tierName].rim2}">
      ${creature ? faceHTML(creature) : emblemHTML(rank)}
      <span class="card-name" data-fit>${name}</span><small>${subtitle}</small>
      ${creature && html`<b class="rk-level">${t('ranked.reveal.level', { n: creature.lvl })}</b>`}
    </div>
    <div class="panel glass rk-arena">${sceneHTML(map)}
      <span class="kicker">${t('ranked.reveal.arena')}</span><h1>${mapDisplay(map)}</h1>${edgeHTML(map)}
    </div>
  </div>`;
  openRankedPage(life, { id: 'rk-mapreveal', content });
  // The wait is counted from the opening of the page and registered with `life`, which ends when
  // the page is closed. Without a callback nothing happens at its end.
  life.after(CARD_LANDS_MS, () => onCardHit?.());
}

/**
 * A map without a bonus type gets one neutral sentence, and its factors are not looked at.
 */
function edgeHTML(map: RankedMap): Markup {
  if (!map.bonusType) return html`<p>${t('ranked.reveal.neutral')}</p>`;
  // A factor of exactly 1 changes nothing and gets no chip. 1.15 becomes 15 and reads as a plus in
  // the good colour; 0.9 becomes −10 in the bad one. The rounding is needed because 1.15 − 1 is
  // not exactly 0.15 in floating point.
  const chips = STATS.filter(([stat]) => map[stat] !== 1).map(
    ([stat, label]) =>
      html`<span class="chip" style="--tc:var(${map[stat] > 1 ? '--yes-d' : '--danger-d'})">${t(label)} ${signedPercent(Math.round(100 * (map[stat] - 1)))}</span>`,
  );
  return html`<p class="rk-edge">${typeIconHTML(map.bonusType, 40)}${t('ranked.reveal.edge', { type: t(`ranked.reveal.type.${map.bonusType}`) })}</p>
    <p class="row-x">${chips}</p>`;
}
