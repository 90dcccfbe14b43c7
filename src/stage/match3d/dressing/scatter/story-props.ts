// The solid props of the scatter, each named by a letter and modelled at size 1.
import {
  BoxGeometry,
  BufferGeometry,
  ConeGeometry,
  CylinderGeometry,
  Float32BufferAttribute,
  SphereGeometry,
  type Vector3,
} from 'three';
import { TAU, times } from '../../../../game/core/numbers';
import { own } from '../../../../game/core/own';
import {
  colorMix,
  deform,
  type FormationPart,
  mixHex,
  plusMinus,
  type Random,
  stoneColumn,
} from '../../../kit3d/geometry';
import type { KindTable, Triple } from '../../looks';
import { PropMaker, type PropOrder } from './prop-maker';
import type { StoryPalette } from './recipes';

type Recipe = (prop: PropMaker) => void;

const WOOD: StoryPalette = { lo: 0x66452a, hi: 0xa87744, top: 0xc4a06a };
/**
 * These props keep their own colours on each map; letters not listed take the palette of the
 * order.
 */
const OWN_COLORS: KindTable<StoryPalette> = {
  t: WOOD,
  w: WOOD,
  q: WOOD,
  g: { ...WOOD, top: 0x78a032 },
};
const FIRE = 0xff9a3a;
const CANVAS = 0xf4e8d0;
/** On ice a tent of the land's own blue would look like a broken shard. */
const WARM_CANVAS = 0xd8532e;
/** A round tent of cloth over poles, from the ground up: how far out each seam lies, and how high. */
const TENT = {
  panels: 8,
  seams: [
    [0.35, 0.02],
    [0.29, 0.15],
    [0.04, 0.76],
  ],
  /** Of a panel in the shade, against one in the sun. */
  shade: 0.56,
  poles: { length: 0.16, width: 0.032, color: 0x5c3a34 },
  door: { half: 0.11, height: 0.4, flap: 0.08 },
} as const;
/** It stands on a dark line, so that it is not lost on a pale ground. */
const TENT_LINE = { beyond: 0.035, color: 0x241a38 };
/** Where the low sun stands, as a bearing on the ground. */
const SUN_BEARING = -0.75 * Math.PI;

/**
 * The keys are the letters of the composition strings, so renaming one here breaks each map that
 * uses it. Two letters may share a recipe, as c and r do.
 */
const STORY_PROPS: KindTable<Recipe> = {
  a: arch,
  b: slab,
  c: crystals,
  d: drone,
  f: drum,
  g: fallenLog,
  h: ledge,
  j: pebbles,
  k: column,
  l: basaltColumn,
  m: mushroom,
  n: fins,
  o: hollowTrunk,
  p: standingSlab,
  q: banner,
  // The ribs of a glacier are ice, too.
  r: crystals,
  s: spire,
  t: deadTree,
  u: cairn,
  v: vent,
  w: cart,
  y: tent,
  z: campfire,
};

/** Appends the prop's pieces. An unknown letter adds nothing and draws nothing. */
export function buildStoryProp(parts: FormationPart[], rng: Random, letter: string, order: PropOrder): void {
  // When no recipe is found, the optional call skips its arguments too, so no PropMaker is
  // created. That is what keeps the random stream untouched by unknown letters.
  own(STORY_PROPS, letter)?.(new PropMaker(parts, rng, order, own(OWN_COLORS, letter) ?? order.palette));
}

function spire(prop: PropMaker): void {
  if (prop.order.palette.isIce) {
    // Ice breaks into shafts. A rounded spire of it would look like an egg.
    crystals(prop);
    return;
  }
  prop.add(prop.rock(0.22, 1, -0.15, 3), { scale: [0.3, 1, 0.3], ...prop.tilt() });
  prop.add(prop.rock(0.3, 0.7, -0.2, 2), { at: [0.1, 0, 0.05], scale: [0.42, 0.28, 0.36] });
  prop.add(prop.rock(0.25, 1, -0.2, 3), { at: [-0.2, 0, -0.08], scale: [0.16, 0.55, 0.16], ...prop.tilt() });
}

function standingSlab(prop: PropMaker): void {
  prop.add(prop.rock(0.1, 1, -0.1, 4), { scale: [0.4, 0.85, 0.18], ...prop.tilt() });
}

function arch(prop: PropMaker): void {
  // The uprights are 0.85 high and the lintel starts at 0.72, so the pieces overlap and show no
  // gap. Nothing is tilted, since parts leaning on their own would come apart.
  for (const side of [-0.34, 0.34])
    prop.add(prop.rock(0.1, 1, -0.1, 4), { at: [side, 0, 0], scale: [0.17, 0.85, 0.17] });
  prop.add(prop.rock(0.1, 1, -0.1, 3), { at: [0, 0.72, 0], scale: [0.6, 0.22, 0.19] });
}

function crystals(prop: PropMaker): void {
  prop.add(stoneColumn(prop.rng, 0.2, 1));
  // The sign of `rz` is opposite to that of the x offset, so this shaft and the next lean away
  // from the tall one in the middle.
  prop.add(stoneColumn(prop.rng, 0.14, 0.62), { at: [0.24, 0, 0.06], rz: -0.35 });
  prop.add(stoneColumn(prop.rng, 0.12, 0.48), { at: [-0.2, 0, -0.09], rx: 0.3, rz: 0.3 });
  prop.add(stoneColumn(prop.rng, 0.1, 0.36), { at: [0.04, 0, 0.22], rx: -0.3 });
}

function mushroom(prop: PropMaker): void {
  prop.add(post(0.05, 0.075, 0.7, 6), prop.tilt());
  // The upper half of a sphere, open below. It sits at 0.6 while the stem reaches 0.7, so the end
  // of the stem is hidden inside the cap.
  const dome = new SphereGeometry(1, 10, 5, 0, TAU, 0, Math.PI / 2);
  prop.add(dome, { at: [0, 0.6, 0], scale: [0.44, 0.34, 0.44], ...prop.tilt(0.6) });
}

function deadTree(prop: PropMaker): void {
  // Four rings give the trunk vertices along its height to shift by up to 0.02 sideways; with a
  // single ring just its two ends could move.
  const trunk = roughened(post(0.05, 0.11, 1, 6, 4), prop.rng, (vertex, draw) =>
    vertex.setX(vertex.x + 0.04 * draw),
  );
  prop.add(trunk, prop.tilt());
  prop.add(post(0.012, 0.03, 0.42, 5), { at: [0, 0.52, 0], rz: 0.95 });
  prop.add(post(0.012, 0.03, 0.42, 5), { at: [0, 0.72, 0], rz: -0.95 });
}

function basaltColumn(prop: PropMaker): void {
  // With one ring there are vertices at the foot and at the top alone. The limit of 0.6 spares the
  // foot, so the top breaks unevenly by up to 0.07 while the base stays level.
  const shaft = roughened(
    post(0.15, 0.2, 1, 6),
    prop.rng,
    (vertex, draw) => vertex.setY(vertex.y + 0.14 * draw),
    0.6,
  );
  prop.add(shaft, prop.tilt());
}

function slab(prop: PropMaker): void {
  prop.add(prop.rock(0.1, 0.3, -0.1, 2), { scale: [0.55, 0.1, 0.4], ...prop.tilt(0.5) });
}

function ledge(prop: PropMaker): void {
  prop.add(prop.rock(0.08, 0.5, -0.2, 0), { scale: [0.85, 0.2, 0.28] });
  prop.add(prop.rock(0.08, 0.5, -0.2, 0), { at: [0.4, 0, 0.14], scale: [0.42, 0.12, 0.2] });
}

function pebbles(prop: PropMaker): void {
  prop.add(prop.rock(0.25, 0.8, -0.2, 2), { scale: [0.3, 0.26, 0.3] });
  prop.add(prop.rock(0.25, 0.8, -0.2, 2), { at: [0.28, 0, 0.1], scale: [0.2, 0.17, 0.2] });
  prop.add(prop.rock(0.25, 0.8, -0.2, 2), { at: [-0.18, 0, 0.24], scale: [0.16, 0.13, 0.16] });
}

function fallenLog(prop: PropMaker): void {
  // Roughened while still upright, so the sideways shifts turn into bumps up and down once the log
  // lies flat.
  const log = roughened(new CylinderGeometry(0.09, 0.1, 0.95, 7, 3), prop.rng, (vertex, draw) =>
    vertex.setX(vertex.x + 0.02 * draw),
  );
  // Lifted by its thinner radius: that end rests on the ground, and the thicker one sinks in by
  // 0.01.
  prop.add(log, { at: [0, 0.09, 0], rz: Math.PI / 2 });
}

function drum(prop: PropMaker): void {
  prop.add(post(0.1, 0.12, 0.3, 7), prop.tilt());
}

function fins(prop: PropMaker): void {
  prop.add(prop.rock(0.12, 1, -0.1, 4), { scale: [0.5, 0.75, 0.07], ...prop.tilt() });
  prop.add(prop.rock(0.12, 1, -0.1, 4), { at: [0.36, 0, 0.2], scale: [0.34, 0.5, 0.06], ...prop.tilt() });
}

function hollowTrunk(prop: PropMaker): void {
  // One tilt serves both the trunk and the dark spot. A second one could lean differently and
  // slide the spot off the opening.
  const tilt = prop.tilt(0.4);
  prop.add(post(0.17, 0.25, 1, 8), tilt);
  // Lies 0.005 above the rim, as two faces at the same height would flicker. Its radius of 0.12
  // inside a top of 0.17 leaves a ring of wood.
  prop.addSpot(0.12, 8, 1.005, 0x120c06, 0, tilt);
}

function vent(prop: PropMaker): void {
  const tilt = prop.tilt(0.5);
  prop.add(post(0.07, 0.16, 1, 7), tilt);
  // Same arrangement as the hollow trunk, but this spot glows.
  prop.addSpot(0.06, 7, 1.005, FIRE, 1, tilt);
}

function cart(prop: PropMaker): void {
  prop.add(new BoxGeometry(0.55, 0.16, 0.32).translate(0, 0.24, 0), { rz: plusMinus(prop.rng, 0.048) });
  for (const side of [-0.19, 0.19])
    prop.add(new CylinderGeometry(0.16, 0.16, 0.04, 8).rotateX(Math.PI / 2).translate(0, 0.16, side));
  prop.add(new BoxGeometry(0.4, 0.03, 0.03).translate(0.45, 0.2, 0), { rz: 0.12 });
}

/** Its panels turn from the sun into the shade, so that from above it is a tent and no block. */
function tent(prop: PropMaker): void {
  const { panels, seams, shade, poles, door } = TENT;
  // The door is turned toward the camera, whatever the tent's yaw.
  const turn = -prop.order.yaw;
  const lay = (color: number, ...corners: Triple[]) => prop.addPlain(plate(corners).rotateY(turn), {}, color);
  // A point on the tent's outline, given by panel, distance from the axis and height. Panel 1 runs
  // from 67.5 to 112.5 degrees and so is centred on positive z, where the door hangs.
  const at = (panel: number, reach: number, height: number): Triple => {
    // Half a panel on, so that one faces the camera.
    const bearing = (TAU * (panel + 0.5)) / panels;
    return [reach * Math.cos(bearing), height, reach * Math.sin(bearing)];
  };
  const { beyond, color: line } = TENT_LINE;
  const [[foot]] = seams;
  // Counting the panels backwards reverses the winding, so that this ground plate faces up.
  lay(line, ...times(panels, (panel) => at(-panel, foot + beyond, 0.015)));

  const { lo, isIce } = prop.order.palette;
  // One cloth for each band between two seams: pale canvas below, the land's colour or the warm
  // one above.
  const cloths = [CANVAS, isIce ? WARM_CANVAS : lo];
  for (let panel = 0; panel < panels; panel++) {
    // Measured at the middle of the panel. Panel 4 looks at 225 degrees, right at the sun, and
    // gets 1; panel 0 looks the opposite way and gets 0. The cloth then keeps its full colour on
    // the first and 56 percent of it on the second.
    const sun = 0.5 + 0.5 * Math.cos((TAU * (panel + 1)) / panels - SUN_BEARING);
    for (const [band, cloth] of cloths.entries()) {
      const [[low, bottom], [high, top]] = [seams[band], seams[band + 1]];
      // This order runs counter-clockwise seen from outside; swapping two corners would turn the
      // panel's face inward.
      const corners = [at(panel + 1, low, bottom), at(panel, low, bottom), at(panel, high, top)];
      lay(mixHex(0, cloth, shade + (1 - shade) * sun), ...corners, at(panel + 1, high, top));
    }
  }
  const [, , [, peak]] = seams;
  for (const [x, z] of [
    [-0.7, -0.5],
    [0.8, -0.3],
    [0.1, 0.9],
  ]) {
    // The poles start 0.03 below the peak, so that they seem to come out of the cloth, and end
    // 0.16 above it.
    const tip: Triple = [poles.length * x, peak + poles.length, poles.length * z];
    lay(poles.color, [-poles.width, peak - 0.03, 0.02], [poles.width, peak - 0.03, 0.02], tip);
  }
  // It hangs just before the panel that faces the camera.
  const front = (height: number) => 0.35 - 0.39 * height;
  const { half, height, flap } = door;
  const top: Triple = [0, height, front(height) + 0.02];
  lay(line, [-half, 0.03, front(0) + 0.02], [half, 0.03, front(0) + 0.02], top);
  for (const side of [-1, 1]) {
    const hem: Triple[] = [
      [side * half, 0.035, front(0) + 0.025],
      [side * (half + flap), 0.035, front(0) + 0.06],
    ];
    // Mirroring the flap to the left would reverse its winding, so the two hem points change
    // places there.
    lay(CANVAS, ...(side > 0 ? hem : hem.reverse()), top);
  }
}

/** A flat face, counter-clockwise from outside. */
function plate(corners: readonly Triple[]): BufferGeometry {
  // A fan from the first corner: a, b, c, d becomes a-b-c and a-c-d. It fits convex outlines
  // alone.
  const triangles = corners.slice(2).flatMap((corner, index) => [corners[0], corners[index + 1], corner]);
  const geometry = new BufferGeometry().setAttribute(
    'position',
    new Float32BufferAttribute(triangles.flat(), 3),
  );
  // The triangles share no vertices, so each keeps its own normal and the faces stay flat instead
  // of blending at the edges.
  geometry.computeVertexNormals();
  return geometry;
}

function campfire(prop: PropMaker): void {
  for (let stone = 0; stone < 5; stone++) {
    const angle = (stone * TAU) / 5;
    prop.add(prop.rock(0.2, 0.8, -0.2, 2, 0), {
      at: [0.12 * Math.cos(angle), 0, 0.12 * Math.sin(angle)],
      scale: [0.045, 0.04, 0.045],
    });
  }
  const { emit, top } = prop.order.palette;
  // A palette that glows lends the flame its top colour. Snowy palettes have their glow set to 0,
  // so fires there burn in the usual orange.
  prop.addPlain(new ConeGeometry(0.07, 0.16, 5).translate(0, 0.08, 0), {}, emit ? top : FIRE, 1);
}

function drone(prop: PropMaker): void {
  prop.add(new BoxGeometry(0.34, 0.1, 0.3), { at: [0, 0.06, 0], rx: 0.25, rz: 0.3 });
  // Four arms in a cross. The 0.3 added to each turn is the roll of the body, so the arms tilt
  // along with the wreck: 1.1 on one diagonal, -0.5 on the other.
  for (const east of [-1, 1]) {
    for (const south of [-1, 1])
      prop.add(new BoxGeometry(0.3, 0.025, 0.03), {
        at: [0.12 * east, 0.05, 0.12 * south],
        rx: 0.2,
        rz: east * south * 0.8 + 0.3,
      });
  }
  prop.addSpot(0.045, 6, 0.13, 0xff5a2a, 1);
}

function banner(prop: PropMaker): void {
  prop.add(post(0.018, 0.024, 0.8, 5), prop.tilt(0.6));
  prop.addColored(new BoxGeometry(0.3, 0.2, 0.012), { at: [0.16, 0.68, 0], rz: 0.08 }, () =>
    colorMix(0x7a2418, 0xd0502c, prop.rng()),
  );
}

function cairn(prop: PropMaker): void {
  // Sizes go down from 0.34 to 0.13 while each stone sits 0.1 higher than the last. They are
  // flatter than wide but still taller than that step, so they sink into each other and leave no
  // gaps.
  for (let stone = 0; stone < 4; stone++) {
    const size = 0.34 - 0.07 * stone;
    prop.add(prop.rock(0.18, 0.8, -0.15, 2, 0), {
      at: [plusMinus(prop.rng, 0.02), 0.045 + 0.1 * stone, plusMinus(prop.rng, 0.02)],
      scale: [size, 0.7 * size, size],
    });
  }
}

function column(prop: PropMaker): void {
  // Six in ten are broken off at a height of 0.5 to 0.8; the others are 0.88 high and carry a
  // capital. A broken one takes one more draw, which shifts the stream for whatever is built next.
  const broken = prop.rng() < 0.6;
  const height = broken ? 0.5 + 0.3 * prop.rng() : 0.88;
  const tilt = prop.tilt(0.5);
  prop.add(post(0.085, 0.105, height, 8), tilt);
  // The base gets no tilt, so it lies flat even when the shaft leans.
  prop.add(post(0.15, 0.16, 0.06, 8));
  // Raised to the shaft's top before the tilt is applied, so it swings with the shaft and stays on
  // its end.
  if (!broken) prop.add(post(0.14, 0.1, 0.07, 8).translate(0, height, 0), tilt);
}

/** A cylinder that stands on its base. */
function post(top: number, bottom: number, height: number, sides: number, rings = 1): BufferGeometry {
  // three.js centres a cylinder on the origin. Lifting it by half its height puts the foot at 0,
  // so a tilt pivots on the ground.
  return new CylinderGeometry(top, bottom, height, sides, rings).translate(0, height / 2, 0);
}

/** Moves each vertex above `fromHeight` by a draw of -.5 to .5. Twins on a seam move alike, or the solid would tear. */
function roughened(
  geometry: BufferGeometry,
  rng: Random,
  move: (vertex: Vector3, draw: number) => void,
  fromHeight = -1,
): BufferGeometry {
  const draws = new Map<string, number>();
  return deform(geometry, (vertex) => {
    if (vertex.y <= fromHeight) return;
    // Drawn for a twin as well, though its value is then dropped, so the number of draws depends
    // on the vertex count alone.
    const draw = rng() - 0.5;
    // The key has to be taken before `move` changes the vertex. Rounding to four decimals lets
    // twins match despite tiny differences in their coordinates.
    const corner = vertex
      .toArray()
      .map((value) => Math.round(value * 1e4))
      .join();
    if (!draws.has(corner)) draws.set(corner, draw);
    move(vertex, draws.get(corner) ?? draw);
  });
}
