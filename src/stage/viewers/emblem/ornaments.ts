// The goldsmith's ornaments: stars, laurels, wings, crowns, horns and ribbons.
import {
  BufferGeometry,
  CatmullRomCurve3,
  Color,
  Float32BufferAttribute,
  PlaneGeometry,
  Shape,
  TubeGeometry,
  Vector2,
  Vector3,
} from 'three';
import { clamp, lerp, times } from '../../../game/core/numbers';
import {
  bent,
  extrudeShape,
  mergeParts,
  mirrorPair,
  outlineOf,
  type Point,
  roundedOutline,
  UP,
} from './outlines';

/**
 * Builds ornament bodies as geometry only, from a few sizes and angles in radians. Solid parts
 * begin as a flat outline that extrudeShape thickens; then either facets lays folded faces over
 * the front, or bent curves the whole body. The pieces are merged so that an ornament has few
 * draws, and the laurel comes back as two mirrored branches. Crown spikes and ribbons also carry
 * vertex colours, which their material has to read.
 */
type Arc = readonly [from: number, to: number];
type Place = readonly [x: number, y: number, z: number];

const STAR_POINTS = 5;
const TUBE_SEGMENTS = 36;
/** Across the crown from -1 to 1, and the height there. */
const CROWN_TIPS: readonly Point[] = [
  [1.02, 0.78],
  [0.5, 0.62],
  [0, 1],
  [-0.5, 0.62],
  [-1.02, 0.78],
];
/**
 * Valley i lies between tips i and i + 1, so this list runs from right to left like the tips and
 * is one shorter.
 */
const CROWN_VALLEYS = [0.75, 0.25, -0.25, -0.75];
/** How far its folds stand out; the band hides where they end. */
const CROWN_FOLD = { foot: 0.057, ridge: 0.128 };
const CROWN_GOLD = { deep: new Color('#c06c00'), pale: new Color('#fff08a') };
/**
 * The foot lies at 0.057, just in front of the bar's face at 0.03 + 0.025 = 0.055, so the two
 * surfaces do not flicker through each other.
 */
const CHEVRON = { half: 0.52, bend: 0.38, thick: 0.22, hip: 0.07, foot: 0.057, ridge: 0.12 };

export function starGeometry(outer: number, inner: number, apex: number): BufferGeometry {
  // Even corners are points and odd ones are notches, beginning with a point at the top.
  const corners = times(2 * STAR_POINTS, (index) => {
    const angle = UP + (index * Math.PI) / STAR_POINTS;
    return new Vector2(Math.cos(angle), Math.sin(angle)).multiplyScalar(index % 2 ? inner : outer);
  });
  // The body's face is at 0.05 + 0.022 = 0.072, so the cap dips just under it at the points and
  // stands clear of it at the notches.
  const foot = corners.map(({ x, y }, index): Place => [x, y, index % 2 ? 0.1 : 0.07]);
  // One triangle per edge, all meeting at the apex; the remainder joins the last corner to the
  // first.
  const cap = facets(foot.map((corner, index) => [[0, 0, apex], corner, foot[(index + 1) % foot.length]]));
  return mergeParts([extrudeShape(roundedOutline(corners, 0.05 * outer, 4), 0.05, 0.022), cap]);
}

/** A bar bent down in its middle, with a ridge along it. */
export function chevronGeometry(scale: number): BufferGeometry {
  const { half, bend, thick, hip, foot, ridge } = CHEVRON;
  const bar = outlineOf([
    [-half, 0],
    [0, -bend],
    [half, 0],
    [half, thick],
    [0, thick - bend],
    [-half, thick],
  ]);
  // Half of the cap: a small triangle closing the outer end, then the upper and the lower slope.
  // The sides need no care about corner order, since facets turns each face forwards.
  const arm = (side: number): Place[][] => {
    const [low, high, lowBend, highBend]: Place[] = [
      [side * half, 0, foot],
      [side * half, thick, foot],
      [0, -bend, foot],
      [0, thick - bend, foot],
    ];
    // The ridge stops short of the end but stays on the bar's middle line: at x = 0.45 its height
    // is 0.11 - 0.38 * 0.07 / 0.52, about 0.059.
    const end: Place = [side * (half - hip), thick / 2 - (bend * hip) / half, ridge];
    const middle: Place = [0, thick / 2 - bend, ridge];
    return [
      [low, high, end],
      [high, highBend, middle, end],
      [low, lowBend, middle, end],
    ];
  };
  // Depth is not scaled, so chevrons of different sizes are equally thick.
  return mergeParts([extrudeShape(bar, 0.03, 0.025), facets([...arm(-1), ...arm(1)])]).scale(scale, scale, 1);
}

/** Both branches. */
export function laurel(
  radius: number,
  [from, to]: Arc,
  pairs: number,
  [length, width]: Point,
  z = 0.13,
): BufferGeometry[] {
  const onArc = (angle: number, distance: number, depth: number) =>
    new Vector3(Math.cos(angle) * distance, Math.sin(angle) * distance, depth);
  const leaves = times(pairs, (pair) => {
    // Needs at least two pairs, as a single one would divide zero by zero. Leaves shrink from full
    // size at the first pair to 0.72 at the last.
    const along = pair / (pairs - 1);
    const [angle, size] = [lerp(from, to, along), 1 - 0.28 * along];
    return [1, -1].map((side) =>
      leaf(length * size, width * size)
        .rotateZ(angle + UP + side * (0.62 + 0.1 * along))
        .translate(...onArc(angle, radius + side * 0.015, z + (side > 0 ? 0.012 : 0)).toArray()),
    );
  });
  // 25 points make 24 steps, so the stem reaches both ends of the arc exactly.
  const stem = new CatmullRomCurve3(times(25, (index) => onArc(lerp(from, to, index / 24), radius, z)));
  return mirrorPair(mergeParts([...leaves.flat(), new TubeGeometry(stem, 32, 0.012, 6)]));
}

/** A right wing; `counts` are the feathers of each row, the innermost first. */
export function featherFan(
  counts: readonly number[],
  [length, width]: Point,
  [from, to]: Arc,
  droop: number,
): BufferGeometry {
  const rows = counts.map((count, row) =>
    times(count, (index) => {
      // Each row needs two feathers or more, or this is 0 / 0.
      const along = index / (count - 1);
      // The longest feather sits at 0.4 of the fan. In the first row the factor there is 1,
      // against about 0.85 at the start and 0.78 at the end.
      const reach = length * (1 - 0.2 * row) * (0.72 + 0.28 * (1 - 1.3 * Math.abs(along - 0.4)));
      return feather(reach, width * (1 - 0.12 * row), droop)
        .rotateZ(lerp(from, to, along))
        .translate(0, 0, -(0.2 + 0.028 * row + 0.004 * along));
    }),
  );
  return mergeParts(rows.flat());
}

/** Each spike is folded along its middle; its light and its dark side are in the vertex colours. */
export function crownGeometry(
  width: number,
  height: number,
): Record<'spikes' | 'band', BufferGeometry> & { pearls: Point[] } {
  const half = width / 2;
  const tips = CROWN_TIPS.map(([x, y]): Point => [x * half, y * height]);
  // Tips and valleys take turns, from the right tip to the left one; the last tip has no valley
  // after it.
  const teeth = tips.flatMap((tip, index): Point[] =>
    index < CROWN_VALLEYS.length ? [tip, [CROWN_VALLEYS[index] * half, 0.36 * height]] : [tip],
  );
  const [side, top] = [1.04 * half, 0.2 * height];
  // The foot is drawn from left to right and the teeth lead back, which closes the outline without
  // crossing itself.
  const body = roundedOutline(outlineOf([[-half, 0], [half, 0], ...teeth]), 0.035, 5);
  const band = roundedOutline(
    outlineOf([
      [-side, -0.01],
      [side, -0.01],
      [side, top],
      [-side, top],
    ]),
    0.03,
    4,
  );
  const folds = tips.flatMap(([x, y], index): Place[][] => {
    const tip: Place = [x, y, CROWN_FOLD.foot];
    const ridge: Place = [x * 0.94, 0.1 * height, CROWN_FOLD.ridge];
    // The face on each side of a tip reaches to the valley there; both share the ridge, which
    // makes the fold.
    return [index - 1, index].map((valley) => {
      const across = CROWN_VALLEYS[valley];
      // The outer tips have no valley on one side, where the index is -1 or 4. The crown's own
      // side edge stands in, and the face is a triangle instead of a quad.
      const edge = (across ?? Math.sign(x)) * half;
      const low: Place = [edge, 0.1 * height, CROWN_FOLD.foot];
      return across === undefined
        ? [tip, low, ridge]
        : [tip, [edge, 0.36 * height, CROWN_FOLD.foot], low, ridge];
    });
  });
  return {
    spikes: gilded(mergeParts([extrudeShape(body, 0.03, 0.025, 0, 4), facets(folds)]), height),
    band: extrudeShape(band, 0.1, 0.03, 0, 4),
    pearls: tips.map(([x, y]) => [x, y + 0.03]),
  };
}

export function taperedTube(
  points: readonly Point[],
  z: number,
  [thick, thin]: Point,
  around: number,
): BufferGeometry {
  const curve = new CatmullRomCurve3(points.map(([x, y]) => new Vector3(x, y, z)));
  // Radius 1 is provisional: only the rings and normals are used, and every vertex is placed again
  // below.
  const tube = new TubeGeometry(curve, TUBE_SEGMENTS, 1, around);
  const { position, normal } = tube.attributes;
  for (let vertex = 0; vertex < position.count; vertex++) {
    // A ring has around + 1 vertices, the last repeating the first to close the seam, so this
    // division gives the ring number.
    const along = Math.floor(vertex / (around + 1)) / TUBE_SEGMENTS;
    const outward = new Vector3().fromBufferAttribute(normal, vertex);
    // The power makes the tube thin out sooner: halfway along, about 0.57 of the change from thick
    // to thin is done.
    const place = curve.getPointAt(along).addScaledVector(outward, lerp(thick, thin, along ** 0.8));
    position.setXYZ(vertex, ...place.toArray());
  }
  return tube;
}

/** `margin` is what they are larger by on all sides. */
export function ribbonTails(colours: readonly [string, string], scale: number, margin = 0): BufferGeometry[] {
  // The margin counts twice because it is added on both sides.
  const [width, height] = [0.34 * scale + 2 * margin, 0.78 * scale + 2 * margin];
  const tail = (phase: number) => ribbonTail(width, height, colours, phase);
  return [
    tail(0)
      .rotateZ(0.2)
      .translate(-0.2 * scale, -scale, -0.16),
    tail(2.2)
      .rotateZ(-0.2)
      .translate(0.2 * scale, -scale, -0.17),
  ];
}

function ribbonTail(
  width: number,
  height: number,
  [main, stripe]: readonly [string, string],
  phase: number,
): BufferGeometry {
  // Filled while bent runs, which visits the vertices once each in order, so the colours match the
  // positions.
  const colours: number[] = [];
  const cloth = bent(new PlaneGeometry(width, height, 8, 18), (x, y) => {
    // The plane is centred on the origin: across is 0 in the middle and 1 at either edge, along is
    // 0 at the lower end and 1 at the top.
    const [across, along] = [Math.abs(x / (width / 2)), y / height + 0.5];
    // Eight segments put vertices at 0, 0.25, 0.5, 0.75 and 1 across, so only the edge columns
    // darken and only the middle one takes the stripe.
    const shade = (across > 0.93 ? 0.7 : 1) * (0.82 + 0.18 * Math.sin(9 * along + phase));
    colours.push(...new Color(across < 0.2 ? stripe : main).multiplyScalar(shade));
    // Cuts the swallowtail by lifting the middle of the lower end by a fifth of the height, fading
    // out at 0.14 of the way up.
    const notch = 0.2 * height * (1 - across) * Math.max(0, 1 - along / 0.14);
    return [x, y + notch, 0.022 * Math.sin(4 * along + phase) * (1 - 0.4 * along) + 0.012 * (1 - across)];
  });
  return cloth.setAttribute('color', new Float32BufferAttribute(colours, 3));
}

/** Paler towards the tips, and on what looks to the left, where the light comes from. */
function gilded(crown: BufferGeometry, height: number): BufferGeometry {
  const { position, normal } = crown.attributes;
  const colours = times(position.count, (index) => {
    // A vertex facing straight ahead at half height gets 0.35, which makes a mix of 0.45 between
    // deep and pale.
    const light = 0.7 * (position.getY(index) / height) - 1.1 * normal.getX(index);
    return CROWN_GOLD.deep
      .clone()
      .lerp(CROWN_GOLD.pale, clamp(0.1 + light, 0, 1))
      .toArray();
  });
  return crown.setAttribute('color', new Float32BufferAttribute(colours.flat(), 3));
}

/** Flat faces that all look forwards, each with an edge of its own. */
function facets(faces: readonly (readonly Place[])[]): BufferGeometry {
  const corners = faces.flatMap((face) => {
    const [first, ...others] = face.map((place) => new Vector3(...place));
    return others.slice(1).flatMap((last, index) => {
      // Each face is split into a fan from its first corner. A triangle whose cross product points
      // backwards has two corners swapped, or it would be culled.
      const [before, after] = [others[index].clone().sub(first), last.clone().sub(first)];
      return before.cross(after).z > 0 ? [first, others[index], last] : [first, last, others[index]];
    });
  });
  // No index, so no corner is shared and the computed normals stay flat for each triangle.
  const cap = new BufferGeometry().setFromPoints(corners);
  cap.computeVertexNormals();
  return cap;
}

function leaf(length: number, width: number): BufferGeometry {
  const lens = new Shape()
    .quadraticCurveTo(0.42 * length, 1.35 * width, length, 0)
    .quadraticCurveTo(0.42 * length, -1.35 * width, 0, 0);
  const flat = extrudeShape(lens, 0.012, 0.014, 0, 3);
  // Raises both sides into a V along the midrib, and lets the tip sink by 0.03.
  return bent(flat, (x, y, z) => [x, y, z + 0.55 * Math.abs(y) - 0.03 * (x / length) ** 2]);
}

function feather(length: number, width: number, droop: number): BufferGeometry {
  const vane = new Shape()
    .moveTo(0, -0.4 * width)
    .bezierCurveTo(0.2 * length, -0.9 * width, 0.7 * length, -1.2 * width, 0.97 * length, -0.22 * width)
    .quadraticCurveTo(1.04 * length, 0, 0.97 * length, 0.22 * width)
    .bezierCurveTo(0.7 * length, 1.2 * width, 0.2 * length, 0.9 * width, 0, 0.4 * width);
  const flat = extrudeShape(vane, 0.022, 0.014, 0, 3);
  // The droop grows with the square of the distance: a quarter of it at half length, and droop *
  // length at the tip.
  return bent(flat, (x, y, z) => [x, y + (droop * x * x) / length, z + 0.35 * Math.abs(y)]);
}
