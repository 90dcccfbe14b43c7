// What a fighter view reads of the simulation's fighter, and whose side that fighter is on.
import type { Fighter } from '../../../game/sim';

export type FighterSide = 'me' | 'ally' | 'foe';

type Identity = 'sp' | 'stage' | 'type' | 'target';
type Movement = 'r' | 'vx' | 'vy' | 'aim' | 'dashT' | 'flyT';
type Condition = 'alive' | 'hp' | 'max' | 'hidden' | 'revealBushT' | 'frozenT' | 'dizzyT';

export type DrawnFighter = Readonly<
  Pick<Fighter, Identity | Movement | Condition> & Partial<Pick<Fighter, 'mods'>>
>;

/** The radius without mutations and forms, which a match may begin with. */
export function usualRadius({ r, mods }: DrawnFighter): number {
  return mods?.base.r ?? r;
}
