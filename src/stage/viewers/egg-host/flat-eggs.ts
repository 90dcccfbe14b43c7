// The flat eggs under the 3D ones: what is known of each, and whether it is to be seen.
import { TIMING } from '../host/viewer-host';
import type { EggViewEgg } from '../protocol/eggs';
import type { EggElement } from './measure';

type EggState = Pick<EggViewEgg, 'id' | 'frac' | 'kick' | 'burst'>;

/** Their styles are the screens': see base/ui/art/eggs.css. */
const MARKS = { live: 'data-egg-live', awaited: 'data-egg-awaited' };

const states = new WeakMap<Element, EggState>();
const firstSeen = new WeakMap<Element, number>();
const marked = { live: new Set<Element>(), awaited: new Set<Element>() };
let lastId = 0;

/** It lasts as long as its element, across frames. */
export function stateOf(element: Element): EggState {
  const state = states.get(element) ?? { id: ++lastId, frac: 0, kick: 0, burst: 0 };
  states.set(element, state);
  return state;
}

export function isLive(element: Element): boolean {
  return marked.live.has(element);
}

/** Hides these, and shows all others again. */
export function markLive(elements: readonly EggElement[]): void {
  mark('live', elements);
}

/** Painted art waits a moment out of sight, so that the egg does not change its look before the player's eyes. */
export function markAwaited(elements: readonly EggElement[], now: number): void {
  for (const element of elements) if (!firstSeen.has(element)) firstSeen.set(element, now);
  const isYoung = (element: Element) => now - (firstSeen.get(element) ?? now) < TIMING.egg.hold;
  mark(
    'awaited',
    elements.filter((element) => isYoung(element) && !element.hasAttribute('data-egg-still')),
  );
}

export function restoreFlatEggs(): void {
  mark('live', []);
  mark('awaited', []);
}

function mark(kind: keyof typeof MARKS, elements: readonly Element[]): void {
  for (const element of new Set([...marked[kind], ...elements]))
    element.toggleAttribute(MARKS[kind], elements.includes(element));
  marked[kind] = new Set(elements);
}
