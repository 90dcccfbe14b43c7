// The event hall: today's pick, the four other events, and what else is going on.
import { isLowQuality } from '../../../base/ui/feel';
import './hall.css';
import { assetUrl } from '../../../base/platform/assets';
import { mvNow } from '../../../base/platform/clock';
import { html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { currencyIconHTML } from '../../../base/ui/markup';
import { type Layer, openPage } from '../../../base/ui/overlays';
import { richCounted } from '../../../base/ui/rich-text';
import { slot } from '../../../base/ui/slots';
import { MV } from '../../../game/core/registry';
import { fmtInt, t } from '../../../game/core/texts';
import { CURRENCIES } from '../../../game/meta/save-record';
import {
  daysToNextPick,
  EVENT_DEFS,
  EVENT_IDS,
  type EventId,
  todaysEvent,
} from '../../../game/meta/world/events';
import { featuredEvent, timeToEnd } from '../../../game/rules/rotation';
import { enterArena, prizesOf, timeToRecharge } from './arenas';

/**
 * The waiting times are told in minutes and the pick depends on the clock, so an open hall is
 * drawn again each minute.
 */
const REFRESH_MS = 60_000;
const PRIZE_SIZE = { hero: 30, tile: 22 };

/**
 * `hallHTML` is handed over as a function so that a redraw can work everything out anew, while the
 * title is built once here. The timer belongs to the hall's lifetime and ends with it.
 */
export function openEventHall(): void {
  const hall = openPage({ id: 'eventHall', className: 'eh', title: titleHTML(), content: hallHTML });
  hall.lifetime.every(REFRESH_MS, hall.redraw);
}

function titleHTML(): Markup {
  const nextPick = richCounted('events.hub.newPick', daysToNextPick(mvNow()));
  return html`${t('events.hub.title')} <span class="pill">${icon('timer', 16)}<span>${nextPick}</span></span>`;
}

/**
 * Reads the clock and the save each time it runs and keeps nothing between calls, so order, waits
 * and pills follow from the moment of drawing.
 */
function hallHTML(layer: Layer): Markup {
  const pick = todaysEvent(mvNow());
  const { name, msLeft } = featuredEvent(mvNow());
  const featured = pillHTML(
    'assets/icons/mode/elementwar.webp',
    name,
    t('events.hub.left', { time: timeToEnd(msLeft) }),
  );
  const others = EVENT_IDS.filter((id) => id !== pick);
  // A pick that can be played leads. One that is recharging goes last, behind the others sorted by
  // readiness. With pick A and B both recharging and C, D and E open, the order is C, D, E, B, A.
  // The sort is stable, so equals keep their order from `EVENT_IDS`.
  const inOrder = isRecharging(pick) ? [...others.toSorted(byReadiness), pick] : [pick, ...others];
  return html`<div class="eh-tiles ${isLowQuality() && 'mxLow'}">${inOrder.map((id, index) => tileHTML(id, { index, isPick: id === pick, layer }))}</div>
    <div class="eh-pills">${featured}${slot('eventHall', { pill: pillHTML })}</div>`;
}

/**
 * The mutation show is no timed arena and has no wait. Ruling it out first also narrows the id to
 * what `timeToRecharge` accepts.
 */
function waitOf(id: EventId): string {
  return id === 'mutationshow' ? '' : timeToRecharge(id);
}

function isRecharging(id: EventId): boolean {
  return waitOf(id) !== '';
}

/** The large tile is always one that can be played: one event never has to recharge. */
function byReadiness(one: EventId, other: EventId): number {
  // Open counts as 0 and recharging as 1, so an open event against a recharging one gives -1 and
  // comes first.
  return Number(isRecharging(one)) - Number(isRecharging(other));
}

function tileHTML(
  id: EventId,
  { index, isPick, layer }: { index: number; isPick: boolean; layer: Layer },
): Markup {
  const { tint, art } = EVENT_DEFS[id];
  const name = t(`events.def.name.${id}`);
  // Size follows the place in the row, while the chip follows `isPick`. A recharging pick
  // therefore keeps its chip on a small tile at the end.
  const isHero = index === 0;
  // Read once for the tile: an empty text means open, and the class, the title and the play or
  // waiting mark all follow from it.
  const wait = waitOf(id);
  const scene = `url("${assetUrl(`assets/worlds/events/${id}.webp`)}")`;
  // The button stays enabled while the event recharges, so that a press can reach `enter` and be
  // answered with a toast.
  return html`<button type="button" class="eh-tile ${isHero && 'eh-hero'} ${wait && 'is-recharging'}" data-event=${id} data-takes style="--c:${tint};--n:${index};--scene:${scene}"
      title=${wait ? t('events.cd.recharging', { time: wait }) : t('events.hub.playAria', { name })} @click=${() => enter(id, layer)}>
    ${isPick && html`<span class="chip eh-pick">${t('events.hub.todaysPick')}</span>`}
    <span class="eh-orb"><img src=${assetUrl(art)} alt=""></span>
    <span class="eh-words">
      <span class="title wraps" data-fit>${name}</span>
      <span class="eh-tag">${t(`events.def.tag.${id}`)}</span>
      <span class="eh-prizes">${prizesHTML(id, isHero ? PRIZE_SIZE.hero : PRIZE_SIZE.tile)}</span>
    </span>
    ${wait ? rechargingHTML(wait) : playHTML(isHero)}
  </button>`;
}

function playHTML(isHero: boolean): Markup {
  // A small tile shows the icon without a word; the button's `title` says what it plays.
  return html`<span class=${isHero ? 'btn primary' : 'eh-go'}>${icon('play', isHero ? 20 : 14)}${isHero && t('events.hub.play')}</span>`;
}

/** Stands in the play button's place. A small tile has room for the time alone. */
function rechargingHTML(time: string): Markup {
  // The bare time is hidden from screen readers, which get the whole sentence instead.
  const text = t('events.cd.recharging', { time });
  return html`<span class="pill eh-wait">${icon('timer', 16)}<span aria-hidden="true">${time}</span><span class="sr-only">${text}</span></span>`;
}

function prizesHTML(id: EventId, size: number): Markup | Markup[] {
  // The show has no fixed reward, so all currencies are pictured without amounts.
  if (id === 'mutationshow') {
    return html`<span>${CURRENCIES.map((currency) => currencyIconHTML(currency, size))}</span><small>${t('events.hub.winToSpin')}</small>`;
  }
  return prizesOf(id).map(
    ({ currency, amount }) => html`<span>${currencyIconHTML(currency, size)}<b>+${fmtInt(amount)}</b></span>`,
  );
}

/**
 * Also handed to the `eventHall` slot, so what others add there looks like the featured pill.
 * `picture` is a path, turned into an address here.
 */
function pillHTML(picture: string, label: string, state: string): Markup {
  return html`<span class="pill"><img class="ico" src=${assetUrl(picture)} alt="" style="--i:20">${label}<small>${state}</small></span>`;
}

/** An arena that starts closes the hall; one that is recharging leaves the player there, to choose another. */
function enter(id: EventId, hall: Layer): void {
  // The hall is not closed at this point, because `enterArena` may still refuse.
  if (id !== 'mutationshow') {
    enterArena(id);
    return;
  }
  hall.close();
  MV.home.openMutationEventIntro({
    name: t(`events.def.name.${id}`),
    // Wrapped in a function, so `MV.DuelApp` is looked up only when the player goes in, not when
    // the intro opens.
    enter: () => MV.DuelApp.startMutationShowdown(),
  });
}
