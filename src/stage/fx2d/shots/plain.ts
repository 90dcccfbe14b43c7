// Draws a shot from lines and gradients, for when there is no picture of it.
import { own } from '../../../game/core/own';
import type { Pen } from '../canvas';
import { ShotBrush } from './brush';
import { drawElementCore } from './cores';
import { BLADES } from './drawings/blades';
import type { DrawingTable, ShotDrawing } from './drawings/drawing';
import { EARTH } from './drawings/earth';
import { ELEMENT_SHOTS, PLAIN_SHOT } from './drawings/elements';
import { FIRE } from './drawings/fire';
import { PLANTS } from './drawings/plants';
import { SHADOW } from './drawings/shadow';
import { STORM } from './drawings/storm';
import { WATER } from './drawings/water';
import type { Shot } from './shot';
import { ELEMENT_SPARKLES, SPARKLES, type Sparkle } from './sparkle-table';
import { drawSparkle } from './sparkles';

export const SHOT_DRAWINGS: DrawingTable = {
  ...BLADES,
  ...PLANTS,
  ...EARTH,
  ...FIRE,
  ...WATER,
  ...STORM,
  ...SHADOW,
};

export function drawPlainShot(pen: Pen, shot: Shot): void {
  const { shape, element } = shot;
  const hasDrawing = own(SHOT_DRAWINGS, shape) !== undefined;
  // The element's core is tried only for a shape without a drawing of its own; when that draws
  // nothing, the body is drawn after all.
  if (hasDrawing || !drawElementCore(pen, shot)) drawBody(pen, shot);
  const sparkle = sparkleOf(shape, element);
  if (sparkle) drawSparkle(pen, sparkle, shot);
}

/**
 * A shape with a drawing looks only among the shapes' sparkles, under the name its drawing gives
 * or else its own, and may get none. The element's sparkle is for shapes without a drawing.
 */
export function sparkleOf(shape: string, element: string): Sparkle | undefined {
  const drawing = own(SHOT_DRAWINGS, shape);
  return drawing ? own(SPARKLES, drawing.sparkle ?? shape) : own(ELEMENT_SPARKLES, element);
}

/** On a pen that draws larger, a `zoom` keeps the body sharp. */
export function drawBody(pen: Pen, shot: Shot, zoom = 1): void {
  const { x, y, radius, shape, element, time = 0, colour } = shot;
  // Written this way round so that NaN is turned away along with zero and negative radii.
  if (!(radius > 0)) return;
  // Goes from the most particular to the plainest, so an unknown shape with an unknown element
  // still gets a drawing.
  const drawing: ShotDrawing = own(SHOT_DRAWINGS, shape) ?? own(ELEMENT_SHOTS, element) ?? PLAIN_SHOT;
  pen.save();
  pen.translate(x, y);
  pen.rotate(time * (drawing.spin ?? 0));
  drawing.draw(new ShotBrush(pen, radius, time, colour, zoom));
  pen.restore();
}
