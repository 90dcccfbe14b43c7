// The match application's map chooser, and the rules that a map brings with it.
import { assetUrl } from '../../../base/platform/assets';
import { cachedImage } from '../../../base/ui/art/image-cache';
import { MVLoadVeil } from '../../../base/ui/load-veil';
import { compile } from '../../../game/arenas';
import { funFlags } from '../../../game/core/flags';
import { duelMap } from '../duel-map';

export const maps = duelMap.install({ mapFeatureRules, terrImg: (path) => cachedImage(assetUrl(path)) });

export function mapFeatureRules(mapId: string | null): { mapFeatures: true } | undefined {
  return mapId && funFlags.on('mapFeatures') && compile(mapId)?.features ? { mapFeatures: true } : undefined;
}

/** The address of the picture behind the intro cards. */
export function backdropOf(mapId: string | null | undefined): string | undefined {
  if (!mapId) return undefined;
  const names = [mapId, mapId.replace(/-clash$/, '')];
  const [loadingArt] = names.flatMap((name) => MVLoadVeil.art(name, undefined, maps.winterMapsOn()));
  const path = loadingArt ?? maps.bakedBgPath(mapId);
  return path && assetUrl(path);
}
