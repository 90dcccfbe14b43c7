// The heap of pumpkins: each rests on the two below it.
import { html, type Markup } from '../../../base/ui/html';
import { pumpkinHTML } from './pumpkins';

/** The looks of the pumpkins from the lowest row up: none lies beside its like. */
const LOOKS = [0, 1, 2, 3, 2, 0, 1, 1, 3, 0];

/** How many lie in each row, the lowest first. */
function heapRows(count: number): number[] {
  let widest = 0;
  while ((widest * (widest + 1)) / 2 < count) widest++;
  const rows: number[] = [];
  for (let left = count, room = widest; left > 0; left -= room--) rows.push(Math.min(left, room));
  return rows;
}

export function heapHTML(count: number): Markup {
  const rows = heapRows(count);
  const pumpkins = rows.flatMap((length, row) =>
    Array.from({ length }, (_, column) => ({ row, x: column + row / 2 - rows[0] / 2 })),
  );
  return html`<div class="hh-heap" style="--rows:${rows.length}">${pumpkins.map(
    ({ row, x }, index) =>
      html`<span style="--n:${index};--row:${row};--x:${x}">${pumpkinHTML(46, LOOKS[index])}</span>`,
  )}</div>`;
}
