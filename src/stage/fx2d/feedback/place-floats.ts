// Where a floating text stands: on the canvas, clear of the controls, and below the words that are there already.

import { clamp } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';

/** A text by the middle of its baseline, with half its width and its line's height. */
export interface PlacedText {
  x: number;
  y: number;
  hw: number;
  lh: number;
}

export interface Avoided {
  x0: number;
  x1: number;
  y0: number;
  y1: number;
  /** It hangs from the top edge, so texts leave it downwards. */
  top?: boolean;
}

export const LINE_GAP = 4;
const MARGIN = 10;
/** A text that is farther off the canvas than this belongs to something out of sight, and stays there. */
const NEAR = { side: 60, above: 30, below: 40 };
const CALLOUT_TOP = 64;
const MOST_LINES_DOWN = 6;

export function keepInSight(
  text: PlacedText,
  width: number,
  height: number,
  isCallout: boolean,
  avoid: readonly Avoided[],
): void {
  const isNear =
    text.x >= -NEAR.side &&
    text.x <= width + NEAR.side &&
    text.y >= -NEAR.above &&
    text.y <= height + NEAR.below;
  if (!(width > 0 && isNear)) return;
  const inset = text.hw + MARGIN;
  text.x = width > 2 * inset ? clamp(text.x, inset, width - inset) : width / 2;
  text.y = Math.min(Math.max(text.y, isCallout ? CALLOUT_TOP : text.lh - LINE_GAP + MARGIN), height - MARGIN);
  for (const box of avoid) stepOutOf(text, box, width);
}

export function stackBelow(text: PlacedText, placed: readonly PlacedText[]): void {
  const overlaps = (other: PlacedText) =>
    Math.abs(other.x - text.x) < other.hw + text.hw &&
    Math.abs(other.y - text.y) < (other.lh + text.lh) / 2 - 1e-9;
  for (let moves = 0; moves < MOST_LINES_DOWN; moves++) {
    const other = placed.find(overlaps);
    if (!other) return;
    text.y = other.y + (other.lh + text.lh) / 2;
  }
}

function stepOutOf(text: PlacedText, { x0, x1, y0, y1, top }: Avoided, width: number): void {
  const { x, y, hw } = text;
  const tall = text.lh - LINE_GAP;
  if (x + hw <= x0 || x - hw >= x1 || y + LINE_GAP <= y0 || y - tall >= y1) return;
  const [left, right, above] = [x0 - hw - 2, x1 + hw + 2, y0 - 6];
  const ways = [
    left >= hw + MARGIN && { x: left, y },
    right <= width - hw - MARGIN && { x: right, y },
    top ? { x, y: y1 + text.lh } : above - tall > MARGIN && { x, y: above },
  ].filter((way) => way !== false);
  const lengthOf = (way: { x: number; y: number }) => Math.hypot(way.x - x, way.y - y);
  const [nearest] = ways.sort((one, other) => lengthOf(one) - lengthOf(other));
  setFields(text, nearest);
}
