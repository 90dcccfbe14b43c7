// `MVList3D`: dresses the creature list with stills, marks its focus card and, behind a flag, brings that card to life.
import { urlSwitch } from '../../../base/platform/address';
import { Lifetime } from '../../../base/platform/lifetime';
import { type CreatureRecord, displayName, leadCreature } from '../../../base/save';
import { reducedMotion } from '../../../base/ui/feel/motion';
import { html, keyed, type Markup } from '../../../base/ui/html';
import { funFlags } from '../../../game/core/flags';
import { MV, register } from '../../../game/core/registry';
import { stageOf } from '../../../game/rules/combat';
import { pedestal3d } from '../pedestal';
import { followCard, LIST, retire } from './live-card';

interface ListOptions {
  /** The same screen again, so nothing scrolls. */
  refresh?: boolean;
  /** The creature that the player has just come back from. */
  focusOn?: string;
}

const CARDS = '.crx-card[data-creature]';
const STILL_PIXELS = 512;
const LIVE_FOCUS_AFTER_MS = 450;
const OUT_OF_VIEW_MARGIN = '120px';

/**
 * Outlives `leave`, so the next visit to the list can return to the same card.
 */
let focusedId: string | null = null;
/**
 * Owns the listeners, the timer and the observer of one mount. Each mount ends the old one and
 * makes another.
 */
let visit = new Lifetime('viewer');

export const list3d = { active, artHTML, mount, leave, retire, _focus: () => focusedId };

declare module '../../../game/core/registry' {
  interface Modules {
    MVList3D: typeof list3d;
  }
}

export function installCreatureList(): void {
  register('MVList3D', list3d);
}

/**
 * Needs both the flag and the pedestal's permission. `mount` and `artHTML` don't ask this
 * themselves.
 */
function active(): boolean {
  return funFlags.on('list3d') && pedestal3d.allowed();
}

function artHTML(creature: CreatureRecord, usualArt: Markup): Markup {
  if (!MV.MVStill?.hasModel(creature.sp)) return usualArt;
  const stage = stageOf(creature);
  const address = MV.MVStill.art(creature.sp, stage, STILL_PIXELS);
  const still = html`<img class="creature-art crx-art crx-still" src=${address} data-sp=${creature.sp} data-st=${stage}
    alt=${displayName(creature)} loading="lazy" decoding="async">`;
  // Stills and pedestals keep notes on the image, so another form needs another element.
  return html`${keyed(address, still)}`;
}

/**
 * Ends what the visit set up and retires the live card, but keeps `focusedId`.
 */
function leave(): void {
  visit.end();
  retire();
}

/** Call after every render of the list. */
function mount(screen: HTMLElement, { refresh = false, focusOn }: ListOptions = {}): void {
  // Comes before the search for the list, so that a screen without one also drops what the last
  // mount left running.
  leave();
  visit = new Lifetime('viewer');
  const list = screen.querySelector<HTMLElement>(LIST);
  if (!list) return;
  const cards = [...list.querySelectorAll<HTMLElement>(CARDS)];
  markCardsOutOfView(cards);
  listenToCards(list);

  // The selector `CARDS` asks for the id attribute, so a missing id, null or undefined, matches no
  // card.
  const withId = (id?: string | null) => cards.find((card) => card.dataset.creature === id);
  // `focusOn` takes the place of the remembered id. If it has no card here, the lead is tried
  // next, and not the remembered card.
  const card = withId(focusOn ?? focusedId) ?? withId(leadCreature()?.uid) ?? cards[0];
  // An empty list has no card, which also wipes the memory.
  focusedId = card?.dataset.creature ?? null;
  for (const other of cards) other.classList.toggle('is-focus', other === card);
  if (urlSwitch('listlive') === '1' || funFlags.on('list3dLive')) {
    // The live way scrolls by itself after a delay, so this branch returns before the scroll
    // below.
    if (card) focusLiveCard(list, card, refresh);
    return;
  }
  const elsewhere = pedestal3d._active();
  // Without a live card the list needs no pedestal, so one that is still active elsewhere is let
  // go.
  if (elsewhere) pedestal3d.release(elsewhere.img, elsewhere.key);
  if (!refresh) card?.scrollIntoView({ block: 'nearest', inline: 'nearest', behavior: 'instant' });
}

function focusLiveCard(list: HTMLElement, card: HTMLElement, refresh: boolean): void {
  // A refresh starts out without the right to scroll. On a fresh visit, a touch, press or wheel
  // inside the list takes that right away, so the list doesn't move under the player's hand.
  let mayScroll = !refresh;
  const leaveToPlayer = ({ target }: Event): void => {
    if (target instanceof Node && list.contains(target)) mayScroll = false;
  };
  // Captured at the window, so that a handler further in can't hide the event by stopping it.
  // Being passive, the listeners can't hold up scrolling.
  for (const type of ['pointerdown', 'touchstart', 'wheel'] as const)
    visit.listen(window, type, leaveToPlayer, { capture: true, passive: true });
  // The player's touch cancels just the scroll: the card comes to life either way.
  visit.after(LIVE_FOCUS_AFTER_MS, () => {
    const behavior = reducedMotion() ? 'instant' : 'smooth';
    if (mayScroll) card.scrollIntoView({ block: 'nearest', inline: 'nearest', behavior });
    followCard(card, visit);
  });
}

/** Lets the screen's styles stop the decoration of cards that nobody sees. */
function markCardsOutOfView(cards: readonly HTMLElement[]): void {
  const mark = (entries: IntersectionObserverEntry[]): void => {
    for (const { target, isIntersecting } of entries) target.classList.toggle('crx-off', !isIntersecting);
  };
  // The margin counts a card as in view from 120 pixels outside the window, so its decoration is
  // back before it appears. The observer also reports each card once at the start, which sets the
  // first state.
  const observer = visit.keep(new IntersectionObserver(mark, { rootMargin: OUT_OF_VIEW_MARGIN }));
  for (const card of cards) observer.observe(card);
}

function listenToCards(list: HTMLElement): void {
  const cardOf = ({ target }: Event) =>
    target instanceof Element && list.contains(target) ? target.closest<HTMLElement>(CARDS) : null;
  // Judged once per mount: without a hovering pointer, or with reduced motion, the cards don't
  // follow the pointer at all.
  if (reducedMotion() || !matchMedia('(hover: hover)').matches) return;
  visit.listen(window, 'pointermove', (event) => {
    const card = cardOf(event);
    if (!card) return;
    const { left, top, width, height } = card.getBoundingClientRect();
    // Runs from -0.5 at the left edge to 0.5 at the right, with 0 in the middle: a pointer 50
    // pixels into a card 200 wide gives 50 / 200 - 0.5 = -0.25.
    card.style.setProperty('--px', ((event.clientX - left) / width - 0.5).toFixed(2));
    card.style.setProperty('--py', ((event.clientY - top) / height - 0.5).toFixed(2));
  });
}
