// Where each frame lies on its sheet. The forge packs by this and the game reads by it, so there is no
// second record to keep in step.
import { FRAMES, type FrameName, SHEETS, type SheetName } from './frames';

export const SHEET_WIDTH = 2048;
/** Keeps neighbours from showing at a frame's edge. */
const GAP = 2;

export interface FramePlace {
  sheet: SheetName;
  x: number;
  y: number;
  width: number;
  height: number;
}

interface SheetLayout {
  height: number;
  places: ReadonlyMap<FrameName, FramePlace>;
}

/** Rows from the tallest frames to the lowest. */
export function layOutSheet(sheet: SheetName): SheetLayout {
  const names = (Object.keys(SHEETS[sheet]) as FrameName[]).sort(
    (first, second) => FRAMES[second][1] - FRAMES[first][1],
  );
  const places = new Map<FrameName, FramePlace>();
  let x = 0;
  let y = 0;
  let rowHeight = 0;
  for (const name of names) {
    const [width, height] = FRAMES[name];
    if (x + width > SHEET_WIDTH) {
      x = 0;
      y += rowHeight + GAP;
      rowHeight = 0;
    }
    places.set(name, { sheet, x, y, width, height });
    x += width + GAP;
    rowHeight = Math.max(rowHeight, height);
  }
  return { height: y + rowHeight, places };
}
