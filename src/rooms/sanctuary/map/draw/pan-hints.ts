// Faint arrows at the edges of the screen, towards which there is more to see.
import { INK, type Pen } from '../../../../stage/fx2d/canvas';
import { strokeArc, strokeWith, traceLine } from '../../../../stage/fx2d/strokes';
import { screenUnit } from '../camera';
import type { MapState } from '../state';

/**
 * Draws the signs that lie on top of the map, in screen coordinates and sized by the screen unit.
 * The arrows are one shape, turned and moved for each edge, and appear only while the map can
 * still be panned that way. They share one colour, whose strength swings with the clock between
 * 0.3 and 0.7.
 */
const INSET = { side: 16, top: 60 };
const SLACK = 2;

export function drawPanHints(map: MapState): void {
  const { context: pen, width, height, offsetX, offsetY, pan, time } = map;
  const unit = screenUnit(map);
  const colour = `rgba(255,255,255,${0.5 + 0.2 * Math.sin(2.5 * time)})`;
  const arrow = (x: number, y: number, turn: number) => drawArrow(pen, x, y, turn, unit, colour);
  // An offset below its maximum means the map can still slide right, so more lies to the left. The
  // slack keeps an arrow from staying for a last sliver of 2.
  if (offsetX < pan.maxX - SLACK) arrow(INSET.side * unit, height / 2, Math.PI);
  if (offsetX > pan.minX + SLACK) arrow(width - INSET.side * unit, height / 2, 0);
  if (offsetY > pan.minY + SLACK) arrow(width / 2, height - INSET.side * unit, Math.PI / 2);
  if (offsetY < pan.maxY - SLACK) arrow(width / 2, INSET.top * unit, -Math.PI / 2);
}

/** Where the Enter key taps. */
export function drawAim(map: MapState): void {
  const { context: pen, width, height } = map;
  const radius = 16 * screenUnit(map);
  // The wider dark ring goes first and shows 2 on each side of the white one, which keeps it
  // readable on any ground.
  strokeArc(pen, INK, 7, width / 2, height / 2, radius);
  strokeArc(pen, '#fff', 3, width / 2, height / 2, radius);
}

function drawArrow(pen: Pen, x: number, y: number, turn: number, unit: number, colour: string): void {
  pen.save();
  pen.translate(x, y);
  pen.rotate(turn);
  pen.lineCap = 'round';
  pen.lineJoin = 'round';
  traceLine(pen, -3 * unit, -6 * unit, 3 * unit, 0, -3 * unit, 6 * unit);
  // Both strokes use the same traced path, the broad dark one beneath the pale one.
  strokeWith(pen, 'rgba(20,40,80,0.25)', 5 * unit);
  strokeWith(pen, colour, 3 * unit);
  pen.restore();
}
