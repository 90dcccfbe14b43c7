// Where each hat's picture rests on a head, and the rule that puts it on one creature's.
import { own } from '../../../game/core/own';

/** In pixels of the hat's picture, which is painted for a head that faces right. */
export interface HatSeat {
  /** The point that rests on the head. */
  readonly sx: number;
  readonly sy: number;
  /** The width that covers `k` hat scales. */
  readonly span: number;
  readonly k: number;
  /** The tilt that the picture has by itself. */
  readonly ang: number;
  /** The opening of the hat, whose lower part is rubbed out when it is worn. */
  readonly cut?: readonly [x: number, y: number, rx: number, ry: number, turn: number];
  readonly star?: readonly [x: number, y: number, radius: number];
  /** Squash, upright and across. */
  readonly sq?: number;
  readonly sqx?: number;
  /** Moves the seat down and towards the back of the head, in hat scales. */
  readonly drop?: number;
  readonly back?: number;
}

/** A head in its art square: place and size in shares of the side, tilt clockwise, facing 1 (right) or -1. */
export type HatAnchor = readonly [x: number, y: number, angle: number, size: number, facing: number];

export interface HatPlacement {
  x: number;
  y: number;
  /** Shares of the art square for one pixel of the picture, across and upright. */
  s: number;
  sy: number;
  rot: number;
  face: number;
  st: HatSeat;
}

export const PICTURE_SIZES = {
  santa: [392, 320],
  beanie: [304, 360],
  earmuffs: [376, 320],
  elf: [348, 340],
  antlers: [392, 388],
  tophat: [360, 344],
  ginger: [336, 320],
  northstar: [344, 408],
} as const;

export type HatId = keyof typeof PICTURE_SIZES;

export const SEAT: Readonly<Record<HatId, HatSeat>> = {
  santa: { sx: 258, sy: 246, span: 250, k: 0.9, ang: -0.28, cut: [262, 236, 88, 24, -0.3] },
  beanie: { sx: 160, sy: 286, span: 250, k: 0.9, ang: -0.12, cut: [158, 278, 118, 24, -0.12] },
  earmuffs: { sx: 180, sy: 228, span: 192, k: 0.56, ang: 0, sqx: 0.8, drop: 0.12, back: 0.3 },
  elf: { sx: 216, sy: 262, span: 240, k: 0.86, ang: -0.4, cut: [217, 257, 104, 34, -0.4] },
  antlers: { sx: 200, sy: 236, span: 206, k: 0.8, ang: 0, sq: 0.9, drop: -0.06 },
  tophat: { sx: 205, sy: 280, span: 250, k: 0.84, ang: -0.2, cut: [205, 274, 104, 30, -0.2] },
  ginger: { sx: 180, sy: 256, span: 260, k: 0.86, ang: -0.05, cut: [180, 250, 120, 36, -0.05] },
  northstar: { sx: 172, sy: 312, span: 300, k: 0.84, ang: 0, star: [180, 86, 70] },
};

export const HAT_SCALE = { headShare: 0.58, most: 0.36 };
/** How much of the head's tilt a hat follows, and how much of its picture's own tilt is taken back. */
const TILT = { followed: 0.75, takenBack: 0.5 };

export function place(
  id: string | null | undefined,
  anchor: HatAnchor | null | undefined,
): HatPlacement | null {
  const seat = own(SEAT, id);
  if (!seat || !anchor) return null;
  const [x, y, angle, size, facing] = anchor;
  const face = facing < 0 ? -1 : 1;
  const scale = Math.min(size / HAT_SCALE.headShare, HAT_SCALE.most);
  const unit = (seat.k * scale) / seat.span;
  return {
    x: x - (seat.back ?? 0) * scale * face,
    y: y + (seat.drop ?? 0) * scale,
    s: unit * (seat.sqx ?? 1),
    sy: unit * (seat.sq ?? 1),
    rot: TILT.followed * angle - TILT.takenBack * seat.ang * face,
    face,
    st: seat,
  };
}
