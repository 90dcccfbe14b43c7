// @vitest-environment happy-dom
import { expect, it } from 'vitest';
import { createDuel } from '../../../../game/sim';
import { simOptionsFromRequest } from '../../../../game/wire/match-request';
import { sampleRequest } from '../../testing/sample-matches';
import { badgesOf, statusRing } from './status-marks';

it('marks the sight into bushes only near a bush, and lets a more urgent ring take its place', () => {
  const state = createDuel(simOptionsFromRequest(sampleRequest('showdown')));
  const [bush] = state.arena.bushes;
  state.arena.bushes = [bush];
  const hero = Object.assign(state.fighters[0], { revealBushT: 2, x: bush.x + bush.r + 300, y: bush.y });
  const seesBushes = () => badgesOf(hero, state, 'own').some(({ name }) => name === 'reveal');
  expect([seesBushes(), statusRing(hero, state)]).toEqual([false, undefined]);

  hero.x = bush.x + bush.r + 20;
  const sightRing = statusRing(hero, state);
  expect([seesBushes(), sightRing]).toEqual([true, expect.anything()]);
  hero.hp = 1;
  expect(statusRing(hero, state)).not.toBe(sightRing);
});
