// One picture of the map, from the sea up to what floats on the screen.
import { mvNow } from '../../../../base/platform/clock';
import { S } from '../../../../base/save';
import { funFlags } from '../../../../game/core/flags';
import type { SanctuaryMap } from '../../../../game/meta/save/parts/sanctuary';
import { isOverview } from '../camera';
import { drawLabels } from '../labels';
import type { MapLayer } from '../layers';
import { type MapState, toMap } from '../state';
import { drawOverView, movedFacility, WALKERS_FROM } from '../view3d';
import { drawFacilities, facilitiesInView } from './facilities';
import { drawGhost } from './ghost';
import { drawIslandSigns } from './island-signs';
import { drawClearingMarks, drawFalls, paintLand } from './land';
import { drawAim, drawPanHints } from './pan-hints';
import type { Scene } from './scene';
import { drawDriftingClouds, drawSea } from './sea';
import { staticLand } from './static-land';
import { drawDraggedWorker, drawWalkers } from './walkers';

/** The first frames belong to the land. */
const HINTS_FROM_FRAME = 3;

/** Gives the painter of one open map. It answers true while it has more to paint than one frame can take. */
export function framePainter(map: MapState, layers: readonly MapLayer[]): (isZooming: boolean) => boolean {
  // Read once for each painter, so a change of the flag shows only when the next painter is made.
  // Without the cache the land is painted anew on every frame.
  const land = funFlags.on('sancMapCache') ? staticLand() : null;
  const { context: pen } = map;

  // True while the cached land has more to paint; the answer travels through `draw` to the caller
  // of the painter.
  function drawGround(scene: Scene, isZooming: boolean): boolean {
    if (map.isDrawnIn3d) return false;
    drawSea(map);
    drawDriftingClouds(map);
    if (land) return land(map, scene, isZooming);
    // `paintLand` hands out its work in steps, and `Array.from` runs them all within this frame.
    // That is why nothing is left over.
    inMapUnits(map, () => Array.from(paintLand(scene)));
    return false;
  }

  function draw(isZooming: boolean): boolean {
    const { pixelRatio, width, height } = map;
    const { sancMap } = S;
    let isUnfinished = false;
    // Sets the transform outright instead of adding to it, so that frames do not build on each
    // other. Afterwards one unit is one screen unit, at a ratio of 2 two pixels of the canvas.
    pen.setTransform(pixelRatio, 0, 0, pixelRatio, 0, 0);
    pen.clearRect(0, 0, width, height);
    // Meanwhile the view's own loading card shows through.
    if (sancMap && !map.isWaitingFor3d) {
      const scene = sceneOf(map, sancMap);
      isUnfinished = drawGround(scene, isZooming);
      drawWorld(map, scene, layers, isZooming);
      drawIslandSigns(map, sancMap);
      if (isCalm(map)) drawPanHints(map);
      if (map.canvas.matches(':focus-visible')) drawAim(map);
    }
    // Outside the condition above: the layers paint on the screen even without a sanctuary in the
    // save or while the 3D view is awaited.
    for (const layer of layers) withOwnPen(pen, () => layer.drawScreen?.(map, pen));
    return isUnfinished;
  }

  return (isZooming) => {
    // Counted before drawing, because `isCalm` compares this number to hold the hints back during
    // the first frames.
    map.frame += 1;
    return drawOverView(map, () => draw(isZooming));
  };
}

/**
 * Two opposite corners of the screen, turned into map points, give the visible part. It holds for
 * this frame's camera only, so a scene must not be kept.
 */
function sceneOf(map: MapState, sancMap: SanctuaryMap): Scene {
  const first = toMap(map, { x: 0, y: 0 });
  const last = toMap(map, { x: map.width, y: map.height });
  const visible = { x0: first.x, y0: first.y, x1: last.x, y1: last.y };
  return { pen: map.context, scale: map.scale, visible, time: map.time, now: mvNow(), sancMap };
}

function isCalm(map: MapState): boolean {
  return map.selected === null && !map.placing && !isOverview(map) && map.frame > HINTS_FROM_FRAME;
}

function drawWorld(map: MapState, scene: Scene, layers: readonly MapLayer[], isZooming: boolean): void {
  const { isDrawnIn3d, selected, placing, draggedWorker } = map;
  const moved = movedFacility(map);
  const { pen } = scene;
  // Looked up by uid for the walkers and for the dragged worker. It is built anew on each frame,
  // so it follows the save.
  const creatures = new Map(S.creatures.map((creature) => [creature.uid, creature]));
  inMapUnits(map, () => {
    if (!isDrawnIn3d) drawFalls(scene);
    drawClearingMarks(scene, map.limits.home);
    drawFacilities(scene, { isDrawnIn3d, selected, moved });
    // Zoomed out beyond this share of the usual zoom, the walkers are left out.
    if (!isDrawnIn3d && map.scale >= WALKERS_FROM * map.limits.home)
      drawWalkers(scene, map.walkers, creatures, draggedWorker?.uid);
  });
  // Between the two blocks in map units: labels are placed on the screen, free of zoom and
  // stretch, yet the dragged worker and the ghost still cover them.
  if (!isOverview(map)) drawLabels(map, facilitiesInView(scene, moved), scene.now, isZooming);
  inMapUnits(map, () => {
    if (!isDrawnIn3d && draggedWorker)
      drawDraggedWorker(pen, draggedWorker, creatures.get(draggedWorker.uid));
    if (!isOverview(map)) for (const layer of layers) withOwnPen(pen, () => layer.drawWorld?.(map, pen));
    if (placing) drawGhost(scene, placing, isDrawnIn3d);
  });
}

/**
 * A map point x lands at x * scale + offsetX, as the camera reckons: 100 at scale 0.5 and offset
 * 20 shows at 70. The translation must come first, or the offset would be scaled as well. Only y
 * is stretched.
 */
function inMapUnits({ context: pen, offsetX, offsetY, scale, stretch }: MapState, draw: () => void): void {
  withOwnPen(pen, () => {
    pen.translate(offsetX, offsetY);
    pen.scale(scale, scale * stretch);
    draw();
  });
}

/** What a painter sets on the pen ends with it, also when it fails. */
function withOwnPen(pen: CanvasRenderingContext2D, draw: () => void): void {
  pen.save();
  // An error still reaches the caller, but the saved state is taken off first. Otherwise a clip or
  // an opacity would leak into later painting.
  try {
    draw();
  } finally {
    pen.restore();
  }
}
