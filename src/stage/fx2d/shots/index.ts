// A creature's shot on a plain 2D canvas, as its picture, as a glowing core or from lines, whatever is
// there first. Every look follows the caller's clock, and the pen is left as it was.
import { clamp } from '../../../game/core/numbers';
import type { Pen } from '../canvas';
import { strokeArc } from '../strokes';
import { drawCore, warmCore } from './cores';
import { stampLayer } from './layers';
import { drawPaintedShot, hasPaintedShot, warmPaintedShot } from './painted';
import { drawPlainShot } from './plain';
import type { Shot } from './shot';

export { hasPaintedShot, type Shot };

/** Requests the pictures ahead, so that the first shot doesn't change its look on the way. */
export function warmShot(shape: string, element: string): void {
  if (hasPaintedShot(shape, element)) warmPaintedShot(shape, element);
  else warmCore(shape);
}

/** Shots fly to the right: turn the pen for another way. */
export function drawShot(pen: Pen, shot: Shot): void {
  if (!drawPaintedShot(pen, shot) && !drawCore(pen, shot)) drawPlainShot(pen, shot);
}

/** Marks a foe's shot with a dark halo and a red ring. */
export function drawHostileShot(pen: Pen, shot: Shot): void {
  const radius = Math.max(3, shot.radius);
  pen.save();
  pen.translate(shot.x, shot.y);
  pen.scale(radius, radius);
  stampLayer(pen, 'hostile', radius);
  pen.restore();
  drawShot(pen, shot);
  const width = clamp(0.13 * radius, 1.25, 2.5);
  pen.save();
  strokeArc(pen, 'rgba(20,0,0,.45)', width, shot.x, shot.y, 1.12 * radius + width);
  strokeArc(pen, 'rgba(255,82,64,.85)', width, shot.x, shot.y, 1.12 * radius);
  pen.restore();
}
