// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { sfxPlay } from '../../../base/ui/feel';
import type { Pen } from '../../../stage/fx2d/canvas';
import { SnowField } from '../dressing/snow-field';
import { startGiftPop } from './gift-pop';
import { ParticleWorld } from './particles';
import { startSnowGlobe } from './snow-globe';
import { newTrail } from './trail';

// Replaces the sounds by a recorder, so that nothing plays and the globe's test can read which
// sounds were asked for.
vi.mock('../../../base/ui/feel', () => ({ sfxPlay: vi.fn() }));

/** Takes every stroke and keeps none. */
const pen: Pen = new Proxy(Object.create(null), { get: (kept, name) => kept[name] ?? (() => {}) });
/**
 * A particle without a look is a free place in the pool, so counting looks counts what is alive.
 */
const liveIn = ({ pool }: ParticleWorld) => pool.filter(({ look }) => look).length;

// The numbers are the sums of the groups in `gift-pop.ts`: 1 + 7 + 34 + 4 + 5 = 51, and 4 + 14 =
// 18 for a calm world. They must be changed together with those groups.
it.each([
  [false, 51],
  [true, 18],
])('a gift pop (calm: %s) throws %i things', (isCalm, count) => {
  const world = new ParticleWorld(isCalm, false);
  startGiftPop(world, 0, 0);
  expect(liveIn(world)).toBe(count);
});

it('a snow globe cracks once, shatters once and leaves nothing', () => {
  const world = new ParticleWorld(false, false);
  startSnowGlobe(world, 0, 0);
  for (let seconds = 0; seconds < 1.4; seconds += 0.01) world.draw(pen, 1, seconds);
  expect(vi.mocked(sfxPlay).mock.calls.map(([sound]) => sound)).toEqual(['forge_crack', 'shield_break']);
  expect(liveIn(world)).toBe(0);
});

// Radius and foot offset are the same in all rows, so only the type and the places decide. The
// last row has a single jump of 200, which must leave nothing.
it.each([
  ['ice', [0, 21], 4],
  ['ice', [0, 90, 91], 5],
  ['fire', [0, 25], 0],
  ['fire', [0, 25, 27], 1],
  ['ice', [0, 200], 0],
])('a trail of %s along %j drops %i', (type, places, count) => {
  const world = new ParticleWorld(false, false);
  const leaveTrail = newTrail(world);
  for (const x of places) leaveTrail({ x, y: 0, radius: 24, footOffset: 24, type });
  expect(liveIn(world)).toBe(count);
});

it('snow falls at most a tenth of a second between two drawings, and never upward', () => {
  const field = new SnowField(1);
  field.y[0] = 0;
  // The first drawing has no earlier one and moves nothing. The gap of 60 seconds is cut to 0.1,
  // which gives a fall of 0.00695 to 0.0115 depending on the flake's nearness. The step back in
  // time counts as 0, so the height stays.
  const heights = [100, 160, 50].map((seconds) => {
    field.draw(pen, 640, 360, seconds, 1);
    return field.y[0];
  });
  expect([heights[0], heights[1] > 0.006 && heights[1] < 0.012, heights[2]]).toEqual([0, true, heights[1]]);
});
