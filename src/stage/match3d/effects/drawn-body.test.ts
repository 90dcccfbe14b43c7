/*
 * Checks that a blow from almost straight up the screen is moved to the side it came from.
 */
import { expect, it } from 'vitest';
import { edgeOfBody } from './drawn-body';

it.each([-5, 5])(
  'a blow from up the screen is seen beside the head, not behind the health over it: %i',
  (aside) => {
    const edge = { x: 0, y: 0 };
    edgeOfBody({ x: 0, y: 0, r: 20, aim: 0 }, { x: aside, y: -60 }, 0, edge);
    // The heading is held at 0.3 above level: 1.6 * 20 * cos(0.3) is about 30.6, against 2.7
    // without that limit.
    expect(edge.x * Math.sign(aside)).toBeGreaterThan(20);
  },
);
