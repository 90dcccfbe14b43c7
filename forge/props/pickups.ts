// What lies about on a walk, one unit tall and standing on the origin: chest, gem, coin and strand.
import {
  BoxGeometry,
  type BufferGeometry,
  CatmullRomCurve3,
  Color,
  CylinderGeometry,
  LatheGeometry,
  SphereGeometry,
  TorusGeometry,
  TubeGeometry,
  Vector2,
  Vector3,
} from 'three';
import { TAU } from '../../src/game/core/numbers';

/**
 * Assembles small models from three.js primitives, each part a shape with one colour or a colour
 * for each triangle. The builders place their parts by hand, and `merged` then strings them
 * together into plain position, normal and colour arrays without an index. A colour function
 * receives the triangle's number within its own part, so it depends on the order in which three.js
 * lays out that shape.
 */
type Part = readonly [shape: BufferGeometry, colour: string | ((facet: number) => string)];

const GOLD = '#ffc62e';
const PALE_GOLD = '#ffe58a';
const DARK_GOLD = '#b8690f';
const WOOD = '#a8622c';
const GEM_FACETS = ['#b45cff', '#d9a6ff', '#8f3ae8', '#c47dff', '#f0dcff'];

/**
 * Functions, so that geometry is only built for the pickups that are asked for.
 */
export const PICKUP_MESHES = {
  chest: () => merged(chest()),
  gem: () => merged(gem()),
  coin: () => merged(coin()),
  dna: () => merged(strand()),
};

function chest(): Part[] {
  const box = (width: number, height: number, depth: number, x: number, y: number, z = 0) =>
    new BoxGeometry(width, height, depth).translate(x, y, z);
  // A whole cylinder lying along x; its lower half disappears in the box.
  const vault = (radius: number, width: number, x: number) =>
    new CylinderGeometry(radius, radius, width, 18).rotateZ(TAU / 4).translate(x, 0.52, 0);
  // Each of the 18 sides has two triangles, so four triangles make a plank two sides wide.
  const planks = (facet: number) => (Math.floor(facet / 4) % 2 ? WOOD : '#c07d45');
  return [
    [box(0.92, 0.52, 0.72, 0, 0.26), '#8a4a22'],
    [vault(0.36, 0.91, 0), planks],
    [box(0.98, 0.08, 0.8, 0, 0.48), GOLD],
    [box(0.98, 0.09, 0.8, 0, 0.045), DARK_GOLD],
    ...[-0.32, 0.32].flatMap((x): Part[] => [
      [vault(0.39, 0.13, x), GOLD],
      [box(0.128, 0.5, 0.77, x, 0.26), GOLD],
    ]),
    [box(0.24, 0.28, 0.08, 0, 0.46, 0.42), PALE_GOLD],
    [box(0.06, 0.13, 0.02, 0, 0.45, 0.465), '#2a1710'],
  ];
}

function gem(): Part[] {
  const profile = [
    [0, 0],
    [0.6, 0.66],
    [0.36, 1],
    [0, 1],
  ].map(([out, up]) => new Vector2(out, up));
  // Splitting the corners before the normals are computed gives flat facets; shared corners would
  // be smoothed.
  const cut = new LatheGeometry(profile, 7).toNonIndexed();
  cut.computeVertexNormals();
  // Two triangles form one facet, and each of the 7 segments has three. With five colours,
  // neighbouring segments never match at the same height.
  return [[cut, (facet) => GEM_FACETS[Math.floor(facet / 2) % GEM_FACETS.length]]];
}

function coin(): Part[] {
  const pad = (x: number, y: number, radius: number): Part => [
    new SphereGeometry(radius, 10, 6).scale(1, 1, 0.12 / radius).translate(x, 0.5 + y, 0),
    DARK_GOLD,
  ];
  return [
    [new CylinderGeometry(0.42, 0.42, 0.17, 20).rotateX(TAU / 4).translate(0, 0.5, 0), GOLD],
    [new TorusGeometry(0.42, 0.08, 6, 20).scale(1, 1, 1.7).translate(0, 0.5, 0), PALE_GOLD],
    pad(0, -0.1, 0.16),
    pad(-0.19, 0.09, 0.08),
    pad(0, 0.19, 0.085),
    pad(0.19, 0.09, 0.08),
  ];
}

function strand(): Part[] {
  // One full turn from foot to top; side 1 runs half a turn behind side 0.
  const at = (along: number, side: number) =>
    new Vector3().setFromCylindricalCoords(0.2, (along + side / 2) * TAU, 0.06 + along * 1.05);
  const steps = (count: number) => Array.from({ length: count + 1 }, (_, step) => step / count);
  const backbones = ['#34e0b0', '#a4f060'].flatMap((colour, side): Part[] => [
    [new TubeGeometry(new CatmullRomCurve3(steps(12).map((along) => at(along, side))), 24, 0.07, 6), colour],
    ...[0, 1].map(
      (end): Part => [new SphereGeometry(0.09, 8, 6).translate(...at(end, side).toArray()), colour],
    ),
  ]);
  // Seven rungs, both ends included, each straight through the axis.
  const rungs = steps(6).map(
    (along): Part => [
      new TubeGeometry(new CatmullRomCurve3([at(along, 0), at(along, 1)]), 1, 0.035, 5),
      '#ffefcc',
    ],
  );
  return [...backbones, ...rungs];
}

function merged(parts: readonly Part[]) {
  // Without an index, every three corners are one triangle, which the colouring below relies on.
  const shapes = parts.map(([shape]) => (shape.index ? shape.toNonIndexed() : shape));
  const joined = (name: string) =>
    Float32Array.from(shapes.flatMap((shape) => [...shape.getAttribute(name).array]));
  const colours = parts.flatMap(([, colour], index) =>
    Array.from({ length: shapes[index].getAttribute('position').count }, (_, corner) =>
      new Color(typeof colour === 'string' ? colour : colour(Math.floor(corner / 3))).toArray(),
    ),
  );
  return { P: joined('position'), N: joined('normal'), C: Float32Array.from(colours.flat()) };
}
