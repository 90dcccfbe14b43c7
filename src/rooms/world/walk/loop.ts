// The frames of a walk: step, follow with the camera, draw. It does less while the player stands still, and nothing
// once the last picture is drawn.

import { funFlags } from '../../../game/core/flags';
import { setFields } from '../../../game/core/records';
import { MV } from '../../../game/core/registry';
import { report } from '../../../game/core/report';
import { stepWalk } from '../../../game/meta/world/walk';
import { tickFloats } from '../../../stage/fx2d/feedback/tick';
import { attachExploreView } from '../../../stage/viewers/host/explore-host';
import { TILT } from '../../../stage/viewers/protocol/explore-art';
import { stepMotes } from './draw/motes';
import { drawScene } from './draw/scene';
import { steeringOf } from './input';
import type { Exploration } from './state';

const LONGEST_STEP = 0.05;
const IDLE = { everyMs: 30, fromSeconds: 2 };
const CAMERA = { shareOfWay: 0.14, snapsWithin: 0.05 };

/** Returns what asks for the picture again, as after a change of size. */
export function runWalk(walk: Exploration): () => void {
  const savesPower = funFlags.on('exploreIdle');
  let lastStepAt: number | undefined;
  let isPictureOld = true;
  const redraw = () => {
    isPictureOld = true;
  };
  const mirror = attachExploreView(walk, walk.pen.canvas, walk.lifetime, redraw);

  function draw(isOver3d: boolean): void {
    if (!isPictureOld) return;
    isPictureOld = false;
    walk.tilt = isOver3d ? Math.cos(TILT) : 1;
    drawScene(walk, isOver3d, savesPower && isCameraAtRest(walk));
    MV.sfx?.setListener({ ...walk.cam, span: walk.view.width / 2 });
  }

  function step(now: number): void {
    const passedMs = now - (lastStepAt ?? now);
    if (walk.over || (savesPower && passedMs < IDLE.everyMs && isIdle(walk))) return;
    lastStepAt = now;
    advance(walk, Math.min(LONGEST_STEP, passedMs / 1000), savesPower);
    mirror?.frame();
    redraw();
  }

  walk.lifetime.frames((now) => {
    const isOver3d = mirror?.on() ?? false;
    try {
      // The 3D view shows a step one frame after it was sent, so the canvas over it is one frame late as well.
      if (isOver3d) draw(true);
      step(now);
      if (!isOver3d) draw(false);
    } catch (error) {
      report('explore.frame', error);
      // Wipes whatever the failed painter has left set on the pen.
      walk.pen.canvas.width += 0;
    }
  });
  return redraw;
}

function advance(walk: Exploration, dt: number, snapsCamera: boolean): void {
  const { cam, me } = walk;
  if (!walk.isWaiting) stepWalk(walk, steeringOf(walk), dt, Math.random);
  tickFloats(walk.floats, dt);
  stepMotes(walk, dt);
  cam.x += (me.x - cam.x) * CAMERA.shareOfWay;
  cam.y += (me.y - cam.y) * CAMERA.shareOfWay;
  const isAlmostThere = Math.max(Math.abs(me.x - cam.x), Math.abs(me.y - cam.y)) < CAMERA.snapsWithin;
  if (snapsCamera && isAlmostThere) setFields(cam, { x: me.x, y: me.y });
}

function isIdle(walk: Exploration): boolean {
  const isLeftAlone = !walk.stick && walk.keys.size === 0;
  return isLeftAlone && walk.floats.length === 0 && walk.t >= IDLE.fromSeconds && isCameraAtRest(walk);
}

function isCameraAtRest({ cam, me }: Exploration): boolean {
  return cam.x === me.x && cam.y === me.y;
}
