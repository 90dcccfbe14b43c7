// Plain lines, rings and lettering for the 2D scenes.

import { displayFaces } from '../../base/texts/faces';
import { TAU } from '../../game/core/numbers';
import { setFields } from '../../game/core/records';
import type { Paint, Pen } from './canvas';

export function hudFont(pixels: number): string {
  return `${Math.round(pixels * 10) / 10}px ${displayFaces()}`;
}

/** Strokes the pen's present path. */
export function strokeWith(pen: Pen, paint: Paint, width: number): void {
  pen.strokeStyle = paint;
  pen.lineWidth = width;
  pen.stroke();
}

export function strokeArc(
  pen: Pen,
  paint: Paint,
  width: number,
  x: number,
  y: number,
  radius: number,
  from = 0,
  to = TAU,
): void {
  pen.beginPath();
  pen.arc(x, y, radius, from, to);
  strokeWith(pen, paint, width);
}

/** Begins a path through x, y, x, y, … */
export function traceLine(pen: Pen, ...numbers: number[]): void {
  pen.beginPath();
  for (let index = 0; index < numbers.length; index += 2) pen.lineTo(numbers[index], numbers[index + 1]);
}

/** Leaves the closed path on the pen, for an outline. */
export function fillPolygon(pen: Pen, paint: Paint, ...numbers: number[]): void {
  traceLine(pen, ...numbers);
  pen.closePath();
  pen.fillStyle = paint;
  pen.fill();
}

/** A rounded box around a middle. Leaves its path on the pen, for an outline. */
export function fillPlate(
  pen: Pen,
  paint: Paint,
  x: number,
  y: number,
  width: number,
  height: number,
  corner = height / 2,
): void {
  pen.beginPath();
  if (pen.roundRect) pen.roundRect(x - width / 2, y - height / 2, width, height, corner);
  else pen.rect(x - width / 2, y - height / 2, width, height);
  pen.fillStyle = paint;
  pen.fill();
}

/** Centred on the point, in the pen's present font. */
export function fillLabel(pen: Pen, paint: Paint, text: string, x: number, y: number): void {
  pen.textAlign = 'center';
  pen.textBaseline = 'middle';
  pen.fillStyle = paint;
  pen.fillText(text, x, y);
}

export function outlinedLabel(pen: Pen, paint: Paint, text: string, x: number, y: number): void {
  setFields(pen, {
    textAlign: 'center',
    textBaseline: 'middle',
    lineJoin: 'round',
    lineWidth: 4,
    strokeStyle: 'rgba(15,18,35,.75)',
  });
  pen.strokeText(text, x, y);
  fillLabel(pen, paint, text, x, y);
}
