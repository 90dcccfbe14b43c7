// Where the 3D view hangs the lock on a broken bridge, so that the tap on it is understood.
import { lerp } from '../../../../game/core/numbers';
import { BUY_IDS, bridgeEnd, type ElementIsland, isOwned } from '../../../../game/meta/sanctuary/islands';
import { distance, type Point } from '../../../../game/meta/sanctuary/shapes';
import type { SanctuaryMap } from '../../../../game/meta/save/parts/sanctuary';
import { splitStretch } from '../../../../stage/viewers/protocol/sanctuary-height';
import { bridgeBadgeShare, overviewShare } from '../../../../stage/viewers/protocol/sanctuary-overview';
import { type Camera, screenUnit } from '../camera';
import { islandToScreen } from './stands';

const SIGN = { height: 97, reachPx: 44 };
const SAG = { share: 0.08, most: 110 };
/** How much of a step down the map shows from the view's usual camera. Seen from higher up, heights show less. */
const FORESHORTENED_GROUND = 0.643;

export function bridgeSignAt(camera: Camera, map: SanctuaryMap, point: Point): ElementIsland | undefined {
  return BUY_IDS.find(
    (id) => !isOwned(map, id) && distance(signOf(camera, id), point) <= SIGN.reachPx * screenUnit(camera),
  );
}

function signOf(camera: Camera, id: ElementIsland): Point {
  const [from, to] = [bridgeEnd('earth', id), bridgeEnd(id, 'earth')];
  const way = { x: to.x - from.x, y: to.y - from.y };
  const { scale, width, height } = camera;
  const at = bridgeBadgeShare(way, overviewShare(scale, width, height), height >= width);
  const sag = Math.sin(at * Math.PI) * Math.min(SAG.most, SAG.share * distance(from, to));
  const foot = { x: lerp(from.x, to.x, at), y: lerp(from.y, to.y, at) };
  const [near, far] = [islandToScreen(camera, 'earth', foot), islandToScreen(camera, id, foot)];
  const [x, y] = [lerp(near.x, far.x, at), lerp(near.y, far.y, at)];
  const { lift, taller } = splitStretch(camera.stretch);
  const upright = taller * Math.sqrt(1 - (FORESHORTENED_GROUND * lift) ** 2);
  return { x, y: y - (SIGN.height - sag) * upright * scale };
}
