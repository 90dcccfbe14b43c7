// Boxes and sticks. They shade themselves, darker below and lighter on top, as a painted toy is.
import { Vector3 } from 'three';
import { clamp01 } from '../../../../../game/core/numbers';
import { shaded, type Tone } from '../../../../kit3d/geometry';
import { point, type Triple } from '../../../../kit3d/props/mesh/space';
import { type FacilityBuildContext, OUTLINE_LIFT } from '../site';

export interface Surface {
  glow?: number;
  /** 1 sways in the wind; above 1.5 it turns about the model's middle. */
  sway?: number;
}

interface BoxOptions extends Surface {
  /** About the vertical. */
  turn?: number;
  /**
   * Ignored on a box too small for it; see the test in `box`.
   */
  bevel?: number;
  /** The shade at the foot; 1 is no shade. */
  foot?: number;
  /** How much lighter the top is. */
  top?: number;
}

const BOX_FOOT = 0.78;
const BOX_TOP = 0.1;
/**
 * Indices of a ring's corners. Each side runs from its corner to the next, and the last wraps
 * round to 0.
 */
const SIDES = [0, 1, 2, 3];

/** Two flat triangles; a tone for each corner, or one for all. */
export function quad(
  { mesh }: FacilityBuildContext,
  corners: readonly [Vector3, Vector3, Vector3, Vector3],
  tones: readonly [Tone, Tone, Tone, Tone],
  facing: Vector3,
  { glow = 0, sway = 0 }: Surface = {},
): void {
  const [a, b, c, d] = corners.map((at, index) => ({ at, colour: shaded(tones[index], 1), glow }));
  // The quad is split along the diagonal from `a` to `c`, so the corners must come in order around
  // the edge.
  mesh.triF(a, b, c, facing, sway);
  mesh.triF(a, c, d, facing, sway);
}

/** A solid between four corners below and four above. */
function block(
  site: FacilityBuildContext,
  low: readonly Vector3[],
  high: readonly Vector3[],
  tone: Tone,
  options: BoxOptions & { open?: boolean } = {},
): void {
  const { foot = BOX_FOOT, top = BOX_TOP, open = false } = options;
  const all = [...low, ...high];
  const middle = all.reduce((sum, corner) => sum.add(corner), new Vector3()).divideScalar(all.length);
  const heights = all.map((corner) => corner.y);
  const [lowest, highest] = [Math.min(...heights), Math.max(...heights)];
  // The shade follows the height of the corner: `foot` at the lowest, 1 at the highest. With 0.78
  // a corner halfway up gets 0.89. The `|| 1` avoids a division by zero for a solid without
  // height, whose corners then all get `foot`.
  const toneAt = ({ y }: Vector3, factor = 1) =>
    shaded(tone, factor * (foot + (1 - foot) * clamp01((y - lowest) / (highest - lowest || 1))));
  const face = (a: Vector3, b: Vector3, c: Vector3, d: Vector3, factor = 1) => {
    // Points from the middle of the solid through the middle of the face, which is outward for a
    // convex block. The clone matters, because the neighbouring faces use the same corner vectors.
    const facing = a.clone().add(b).add(c).add(d).divideScalar(4).sub(middle);
    const tones = [toneAt(a, factor), toneAt(b, factor), toneAt(c, factor), toneAt(d, factor)] as const;
    quad(site, [a, b, c, d], tones, facing, options);
  };
  // Joins corner to corner by index, so `low` and `high` must list their corners in the same
  // order.
  for (const side of SIDES) {
    const next = (side + 1) % 4;
    face(low[side], low[next], high[next], high[side]);
  }
  face(high[0], high[1], high[2], high[3], 1 + top);
  if (!open) face(low[0], low[1], low[2], low[3]);
}

/** Stands on `at`; its size is width, height and depth. */
export function box(
  site: FacilityBuildContext,
  [x, y, z]: Triple,
  [width, height, depth]: Triple,
  tone: Tone,
  options: BoxOptions = {},
): void {
  const { turn = 0, bevel = 0 } = options;
  const [sin, cos] = [Math.sin(turn), Math.cos(turn)];
  // Four corners at a height above the foot, starting at -x and +z and passing +x next. `inset`
  // draws all four inward, and `turn` rotates them about the box's own middle: a quarter turn
  // brings the +z side round to +x.
  const ring = (level: number, inset: number) =>
    [
      [-1, 1],
      [1, 1],
      [1, -1],
      [-1, -1],
    ].map(([signX, signZ]) => {
      const aside = signX * (width / 2 - inset);
      const ahead = signZ * (depth / 2 - inset);
      return point(x + aside * cos + ahead * sin, y + level, z - aside * sin + ahead * cos);
    });
  // Half the height is the limit, so that the lifted outline stays inside a very thin box.
  const foot = ring(Math.min(OUTLINE_LIFT, height / 2), 0);
  // The two triangles run against the order of the ring and so face down. They take the place of
  // the underside, which `block` leaves out when `open` is set.
  site.mesh.outlineOnly([foot[0], foot[2], foot[1], foot[0], foot[3], foot[2]]);
  // The inset takes two bevels off the width and depth, so the factor 2.4 leaves a lid more than
  // 0.4 bevels across. A height of 0.06 with a bevel of 0.014 passes, as it needs more than 0.021.
  const bevelled = bevel > 0 && Math.min(width, depth) > 2.4 * bevel && height > 1.5 * bevel;
  if (!bevelled) {
    block(site, ring(0, 0), ring(height, 0), tone, { ...options, open: true });
    return;
  }
  const shoulder = ring(height - bevel, 0);
  const lid = ring(height, bevel);
  block(site, ring(0, 0), shoulder, tone, { ...options, open: true });
  for (const side of SIDES) {
    const next = (side + 1) % 4;
    const corners = [shoulder[side], shoulder[next], lid[next], lid[side]] as const;
    // From the middle of the foot to the middle of the lid's edge, which leans both outward and
    // up, as the slanted strip does.
    const facing = lid[side]
      .clone()
      .add(lid[next])
      .divideScalar(2)
      .sub(point(x, y, z));
    const edge = shaded(tone, 1.14);
    quad(site, corners, [edge, edge, edge, edge], facing, options);
  }
  const face = shaded(tone, 1.1);
  quad(site, [lid[0], lid[1], lid[2], lid[3]], [face, face, face, face], point(0, 1, 0), options);
}

/** A stick from one point to another; `size` is its width along `up` and its thickness. */
export function beam(
  site: FacilityBuildContext,
  from: Triple,
  to: Triple,
  size: readonly [width: number, thickness: number],
  tone: Tone,
  { up = [0, 1, 0], foot = 0.9, ...surface }: BoxOptions & { up?: Triple } = {},
): void {
  const [start, end] = [point(...from), point(...to)];
  const axis = end.clone().sub(start).normalize();
  // `side` is square to both `up` and the stick, and `size[0]` is measured along it. `third` is
  // what remains of `up` across the stick, and takes `size[1]`. A level plank of [0.12, 0.02]
  // therefore lies flat.
  const side = point(...up).cross(axis);
  // The cross product vanishes when the stick runs along `up`, as an upright one does by default.
  // The x axis then serves as its side.
  if (side.lengthSq() < 1e-9) side.set(1, 0, 0);
  side.normalize();
  const third = axis.clone().cross(side);
  const section = (middle: Vector3) =>
    [
      [-1, -1],
      [1, -1],
      [1, 1],
      [-1, 1],
    ].map(([across, along]) =>
      middle
        .clone()
        .addScaledVector(side, (across * size[0]) / 2)
        .addScaledVector(third, (along * size[1]) / 2),
    );
  // `open` stays unset, so both ends are closed. The shade goes by real height, so `from` may be
  // the higher end.
  block(site, section(start), section(end), tone, { foot, top: 0.06, ...surface });
}
