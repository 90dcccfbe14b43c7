// Moving a fighter at once, never into a wall: blink, swap and line dash.
import { directDamage } from '../../combat/damage';
import { nearestFoe, opponentsWithin } from '../../combat/foes';
import { setStatus } from '../../combat/statuses';
import { STUCK_DEPTH } from '../../constants';
import { showLine } from '../../effects/attack-fx';
import { type Body, freeIfStuck, passesThrough, placeAt } from '../../nav/clear-spot';
import type { DuelState, Fighter, Point, Statuses } from '../../types';
import { keepInArena } from '../../world/bounds';
import { obstaclePenetration, pushOut } from '../../world/collision';
import { distance, moveTowards } from '../../world/geometry';
import { ahead, spotOf } from '../aiming';

const LANDING_INVULN = 0.25;
const SWAP_RANGE = 420;
const DASH_SAMPLES = 10;

/** The place nearest to the wish where the body fits. */
export function safeSpot(
  state: DuelState,
  { r, type }: Pick<Body, 'r' | 'type'>,
  wish: Point,
  passThrough = false,
): Point {
  // The helpers below shift this copy in place, so neither the wish nor the real body moves until
  // a caller uses the returned spot.
  const body = { x: wish.x, y: wish.y, r, type };
  keepInArena(state, body, r);
  if (!passThrough) {
    pushOut(state, body, r, type);
    // Being pushed out of an obstacle can carry the body over the border, so it is clamped again
    // before the last check for being stuck.
    keepInArena(state, body, r);
    freeIfStuck(state, body);
  }
  return spotOf(body);
}

export function landingSpot(state: DuelState, fighter: Fighter, wish: Point): Point {
  return safeSpot(state, fighter, wish, passesThrough(fighter));
}

/**
 * Leaves `kvx` and `kvy` as they are. The link steps call this directly; a jump goes through
 * `jumpTo`, which also zeroes both.
 */
export function moveSafe(state: DuelState, fighter: Fighter, wish: Point): void {
  placeAt(fighter, landingSpot(state, fighter, wish));
}

/** A jump leaves every push behind. */
export function jumpTo(state: DuelState, fighter: Fighter, wish: Point): void {
  moveSafe(state, fighter, wish);
  fighter.kvx = 0;
  fighter.kvy = 0;
}

export function blinkTo(
  state: DuelState,
  fighter: Fighter,
  target: Point,
  options: { range?: number; invuln?: number } = {},
): void {
  const { range = Number.POSITIVE_INFINITY, invuln = LANDING_INVULN } = options;
  const from = spotOf(fighter);
  const wish = spotOf(target);
  const gap = distance(from, wish);
  // Draws the wish back towards the start. With a gap of 500 and a range of 360 it moves back 140
  // and ends 360 away; the default infinite range never shortens anything.
  if (gap > range) moveTowards(wish, from, gap, gap - range);
  jumpTo(state, fighter, wish);
  setStatus(fighter, { invincibleT: invuln });
  showLine(state, 'blink', from, fighter, { idx: fighter.idx });
}

/** Trades places with the nearest foe in range, and returns it. */
export function swap(
  state: DuelState,
  fighter: Fighter,
  options: { range?: number; status?: Statuses } = {},
): Fighter | null {
  const foe = nearestFoe(state, fighter, fighter, options.range ?? SWAP_RANGE);
  if (!foe) return null;
  // Both spots are copied before anyone moves, because the first jump overwrites the fighter's
  // position and the foe still has to land there.
  const here = spotOf(fighter);
  const there = spotOf(foe);
  jumpTo(state, fighter, there);
  jumpTo(state, foe, here);
  setStatus(fighter, { invincibleT: LANDING_INVULN });
  setStatus(foe, options.status);
  showLine(state, 'swap', here, there, { idx: fighter.idx });
  return foe;
}

/** Rushes along the aim up to the first obstacle, striking each foe on the way once. Returns where it started. */
export function lineDash(
  state: DuelState,
  fighter: Fighter,
  reach: number,
  strike?: { dmg: number; hitR: number; status?: Statuses },
): Point {
  const start = spotOf(fighter);
  const struck = new Set<Fighter>();
  let lastFree = start;
  for (let sample = 1; sample <= DASH_SAMPLES; sample++) {
    // The fighter stays at the start during the whole loop, so each sample is measured from there.
    // A reach of 300 tests points 30 apart.
    const point = ahead(fighter, (reach * sample) / DASH_SAMPLES);
    if (strike) {
      // Foes are struck before the obstacle check, so one within `hitR` of the blocked sample is
      // still hit. Neighbouring samples can overlap, hence the set.
      for (const foe of opponentsWithin(state, fighter, point, strike.hitR)) {
        if (!struck.has(foe)) directDamage(state, fighter, foe, strike.dmg, strike.status);
        struck.add(foe);
      }
    }
    if (stopsDash(state, fighter, point)) break;
    lastFree = point;
  }
  // If the very first sample is blocked, `lastFree` is still the start and the dash goes nowhere.
  jumpTo(state, fighter, lastFree);
  showLine(state, 'blink', start, fighter, { idx: fighter.idx });
  return start;
}

function stopsDash(state: DuelState, fighter: Fighter, { x, y }: Point): boolean {
  const { r, type } = fighter;
  // The border stops everyone, even a fighter that passes through obstacles; only the next check
  // spares such a fighter.
  if (x < r || y < r || x > state.W - r || y > state.H - r) return true;
  return !passesThrough(fighter) && obstaclePenetration(state, x, y, r, type) > STUCK_DEPTH;
}
