// What the coach of the first match says: move, then aim, and use the super when it is charged.
import type { HeroSignature } from '../../wire/match-page';

export type Hint = 'move' | 'aim' | 'super';
export type Deed = 'fire' | 'super';

interface CoachState {
  /** The fighter as it was first seen in the fight. */
  first?: HeroSignature & { at: number };
  moved: boolean;
  fired: boolean;
  supered: boolean;
  superAt?: number;
}

const MOVE_DIST = 50;
const SHOW_DELAY = 1200;
const SUPER_SHOW_MAX = 9000;

export function createState(): CoachState {
  return { moved: false, fired: false, supered: false };
}

/** `events` are the deeds that were done for the first time. */
export function update(
  state: CoachState,
  hero: HeroSignature | null,
  now: number,
): { show: Hint | null; events: Deed[] } {
  if (!hero?.up || !hero.alive) return { show: null, events: [] };
  state.first ??= { ...hero, at: now };
  const { first } = state;
  const events: Deed[] = [];
  if (!state.fired && hero.fires > first.fires) events.push('fire');
  if (!state.supered && hero.supers > first.supers) events.push('super');
  state.moved ||= Math.hypot(hero.x - first.x, hero.y - first.y) >= MOVE_DIST;
  state.fired ||= events.includes('fire');
  state.supered ||= events.includes('super');
  return { show: now - first.at < SHOW_DELAY ? null : hintFor(state, hero, now), events };
}

function hintFor(state: CoachState, hero: HeroSignature, now: number): Hint | null {
  if (hero.ready && !state.supered) {
    state.superAt ??= now;
    if (now - state.superAt <= SUPER_SHOW_MAX) return 'super';
  }
  if (state.fired) return null;
  return state.moved ? 'aim' : 'move';
}
