// Every attack mechanic by the name that attack profiles give it.
import type { MechanicId } from '../../../rules/attack-profiles';
import type { Mechanic } from '../attack';
import { BOLTS } from './bolts';
import { CIRCLING } from './circling';
import { FANS } from './fans';
import { LINGERING } from './lingering';
import { MELEE } from './melee';
import { PLACED } from './placed';

export const ATTACK_MECHANICS: Readonly<Record<MechanicId, Mechanic> & Record<string, Mechanic>> = {
  ...MELEE,
  ...BOLTS,
  ...FANS,
  ...CIRCLING,
  ...LINGERING,
  ...PLACED,
};
