// The arrow to the nearest pickup. It stays clear of the panel at the top and of the thumb on the stick.
import { distance, type Pickup, type Round, type Spot } from '../../../../game/meta/world/field';
import { fillDisc, stamp } from '../../../../stage/fx2d/canvas';
import { fillPolygon, strokeWith } from '../../../../stage/fx2d/strokes';
import { pickupArt } from '../../../../stage/viewers/protocol/explore-art';
import { type Exploration, project, type View } from '../state';
import { pictureAt } from './art';

/** In the middle of the upper edge. */
export interface Panel {
  halfWidth: number;
  bottom: number;
}

type Room = Pick<View, 'width' | 'height' | 'safeBottom' | 'controls' | 'exit'>;

const GOLD = '#ffce4d';
/** `reach` is from the middle of the disc to the tip of the arrow. */
const SIZE = { disc: 17, picture: 12, reach: 29, inset: 40, gap: 4 };

export function drawPointer(walk: Exploration, left: Pickup[], panel: Panel): void {
  const { pen, view, me, stick } = walk;
  const [nearest] = left.toSorted((one, other) => distance(one, me) - distance(other, me));
  if (!nearest) return;
  const target = project(walk, nearest);
  if (canBeSeen(target, view, panel)) return;
  const { move, baseR, s: scale } = view.controls;
  const { x, y } = pointerPlace(view, target, panel, { ...(stick?.origin ?? move), r: baseR });
  pen.save();
  pen.translate(x, y);
  pen.scale(scale, scale);
  fillDisc(pen, 'rgba(10,12,24,.82)', 0, 0, SIZE.disc);
  strokeWith(pen, GOLD, 2);
  stamp(pen, pictureAt(pickupArt(nearest.kind)), 0, 0, SIZE.picture);
  pen.rotate(Math.atan2(target.y - y, target.x - x));
  pen.globalAlpha = 0.85 + 0.15 * Math.sin(5 * walk.t);
  fillPolygon(pen, GOLD, SIZE.reach, 0, 20, -8, 20, 8);
  pen.restore();
}

/**
 * Where the ray from the middle of the canvas towards `target` leaves the room between the controls. Under the panel it
 * would lie over the walker, so there it steps to the panel's side.
 */
export function pointerPlace(
  { width, height, safeBottom, controls, exit }: Room,
  target: Spot,
  panel: Panel,
  stick: Round,
): Spot {
  const middle = { x: width / 2, y: height / 2 };
  const way = { x: target.x - middle.x, y: target.y - middle.y };
  const clearance = (SIZE.reach + SIZE.gap) * controls.s;
  const inset = SIZE.inset * controls.s;
  const roomDown = middle.y - (way.y < 0 ? exit.y + exit.r + clearance : safeBottom + inset);
  const share = Math.min(
    (middle.x - inset) / Math.abs(way.x),
    roomDown / Math.abs(way.y),
    shareBefore({ x: stick.x - middle.x, y: stick.y - middle.y, r: stick.r + clearance }, way),
  );
  const [across, y] = [way.x * share, middle.y + way.y * share];
  const aside = panel.halfWidth + clearance;
  const meetsPanel = y - SIZE.reach * controls.s < panel.bottom && Math.abs(across) < aside;
  return { x: middle.x + (meetsPanel ? Math.sign(across || 1) * aside : across), y };
}

function canBeSeen({ x, y }: Spot, { width, height }: View, { halfWidth, bottom }: Panel): boolean {
  const isBehindPanel = y < bottom && Math.abs(x - width / 2) < halfWidth;
  return x > 0 && x < width && y > 0 && y < height && !isBehindPanel;
}

/** How much of `way`, from the origin, lies before the circle: all of it and more if they do not meet. */
function shareBefore({ x, y, r }: Round, way: Spot): number {
  const squared = way.x ** 2 + way.y ** 2;
  const along = way.x * x + way.y * y;
  const outside = x ** 2 + y ** 2 - r ** 2;
  const meets = along ** 2 - squared * outside;
  return along > 0 && outside > 0 && meets > 0
    ? (along - Math.sqrt(meets)) / squared
    : Number.POSITIVE_INFINITY;
}
