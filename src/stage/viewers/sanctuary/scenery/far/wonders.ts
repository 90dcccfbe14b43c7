// The landmarks that somebody grew, built or left behind: a ship, the oldest tree, and a gate of claws.
import { CircleGeometry, type Color, CylinderGeometry } from 'three';
import { clamp01, lerp, TAU, times } from '../../../../../game/core/numbers';
import type { Corner, MeshBuilder } from '../../../../kit3d/props/mesh/mesh-builder';
import { curveTube, smoothSphere } from '../../../../kit3d/props/mesh/shapes';
import { catmullCurve, placed, point, UP, UPRIGHT } from '../../../../kit3d/props/mesh/space';
import { blend, type PieceContext, plain, tone } from '../pieces/context';
import { gem, leafCoat, onCircle, singleLeafPaint, trunk } from '../pieces/growth';
import {
  addBall,
  addBand,
  addStone,
  type Ball,
  ballPlace,
  paint,
  paintedLight,
  type Rung,
  shaded,
} from './bold-shapes';

/**
 * A quarter turn that makes a disc which faces the eye face the sky.
 */
const LYING = -TAU / 4;
/**
 * `depth` is a share of the width, not a length: the pool reaches 1.12 to the sides but only 0.83
 * to front and back.
 */
const POOL = { radius: 1.12, depth: 0.74, shore: tone(0xb8fff0), deep: tone(0x12b4dc) };
const BEACH = { radius: 1.34, colour: tone(0xf6dca4) };
/** From stern to bow: along, half the width, the keel's height and the rail's. Between them the side bulges. */
const HULL = [
  [-0.98, 0.2, 0.16, 0.74],
  [-0.62, 0.3, 0.02, 0.5],
  [0, 0.34, 0, 0.4],
  [0.56, 0.26, 0.02, 0.48],
  [1.08, 0.01, 0.3, 0.74],
] as const;
const WOOD = { mast: tone(0x7a3c24), deck: tone(0xe8b878) };
/**
 * Times the square root of the way up, this rounds the side: amidships it's already 0.16 wide at a
 * fifth of the height, and 0.37 at the rail. At the keel it's 0, so both sides meet there.
 */
const BULGE = 1.08;
/** From the keel up. Each plank is darker below, where the next one's edge shades it. */
const PLANKS = [0x6a3018, 0x8c4824, 0xfff0d0, 0xb06432, 0xe09a58].map(tone);
const PLANK_SHADE = 0.5;
/**
 * The foot is the free lower corner and the tack the one at the mast. The first sail hangs towards
 * the stern, the second towards the bow, and both peaks meet the mast below its top at 2.3.
 */
const SAILS = [
  { foot: [-0.82, 0.66], peak: [-0.06, 2.2], tack: [-0.06, 0.66], belly: 0.2 },
  { foot: [0.98, 0.72], peak: [0.06, 2.02], tack: [0.06, 0.66], belly: 0.16 },
] as const;
const CLOTH = [0xf0523c, 0xfffaf0, 0xf0523c, 0xfffaf0, 0xf0523c].map(tone);
/** Of a sail at the mast, which its own belly shades. */
const CLOTH_SHADE = 0.52;
const SHIP_SIZE = 0.78;
const SHIP_TURN = 0.35;
const MAST = { height: 2.3, radius: 0.045 };

export function shipInPool(context: PieceContext): void {
  const { radius, depth, shore, deep } = POOL;
  // Beach and water share the same flattening, so the sand stays an oval ring round the pool.
  // Their heights must differ, or the two discs would flicker through each other.
  const lying = (height: number) => placed([0, height, 0.05], [LYING, 0, 0], [1, depth, 1]);
  context.builder.add(new CircleGeometry(BEACH.radius, 18), lying(0.02), plain(BEACH.colour));
  context.builder.add(new CircleGeometry(radius, 18), lying(0.034), ({ p }, colour) => {
    // Dividing by the depth undoes the flattening, so the colours follow the oval shore. Squared,
    // the deep tone reaches far out: halfway there is only a quarter of the shore's.
    blend(colour, deep, shore, clamp01(Math.hypot(p.x, p.z / depth) / radius) ** 2);
    return 0.25;
  });
  ship(context);
}

export function ship({ builder }: PieceContext): void {
  // Everything within is built at full size along x and then shrunk, heeled a little and turned by
  // 20 degrees, bow towards the eye. Sizes in the tables above are therefore those before
  // shrinking.
  builder.within(placed([0, 0.02, 0], [0, -SHIP_TURN, 0.04], SHIP_SIZE), () => {
    for (const side of [-1, 1]) hullSide(builder, side);
    const mast = new CylinderGeometry(MAST.radius, MAST.radius, MAST.height, 4);
    builder.add(mast, placed([0, MAST.height / 2, 0]), plain(WOOD.mast));
    for (const sail of SAILS) hoist(builder, sail);
  });
}

/**
 * Walks the hull from stern to bow and collects one rung per plank at each station, then joins
 * each plank's five rungs into a band. `side` is -1 or 1 and mirrors it all across the keel.
 */
function hullSide(builder: MeshBuilder, side: number): void {
  const planks: Rung[][] = PLANKS.map(() => []);
  const deck: Rung[] = [];
  for (const [x, half, keel, rail] of HULL) {
    const bulge = (up: number) => point(x, lerp(keel, rail, up), side * half * Math.sqrt(up) * BULGE);
    PLANKS.forEach((colour, index) => {
      // The upper edge of one plank is the lower edge of the next, so the planks close without
      // gaps. They're still separate bands, or their colours would run into each other.
      const [low, high] = [index, index + 1].map((place) => bulge(place / PLANKS.length));
      planks[index].push(shadedRung(colour, PLANK_SHADE, low, high));
    });
    // The inner edge lies on the middle line, 0.1 below the rail, so the two halves of the deck
    // meet there in a shallow trough.
    deck.push(shadedRung(WOOD.deck, PLANK_SHADE, point(x, rail - 0.1, 0), bulge(1)));
  }
  // Looks outwards and slightly down, as the side curves in under the ship.
  for (const band of planks) addBand(builder, band, point(0, -0.2, side));
  addBand(builder, deck, UP.clone());
}

function shadedRung(colour: Color, shade: number, low: Corner['at'], high: Corner['at']): Rung {
  // The copy matters: scaling works on the colour itself, and would darken the palette further
  // with each rung.
  return [
    { at: low, colour: colour.clone().multiplyScalar(shade) },
    { at: high, colour },
  ];
}

/** Three-cornered and striped. The wind fills it towards the eye. */
function hoist(builder: MeshBuilder, { foot, tack, peak, belly }: (typeof SAILS)[number]): void {
  const rung = (share: number, colour: Color): Rung => {
    // The belly is fullest at 0.3 of the height and flat from 0.8 up. Without the limit of 1 the
    // sine would turn negative near the peak and bend the sail backwards.
    const full = belly * Math.sin(Math.PI * Math.min(share + 0.2, 1));
    const corner = ([x, y]: readonly [number, number], z: number) =>
      point(lerp(x, peak[0], share), lerp(y, peak[1], share), z);
    return shadedRung(colour, CLOTH_SHADE, corner(tack, 0.02), corner(foot, full));
  };
  CLOTH.forEach((colour, stripe) => {
    // Neighbouring stripes meet at the same height but each brings its own colour, which keeps the
    // border between them sharp.
    const [low, high] = [stripe / CLOTH.length, (stripe + 1) / CLOTH.length];
    addBand(builder, [rung(low, colour), rung(high, colour)], point(0, 0.2, 1));
  });
}

const CROWN = { shade: tone(0x0f6a44), light: tone(0xc4f268) };
const CROWN_BALLS = [
  { at: [0, 1.98, -0.05], size: 0.8 },
  { at: [-0.64, 1.52, 0], size: 0.54 },
  { at: [0.76, 1.56, 0.02], size: 0.54 },
  { at: [-0.3, 1.42, 0.5], size: 0.5 },
  { at: [0.38, 1.44, 0.48], size: 0.46 },
] as const;
const UNDERGROWTH = { shade: tone(0x0c4c38), light: tone(0x78b854) };
const BUSHES: readonly Ball[] = [
  { at: [-0.48, 0.04, 0.2], size: 0.27 },
  { at: [-0.2, 0, 0.42], size: 0.17 },
  { at: [0.46, 0.04, 0.24], size: 0.22 },
];
/**
 * Dealt out in turn to the five balls of the crown: the first two get three, the others two.
 */
const BLOSSOMS = { count: 12, size: 0.13, colour: tone(0xff7cc0) };

export function oldestTree(context: PieceContext): void {
  const { builder, rng } = context;
  trunk(context, {
    points: [
      [0, 0, 0],
      [0.05, 0.5, 0.04],
      [0, 1.3, 0],
    ],
    radius: [0.28, 0.2],
    flare: 1.1,
    sides: 8,
  });
  for (const bush of BUSHES) addBall(builder, bush, UNDERGROWTH);
  const leaves = singleLeafPaint(shaded(CROWN));
  for (const ball of CROWN_BALLS) {
    // The solid ball closes the view through the leaves. Both use the same place, so the coat fits
    // the ball however that is squashed or turned.
    addBall(builder, ball, CROWN);
    builder.add(leafCoat(), ballPlace(ball), leaves);
  }
  times(BLOSSOMS.count, (index) => {
    const { at, size } = CROWN_BALLS[index % CROWN_BALLS.length];
    // Just on the surface: balls are squashed to 0.8 of their height, and 0.72 out with 0.56 up
    // gives 0.72² + (0.56 / 0.8)², which is about 1. Change one without the other and the blossoms
    // sink in or float. The angle covers only half the circle.
    const [x, , z] = onCircle(rng.r(0, TAU / 2), 0.72 * size);
    const place = placed([at[0] + x, at[1] + 0.56 * size, at[2] + z]);
    builder.add(gem(BLOSSOMS.size), place, plain(BLOSSOMS.colour, 0.3));
  });
}

/** One claw from its root to its tip: distance from the middle, and height. */
const CLAW = [
  [0.74, 0],
  [1.04, 0.7],
  [0.82, 1.5],
  [0.26, 2.1],
] as const;
/**
 * An eighth of a turn puts the four claws on the diagonals, so none stands right before the orb.
 */
const CLAWS = { count: 4, turn: TAU / 8, thick: 0.2, segments: 6, sides: 5 };
/** The ground that each claw has broken. */
const CLODS = {
  tones: { shade: tone(0x3c2c64), light: tone(0x8c74bc) },
  turns: [-0.24, 0.22],
  out: 0.84,
  size: 0.19,
};
const HORN = { root: tone(0x1e1238), tip: tone(0x9c74e8) };
const ORB = {
  height: 1.02,
  size: 0.5,
  detail: 2,
  tones: { shade: tone(0x3c0c98), middle: tone(0xb43cff), light: tone(0xffa8f4) },
  glow: 0.35,
};
/** Where the orb mirrors the sun. */
const GLINT = { from: 0.95, colour: tone(0xffffff) };

export function gateOfClaws({ builder }: PieceContext): void {
  const { count, turn, thick, segments, sides } = CLAWS;
  times(count, (index) => {
    const angle = turn + (index / count) * TAU;
    for (const aside of CLODS.turns)
      addStone(builder, { at: onCircle(angle + aside, CLODS.out), size: CLODS.size }, CLODS.tones);
    const bend = catmullCurve(CLAW.map(([out, height]) => onCircle(angle, out, height)));
    // Tapers from 0.21 at the root to 0.01 at the tip. The extra 0.05 keeps the tip from shrinking
    // to nothing.
    const { geo } = curveTube(bend, segments, sides, (along) => thick * (1.05 - along));
    builder.add(geo, undefined, ({ disp }, colour) => {
      blend(colour, HORN.root, HORN.tip, disp);
      return 0.2 * disp;
    });
  });
  const place = placed([0, ORB.height, 0], UPRIGHT, ORB.size);
  builder.add(smoothSphere(ORB.detail), place, (at, colour) => {
    const lit = paintedLight(at);
    paint(colour, ORB.tones, lit);
    // After the painting, which would otherwise cover it. The glint replaces the colour outright,
    // so it has a hard edge.
    if (lit > GLINT.from) colour.copy(GLINT.colour);
    return ORB.glow;
  });
}
