// Collects coloured triangles straight into one part. Far quicker than baking primitives, for what stands in hundreds.
import { type Color, Vector3 } from 'three';
import { TAU } from '../../../../game/core/numbers';
import { colorMix, type FormationPart, type Tone } from '../../../kit3d/geometry';
import { CornerWriter } from './corner-writer';

export interface Corner {
  at: Vector3;
  color: Color;
  /** Without one, the face is flat. */
  normal?: Vector3;
  glow?: number;
}

/** One circle of a turned shape. */
export type Hoop = readonly [radius: number, height: number, tone: Tone, glow?: number];

export interface Ball {
  centre: Vector3;
  radius: number;
}

interface Turning {
  sides: number;
  faceted?: boolean;
  /** The shape's axis; upright without. */
  axis?: Vector3;
  turn?: number;
  /** Share by which every other side is drawn in. */
  ribs?: number;
}

export const UP = new Vector3(0, 1, 0);
export const ORIGIN = new Vector3();

const DOWN = new Vector3(0, -1, 0);
const edge = new Vector3();
const flat = new Vector3();

export class Sheet {
  private readonly corners = new CornerWriter();

  /** A convex face, counter-clockwise from outside. */
  face(...corners: Corner[]): void {
    for (let last = 2; last < corners.length; last++)
      this.triangle(corners[0], corners[last - 1], corners[last]);
  }

  /** Turns the hoops, from the lowest up, around an axis through `foot`. */
  lathe(
    foot: Vector3,
    hoops: readonly Hoop[],
    { sides, faceted, axis = UP, turn = 0, ribs = 0 }: Turning,
  ): void {
    const spokes = spokesAround(axis, sides, turn);
    const loops = hoops.map(([radius, height, tone, glow], level) => {
      const [below, above] = [hoops[level - 1] ?? hoops[level], hoops[level + 1] ?? hoops[level]];
      const color = colorMix(tone, tone, 0);
      return spokes.map((spoke, side): Corner => {
        const reach = radius * (1 - ribs * (side % 2));
        const at = foot.clone().addScaledVector(spoke, reach).addScaledVector(axis, height);
        if (faceted) return { at, color, glow };
        const normal = spoke.clone().multiplyScalar(above[1] - below[1]);
        return { at, color, glow, normal: normal.addScaledVector(axis, below[0] - above[0]).normalize() };
      });
    });
    this.skin(loops);
  }

  /** A limb along the points that tapers between the two radii, `dark` below and `light` on its back. */
  tube(
    points: readonly Vector3[],
    radii: readonly [number, number],
    [dark, light]: readonly Tone[],
    sides = 5,
  ): void {
    let across: Vector3 | undefined;
    const loops = points.map((point, index) => {
      const axis = (points[index + 1] ?? point)
        .clone()
        .sub(points[index - 1] ?? point)
        .normalize();
      const spokes = spokesAround(axis, sides, 0, across);
      across = spokes[0];
      const radius = radii[0] + ((radii[1] - radii[0]) * index) / (points.length - 1);
      return spokes.map((normal) => ({
        at: point.clone().addScaledVector(normal, radius),
        color: colorMix(dark, light, 0.3 + 0.7 * normal.y),
        normal,
      }));
    });
    this.skin(loops);
  }

  /** A pointed leaf that lies on a surface facing `normal` and lifts its tip off it. `turn` is from downhill. */
  leaf(root: Vector3, normal: Vector3, turn: number, length: number, [base, tip]: readonly Color[]): void {
    const [along, across] = spokesAround(normal, 4, turn, normal.y < 0.99 ? DOWN : undefined);
    const point = (ahead: number, aside: number, color: Color): Corner => ({
      at: root
        .clone()
        .addScaledVector(along, ahead * length)
        .addScaledVector(across, aside * length)
        .addScaledVector(normal, 0.16 * ahead * length),
      normal,
      color,
    });
    this.face(
      point(0, 0.14, base),
      point(0.55, 0.36, tip),
      point(1, 0, tip),
      point(0.55, -0.36, tip),
      point(0, -0.14, base),
    );
  }

  /** Leaves out what lies within one of the balls, where nobody sees it. */
  hollow(balls: readonly Ball[]): void {
    const { corners } = this;
    const { positions, count } = corners;
    let kept = 0;
    let from = 0;
    for (let corner = 0; corner <= count; corner += 3) {
      if (corner < count && !balls.some((ball) => holdsFace(ball, positions, 3 * corner))) continue;
      if (from > kept) corners.move(kept, from, corner);
      kept += corner - from;
      from = corner + 3;
    }
    corners.count = kept;
  }

  /** Ends the sheet. */
  part(): FormationPart {
    return this.corners.take();
  }

  private skin(loops: readonly Corner[][]): void {
    for (let level = 1; level < loops.length; level++) {
      const [low, high] = [loops[level - 1], loops[level]];
      for (let side = 0; side < low.length; side++) {
        const next = (side + 1) % low.length;
        this.triangle(low[side], high[side], high[next]);
        this.triangle(low[side], high[next], low[next]);
      }
    }
  }

  /** One without an area, as at the tip of a cone, is left out. */
  private triangle(first: Corner, second: Corner, third: Corner): void {
    flat.subVectors(second.at, first.at).cross(edge.subVectors(third.at, first.at));
    if (flat.lengthSq() < 1e-6) return;
    flat.normalize();
    this.corner(first);
    this.corner(second);
    this.corner(third);
  }

  private corner({ at, color, normal = flat, glow = 0 }: Corner): void {
    const { r, g, b } = color;
    this.corners.add(at.x, at.y, at.z, normal.x, normal.y, normal.z, r, g, b, glow);
  }
}

/** The point at a bearing and a distance from the origin. */
export function toward(bearing: number, distance: number, height = 0): Vector3 {
  return new Vector3(Math.cos(bearing) * distance, height, Math.sin(bearing) * distance);
}

/** Whether the three corners from `at` on lie within the ball. */
function holdsFace({ centre, radius }: Ball, positions: Float32Array, at: number): boolean {
  for (let corner = at; corner < at + 9; corner += 3) {
    const x = positions[corner] - centre.x;
    const y = positions[corner + 1] - centre.y;
    const z = positions[corner + 2] - centre.z;
    if (x * x + y * y + z * z >= radius * radius) return false;
  }
  return true;
}

/** `start` keeps the loops of a tube from twisting against each other. */
function spokesAround(axis: Vector3, sides: number, turn: number, start?: Vector3): Vector3[] {
  const hint = start ?? (Math.abs(axis.x) < 0.9 ? new Vector3(1, 0, 0) : new Vector3(0, 0, 1));
  const first = hint.clone().projectOnPlane(axis).normalize();
  const second = first.clone().cross(axis);
  return Array.from({ length: sides }, (_, side) => {
    const angle = turn + (TAU * side) / sides;
    return first.clone().multiplyScalar(Math.cos(angle)).addScaledVector(second, Math.sin(angle));
  });
}
