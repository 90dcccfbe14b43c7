// Measuring a text is slow, and the map asks for the same few in every frame.
import { textFaces } from '../../../base/texts/faces';
import { connectTextMeasure } from '../../../game/meta/sanctuary/footprints';
import { newSurface } from '../../../stage/fx2d/canvas';

const MOST_WIDTHS = 200;
/** A share of the font size, where no canvas can be had. */
const USUAL_LETTER = 0.58;

const widths = new Map<string, number>();
const pen = newSurface(1, 1);

// What was measured in the stand-in face no longer holds.
if (typeof document !== 'undefined') document.fonts?.addEventListener('loadingdone', () => widths.clear());

export function labelFont(pixels: number, weight = 700): string {
  return `${weight} ${Math.round(pixels * 10) / 10}px ${textFaces()}`;
}

export function textWidth(font: string, text: string): number {
  const key = `${font}|${text}`;
  const known = widths.get(key);
  if (known !== undefined) return known;
  if (widths.size > MOST_WIDTHS) widths.clear();
  const width = measure(font, text);
  widths.set(key, width);
  return width;
}

/** The rules keep apart what stands on the map, labels included. */
export function lendTextMeasure(): void {
  connectTextMeasure((text, fontSize) => textWidth(labelFont(fontSize), text));
}

function measure(font: string, text: string): number {
  if (!pen) return text.length * Number.parseFloat(font.split(' ')[1]) * USUAL_LETTER;
  pen.font = font;
  return pen.measureText(text).width;
}
