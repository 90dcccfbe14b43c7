// The marks over obstacles: a dashed ring where one can be cleared, and how far a clearing has come.
import { TAU } from '../../../../../game/core/numbers';
import { clearingTerms } from '../../../../../game/meta/sanctuary/clearing';
import { blockRadius, standingObstacles } from '../../../../../game/meta/sanctuary/land';
import type { Obstacle } from '../../../../../game/meta/save/parts/sanctuary';
import { fillDisc } from '../../../../../stage/fx2d/canvas';
import { fillLabel, strokeArc, strokeWith } from '../../../../../stage/fx2d/strokes';
import { labelFont } from '../../../common/text-width';
import { roughTime } from '../../../common/times';
import { atLeastPx, isPointVisible, type Scene } from '../scene';
import { spriteSize } from './obstacles';

/**
 * Draws one mark for each visible standing obstacle: a clock while its clearing runs, else a
 * pulsing ring if the zoom is near enough. Both take their place and size from the same measuring
 * step, which goes by the block radius on other islands and by the sprite on the home island. The
 * scene's clock decides which mark applies and how far the hand has come, so nothing is kept
 * between frames.
 */
interface Mark {
  /** It lies on the ground. */
  ring: { y: number; radiusX: number; radiusY: number };
  clock: { y: number; radius: number };
}

const MARGIN = 150;
const CLOCK = {
  leastPx: 16,
  largest: 36,
  face: 'rgba(8,14,34,0.6)',
  track: 'rgba(255,255,255,0.18)',
  hand: '#ffb03c',
};
/** In shares of the usual zoom. From further away the rings would only be noise. */
const RINGS_FROM = 0.5;

/**
 * The zoom limit holds for rings only; a running clock shows at any scale.
 */
export function drawClearingMarks(scene: Scene, usualScale: number): void {
  const showsRings = scene.scale >= RINGS_FROM * usualScale;
  for (const obstacle of standingObstacles(scene.sancMap)) {
    if (!isPointVisible(scene, obstacle, MARGIN)) continue;
    // A clearing whose end has passed counts as not running, so its obstacle gets a ring again for
    // as long as it still stands.
    const isBeingCleared = obstacle.clearEnd !== null && obstacle.clearEnd > scene.now;
    if (isBeingCleared) drawClock(scene, obstacle);
    else if (showsRings) drawRing(scene, obstacle);
  }
}

function markOf(obstacle: Obstacle): Mark {
  const { y } = obstacle;
  // With a block radius of 40 the ring is 34 by 20, and the clock sits 8 above the point with a
  // radius of 22.
  if (obstacle.isl) {
    const radius = blockRadius(obstacle);
    return {
      ring: { y, radiusX: 0.85 * radius, radiusY: 0.5 * radius },
      clock: { y: y - 0.2 * radius, radius: 0.55 * radius },
    };
  }
  // The height comes from a usual aspect until the picture has loaded, so the mark may shift
  // slightly then.
  const { width, height } = spriteSize(obstacle);
  return {
    ring: { y: y - 0.04 * height, radiusX: 0.52 * width, radiusY: 0.32 * width },
    clock: { y: y - 0.45 * height, radius: Math.min(0.4 * width, CLOCK.largest) },
  };
}

function drawRing(scene: Scene, obstacle: Obstacle): void {
  const { pen, time } = scene;
  const { y, radiusX, radiusY } = markOf(obstacle).ring;
  // Runs from 0.15 to 0.85, which makes the opacity about 0.29 to 0.46. The obstacle's x shifts
  // the phase, so neighbours don't pulse in step.
  const pulse = 0.5 + 0.35 * Math.sin(2.2 * time + 0.01 * obstacle.x);
  pen.beginPath();
  pen.ellipse(obstacle.x, y, radiusX, radiusY, 0, 0, TAU);
  pen.setLineDash([5, 5]);
  strokeWith(pen, `rgba(255,255,255,${0.25 + 0.25 * pulse})`, atLeastPx(scene, 2, 1.5));
  // The pen is shared: without this, later strokes would be dashed too.
  pen.setLineDash([]);
}

function drawClock(scene: Scene, obstacle: Obstacle): void {
  const { pen, now } = scene;
  const { clock } = markOf(obstacle);
  const { x } = obstacle;
  const radius = atLeastPx(scene, clock.radius, CLOCK.leastPx);
  const left = (obstacle.clearEnd ?? now) - now;
  // With 15 s left of 60 s this is 0.75. The cap keeps it from going below 0 when more time is
  // left than the terms give.
  const done = 1 - Math.min(1, left / clearingTerms(obstacle).ms);
  const width = atLeastPx(scene, 4, 3);
  fillDisc(pen, CLOCK.face, x, clock.y, radius);
  strokeArc(pen, CLOCK.track, width, x, clock.y, radius);
  pen.lineCap = 'round';
  // Starts at the top and runs clockwise: at 0.75 done it ends at half a turn, on the left.
  strokeArc(pen, CLOCK.hand, width, x, clock.y, radius, -TAU / 4, TAU * (done - 0.25));
  pen.font = labelFont(atLeastPx(scene, 0.5 * radius, 11), 800);
  fillLabel(pen, '#ffe6bf', roughTime(left), x, clock.y + 1);
}
