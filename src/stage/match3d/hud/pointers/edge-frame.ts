// Places on the inner edge of the screen, where arrows sit, and how they get out of the buttons' way.
import { setFields } from '../../../../game/core/records';
import type { Point } from '../../../../game/sim';
import { type Box, overlaps, type ScreenPoint, type Viewport } from '../screen/viewport';
import { withLabels } from './fighter-room';

const ON_EDGE_WITHIN = 2;
/** From the middle of an arrow to the screen's edge; `safe` of it may lie on a device's own edge. */
const INSET = { usual: 44, underTopRow: 72, safe: 10 } as const;
/** An arrow's label right over the own name would read as one pile with it. In pixels at scale 1. */
const OVER_OWN_NAME = 24;

/** The direction from the middle of the screen. What lies behind the camera projects to the wrong side. */
export function screenBearing(
  { x, y, ok }: ScreenPoint,
  { width, height }: Pick<Viewport, 'width' | 'height'>,
): number {
  return Math.atan2(y - height / 2, x - width / 2) + (ok ? 0 : Math.PI);
}

/** Where a ray from the centre leaves the frame. */
export function edgePoint(centre: Point, angle: number, frame: Box): Point {
  const [dx, dy] = [Math.cos(angle), Math.sin(angle)];
  const toSide = Math.abs(((dx < 0 ? frame.left : frame.right) - centre.x) / dx);
  const toEnd = Math.abs(((dy < 0 ? frame.top : frame.bottom) - centre.y) / dy);
  const distance = Math.min(toSide, toEnd);
  return { x: centre.x + dx * distance, y: centre.y + dy * distance };
}

/** Slides a point along its edge to the nearest place clear of the boxes; it stays when there is none. */
export function avoidHudRects(point: Point, boxes: readonly Box[], frame: Box, margin: number): Point {
  const shown = boxes.filter(({ left, right }) => right > left);
  const isClear = ({ x, y }: Point) =>
    !shown.some((box) => overlaps(box, x - margin, y - margin, x + margin, y + margin));
  if (isClear(point)) return point;

  const onSide = Math.min(Math.abs(point.x - frame.left), Math.abs(point.x - frame.right)) < ON_EDGE_WITHIN;
  const [axis, from, to] = onSide ? (['y', 'top', 'bottom'] as const) : (['x', 'left', 'right'] as const);
  const places = shown
    .flatMap((box) => [box[from] - margin - 0.5, box[to] + margin + 0.5])
    .filter((place) => place >= frame[from] && place <= frame[to])
    .sort((a, b) => Math.abs(a - point[axis]) - Math.abs(b - point[axis]));
  return places.map((place) => ({ ...point, [axis]: place })).find(isClear) ?? point;
}

/**
 * The frame that arrows run along: inside the safe area, under the top row, clear of everything that can be read or
 * pressed, and of the own fighter, which on a low screen reaches up to it.
 */
export class EdgeFrame {
  private readonly frame: Box = { left: 0, top: 0, right: 0, bottom: 0 };
  private readonly hero: Box = { left: 0, top: 0, right: 0, bottom: 0 };
  private readonly obstacles: readonly Box[];

  /** Make it after the elements that it is to avoid. The boxes of `others` may change. */
  constructor(
    private readonly viewport: Viewport,
    others: readonly Box[] = [],
  ) {
    const fixed = viewport.watchAll(
      '.stick, .btn.ctl, .hud-card, .hud-left, .pausebtn, .mh, .mh-side, .storm-pill',
    );
    this.obstacles = [...fixed, this.hero, ...others];
  }

  /** A labelled arrow sits at the very edge, on a wide screen also between the displays of the top row. */
  place(angle: number, label?: Readonly<{ inset: number; room: number }>): Point {
    const { frame, viewport } = this;
    const { width, height, safe, scale } = viewport;
    const side = label?.inset ?? INSET.usual;
    const top = label && width > height ? label.inset : INSET.underTopRow * scale;
    withLabels(setFields(this.hero, viewport.hero), scale).top -= OVER_OWN_NAME * scale;
    frame.left = Math.max(side, safe.left + side - INSET.safe);
    frame.right = width - Math.max(side, safe.right + side - INSET.safe);
    frame.top = safe.top + top;
    frame.bottom = height - Math.max(INSET.usual, safe.bottom + INSET.usual - INSET.safe);
    const point = edgePoint({ x: width / 2, y: height / 2 }, angle, frame);
    return avoidHudRects(point, this.obstacles, frame, Math.max(24, 0.04 * height) + (label?.room ?? 0));
  }
}
