// What a special does, put together from its operations: enough to draw it by.
import type { AbilityOp, AbilityTimers } from '../../../game/rules/abilities';

export interface Deed {
  /** What the user gains. */
  own: AbilityTimers;
  /** What befalls its foes. */
  foe: AbilityTimers;
  /** The widest reach of what acts near by; 0 without. */
  radius: number;
  damages: boolean;
  dashes: boolean;
  hitsAll: boolean;
}

export function summarise(operations: readonly AbilityOp[]): Deed {
  const deed: Deed = { own: {}, foe: {}, radius: 0, damages: false, dashes: false, hitsAll: false };
  for (const operation of operations) {
    const [kind] = operation;
    if (kind === 'S') deed.own = { ...deed.own, ...operation[1] };
    if (kind === 'A') deed.foe = { ...deed.foe, ...operation[1] };
    if (kind === 'N') deed.foe = { ...deed.foe, ...operation[2] };
    if (kind === 'D') deed.foe = { ...deed.foe, ...operation[3] };
    if (kind === 'N' || kind === 'D') deed.radius = Math.max(deed.radius, operation[1]);
    deed.damages ||= kind === 'D';
    deed.dashes ||= kind === 'DASH';
    deed.hitsAll ||= kind === 'A';
  }
  return deed;
}
