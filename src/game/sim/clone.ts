// Copies of a running match, for checkpoints and resuming.
import { setFields } from '../core/records';
import { blankFighter } from './fighters/blank';
import { blankShot } from './shots/blank';
import type { DuelState } from './types';

/** An independent copy that steps on exactly like the original. */
export function deepClone(state: DuelState): DuelState {
  const copy: DuelState = JSON.parse(JSON.stringify(state));
  // Parsed records of this size are slow ones; filling blanks gives them the shape of all the others.
  copy.fighters = copy.fighters.map((fighter) => setFields(blankFighter(), fighter));
  copy.projectiles = copy.projectiles.map((shot) => setFields(blankShot(), shot));
  return copy;
}
