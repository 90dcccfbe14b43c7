// One picture of a canvas pedestal: shadow, glow, the posed creature, then sleep glyphs and sparkles.
import { reducedMotion } from '../../../base/ui/feel/motion';
import { fillOval, withStops } from '../../fx2d/canvas';
import { drawCreatureArtSprite } from '../sprite';
import { ART_SQUARE, creatureStageScale } from '../sprite/sizes';
import { CANVAS } from './canvas-layout';
import { drawPuffs, drawSleepGlyphs, spawnPuff, typeColourOf } from './effects';
import { type PedestalPose, poseFor } from './poses';
import type { PedestalItem } from './stands';

/** In shares of the art square's side; heights count from its top. */
const GROUND = 0.94;
const SHADOW = { rx: 0.3, ry: 0.065 };
const GLOW = { y: 0.55, rx: 0.48, ry: 0.42, strength: 0.55, ms: 650 };
const PUFF_HEIGHT = 0.6;
const LONGEST_STEP = 0.1;
const NAP = { slowdown: 0.75, showsFrom: 0.05 };

/** False when the creature could not be drawn. */
export function drawPedestal(item: PedestalItem, now: number): boolean {
  const { pen, canvas, box } = item;
  // The box comes from placeCanvas, so a layout must precede the first drawing.
  if (!box) return false;
  const side = box.side;
  const centre = (CANVAS.left + 0.5) * side;
  const top = CANVAS.top * side;
  const ground = top + GROUND * side;
  // Clearing works in the canvas's real pixels; the scale that follows lets everything after it
  // count in CSS pixels.
  pen.setTransform(1, 0, 0, 1, 0, 0);
  pen.clearRect(0, 0, canvas.width, canvas.height);
  pen.scale(box.scale, box.scale);

  // Dropped before the pose is worked out, so that the pose starts from no reaction.
  if (reducedMotion()) item.reaction = null;
  const pose = poseFor(item, now);
  item.shadow ??= shadowGradient(pen);
  fillOval(
    pen,
    item.shadow,
    centre,
    ground,
    SHADOW.rx * side * pose.shadowK * pose.sx,
    SHADOW.ry * side * pose.shadowK,
  );
  if (item.glowT0) drawGlow(item, now, centre, top, side);

  pen.save();
  // Turning and squashing happen about the point on the ground under the creature, so its feet
  // stay put: with sy at 0.9, a point 100 above the ground lands 90 above it.
  pen.translate(centre, ground + pose.dy * side);
  pen.rotate(pose.rot);
  pen.scale(pose.sx, pose.sy);
  pen.translate(-centre, -ground);
  item.spriteOptions.t = advanceSpriteClock(item, pose, now);
  const size = side * creatureStageScale(item.stage);
  const anchorY = top + side - ART_SQUARE.below * size;
  const drawn = drawCreatureArtSprite(
    pen,
    centre,
    anchorY,
    size / ART_SQUARE.radii,
    item.sprite,
    item.spriteOptions,
  );
  // The glyphs and sparkles that follow are placed on the art square and must not turn or squash
  // with the creature.
  pen.restore();

  if (pose.nap > NAP.showsFrom) drawSleepGlyphs(item, now, centre, top, side, pose.nap);
  // Checked at each drawing, so the puff starts with the first one at or after its time.
  if (item.puffAt && now >= item.puffAt) spawnPuff(item, now);
  if (item.puff.length) drawPuffs(item, now, centre, top + PUFF_HEIGHT * side, side);
  return drawn;
}

/**
 * The creature's own clock, in seconds. A step counts for 0.1 at most, so a long pause does not
 * make the pose leap, and a full nap runs it at a quarter speed: 40 ms count as 10. Reduced motion
 * draws at time 0 while the clock itself runs on.
 */
function advanceSpriteClock(item: PedestalItem, { nap }: PedestalPose, now: number): number {
  if (item.lastDraw === null) item.spriteTime = now / 1000;
  else item.spriteTime += Math.min(LONGEST_STEP, (now - item.lastDraw) / 1000) * (1 - NAP.slowdown * nap);
  item.lastDraw = now;
  return reducedMotion() ? 0 : item.spriteTime;
}

function shadowGradient(pen: CanvasRenderingContext2D): CanvasGradient {
  return withStops(pen.createRadialGradient(0, 0, 0, 0, 0, 1), [
    [0, 'rgba(0,0,0,.55)'],
    [0.55, 'rgba(0,0,0,.3)'],
    [1, 'rgba(0,0,0,0)'],
  ]);
}

function drawGlow(item: PedestalItem, now: number, centre: number, top: number, side: number): void {
  const { pen } = item;
  // A start that lies slightly ahead of this frame's time counts as progress 0, which draws at no
  // strength.
  const progress = Math.max(0, now - item.glowT0) / GLOW.ms;
  if (progress >= 1) {
    // Zero marks the glow as over, which also lets the loop rest under reduced motion.
    item.glowT0 = 0;
    return;
  }
  item.glow ??= withStops(pen.createRadialGradient(0, 0, 0, 0, 0, 1), [
    [0, typeColourOf(item.type)],
    [1, `${typeColourOf(item.type)}00`],
  ]);
  pen.save();
  pen.globalCompositeOperation = 'lighter';
  // Rises and falls in one half wave: 0 at the start, 0.55 after 325 ms, 0 again at 650 ms.
  pen.globalAlpha = Math.sin(Math.PI * progress) * GLOW.strength;
  fillOval(pen, item.glow, centre, top + GLOW.y * side, GLOW.rx * side, GLOW.ry * side);
  pen.restore();
}
