// Which controls the map shows: at rest, while something is placed, and beside an open sheet.
import { S } from '../../../base/save';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { backButton, currencyIconHTML, walletHTML } from '../../../base/ui/markup';
import { rich } from '../../../base/ui/rich-text';
import { fmtPercent, t } from '../../../game/core/texts';
import { type ElementIsland, islandPrice, isOwned } from '../../../game/meta/sanctuary/islands';
import { headquarters } from '../../../game/meta/sanctuary/placement';
import { openBuildMenu } from '../build/menu';
import { cancelPlacing, commitPlacing, refusalText } from '../build/placement';
import { canAfford } from '../common/figures';
import { priceChips } from '../common/looks';
import { collectEverything } from '../effects/collecting';
import { openIslandInfo } from '../islands/info';
import { offerIsland } from '../islands/purchase';
import { focusIsland, isOverview, toggleOverview } from '../map/camera';
import { type MapState, type Placing, wakeMap } from '../map/state';
import { type Facts, FEWEST_TO_COLLECT } from './facts';
import { toggleStreakTip } from './streak-tip';
import { isTaught, tutorialHTML } from './tutorial';

/**
 * Three states share this markup. At rest, with nothing placed or selected, the streak, the view
 * buttons and the lower buttons show. While placing, the banner and the cancel and place buttons
 * take their room. With a facility selected and nothing being placed, only the back button and the
 * wallet stay. A condition that fails leaves `false` in its slot, which stands for no content.
 */
export function controlsHTML(map: MapState, facts: Facts): Markup {
  const { placing, selected } = map;
  const isAtRest = !placing && selected === null;
  return html`<div class="sc-top">
      ${backButton()}
      ${isAtRest && streakHTML(map, facts)}
      ${placing && bannerHTML(placing)}
      <span class="sc-gap"></span>${walletHTML()}
      ${isAtRest && viewButtonsHTML(map)}
    </div>
    <div class="sc-bottom">${placing ? placingHTML(placing) : isAtRest && restHTML(map, facts)}</div>
    ${isTaught(map) && selected === null && tutorialHTML(map)}`;
}

/**
 * Without a running streak (`day` is 0) the chip carries a plain label and isn't lit. The bonus is
 * left out at 0 percent, so a running streak without one shows its day alone.
 */
function streakHTML(map: MapState, { streak }: Facts): Markup {
  const { day, percent } = streak;
  // `currentTarget` is the button itself, while `target` could be the icon within it. The tip is
  // laid out from this element's edges, so it has to be the whole chip.
  const toggle = ({ currentTarget }: Event) =>
    currentTarget instanceof Element && toggleStreakTip(currentTarget, map.lifetime);
  return html`<button type="button" class="pill sc-streak ${day > 0 && 'is-lit'}" data-control="streak" @click=${toggle}>
    ${icon('flame', 20)}<b>${day > 0 ? t('sanctuary.streak.day', { n: day }) : t('sanctuary.streak.label')}</b>
    ${percent > 0 && html`<em>+${fmtPercent(percent)}</em>`}
  </button>`;
}

/**
 * The first button switches between the two views, and its icon shows where a press leads: a
 * magnifier in the overview, a map otherwise. `isOverview` is part of the signature in `index.ts`,
 * so the icon changes with the view.
 */
function viewButtonsHTML(map: MapState): Markup {
  const toggle = () => {
    toggleOverview(map, S.sancMap && headquarters(S.sancMap.facilities));
    wakeMap();
  };
  return html`<button type="button" class="iconbtn" data-control="map" aria-label=${t('sanctuary.manage.world-aria')} @click=${toggle}>${icon(isOverview(map) ? 'search' : 'map', 26)}</button>
    <button type="button" class="iconbtn" data-control="info" aria-label=${t('sanctuary.manage.info-aria')} @click=${openIslandInfo}>${icon('info', 24)}</button>`;
}

/**
 * Up to two buttons. Collecting is offered from two full stores on, in either view. The second
 * depends on the island in focus: unlock when it is locked, build when it is not, and neither in
 * the overview, where no single island is being worked on.
 */
function restHTML(map: MapState, { stores }: Facts): Content {
  const island = focusIsland(map);
  // Earth never counts as locked. Without `S.sancMap` nothing does, so the build button shows
  // then. The test against 'earth' also narrows `island` to the type that `unlockHTML` takes.
  const isLocked = !isOverview(map) && island !== 'earth' && S.sancMap && !isOwned(S.sancMap, island);
  return [
    stores >= FEWEST_TO_COLLECT && collectHTML(stores),
    isLocked ? unlockHTML(island) : !isOverview(map) && buildHTML(),
  ];
}

function collectHTML(stores: number): Markup {
  const collect = ({ currentTarget }: Event) =>
    currentTarget instanceof Element && collectEverything(currentTarget);
  return html`<button type="button" class="btn yes" data-control="all" @click=${collect}>${currencyIconHTML('coins', 22)}${t('sanctuary.fx.collect-all', { n: stores })}</button>`;
}

function buildHTML(): Markup {
  return html`<button type="button" class="btn primary" data-control="build" @click=${openBuildMenu}>${icon('hammer', 24)}${rich('sanctuary.map.build-decorate-html')}</button>`;
}

/** Also pressable without the means: the card behind it tells more. */
function unlockHTML(island: ElementIsland): Content {
  // The price is worked out from the map's state and not from `island`, so it is the same
  // whichever locked island is in focus. Without a price there is no button at all.
  const price = S.sancMap && islandPrice(S.sancMap);
  if (!price) return null;
  const canPay = canAfford(price);
  return html`<button type="button" class="btn ${canPay ? 'primary' : 'short'}" data-control="unlock" @click=${() => offerIsland(island)}>
    ${icon('lock', 22)}${t('sanctuary.world.unlock')}${priceChips(price, S)}
  </button>`;
}

/**
 * The hint has no colour class until there is a spot; after that it is marked good or bad by
 * `isValid`. The live region lets a screen reader speak the hint as it changes during the drag.
 */
function bannerHTML(placing: Placing): Markup {
  const isMove = placing.what.kind === 'moved';
  const name = placing.label;
  const hint = hintOf(placing, isMove);
  return html`<div class="panel sc-banner" aria-live="polite">
    <b class="title">${isMove ? t('sanctuary.place.move', { name }) : t('sanctuary.place.place', { name })}</b>
    <span class=${placing.spot ? (placing.isValid ? 'is-ok' : 'is-bad') : ''}>${hint}</span>
  </div>`;
}

/**
 * The order matters: without a spot there is nothing to refuse, so the call to drag comes first,
 * and `refusalText` is asked only about a spot that was found not valid.
 */
function hintOf(placing: Placing, isMove: boolean): string {
  if (!placing.spot) return t('sanctuary.place.drag');
  if (!placing.isValid) return refusalText(placing);
  return isMove ? t('sanctuary.place.ok-move') : t('sanctuary.place.ok-place');
}

/**
 * Placing needs both a spot and its validity, so the button stays disabled until the two are
 * there. Only something new has a cost: a move shows no price chips and doesn't carry
 * `data-spends`.
 */
function placingHTML({ what, isValid, spot }: Placing): Markup {
  const label = what.kind === 'moved' ? t('sanctuary.place.btn-move') : t('sanctuary.place.btn-place');
  return html`<button type="button" class="btn plain" data-control="cancel" @click=${cancelPlacing}>${t('sanctuary.place.cancel')}</button>
    <button type="button" class="btn primary" data-control="place" ?data-spends=${what.kind === 'new'} ?disabled=${!isValid || !spot} @click=${commitPlacing}>
      ${icon('check', 22)}${label}${what.kind === 'new' && priceChips(what.cost, S)}
    </button>`;
}
