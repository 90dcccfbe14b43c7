// Leafy trees: a trunk with roots, under a crown of clumps.
import { ConeGeometry, SphereGeometry } from 'three';
import { clamp01, smoothstep, TAU, times } from '../../../../../game/core/numbers';
import { deform } from '../../../../kit3d/geometry';
import type { Corner } from '../../../../kit3d/props/mesh/mesh-builder';
import { placed, point, UP } from '../../../../kit3d/props/mesh/space';
import { blend, type PieceBuilder, type PieceContext, plain, raw, unevenness } from './context';
import { bark, branch, foliage, onCircle, roots, trunk } from './growth';

/**
 * Returns a builder for one size, so that both oaks share their proportions. Heights and clumps
 * scale with the size, while the lean and the thickness of the side boughs do not.
 */
function oak(size: number): PieceBuilder {
  return (context) => {
    const { builder, rng, rich } = context;
    // Up to 0.11 to either side. The boughs and the clumps add the same lean to their x, which
    // keeps the crown above the bent trunk.
    const lean = (rng() - 0.5) * 0.22;
    const clumps = { low: 0.8 * size, high: 2.5 * size };
    trunk(context, {
      points: [
        [0, 0, 0],
        [0.4 * lean, 0.4 * size, 0],
        [lean, 0.8 * size, 0.4 * lean],
        [1.3 * lean, 1.25 * size, 0.3 * lean],
      ],
      radius: [0.13 * size, 0.085 * size],
      flare: 0.35,
    });
    roots(context, 4, 0.07 * size, 0.5 * size);
    // The side turns the sign of both the offset and the tilt. Without it in the tilt, one bough
    // would point back into the trunk.
    for (const side of [-1, 1]) {
      const place = placed([lean + 0.18 * side * size, 0.95 * size, 0], [0, 0, -0.8 * side]);
      builder.add(branch(0.03, 0.06, 0.55 * size), place, bark(context));
    }
    const crown = 1.35 * size;
    const count = rich ? 6 : 4;
    // The clumps form a ring around the crown's height. With six of them the step is about 1.05
    // and the random part at most 0.5, so they keep their order and spread round the whole tree.
    times(count, (index) => {
      const angle = (index / count) * TAU + rng() * 0.5;
      const y = crown + (rng() - 0.3) * 0.32 * size;
      const wide = (0.56 + rng() * 0.16) * size;
      const [x, , z] = onCircle(angle, 0.52 * size);
      foliage(context, { at: [lean + x, y, z], size: [wide, (0.46 + rng() * 0.12) * size, wide], ...clumps });
    });
    // Fills the middle of the ring from above.
    foliage(context, {
      at: [lean, crown + 0.5 * size, 0],
      size: [0.62 * size, 0.52 * size, 0.62 * size],
      ...clumps,
    });
    // Small clumps break up the smooth outline of the top, between 2.13 and 2.28 times the size.
    times(3, () => {
      const [x, , z] = onCircle(rng.angle(), 0.3 * size);
      foliage(context, {
        at: [lean + x, crown + (0.78 + rng() * 0.15) * size, z],
        size: [0.26 * size, 0.2 * size, 0.26 * size],
        low: 0.8 * size,
        high: 2.2 * size,
        lumps: 0.2,
        detail: 1,
      });
    });
  };
}

/** Skirts of needles, one above the other, that carry snow in the cold. */
function conifer(context: PieceContext): void {
  const { builder, rng, rich, palette, theme } = context;
  const [dark, middle, light] = palette.leaf;
  // The stem ends at 0.7, inside the lowest skirt, which starts at 0.4, so its cut top does not
  // show.
  builder.add(branch(0.1, 0.16, 0.7, 8), placed([0, 0.35, 0]), bark(context, 0, 0.7), { sway: 0.1 });
  times(5, (index) => {
    const share = index / 4;
    // From the lowest skirt to the highest the radius falls from 0.92 to 0.32 and the height from
    // 1 to 0.82. The bases are 0.42 apart, less than any of the heights, so each skirt reaches
    // well into the next and no gap opens.
    const [radius, height, base] = [0.92 - 0.6 * share, 1 - 0.18 * share, 0.4 + 0.42 * index];
    const turn = rng.angle();
    const skirt = deform(new ConeGeometry(radius, height, rich ? 20 : 10, 2), (vertex) => {
      // Seven whole waves go round the rim. A whole number is needed because atan2 jumps from one
      // half turn to the other, and the wave must meet itself there. The cone is centred on 0, so
      // a negative y is its lower half, which ripples fully; the rest gets 0.3 of it.
      const ripple = 0.1 * Math.sin(7 * Math.atan2(vertex.z, vertex.x) + turn);
      const factor = 1 + ripple * (vertex.y < 0 ? 1 : 0.3);
      vertex.set(vertex.x * factor, vertex.y, vertex.z * factor);
    });
    skirt.computeVertexNormals();
    builder.add(
      skirt,
      placed([0, base + height / 2, 0], [0, turn, 0]),
      ({ p }, colour) => {
        // Each skirt is lightest at its rim, and dark where the next one covers it.
        const along = clamp01((p.y - base) / height);
        // The unevenness shifts the height up and down around its true value, so the light rim and
        // the snow end in a ragged line instead of a level one.
        const ragged = along + 2.5 * (unevenness(p, 5) - 1);
        blend(colour, dark, middle, clamp01(1.2 - along));
        // The edges run from high to low, so the light is full at the rim and gone at 0.35.
        colour.lerp(light, 0.55 * smoothstep(0.35, 0, ragged));
        // The next skirt starts at about 0.42 of this one's height, in the middle of the
        // darkening. Higher skirts are brighter overall, from 0.8 to 1.
        colour.multiplyScalar((1 - 0.45 * smoothstep(0.25, 0.75, along)) * (0.8 + 0.2 * share));
        // The snow comes after the darkening, which would otherwise dim it. A palette without a
        // cap leaves the needles bare.
        if (theme === 'frost' && palette.cap) colour.lerp(palette.cap, 0.95 * smoothstep(0.44, 0.24, ragged));
        return 0;
      },
      { sway: 1 },
    );
  });
}

/**
 * The trunk leans 0.35 to 0.65 in a random direction. The points take 0.25, 0.65 and all of that
 * lean at 0.35, 0.7 and the full height. The fronds and nuts start from the last point, so they
 * follow it.
 */
function palm(context: PieceContext): void {
  const { builder, rng, palette } = context;
  const lean = 0.35 + rng() * 0.3;
  const [x, , z] = onCircle(rng.angle(), lean);
  const height = 2.1;
  const [pale, dark] = palette.bark;
  trunk(context, {
    points: [
      [0, 0, 0],
      [0.25 * x, 0.35 * height, 0.25 * z],
      [0.65 * x, 0.7 * height, 0.65 * z],
      [x, height, z],
    ],
    radius: [0.14, 0.085],
    flare: 0.5,
    sides: 6,
    paint: ({ p }, colour) => {
      // The bands come back about every 0.22 of height, where the sine passes 0.82 in either
      // direction. Inside a band the mix is fully dark, outside it is 0.3.
      const ring = Math.abs(Math.sin(14 * p.y)) > 0.82 ? 0.7 : 0;
      blend(colour, pale, dark, 0.3 + ring).multiplyScalar(0.6 + 0.4 * clamp01(p.y / 0.6));
      return 0;
    },
  });
  const fronds = context.rich ? 8 : 6;
  times(fronds, (index) => {
    const angle = (index / fronds) * TAU + rng() * 0.3;
    palmFrond(context, { x, y: height, z }, angle, 1.15 + rng() * 0.3);
  });
  // A step of 2.1 is about a third of a turn, which spaces the three nuts evenly under the crown.
  times(3, (index) => {
    const [dx, , dz] = onCircle(index * 2.1, 0.1);
    const nut = new SphereGeometry(0.09, 7, 5);
    builder.add(nut, placed([x + dx, height - 0.06, z + dz]), plain(raw(0.36, 0.22, 0.1)));
  });
}

const FROND_PARTS = 4;

function palmFrond(
  { builder, palette }: PieceContext,
  crown: { x: number; y: number; z: number },
  angle: number,
  length: number,
): void {
  const [dark, , light] = palette.leaf;
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  // Gives one corner of the frond: the station counts outward from the crown, and the side is -1
  // or 1. The result holds nothing random, so neighbouring parts that ask for the same corner get
  // the same place and leave no crack.
  const edge = (station: number, side: number): Corner => {
    const share = station / FROND_PARTS;
    // The frond first rises and then hangs: halfway it is about 0.23 above the crown, at its tip
    // about 0.19 below.
    const rise = 0.42 * Math.sin(2.1 * share) - 0.55 * share * share;
    // Widest a little before the middle. The last station keeps a fifth of its width, about 0.015,
    // so the frond ends almost in a point.
    const width = 0.2 * Math.sin(Math.PI * (0.18 + 0.7 * share)) * (station === FROND_PARTS ? 0.2 : 1);
    // The cosine and sine lead outward, and the same pair turned by a quarter leads across the
    // frond.
    const at = point(
      crown.x + cos * share * length - sin * side * width,
      crown.y + rise,
      crown.z + sin * share * length + cos * side * width,
    );
    // One half is lighter than the other, which makes the flat leaf look folded along its middle.
    const lit = 0.8 * share + (side > 0 ? 0.15 : 0);
    return {
      at,
      colour: dark
        .clone()
        .lerp(light, lit)
        .multiplyScalar(side > 0 ? 0.845 : 0.8),
    };
  };
  times(FROND_PARTS, (station) => {
    builder.triF(edge(station, -1), edge(station, 1), edge(station + 1, -1), UP, 1);
    builder.triF(edge(station, 1), edge(station + 1, 1), edge(station + 1, -1), UP, 1);
  });
}

function willow(context: PieceContext): void {
  const { rng, rich } = context;
  const height = 0.9;
  // Shared by the four outer clumps and the one on top. The strands start at 1.28, within the
  // height of the outer clumps, so their upper ends are covered.
  const clumps = { low: 0.6 * height, high: 2 * height, lumps: 0.2 };
  trunk(context, {
    points: [
      [0, 0, 0],
      [0.05, 0.5 * height, 0.02],
      [0.12, height, 0],
    ],
    radius: [0.2, 0.13],
    flare: 0.7,
  });
  roots(context, 5, 0.08, 0.6);
  times(4, (index) => {
    const [x, , z] = onCircle((index / 4) * TAU + rng(), 0.35);
    foliage(context, { at: [0.1 + x, height + 0.3 + rng() * 0.15, z], size: [0.55, 0.35, 0.55], ...clumps });
  });
  foliage(context, { at: [0.1, height + 0.55, 0], size: [0.7, 0.4, 0.7], ...clumps });
  const strands = rich ? 22 : 12;
  times(strands, (index) => {
    willowStrand(context, (index / strands) * TAU + rng() * 0.2, height + 0.38);
  });
}

function willowStrand({ builder, rng, palette }: PieceContext, angle: number, top: number): void {
  const [, middle, light] = palette.leaf;
  const distance = 0.78 + rng() * 0.25;
  // The strand may not reach the ground: with a top of 1.28 it is cut at 1.23, so a draw of 1.5
  // still ends 0.05 above it.
  const length = Math.min(0.9 + rng() * 0.7, top - 0.05);
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  // A corner lies along the strand from 0 to 1, and to its side by a signed distance. The 0.1 is
  // the x of the crown's middle, so the strands hang around the crown and not around the foot.
  const corner = (along: number, side: number, colour = light): Corner => {
    const reach = distance + 0.08 * along;
    return {
      at: point(0.1 + cos * reach - sin * side, top - length * along, sin * reach + cos * side),
      colour,
    };
  };
  const outward = point(cos, 0.2, sin);
  const [root, belly] = [middle.clone().multiplyScalar(0.8), light.clone().multiplyScalar(0.95)];
  // The strand narrows from 0.28 at its root to 0.2 halfway and then to a single point, so two
  // triangles make the upper part and one the lower.
  const [left, right] = [corner(0, -0.14, root), corner(0, 0.14, root)];
  const [lowLeft, lowRight] = [corner(0.5, -0.1, belly), corner(0.5, 0.1, belly)];
  builder.triF(left, right, lowLeft, outward, 0.6);
  builder.triF(right, lowRight, lowLeft, outward, 0.8);
  builder.triF(lowLeft, lowRight, corner(1, 0), outward, 1);
}

/**
 * The oaks are made when the module loads, so every entry is a builder that needs just the
 * context.
 */
export const TREES = { oak: oak(1), oakBig: oak(1.25), conifer, palm, willow };
