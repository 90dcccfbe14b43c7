// Models of what was built: crates, ruins, and the furniture of the heist arenas.

import { lerp, smoothstep, TAU } from '../../../src/game/core/numbers';
import { scale, UP } from '../../kit/vector';
import { blend, rgb, type Tones } from '../colour';
import { BLOOMS, DARK_WOOD, FLAME, FLAME_HEART, GOLD, IRON, SNOWBALL, STONES, WOOD } from './materials';
import { type Model, several, together } from './plants';
import {
  ball,
  block,
  heading,
  type Material,
  oval,
  plus,
  prism,
  type Solid,
  stalk,
  type Vector,
} from './solids';
import { boulder } from './stones';

/**
 * A Model is a function that takes a random stream and lists the solids of one sprite; the
 * factories here fix the materials and measures beforehand. The ground is y = 0 and block takes
 * half sizes, so a block stands on the ground when its centre is as high as its half height. The
 * crate is therefore 0.72 high, and its turn applies to whatever goes through turned.
 */
const CRATE = { half: 0.36, turn: 0.42, beam: 0.05 };
const SIGNS = [-1, 1];

/** A place in a frame that is turned about the upright. */
function turned(turn: number, x: number, y: number, z: number): Vector {
  // Nothing is added but x, y and z along the turned axes, so this turns directions as well as
  // places; the braces of the crate rely on that for their second argument.
  return plus(plus([0, y, 0], heading(turn), x), heading(turn + TAU / 4), z);
}

export function crate(kind: 'standard' | 'reinforced' | 'broken' | 'banded'): Model {
  const { half, turn, beam } = CRATE;
  // Places are given in the crate's own frame and turned here, and the block gets the same turn,
  // so that its sides stay in line with the frame.
  const part = (at: Vector, size: Vector, material: Material, lift = 0) =>
    block(turned(turn, ...at), size, material, turn, lift);
  const frame = kind === 'reinforced' ? IRON : DARK_WOOD;
  // Beams centred at 0.33 with a half width of 0.05 reach out to 0.38, while the planks end at
  // 0.34. The frame thus stands 0.04 proud of the boards.
  const edge = half - beam * 0.6;
  return (random) => {
    // Without planks 1 and 2 the lid is open in the middle, from about -0.17 to 0.17. The broken
    // crate also draws two random numbers fewer.
    const lidPlanks = kind === 'broken' ? [0, 3] : [0, 1, 2, 3];
    const planks = [
      ...several(4, (row) =>
        part(
          [0, (row + 0.5) * 0.17, 0],
          [half - 0.02, 0.082, half - 0.02],
          WOOD,
          (random() - 0.5) * 0.14 - (kind === 'broken' && row === 3 ? 0.3 : 0),
        ),
      ),
      ...lidPlanks.map((plank) =>
        part([0, 0.69, (plank - 1.5) * 0.165], [half - 0.02, 0.025, 0.078], WOOD, (random() - 0.6) * 0.2),
      ),
    ];
    // Each sign serves for more than one axis: side is left or right for a post, but bottom or top
    // for the beams that lie, at 0.36 - 0.33 = 0.03 and 0.36 + 0.33 = 0.69. The balls sit at 0.38,
    // right on the outer face of the posts, so half of each shows.
    const beams = SIGNS.flatMap((side) =>
      SIGNS.flatMap((end) => [
        part([side * edge, half, end * edge], [beam, half, beam], frame),
        part([0, half + side * (half - 0.03), end * edge], [half, beam, beam], frame),
        part([end * edge, half + side * (half - 0.03), 0], [beam, beam, half], frame),
        ...SIGNS.map((face) =>
          ball(
            turned(turn, side * edge, half + end * 0.31, face * (edge + beam)),
            0.02,
            kind === 'reinforced' ? GOLD : IRON,
          ),
        ),
      ]),
    );
    // The second place is the way from the first, not the other end: from (-0.3, 0.06) it climbs
    // by 0.6 each way to (0.3, 0.66), corner to corner across the front. The reinforced crate
    // crosses it with its mirror image.
    const brace = prism(turned(turn, -0.3, 0.06, half - 0.02), turned(turn, 0.6, 0.6, 0), 0.042, frame, {
      sides: 4,
    });
    // All four sets are built at each call and one is used. None of them draws from the random
    // stream, so the choice can't shift the planks.
    const extras = {
      standard: [brace],
      reinforced: [
        brace,
        prism(turned(turn, 0.3, 0.06, half - 0.02), turned(turn, -0.6, 0.6, 0), 0.042, frame, { sides: 4 }),
      ],
      banded: SIGNS.map((side) =>
        part([side * 0.15, half + 0.01, 0], [0.04, half + 0.03, half + 0.03], IRON),
      ),
      broken: [
        prism(turned(turn, -0.2, 0.66, 0), turned(turn, 0.55, 0.2, 0.1), 0.045, WOOD, { sides: 4 }),
        block([0.1, 0.03, 0.58], [0.28, 0.025, 0.07], WOOD, -0.2),
      ],
    };
    return [...planks, ...beams, ...extras[kind]];
  };
}

/**
 * Puts its own paint in place of any the material had and keeps the rest of it. The first tone
 * serves as the colour of the grooves.
 */
function fluted(material: Material): Material {
  const groove = rgb(material.tones[0]);
  return {
    ...material,
    // The sine makes 14 grooves round the drum. The number must stay whole, or the pattern breaks
    // where the angle jumps from half a turn to minus half a turn. An upward normal has y = 1,
    // which brings the blend to 0 and leaves the top plain.
    paint: (colour, _at, normal) =>
      blend(
        colour,
        groove,
        0.4 * smoothstep(0.3, 0.8, Math.sin(Math.atan2(normal[2], normal[0]) * 14)) * (1 - normal[1]),
      ),
  };
}

export function column(material: Material, drums: number, { isBroken = false, x = 0 } = {}): Model {
  // This is where the last drum ends: with three drums it starts at 0.17 + 0.52 = 0.69 and is 0.25
  // high, which gives 0.94, the same as 0.16 + 3 * 0.26. The stump or the capital is set from
  // here.
  const top = 0.16 + drums * 0.26;
  return together(
    (random) => [
      block([x, 0.06, 0], [0.27, 0.06, 0.27], material, 0.3),
      prism([x, 0.12, 0], [0, 0.05, 0], 0.23, material),
      ...several(drums, (drum) =>
        prism([x + (random() - 0.5) * 0.015, 0.17 + drum * 0.26, 0], [0, 0.25, 0], 0.185, fluted(material), {
          lift: (random() - 0.5) * 0.1,
        }),
      ),
      ...(isBroken
        ? [prism([x - 0.05, top - 0.04, -0.03], [0.02, 0.16, 0], 0.12, material, { sides: 5, taper: 0.6 })]
        : [
            prism([x, top, 0], [0, 0.08, 0], 0.19, material, { taper: 1.3 }),
            block([x, top + 0.12, 0], [0.25, 0.045, 0.25], material, 0.3),
          ]),
    ],
    boulder(material, [0.09, 0.08, 0.08], x + 0.34, 0.26),
  );
}

export function squarePillar(material: Material): Model {
  return (random) => [
    block([0, 0.07, 0], [0.29, 0.07, 0.29], material, 0.35),
    ...several(3, (course) =>
      block(
        [0, 0.27 + course * 0.26, 0],
        [0.2, 0.126, 0.2],
        material,
        0.35 + (random() - 0.5) * 0.1,
        (random() - 0.5) * 0.14,
      ),
    ),
    block([0, 0.97, 0], [0.26, 0.055, 0.26], material, 0.35),
    prism([0, 1.02, 0], [0, 0.17, 0], 0.15, material, { sides: 4, taper: 0.15 }),
    oval(turned(0.35, 0, 0.56, 0.2), [0.075, 0.03, 0.1], GOLD, { along: heading(0.35) }),
  ];
}

/** Courses of blocks; `heights` counts them for each place along the wall. */
export function wall(material: Material, heights: readonly number[], from: Vector, turn: number): Model {
  const length = 0.25;
  return (random) =>
    heights.flatMap((height, place) =>
      several(height, (course) => {
        // Odd courses shift by 0.06 so that the joints don't run straight up. Place 2 in course 1
        // lies at 2.5 * 0.25 + 0.06 = 0.685 along the wall.
        const along = (place + 0.5) * length + (course % 2) * 0.06;
        const at = plus(plus(from, heading(turn), along), UP, 0.08 + course * 0.16);
        return block(
          at,
          [length / 2 - 0.003, 0.078, 0.1],
          material,
          turn + (random() - 0.5) * 0.08,
          (random() - 0.5) * 0.22,
          0.02,
        );
      }),
    );
}

export function corner(
  material: Material,
  left: readonly number[],
  right: readonly number[],
  fallen: number,
): Model {
  // The walls start close together and run 0.32 of a turn apart, evenly to both sides of a quarter
  // turn. Only the turn of the fallen blocks is random; their places follow from the index.
  return together(
    wall(material, left, [0.05, 0, -0.25], TAU * 0.41),
    wall(material, right, [0, 0, -0.28], TAU * 0.09),
    (random) =>
      several(fallen, (index) =>
        block(
          [(index - 0.6) * 0.24, 0.06, 0.16 + (index % 2) * 0.14],
          [0.1, 0.06, 0.075],
          material,
          random() * TAU,
          0,
          0.02,
        ),
      ),
  );
}

export function urn(material: Material, at: Vector = [0, 0, 0], size = 1): Model {
  const band = rgb(0x2a8c94);
  const banded: Material = {
    ...material,
    // The height of at is not taken off y, so the band sits right only for an urn with its foot at
    // y = 0. At size 0.7 it covers heights from about 0.27 to 0.32.
    paint: (colour, [, y]) => blend(colour, band, Math.abs(y / size - 0.42) < 0.035 ? 0.85 : 0),
  };
  const up = (height: number) => plus(at, UP, height * size);
  return () => [
    oval(up(0.3), [0.27 * size, 0.27 * size, 0.31 * size], banded),
    prism(up(0.54), [0, 0.16 * size, 0], 0.11 * size, material, { taper: 1.5 }),
    prism(up(0.7), [0, 0.004, 0], 0.115 * size, STONES.basalt, { lift: -0.4 }),
    ...SIGNS.flatMap((side) =>
      stalk(
        [
          plus(up(0.62), [side * 0.12, 0, 0], size),
          plus(up(0.68), [side * 0.36, 0, 0], size),
          plus(up(0.42), [side * 0.25, 0, 0], size),
        ],
        () => 0.025 * size,
        material,
      ),
    ),
  ];
}

export function flame(base: Vector, size: number): Model {
  // Measures are in units of size, and z stays the same all the way up. The middle tongue, with x
  // = 0, bends to -0.05 at half height and ends at +0.05, which gives it its sway; the width
  // shrinks to nothing where share reaches 1.
  const tongue = (x: number, z: number, height: number, width: number, material: Material): Solid[] => {
    const place = (dx: number, dy: number) => plus(base, [x + dx, dy, z], size);
    return stalk(
      [place(0, width * 0.5), place(x * 0.9 - 0.05, height * 0.5), place(x * 0.3 + 0.05, height)],
      (share) => size * width * (1 - share ** 1.3),
      material,
    );
  };
  return () => [
    ...tongue(0, 0, 0.62, 0.17, FLAME),
    ...tongue(-0.12, 0, 0.38, 0.11, FLAME),
    ...tongue(0.13, 0, 0.44, 0.11, FLAME),
    ...tongue(0, 0.12, 0.36, 0.105, FLAME_HEART),
  ];
}

export function brazier(foot: 'tripod' | 'pedestal', stand: Material, bowl: Material): Model {
  // Both feet are made once, outside the model, since they need no random numbers. Each leg
  // narrows from 0.3 at the ground to 0.08 and spreads to 0.18 at height 0.42, a little inside the
  // bowl that starts at 0.38.
  const tripod = several(3, (leg) => {
    const way = heading(leg * (TAU / 3) + TAU / 4);
    return stalk(
      [plus([0, 0.03, 0], way, 0.3), plus([0, 0.2, 0], way, 0.08), plus([0, 0.42, 0], way, 0.18)],
      () => 0.036,
      stand,
    );
  });
  const pedestal = [
    block([0, 0.05, 0], [0.24, 0.05, 0.24], stand, 0.4),
    prism([0, 0.1, 0], [0, 0.3, 0], 0.16, stand, { sides: 8, taper: 0.8 }),
  ];
  return together(
    () => [
      ...(foot === 'tripod' ? tripod : pedestal),
      prism([0, 0.38, 0], [0, 0.17, 0], 0.17, bowl, { taper: 1.8 }),
      prism([0, 0.53, 0], [0, 0.05, 0], 0.32, bowl),
      prism([0, 0.58, 0], [0, 0.004, 0], 0.265, STONES.molten),
    ],
    flame([0, 0.58, 0], 0.85),
  );
}

/**
 * The first half size lies along the ring and has to fit radius and count: 16 blocks at 0.44 have
 * 0.173 each, and a half length of 0.088 just closes the gaps.
 */
function ringOfBlocks(radius: number, count: number, half: Vector, y: number, material: Material): Solid[] {
  return several(count, (index) => {
    const angle = (index / count) * TAU;
    return block(
      plus([0, y, 0], heading(angle), radius),
      half,
      material,
      angle + TAU / 4,
      (index % 3) * 0.05 - 0.05,
    );
  });
}

export function dais(inlay: Tones): Model {
  // The discs of the dais differ in height by a few thousandths, so the enamel at 0.116 covers the
  // gold at 0.112 and leaves a gold ring between radius 0.29 and 0.32.
  const enamel: Material = { tones: inlay, glow: 0.2, gloss: 0.5 };
  return () => [
    ...ringOfBlocks(0.44, 16, [0.088, 0.03, 0.06], 0.03, STONES.sandstone),
    prism([0, 0, 0], [0, 0.1, 0], 0.39, STONES.sandstone, { sides: 16 }),
    prism([0, 0.1, 0], [0, 0.012, 0], 0.32, GOLD, { lift: -0.15 }),
    prism([0, 0.1, 0], [0, 0.016, 0], 0.29, enamel, { lift: -0.3 }),
    prism([0, 0.1, 0], [0, 0.04, 0], 0.17, GOLD, { taper: 0.9 }),
    prism([0, 0.14, 0], [0, 0.003, 0], 0.125, enamel, { lift: -0.45 }),
    ...several(8, (stud) => ball(plus([0, 0.1, 0], heading((stud / 8) * TAU + 0.39), 0.355), 0.022, enamel)),
  ];
}

/** Its chevrons point to the right; the scene mirrors it for the other way. */
export const speedPad: Model = () => [
  prism([0, 0, 0], [0, 0.05, 0], 0.5, GOLD, { sides: 8, taper: 0.95, lift: -0.2 }),
  prism([0, 0.05, 0], [0, 0.004, 0], 0.42, { tones: [0x14345c, 0x1c5484, 0x2c74a4] }, { sides: 8 }),
  ...several(3, (chevron) =>
    SIGNS.map((side) =>
      block(
        [chevron * 0.2 - 0.21, 0.06, side * 0.095],
        [0.16, 0.016, 0.036],
        BLOOMS.glowing,
        -side * 0.9,
        chevron * 0.1 - 0.2,
      ),
    ),
  ),
];

/**
 * The rays start at 0.2, just outside the hub of 0.18, and end at 0.37 within the slab of 0.4.
 * Their axis lies at 0.055, below the slab's top at 0.06, so only their upper part shows.
 */
export const plinth: Model = () => [
  ...ringOfBlocks(0.45, 20, [0.071, 0.022, 0.05], 0.022, STONES.marble),
  prism([0, 0, 0], [0, 0.06, 0], 0.4, STONES.marble, { sides: 20 }),
  ...several(12, (ray) =>
    prism(
      plus([0, 0.055, 0], heading((ray / 12) * TAU), 0.2),
      scale(heading((ray / 12) * TAU), 0.17),
      0.028,
      GOLD,
      { sides: 4, taper: 0.1 },
    ),
  ),
  prism([0, 0.06, 0], [0, 0.03, 0], 0.18, GOLD, { taper: 0.9 }),
  prism([0, 0.09, 0], [0, 0.003, 0], 0.13, BLOOMS.glowing, { lift: -0.3 }),
];

export function gift(
  paper: Material,
  ribbon: Material,
  x: number,
  z: number,
  size: number,
  turn: number,
): Model {
  // The top of the paper, from which the bow is placed. The ribbons reach 3 % further out than the
  // paper and end at 1.73 * size, so they aren't swallowed by it. The bow doesn't follow turn.
  const top: Vector = [x, size * 1.7, z];
  return () => [
    block([x, size * 0.85, z], [size, size * 0.85, size], paper, turn),
    block([x, size * 0.86, z], [size * 0.2, size * 0.87, size * 1.03], ribbon, turn),
    block([x, size * 0.86, z], [size * 1.03, size * 0.87, size * 0.2], ribbon, turn),
    ...SIGNS.map((side) =>
      oval(plus(top, [side * size * 0.35, size * 0.2, 0]), [size * 0.4, size * 0.2, size * 0.2], ribbon, {
        along: [side, 0.5, 0],
      }),
    ),
  ];
}

export const candyCanes: Model = () => {
  const stripe = rgb(0xe03038);
  const sugar: Material = {
    ...SNOWBALL,
    gloss: 0.5,
    // The stripes follow the place in the sprite, not the length of the cane, so they run on from
    // the shaft into the hook. One red and one white stripe take about 0.137 along x.
    paint: (colour, [x, , z]) => blend(colour, stripe, Math.sin((x + z * 0.8) * 46) > 0 ? 0.9 : 0),
  };
  return [0.2, 2.2].flatMap((turn, cane) => {
    // The second cane lies 0.06 higher and further along z, so it crosses over the first.
    const at = (x: number, z: number) => turned(turn, x, 0.05 + cane * 0.06, z + lerp(-0.05, 0.1, cane));
    return [
      ...stalk([at(-0.4, 0), at(0, 0), at(0.22, 0)], () => 0.04, sugar),
      ...stalk([at(0.22, 0), at(0.55, 0.08), at(0.22, 0.2)], () => 0.04, sugar),
    ];
  });
};
