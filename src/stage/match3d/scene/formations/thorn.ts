// The bramble style: a dark tangle of arching canes, bristling with pale thorns, with a few leaves and roses.
// It is plum where bushes are green, so that nobody tries to hide in it.
import { Vector3 } from 'three';
import {
  type GroundPoint,
  hexColor,
  type Outline,
  perimeterOf,
  pointAround,
  pointBetween,
  polyArea,
  resampleLoop,
  signedDistance,
} from '../../../kit3d/geometry';
import { blossom } from '../../scenery/stonework/plants';
import { type Hoop, Sheet, toward, UP } from '../../scenery/stonework/sheet';
import { bevelCorners, inset } from '../../scenery/stonework/slab-outlines';
import { laySlabs, type SlabLook } from '../../scenery/stonework/slabs';
import type { ShapeBuilder, Workbench } from '../../scenery/stonework/workbench';

/** The shade in the depth of the hedge. */
const HEART: SlabLook = {
  tops: [0x281828, 0x30202c],
  edge: 0x30202c,
  courses: [0x24142a],
  foot: 0x140c18,
  bevel: 14,
  corner: 20,
  area: Number.POSITIVE_INFINITY,
  heights: [34, 34],
};
/**
 * The ring along the rim has a root about every 40, and the inside gets one cane for each 2600 of
 * area. Thrift stretches both.
 */
const CANE = {
  tones: [0x301428, 0x9c4c58],
  radii: [9.5, 6],
  along: 40,
  areaEach: 2600,
  tries: 12,
  rise: [44, 72],
  span: [62, 96],
} as const;
/**
 * A spike: a ring of radius 5.5 that closes to a point 25 further along its axis.
 */
const THORN: readonly Hoop[] = [
  [5.5, 0, 0x9c4c58],
  [0, 25, 0xfff0d0, 0.3],
];
const LEAF = [hexColor(0x14503c), hexColor(0x3c9460)];
const ROSE = 0xf03050;

/**
 * Canes are rooted in two passes, first in a ring along the rim and then scattered inside, all in
 * one sheet. The returned height is always 84, the largest rise and 12 more, whatever canes were
 * drawn.
 */
export const thornShape: ShapeBuilder = (bench, outline) => {
  laySlabs(bench, outline, HEART);
  const sheet = new Sheet();
  const thrift = bench.byDetail(1, 1.3);
  const rim = inset(bevelCorners(outline, 8), 8);
  // A rim of 400 gets 10 roots, or 8 with a thrift of 1.3. At least five keep a root, its next and
  // the one after that apart from each other.
  const roots = resampleLoop(rim, Math.max(5, Math.round(perimeterOf(rim) / (thrift * CANE.along))));
  roots.forEach((root, index) => {
    const [next, far] = [1, 2].map((step) => roots[(index + step) % roots.length]);
    const middle = pointBetween(root, far, 0.5);
    // A cane normally skips one root, so that neighbours cross. Where the middle of that line
    // falls outside the outline, as at an inward corner, it goes only to the next.
    growCane(sheet, bench, root, signedDistance(middle.x, middle.y, outline) > 0 ? far : next);
  });
  for (const root of bench.scatter(
    outline,
    22,
    26,
    Math.ceil(polyArea(outline) / (thrift * CANE.areaEach)),
    0.7,
  ))
    growCane(sheet, bench, root, landing(bench, root, outline));
  bench.parts.push(sheet.part());
  return CANE.rise[1] + 12;
};

/**
 * Looks for a place where a cane can come down inside. The span shrinks with each failed try, from
 * its full length to 0.45 of it at the twelfth. After that the cane ends close to its root,
 * without a test.
 */
function landing(bench: Workbench, root: GroundPoint, outline: Outline): GroundPoint {
  for (let tries = CANE.tries; tries > 0; tries--) {
    const end = pointAround(
      root,
      bench.angle(),
      bench.between(...CANE.span) * (0.4 + (0.6 * tries) / CANE.tries),
    );
    // The middle is tested as well as the end, since both can't vouch for each other across a
    // notch in the outline.
    if ([end, pointBetween(root, end, 0.5)].every(({ x, y }) => signedDistance(x, y, outline) > 8))
      return end;
  }
  return bench.near(root, 12);
}

/**
 * The cane runs from root to end on a half turn: the cosine moves it along, slowly at both ends,
 * and the sine adds the bow, which is nothing at the ends and full in the middle. So it leaves and
 * meets the ground steeply.
 */
function growCane(sheet: Sheet, bench: Workbench, root: GroundPoint, end: GroundPoint): void {
  const [from, to] = [new Vector3(root.x, 6, root.y), new Vector3(end.x, 20, end.y)];
  const bow = toward(bench.angle(), 10, bench.between(...CANE.rise) - 10);
  // Has to be even, because the crest is taken from the point at half the steps.
  const steps = 6;
  const points = Array.from({ length: steps + 1 }, (_, step) => {
    const angle = (Math.PI * step) / steps;
    return from
      .clone()
      .lerp(to, (1 - Math.cos(angle)) / 2)
      .addScaledVector(bow, Math.sin(angle));
  });
  sheet.tube(points, CANE.radii, CANE.tones, bench.byDetail(5, 4));
  // The two ends stay bare. Points are cloned before they are raised, or a leaf on the middle one
  // would lift the crest that the rose uses below.
  for (const point of points.slice(1, -1)) {
    if (bench.chance(0.25)) sheet.leaf(point.clone().setY(point.y + 5), UP, bench.angle(), 27, LEAF);
    else
      sheet.lathe(point, THORN, {
        sides: 3,
        axis: toward(bench.angle(), 1, bench.between(0.2, 0.9)).normalize(),
      });
  }
  const crest = points[steps / 2];
  if (bench.chance(0.12)) blossom(sheet, crest.clone().setY(crest.y + 11), UP, 14, ROSE);
}
