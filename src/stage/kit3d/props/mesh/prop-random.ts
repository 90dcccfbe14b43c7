// The stream of chance that a procedural mesh is shaped with.

import { between, pickOne } from '../../../../game/core/chance';
import { TAU } from '../../../../game/core/numbers';
import { withFields } from '../../../../game/core/records';
import { randomStream } from '../../../../game/core/rng';

/** Calling it gives a number in [0, 1). Every method takes exactly one such number. */
export interface PropRandom {
  (): number;
  r(low: number, high: number): number;
  /** A whole number, both ends included. */
  i(low: number, high: number): number;
  pick<Item>(list: readonly Item[]): Item;
  sign(): number;
  angle(): number;
  /** Between minus and plus `reach`. */
  off(reach: number): number;
}

export function seededRng(seed: number): PropRandom {
  const next = randomStream(seed);
  return withFields(() => next(), {
    r: (low: number, high: number) => between(next, low, high),
    i: (low: number, high: number) => Math.floor(between(next, low, high + 1)),
    pick: <Item>(list: readonly Item[]) => pickOne(next, list),
    sign: () => (next() < 0.5 ? -1 : 1),
    angle: () => next() * TAU,
    off: (reach: number) => between(next, -reach, reach),
  });
}
