// Which pictures show a map's bushes, and where each one stands.
import { clamp, TAU } from '../../../../game/core/numbers';
import { own } from '../../../../game/core/own';
import { randomStream } from '../../../../game/core/rng';
import type { Circle } from '../../../../game/sim';
import { pointAround } from '../../../kit3d/geometry';
import { DRESSING3D_MAPS, dressingDir, MAP_KIT_ALIAS, obstacleSpritePath } from '../looks';
import { positionHash } from '../props/fitting';
import type { ArenaSite } from '../site';
import type { SpriteItem } from '../sprites';

/**
 * Sorts a map's bushes into lists of sprites, one list for each picture. Where the map has covers,
 * its own or borrowed, each bush becomes one large picture; otherwise it becomes a clump of small
 * ones scattered by a seeded stream. Each item carries a copy of its bush and the bush's index, so
 * the sprites of one clump can be traced back to the same bush.
 */
export interface BushItem extends SpriteItem {
  bush: Circle;
  /** Index of the bush in the arena. */
  id: number;
}

export interface BushLayout {
  /** One large cover picture for each bush, rather than a clump of small ones. */
  covers: boolean;
  /** The covers are another map's. */
  borrowed: boolean;
  lists: { path: string; items: BushItem[] }[];
}

const CLUMP_SEED = 23;
const PAINTED_COVER_WIDTH = { least: 200, most: 245 };

export function bushLayout(site: ArenaSite): BushLayout {
  const { state, mapId, painted } = site;
  const ownCovers = state.arena.dressing?.cover ?? 0;
  // Another map's covers come into question only on painted ground, and only when the arena brings
  // none of its own.
  const alias = painted && ownCovers <= 0 ? own(MAP_KIT_ALIAS, mapId) : undefined;
  const count = ownCovers > 0 ? ownCovers : (alias?.cover ?? own(DRESSING3D_MAPS, mapId)?.cover ?? 0);
  if (count <= 0) return { covers: false, borrowed: false, lists: clumpLists(site) };

  const folder = dressingDir(alias?.kit ?? mapId);
  const lists = emptyLists(Array.from({ length: count }, (_, cover) => `${folder}cover_${cover}.webp`));
  state.arena.bushes.forEach((bush, id) => {
    // On painted ground r 60 would give 162 and is raised to 200, r 80 gives 216, and r 100 would
    // give 270 and is cut to 245.
    const width = painted
      ? clamp(2.7 * bush.r, PAINTED_COVER_WIDTH.least, PAINTED_COVER_WIDTH.most)
      : 2.7 * bush.r;
    lists[positionHash(bush) % count].items.push(coverItem(bush, id, width));
  });
  return { covers: true, borrowed: alias !== undefined, lists };
}

/** Its foot stands in front of the bush's centre, so that the picture rises over it. */
export function coverItem(bush: Circle, id: number, width: number): BushItem {
  return { x: bush.x, y: bush.y + 0.3 * width, w: width, bush: { ...bush }, id };
}

function clumpLists({ state, look, kind }: ArenaSite): BushLayout['lists'] {
  const lists = emptyLists(look.bushSprites.map(obstacleSpritePath));
  // One stream with a fixed seed serves all bushes in turn, so the same map gets the same clumps
  // each time. An extra draw, or a changed order of draws or bushes, shifts everything after it.
  const rng = randomStream(CLUMP_SEED);
  const crowded = kind === 'bushwar';
  state.arena.bushes.forEach(({ x, y, r }, id) => {
    // A bush of r 130 gets 4 sprites when crowded and 5 otherwise.
    const count = crowded ? clamp(Math.round(r / 30), 2, 4) : clamp(Math.round(r / 26), 3, 9);
    for (let sprite = 0; sprite < count; sprite++) {
      // The square root spreads the sprites evenly over the disc; a plain random distance would
      // crowd them at its centre.
      const offset = pointAround({ x: 0, y: 0 }, TAU * rng(), Math.sqrt(rng()) * 0.72 * r);
      // Needs at least one sprite in the look, or there is no list to push to.
      const list = lists[Math.floor(rng() * lists.length)];
      const width = r * (0.95 + 0.55 * rng()) * (crowded ? 0.78 : 1);
      list.items.push({ x: x + offset.x, y: y + 0.9 * offset.y, w: width, bush: { x, y, r }, id });
    }
  });
  return lists;
}

function emptyLists(paths: readonly string[]): BushLayout['lists'] {
  return paths.map((path) => ({ path, items: [] }));
}
