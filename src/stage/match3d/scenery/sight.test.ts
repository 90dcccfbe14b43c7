/*
 * Checks the segment test against a brute-force walk through random lines, and the ball test
 * against hand-placed centres.
 */
import { Vector3 } from 'three';
import { expect, it } from 'vitest';
import { randomStream } from '../../../game/core/rng';
import { pointInPoly } from '../../kit3d/geometry';
import { ballHides, makeOccluder, segmentHitsOccluder } from './sight';

/**
 * Concave, so one line can enter and leave it more than once, through both arms and the gap
 * between.
 */
const HORSESHOE = [
  [20, 20],
  [80, 20],
  [80, 80],
  [60, 80],
  [60, 40],
  [40, 40],
  [40, 80],
  [20, 80],
].map(([x, y]) => ({ x, y }));

it('agrees with walking along the segment in tiny steps', () => {
  const occluder = makeOccluder(HORSESHOE, 30, 60);
  const rng = randomStream(4);
  const anywhere = () => new Vector3(rng(), rng(), rng()).multiplyScalar(100);
  const outcomes = new Set<boolean>();
  for (let round = 0; round < 300; round++) {
    const from = anywhere();
    const along = anywhere().sub(from);
    // Every fifth line is level, so its height is the same at each crossing.
    if (round % 5 === 0) along.y = 0;
    let walked = false;
    for (let s = 0; s <= 0.9 && !walked; s += 0.0002) {
      const height = from.y + along.y * s;
      walked =
        height >= 30 && height <= 60 && pointInPoly(from.x + along.x * s, from.z + along.z * s, HORSESHOE);
    }
    expect(segmentHitsOccluder(occluder, from, along, 0.9), `round ${round}`).toBe(walked);
    outcomes.add(walked);
  }
  // Both answers must have come up, or agreement would prove little.
  expect(outcomes.size).toBe(2);
});

// At 99 of 100 the centre lies past the 0.985 limit; at -5 its share is negative.
it.each([
  ['between', [50, 5, 0], true],
  ['off the line', [50, 11, 0], false],
  ['at the target', [99, 0, 0], false],
  ['behind the camera', [-5, 0, 0], false],
])('a ball %s', (_where, centre, hides) => {
  expect(ballHides(new Vector3(), new Vector3(100, 0, 0), new Vector3(...centre), 10)).toBe(hides);
});
