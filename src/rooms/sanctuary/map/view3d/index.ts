// The 3D view behind the map. It draws the world; the map keeps all input, and draws its labels where the view was
// last told to look, so that both always agree.

import { S } from '../../../../base/save';
import { setFields } from '../../../../game/core/records';
import { creatureOf } from '../../../../game/meta/collection/roster';
import { anyGoods } from '../../../../game/meta/sanctuary/records';
import { stageOf } from '../../../../game/rules/combat';
import { isSpeciesId } from '../../../../game/rules/creatures';
import { sanctuary3d } from '../../../../stage/viewers/host/sanctuary-host';
import type { SanctuaryWalker } from '../../../../stage/viewers/protocol/sanctuary';
import { overviewBlend, showWholeWorld, updatePanBounds } from '../camera';
import type { MapLayer } from '../layers';
import { type MapState, wakeMap } from '../state';
import { isWalking } from '../walkers';

/** The map knows a creature's middle, the view its feet. */
const FEET = 22;
const CARRIED_HEIGHT = 60;
/** In shares of the usual zoom: smaller creatures are only dots. */
export const WALKERS_FROM = 0.4;

export function attachView(map: MapState): void {
  sanctuary3d.attach({
    outer: map.outer,
    canvas: map.canvas,
    view: () => {
      const { width, height, offsetX, offsetY, scale, stretch } = map;
      return { width, height, offsetX, offsetY, scale, stretch, far: overviewBlend(map) };
    },
    selectedFacility: () => map.selected,
    movedFacility: () => movedFacility(map),
    walkers: () => walkersFor3d(map),
    wake: wakeMap,
  });
  map.lifetime.add(sanctuary3d.park);
}

/** What ends on the map is celebrated in the view too. */
export const VIEW_EFFECTS: MapLayer = {
  finished(_map, work) {
    for (const { facId, upgrade } of work)
      sanctuary3d.fx({ fx: upgrade ? 'levelup' : 'built', id: String(facId) });
  },
  cleared: (_map, { x, y }) => sanctuary3d.fx({ fx: 'clear', x, y }),
  collected(_map, harvests) {
    const paid = harvests.filter(({ goods }) => anyGoods(goods));
    for (const { facId } of paid) sanctuary3d.fx({ fx: 'collect', id: String(facId) });
  },
};

export function movedFacility({ placing }: MapState): number | null {
  return placing?.what.kind === 'moved' ? placing.what.facilityId : null;
}

/** Draws with the camera that the view shows now, then tells it where the map has moved to. */
export function drawOverView<Result>(map: MapState, draw: () => Result): Result {
  turnTo3d(map, sanctuary3d.on());
  map.isWaitingFor3d = sanctuary3d.loading();
  const { scale, stretch, offsetX, offsetY } = map;
  const seen = sanctuary3d.pipeCam();
  if (seen) {
    map.scale = seen.s;
    map.stretch = seen.stretch ?? 1;
    map.offsetX = seen.cw / 2 - seen.cx * seen.s;
    map.offsetY = seen.ch / 2 - seen.cy * seen.s * map.stretch;
  }
  try {
    return draw();
  } finally {
    setFields(map, { scale, stretch, offsetX, offsetY });
    sanctuary3d.frame();
  }
}

/** The view and the flat map see the whole world from different heights. */
function turnTo3d(map: MapState, isDrawnIn3d: boolean): void {
  if (map.isDrawnIn3d === isDrawnIn3d) return;
  map.isDrawnIn3d = isDrawnIn3d;
  if (map.scale === map.limits.smallest) showWholeWorld(map);
  else updatePanBounds(map);
}

function walkersFor3d(map: MapState): SanctuaryWalker[] {
  const { walkers, draggedWorker, scale, limits } = map;
  if (scale < WALKERS_FROM * limits.home) return [];
  return walkers.flatMap((walker): SanctuaryWalker[] => {
    const creature = walker.uid ? creatureOf(S, walker.uid) : undefined;
    if (!creature || !isSpeciesId(creature.sp)) return [];
    const { facilityId, activity, focus, job } = walker;
    const form = { id: `w${creature.uid}${facilityId}`, sp: creature.sp, stage: stageOf(creature), job };
    if (draggedWorker?.uid === creature.uid) {
      const { x, y } = draggedWorker;
      return [{ ...form, x, y: y + FEET, mv: 0, lift: CARRIED_HEIGHT }];
    }
    const doing = activity && { act: activity, ...(focus && { fx: focus.x, fy: focus.y + FEET }) };
    return [{ ...form, x: walker.x, y: walker.y + FEET, mv: isWalking(walker) ? 1 : 0, ...doing }];
  });
}
