// Flowers on the green steps of a mesa, in beds so small that each lies on one of them.
import type { Round, Spot } from '../../../game/meta/world/field';
import type { Pen } from '../../fx2d/canvas';
import type { MarkedLand } from './explore-cliff';
import { plantBeds } from './explore-meadow';

/** In shares of a meadow's bed. */
const SIZE = 0.55;
/** Where plants must grow on one level beneath it: in its middle, at its ends, and behind and before it. */
const BENEATH = [
  [0, 0],
  [-34, 0],
  [34, 0],
  [-24, -34],
  [24, -34],
  [-24, 18],
  [24, 18],
];
const CLEAR = { chest: 50, start: 62 };

export function plantCushions(
  pen: Pen,
  land: MarkedLand,
  greenLevelAt: (spot: Spot) => number | undefined,
  chance: () => number,
): void {
  const taken: Round[] = [
    ...land.obstacles,
    ...land.chests.map(({ x, y }) => ({ x, y, r: CLEAR.chest })),
    { x: land.W / 2, y: land.H / 2, r: CLEAR.start },
  ];
  const isOpen = (bed: Spot) => {
    const levels = BENEATH.map(([aside, down]) => greenLevelAt({ x: bed.x + aside, y: bed.y + down }));
    return levels[0] !== undefined && levels.every((level) => level === levels[0]);
  };
  plantBeds(pen, land, taken, isOpen, chance, SIZE);
}
