// Where a fighter's body is seen. It leans away from the camera and so reaches far up the screen from its ring: whatever
// belongs beside it, a blow or a shot that leaves its mouth, has to keep clear of all that.
import type { Fighter, Point } from '../../../game/sim';

/** The oval that it covers, in its radii: how far up from its feet the middle lies, and half its sides. */
const OVAL = { up: 1.45, wide: 1.6, high: 2 } as const;
/** What hangs in the air is seen so much farther up the ground for each unit of height. */
const UP_FOR_HEIGHT = 0.53;
/** Over its head hangs its health: what strikes from there is seen beside the head, at most so far up. */
const HIGHEST_SIDE = 0.3;

type Body = Readonly<Pick<Fighter, 'x' | 'y' | 'r'>>;

/** How far from the middle of the body something is seen: 1 at its edge. */
export function outOfBody({ x, y, r }: Body, at: Readonly<Point>, height: number): number {
  const up = y - at.y + UP_FOR_HEIGHT * height;
  return Math.hypot((at.x - x) / (OVAL.wide * r), (up - OVAL.up * r) / (OVAL.high * r));
}

/** Writes the place at the edge of the body where a blow from `from` is seen, and answers its side. One from nowhere strikes the back. */
export function edgeOfBody(
  { x, y, r, aim }: Body & Readonly<Pick<Fighter, 'aim'>>,
  from: Readonly<Point>,
  height: number,
  edge: Point,
): number {
  let heading = from.x === x && from.y === y ? aim + Math.PI : Math.atan2(from.y - y, from.x - x);
  if (Math.sin(heading) < -Math.sin(HIGHEST_SIDE))
    heading = Math.cos(heading) < 0 ? HIGHEST_SIDE - Math.PI : -HIGHEST_SIDE;
  edge.x = x + OVAL.wide * r * Math.cos(heading);
  edge.y = y + r * (OVAL.high * Math.sin(heading) - OVAL.up) + UP_FOR_HEIGHT * height;
  return heading;
}
