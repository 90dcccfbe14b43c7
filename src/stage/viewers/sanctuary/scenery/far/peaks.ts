// The landmarks that reach for the sky: a volcano, a glacier, and a spire in its own storm.
import { type BufferGeometry, type Color, CylinderGeometry } from 'three';
import { clamp01 } from '../../../../../game/core/numbers';
import { deform } from '../../../../kit3d/geometry';
import type { Colourer, MeshBuilder } from '../../../../kit3d/props/mesh/mesh-builder';
import { lathe, smoothSphere } from '../../../../kit3d/props/mesh/shapes';
import { placed, point, type Triple, UPRIGHT, unit } from '../../../../kit3d/props/mesh/space';
import { blend, type Crystal, type PieceContext, tone, upward } from '../pieces/context';
import { crystalShard } from '../pieces/crystals';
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

/** Radius and height from the foot to the rim, then down into the crater. */
const CONE = [
  [1.2, 0],
  [0.96, 0.3],
  [0.7, 0.78],
  [0.5, 1.2],
  [0.42, 1.42],
  [0.3, 1.36],
  [0, 1.16],
] as const;
/**
 * Also the unit in which the lava's sides are counted, from 0 to 17 at 20 degrees each. Another
 * number here moves the lava streams.
 */
const CONE_SIDES = 18;
/** The sides that lava runs down, two of them towards the eye. */
const LAVA_SIDES = [2, 6, 12];
/**
 * Catches the inner wall's ring at radius 0.3 and the floor at height 1.16, but not the rim at
 * 0.42. Both limits must follow when the cone's profile changes.
 */
const CRATER = { radius: 0.32, from: 1.1 };
const ROCK = { foot: tone(0x38262e), flank: tone(0x8a5048), rim: tone(0xd0683c) };
const LAVA = { hot: tone(0xffc234), cool: tone(0xff5a14) };
/**
 * Drifts off to the right as it rises. The lowest ball reaches down to 1.56 - 0.8 * 0.26 = 1.35,
 * below the rim at 1.42, so the plume seems to come out of the crater.
 */
const SMOKE: readonly Ball[] = [
  { at: [0.02, 1.56, 0], size: 0.26 },
  { at: [0.16, 1.82, 0], size: 0.32 },
  { at: [0.44, 2.04, 0], size: 0.38 },
  { at: [0.84, 2.14, 0], size: 0.28 },
];
const SMOKE_TONES = { shade: tone(0x8a7c94), light: tone(0xe2e2f4) };

export function volcanoPeak({ builder }: PieceContext): void {
  builder.add(lathe(CONE, CONE_SIDES), undefined, ({ p, n, disp2 }, colour) => {
    const height = clamp01(p.y / 1.42);
    // Tested before the streams, since the sides that carry lava go on into the crater, which
    // should be evenly hot.
    if (p.y > CRATER.from && Math.hypot(p.x, p.z) < CRATER.radius) {
      colour.copy(LAVA.hot);
      return 0.9;
    }
    // The share of the way round becomes the nearest side: 0.33 gives 5.94, so side 6, which has
    // lava. Where the seam closes, 1 gives 18, and the remainder brings it back to side 0.
    if (LAVA_SIDES.includes(Math.round(disp2 * CONE_SIDES) % CONE_SIDES)) {
      blend(colour, LAVA.cool, LAVA.hot, height);
      return 0.8;
    }
    // The rim's colour sets in at two thirds of the height and gets to 0.8 at the top, so some of
    // the flank's colour shows through even there.
    blend(colour, ROCK.foot, ROCK.flank, height).lerp(ROCK.rim, clamp01(2.4 * height - 1.6));
    colour.multiplyScalar(0.7 + 0.5 * upward(n));
    return 0;
  });
  for (const ball of SMOKE) addBall(builder, ball, SMOKE_TONES);
}

const ICE: Crystal = [tone(0x1c6ce0), tone(0x58c4ff), tone(0xffffff)];
/**
 * `lean` is how far the tip goes sideways and towards the eye for each 1 upwards: 0.34 is about 19
 * degrees. The tallest stands furthest back, so that the short ones in front don't vanish behind
 * it.
 */
const SHARDS: readonly { at: Triple; lean: readonly [number, number]; length: number; radius: number }[] = [
  { at: [0, 0, -0.1], lean: [0.05, 0], length: 2.25, radius: 0.46 },
  { at: [-0.52, 0, 0.05], lean: [-0.3, 0.05], length: 1.6, radius: 0.34 },
  { at: [0.54, 0, 0], lean: [0.34, 0], length: 1.35, radius: 0.32 },
  { at: [0.2, 0, 0.42], lean: [0.14, 0.3], length: 0.95, radius: 0.26 },
  { at: [-0.34, 0, 0.44], lean: [-0.22, 0.34], length: 0.75, radius: 0.22 },
];
/** Noon is warm here: snow has to be bluer than it should look. */
const SNOW = { shade: tone(0x6ea4ec), light: tone(0xd0e8ff) };
/** Half the height of the ball that a drift is the top of. */
const DRIFT_SUNK = 0.5;
/**
 * Only the top of the ball is left, so a drift rises to half of its middle size: 0.48 gives a
 * mound 0.24 high.
 */
const DRIFTS: readonly { at: Triple; size: Triple }[] = [
  { at: [0, 0, 0.1], size: [1.2, 0.48, 0.9] },
  { at: [-0.62, 0, 0.42], size: [0.62, 0.34, 0.5] },
  { at: [0.6, 0, 0.44], size: [0.78, 0.36, 0.52] },
];

/** So flat where it meets the ground that one sees no edge. */
function drift(): BufferGeometry {
  return deform(smoothSphere(1), (vertex) => {
    // On a ball of radius 1 the top comes down to 0.5, and everything below 0.4 is pressed flat at
    // -0.1. That puts the rim just under the ground, so no gap opens beneath it.
    vertex.y = Math.max(vertex.y, DRIFT_SUNK - 0.1) - DRIFT_SUNK;
  });
}

export function glacierPeak(context: PieceContext): void {
  for (const { at, size } of DRIFTS)
    context.builder.add(drift(), placed(at, UPRIGHT, size), shaded(SNOW, 0.2));
  for (const { at, lean, length, radius } of SHARDS)
    crystalShard(context, point(...at), unit(lean[0], 1, lean[1]), {
      length,
      radius,
      colours: ICE,
      glow: 0.34,
    });
}

/**
 * `radius` is that of the foot. The height also decides how far a pillar is turned, so changing it
 * shows other edges.
 */
const PILLARS = [
  { at: [0, 0, -0.1], height: 1.7, radius: 0.4 },
  { at: [-0.5, 0, 0.06], height: 1.05, radius: 0.32 },
  { at: [0.5, 0, 0], height: 0.85, radius: 0.34 },
] as const;
const SLATE = { shade: tone(0x3c4668), light: tone(0x98a8cc) };
const RUBBLE: readonly Ball[] = [
  { at: [-0.84, 0.02, 0.3], size: 0.19 },
  { at: [-0.5, 0, 0.46], size: 0.13 },
  { at: [0.22, 0, 0.42], size: 0.14 },
  { at: [0.54, 0.02, 0.42], size: 0.2 },
  { at: [0.92, 0, 0.16], size: 0.14 },
];
/** Its belly is dark, and warm where the lightning leaves it. */
const STORM = { shade: tone(0x161c50), middle: tone(0x4660b4), light: tone(0x9cb8f4) };
/**
 * Between these heights the darkening fades from the full depth to none: halfway, at 1.725, it
 * takes 0.275 from the light.
 */
const BELLY = { from: 1.3, to: 2.15, depth: 0.55 };
/**
 * A circle as seen from the front. Depth doesn't count, so balls further forward or back are lit
 * alike.
 */
const FLASH = { colour: tone(0xffc848), at: [0.18, 1.5], reach: 0.5 } as const;
const CLOUD: readonly Ball[] = [
  { at: [-0.74, 1.78, 0], size: 0.4 },
  { at: [-0.24, 1.96, 0], size: 0.56 },
  { at: [0.36, 1.92, 0], size: 0.5 },
  { at: [0.84, 1.74, 0], size: 0.34 },
  { at: [-0.5, 1.66, 0.3], size: 0.3 },
  { at: [0.06, 1.72, 0.4], size: 0.36 },
  { at: [0.56, 1.66, 0.28], size: 0.28 },
  { at: [-0.52, 2.14, 0.12], size: 0.3 },
  { at: [0.08, 2.3, 0.1], size: 0.34 },
  { at: [0.62, 2.12, 0.16], size: 0.28 },
  { at: [-0.98, 1.7, 0.14], size: 0.22 },
];
const CLOUD_DETAIL = 1;
/** The bolt's middle line from the cloud down, and half its width there. */
const BOLT = [
  [0.22, 1.72, 0.15],
  [-0.12, 1.06, 0.17],
  [0.2, 1.0, 0.15],
  [-0.16, 0.1, 0.01],
] as const;
/**
 * In front of all the pillars, whose feet reach 0.38 at most. The bolt's upper end still lies
 * within the cloud ball at depth 0.4, which hides where it starts.
 */
const BOLT_DEPTH = 0.5;
const LIGHTNING = { edge: tone(0xff8a1c), left: tone(0xfffbd0), right: tone(0xffc21e) };
/**
 * The orange border is the same bolt again, 0.07 wider on either side. Without the step back, both
 * would lie in one plane and flicker through each other.
 */
const BOLT_EDGE = { wider: 0.07, behind: 0.03 };

export function stormSpire({ builder }: PieceContext): void {
  for (const { at, height, radius } of PILLARS) {
    // A cylinder is centred on its own origin, so it's lifted by half its height to stand on the
    // ground. Five sides and flat shading keep the edges hard.
    const pillar = new CylinderGeometry(0.35 * radius, radius, height, 5, 1);
    const place = placed([at[0], height / 2, at[2]], [0, height, 0]);
    builder.add(pillar, place, shaded(SLATE), { flat: true });
  }
  for (const stone of RUBBLE) addStone(builder, stone, SLATE);
  for (const ball of CLOUD) builder.add(smoothSphere(CLOUD_DETAIL), ballPlace(ball), stormPaint);
  addBolt(builder, LIGHTNING.edge, LIGHTNING.edge, BOLT_EDGE.wider, BOLT_DEPTH - BOLT_EDGE.behind);
  addBolt(builder, LIGHTNING.left, LIGHTNING.right, 0, BOLT_DEPTH);
}

/**
 * Reads the point where the ball has been placed, not on the ball itself, so one gradient runs
 * through the whole cloud. With a painted light of 0.9, a point at height 1.3 is left with 0.4 and
 * stays between shade and middle, while at 2.15 it gets 0.95 and the full light tone.
 */
const stormPaint: Colourer = (at, colour) => {
  const { p, n } = at;
  const height = clamp01((p.y - BELLY.from) / (BELLY.to - BELLY.from));
  paint(colour, STORM, clamp01(paintedLight(at) - BELLY.depth * (1 - height) + 0.05));
  const [x, y] = FLASH.at;
  // Strongest at the flash's middle, half as strong 0.25 away, and gone at 0.5. Surfaces that look
  // up get none, since the lightning is beneath them.
  const flash = clamp01(1 - Math.hypot(p.x - x, p.y - y) / FLASH.reach) * (1 - upward(n));
  colour.lerp(FLASH.colour, flash);
  // The flash adds to the glow as well as to the colour: half a flash gives 0.62.
  return 0.12 + flash;
};

function addBolt(builder: MeshBuilder, left: Color, right: Color, wider: number, depth: number): void {
  // Widths are halves: the first rung goes from 0.07 to 0.37 round its middle at 0.22. The tip
  // keeps 0.01, and 0.08 in the border.
  const rungs = BOLT.map(([x, y, width]): Rung => {
    const reach = width + wider;
    return [
      { at: point(x - reach, y, depth), colour: left, glow: 0.8 },
      { at: point(x + reach, y, depth), colour: right, glow: 0.8 },
    ];
  });
  addBand(builder, rungs, point(0, 0, 1));
}
