// Pictures of amounts that look like what they are worth: one gem, a pair, a pile, a chest.
import type { Markup } from '../../../base/ui/html';
import { iconImageHTML } from '../../../base/ui/markup';
import { type Amount, amountIconHTML } from './effects';

type Heap = readonly [from: number, picture: string];

/** The richest first. Less than the last of them is shown by the currency's own icon. */
const HEAPS: Partial<Record<Amount['kind'], readonly Heap[]>> = {
  gems: [
    [100, 'gems-chest'],
    [80, 'gems-pile'],
    [70, 'gems-trio'],
    [50, 'gems-pair'],
  ],
  coins: [[500, 'coins-pile']],
};

export function heapHTML({ kind, amount }: Amount, size: number): Markup {
  const heap = HEAPS[kind]?.find(([from]) => amount >= from);
  return heap ? iconImageHTML(`heaps/${heap[1]}`, size) : amountIconHTML(kind, size);
}
