// Where the painting of an island lies. The map is also drawn where there is no page, so this asks for nothing of one.
import type { IslandId } from '../../../game/meta/sanctuary/islands';

/** As a path for `assetUrl`. */
export function islandPath(id: IslandId): string {
  return `assets/sanctuary/islands/island-${id}.webp`;
}
