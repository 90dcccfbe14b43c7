// The pointer: a ring around the one thing to tap next, and a few words beside it. It never takes a tap.
import { mvNow } from '../../../base/platform/clock';
import type { Lifetime } from '../../../base/platform/lifetime';
import { leadCreature, S } from '../../../base/save';
import { setStyle, setText } from '../../../base/ui/dom-writes';
import { type Box, freestPlace, hidesNothing, placesAround, type Side } from '../../../base/ui/free-place';
import { elementOf, html } from '../../../base/ui/html';
import { currentView } from '../../../base/ui/navigation';
import { nothingLiesOnTop } from '../../../base/ui/unasked/free-screen';
import { clamp } from '../../../game/core/numbers';
import { t } from '../../../game/core/texts';
import { isLedTo, STAGE } from '../../../game/meta/onboarding/record';
import { tameTarget } from '../../../game/meta/onboarding/shaping';
import { firstBattleIsPending, firstMatchIsPending } from '../../../game/meta/onboarding/stages';
import { promptsTakeTurns } from '../needs';

type Place = Box & { side: Side | 'inside' };
/** A card among its like carries the words itself: beside it they would seem to belong to its neighbour. */
type Lead = readonly [selector: string, words: string, standsOnIt?: boolean];

const PX = { fromEdge: 10, gap: 24, roomInside: 120, inside: 0.38 };
const PLACINGS = { most: 5, everyMs: 500 };
/** The first training's level-up is watched to its end. */
const AFTER_TRAINING_MS = 2400;

export function createPointer(lifetime: Lifetime) {
  const pointer = elementOf(html`<div id="f2Pointer" data-may-overlap><i></i><b role="status"></b></div>`);
  let target: HTMLElement | null = null;
  /** Where the target stood a tick ago; absent once it has been brought into sight. */
  let stoodAt: string | undefined;
  let placed = { lies: '', at: 0, times: 0 };
  let hasBeenOutside = false;
  let trainingLedAt = Number.NEGATIVE_INFINITY;

  function update(): void {
    hasBeenOutside ||= currentView() === 'world';
    if (isLedTo(S, STAGE.training) && currentView() === 'creature') trainingLedAt = performance.now();
    const isWatching =
      isLedTo(S, STAGE.taming) &&
      currentView() === 'creature' &&
      performance.now() - trainingLedAt < AFTER_TRAINING_MS;
    const lead = nothingLiesOnTop() && !isWatching && nextLead(hasBeenOutside);
    const [selector, words = '', standsOnIt = false] = lead || [];
    const found = selector ? document.querySelector<HTMLElement>(selector) : null;
    pointAt(found?.closest('[hidden]') ? null : found);
    if (!target) return;
    bringIntoSight(target);
    if (isTimeToPlace(target, words)) place(pointer, target, words, standsOnIt);
  }

  /** Whenever the target lies elsewhere, and then until all around it has come to rest. */
  function isTimeToPlace(element: HTMLElement, words: string): boolean {
    const { left, top, width, height } = element.getBoundingClientRect();
    const lies = [words, left, top, width, height, innerWidth, innerHeight].join(' ');
    const now = performance.now();
    if (lies === placed.lies && (placed.times >= PLACINGS.most || now - placed.at < PLACINGS.everyMs))
      return false;
    placed = { lies, at: now, times: lies === placed.lies ? placed.times + 1 : 0 };
    return true;
  }

  /** Once, and only when it stands still: a card that slides in would be scrolled to the wrong place. */
  function bringIntoSight(element: HTMLElement): void {
    if (stoodAt === undefined) return;
    const { left, top } = element.getBoundingClientRect();
    const standsAt = `${left} ${top}`;
    const standsStill = standsAt === stoodAt;
    stoodAt = standsStill ? undefined : standsAt;
    if (standsStill && !isInSight(element)) element.scrollIntoView({ block: 'center', inline: 'center' });
  }

  function pointAt(next: HTMLElement | null): void {
    if (next === target) return;
    target?.removeAttribute('data-coached');
    target = next;
    pointer.remove();
    if (!next) return;
    next.setAttribute('data-coached', '');
    stoodAt = '';
    document.body.append(pointer);
  }

  lifetime.add(() => pointAt(null));
  return { update, isShown: () => target !== null };
}

function nextLead(hasBeenOutside: boolean): Lead | undefined {
  // The button itself says which battle it is.
  if (firstBattleIsPending(S) || firstMatchIsPending(S)) return ['#onlineBtn', t('ftue.coach.battle')];
  if (isLedTo(S, STAGE.training)) return towardsTraining();
  return isLedTo(S, STAGE.taming) ? towardsTaming(hasBeenOutside) : undefined;
}

function towardsTraining(): Lead | undefined {
  const words = t('ftue.coach.level-up');
  if (currentView() === 'creature') return ['.cd2-train:not([disabled])', words];
  if (!promptsTakeTurns()) return undefined;
  const card = `.crx-card[data-creature="${CSS.escape(leadCreature()?.uid ?? '')}"]`;
  return [currentView() === 'creatures' ? card : '[data-tab="creatures"]', words];
}

/** One who has looked at the world and left is let be, until the next start. */
function towardsTaming(hasBeenOutside: boolean): Lead | undefined {
  const region = tameTarget(S, mvNow())?.region;
  if (currentView() === 'world') return region && [`[data-enter="${region}"]`, t('ftue.coach.tame'), true];
  if (!promptsTakeTurns() || hasBeenOutside || (S.ftue2?.worldSeen && !region)) return undefined;
  // A creature's page has no tabs.
  return [
    currentView() === 'creature' ? '#screen .detail2 .back' : '[data-tab="world"]',
    t('ftue.coach.world'),
  ];
}

/** The words look for a side where they hide nothing; their arrow points at the target from there. */
function place(pointer: HTMLElement, target: HTMLElement, words: string, standsOnIt: boolean): void {
  const label = pointer.querySelector('b');
  if (!label) return;
  setText(label, words);
  const { left, top, width, height } = target.getBoundingClientRect();
  pointer.toggleAttribute('data-on-card', standsOnIt);
  setStyle(pointer, 'width', `${Math.round(width)}px`);
  const spot = standsOnIt ? placeOn(target, label) : freestPlace(placesFor(target, label), label);
  pointer.dataset.words = spot.side;
  const isBeside = spot.side === 'left' || spot.side === 'right';
  const tip = isBeside ? top + height / 2 - spot.top : left + width / 2 - spot.left;
  const [x, y] = [spot.left - left, spot.top - top];
  const tie = tieOf(spot, target);
  pointer.toggleAttribute('data-tied', tie > 0);
  // Something else may stand between, at which their arrow would point: the ring alone must do.
  pointer.toggleAttribute('data-far', spot.side === 'right' && x > width + 2 * PX.gap);
  const lengths = { left, top, height, '--x': x, '--y': y, '--tip': tip, '--tie': tie };
  for (const [name, pixels] of Object.entries(lengths)) setStyle(pointer, name, `${Math.round(pixels)}px`);
}

/** On a tall card the words may stand over its picture. */
function placesFor(target: HTMLElement, label: HTMLElement): Place[] {
  const all = placesAround(target, label, PX.gap).map((place) => towardsMiddle(place, target));
  const untied = all.filter((place) => tieIsFree(place, target, label));
  const around = untied.length > 0 ? untied : all;
  const { offsetWidth, offsetHeight } = target;
  const hasRoom = offsetHeight >= PX.roomInside && offsetWidth >= label.offsetWidth;
  return hasRoom ? [...around, placeOn(target, label)] : around;
}

/** Over or under a button in a corner the words go as near to the edge as they may, so that their arrow meets it. */
function towardsMiddle(place: Place, target: HTMLElement): Place {
  if (place.side === 'left' || place.side === 'right') return place;
  const { left, width } = target.getBoundingClientRect();
  const farthest = innerWidth - place.width - PX.fromEdge;
  return { ...place, left: clamp(left + (width - place.width) / 2, PX.fromEdge, farthest) };
}

/** Words that had to go farther up are tied to the target. */
function tieOf({ side, top, height }: Place, target: HTMLElement): number {
  const from = target.getBoundingClientRect().top - PX.gap;
  return side === 'above' ? Math.max(0, Math.round(from - top - height)) : 0;
}

function tieIsFree(place: Place, target: HTMLElement, label: HTMLElement): boolean {
  const length = tieOf(place, target);
  const { left, width } = target.getBoundingClientRect();
  const tie = { left: left + width / 2, top: place.top + place.height, width: 1, height: length + PX.gap };
  return length === 0 || hidesNothing(tie, label);
}

function placeOn(target: HTMLElement, label: HTMLElement): Place {
  const { left, top, width, height } = target.getBoundingClientRect();
  return {
    side: 'inside',
    left: left + (width - label.offsetWidth) / 2,
    top: top + PX.inside * height - label.offsetHeight,
    width: label.offsetWidth,
    height: label.offsetHeight,
  };
}

function isInSight(element: HTMLElement): boolean {
  const { left, top, right, bottom } = element.getBoundingClientRect();
  return left >= 0 && top >= 0 && right <= innerWidth && bottom <= innerHeight;
}
