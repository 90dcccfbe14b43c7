// The tab's right side while the nursery has a tab of its own: the way to the Prism Forge, a tile for every facility,
// and who brings in what.
import './tiles.css';
import { mvNow } from '../../../base/platform/clock';
import { S } from '../../../base/save';
import { prismGemHTML } from '../../../base/ui/art/prismatic';
import { fmtCurrency } from '../../../base/ui/format';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { ticking } from '../../../base/ui/markup';
import { go } from '../../../base/ui/navigation';
import { rich } from '../../../base/ui/rich-text';
import { own } from '../../../game/core/own';
import { keysOf } from '../../../game/core/records';
import { fmtDecimals, fmtPercent, t } from '../../../game/core/texts';
import {
  COSTS,
  constructMsLeft,
  type FacilityType,
  isHiddenType,
  isPortal,
  maxLevel,
  producing,
  slotsAt,
} from '../../../game/meta/sanctuary/catalogue';
import { facilityName } from '../../../game/meta/sanctuary/footprints';
import { islandOf } from '../../../game/meta/sanctuary/islands';
import { elementMult, RATES, workersOf } from '../../../game/meta/sanctuary/rates';
import { facilitiesOf } from '../../../game/meta/sanctuary/records';
import type { Facility } from '../../../game/meta/save/parts/sanctuary';
import { TYPES } from '../../../game/rules/creatures';
import { BAL } from '../../../game/rules/prism';
import { portalReady, staffFigures } from '../common/figures';
import { buildingHTML, jobIconHTML } from '../common/looks';
import { findChance, hqBonus, perDay, totalRates } from '../common/outputs';
import { openPortal } from '../common/portals';
import { roughTime } from '../common/times';
import { elementOf } from '../islands/element';

/**
 * Draws the side panel with the Prism Forge row, a grid of facility tiles and a list of what each
 * staffed facility brings in. tilesHTML joins the parts, and each part reads the save for itself,
 * so nothing has to be passed between them. Most taps lead to the map, and only the forge row
 * opens its portal directly. The names here are functions, so their texts are looked up when the
 * list is drawn and not when the module loads.
 */
const GROUPS = {
  hq: () => t('sanctuary.job.coin-workers'),
  research: () => t('sanctuary.job.researchers'),
  gemshrine: () => t('sanctuary.job.gem-gatherers'),
  training: () => t('sanctuary.job.trainers'),
  magiclibrary: () => t('sanctuary.job.scholars'),
  habitat: () => t('sanctuary.job.residents'),
  explorergate: () => t('sanctuary.job.treasure-scouts'),
};

const openMap = () => go('sanctuarymap');

/**
 * The tiles follow the order of the keys in COSTS. Portals and hidden types get none, and a last
 * tile that opens the map is added after them.
 */
export function tilesHTML(): Markup {
  const types = keysOf(COSTS).filter((type) => !isPortal(type) && !isHiddenType(type));
  const { built, total } = staffFigures();
  return html`${forgeHTML()}<div class="sh-overview">
    <div class="sh-overview-head"><b class="kicker">${t('sanctuary.home.built-line', { built, total })}</b> ${bonusHTML()}</div>
    <div class="sh-tiles">
      ${types.map(tileHTML)}
      <button type="button" class="sh-tile is-map" title=${t('sanctuary.home.enter-aria')} @click=${openMap}>
        ${icon('map', 34)}<b>${t('sanctuary.home.open-map')}</b><small>${rich('sanctuary.home.build-manage')}</small>
      </button>
    </div>
    ${productionHTML()}
  </div>`;
}

function forgeHTML(): Markup {
  const count = portalReady('prismforge', mvNow());
  const name = facilityName('prismforge');
  // Shown below the name and, when nothing is ready, also read out as part of the label. With
  // something ready, the label is a text of its own that carries the count.
  const sub =
    count > 0 ? t('prism.forge.ready-count', { n: count }) : t('prism.forge.card.merge', { n: BAL.COPIES });
  return html`<button type="button" class="row sh-forge" data-forge @click=${() => openPortal('prismforge', 'sanctuary')}
      aria-label=${count > 0 ? t('prism.forge.card.aria-ready', { n: count }) : `${name}, ${sub}`}>
    ${count > 0 && html`<span class="badge g">${count}</span>`}
    ${buildingHTML('prismforge')}
    <span class="row-words"><b class="title">${name}</b> <small>${sub}</small></span>${prismGemHTML(26)}
  </button>`;
}

/** Of several islands' facilities of one type, the first is shown. */
function tileHTML(type: FacilityType): Markup {
  // The key is put together from the type, so each type that gets a tile needs a text under
  // `sanctuary.short`.
  const name = t(`sanctuary.short.${type}`);
  const facility = facilitiesOf(S).find((each) => each.type === type);
  // A type that has not been placed still gets a tile, with a plus and the word for building. It
  // opens the map like the others, as nothing is built from here.
  if (!facility) {
    return html`<button type="button" class="sh-tile is-empty" title=${t('sanctuary.home.build-aria', { name })} @click=${openMap}>
      ${buildingHTML(type)}<b data-fit>${name}</b><small>${icon('plus', 12)}${t('sanctuary.home.build')}</small></button>`;
  }
  const { level } = facility;
  // At or above the highest level of the type, the tag says so instead of giving the number.
  const tag = level >= maxLevel(type) ? t('sanctuary.home.max') : t('sanctuary.home.lv', { n: level });
  return html`<button type="button" class="sh-tile" title=${t('sanctuary.home.fac-aria', { name, n: level })} @click=${openMap}>
    <span class="sxc-chip">${tag}</span>${buildingHTML(type, level)}<b data-fit>${name}</b><small>${stateOf(facility)}</small></button>`;
}

/**
 * Construction comes first: while time is left, the workers are not mentioned. Afterwards the line
 * gives the word for working or idle and the places, so 2 assigned of 3 slots ends in `2/3`, and
 * none assigned reads as idle with `0/3`.
 */
function stateOf(facility: Facility): Content {
  const { type, level, upgrading, assignedUids } = facility;
  if (constructMsLeft(facility, mvNow()) > 0) {
    const word = upgrading ? t('sanctuary.home.upgrading') : t('sanctuary.home.building');
    // The word is fixed when the tile is drawn, but the time is worked out inside the function, so
    // it can count down between renders.
    return [icon('hammer', 12), ticking(() => `${word} ${roughTime(constructMsLeft(facility, mvNow()))}`)];
  }
  const word = assignedUids.length > 0 ? t('sanctuary.home.working') : t('sanctuary.home.idle');
  return `${word} ${assignedUids.length}/${slotsAt(type, level)}`;
}

function bonusHTML(): Content {
  // One creature whose element suits its island is enough, on whichever island it works, and the
  // search stops at the first. Without one there is no chip.
  const isMatched = facilitiesOf(S).some((facility) =>
    workersOf(S, facility).some((creature) => elementMult(creature, islandOf(facility)) > 1),
  );
  if (!isMatched) return null;
  // The chip and its tip always speak of the earth island, even if the matching creature was found
  // on another.
  const { types } = elementOf('earth');
  // The tip mentions the headquarters only when its bonus is above zero.
  const pct = hqBonus(S);
  const tip = pct > 0 ? t('sanctuary.bonus.tip-hq', { types, pct }) : t('sanctuary.bonus.tip', { types });
  return html`<span class="sxc-chip is-gain" title=${tip}><b>+${fmtPercent(25)}</b>${TYPES.earth.name}</span>`;
}

/**
 * One reading of the clock serves both the filter and the rates, so a facility that is listed is
 * also measured at the moment it counted as producing.
 */
function productionHTML(): Markup {
  const now = mvNow();
  // Counts workers found through workersOf, not the assigned uids that the tile's line uses.
  // Facilities still under construction are left out even if they already have workers.
  const staffed = facilitiesOf(S).filter(
    (facility) =>
      !isHiddenType(facility.type) && producing(facility, now) && workersOf(S, facility).length > 0,
  );
  // With nobody at work, a single row that opens the map replaces the heading and the list.
  if (staffed.length === 0) {
    return html`<button type="button" class="row" title=${t('sanctuary.home.assign-aria')} @click=${openMap}>
      <span class="row-words"><b>${t('sanctuary.home.no-workers')}</b><small>${t('sanctuary.home.assign-map')}</small></span></button>`;
  }
  return html`<b class="kicker">${t('sanctuary.home.active-prod')}</b>
    <div class="list">${staffed.map((facility) => {
      const group = own(GROUPS, facility.type)?.() ?? facilityName(facility.type);
      return html`<div class="sh-output">${jobIconHTML(facility.type, 15)}<span>${group} ×${workersOf(S, facility).length}</span><b>${rateOf(facility, now)}</b></div>`;
    })}</div>`;
}

/**
 * The text for one line of the production list. Coins, DNA and gems are totals for the whole
 * facility. The remaining texts give a value for each worker, which depends on the level alone and
 * does not grow with the number of workers.
 */
function rateOf(facility: Facility, now: number): string {
  const { type, level } = facility;
  const { coins, dna, gems } = totalRates(S, facility, now);
  switch (type) {
    case 'hq':
      return t('sanctuary.rate.coins-hr', { n: fmtCurrency(Math.round(coins)) });
    case 'research':
      return t('sanctuary.rate.dna-hr', { n: fmtDecimals(dna, 1) });
    case 'gemshrine':
      return t('sanctuary.rate.gems-day', { n: perDay(gems) });
    case 'training':
      return t('sanctuary.rate.atk-each', { n: fmtDecimals(RATES.training(level), 2) });
    case 'magiclibrary':
      return t('sanctuary.rate.cd-each', { n: fmtDecimals(RATES.magic(level), 2) });
    case 'habitat':
      return t('sanctuary.rate.xp-each', { n: RATES.xp(level) });
    // Reached by the gate and by any type not named above. The habitat therefore needs its own
    // case here.
    default:
      return t('sanctuary.rate.find-each', { n: findChance(level) });
  }
}
