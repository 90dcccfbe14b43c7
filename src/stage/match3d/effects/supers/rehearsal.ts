// Code is slow where it runs for the first time, and a super runs a lot of it in a single frame. So each super of a match
// is played once behind the loading screen, on effects that nobody sees.
import { Group } from 'three';
import type { Fighter } from '../../../../game/sim';
import type { QualityTier } from '../../../kit3d/quality/tiers';
import { VfxSystem } from '../vfx-system';

/** Long enough for the delayed steps of every super. */
const STEPS = { count: 12, seconds: 0.25 } as const;

export function rehearseSupers(fighters: readonly Fighter[], tier: QualityTier): void {
  const unseen = new VfxSystem(new Group(), tier);
  const species = new Map(fighters.map((fighter) => [fighter.sp, fighter]));
  for (const fighter of species.values())
    unseen.supers.cast({ idx: fighters.indexOf(fighter), x: fighter.x, y: fighter.y }, fighter);
  for (let step = 0; step < STEPS.count; step++) unseen.update(STEPS.seconds);
  unseen.dispose();
}
