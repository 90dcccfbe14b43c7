// Writing the events that only show something. Their places are whole units, which keeps snapshots small.
import type { AttackFx, AttackFxKind, DuelState, Point } from '../types';

type Details = Omit<AttackFx, 'k' | 'x' | 'y'>;

export function showFx(state: DuelState, k: AttackFxKind, at: Point, details: Details): void {
  state.events.push({ type: 'atkfx', k, x: Math.round(at.x), y: Math.round(at.y), ...details });
}

/** Something that goes from one place to another: a chain, a blink. */
export function showLine(state: DuelState, k: AttackFxKind, from: Point, to: Point, details: Details): void {
  showFx(state, k, from, { x2: Math.round(to.x), y2: Math.round(to.y), ...details });
}
