// How much of the arena a screen shows. The camera and the fair view of competitive matches share these sizes.
import { clamp } from '../../../game/core/numbers';
import type { Point } from '../../../game/sim';

export interface ViewSize {
  /** Screen pixels per arena unit. */
  zoom: number;
  /** Arena units across and along. */
  w: number;
  h: number;
}

const BASE_ZOOM = 0.7;
const SCREEN = { phoneSide: 500, referenceSide: 560, largestScale: 1.9 } as const;
/** From here on a larger window would show more ground, not larger creatures. */
const LARGEST_SIDE = SCREEN.referenceSide * SCREEN.largestScale;
/** The longest phones are two and a half times as long as wide. */
const LONGEST_SHAPE = 2.5;
const OVERVIEW = { zoomFloor: 0.6, referenceSide: 980 } as const;
const CLOSER = {
  creatureHeight: 28,
  screenShare: 0.095,
  halfWidth: 440,
  widthShare: 0.7,
  floor: 0.45,
} as const;

export const FAIR_VIEW_MARGIN = { usual: 60, heist: 230 } as const;

/**
 * The standard view of a window. A browser zoomed out reports a window several times as large, and a narrow strip of one
 * reaches far along its length: neither may show its player more ground than the others see.
 */
export function playView(width: number, height: number): ViewSize {
  const [shorter, longer] = [Math.min(width, height), Math.max(width, height)];
  const shrink = Math.min(1, LARGEST_SIDE / shorter);
  const tighter = Math.min(1, (LONGEST_SHAPE * shorter) / longer);
  const view = viewZoom(width * shrink, height * shrink);
  return { zoom: view.zoom / shrink / tighter, w: view.w * tighter, h: view.h * tighter };
}

export function viewZoom(width: number, height: number): ViewSize {
  const side = Math.min(width, height);
  const scale = side <= SCREEN.phoneSide ? 1 : clamp(side / SCREEN.referenceSide, 1, SCREEN.largestScale);
  return spanned(width, height, BASE_ZOOM * scale);
}

/** The view of somebody who only watches. */
export function overviewZoom(
  width: number,
  height: number,
  arenaWidth: number,
  arenaHeight: number,
): ViewSize {
  const side = Math.min(width, height);
  const floor = Math.min(OVERVIEW.zoomFloor, side / OVERVIEW.referenceSide);
  return spanned(width, height, Math.max(side / Math.hypot(arenaWidth, arenaHeight), floor));
}

/** How far the view may tighten so that creatures read well without the sides closing in. */
export function closerFactor(width: number, height: number): number {
  const { zoom } = viewZoom(width, height);
  const byCreature = (CLOSER.creatureHeight * zoom) / (height * CLOSER.screenShare);
  const byWidth = ((2 * CLOSER.halfWidth * zoom) / width) * CLOSER.widthShare;
  return Math.min(1, Math.max(CLOSER.floor, byCreature, byWidth));
}

/** Whether a point lies in the view around `eye`, turned with the camera and grown by the margin. */
export function inView(
  x: number,
  y: number,
  eye: Readonly<Point>,
  yaw: number,
  view: ViewSize,
  margin: number,
): boolean {
  const dx = x - eye.x;
  const dy = y - eye.y;
  const across = dx * Math.cos(yaw) - dy * Math.sin(yaw);
  const along = -dx * Math.sin(yaw) - dy * Math.cos(yaw);
  return Math.abs(across) <= view.w / 2 + margin && Math.abs(along) <= view.h / 2 + margin;
}

function spanned(width: number, height: number, zoom: number): ViewSize {
  return { zoom, w: width / zoom, h: height / zoom };
}
