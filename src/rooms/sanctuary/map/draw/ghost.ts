// What is being placed, where the finger holds it, and the room that it and its neighbours need.

import { S } from '../../../../base/save';
import { TAU } from '../../../../game/core/numbers';
import { isHiddenType } from '../../../../game/meta/sanctuary/catalogue';
import {
  artRect,
  layoutLevel,
  protectedRect,
  protectedRectOf,
} from '../../../../game/meta/sanctuary/footprints';
import { facilityOf } from '../../../../game/meta/sanctuary/records';
import { type Point, type Rect, shifted } from '../../../../game/meta/sanctuary/shapes';
import type { Pen } from '../../../../stage/fx2d/canvas';
import { strokeWith } from '../../../../stage/fx2d/strokes';
import type { Placing } from '../state';
import { drawBuilding } from './buildings';
import { drawDecoration } from './land/decorations';
import { pictureAt } from './pictures';
import type { Scene } from './scene';

/**
 * The room is filled faintly and edged strongly, so that the ground stays visible through it.
 */
const FITS = { fill: 'rgba(74,222,128,0.14)', edge: 'rgba(74,222,128,0.95)' };
const FAILS = { fill: 'rgba(255,90,90,0.18)', edge: 'rgba(255,90,90,0.95)' };
const NEIGHBOUR = 'rgba(255,255,255,0.35)';
/** A still is a square around its building, whose foot stands at this height. */
const STILL = { share: 1.25, foot: 0.82 };
const CORNER = 14;
const OPACITY = { building: 0.85, decoration: 0.8 };
const DECORATION_RING = 30;

/** Over the 3D view the ghost is a picture of the 3D building. */
export function drawGhost(scene: Scene, { what, spot, isValid }: Placing, isDrawnIn3d: boolean): void {
  // Without a spot there is nowhere to draw, so neither the ghost nor the neighbours' rooms show.
  if (!spot) return;
  const { pen, sancMap } = scene;
  const look = isValid ? FITS : FAILS;
  pen.save();
  if (what.kind === 'decoration') {
    pen.globalAlpha = OPACITY.decoration;
    drawDecoration(pen, what.name, spot, what.width);
    // Back to full strength, so that only the decoration is see-through and not its ring.
    pen.globalAlpha = 1;
    pen.beginPath();
    // 30 wide to either side and 21 up and down, so the ring looks as if it lay on the ground.
    pen.ellipse(spot.x, spot.y, DECORATION_RING, 0.7 * DECORATION_RING, 0, 0, TAU);
    pen.setLineDash([6, 4]);
    strokeWith(pen, look.edge, 2.5);
  } else {
    const moved = what.kind === 'moved' ? facilityOf(S, what.facilityId) : undefined;
    for (const facility of sancMap.facilities) {
      // Compared by identity: this works as long as `facilityOf` gives the very object from the
      // list. A moved facility must not be outlined as its own neighbour.
      if (facility === moved || isHiddenType(facility.type)) continue;
      traceRoom(pen, protectedRectOf(facility));
      pen.setLineDash([6, 5]);
      strokeWith(pen, NEIGHBOUR, 1.5);
    }
    // A moved facility keeps the level that its layout goes by; a new one starts at 1, as does one
    // whose id is not found.
    const building = { type: what.type, level: moved ? layoutLevel(moved) : 1 };
    // Drawn before the opacity is lowered, so the edge keeps its full strength and the building
    // stands over the room.
    drawRoom(pen, shifted(protectedRect(building.type, building.level), spot), look);
    pen.globalAlpha = OPACITY.building;
    // `drawStill` paints as it is asked. Only the plain map, or a still that is not there, leads
    // on to `drawBuilding`.
    if (!isDrawnIn3d || !drawStill(pen, building, spot)) drawBuilding(pen, building, spot);
  }
  pen.restore();
}

function drawRoom(pen: Pen, room: Rect, { fill, edge }: typeof FITS): void {
  traceRoom(pen, room);
  pen.fillStyle = fill;
  pen.fill();
  pen.setLineDash([8, 5]);
  strokeWith(pen, edge, 2.5);
  // The building comes next under the same saved state, and the outlines of one drawn by hand
  // would otherwise be dashed.
  pen.setLineDash([]);
}

/** False while there is no picture. */
function drawStill(pen: Pen, { type, level }: { type: string; level: number }, spot: Point): boolean {
  const picture = pictureAt(`assets/sanctuary/3d/${type}-${level}.webp`);
  if (!picture) return false;
  const { x0, x1, y1 } = shifted(artRect(type, level), spot);
  // Art 200 wide gives a square of 250, centred on it. Its top lies 205 above the lower edge of
  // the art, which puts the building's foot on that edge and leaves 45 below.
  const side = STILL.share * (x1 - x0);
  pen.drawImage(picture, (x0 + x1 - side) / 2, y1 - STILL.foot * side, side, side);
  return true;
}

/**
 * Only traces the path, replacing the one before; the caller decides on fill, dashes and stroke.
 */
function traceRoom(pen: Pen, { x0, y0, x1, y1 }: Rect): void {
  pen.beginPath();
  pen.roundRect(x0, y0, x1 - x0, y1 - y0, CORNER);
}
