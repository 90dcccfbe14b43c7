// @vitest-environment happy-dom
import { existsSync } from 'node:fs';
import { expect, it } from 'vitest';
import { keysOf } from '../../../../game/core/records';
import { TIMED_STATUSES } from '../../../../game/rules/data/statuses';
import { createDuel } from '../../../../game/sim';
import { simOptionsFromRequest } from '../../../../game/wire/match-request';
import { sampleRequest } from '../../testing/sample-matches';
import { badgesOf, statusRing } from './status-marks';

// The reveal mark reaches 60 beyond a bush's edge, so the hero stands first 300 and then 20
// outside it.
it('marks the sight into bushes only near a bush, and lets a more urgent ring take its place', () => {
  const state = createDuel(simOptionsFromRequest(sampleRequest('showdown')));
  const [bush] = state.arena.bushes;
  // One bush is left, so no other can be near the hero when it stands 300 away.
  state.arena.bushes = [bush];
  const hero = Object.assign(state.fighters[0], { revealBushT: 2, x: bush.x + bush.r + 300, y: bush.y });
  const seesBushes = () => badgesOf(hero, state, 'own').some(({ name }) => name === 'reveal');
  expect([seesBushes(), statusRing(hero, state)]).toEqual([false, undefined]);

  hero.x = bush.x + bush.r + 20;
  const sightRing = statusRing(hero, state);
  expect([seesBushes(), sightRing]).toEqual([true, expect.anything()]);
  // One point of health falls under the quarter that lights the red ring. That ring stands before
  // the blue one in the table, and `statusRing` returns the first match as the table's own object,
  // so `toBe` can tell them apart.
  hero.hp = 1;
  expect(statusRing(hero, state)).not.toBe(sightRing);
});

it('has a badge with its picture for every status but those that surround the whole body', () => {
  const state = createDuel(simOptionsFromRequest(sampleRequest('showdown')));
  const { x, y } = state.arena.bushes[0];
  // Inside a bush `revealBushT` can show its badge, and without invincibility no shield badge
  // takes the first place from the status under test.
  const fighter = { ...state.fighters[0], invincibleT: 0, x, y };
  const statuses = keysOf(TIMED_STATUSES);
  const badges = statuses.map((status) => badgesOf({ ...fighter, [status]: 1 }, state, 'own')[0]?.name);
  expect(statuses.filter((_, index) => !badges[index])).toEqual(['damageReductionT', 'invisibleT']);
  // The two statuses without a badge drop out here. The paths are relative, so the test has to run
  // from the project's root.
  const pictures = badges.flatMap((name) => (name ? `public/assets/vfx/fx/badge-${name}.webp` : []));
  expect(pictures.filter((path) => !existsSync(path))).toEqual([]);
});
