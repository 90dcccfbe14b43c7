// The arrow to the nearest pickup while that is off the screen, or under a control. It keeps to the screen's edge, clear of
// the controls and the panel.
import { TAU } from '../../../../game/core/numbers';
import { distance, type Round, type Spot } from '../../../../game/meta/world/field';
import { fillDisc, type Pen, stamp } from '../../../../stage/fx2d/canvas';
import { strokeWith } from '../../../../stage/fx2d/strokes';
import { pickupArt } from '../../../../stage/viewers/protocol/explore-art';
import { type Exploration, isInView, project, type View } from '../state';
import { pictureAt } from './art';
import type { Panel } from './panel';

type Room = Pick<View, 'width' | 'height' | 'safeBottom' | 'controls' | 'exit'>;

const GOLD = '#ffce4d';
const PIN_EDGE = 'rgba(26,16,44,.7)';
/** `reach` is from the middle of the disc to the tip of the arrow. */
const SIZE = { disc: 16, rim: 18.5, picture: 12, reach: 29, inset: 40, gap: 12 };
/** A pickup with its middle this close to what covers it is hardly seen. */
const HIDDEN_WITHIN = 14;
/** With its middle this far off the screen, enough of it still shows. */
const SHOWS_BEYOND = 18;

export function drawPointer(walk: Exploration, panel: Panel): void {
  const { pen, view, me, stick } = walk;
  const left = walk.chests.filter(({ taken }) => !taken);
  const [nearest] = left.sort((one, other) => distance(one, me) - distance(other, me));
  if (!nearest) return;
  const target = project(walk, nearest);
  const { move, baseR, s: scale } = view.controls;
  const thumb = { ...(stick?.origin ?? move), r: baseR };
  if (canBeSeen(target, view, stick && thumb)) return;
  const { x, y } = pointerPlace(view, target, panel, thumb);
  pen.save();
  pen.translate(x, y);
  pen.scale(scale, scale);
  // Not from here: beside the panel, it would point into that.
  const way = Math.atan2(target.y - view.height / 2, target.x - view.width / 2);
  pen.globalAlpha = 0.85 + 0.15 * Math.sin(5 * walk.t);
  fillPin(pen, way);
  pen.globalAlpha = 1;
  fillDisc(pen, '#12162a', 0, 0, SIZE.disc);
  stamp(pen, pictureAt(pickupArt(nearest.kind)), 0, 0, SIZE.picture);
  pen.restore();
}

/** A golden drop around the disc: its rim runs out into the tip. */
function fillPin(pen: Pen, way: number): void {
  const { rim, reach } = SIZE;
  const shoulder = Math.acos(rim / reach);
  pen.beginPath();
  pen.arc(0, 0, rim, way + shoulder, way + TAU - shoulder);
  pen.lineTo(reach * Math.cos(way), reach * Math.sin(way));
  pen.closePath();
  strokeWith(pen, PIN_EDGE, 3);
  pen.fillStyle = GOLD;
  pen.fill();
}

/**
 * Where the ray from the middle of the canvas towards `target` leaves the room between the controls. Held sideways the
 * walker is close below the panel, so there it steps to the panel's side; held upright it stays below.
 */
export function pointerPlace(
  { width, height, safeBottom, controls, exit }: Room,
  target: Spot,
  panel: Pick<Panel, 'halfWidth' | 'bottom'>,
  stick: Round,
): Spot {
  const middle = { x: width / 2, y: height / 2 };
  const way = { x: target.x - middle.x, y: target.y - middle.y };
  const clearance = (SIZE.reach + SIZE.gap) * controls.s;
  const inset = SIZE.inset * controls.s;
  const top = height > width ? Math.max(panel.bottom, exit.y + exit.r) + clearance : exit.y;
  const roomDown = way.y < 0 ? middle.y - top : middle.y - safeBottom - inset;
  const share = Math.min(
    (middle.x - inset) / Math.abs(way.x),
    roomDown / Math.abs(way.y),
    ...[stick, exit].map(({ x, y, r }) =>
      shareBefore({ x: x - middle.x, y: y - middle.y, r: r + clearance }, way),
    ),
  );
  const [across, y] = [way.x * share, middle.y + way.y * share];
  const aside = panel.halfWidth + clearance;
  const meetsPanel = y - clearance < panel.bottom && Math.abs(across) < aside;
  return { x: middle.x + (meetsPanel ? Math.sign(across || 1) * aside : across), y };
}

/** The stick hides things only while a thumb holds it. */
function canBeSeen(target: Spot, view: View, thumb: Round | undefined): boolean {
  const isBehindControl = [thumb, view.exit].some(
    (control) => control && distance(control, target) < control.r + HIDDEN_WITHIN,
  );
  return isInView(view, target, SHOWS_BEYOND) && !isBehindControl;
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
