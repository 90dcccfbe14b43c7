// Where bridges reach a coast: they run on the lines between the islands' middles. Water and boulders keep clear.
import { isOwnKey } from '../../../../game/core/own';
import { ISLAND_IDS, ISLANDS, type IslandId, islandCenter } from '../../../../game/meta/sanctuary/islands';
import { DEPTH_SCALE, type RingPoint } from '../shared';

/** Whether a place on the coast of an island is so far from every possible bridge. */
export function bridgeFree(id: string, room: number): (place: RingPoint) => boolean {
  if (!isOwnKey(ISLANDS, id)) return () => true;
  const middle = worldCenter(id);
  const ways = ISLAND_IDS.filter((other) => other !== id).map((other) => {
    const to = worldCenter(other);
    const length = Math.hypot(to.x - middle.x, to.z - middle.z);
    return { x: (to.x - middle.x) / length, z: (to.z - middle.z) / length };
  });
  return (place) => {
    const [x, z] = [place.x - middle.x, place.z - middle.z];
    return ways.every((way) => x * way.x + z * way.z < 0 || Math.abs(x * way.z - z * way.x) > room);
  };
}

function worldCenter(id: IslandId): RingPoint {
  const { x, y } = islandCenter(id);
  return { x, z: y * DEPTH_SCALE };
}
