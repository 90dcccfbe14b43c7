// Shapes on the floor, made of flat triangles: rings, cracks, paving, a sundial. Stones and cracks are drawn as sharply as
// the painted ground around them; what lies under them is only a breath of colour, or it would look like dirt.
import type { Color } from 'three';
import { lerp, TAU } from '../../../../game/core/numbers';
import {
  distanceBetween,
  type GroundPoint,
  hexColor,
  plusMinus,
  pointAround,
  pointBetween,
  type Random,
  vnoise3,
} from '../../../kit3d/geometry';
import { type GroundBuffer, type GroundVertex, withAlpha } from './ground-buffer';

/**
 * `rotation` is in radians, and `alpha` is the strength as ordered, before `Pen` scales it.
 */
interface ShapeOrder extends GroundPoint {
  radius: number;
  rotation: number;
  c1: number;
  c2: number;
  alpha: number;
}

/**
 * `halfWidth` and `stride` are shares of the shape's radius, so a crack pattern grows with its
 * shape.
 */
interface CrackStyle {
  count: number;
  halfWidth: number;
  segments: number;
  stride: number;
  branches: boolean;
}

/** Share of the full strength that areas without an edge are drawn with. */
const SOFT = 0.4;
/** A stone from the ground up: the gap around it, its worn edge, its top. */
const STONE_LAYERS = [
  { share: 1.16, brightness: 0.45 },
  { share: 1, brightness: 0.8 },
  { share: 0.8, brightness: 1 },
] as const;

/**
 * Positions in `SHAPES`, for shapes that are built from others. Reordering that table means
 * changing these numbers too, along with those in `RIM_PALETTES`.
 */
const SHAPE = { ring: 0, blot: 1, cracks: 3, plateau: 5, ridge: 8 };

/** By shape number. */
const SHAPES: readonly ((pen: Pen) => void)[] = [
  ringBand,
  blot,
  lineOfBlots,
  (pen) => wideCracks(pen, { branches: true }),
  (pen) => cracks(pen, { count: 2, halfWidth: 0.012, segments: 8, stride: 0.26, branches: false }),
  tiledPlateau,
  rootPatch,
  fairyRing,
  ridgeStrip,
  frozenPool,
  court,
  sundial,
  dryBed,
];

/**
 * Each call makes a pen and so takes a draw from `rng`, even for shapes that draw nothing more
 * themselves. A nested shape therefore shifts the draws of all that follows it.
 */
export function buildRimFormation(buffer: GroundBuffer, rng: Random, shape: number, order: ShapeOrder): void {
  const pen = new Pen(buffer, rng, order);
  // Numbers past the end of the table fall through to wide cracks without branches.
  if (shape in SHAPES) SHAPES[shape](pen);
  else wideCracks(pen, { branches: false });
}

/** What every shape is drawn with. */
class Pen {
  readonly alpha: number;
  readonly radius: number;
  readonly first: Color;
  readonly second: Color;
  readonly offset: number;

  constructor(
    readonly buffer: GroundBuffer,
    readonly rng: Random,
    readonly order: ShapeOrder,
  ) {
    // An ordered 0.2 becomes 0.78, and anything from about 0.24 up meets the cap. An order of 0
    // stays invisible, though its triangles are still made.
    this.alpha = Math.min(0.92, 3.9 * order.alpha);
    this.radius = order.radius;
    this.first = hexColor(order.c1);
    this.second = hexColor(order.c2);
    // Moves the shape to its own place in the noise, so that two shapes of one kind do not share
    // an outline.
    this.offset = 50 * rng();
  }

  /**
   * The angle walks a circle through the noise, so the value after a full turn meets the one at
   * the start and outlines close without a step. Another `lane` gives another, unrelated-looking
   * run of values. No random draw is taken, so asking twice for an angle gives the same answer.
   */
  noise(angle: number, lane: number): number {
    return vnoise3(1.6 * Math.cos(angle) + this.offset, 1.6 * Math.sin(angle) + lane, this.offset);
  }

  /** On an uneven circle of `share` radii. */
  onRing(angle: number, share: number, alpha: number): GroundVertex {
    // x and y are stretched by different lanes, which makes the ring lopsided rather than merely
    // wavy.
    const reach = share * this.radius;
    return {
      x: this.order.x + Math.cos(angle) * reach * (0.9 + 0.25 * this.noise(angle, 0)),
      y: this.order.y + Math.sin(angle) * reach * (0.9 + 0.25 * this.noise(angle, 3)),
      alpha,
    };
  }

  /** In radii, along and across the shape's rotation. */
  local(along: number, across: number): GroundPoint {
    const { rotation } = this.order;
    return beside(pointAround(this.order, rotation, along * this.radius), rotation, across * this.radius);
  }

  /** A soft dot, gone at its rim. */
  dot(color: Color, centre: GroundVertex, radius: number, sides: number): void {
    for (const [from, to] of sectors(sides, 0)) {
      const rim = [from, to].map((angle) => withAlpha(pointAround(centre, angle, radius), 0));
      this.buffer.triangle(color, [centre, ...rim]);
    }
  }

  /** A flat stone let into the ground. */
  stone(color: Color, centre: GroundVertex, radius: number, sides: number, turn = 0): void {
    // The lane comes from the stone's position, so neighbours differ in outline. All three layers
    // use the same unevenness, and each lies inside the one below with the same silhouette.
    const corner = (angle: number, share: number) => {
      const uneven = 0.65 + 0.7 * this.noise(angle, 0.07 * (centre.x + centre.y));
      return withAlpha(pointAround(centre, angle, radius * uneven * share), centre.alpha);
    };
    for (const { share, brightness } of STONE_LAYERS) {
      // `multiplyScalar` changes a colour in place. Without the clone, each stone would darken the
      // pen's colour for everything drawn after it.
      const layer = color.clone().multiplyScalar(brightness);
      for (const [from, to] of sectors(sides, turn))
        this.buffer.triangle(layer, [centre, corner(from, share), corner(to, share)]);
    }
  }

  /** Another shape on the same spot, in one colour. */
  layer(shape: number, radiusShare: number, color: number, alphaShare: number): void {
    this.nest(shape, {
      radius: radiusShare * this.radius,
      c1: color,
      c2: color,
      alpha: alphaShare * this.alpha,
    });
  }

  /**
   * Place, rotation and whatever else `changes` leaves out come from the outer shape. `alpha` is
   * scaled again by the new pen.
   */
  nest(shape: number, changes: Partial<ShapeOrder>): void {
    buildRimFormation(this.buffer, this.rng, shape, { ...this.order, ...changes });
  }
}

function ringBand(pen: Pen): void {
  // The strongest line of the ring, at three quarters of the radius. Noise varies its strength
  // along the way, so the ring seems worn in places.
  const crest = (angle: number) =>
    pen.onRing(angle, 0.75, SOFT * pen.alpha * lerp(0.3, 0.62, pen.noise(angle, 7)));
  for (const [from, to] of sectors(36, pen.order.rotation)) {
    // Two bands per sector: one rises from nothing at half the radius to the crest, the other
    // fades from there to nothing at the full radius.
    pen.buffer.band(pen.first, pen.onRing(from, 0.5, 0), crest(from), pen.onRing(to, 0.5, 0), crest(to));
    pen.buffer.band(pen.first, crest(from), pen.onRing(from, 1, 0), crest(to), pen.onRing(to, 1, 0));
  }
}

function blot(pen: Pen): void {
  for (const [from, to] of sectors(24))
    pen.buffer.triangle(pen.first, [
      withAlpha(pen.order, SOFT * pen.alpha),
      pen.onRing(from, 0.8, 0),
      pen.onRing(to, 0.8, 0),
    ]);
}

function lineOfBlots(pen: Pen): void {
  for (let index = 0; index <= 8; index++) {
    // Runs from -0.5 to 0.5, which puts the nine stones between -1.7 and 1.7 radii along the line.
    // The size factor falls from 1 in the middle to 0.5 at both ends.
    const offMiddle = index / 8 - 0.5;
    const along = offMiddle * 3.4;
    // The sine takes the distance in game units, not in radii, so a larger shape gets more bends
    // instead of longer ones.
    const centre = pen.local(along, Math.sin(0.012 * along * pen.radius) * 0.4);
    const size = pen.radius * (0.13 + 0.07 * pen.rng()) * (1 - Math.abs(offMiddle));
    pen.stone(index % 2 ? pen.first : pen.second, withAlpha(centre, pen.alpha), size, 7);
  }
}

function wideCracks(pen: Pen, { branches }: Pick<CrackStyle, 'branches'>): void {
  // Three or four cracks. This draw comes before any of those in `cracks`.
  cracks(pen, { count: 3 + Math.floor(2 * pen.rng()), halfWidth: 0.03, segments: 6, stride: 0.22, branches });
}

function cracks(pen: Pen, { count, halfWidth, segments, stride, branches }: CrackStyle): void {
  const { rng, radius, order, buffer } = pen;
  for (let crack = 0; crack < count; crack++) {
    // The cracks share the full turn evenly before the jitter: with four of them, a quarter turn
    // apart.
    let heading = order.rotation + (crack * TAU) / count + plusMinus(rng, 0.75);
    let start: GroundPoint = {
      x: order.x + plusMinus(rng, 0.1 * radius),
      y: order.y + plusMinus(rng, 0.1 * radius),
    };
    let width = halfWidth * radius;
    // It opens from a point, since cracks that meet with blunt ends look like boards.
    let lips = sides(start, heading, 0, pen.alpha);
    for (let segment = 0; segment < segments; segment++) {
      const end = pointAround(start, heading, stride * radius);
      // Falls evenly to 0 at the last segment, so a crack fades out instead of ending in an edge.
      const endAlpha = pen.alpha * (1 - (segment + 1) / segments);
      const next = sides(end, heading, 0.78 * width, endAlpha);
      buffer.band(pen.first, ...lips, ...next);
      // The far edge of this piece is the near edge of the next, which keeps the crack whole where
      // it bends.
      lips = next;
      start = end;
      heading += plusMinus(rng, 0.4);
      width *= 0.78;
      // Only the third segment can branch, with a chance of 0.6. The random test stands last so
      // that it is drawn just there; moved forward, it would take a draw at every segment and
      // change all later shapes.
      if (!branches || segment !== 2 || rng() >= 0.6) continue;
      // About 52 degrees to one side or the other. The branch is a single triangle that narrows to
      // a transparent tip.
      const branch = heading + (rng() < 0.5 ? 0.9 : -0.9);
      buffer.triangle(pen.first, [
        ...sides(start, branch, width, endAlpha),
        withAlpha(pointAround(start, branch, 0.8 * stride * radius), 0),
      ]);
    }
  }
}

function tiledPlateau(pen: Pen): void {
  const { rng, radius, order, buffer } = pen;
  const base = SOFT * pen.alpha;
  // The ground under the stones keeps its strength up to 0.62 of the radius and fades from there
  // to the rim.
  const solid = (angle: number) => pen.onRing(angle, 0.62, base);
  for (const [from, to] of sectors(28)) {
    buffer.triangle(pen.second, [withAlpha(order, base), solid(from), solid(to)]);
    buffer.band(pen.second, solid(from), pen.onRing(from, 1, 0), solid(to), pen.onRing(to, 1, 0));
  }
  // Four cells each way reach 1.36 radii across and about 1.18 down, enough to cover the circle
  // before the outer sites are dropped.
  const cell = 0.34 * radius;
  for (let column = -4; column <= 4; column++) {
    for (let row = -4; row <= 4; row++) {
      // Odd rows are set off by half a cell, as in brickwork. For row -1 the remainder is -1,
      // which still counts as true, so the rows above the middle shift as well.
      const x = order.x + (column + (row % 2 ? 0.5 : 0) + plusMinus(rng, 0.3)) * cell;
      const y = order.y + (row + plusMinus(rng, 0.175)) * cell * 0.87;
      const out = distanceBetween(order, { x, y }) / radius;
      // Sites outside the circle are dropped before the draw; of the rest about one in six stays
      // empty.
      if (out > 1 || rng() < 0.16) continue;
      const alpha = pen.alpha * (0.65 + 0.35 * rng());
      const color = rng() < 0.5 ? pen.first : pen.second;
      const turn = rng() * TAU;
      // Towards the edge the stones are smaller, as if the ground had swallowed them.
      pen.stone(color, { x, y, alpha }, cell * (0.36 + 0.14 * rng()) * (1 - 0.6 * out * out), 6, turn);
    }
  }
}

function rootPatch(pen: Pen): void {
  // The soft patch goes first, so that the cracks are drawn over it.
  pen.layer(SHAPE.blot, 1, pen.order.c1, 0.85);
  pen.layer(SHAPE.cracks, 0.9, pen.order.c2, 0.9);
}

function fairyRing(pen: Pen): void {
  const { rng, radius, order } = pen;
  pen.layer(SHAPE.blot, 1.25, order.c2, 1.1);
  pen.layer(SHAPE.ring, 1, order.c1, 0.8);
  for (let trail = 0; trail < 2; trail++) {
    // The two trails set out from nearly opposite sides, 3.1 radians apart.
    let heading = order.rotation + 3.1 * trail + plusMinus(rng, 0.5);
    let at = pointAround(order, heading, 0.9 * radius);
    for (let dot = 0; dot < 9; dot++) {
      // Strength falls in ninths from dot to dot, and the last still has one ninth of the first.
      pen.dot(pen.first, withAlpha(at, 1.4 * pen.alpha * (1 - dot / 9)), radius * (0.045 + 0.03 * rng()), 6);
      heading += plusMinus(rng, 0.35);
      at = pointAround(at, heading, 0.22 * radius);
    }
  }
}

function ridgeStrip(pen: Pen): void {
  const { offset } = pen;
  // `station` counts 0 to 12 along the strip, and `side` runs from -1 to 1 across it. The result
  // depends on nothing random, so neighbouring pieces meet at the station they share.
  const at = (station: number, side: number, alpha: number) => {
    const t = (station / 12 - 0.5) * 2;
    const meander = 0.22 * Math.sin(2.4 * t + offset) + 0.05 * Math.sin(5 * t + offset);
    // The strip narrows to 0.3 of its width at the ends. The cube holds that back: halfway out, it
    // has lost less than a tenth.
    const halfWidth = 0.3 * (0.75 + 0.5 * vnoise3(3 * t + offset, 1, 1)) * (1 - 0.7 * Math.abs(t) ** 3);
    return withAlpha(
      pen.local(1.5 * t, meander + side * halfWidth),
      alpha * pen.alpha * (1 - 0.8 * Math.abs(t)),
    );
  };
  for (let station = 0; station < 12; station++) {
    const fadeIn = (color: Color, from: number, to: number, alpha: number) =>
      pen.buffer.band(
        color,
        at(station, from, 0),
        at(station, to, alpha),
        at(station + 1, from, 0),
        at(station + 1, to, alpha),
      );
    // Each half rises from nothing at its edge to full strength on the middle line, where the two
    // meet.
    for (const edge of [-1, 1]) fadeIn(pen.first, edge, 0, 1);
    // These fade in from one side only and stop sharply at the other, which gives each stripe one
    // crisp edge.
    for (const stripe of [-0.42, 0.42]) fadeIn(pen.second, stripe - 0.08, stripe + 0.08, 0.8);
  }
}

function frozenPool(pen: Pen): void {
  pen.layer(SHAPE.blot, 0.8, pen.order.c1, 0.9);
  pen.layer(SHAPE.cracks, 0.75, pen.order.c1, 1);
  pen.layer(SHAPE.ring, 0.9, pen.order.c2, 0.6);
}

function court(pen: Pen): void {
  const [halfLength, halfWidth] = [0.85, 0.58];
  // In order around the court, so that each side runs from one corner to the next and the last
  // returns to the first.
  const corners = [
    [-1, -1],
    [1, -1],
    [1, 1],
    [-1, 1],
  ].map(([u, v]) => pen.local(u * halfLength, v * halfWidth));
  const kerb = 8;
  for (let side = 0; side < 4; side++) {
    for (let piece = 0; piece < kerb; piece++) {
      if (pen.rng() < 0.2) continue;
      // `piece / kerb` stops at 7/8. The corner beyond belongs to the next side, so no corner gets
      // two stones.
      const site = pointBetween(corners[side], corners[(side + 1) % 4], piece / kerb);
      pen.stone(pen.second, withAlpha(site, pen.alpha), 0.08 * pen.radius, 5, pen.rng() * TAU);
    }
  }
  for (let post = 0; post < 4; post++) {
    for (const row of [-0.62, 0.62]) {
      // Four posts to a row, at -0.7, -0.23, 0.24 and 0.71 of the half length.
      const site = pen.local((0.47 * post - 0.7) * halfLength, row * halfWidth);
      pen.stone(pen.first, withAlpha(site, pen.alpha), 0.07 * pen.radius, 6);
    }
  }
}

function sundial(pen: Pen): void {
  const { order, radius } = pen;
  pen.layer(SHAPE.blot, 0.9, order.c2, 0.8);
  pen.layer(SHAPE.ring, 1, order.c1, 1);
  sectors(12, order.rotation).forEach(([angle], hour) => {
    // Every third of the twelve marks is longer, beginning with the one that points along the
    // rotation.
    const tip = pointAround(order, angle, (hour % 3 === 0 ? 0.82 : 0.72) * radius);
    const base = sides(pointAround(order, angle, 0.55 * radius), angle, 0.025 * radius, 1.1 * pen.alpha);
    pen.buffer.triangle(pen.first, [...base, withAlpha(tip, 0.4 * pen.alpha)]);
  });
}

function dryBed(pen: Pen): void {
  const { order, radius, alpha } = pen;
  pen.nest(SHAPE.ridge, { radius: 1.3 * radius, alpha });
  for (let bank = 0; bank < 2; bank++) {
    pen.nest(SHAPE.plateau, {
      ...pen.local(0.55 + 0.6 * bank, 0),
      radius: radius * (0.45 - 0.1 * bank),
      rotation: order.rotation + bank,
      c1: order.c2,
      c2: order.c1,
      alpha: 0.8 * alpha,
    });
  }
}

function sectors(count: number, start = 0): [from: number, to: number][] {
  // A sector's end is computed exactly like the next one's start, so neighbouring triangles share
  // their corners and leave no slit.
  return Array.from({ length: count }, (_, index) => [
    start + (index * TAU) / count,
    start + ((index + 1) * TAU) / count,
  ]);
}

function beside(point: GroundPoint, heading: number, distance: number): GroundPoint {
  return pointAround(point, heading + Math.PI / 2, distance);
}

/**
 * The side at +90 degrees comes first. `band` joins pairs in that order, so swapping the two in
 * one place would twist the strip. A half width of 0 gives the same point twice, which is how a
 * crack begins.
 */
function sides(
  point: GroundPoint,
  heading: number,
  halfWidth: number,
  alpha: number,
): [GroundVertex, GroundVertex] {
  return [
    withAlpha(beside(point, heading, halfWidth), alpha),
    withAlpha(beside(point, heading, -halfWidth), alpha),
  ];
}
