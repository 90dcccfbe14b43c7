// The pen of the overlay canvas: outlined words, gradients and the easings of its banners.
import { displayFaces } from '../../../../base/texts/faces';
import { INK } from '../../../../base/ui/icons/palette';

export type Pen = CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D;
type Paint = string | CanvasGradient;

export function useFont(pen: Pen, size: number, align: CanvasTextAlign = 'center'): void {
  pen.font = `${Math.round(size)}px ${displayFaces()}`;
  pen.textAlign = align;
  pen.textBaseline = 'middle';
  pen.lineJoin = 'round';
}

/** A word in the current font with an ink outline and a hard shadow, like the game's buttons. */
export function inkedText(pen: Pen, text: string, x: number, y: number, outline: number, fill: Paint): void {
  pen.strokeStyle = INK;
  pen.lineWidth = outline;
  pen.strokeText(text, x, y + outline * 0.45);
  pen.strokeText(text, x, y);
  pen.fillStyle = fill;
  pen.fillText(text, x, y);
}

/** Evenly spaced colours from the top down. */
export function downward(pen: Pen, top: number, bottom: number, colours: readonly string[]): CanvasGradient {
  const gradient = pen.createLinearGradient(0, top, 0, bottom);
  for (const [index, colour] of colours.entries())
    gradient.addColorStop(index / (colours.length - 1), colour);
  return gradient;
}

/** Begins the path of a parallelogram around a centre, leaning to the right. */
export function slanted(pen: Pen, x: number, y: number, width: number, height: number, slant: number): void {
  pen.beginPath();
  pen.moveTo(x - width / 2 + slant, y - height / 2);
  pen.lineTo(x + width / 2, y - height / 2);
  pen.lineTo(x + width / 2 - slant, y + height / 2);
  pen.lineTo(x - width / 2, y + height / 2);
  pen.closePath();
}

export function outline(pen: Pen, width: number, colour: string = INK): void {
  pen.lineJoin = 'round';
  pen.lineCap = 'round';
  pen.strokeStyle = colour;
  pen.lineWidth = width;
  pen.stroke();
}

export function seconds(): number {
  return performance.now() / 1000;
}
