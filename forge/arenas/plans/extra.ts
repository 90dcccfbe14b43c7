// The three newer arenas as plans. Their gates and reactive props are placed by hand in the game's own data.

import { chamferedBox } from '../../../src/game/arenas/data/features';
import type { Point } from '../../../src/game/arenas/types';
import type { ExtraPlan } from '../extra';
import { type FittedWall, fitByBox } from '../fit';
import { pointsOf } from '../outline';
import { exact, mass, rock, type Shape } from '../shapes';
import { acrossY, FOURFOLD, HALF_TURN, same, type Transform } from '../symmetry';

/**
 * Slimness is the short half axis as a share of the radius: 146.1 at 0.38 gives a rock of about
 * 146.1 by 55.5 before its lumps. The same centre goes to the drawing and to the fit. The last
 * argument may be left out or name just one of its settings, the other keeping its default.
 */
function boulder(
  x: number,
  y: number,
  radius: number,
  slimness: number,
  degrees: number,
  { vertices = 22, lumps = 0.1 } = {},
) {
  const shape = rock(x, y, radius, radius * slimness, degrees, lumps);
  return fitByBox({ shape, vertices, centre: { x, y }, radius });
}

/**
 * For walls drawn point by point, where centre and radius are given and not derived from rock
 * settings. The count must follow the drawing for exact shapes: both in passes list 16 points and
 * ask for 16 vertices. The half width is given only where the width matters too, as for the posts
 * and the two middle ridges of passes.
 */
function drawn(shape: Shape, x: number, y: number, radius: number, vertices: number, halfWidth?: number) {
  return fitByBox({ shape, vertices, centre: { x, y }, radius, halfWidth });
}

/**
 * Returns one full set of walls for each transform, so one boulder with two transforms gives two
 * walls. The transform is applied to the wall itself for its centre and again to every outline
 * point; leaving out either would part the outline from its centre. Point order is kept, so a
 * reflected copy runs the other way round.
 */
function repeated(walls: FittedWall[], symmetry: readonly Transform[]): FittedWall[] {
  return symmetry.flatMap((transform) =>
    walls.map((wall) => ({ ...transform(wall), outline: wall.outline.map((point) => transform(point)) })),
  );
}

/**
 * Half axes of the outer rim, the inner rim as a share of it, and the pieces and degrees of one
 * arc. The inner half axes come out at 456 and about 315.7, so the wall is 64 thick at the sides
 * and about 44 at the top and bottom.
 */
const RING = { a: 520, b: 360, inner: 456 / 520, steps: 14, span: 58 };

/**
 * With a span of 58, arcs from 16, 106, 196 and 286 degrees end at 74, 164, 254 and 344. That
 * leaves four openings of 32 degrees, centred on 0, 90, 180 and 270. Changing the span moves these
 * openings off centre unless the starts change with it.
 */
function ringArc(fromDegrees: number): FittedWall {
  const rim = (scale: number): Point[] =>
    Array.from({ length: RING.steps + 1 }, (_, step) => {
      // Counting one point more than the steps puts a point on both ends of the arc. From 16
      // degrees, step 7 lies at 45 and step 14 at 74.
      const angle = ((fromDegrees + (RING.span * step) / RING.steps) * Math.PI) / 180;
      return { x: 1440 + RING.a * scale * Math.cos(angle), y: 800 + RING.b * scale * Math.sin(angle) };
    });
  // The inner rim runs backwards so that the outline goes out along one side and home along the
  // other; in the same direction it would cross itself.
  return fitByBox({ shape: () => [...rim(1), ...rim(RING.inner).reverse()] });
}

const cap = (x: number, y: number, radius: number, slimness: number, degrees: number) =>
  boulder(x, y, radius, slimness, degrees, { lumps: 0.05 });
/**
 * Always 0.82 slim, with fewer vertices and hardly any lumps: a radius of 48.4 gives a short half
 * axis of about 39.7.
 */
const smallCap = (x: number, y: number, radius: number, degrees: number) =>
  boulder(x, y, radius, 0.82, degrees, { vertices: 16, lumps: 0.01 });
/**
 * Covers the field up to its border, so the margin for props rests on the edge distance in each
 * plan.
 */
const WHOLE_FIELD = { x0: 0, y0: 0, x1: 2880, y1: 1600 };

/** A ring with four gates that take turns; whoever holds the inside holds the match. */
const coliseum: ExtraPlan = {
  walls: [
    ...repeated(
      [
        boulder(560.1, 334, 146.1, 0.38, -52),
        boulder(1010.3, 217.2, 110.8, 0.45, 88),
        boulder(422.7, 647.2, 134.8, 0.48, 28),
        boulder(928.4, 557.2, 72.1, 0.6, -50),
        fitByBox({ shape: () => chamferedBox(1130, 380, 1190, 520, 12) }),
      ],
      FOURFOLD,
    ),
    ...[16, 106, 196, 286].map(ringArc),
    ...repeated([post(1290, 720, 43.3)], FOURFOLD),
    ...repeated([boulder(298.5, 301.8, 167, 0.5, -50, { lumps: 0.14 })], FOURFOLD),
  ],
  ponds: 4,
  clumps: [
    { radii: [54], symmetry: FOURFOLD, near: { x: 1000.3, y: 775 }, exact: true },
    { radii: [56, 58], symmetry: FOURFOLD, near: { x: 1390, y: 350 }, straddles: 'x' },
    { radii: [58], symmetry: FOURFOLD, near: { x: 560, y: 750 }, straddles: 'y' },
    { radii: [64, 60, 56], symmetry: FOURFOLD, near: { x: 800, y: 400 } },
    { radii: [66, 60], symmetry: FOURFOLD, near: { x: 150, y: 560 } },
  ],
  spawns: {
    paired: pointsOf('212 800, 720 800, 750 120, 1195 150, 1685 150, 2130 120'),
    single: [],
    limits: { centre: [690, 1232], widestGap: 60, walls: 132, edge: 120, bushes: 54, apart: 442, react: 44 },
    besideBushes: 4,
  },
  props: {
    variants: [1, 1, 8],
    size: [0.9, 1.2],
    turn: [-0.4, 0.4],
    within: WHOLE_FIELD,
    apart: { props: 110, edge: 70, walls: 81, bushes: 12, spawns: 50 },
    symmetry: FOURFOLD,
  },
};

/** A post is a rounded square: it fits 80 × 80 although its corners reach farther than 40. */
function post(x: number, y: number, r: number): FittedWall {
  // An exponent of 1 would draw a circle; below 1 the diagonals bulge. At 45 degrees 0.8 gives
  // about 30.3 each way, some 42.9 from the centre against 40 along the axes.
  const squareness = 0.8;
  // The sign is taken apart because a negative number raised to a fraction is NaN.
  const bulge = (value: number) => 40 * Math.sign(value) * Math.abs(value) ** squareness;
  const outline = Array.from({ length: 14 }, (_, index) => {
    const angle = (index / 14) * 2 * Math.PI;
    return { x: bulge(Math.cos(angle)), y: bulge(Math.sin(angle)) };
  });
  // The outline is drawn round the origin, so the centre passed here puts it in place. Its 14
  // points must match the vertex count.
  return drawn(() => outline, x, y, r, 14, 40);
}

/** A night wood full of hiding places, round a fairy ring; spore clouds give the hiders away. */
const hollow: ExtraPlan = {
  walls: [
    ...repeated(
      [
        cap(517.2, 332.4, 101.6, 0.85, 20),
        cap(934.9, 522.6, 106, 0.78, 10),
        cap(472.1, 689.7, 91.9, 0.72, -8),
        cap(1117.2, 201.5, 79.8, 0.88, 80),
        cap(719.7, 162.1, 62.6, 0.9, -30),
        cap(1178.1, 640.4, 58.9, 0.9, 0),
      ],
      FOURFOLD,
    ),
    smallCap(1720, 854.4, 48.4, 100),
    smallCap(1514.9, 1006.5, 49.2, 170),
    smallCap(1235, 951.1, 49, 40),
    smallCap(1158.3, 744.4, 48.8, 100),
    smallCap(1363.5, 591.8, 48.8, 170),
    smallCap(1643.6, 647.4, 49.3, 40),
    ...repeated([boulder(1447.1, 177.8, 183.2, 0.36, 0, { lumps: 0.12 })], [same, acrossY]),
  ],
  ponds: 2,
  clumps: [
    { radii: [64, 58, 62, 56, 58, 64], symmetry: FOURFOLD, near: { x: 230, y: 180 } },
    { radii: [58, 56, 64, 56, 62], symmetry: FOURFOLD, near: { x: 1190, y: 420 } },
    { radii: [66, 58], symmetry: FOURFOLD, near: { x: 260, y: 745 }, straddles: 'y' },
    { radii: [58, 64, 56], symmetry: FOURFOLD, near: { x: 690, y: 520 } },
    { radii: [62, 56, 58], symmetry: FOURFOLD, near: { x: 920, y: 110 } },
    { radii: [52], symmetry: FOURFOLD, near: { x: 990, y: 700 } },
    { radii: [60], symmetry: HALF_TURN, near: { x: 1330, y: 760 } },
    { radii: [60], symmetry: HALF_TURN, near: { x: 1500, y: 660 } },
    { radii: [60], symmetry: HALF_TURN, near: { x: 90, y: 620 } },
    { radii: [60], symmetry: HALF_TURN, near: { x: 90, y: 980 } },
  ],
  spawns: {
    paired: pointsOf('1440 378, 800 800, 255 460'),
    single: pointsOf('905 305, 1972 300, 912 1296, 1980 1302, 2622 452, 262 1140'),
    limits: { centre: [422, 1260], widestGap: 50, walls: 131, edge: 110, bushes: 50, apart: 421, react: 16 },
    besideBushes: 11,
  },
  props: {
    variants: [4, 1, 6],
    size: [0.9, 1.2],
    turn: [-0.4, 0.3],
    within: WHOLE_FIELD,
    apart: { props: 95, edge: 60, walls: 70, bushes: 8, spawns: 30 },
    symmetry: FOURFOLD,
  },
};

/** A broken ridge parts west from east; its three passes shut one after another. */
const passes: ExtraPlan = {
  walls: [
    ...repeated(
      [
        boulder(510.2, 331.1, 166.3, 0.55, -35),
        boulder(1018.8, 138.3, 111.6, 0.62, 10),
        boulder(331.5, 797.9, 154, 0.55, 65),
        boulder(896.6, 1025.2, 138.6, 0.5, 125),
        boulder(659.3, 640.8, 69.8, 0.8, 20),
      ],
      HALF_TURN,
    ),
    drawn(
      exact(
        '1290 -110, 1490 -115, 1690 -110, 1728 -20, 1735 70, 1718 140, 1680 190, 1615 194, 1560 165, 1500 160, 1440 128, 1370 120, 1310 85, 1270 40, 1248 -10, 1258 -65',
      ),
      1491.5,
      39.6,
      258,
      16,
    ),
    drawn(
      mass('1720 385, 1850 390, 1835 540, 1790 680, 1700 775, 1615 745, 1625 600, 1660 480'),
      1730.9,
      575.2,
      204.7,
      14,
      104.1,
    ),
    drawn(
      mass('1160 1220, 1015 1215, 1030 1060, 1085 925, 1180 830, 1265 865, 1250 1010, 1215 1130'),
      1139,
      1032.4,
      207.8,
      14,
      114.4,
    ),
    drawn(
      exact(
        '1595 1735, 1400 1740, 1205 1735, 1165 1640, 1158 1545, 1178 1465, 1215 1412, 1280 1405, 1335 1440, 1395 1450, 1450 1485, 1520 1495, 1580 1530, 1620 1575, 1642 1630, 1630 1690',
      ),
      1400.4,
      1574.4,
      259.5,
      16,
    ),
    ...repeated([boulder(557, 1231.3, 110, 0.72, 20, { lumps: 0.12 })], HALF_TURN),
  ],
  ponds: 2,
  clumps: [
    { radii: [62, 56, 54], symmetry: HALF_TURN, near: { x: 1130, y: 560 } },
    { radii: [64, 56], symmetry: HALF_TURN, near: { x: 560, y: 930 } },
    { radii: [58, 56], symmetry: HALF_TURN, near: { x: 220, y: 230 } },
    { radii: [60], symmetry: HALF_TURN, near: { x: 1520, y: 470 } },
    { radii: [56], symmetry: HALF_TURN, near: { x: 720, y: 150 } },
    { radii: [54], symmetry: HALF_TURN, near: { x: 830, y: 1290 } },
    { radii: [50], symmetry: HALF_TURN, near: { x: 200, y: 1380 } },
  ],
  spawns: {
    paired: pointsOf('200 520, 820 380, 760 820, 260 1180, 1330 250, 820 1470'),
    single: [],
    limits: { centre: [632, 1289], widestGap: 60, walls: 131, edge: 120, bushes: 54, apart: 468, react: 144 },
    besideBushes: 4,
  },
  props: {
    variants: [2, 11, 9],
    size: [0.8, 1.2],
    turn: [-0.4, 0.4],
    within: WHOLE_FIELD,
    apart: { props: 130, edge: 70, walls: 65, bushes: 12, spawns: 60 },
    placed: pointsOf('1760.5 300.5, 1385.5 720.5, 1520.5 765.5'),
    symmetry: HALF_TURN,
  },
};

/**
 * Each key must also have an entry in the game's arena features, which supply the gates and
 * reactive props for the solver. The walls are fitted while this module loads, before any solving
 * starts.
 */
export const EXTRA_PLANS = { coliseum, hollow, passes };
