/*
 * Checks that an uneven ring, once led around a chest, keeps clear of it and leaves it on the side
 * where it was. The distances place the chest from well within the ring to just beyond it, at 24
 * angles each, so the bow goes outwards in some cases and inwards in others.
 */
import { expect, it } from 'vitest';
import { lerp, TAU, times } from '../../../game/core/numbers';
import { distance, type Spot } from '../../../game/meta/world/field';
import { isInside, ledAround } from './explore-outline';

const MIDDLE = { x: 750, y: 750 };
const EDGE = times(46, (corner) => {
  const [angle, away] = [(corner / 46) * TAU, 480 + 40 * Math.sin(3 * corner)];
  return { x: MIDDLE.x + away * Math.cos(angle), y: MIDDLE.y + away * Math.sin(angle) };
});

function gapBetween(outline: readonly Spot[], spot: Spot): number {
  const alongEdge = outline.flatMap((from, corner) => {
    const to = outline[(corner + 1) % outline.length];
    return times(20, (step) => ({ x: lerp(from.x, to.x, step / 20), y: lerp(from.y, to.y, step / 20) }));
  });
  return Math.min(...alongEdge.map((place) => distance(place, spot)));
}

it.each([300, 430, 470, 490, 520, 560])('an edge keeps off a chest that lies %d from its middle', (away) => {
  for (const angle of times(24, (step) => (step / 24) * TAU + 0.05)) {
    const chest = { x: MIDDLE.x + away * Math.cos(angle), y: MIDDLE.y + away * Math.sin(angle), r: 80 };
    const bent = ledAround(EDGE, MIDDLE, chest);
    // Straight pieces between bent corners cut into the circle a little, so 52 of the 80 units are
    // enough.
    expect(gapBetween(bent, chest)).toBeGreaterThan(0.65 * chest.r);
    expect(isInside(bent, chest)).toBe(isInside(EDGE, chest));
  }
});
