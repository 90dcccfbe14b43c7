// The land: what stays as it is, which is kept as one picture, and what moves or counts down.
import { ISLAND_IDS, ISLANDS, type IslandId, isOwned } from '../../../../../game/meta/sanctuary/islands';
import { standingObstacles } from '../../../../../game/meta/sanctuary/land';
import { isPointVisible, isVisible, type Scene } from '../scene';
import { drawBridges } from './bridges';
import { drawDecorations } from './decorations';
import { islandPicture, lockedPicture, makeLockedPicture } from './island-art';
import { drawHomeObstacle, drawIslandObstacle } from './obstacles';
import { paintRoads } from './roads';
import { drawSilhouette } from './silhouettes';

export { drawClearingMarks } from './clearing-marks';
export { drawFalls } from './falls';
export { lockedPicturesMade } from './island-art';

const MARGIN = 40;
const OBSTACLE_MARGIN = 450;

/** Paints what does not move, from the ground up, and pauses after every piece: all of it takes longer than a frame. */
export function* paintLand(scene: Scene): Generator<void, void> {
  for (const id of ISLAND_IDS) {
    if (!isVisible(scene, ISLANDS[id].rect, MARGIN)) continue;
    if (id !== 'earth' && !isOwned(scene.sancMap, id)) makeLockedPicture(id);
    drawGround(scene, id);
    yield;
  }
  drawBridges(scene);
  yield;
  yield* paintRoads(scene);
  drawObstacles(scene);
  yield;
  drawDecorations(scene);
}

/** Only the islands and their bridges, which is done at once. */
export function drawGrounds(scene: Scene): void {
  for (const id of ISLAND_IDS) if (isVisible(scene, ISLANDS[id].rect, MARGIN)) drawGround(scene, id);
  drawBridges(scene);
}

function drawGround({ pen, sancMap }: Scene, id: IslandId): void {
  const { x0, y0, x1, y1 } = ISLANDS[id].rect;
  const isOpen = id === 'earth' || isOwned(sancMap, id);
  const picture = isOpen ? islandPicture(id) : lockedPicture(id);
  if (picture) pen.drawImage(picture, x0, y0, x1 - x0, y1 - y0);
  else drawSilhouette(pen, id, !isOpen);
}

/** Those behind first. Islands that are not bought have theirs in their picture. */
function drawObstacles(scene: Scene): void {
  for (const obstacle of standingObstacles(scene.sancMap).toSorted((first, second) => first.y - second.y)) {
    if (!isPointVisible(scene, obstacle, OBSTACLE_MARGIN)) continue;
    if (obstacle.isl) drawIslandObstacle(scene.pen, obstacle);
    else drawHomeObstacle(scene.pen, obstacle);
  }
}
