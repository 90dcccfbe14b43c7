// Where the 3D view hangs the lock on a broken bridge, so that the tap on it is understood.
import { BUY_IDS, bridgeEnd, type ElementIsland, isOwned } from '../../../../game/meta/sanctuary/islands';
import { distance, type Point } from '../../../../game/meta/sanctuary/shapes';
import type { SanctuaryMap } from '../../../../game/meta/save/parts/sanctuary';
import { splitStretch } from '../../../../stage/viewers/protocol/sanctuary-height';
import { type Camera, screenUnit } from '../camera';
import { toScreen } from '../state';

const SIGN = { at: 0.68, height: 97, reachPx: 44 };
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
  const sag = Math.sin(SIGN.at * Math.PI) * Math.min(SAG.most, SAG.share * distance(from, to));
  const foot = { x: from.x + (to.x - from.x) * SIGN.at, y: from.y + (to.y - from.y) * SIGN.at };
  const { x, y } = toScreen(camera, foot);
  const { lift, taller } = splitStretch(camera.stretch);
  const upright = taller * Math.sqrt(1 - (FORESHORTENED_GROUND * lift) ** 2);
  return { x, y: y - (SIGN.height - sag) * upright * camera.scale };
}
