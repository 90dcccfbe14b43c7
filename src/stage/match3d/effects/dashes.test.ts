// @vitest-environment happy-dom
import { Group } from 'three';
import { afterEach, expect, it } from 'vitest';
import { Dashes } from './dashes';
import { FRAME, stageMove } from './testing/effects-driver';
import { shownSprites } from './testing/shown';
import { VfxSystem } from './vfx-system';

const SIZE = 100;
const FRAMES = 16;
const STEP = 10;

// The class sits on the document that the tests share, so left in place it would calm the dashes
// of later tests too.
afterEach(() => document.documentElement.classList.remove('mv-rm'));

/** Dashes along x from 0, and answers what shows at the end of the dash and a third of a second later. */
function dash() {
  const vfx = new VfxSystem(new Group());
  const dashes = new Dashes(vfx);
  const { hero } = stageMove('magmabull', 'attack', 0, 300);
  // The places are handed to `follow` by hand; the velocity only gives the heading, here 0, along
  // x.
  Object.assign(hero, { vx: STEP / FRAME, vy: 0 });
  let clock = 5;
  const play = (frames: number, from: number, step: number) => {
    for (let frame = 0; frame < frames; frame++) {
      clock += FRAME;
      dashes.follow(hero, from + frame * step, 0, SIZE, clock);
      vfx.update(FRAME);
    }
    return { streak: shownSprites(vfx.flatAdd), loose: vfx.norm.count };
  };
  hero.dashT = 1;
  const end = play(FRAMES, 0, STEP);
  hero.dashT = 0;
  // With `dashT` at 0 nothing renews `seenAt`, so the streak runs up to the resting fighter and
  // ends after `LINGERS`, 0.26 seconds.
  return { end, later: play(20, (FRAMES - 1) * STEP, 0) };
}

it('a streak joins the place where a dash began to the body, and is soon gone', () => {
  const { end, later } = dash();
  const way = (FRAMES - 1) * STEP;
  // The first stroke spans the whole way, so its middle is 75 of 150. The side lines are missing,
  // as they need 1.8 times the size, 180.
  expect(end.streak[0].x).toBeCloseTo(way / 2);
  expect(end.loose).toBeGreaterThan(0);
  expect(later.streak).toEqual([]);
});

it('with reduced motion only the streak tells of a dash', () => {
  document.documentElement.classList.add('mv-rm');
  const { end } = dash();
  expect([end.streak.length > 0, end.loose]).toEqual([true, 0]);
});
