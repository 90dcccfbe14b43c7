// An island in figures: what each facility brings, how full the store is, and which bonuses hold.
import './info.css';
import '../common/pages.css';
import '../common/chips.css';
import { mvNow } from '../../../base/platform/clock';
import { S } from '../../../base/save';
import { fmtCurrency } from '../../../base/ui/format';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { type Layer, openPage } from '../../../base/ui/overlays';
import { funFlags } from '../../../game/core/flags';
import { keysOf } from '../../../game/core/records';
import { fmtDecimals, fmtPercent, t, tn } from '../../../game/core/texts';
import {
  COSTS,
  type FacilityType,
  isHiddenType,
  isPortal,
  producing,
  slotsAt,
} from '../../../game/meta/sanctuary/catalogue';
import { facilityName } from '../../../game/meta/sanctuary/footprints';
import { type IslandId, islandOf } from '../../../game/meta/sanctuary/islands';
import { facilitiesOn, headquarters } from '../../../game/meta/sanctuary/placement';
import {
  comfortMult,
  elementMult,
  gemShrineMult,
  hqLevel,
  RATES,
  workersOf,
} from '../../../game/meta/sanctuary/rates';
import { facilitiesOf } from '../../../game/meta/sanctuary/records';
import type { Facility } from '../../../game/meta/save/parts/sanctuary';
import { resolveDue } from '../actions';
import { portalReady, rankFigures, storageFigures, streakFigures } from '../common/figures';
import { buildingHTML, floatingHTML } from '../common/looks';
import { findChance, hqBonus, perDay, totalRates } from '../common/outputs';
import { portalNews } from '../common/portals';
import { hoursText } from '../common/times';
import { focusIsland } from '../map/camera';
import { mapState } from '../map/state';
import { ranksAreShown } from '../rank/claims';
import { openRankDialog } from '../rank/dialog';
import { elementOf } from './element';

/**
 * Builds a page of figures for the island the map is looking at, or for earth when no map is open.
 * Two helpers carry the facility part: typesOn decides which types belong to the island, and
 * standing finds the built one, if there is one. Production, bonuses and rank become rows of this
 * shape, which section renders, with isGood and isDim steering the look. Store, HQ level, streak
 * and rank do not depend on the island shown; production, comfort and matching workers do.
 */
interface Row {
  label: Content;
  value: Content;
  isGood?: boolean;
  isDim?: boolean;
}

export function openIslandInfo(): void {
  const map = mapState();
  const island = map ? focusIsland(map) : 'earth';
  // Whatever has fallen due is settled before the page is drawn, so the figures do not start from
  // an outdated state.
  resolveDue();
  openPage({
    className: 'sanc-page ii',
    title: html`${elementOf(island).name}${floatingHTML(island, largestOn(island))}`,
    // The layer is handed down because the rank button must be able to close this page.
    content: (layer) => infoHTML(island, layer),
  });
}

function infoHTML(island: IslandId, layer: Layer): Markup {
  return html`<div class="ii-chips" tabindex="0">${chipsHTML(island)}</div>
    ${section(t('sanctuary.info.production'), productionRows(island))}
    <div class="ii-column">${storageHTML()}
      ${section(t('sanctuary.info.bonuses'), bonusRows(island))}
      ${ranksAreShown() && rankHTML(layer)}</div>`;
}

/** The HQ, where there is one. */
function largestOn(island: IslandId): Facility | undefined {
  const facilities = S.sancMap ? facilitiesOn(S.sancMap, island) : [];
  // Without an HQ the facility of the highest level stands in, and on an empty island the result
  // is undefined. toSorted works on a copy, so the order of the list itself stays as it was.
  return headquarters(facilities) ?? facilities.toSorted((first, second) => second.level - first.level)[0];
}

function section(title: string, rows: readonly Row[]): Markup {
  return html`<section class="panel"><h3>${title}</h3><dl>${rows.map(
    ({ label, value, isGood, isDim }) =>
      html`<div class=${isDim ? 'is-dim' : ''}><dt>${label}</dt><dd class=${isGood ? 'is-good' : ''}>${value}</dd></div>`,
  )}</dl></section>`;
}

/** A portal is shown where it stands; one that stands nowhere yet belongs to home. */
function typesOn(island: IslandId): FacilityType[] {
  // The order of the tests matters. Hidden types drop out first, the HQ belongs to earth alone,
  // and other ordinary types are listed everywhere, built or not. Only portals get as far as the
  // search for where they stand: one built on another island is missing here, even on earth.
  return keysOf(COSTS).filter((type) => {
    if (isHiddenType(type)) return false;
    if (type === 'hq') return island === 'earth';
    if (!isPortal(type)) return true;
    if (type === 'nursery' && !funFlags.on('sanctuaryHome')) return false;
    const portal = facilitiesOf(S).find((facility) => facility.type === type);
    return portal ? islandOf(portal) === island : island === 'earth';
  });
}

function standing(type: string, island: IslandId): Facility | undefined {
  // Gives the first facility of the type on the island, and undefined also while the save has no
  // map yet.
  return S.sancMap && facilitiesOn(S.sancMap, island).find((facility) => facility.type === type);
}

function chipsHTML(island: IslandId): Content {
  const now = mvNow();
  const types = typesOn(island);
  // An empty array makes flatMap drop the types that are not built, so present holds at most one
  // facility per listed type.
  const present = types.flatMap((type) => standing(type, island) ?? []);
  const slots = present.reduce((sum, { type, level }) => sum + slotsAt(type, level), 0);
  // Slots count for every present facility, workers only for those producing. A facility still
  // being built with two slots therefore adds 0 to the first number and 2 to the second.
  const workers = present
    .filter((facility) => producing(facility, now))
    .reduce((sum, facility) => sum + workersOf(S, facility).length, 0);
  return html`<span class="sxc-chip">${icon('hammer', 16)}<b>${t('sanctuary.info.facilities', { a: present.length, b: types.length })}</b></span>
    <span class="sxc-chip">${icon('friends', 16)}<b>${t('sanctuary.info.workers', { a: workers, b: slots })}</b></span>
    <span class="sxc-chip is-gain"><b>${t('sanctuary.info.hq-lv', { n: hqLevel(S) })}</b></span>`;
}

function productionRows(island: IslandId): Row[] {
  return typesOn(island).map((type) => {
    const facility = standing(type, island);
    const label = html`${buildingHTML(type, facility?.level, 'ii-art')}${facilityName(type)}`;
    // A standing facility is described by its state. Among the missing ones the prismforge alone
    // gets a hint to open it and is not dimmed.
    if (facility) return { label, ...stateOf(facility) };
    if (type === 'prismforge') return { label, value: t('sanctuary.info.open-home') };
    return { label, value: t('sanctuary.info.not-built'), isDim: true };
  });
}

function stateOf(facility: Facility): Omit<Row, 'label'> {
  const { type, level, upgrading } = facility;
  const now = mvNow();
  const tag = !isPortal(type) && html`<small>${t('prism.forge.lv', { n: level })}</small>`;
  // Comes before the portal test, so a portal that is not yet producing reads as being built
  // rather than ready or empty.
  if (!producing(facility, now)) return { value: html`${tag} ${t('sanctuary.home.building')}`, isDim: true };
  if (isPortal(type)) return portalState(type, now);
  // An idle facility shows what one worker would bring, with a remark, instead of a total. The HQ
  // is the exception in looks: it is not dimmed without workers.
  const isIdle = workersOf(S, facility).length === 0;
  return {
    value: html`${tag} ${isIdle ? idleOutput(facility) : output(facility, now)}
      ${upgrading && html`<em>${t('sanctuary.info.upgrading')}</em>`} ${isIdle && html`<em>${t('sanctuary.info.no-workers')}</em>`}`,
    isDim: isIdle && type !== 'hq',
  };
}

function portalState(type: string, now: number): Omit<Row, 'label'> {
  // Anything waiting at the portal is reported as good news; at zero the row says what to do there
  // instead, breeding for the nursery and merging for the others.
  const n = portalReady(type, now);
  if (n > 0) return { value: portalNews(type, n), isGood: true };
  return { value: type === 'nursery' ? t('sanctuary.info.breed') : t('sanctuary.info.merge-4') };
}

function output(facility: Facility, now: number): Content {
  // Totals are shown only for the three facilities that bring coins, dna or gems. The remaining
  // types fall through to the figure per worker, even when workers are present.
  const { coins, dna, gems } = totalRates(S, facility, now);
  const inColour = (currency: string, text: string) =>
    html`<span style="color:var(--${currency})">${text}</span>`;
  switch (facility.type) {
    case 'hq':
      return inColour('coins', t('sanctuary.rate.coins-hr', { n: fmtCurrency(Math.round(coins)) }));
    case 'research':
      return inColour('dna', t('sanctuary.rate.dna-hr', { n: fmtDecimals(dna, 1) }));
    case 'gemshrine':
      return inColour('gems', t('sanctuary.rate.gems-day', { n: perDay(gems) }));
    default:
      return idleOutput(facility);
  }
}

/** What one worker would bring. */
function idleOutput(facility: Facility): string {
  const { type, level } = facility;
  switch (type) {
    case 'hq':
      return t('sanctuary.info.coins-each', { n: Math.round(RATES.coins(level)) });
    case 'research':
      return t('sanctuary.fac.research.rate', { n: RATES.dna(level) });
    case 'gemshrine':
      // The shrine's own multiplier is applied here as well, before the rate is turned into a
      // daily figure.
      return t('sanctuary.info.gems-each', { n: perDay(RATES.gems(level) * gemShrineMult(S, facility)) });
    case 'training':
      return t('sanctuary.rate.atk-each', { n: fmtDecimals(RATES.training(level), 2) });
    case 'magiclibrary':
      return t('sanctuary.info.cooldown-each', { n: fmtDecimals(RATES.magic(level), 2) });
    case 'habitat':
      return t('sanctuary.rate.xp-each', { n: RATES.xp(level) });
    default:
      return t('sanctuary.info.treasure-each', { n: findChance(level) });
  }
}

function storageHTML(): Markup {
  const { hours, cap, share } = storageFigures(mvNow());
  // The word for full appears only at a share of exactly 1. At 0.996 the rounding gives 100, yet
  // the badge still shows it as a percentage.
  const badge = share === 1 ? t('sanctuary.home.full') : fmtPercent(Math.round(share * 100));
  return html`<section class="panel"><h3>${t('sanctuary.home.storage')}</h3>
    <p>${t('sanctuary.info.banked', { time: hoursText(hours), h: cap })}</p>
    <span class="bar" style="--v:${share.toFixed(2)}"><i></i><b>${badge}</b></span></section>`;
}

function bonusRows(island: IslandId): Row[] {
  const fromHq = hqBonus(S);
  // Turns a multiplier into whole percent: 1.15 becomes 15, and 1 becomes 0, which counts as no
  // bonus. Rounding also removes the small remainder that the subtraction leaves in floating
  // point.
  const comfort = Math.round((comfortMult(S, island, mvNow()) - 1) * 100);
  const { day, percent } = streakFigures(mvNow());
  const matching = matchingWorkers(island);
  // Both texts are made beforehand and isActive picks one, so a bonus that does not hold stays
  // listed, dimmed, with its other text.
  const bonus = (label: string, isActive: boolean, active: string, otherwise: string): Row => ({
    label,
    value: isActive ? active : otherwise,
    isGood: isActive,
    isDim: !isActive,
  });
  const more = (n: number) => t('sanctuary.fac.hq.perk-prod', { n });
  return [
    bonus(t('sanctuary.info.hq-level'), fromHq > 0, more(fromHq), t('sanctuary.info.hq-zero')),
    bonus(t('sanctuary.info.comfort'), comfort > 0, more(comfort), t('sanctuary.info.build-habitat')),
    bonus(
      t('sanctuary.info.streak'),
      day > 0,
      t('sanctuary.info.streak-day', { day, pct: percent }),
      t('sanctuary.info.streak-off'),
    ),
    bonus(
      t('sanctuary.info.types', { types: elementOf(island).types }),
      matching > 0,
      t('sanctuary.info.match-on', { n: matching }),
      t('sanctuary.info.match-off'),
    ),
  ];
}

function matchingWorkers(island: IslandId): number {
  const facilities = S.sancMap ? facilitiesOn(S.sancMap, island) : [];
  const workers = facilities.flatMap((facility) => workersOf(S, facility));
  // A worker matches when the island's element lifts its output above the plain factor of 1.
  // Workers are counted in all facilities here, including those not producing, unlike in the
  // chips.
  return workers.filter((creature) => elementMult(creature, island) > 1).length;
}

function rankHTML(layer: Layer): Markup {
  const { rank, last, next, claimable } = rankFigures(mvNow());
  // The page closes before the rank dialog opens, so the two do not lie on top of each other.
  const open = () => {
    layer.close();
    openRankDialog();
  };
  return html`${section(t('sanctuary.rank.title'), [
    { label: t('sanctuary.rank.label'), value: `${rank} / ${last}` },
    {
      label: t('sanctuary.info.next-reward'),
      value: next ? t('sanctuary.rank.pill', { n: next.rank }) : t('sanctuary.info.all-reached'),
    },
  ])}
    <button type="button" class="btn small" @click=${open}>${claimable > 0 ? tn('sanctuary.info.claim', claimable) : t('sanctuary.info.view')}</button>`;
}
