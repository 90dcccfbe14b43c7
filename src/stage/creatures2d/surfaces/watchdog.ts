// Art that is still hidden and undecided after six seconds is shown as it was painted.

import type { SpeciesId } from '../../../game/rules/creatures';
import { note } from '../../gate/log';
import { drop } from '../stills/load';
import { decide, isUnderViewer } from '../stills/marks';

const PATIENCE_MS = 6000;

/** In the order of their due times. One timer runs as long as there is any. */
const watched = new Map<HTMLElement, { dueAt: number; species: SpeciesId }>();

export function watch(element: HTMLElement, species: SpeciesId): void {
  if (watched.size === 0) setTimeout(showOverdue, PATIENCE_MS);
  watched.delete(element);
  watched.set(element, { dueAt: performance.now() + PATIENCE_MS, species });
}

function showOverdue(): void {
  for (const [element, { dueAt, species }] of watched) {
    const wait = dueAt - performance.now();
    if (wait > 0) {
      setTimeout(showOverdue, Math.max(1, wait));
      return;
    }
    watched.delete(element);
    // The page's hiding rule ends by itself at about this time, so being visible by now proves nothing.
    if (!element.isConnected || element.dataset.s3d || isUnderViewer(element)) continue;
    if (element instanceof HTMLImageElement) drop(element);
    decide(element, '2d');
    note('stills', `watchdog ${species}`);
  }
}
