// On a podium the live model has a size and place of its own, so the still is moved there before it gives way.

import { reducedMotion } from '../../../base/ui/feel/motion';
import { clamp } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import { loadPicture } from '../../creatures2d/stills/hand-over';
import type { ScreenRect } from '../../gate/viewers/placement';
import { readPixels } from '../../kit3d/models/stills';
import { type FigureBox, PLATFORM_FIELDS } from '../protocol/framing';
import { type ArtSquare, LEAST_SIDE } from './platform';
import type { ArtShift, PedestalViewer } from './state';

/**
 * Works out how far the still must travel and grow for its figure to cover the live model's, and
 * writes that to the image's style. Rectangles are compared in viewport pixels, while the styles
 * are in the parent's unzoomed pixels. `viewer.shift` holds the state: the layout adds `dy` to it
 * and measures from its `origin`, and `resetArtShift` forgets it all. `measureStill` supplies the
 * figure's box, in shares of the picture from 0 to 1.
 */
const CLOSE_ENOUGH = { platform: 0.03, scale: 0.03, pixels: 2 };
const SCALE = { least: 0.3, most: 2.5 };
const SCAN = { side: 128, opaqueAbove: 150 };

/** The part of the image's box that holds the square picture. */
export function artSquare({ left, top, width, height }: ScreenRect, objY: number): ArtSquare {
  // A box 200 wide and 300 high at `objY` 0.5 gives a side of 200, starting 50 below the box's
  // top.
  const s = Math.min(width, height);
  return { left: left + (width - s) / 2, top: top + (height - s) * objY, s };
}

export function zoomIn(parent: HTMLElement): number {
  // The rectangle includes CSS transforms and `offsetWidth` does not. A parent without width gives
  // 0/0, which becomes 1.
  return parent.getBoundingClientRect().width / parent.offsetWidth || 1;
}

export function artShiftOf(viewer: PedestalViewer): ArtShift {
  viewer.shift ??= { dy: 0, tx: 0, ty: 0, scale: 1 };
  return viewer.shift;
}

/** True when the image has been set moving. */
export function morphArt(viewer: PedestalViewer): boolean {
  const { img, frame, box, plat } = viewer;
  if (!viewer.isOnPodium || !box || !plat || !viewer.art0 || !img.parentElement) return false;
  // The viewer's own account of the platform must match the last layout first, or the live figure
  // would be sought in the wrong place.
  if (PLATFORM_FIELDS.some((field) => Math.abs(plat[field] - box.plat[field]) > CLOSE_ENOUGH.platform))
    return false;
  const shift = artShiftOf(viewer);
  // Taken once, before the image is moved here, so that later calls do not add one shift to
  // another.
  shift.origin ??= img.getBoundingClientRect();
  const art = artSquare(shift.origin, viewer.objY);
  if (art.s < LEAST_SIDE) return false;

  const zoom = zoomIn(img.parentElement);
  const still = figureIn({ ...art, width: art.s, height: art.s }, asShown(img, viewer.stillBox ?? box.still));
  const live = figureIn(frame.getBoundingClientRect(), box.live);
  // The 1 avoids division by zero. A live figure 300 high over a still of 100 asks for 3 and gets
  // 2.5.
  const scale = clamp(live.height / Math.max(still.height, 1), SCALE.least, SCALE.most);
  const [tx, ty] = [(live.x - still.x) / zoom, (live.bottom - still.bottom) / zoom];
  const isInPlace = Math.max(Math.abs(tx - shift.tx), Math.abs(ty - shift.ty)) <= CLOSE_ENOUGH.pixels;
  // Differences this small are left alone, which keeps repeated calls from restarting the
  // transition.
  if (isInPlace && Math.abs(scale - shift.scale) <= CLOSE_ENOUGH.scale) return false;

  setFields(shift, { tx, ty, scale });
  // Scaling happens around the middle of the still's feet, so the translation alone decides where
  // the feet end up.
  setFields(img.style, {
    transformOrigin: `${(still.x - shift.origin.left) / zoom}px ${(still.bottom - shift.origin.top) / zoom}px`,
    transition: reducedMotion() ? 'none' : 'translate .3s ease, scale .3s ease',
    translate: `${tx}px ${ty}px`,
    scale: String(scale),
  });
  return true;
}

export function resetArtShift(viewer: PedestalViewer): void {
  const { dy = 0, tx = 0, ty = 0, scale = 1 } = viewer.shift ?? {};
  viewer.shift = undefined;
  if (dy || tx || ty || scale !== 1)
    setFields(viewer.img.style, { transition: '', translate: '', scale: '', transformOrigin: '' });
}

/** The opaque part of a still. */
export async function measureStill(address: string): Promise<FigureBox | undefined> {
  const { side, opaqueAbove } = SCAN;
  const picture = await loadPicture(address);
  const pixels = picture && readPixels(picture, side, side);
  const box = { x0: 1, x1: 0, y0: 1, y1: 0 };
  // The box starts inside out; without an opaque pixel `y1` stays 0 and the result is undefined.
  // Pixel 300 is column 44 of row 2 and spans 44/128 to 45/128 across.
  for (let i = 0; pixels && i < side * side; i++) {
    if (pixels[i * 4 + 3] <= opaqueAbove) continue;
    const [x, y] = [i % side, Math.floor(i / side)];
    box.x0 = Math.min(box.x0, x / side);
    box.x1 = Math.max(box.x1, (x + 1) / side);
    box.y0 = Math.min(box.y0, y / side);
    box.y1 = Math.max(box.y1, (y + 1) / side);
  }
  return box.y1 > 0 ? box : undefined;
}

function asShown(img: Element, box: FigureBox): FigureBox {
  // A mirrored still has its figure on the other side: 0.2 to 0.5 becomes 0.5 to 0.8.
  const isMirrored = getComputedStyle(img).transform.startsWith('matrix(-');
  return isMirrored ? { ...box, x0: 1 - box.x1, x1: 1 - box.x0 } : box;
}

function figureIn(rect: Omit<ScreenRect, 'right' | 'bottom'>, { x0, x1, y0, y1 }: FigureBox) {
  return {
    x: rect.left + ((x0 + x1) / 2) * rect.width,
    bottom: rect.top + y1 * rect.height,
    height: (y1 - y0) * rect.height,
  };
}
