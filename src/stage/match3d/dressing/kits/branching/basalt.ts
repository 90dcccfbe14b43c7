// The basalt kit: clusters of columns on pools of lava, spires, slabs, heaps and hot pebbles.
import { type BufferGeometry, type Color, Vector3 } from 'three';
import { clamp01, smoothstep } from '../../../../../game/core/numbers';
import { type ColorRule, colorMix, type Random, vnoise3 } from '../../../../kit3d/geometry';
import { polar, ringOf, squat, TURN, xf } from '../shaping';
import type { DressingKit } from '../types';
import { BASALT, type ColumnForm, column } from './basalt-column';
import { Facets } from './facets';
import { type Recipe, radial, type Sketch, type SketchRow, sketchPieces } from './sketch';

/**
 * Defines the pieces of the kit as rows of a name, a role and a recipe, and hands them to the
 * shared piece maker. A recipe is a function that closes over its measurements and runs later,
 * once for the high level and once for the low one with the same seed. It writes upright columns
 * and the lava pool straight into the sketch's triangle list, while rocks and tipped columns are
 * added as separate finished shapes. The two are merged after the recipe returns.
 */
const PIECES: readonly SketchRow[] = [
  ['cluster-xl-a', 'mass', cluster({ radius: 98, girth: 17, height: 126, count: 19 })],
  ['cluster-xl-b', 'mass', cluster({ radius: 90, girth: 15, height: 108, count: 22 })],
  ['cluster-l-a', 'mass', cluster({ radius: 66, girth: 15, height: 104, count: 10 })],
  ['cluster-l-b', 'mass', cluster({ radius: 62, girth: 13, height: 88, count: 12 })],
  ['cluster-m-a', 'mass', cluster({ radius: 44, girth: 12, height: 82, count: 7 })],
  ['cluster-m-b', 'mass', cluster({ radius: 40, girth: 11, height: 66, count: 7 })],
  ['cluster-s', 'accent', cluster({ radius: 26, girth: 10, height: 56, count: 4 })],
  ['spire-a', 'accent', spire({ height: 188, radius: 13 })],
  ['spire-b', 'accent', spire({ height: 150, radius: 11 })],
  ['slab-a', 'accent', slabs({ radius: 40, thickness: 16, tilt: 0.78, count: 1 })],
  ['slab-b', 'accent', slabs({ radius: 36, thickness: 14, tilt: 0.7, count: 2 })],
  ['heap-a', 'mass', heap({ radius: 62, height: 40, rocks: 11 })],
  ['heap-b', 'mass', heap({ radius: 46, height: 30, rocks: 8 })],
  ['edge-stumps', 'edge', cluster({ radius: 26, girth: 8, height: 34, count: 4 })],
  ['edge-ember', 'edge', ember(22)],
  ['edge-slab', 'edge', slabs({ radius: 30, thickness: 9, tilt: 0.12, count: 1 })],
  ['edge-toppled', 'edge', toppled({ length: 80, radius: 9 })],
  ['edge-pebbles', 'edge', pebbles({ count: 5, radius: 26 })],
];

/**
 * The table above calls the recipe makers before this constant and the next one are set. That
 * works because they are read inside the returned recipes; reading them in the outer part of a
 * maker would throw while the module loads.
 */
const GRID_REACH = 6;
const PEBBLE = { hotTo: 7, glowTo: 7, crease: 30 };

/**
 * One number is drawn from the stream for each row, in row order, to seed that piece. Inserting or
 * moving a row therefore reshapes the pieces after it.
 */
export function buildKit(rng: Random): DressingKit {
  return { kind: 'basalt', pieces: sketchPieces(rng, PIECES) };
}

/** Tallest in the middle. */
function cluster({
  radius,
  girth,
  height,
  count,
}: Record<'radius' | 'girth' | 'height' | 'count', number>): Recipe {
  return (sketch) => {
    // Thins out the rim. Up to 0.55 of the radius practically nothing is dropped, at 0.775 the
    // chance is 0.25, and it nears one half at the edge. The first cell is the middle one and is
    // kept without a draw.
    const cells = honeycomb(sketch, radius, girth).filter(
      ({ out }, index) => index === 0 || sketch.rng() > 0.5 * smoothstep(0.55, 1, out),
    );
    // The cells are sorted outwards, so cutting the list drops the outermost ones. A count of 19
    // becomes 10 at the low level.
    cells.slice(0, sketch.halved(count)).forEach(({ x, z, out }, index) => {
      const stunted = index > 0 && sketch.rng() < 0.2 ? 0.4 : 1;
      // Height falls off towards the rim. Halfway out the share is 0.38 + 0.62 * 0.5 ** 0.75 =
      // 0.75 before jitter, or about 94 of 126. One column in five is cut to 0.4 of that, but not
      // the middle one.
      const share = (0.38 + 0.62 * (1 - out) ** 0.75) * sketch.between(0.72, 1.12) * stunted;
      column(sketch, sketch.facets, {
        x,
        z,
        height: height * (share + (index === 0 ? 0.08 : 0)),
        radius: girth * sketch.between(0.86, 1),
        tx: sketch.plusMinus(0.45),
        tz: sketch.plusMinus(0.45),
        seam: !sketch.low && sketch.rng() < 0.35,
      });
    });
    glowDisc(sketch, radius - 0.4 * girth);
    pebbleRing(sketch, radius, 6);
  };
}

/** The cells that lie inside, nearest to the centre first. `out` is the distance as a share of the radius. */
function honeycomb(sketch: Sketch, radius: number, girth: number) {
  // The widest foot is 1.05 * 1.02 = 1.07 girths from its axis, so two full-sized neighbours just
  // about touch at this spacing, jitter aside.
  const pitch = 2.14 * girth;
  const cells = [];
  for (let row = -GRID_REACH; row <= GRID_REACH; row++) {
    for (let place = -GRID_REACH; place <= GRID_REACH; place++) {
      // Odd rows are shifted by half a step. For negative odd rows the remainder is -1, which also
      // counts as true, so the pattern holds on both sides of the middle.
      const x = pitch * (place + (row % 2 ? 0.5 : 0) + sketch.plusMinus(0.07));
      // 0.866 is half the square root of 3, which puts the neighbours in the next row as far away
      // as those in the same row.
      const z = pitch * (0.866 * row + sketch.plusMinus(0.07));
      if (Math.hypot(x, z) < radius - 0.5 * girth) cells.push({ x, z, out: Math.hypot(x, z) / radius });
    }
  }
  // The order matters to the caller, which treats the first cell as the peak and cuts the list
  // from its end.
  return cells.sort((a, b) => a.out - b.out);
}

function spire({ height, radius }: Record<'height' | 'radius', number>): Recipe {
  return (sketch) => {
    const leanAngle = sketch.angle();
    for (let index = 0; index < 3; index++) {
      // The main spire stands in the middle and the two others 1.9 radii away. Their slots are a
      // third of a turn apart and the jitter is under one radian, so they cannot land on the same
      // side.
      const { x, z } = radial((index / 3) * TURN + sketch.rng(), index === 0 ? 0 : 1.9 * radius);
      const build =
        index === 0
          ? { height, radius, taper: 0.5, spike: 14, seam: true, joints: 2 }
          : {
              height: height * sketch.between(0.55, 0.8),
              radius: 0.8 * radius,
              taper: 0.7,
              spike: 6,
              joints: 1,
            };
      // The leans are 5, 9 and 13 long and turn by one radian from spire to spire, so the group
      // splays instead of leaning as one.
      column(sketch, sketch.facets, { x, z, ...build, lean: radial(leanAngle + index, 5 + 4 * index) });
    }
    for (let stump = 0; stump < 3; stump++) {
      const { x, z } = radial(sketch.angle(), radius * (2.6 + sketch.rng()));
      column(sketch, sketch.facets, {
        x,
        z,
        radius: 0.62 * radius,
        height: sketch.between(14, 28),
        tx: sketch.plusMinus(0.3),
        tz: sketch.plusMinus(0.3),
      });
    }
    glowDisc(sketch, 3.2 * radius);
    pebbleRing(sketch, 3.2 * radius, 5);
  };
}

function slabs({
  radius,
  thickness,
  tilt,
  count,
}: Record<'radius' | 'thickness' | 'tilt' | 'count', number>): Recipe {
  const places = [
    { x: 0, z: 0, size: 1, tip: -tilt, yaw: 0.2 },
    { x: 0.55 * radius, z: -0.15 * radius, size: 0.8, tip: 0.9 * tilt, yaw: 2.8 },
  ];
  return (sketch) => {
    // There are two places to choose from, so a count above 2 adds no further slab. The second
    // tips the other way from the first.
    for (const { x, z, size, tip, yaw } of places.slice(0, count)) {
      // A slab is a column that is wider than it is high. It is built at the origin because it
      // still has to be tipped and flattened as a whole.
      const slab = looseColumn(sketch, {
        radius: size * radius,
        height: thickness,
        tx: sketch.plusMinus(0.1),
        tz: sketch.plusMinus(0.1),
        joints: 0,
      });
      sketch.parts.push(xf(slab, { at: [x, 3, z], turn: [tip, yaw, 0], scale: [1, 1, 0.78] }));
    }
    glowDisc(sketch, 0.85 * radius);
    pebbleRing(sketch, 0.9 * radius, 5);
  };
}

function heap({ radius, height, rocks }: Record<'radius' | 'height' | 'rocks', number>): Recipe {
  return (sketch) => {
    for (let rock = 0; rock < sketch.byLevel(rocks, Math.ceil(0.6 * rocks)); rock++) {
      const angle = sketch.angle();
      // The square root spreads the rocks evenly over the area instead of crowding them in the
      // middle. The first rock takes the centre, where the heap is highest.
      const out = rock === 0 ? 0 : Math.sqrt(sketch.rng()) * 0.8;
      const y = 0.75 * height * (1 - out) * sketch.between(0.6, 1.1);
      // Rocks shrink outwards: with a radius of 62 the middle one is about 21 before jitter, and
      // one at 0.8 of the radius about 12.
      const size = radius * (0.34 - 0.18 * out) * sketch.between(0.8, 1.2);
      const shape = xf(sketch.rock(sketch.byLevel(1, 0), 0.38, 0.78, -0.55, 3), {
        at: polar(angle, out * radius, y + 0.1 * size),
        turn: [sketch.plusMinus(0.25), sketch.yaw(), sketch.plusMinus(0.25)],
        scale: squat(size, 0.8),
      });
      putRock(sketch, shape, { hotTo: 12, glowTo: 10, crease: 30 });
    }
    for (let fallen = 0; fallen < sketch.byLevel(3, 0); fallen++) {
      const [angle, reach] = [sketch.angle(), radius * sketch.between(0.35, 0.8)];
      const shaft = looseColumn(sketch, {
        radius: sketch.between(7, 10),
        height: sketch.between(26, 46),
        joints: 0,
        baseGlow: 0.4,
      });
      sketch.parts.push(
        xf(shaft, {
          at: polar(angle, reach, sketch.between(5, 10)),
          turn: [Math.PI / 2 - sketch.between(0.3, 0.8), sketch.yaw(), 0],
        }),
      );
    }
    glowDisc(sketch, 0.8 * radius);
    pebbleRing(sketch, 0.92 * radius, 6);
  };
}

function ember(size: number): Recipe {
  return (sketch) => {
    const main = xf(sketch.rock(sketch.byLevel(2, 1), 0.36, 0.8, -0.3, 4), {
      at: [0, 0.1 * size, 0],
      yaw: sketch.yaw(),
      scale: squat(size, 0.95),
    });
    putRock(sketch, main, { hotTo: 14, glowTo: 10, crease: 32 });
    const chip = xf(sketch.rock(sketch.byLevel(1, 0), 0.34, 0.8, -0.3, 2), {
      at: [1.05 * size, 0, 0.35 * size],
      yaw: sketch.yaw(),
      scale: [0.45 * size, 0.42 * size, 0.45 * size],
    });
    putRock(sketch, chip, { hotTo: 9, glowTo: 8, crease: 32 });
    glowDisc(sketch, 0.95 * size);
  };
}

function toppled({ length, radius }: Record<'length' | 'radius', number>): Recipe {
  return (sketch) => {
    // The shaft is built upright and then laid down, 0.08 radians short of level, which lifts the
    // far end of an 80-long shaft by about 6.4. Nearly one radius of height keeps it from lying
    // half sunk in the ground.
    const shaft = looseColumn(sketch, { radius, height: length, joints: 1, baseGlow: 0.9, spike: 3 });
    sketch.parts.push(
      xf(shaft, { at: [0, 0.9 * radius, -0.5 * length], turn: [Math.PI / 2 - 0.08, 0.5, 0] }),
    );
    glowDisc(sketch, 2.4 * radius);
    column(sketch, sketch.facets, { x: 0.55 * length, z: 0.1 * length, radius: 0.8 * radius, height: 14 });
    pebbleRing(sketch, 2.6 * radius, 4);
  };
}

function pebbles({ count, radius }: Record<'count' | 'radius', number>): Recipe {
  return (sketch) => {
    for (let stone = 0; stone < sketch.halved(count); stone++) {
      const [at, size] = [polar(sketch.angle(), Math.sqrt(sketch.rng()) * radius, 1), sketch.between(6, 13)];
      putRock(
        sketch,
        xf(sketch.rock(sketch.byLevel(1, 0), 0.36, 0.8, -0.3, 2), {
          at,
          yaw: sketch.yaw(),
          scale: squat(size, sketch.between(0.7, 1.1)),
        }),
        PEBBLE,
      );
    }
    glowDisc(sketch, 0.8 * radius);
  };
}

function pebbleRing(sketch: Sketch, radius: number, count: number): void {
  for (let stone = 0; stone < sketch.halved(count); stone++) {
    const [at, size] = [
      polar((stone / count) * TURN + sketch.rng(), radius * sketch.between(0.86, 1.16), 1),
      sketch.between(5, 10),
    ];
    putRock(
      sketch,
      xf(sketch.rock(0, 0.3, 0.8, -0.3, 1), { at, yaw: sketch.yaw(), scale: squat(size, 0.8) }),
      PEBBLE,
    );
  }
}

/** The molten pool that a piece stands in. */
function glowDisc(sketch: Sketch, radius: number): void {
  const sides = sketch.byLevel(16, 10);
  const ring = (reach: number, height: number, color: Color, glow: number) =>
    ringOf(sides, (angle) => ({ at: radial(angle + 0.01 * reach, reach, height), color, glow }));
  const core = ring(0.62 * radius, 0.5, colorMix(BASALT.hot, BASALT.ember, 0.6), 0.6);
  const middle = ring(0.96 * radius, 0.3, colorMix(BASALT.darkEmber, BASALT.hot, 0.55), 0.22);
  const rim = ring(radius + 9, 0, colorMix(0x241713, 0x3a2a2c, 0.5), 0);
  const centre = { ...core[0], at: new Vector3(0, 0.5, 0) };
  // A point under the pool makes the triangles face up, whichever way the rings run.
  const below = new Vector3(0, -6, 0);
  for (let side = 0; side < sides; side++) {
    const next = (side + 1) % sides;
    sketch.facets.tri(centre, core[side], core[next], below);
    for (const [inner, outer] of [
      [core, middle],
      [middle, rim],
    ]) {
      sketch.facets.tri(inner[side], outer[side], inner[next], below);
      sketch.facets.tri(inner[next], outer[side], outer[next], below);
    }
  }
}

/** A column of its own, to be tipped over. */
function looseColumn(sketch: Sketch, form: ColumnForm): BufferGeometry {
  // The sketch's own list is merged without a further turn, so a column that must be tipped needs
  // a list to itself.
  const facets = new Facets();
  column(sketch, facets, form);
  return facets.toGeo();
}

/** Hot at the foot, up to the given heights. */
function putRock(sketch: Sketch, shape: BufferGeometry, { hotTo, glowTo, crease }: typeof PEBBLE): void {
  // Heights are read from the shape after it has been placed, so a rock high on a heap stays cold.
  // With hotTo at 12, a point at 6 takes 0.35 of the hot colour, and one at or below 0 takes the
  // full 0.7.
  const color: ColorRule = (x, y, z, ny) => {
    const grain = vnoise3(0.11 * x, 0.09 * y, 0.11 * z);
    const stone = colorMix(
      colorMix(BASALT.dark, BASALT.light, grain),
      BASALT.ash,
      ny > 0.7 ? 0.2 * grain : 0,
    );
    return colorMix(stone, BASALT.hot, 0.7 * clamp01(1 - y / hotTo)).multiplyScalar(
      0.55 + 0.45 * smoothstep(0, 24, y),
    );
  };
  sketch.put(shape, color, crease, (_x, y) => 0.7 * clamp01(1 - y / glowTo));
}
