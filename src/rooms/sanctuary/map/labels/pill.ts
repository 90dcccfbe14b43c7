// A name pill: a rounded label with a disc that holds the level. Each is painted once and then copied.
import { TAU } from '../../../../game/core/numbers';
import { newSurface, type Pen } from '../../../../stage/fx2d/canvas';
import { fillLabel, fillPolygon, strokeArc, strokeWith } from '../../../../stage/fx2d/strokes';

/**
 * Every value here becomes part of the key under which the picture is kept, so all that changes
 * the look must be a field, and must be plain text or a number.
 */
export interface Pill {
  name: string;
  width: number;
  height: number;
  /** The disc's diameter. */
  disc: number;
  font: string;
  discFont: string;
  background: string;
  border: string;
  colour: string;
  discColour: string;
  /** Without one the disc shows a diamond. */
  discText: string | null;
}

/**
 * The outline lies half outside the shape, 0.6 px, and would be cut off at the edge of the picture
 * without this room.
 */
const PADDING = 2;
const MOST_KEPT = 64;

const kept = new Map<string, HTMLCanvasElement>();

// Pictures painted before a font had loaded show a substitute, so all are dropped and painted
// anew. The check lets the module load where there is no document.
if (typeof document !== 'undefined') document.fonts?.addEventListener('loadingdone', () => kept.clear());

/** The point is the upper left corner, in screen pixels. */
export function drawPill(pen: Pen, x: number, y: number, pill: Pill, pixelRatio: number): void {
  const key = `${Object.values(pill).join('|')}|${pixelRatio}`;
  const copy = kept.get(key) ?? keep(key, pill, pixelRatio);
  // Without a surface to paint on, the label is painted directly and still appears.
  if (!copy) {
    paintPill(pen, x, y, pill);
    return;
  }
  // On whole device pixels the lettering stays sharp.
  const snap = (place: number) => Math.round((place - PADDING) * pixelRatio) / pixelRatio;
  // The picture is larger by the pixel ratio and is drawn back at its size in screen pixels. At
  // ratio 2, an x of 10.3 becomes 8.5 after padding and snapping.
  pen.drawImage(copy, snap(x), snap(y), copy.width / pixelRatio, copy.height / pixelRatio);
}

function keep(key: string, pill: Pill, pixelRatio: number): HTMLCanvasElement | null {
  const side = (length: number) => Math.max(1, Math.ceil((length + 2 * PADDING) * pixelRatio));
  const pen = newSurface(side(pill.width), side(pill.height));
  if (!pen) return null;
  pen.scale(pixelRatio, pixelRatio);
  paintPill(pen, PADDING, PADDING, pill);
  // Emptied as a whole rather than by age. The check comes before the adding, so up to 65 pictures
  // are held.
  if (kept.size > MOST_KEPT) kept.clear();
  kept.set(key, pen.canvas);
  return pen.canvas;
}

export function paintPill(pen: Pen, x: number, y: number, pill: Pill): void {
  const { width, height, disc } = pill;
  const middle = y + height / 2;
  // Two pixels from the left edge; with a disc 4 px smaller than the pill, the rim is even all
  // round.
  const discX = x + 2 + disc / 2;
  pen.beginPath();
  pen.roundRect(x, y, width, height, height / 2);
  pen.fillStyle = pill.background;
  pen.fill();
  strokeWith(pen, pill.border, 1.2);
  pen.beginPath();
  pen.arc(discX, middle, disc / 2, 0, TAU);
  pen.fillStyle = pill.discColour;
  pen.fill();
  strokeArc(pen, 'rgba(255,255,255,0.6)', 1.2, discX, middle, disc / 2);
  if (pill.discText === null) {
    // Half the width and half the height of the diamond: a disc of 20 px gives 5.2 and 6.5.
    const [aside, up] = [0.26 * disc, 0.325 * disc];
    fillPolygon(
      pen,
      '#fff',
      discX,
      middle - up,
      discX + aside,
      middle,
      discX,
      middle + up,
      discX - aside,
      middle,
    );
  } else {
    pen.font = pill.discFont;
    fillLabel(pen, '#fff', pill.discText, discX, middle + 0.5);
  }
  // The pen is not restored afterwards, so whoever draws next must set font and alignment.
  pen.font = pill.font;
  pen.textAlign = 'left';
  pen.textBaseline = 'middle';
  pen.fillStyle = pill.colour;
  pen.fillText(pill.name, x + disc + 6, middle + 0.5);
}
