// Places a pedestal's frame over its image and tells the viewer where the art, or its platform, lies in it.
// Measures are viewport pixels; only the frame's own style is written in its parent's unzoomed pixels.

import { clamp } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import { rectOf, type ScreenRect } from '../../gate/viewers/placement';
import { tell } from '../host/viewer-host';
import { joined, PLATFORM_FIELDS, TILE_FIELDS } from '../protocol/framing';
import { artShiftOf, artSquare, zoomIn } from './art-shift';
import { type ArtSquare, detailPedestal, LEAST_SIDE, platformUnder } from './platform';
import { DETAIL_KEY, type PedestalViewer } from './state';

/** Room around the art square, in its sides. */
const MARGIN = { tile: 0.18, overHat: 0.5, platform: 0.12 };
/** Room around the platform, in its radii. */
const AROUND = { podiumSide: 1.16, side: 1.12, above: 3, below: 1.3, podiumSkirt: 0.36 };
const MOST_DROP = 0.2;
const LEAST_STAGE_SIDE = 40;
const ANIMATED_ANCESTORS = 7;

/** False while the image is hidden, too small or still making its entrance. */
export function layOut(viewer: PedestalViewer): boolean {
  const { img } = viewer;
  const parent = img.parentElement;
  if (!parent?.offsetWidth || !img.isConnected || isEntering(img)) return false;
  const art = artSquare(viewer.shift?.origin ?? img.getBoundingClientRect(), viewer.objY);
  if (art.s < LEAST_SIDE) return false;
  return viewer.isInTile ? layOutTile(viewer, parent, art) : layOutPlatform(viewer, parent, art);
}

/** What an attack preview may cover: the detail screen, as far as it is in the window. */
function stageRect(rect: ScreenRect, img: Element): ScreenRect {
  const screen = img.closest('.detail2')?.getBoundingClientRect();
  const stage = screen && overlap(screen, rectOf(0, 0, innerWidth, innerHeight));
  return stage && Math.min(stage.width, stage.height) > LEAST_STAGE_SIDE ? stage : rect;
}

function layOutTile(viewer: PedestalViewer, parent: HTMLElement, art: ArtSquare): boolean {
  const { left, s } = art;
  const top = art.top + standOnDetailPedestal(viewer, art, zoomIn(parent));
  const margin = s * MARGIN.tile;
  const above = viewer.hat ? s * MARGIN.overHat : margin;
  const box = confined(viewer, rectOf(left - margin, top - above, left + s + margin, top + s + margin));
  if (!place(viewer, parent, box)) return false;
  viewer.tl = {
    sx: s / box.width,
    sy: s / box.height,
    cx: (2 * (left + s / 2 - box.left)) / box.width - 1,
    cy: 1 - (2 * (top + s / 2 - box.top)) / box.height,
  };
  if (isNews(viewer, joined(viewer.tl, TILE_FIELDS, 4))) tell(viewer, 'tile', { tile: viewer.tl });
  return true;
}

function layOutPlatform(viewer: PedestalViewer, parent: HTMLElement, art: ArtSquare): boolean {
  const { cx, cy, rx, ry } = platformUnder(viewer.img, art);
  const margin = art.s * MARGIN.platform;
  const half = Math.max(art.s / 2 + margin, rx * (viewer.isOnPodium ? AROUND.podiumSide : AROUND.side));
  const top = Math.min(art.top - margin, cy - AROUND.above * ry);
  const foot = cy + (viewer.isOnPodium ? ry + AROUND.podiumSkirt * rx : AROUND.below * ry);
  const box = confined(viewer, rectOf(cx - half, top, cx + half, Math.max(art.top + art.s + margin, foot)));
  if (!place(viewer, parent, box)) return false;
  viewer.plat = {
    cx: (cx - box.left) / box.width,
    cy: (cy - box.top) / box.height,
    rx: rx / box.width,
    ratio: ry / rx,
  };
  if (isNews(viewer, joined(viewer.plat, PLATFORM_FIELDS, 3)))
    tell(viewer, 'platform', { plat: viewer.plat });
  return true;
}

/** Lowers the image until its feet are on the pedestal's centre line. Gives how far it has just moved. */
function standOnDetailPedestal(viewer: PedestalViewer, art: ArtSquare, zoom: number): number {
  const pedestal = viewer.key === DETAIL_KEY ? detailPedestal(viewer.img) : undefined;
  if (!pedestal) return 0;
  const shift = artShiftOf(viewer);
  const feet = art.top - shift.dy * zoom + viewer.feet * art.s;
  const change = clamp(pedestal.cy - feet, 0, MOST_DROP * art.s) / zoom - shift.dy;
  if (Math.abs(change) <= 0.5) return 0;
  shift.dy += change;
  viewer.img.style.translate = `0 ${shift.dy}px`;
  return change * zoom;
}

function confined({ key, img, previewing }: PedestalViewer, box: ScreenRect): ScreenRect {
  if (key !== DETAIL_KEY) return box;
  const hero = img.closest('.cd2-hero')?.getBoundingClientRect();
  const clipped = hero && hero.height > LEAST_SIDE ? overlap(box, hero) : box;
  return previewing ? stageRect(clipped, img) : clipped;
}

function place({ frame, seat }: PedestalViewer, parent: HTMLElement, box: ScreenRect): boolean {
  if (Math.min(box.width, box.height) < LEAST_SIDE) return false;
  const isFixed = seat.seq !== undefined;
  const zoom = isFixed ? 1 : zoomIn(parent);
  const outer = parent.getBoundingClientRect();
  const left = isFixed ? box.left : (box.left - outer.left) / zoom - parent.clientLeft;
  const top = isFixed ? box.top : (box.top - outer.top) / zoom - parent.clientTop;
  const [width, height] = [box.width / zoom, box.height / zoom];
  setFields(frame.style, {
    left: `${left}px`,
    top: `${top}px`,
    width: `${width}px`,
    height: `${height}px`,
  });
  return true;
}

function isNews(viewer: PedestalViewer, values: string): boolean {
  const isSame = viewer.sent === values;
  viewer.sent = values;
  return !isSame;
}

/** Endless animations do not count: there is no waiting for their end. */
function isEntering(element: Element | null, ancestors = ANIMATED_ANCESTORS): boolean {
  if (!element || ancestors < 0) return false;
  const willEnd = ({ playState, effect }: Animation) =>
    playState === 'running' && Number.isFinite(effect?.getComputedTiming().endTime);
  return element.getAnimations?.().some(willEnd) || isEntering(element.parentElement, ancestors - 1);
}

function overlap(one: ScreenRect, other: ScreenRect): ScreenRect {
  return rectOf(
    Math.max(one.left, other.left),
    Math.max(one.top, other.top),
    Math.min(one.right, other.right),
    Math.min(one.bottom, other.bottom),
  );
}
