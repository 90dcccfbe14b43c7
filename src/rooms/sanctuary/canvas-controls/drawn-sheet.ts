import type { Facility } from '../../../game/meta/save/parts/sanctuary';
import type { Board } from './board';

/** What each part of a facility's sheet is drawn from. */
export interface DrawnSheet {
  board: Board;
  facility: Facility;
  now: number;
  close(): void;
}
