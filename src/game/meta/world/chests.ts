// What a region's chest holds.
import type { Random } from '../../core/chance';
import { grant, oneRoadOn } from '../../rules/economy';
import { bumpStat } from '../progression/stats';
import type { SaveRecord } from '../save-record';

interface OpenedChest {
  ok: true;
  holds: 'coins' | 'dna' | 'xp' | 'gems';
  amount: number;
  levelsGained: number;
}

/** The first row whose `below` the draw stays under; it pays `least` and up to `steps` - 1 times `step` more. */
const CONTENTS = [
  { below: 0.5, holds: 'coins', least: 60, steps: 120, step: 1 },
  { below: 0.74, holds: 'dna', least: 8, steps: 12, step: 1 },
  { below: 0.92, holds: 'xp', least: 40, steps: 40, step: 1 },
  { below: 1, holds: 'gems', least: 12, steps: 2, step: 12 },
] as const;

/** A walk counts as explored with its first chest. */
export function openChest(save: SaveRecord, chance: Random, isFirstOfWalk: boolean): OpenedChest {
  const draw = chance();
  const row = CONTENTS.find(({ below }) => draw < below) ?? CONTENTS[0];
  const amount = row.least + row.step * Math.floor(chance() * row.steps);
  const holds = row.holds === 'xp' && oneRoadOn() ? 'coins' : row.holds;
  const levelsGained = grant(save, { [holds]: amount });
  if (isFirstOfWalk) bumpStat(save, 'explores');
  return { ok: true, holds, amount, levelsGained };
}
