// Dressed stone for the heist arenas: bevelled blocks with a light top, a bright edge and a dark flank.
import { ExtrudeGeometry, RingGeometry, Shape, ShapeGeometry, Vector2 } from 'three';
import { TAU } from '../../../../../game/core/numbers';
import {
  type ColorRule,
  colorMix,
  type GroundPoint,
  type Outline,
  pointAround,
  rectangleOutline,
  shaded,
} from '../../../../kit3d/geometry';
import { chamfered } from '../../../scenery/stonework/slab-outlines';
import type { Workbench } from '../../../scenery/stonework/workbench';
import type { Footprint } from '../footprint';

export interface Stone {
  top: number;
  edge: number;
  flank: number;
  glow?: number;
}

interface Course {
  from: number;
  to: number;
  bevel: number;
  /** Factor on all its colours, so that neighbours differ. */
  shade?: number;
}

interface Inlay {
  color: number;
  glow?: number;
}

export const FOOT_HEIGHT = 8;
/** Below every angle of a block, so that each face keeps its own normal and colour. */
const CRISP = 15;
const FACING = { top: 0.95, edge: 0.3 };
const FLANK_FOOT_SHADE = 0.7;
const CORNER = 5;
/** Far enough above its stone not to flicker. */
const INLAY_LIFT = 0.8;

/** A rectangle with cut corners, measured along and across an obstacle. */
export function panel(
  box: Footprint,
  along: number,
  length: number,
  across: number,
  corner = CORNER,
): Outline {
  const [width, , depth] = box.size(Math.max(1, length), 0, Math.max(1, across));
  return chamfered(rectangleOutline(box.at(along), width / 2, depth / 2), corner);
}

/** With a multiple of four sides, one of them faces the camera. */
export function polygon(centre: GroundPoint, radius: number, sides = 8): Outline {
  return Array.from({ length: sides }, (_, side) =>
    pointAround(centre, (TAU * (side + 0.5)) / sides, radius),
  );
}

export function star(centre: GroundPoint, outer: number, inner: number, rays: number): Outline {
  return Array.from({ length: 2 * rays }, (_, tip) =>
    pointAround(centre, (Math.PI * tip) / rays, tip % 2 === 0 ? outer : inner),
  );
}

/** The flank stands on the outline; the bevels cut inward from it. */
export function layBlock(bench: Workbench, outline: Outline, course: Course, stone: Stone): void {
  const { from, to, bevel } = course;
  // The lower bevel is sunk into whatever carries the block.
  const block = new ExtrudeGeometry(shapeOf(outline), {
    depth: to - from - bevel,
    bevelThickness: bevel,
    bevelSize: bevel,
    bevelOffset: -bevel,
    bevelSegments: 1,
  }).rotateX(-Math.PI / 2);
  bench.bake(block, { lift: from }, { color: stoneColor(stone, course), crease: CRISP, glow: stone.glow });
}

/** The dark line that shows where fighters are stopped. */
export function layFoot(bench: Workbench, outline: Outline, color: number): void {
  layBlock(
    bench,
    outline,
    { from: 0, to: FOOT_HEIGHT, bevel: 1.5 },
    { top: color, edge: color, flank: color },
  );
}

/** Returns the height for an inlay on top of this one. */
export function layInlay(bench: Workbench, outline: Outline, on: number, inlay: Inlay): number {
  const lift = on + INLAY_LIFT;
  bench.bake(
    new ShapeGeometry(shapeOf(outline)).rotateX(-Math.PI / 2),
    { lift },
    { ...inlay, crease: CRISP },
  );
  return lift;
}

export function layRing(
  bench: Workbench,
  at: GroundPoint,
  [inner, outer]: readonly [number, number],
  on: number,
  inlay: Inlay,
): void {
  const ring = new RingGeometry(inner, outer, bench.byDetail(32, 20)).rotateX(-Math.PI / 2);
  bench.bake(ring, { at, lift: on + INLAY_LIFT }, { ...inlay, crease: CRISP });
}

function shapeOf(outline: Outline): Shape {
  return new Shape(outline.map(({ x, y }) => new Vector2(x, -y)));
}

function stoneColor({ top, edge, flank }: Stone, { from, to, bevel, shade = 1 }: Course): ColorRule {
  const low = shaded(flank, FLANK_FOOT_SHADE);
  return (_x, y, _z, normalY) => {
    if (normalY > FACING.top) return shaded(top, shade);
    if (normalY > FACING.edge) return shaded(edge, shade);
    return colorMix(low, flank, (y - from) / (to - bevel - from)).multiplyScalar(shade);
  };
}
