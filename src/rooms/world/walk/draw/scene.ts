// One picture of a walk, back to front. Over the 3D view only the air, the marks and the controls are drawn.
import type { Spot } from '../../../../game/meta/world/field';
import { drawFloats } from '../../../../stage/fx2d/feedback/draw-floats';
import { frameClock } from '../../../../stage/fx2d/frame-clock';
import { type Exploration, isInView, project } from '../state';
import { drawCreature, drawRoamer } from './creatures';
import { drawGround } from './ground';
import { drawHud } from './hud';
import { drawMotes } from './motes';
import { layPanel } from './panel';
import { drawDecoration, drawObstacle, drawPickup } from './things';

/** How far outside the canvas a thing's middle may lie for some of it to show. */
const MARGIN = { small: 60, creature: 80, obstacle: 100 };

export function drawScene(walk: Exploration, isOver3d: boolean, isCameraAtRest: boolean): void {
  const { pen, view } = walk;
  frameClock.beginFrame();
  pen.setTransform(view.pixelRatio, 0, 0, view.pixelRatio, 0, 0);
  pen.clearRect(0, 0, view.width, view.height);
  if (!isOver3d) drawGround(walk, isCameraAtRest);
  drawMotes(walk);
  if (!isOver3d) {
    drawEach(walk, walk.decos, MARGIN.small, drawDecoration);
    drawEach(walk, walk.obstacles, MARGIN.obstacle, drawObstacle);
  }
  const panel = layPanel(walk);
  drawEach(walk, walk.roamers, MARGIN.creature, (_, roamer, at) =>
    drawRoamer(walk, roamer, at, { isOver3d, panel }),
  );
  if (!isOver3d) {
    drawEach(walk, walk.chests, MARGIN.small, drawPickup);
    drawCreature(walk, walk.me, project(walk, walk.me));
  }
  drawFloats(pen, walk.floats, (x, y) => project(walk, { x, y }));
  drawHud(walk, panel);
}

function drawEach<Thing extends Spot>(
  walk: Exploration,
  things: readonly Thing[],
  margin: number,
  draw: (walk: Exploration, thing: Thing, at: Spot) => void,
): void {
  for (const thing of things) {
    const at = project(walk, thing);
    if (isInView(walk.view, at, margin)) draw(walk, thing, at);
  }
}
