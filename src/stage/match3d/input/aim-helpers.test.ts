/*
 * Checks whom a tap and an aimed lane choose among two fighters. Each case changes the second one,
 * and the foe at 300 is the answer when that one is ruled out.
 */
import { expect, it } from 'vitest';
import { createDuel, type Fighter } from '../../../game/sim';
import { simOptionsFromRequest } from '../../../game/wire/match-request';
import { sampleRequest } from '../testing/sample-matches';
import { autoAimAngle, pickAimTarget } from './aim-helpers';

/** The hero at the origin, a foe 300 to the right, and one more fighter as the case says. */
function scene(other: Partial<Fighter>) {
  // The case's own values are merged last, so they can replace the default place and radius.
  const fighters = createDuel(simOptionsFromRequest(sampleRequest('quickmatch'))).fighters.slice(0, 3);
  Object.assign(fighters[0], { x: 0, y: 0 });
  Object.assign(fighters[1], { x: 300, y: 0, hidden: false });
  Object.assign(fighters[2], { x: 0, y: 200, r: 20, hidden: false }, other);
  return { fighters, hero: fighters[0] };
}

// A hidden foe counts only closer than 160: at 200 it is passed over, at 150 it is chosen.
it.each<[Partial<Fighter>, number]>([
  [{}, Math.PI / 2],
  [{ hidden: true }, 0],
  [{ hidden: true, y: 150 }, Math.PI / 2],
  [{ invisibleT: 1 }, 0],
  [{ team: 0 }, 0],
])('with a nearer fighter %j a tap aims at %d', (other, aim) => {
  const { fighters, hero } = scene(other);
  expect(autoAimAngle(hero, fighters)).toBe(aim);
});

// The lane's half-width is 20 + 10 = 30, so 31 misses. Widening by 0.3 adds 30 at a distance of
// 100, which lets 55 in.
it.each<[Partial<Fighter>, number, number]>([
  [{ x: 100, y: 30 }, 0, 2],
  [{ x: 100, y: 31 }, 0, 1],
  [{ x: 100, y: 55 }, 0.3, 2],
  [{ x: -100, y: 0 }, 0, 1],
  [{ x: 100, y: 0, hidden: true }, 0, 1],
])('with a fighter %j a lane widening by %d locks onto slot %d', (other, widen, slot) => {
  const { fighters, hero } = scene(other);
  expect(pickAimTarget({ fighters }, hero, 0, 400, widen, () => true)?.idx).toBe(slot);
});
