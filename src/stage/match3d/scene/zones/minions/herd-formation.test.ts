/*
 * Builds a herd of three runners fanned out around one starting point and checks where placeInHerd
 * draws them. One test holds the drawn bodies more than 70 apart while the way grows from 0 to
 * 490; the other expects the true positions back.
 */
import { expect, it } from 'vitest';
import type { Point } from '../../../../../game/sim';
import { placeInHerd } from './herd-formation';

const CASTER = { x: 500, y: 500 };

/** The three runners, so far from where they began. */
function herdAt(way: number) {
  return [-0.35, 0, 0.35].map((turn, id) => {
    const a = 1 + turn;
    return {
      id,
      o: 0,
      kind: 'herd' as const,
      a,
      x: CASTER.x + way * Math.cos(a),
      y: CASTER.y + way * Math.sin(a),
    };
  });
}

function drawn(herd: ReturnType<typeof herdAt>): Point[] {
  return herd.map((runner) => {
    const at = { x: 0, y: 0 };
    placeInHerd(runner, herd, at);
    return at;
  });
}

it('keeps the runners of a herd a body apart from the first moment on, with the middle one ahead', () => {
  for (let way = 0; way < 500; way += 10) {
    const [left, middle, right] = drawn(herdAt(way));
    const gaps = [left, right].map(({ x, y }) => Math.hypot(middle.x - x, middle.y - y));
    expect(Math.min(...gaps, Math.hypot(left.x - right.x, left.y - right.y))).toBeGreaterThan(70);
  }
});

it('draws them where they are once their ways have parted', () => {
  // At 420 along, neighbours 0.35 radians apart are about 146 from each other, just past the 140
  // at which the formation's share reaches zero.
  const herd = herdAt(420);
  expect(drawn(herd)).toEqual(herd.map(({ x, y }) => ({ x, y })));
});
