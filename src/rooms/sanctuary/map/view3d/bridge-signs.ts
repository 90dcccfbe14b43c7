// Where the 3D view hangs the lock on a broken bridge, so that the tap on it is understood.
import { lerp } from '../../../../game/core/numbers';
import {
  BUY_IDS,
  coastAlong,
  type ElementIsland,
  islandCenter,
  isOwned,
} from '../../../../game/meta/sanctuary/islands';
import { distance, type Point } from '../../../../game/meta/sanctuary/shapes';
import type { SanctuaryMap } from '../../../../game/meta/save/parts/sanctuary';
import { splitStretch } from '../../../../stage/viewers/protocol/sanctuary-height';
import {
  bendInOverview,
  bridgeBadgeShare,
  bridgeBadgeUp,
  overviewShare,
  SAG_IN_OVERVIEW,
} from '../../../../stage/viewers/protocol/sanctuary-overview';
import { type Camera, screenUnit } from '../camera';
import { toScreen } from '../state';
import { standOf, stoodAt } from './stands';

const REACH_PX = 44;
const SAG = { share: 0.08, most: 110 };
/** How much of a step down the map shows from the view's usual camera. Seen from higher up, heights show less. */
const FORESHORTENED_GROUND = 0.643;

export function bridgeSignAt(camera: Camera, map: SanctuaryMap, point: Point): ElementIsland | undefined {
  return BUY_IDS.find(
    (id) => !isOwned(map, id) && distance(signOf(camera, id), point) <= REACH_PX * screenUnit(camera),
  );
}

function signOf(camera: Camera, id: ElementIsland): Point {
  const { scale, width, height } = camera;
  const overview = overviewShare(scale, width, height);
  const at = bridgeBadgeShare(overview);
  const [from, to] = bridgeEnds(camera, id);
  const length = distance(from, to);
  const way = { x: to.x - from.x, y: to.y - from.y };
  const hangs = Math.sin(at * Math.PI) ** 1.5;
  const sag = hangs * (Math.min(SAG.most, SAG.share * length) + overview * SAG_IN_OVERVIEW * length);
  const bend = hangs * overview * bendInOverview(way);
  const { lift, taller } = splitStretch(camera.stretch);
  const upright = taller * Math.sqrt(1 - (FORESHORTENED_GROUND * lift) ** 2);
  const { x, y } = toScreen(camera, { x: lerp(from.x, to.x, at), y: lerp(from.y, to.y, at) });
  return { x: x + bend * scale, y: y - (bridgeBadgeUp(overview) - sag) * upright * scale };
}

/** On the two coasts, where the overview shows them. */
function bridgeEnds(camera: Camera, id: ElementIsland): [Point, Point] {
  const [home, other] = [standOf(camera, 'earth'), standOf(camera, id)];
  const [from, to] = [stoodAt(home, islandCenter('earth')), stoodAt(other, islandCenter(id))];
  const way = { x: to.x - from.x, y: to.y - from.y };
  return [stoodAt(home, coastAlong('earth', way)), stoodAt(other, coastAlong(id, { x: -way.x, y: -way.y }))];
}
