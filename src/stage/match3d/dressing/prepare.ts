// What must be loaded before an arena is built. It runs while the arena's pictures are on their way.
import { own } from '../../../game/core/own';
import { report } from '../../../game/core/report';
import type { QualityTier } from '../../kit3d/quality/tiers';
import { formationStyleOf, usesPaintedGround } from '../scene/looks';
import { kitLodGeometry } from './kits/heap';
import { kitFor, kitSeed, loadKitModule } from './kits/library';
import { kitWanted } from './switches';

/** Never fails: the arena does without whatever is missing. */
export async function prepareDressing(mapId: string, tier: QualityTier): Promise<void> {
  await Promise.all([preloadMapKit(mapId, tier)]).catch((error) => report('dressing.prepare', error));
}

async function preloadMapKit(mapId: string, tier: QualityTier): Promise<void> {
  const style = own(formationStyleOf, mapId);
  if (!style || !kitWanted(mapId) || !usesPaintedGround(mapId)) return;
  await loadKitModule(style);
  // The loading screen gets to draw before the pieces are baked.
  await new Promise((resolve) => setTimeout(resolve));
  for (const piece of kitFor(style, kitSeed(mapId))?.pieces ?? []) kitLodGeometry(piece, tier);
}
