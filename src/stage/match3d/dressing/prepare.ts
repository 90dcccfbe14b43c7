// What must be loaded before an arena is built. It runs while the arena's pictures are on their way.
import type { LookId } from '../../../game/arenas/ids';
import { own } from '../../../game/core/own';
import { report } from '../../../game/core/report';
import { arenaCover, loadProp3 } from '../../kit3d/props/catalog';
import type { QualityTier } from '../../kit3d/quality/tiers';
import { props3dOn } from '../../kit3d/switches';
import { formationStyleOf, usesPaintedGround } from '../looks';
import { kitLodGeometry } from './kits/heap';
import { kitFor, kitSeed, loadKitModule } from './kits/library';
import { loadUpgrades } from './props/upgrades';
import { kitWanted } from './switches';

/** Never fails: the arena does without whatever is missing. */
export async function prepareDressing(mapId: LookId, tier: QualityTier): Promise<void> {
  preloadCovers(mapId, tier);
  await Promise.all([preloadMapKit(mapId, tier), loadUpgrades()]).catch((error) =>
    report('dressing.prepare', error),
  );
}

/** Not waited for: early enough to spare the player the swap from sprites to models, and harmless when late. */
function preloadCovers(mapId: LookId, tier: QualityTier): void {
  if (tier === 'low' || !props3dOn() || !usesPaintedGround(mapId)) return;
  for (const key of Object.values(arenaCover(mapId) ?? {})) void loadProp3(key);
}

async function preloadMapKit(mapId: LookId, tier: QualityTier): Promise<void> {
  const style = own(formationStyleOf, mapId);
  if (!style || !kitWanted(mapId) || !usesPaintedGround(mapId)) return;
  await loadKitModule(style);
  // The loading screen gets to draw before the pieces are baked.
  await new Promise((resolve) => setTimeout(resolve));
  for (const piece of kitFor(style, kitSeed(mapId))?.pieces ?? []) kitLodGeometry(piece, tier);
}
