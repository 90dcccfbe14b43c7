// Floating texts: they pop up, settle and fade. A number grows with its size; words make room for each other.

import { motionScale } from '../../../base/ui/feel/motion';
import { setFields } from '../../../game/core/records';
import { fillDisc, type Pen } from '../canvas';
import { hudFont } from '../strokes';
import { type Avoided, keepInSight, LINE_GAP, type PlacedText, stackBelow } from './place-floats';
import type { Projector, VfxFloat } from './types';

export interface FloatOptions {
  scale?: number;
  avoid?: readonly Avoided[];
  /** Texts that others have drawn in this frame. */
  occupied?: readonly PlacedText[];
}

/** The first row that the number reaches. `loss` is the colour of a negative one. */
const NUMBERS = [
  { from: 80, size: 26, loss: '#fbbf24' },
  { from: 50, size: 22, loss: '#ff7a3c' },
  { from: 25, size: 18 },
  { from: 10, size: 15 },
  { from: 0, size: 13 },
];
const SIZE = { word: 14, bigWord: 20, bigNumber: 28 };
const POP = { extra: 0.65, shareOfLife: 0.2 };
const TAG_ROOM = 14;

export function drawFloats(
  pen: Pen,
  floats: readonly VfxFloat[],
  project: Projector,
  options: FloatOptions = {},
): void {
  if (floats.length === 0) return;
  const { scale = 1, avoid = [], occupied = [] } = options;
  // The canvas is measured in device pixels, but texts are placed in the units of the pen's
  // transform: 800 pixels at a ratio of 2 are 400 units. A zero ratio becomes 1.
  const pixelRatio = Math.abs(pen.getTransform().a) || 1;
  // A copy, because words are added to it below and the caller's list must stay as it was.
  const placed = [...occupied];
  for (const float of floats) {
    if (float.t <= 0) continue;
    const look = lookOf(float, scale > 0 ? scale : 1);
    pen.save();
    // The font must be set before the text is measured, and `letter` relies on it too.
    pen.font = hudFont(look.size);
    const { width } = pen.measureText(float.txt);
    const hw = ((width + (float.tagCol ? TAG_ROOM : 0)) * look.pop) / 2;
    const text = { ...project(float.x, float.y), hw, lh: look.size * look.pop + LINE_GAP };
    keepInSight(text, pen.canvas.width / pixelRatio, pen.canvas.height / pixelRatio, look.isCallout, avoid);
    // Only words make room and are remembered. Numbers may lie over anything.
    if (look.isWord) {
      stackBelow(text, placed);
      placed.push(text);
    }
    pen.translate(text.x, text.y);
    letter(pen, float, look, width);
    pen.restore();
  }
}

function lookOf({ txt, big, col = '#fff', t, maxT }: VfxFloat, scale: number) {
  const number = Number(txt);
  // Zero and NaN both count as false, so "0" is treated as a word. The rows must run from high to
  // low, as the first match wins: -60 skips 80 and takes 50.
  const row = number ? NUMBERS.find(({ from }) => Math.abs(number) >= from) : undefined;
  const [usualSize, bigSize] = row ? [row.size, SIZE.bigNumber] : [SIZE.word, SIZE.bigWord];
  // Falls from 1 to 0 during the first fifth of the life. With 0.9 of it left it is 0.5, which
  // gives a pop of 1.325 at a motion scale of 1.
  const freshness = Math.max(0, (t / maxT - 1) / POP.shareOfLife + 1);
  return {
    isWord: !row,
    isCallout: Boolean(big) && !row,
    size: (big ? bigSize : usualSize) * scale,
    colour: (number < 0 && row?.loss) || col,
    pop: 1 + POP.extra * motionScale() * freshness,
  };
}

function letter(
  pen: Pen,
  { txt, t, tagCol }: VfxFloat,
  look: ReturnType<typeof lookOf>,
  width: number,
): void {
  // The pen already stands on the text's anchor, so the pop grows around that point, and the
  // outline and tag grow with it.
  pen.scale(look.pop, look.pop);
  // Opaque until `t` falls below 0.5, however long the text lasts.
  pen.globalAlpha = Math.min(1, 2 * t);
  setFields(pen, { textAlign: 'center', textBaseline: 'alphabetic', lineJoin: 'round', miterLimit: 2 });
  pen.strokeStyle = 'rgba(8,6,16,0.9)';
  pen.lineWidth = look.isCallout ? 5 : 3.5;
  // The outline goes first, or it would cover the inner half of its width on the letters.
  pen.strokeText(txt, 0, 0);
  pen.fillStyle = look.colour;
  pen.fillText(txt, 0, 0);
  if (tagCol) fillDisc(pen, tagCol, -width / 2 - 10, -0.32 * look.size, 4);
}
