// A stick says how far an attack goes as a share of its deflection. A mouse points at a place: this is the share
// with which a lobbed or placed attack lands there, as far as its range allows.
import { clamp01 } from '../../../../game/core/numbers';
import type { Fighter } from '../../../../game/sim';
import { guidedAttack, sketchGuide } from './guide-prims';

interface Span {
  nearest: number;
  farthest: number;
}

/** Only bouncing shots ask for the arena, and they are not placed. */
const ANY_AIM = { aim: 0, aimDist: 1, manual: true, clock: 0, arena: { W: 1, H: 1 } };

let known: (Span & Pick<Fighter, 'sp' | 'r' | 'range'>) | undefined;

export function reachShare(hero: Fighter, distance: number): number {
  const { sp, r, range } = hero;
  if (known?.sp !== sp || known.r !== r || known.range !== range) known = { sp, r, range, ...spanOf(hero) };
  return clamp01((distance - known.nearest) / Math.max(1, known.farthest - known.nearest));
}

function spanOf(hero: Fighter): Span {
  const { shape, aim } = guidedAttack(hero);
  const attack = { ...aim, range: hero.range, projSpeed: hero.projSpeed };
  const { span } = sketchGuide(aim.shape ?? shape, { ...ANY_AIM, attack, hero });
  return span ?? { nearest: 0, farthest: hero.range };
}
