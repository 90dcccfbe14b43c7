// Fallen and hollow wood, and arches of old roots.
import { CircleGeometry, CylinderGeometry, type Matrix4, RingGeometry, SphereGeometry, Vector3 } from 'three';
import { fbm3 } from '../../../../../game/core/noise';
import { clamp01, TAU, times } from '../../../../../game/core/numbers';
import { deform } from '../../../../kit3d/geometry';
import type { Colourer } from '../../../../kit3d/props/mesh/mesh-builder';
import { curveTube, widen } from '../../../../kit3d/props/mesh/shapes';
import { catmullCurve, placed, type Triple, UPRIGHT } from '../../../../kit3d/props/mesh/space';
import { blend, type PieceContext, plain, raw, tone, upward } from './context';
import { bark, branch, foliage, onCircle, roots } from './growth';

const CUT_WOOD = raw(0.86, 0.66, 0.4);
const LYING = -TAU / 4;

function stump(context: PieceContext): void {
  const { builder, palette } = context;
  const [radius, height] = [0.34, 0.38];
  const shape = new CylinderGeometry(0.88 * radius, radius, height, 14);
  builder.add(shape, placed([0, height / 2, 0]), ({ p, n }, colour) => {
    // The normal tells the cut top from the sides, as one shape serves for both. The top gets
    // growth rings about 0.21 apart.
    if (n.y > 0.8) {
      colour.copy(CUT_WOOD).multiplyScalar(0.85 + 0.12 * Math.sin(30 * Math.hypot(p.x, p.z)));
      return 0;
    }
    const groove = fbm3(3 * Math.atan2(p.z, p.x), 2 * p.y, 1, 3, 2);
    blend(colour, palette.bark[0], palette.bark[1], 0.2 + 0.5 * groove);
    // The bark darkens to 0.55 of its brightness at the ground.
    colour.multiplyScalar(0.55 + 0.45 * clamp01(p.y / height));
    return 0;
  });
  roots(context, 3, 0.05, 0.45);
  const moss = placed([0.5 * radius, height, -0.2 * radius], UPRIGHT, [1, 0.45, 1]);
  builder.add(new SphereGeometry(0.14, 8, 5), moss, plain(palette.leaf[1]));
}

/**
 * The hollow is a share of the radius, so the hole is 0.186 wide from its middle. The root is a
 * plain distance, the radius of the circle on which the torn roots start.
 */
const LOG = { length: 1.9, radius: 0.3, root: 0.38, hollow: 0.62 };
const LOG_STUBS = [
  { x: -0.3, turn: 0.5, length: 0.5 },
  { x: 0.35, turn: -0.6, length: 0.36 },
];
/** Its cut end looks at the player. */
const LOG_TURN = placed([0, 0, 0], [0, -0.6, 0]);
const LOG_FUNGI = [-0.5, -0.05, 0.22, 0.6];

/** A place on the log, before it is turned. */
function lying(...place: Parameters<typeof placed>): Matrix4 {
  // The log's turn is applied after the place, so callers can count along x as if the log lay
  // straight. The other order would only turn each part about its own middle.
  return placed(...place).premultiply(LOG_TURN);
}

/** A hollow trunk as it fell: the torn roots at one end, moss along its back, and mushrooms on its flank. */
function log(context: PieceContext): void {
  const { builder, palette } = context;
  const { length, radius, hollow } = LOG;
  const shape = deform(new CylinderGeometry(radius, radius, length, 16, 5, true), (vertex) => {
    // The trunk is still upright here, so y is its length. At the lower end the share is 0.5
    // squared, which widens it by half, and above the middle it is 0. The deforming must come
    // before rotateZ, which lays that wide end at negative x.
    const towardRoot = clamp01(-vertex.y / length) ** 2;
    widen(vertex, 1 + 2 * towardRoot + 0.05 * Math.sin(3 * Math.atan2(vertex.z, vertex.x) + 4 * vertex.y));
  }).rotateZ(LYING);
  shape.computeVertexNormals();
  builder.add(shape, lying([0, radius, 0]), ({ p, n }, colour) => {
    const groove = fbm3(2 * p.x, 3 * Math.atan2(p.z, p.y - radius), 1, 3, 2);
    blend(colour, palette.bark[0], palette.bark[1], 0.1 + 0.6 * groove);
    colour.multiplyScalar(0.6 + 0.5 * clamp01(p.y / radius / 1.6));
    // The moss wants faces that look up, and the noise makes its edge patchy. A normal y of 0.45
    // with a noise of 0.7 gives 0.3, while a face that looks straight up is covered at a noise of
    // 0.5.
    const moss = clamp01(2.4 * (n.y - 0.45) + 1.5 * (fbm3(4 * p.x, 0, 4 * p.z, 7, 2) - 0.5));
    colour.lerp(palette.leaf[2], 0.85 * moss);
    return 0;
  });
  const cut = lying([length / 2, radius, 0], [0, TAU / 4, 0]);
  // The colourer sees points where they finally lie, so the rings of the cut need the cut's own
  // final middle to be round it.
  const middle = new Vector3().setFromMatrixPosition(cut);
  builder.add(new RingGeometry(hollow * radius, 1.02 * radius, 18), cut, ({ p }, colour) => {
    colour.copy(CUT_WOOD).multiplyScalar(0.88 + 0.14 * Math.sin(60 * p.distanceTo(middle)));
    return 0.35;
  });
  // A dark disc stands in for the hole. It shares its place and its radius with the inner edge of
  // the ring, so they meet without overlapping.
  builder.add(new CircleGeometry(hollow * radius, 14), cut, plain(INSIDE.floor));
  growOnLog(context);
}

function growOnLog(context: PieceContext): void {
  const { builder } = context;
  const { length, radius, root } = LOG;
  times(7, (index) => {
    // y and z run round a circle of radius 1, which sets both the place and the tilt of a root. A
    // quarter turn points it away from the log. The part with y bends the upper roots upward and
    // the lower ones down.
    const [x, y, z] = [-length / 2 - 0.08, Math.cos((index / 7) * TAU), Math.sin((index / 7) * TAU)];
    const place = lying([x, radius + root * y, root * z], [1.2 * z, 0, TAU / 4 - 0.9 * y]);
    builder.add(branch(0.02, 0.1, 0.45), place, bark(context));
  });
  for (const { x, turn, length: reach } of LOG_STUBS)
    builder.add(branch(0.05, 0.09, reach), lying([x, 2 * radius, 0], [-0.3, 0, turn]), bark(context));
  for (const [index, x] of LOG_FUNGI.entries()) {
    const shelf = new SphereGeometry(0.13, 10, 4, 0, TAU, 0, TAU / 4);
    // The heights come from a sine of the index, about 0, -0.08, 0.1 and -0.05, so the row looks
    // uneven but is the same each time. At 0.92 of the radius the back of each cap is sunk in the
    // bark.
    const place = lying([x, radius + 0.1 * Math.sin(4 * index), 0.92 * radius], UPRIGHT, [1.1, 0.6, 1]);
    builder.add(shelf, place, ({ n }, colour) => {
      blend(colour, FUNGUS.foot, FUNGUS.top, clamp01(n.y));
      return 0;
    });
  }
}

/**
 * The top is a share of the foot, not a length: 0.82 of 0.78 is about 0.64.
 */
const HOLLOW = { foot: 0.78, top: 0.82, height: 1.15 };
const INSIDE = { floor: raw(0.1, 0.07, 0.05), wall: raw(0.2, 0.13, 0.08) };
const FUNGUS = { foot: raw(0.95, 0.5, 0.2), top: tone(0xffe0a0) };
const DOOR_LIGHT = raw(1, 0.8, 0.4);

/** Somebody lives in it: a light shines through a door at its foot. */
function ancientStump(context: PieceContext): void {
  const { builder, rng, palette } = context;
  const { foot, top, height } = HOLLOW;
  const [, moss] = palette.leaf;
  const wall = deform(new CylinderGeometry(top * foot, foot, height, 36, 4, true), (vertex) => {
    const angle = Math.atan2(vertex.z, vertex.x);
    // This foot hides the outer one and means the closeness to the ground: 1 at the bottom, 0.125
    // halfway, 0 at the top.
    const foot = clamp01(0.5 - vertex.y / height) ** 3;
    // Seven ridges spread out at the ground, by up to 0.65 of the radius. Straight ahead, where
    // the door is, the sine is -1 and the wall draws in by 0.05. Another number of ridges could
    // put one in front of the door.
    widen(vertex, 1 + foot * (0.3 + 0.35 * Math.sin(7 * angle)) + 0.035 * Math.sin(14 * angle));
  });
  wall.computeVertexNormals();
  builder.add(wall, placed([0, height / 2, 0]), ({ p, n }, colour) => {
    const groove = fbm3(3.5 * Math.atan2(p.z, p.x), 2.2 * p.y, 1, 3, 2);
    blend(colour, palette.bark[0], palette.bark[1], 0.2 + 0.5 * groove);
    colour.multiplyScalar(0.55 + 0.45 * clamp01(p.y / (0.7 * height)));
    if (n.y > 0.5) colour.lerp(moss, 0.5);
    return 0;
  });
  // The rim reaches out to 0.655, just past the wall's top at 0.64, so no slit shows between them.
  const [inner, outer] = [0.62 * foot, 0.84 * foot];
  builder.add(new RingGeometry(inner, outer, 16), placed([0, height, 0], [LYING, 0, 0]), ({ p }, colour) => {
    colour.copy(CUT_WOOD).multiplyScalar(0.85 + 0.12 * Math.sin(26 * Math.hypot(p.x, p.z)));
    if (fbm3(5 * p.x, 0, 5 * p.z, 3, 2) > 0.6) colour.lerp(moss, 0.7);
    return 0;
  });
  const floor = placed([0, height - 0.28, 0], [LYING, 0, 0]);
  builder.add(new CircleGeometry(inner, 16), floor, plain(INSIDE.floor));
  // The lining spans the 0.28 between the rim and the sunken floor. The three use the same inner
  // radius and must keep it to stay joined.
  const lining = new CylinderGeometry(inner, inner, 0.28, 16, 1, true);
  builder.add(lining, placed([0, height - 0.14, 0]), plain(INSIDE.wall));
  times(3, (index) => {
    // The shelves climb as they go round: each is 1.7 further on and 0.22 higher, from 0.35 to
    // 0.79.
    const at = onCircle(0.4 + 1.7 * index + rng() * 0.4, foot * 0.92, (0.35 + 0.22 * index) * 1);
    const shelf = new SphereGeometry(0.2, 10, 4, 0, TAU, 0, TAU / 4);
    builder.add(shelf, placed(at, UPRIGHT, [1, 0.45, 1]), ({ n }, colour) => {
      blend(colour, FUNGUS.foot, FUNGUS.top, 0.3 * clamp01(n.y)).multiplyScalar(0.75 + 0.3 * upward(n));
      return 0;
    });
  });
  // Half a circle with its flat side down makes an arched door, from 0.1 up to about 0.38. It
  // stands in front of the wall and leans back a little.
  const door = placed([0, 0.1, foot + 0.14], [-0.25, 0, 0], [1, 1.4, 1]);
  builder.add(new CircleGeometry(0.2, 10, 0, Math.PI), door, plain(DOOR_LIGHT, 0.9));
}

/**
 * A quarter turn apart, the roots cross in the middle. Their heights differ by 0.45 there, more
 * than their thickness, so one passes over the other.
 */
const ARCHES = [
  { turn: 0.2, height: 1.5, thickness: 0.19 },
  { turn: 0.2 + TAU / 4, height: 1.05, thickness: 0.15 },
];

/** Two roots that cross over a path, overgrown and hung with vines. */
function rootArch(context: PieceContext): void {
  const { builder, rng, palette } = context;
  const [, moss] = palette.leaf;
  const wood = bark(context);
  const mossy: Colourer = (at, colour) => {
    wood(at, colour);
    // The wood is brightened before the moss is mixed in, so the moss keeps its own colour. It
    // begins on faces with a normal y of about 0.17 and is strongest from 0.72.
    colour.multiplyScalar(1.25).lerp(moss, 0.7 * clamp01(1.8 * at.n.y - 0.3));
    return 0;
  };
  for (const { turn, height, thickness } of ARCHES) {
    const path: Triple[] = [
      [-0.95, 0, 0.1],
      [-0.8, 0.55 * height, 0],
      [-0.3, height, -0.05],
      [0.3, 0.98 * height, 0],
      [0.8, 0.5 * height, 0.05],
      [0.98, 0, -0.1],
    ];
    // Thickest where the root enters the ground and thinnest at the crown of the arch: 1.17 and
    // 0.62 times the thickness. The higher arch goes from 0.222 to 0.118.
    const radius = (along: number) => thickness * (0.62 + 0.55 * Math.abs(2 * along - 1) ** 3);
    const { geo } = curveTube(catmullCurve(path), 9, 8, radius);
    builder.add(geo, placed([0, 0, 0], [0, turn, 0]), mossy, { sway: 0.1 });
  }
  times(4, () => {
    const [x, , z] = onCircle(rng.angle(), 0.3);
    foliage(context, {
      at: [x, 1.3 + rng() * 0.2, z],
      size: [0.46, 0.28, 0.46],
      low: 1,
      high: 1.8,
      lumps: 0.2,
      detail: 1,
    });
  });
  const vine = plain(moss.clone().multiplyScalar(0.85));
  times(6, () => {
    const [x, , z] = onCircle(rng.angle(), 0.2 + rng() * 0.35);
    // The vines hang from 1.25, below the middle of the leaves, and are at most 0.9 long. Their
    // ends thus stay at least 0.35 above the path.
    const length = 0.4 + rng() * 0.5;
    builder.add(branch(0.012, 0.012, length, 3), placed([x, 1.25 - length / 2, z]), vine, { sway: 1.2 });
  });
}

export const WOOD = { stump, log, ancientStump, rootArch };
