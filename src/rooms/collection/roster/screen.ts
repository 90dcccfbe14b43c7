// The roster: every creature as a card. Cards are added as the player scrolls, so a large one opens as fast as a small.
import './cards.css';
import { setFields } from '../../../game/core/records';
import './roster.css';
import { guard } from 'lit-html/directives/guard.js';
import { type CreatureRecord, dexSeenCount, S, TOTAL_DEX_FORMS, totalDexFound } from '../../../base/save';
import { isLowQuality, reducedMotion } from '../../../base/ui/feel';
import { fitLabels } from '../../../base/ui/feel/fit-labels';
import { type Content, html, type Markup, repeat } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { newHeadersOn, trophyIconHTML, walletHTML } from '../../../base/ui/markup';
import { render, type Screen } from '../../../base/ui/navigation';
import { classes } from '../../../base/ui/page';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { mergeContext, mergeGroups } from '../../../game/meta/collection/copies';
import type { RosterSort } from '../../../game/meta/collection/roster';
import { SPECIES_IDS } from '../../../game/rules/creatures';
import { patchableParts } from '../common/patched';
import { sectionsHeaderHTML, trail } from '../common/sections';
import { home, world } from '../needs';
import { type CardContext, creatureCardHTML, discoverCardHTML, lockedCardHTML, showArrivals } from './card';
import { order, rosterInOrder } from './order';

/**
 * Draws the sort tabs and a grid of cards that grows as its end comes near. `enter` decides how
 * many cards the visit starts with, and `render` draws the frame around a part that can be redrawn
 * alone. An observer on the end marker then raises `visit.drawn` and patches just that part. The
 * state in `visit` outlives single redraws, so `enter` has to reset it. `trail.uid` names the
 * creature to return to: it is read on entering and cleared after the first drawing.
 */
const SORTS = ['power', 'rarity', 'level', 'name', 'type'] as const;
const CARDS = { first: 16, more: 4, ahead: '600px', locked: 4, ghosts: 3 };
const ENTRANCE_MS = 1200;
const SWAP = { duration: 400, easing: 'ease-out' };

const grid = patchableParts();
/**
 * `drawn` is a limit rather than a count of real cards. It may exceed the roster's length, which
 * `slice` tolerates.
 */
const visit = { drawn: 0, isFresh: false, isMounted: false };

export const rosterScreen: Screen = {
  enter({ root, lifetime }) {
    // Coming back to the creature at index 20 draws 20 + 1 + 16 = 37 cards, so its card exists
    // when `afterRender` looks for it. With no match the index is -1, which gives the plain 16 and
    // lets the entrance play.
    const lastSeen = rosterInOrder().findIndex(({ uid }) => uid === trail.uid);
    setFields(visit, { drawn: lastSeen + 1 + CARDS.first, isFresh: lastSeen < 0, isMounted: false });
    // The flag and the class go together: with the class alone removed, the next redraw would put
    // it back.
    lifetime.after(ENTRANCE_MS, () => {
      visit.isFresh = false;
      root.querySelector('.crx')?.classList.remove('crx-fresh');
    });
    // The observer looks up the scroller and the end marker, which `render` draws, so it waits a
    // frame.
    lifetime.nextFrame(() => watchEnd(root, lifetime.keep(endObserver(root))));
    lifetime.add(() => MV.MVList3D?.leave());
    showArrivals({ root, lifetime });
  },

  render() {
    const merging = mergeContext(S);
    const context = { ...merging, groups: mergeGroups(S, merging), is3d: MV.MVList3D?.active() ?? false };
    const roster = rosterInOrder();
    return html`${sectionsHeaderHTML()}
      <div class=${classes('crx fills', visit.isFresh && 'crx-fresh', isLowQuality() && 'crxLow', context.is3d && 'crx-3d')}>
        <div class="crx-bar">${sortsHTML()}${!newHeadersOn() && walletHTML({ currencies: ['coins', 'dna'] })}${dexCounterHTML()}</div>
        <div class="crx-scroll">
          <div class="crx-grid">${grid.part(() => cardsHTML(roster, context))}</div>
          <div class="crx-end"></div>
        </div>
      </div>`;
  },

  afterRender({ root }) {
    MV.MVList3D?.mount(root, { refresh: visit.isMounted, focusOn: trail.uid });
    const lastSeen = [...root.querySelectorAll<HTMLElement>('[data-creature]')].find(
      ({ dataset }) => dataset.creature === trail.uid,
    );
    lastSeen?.scrollIntoView({ block: 'nearest' });
    // Cleared only after the 3D list and the search above have used it. Otherwise later redraws
    // would pull the scroll back to this card.
    trail.uid = undefined;
    visit.isMounted = true;
  },
};

function cardsHTML(roster: readonly CreatureRecord[], context: CardContext): Markup {
  const cards = repeat(
    roster.slice(0, visit.drawn),
    ({ uid }) => uid,
    // The context is new at every real redraw, and the same while cards are only being added.
    (creature, index) => guard([context], () => creatureCardHTML(creature, index, context)),
  );
  return html`${cards}${visit.drawn >= roster.length && undiscoveredHTML(roster.length)}`;
}

function undiscoveredHTML(owned: number): Content {
  const unseen = SPECIES_IDS.filter((sp) => dexSeenCount(sp) === 0);
  // With nine unseen species, four are locked cards and the next three are ghosts. With four or
  // fewer, the ghosts repeat species from the locked cards, so the discover card is not left bare.
  const ghosts = (unseen.length > CARDS.locked ? unseen.slice(CARDS.locked) : unseen).slice(0, CARDS.ghosts);
  return [
    unseen.slice(0, CARDS.locked).map((sp, index) => lockedCardHTML(sp, owned + index)),
    world.exists() && discoverCardHTML(ghosts, TOTAL_DEX_FORMS - totalDexFound(), owned),
  ];
}

function endObserver(root: HTMLElement): IntersectionObserver {
  const addCards = (entries: IntersectionObserverEntry[], observer: IntersectionObserver) => {
    // Several entries can arrive at once, and the last one is the newest state.
    if (!entries.at(-1)?.isIntersecting || visit.drawn >= S.creatures.length) return;
    visit.drawn += CARDS.more;
    grid.patch();
    fitLabels(root);
    watchEnd(root, observer);
  };
  return new IntersectionObserver(addCards, {
    root: root.querySelector('.crx-scroll'),
    rootMargin: CARDS.ahead,
  });
}

/** Observing anew makes the observer speak again if the end is still near. */
function watchEnd(root: HTMLElement, observer: IntersectionObserver): void {
  const end = root.querySelector('.crx-end');
  // Observing an element that is already observed does nothing, so it must be dropped first.
  observer.disconnect();
  if (end) observer.observe(end);
}

function sortsHTML(): Markup {
  const { sort } = order;
  // Coming from any other order, the first press puts high trophies first, and further presses
  // flip it.
  const nextByTrophies = sort === 'trophyhi' ? 'trophylo' : 'trophyhi';
  return html`<div class="tabs crx-sorts" role="group" aria-label=${t('creature.sort.aria')}>
    ${SORTS.map((key) => html`<button type="button" aria-pressed=${key === sort} @click=${() => sortBy(key)}>${t(`creature.sort.${key}`)}</button>`)}
    <button type="button" class="crx-by-${sort}" aria-pressed=${sort.startsWith('trophy')} @click=${() => sortBy(nextByTrophies)}
      aria-label=${t(sort === 'trophyhi' ? 'creature.sort.trophiesLow' : 'creature.sort.trophiesHigh')}>${trophyIconHTML(18)}${icon('up', 13)}</button>
  </div>`;
}

function sortBy(sort: RosterSort): void {
  order.sort = sort;
  const scroller = document.querySelector('.crx-scroll');
  scroller?.scrollTo(0, 0);
  // Back to the first cards, so that sorting after a long scroll does not redraw all that had been
  // added.
  visit.drawn = CARDS.first;
  render();
  if (!reducedMotion())
    scroller?.firstElementChild?.animate({ opacity: [0, 1], translate: ['2rem', '0'] }, SWAP);
}

function dexCounterHTML(): Markup {
  const n = totalDexFound();
  return html`<button type="button" class="crx-dex" @click=${home.openMissingCreatures}
      title=${t('creature.list.collectionAria', { n, total: TOTAL_DEX_FORMS })}>
    ${icon('book', 26)}<span><b>${n}</b>/${TOTAL_DEX_FORMS}<span class="bar thin"><i style="--v:${n / TOTAL_DEX_FORMS}"></i></span></span>
  </button>`;
}
