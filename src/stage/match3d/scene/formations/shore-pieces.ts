// What each style stands along a pond's bank, and the lily pads of the bramble.
import { CircleGeometry, SphereGeometry } from 'three';
import {
  type ColorRule,
  colorMix,
  type GroundPoint,
  noiseAt,
  type Outline,
  pointBetween,
  scalePoly,
  vnoise3,
} from '../../../kit3d/geometry';
import type { FormationStyle } from '../../looks/types';
import { adorn } from '../../scenery/stonework/ornaments';
import { RUIN_STONE } from '../../scenery/stonework/ruin-stone';
import { LOOSE_STONE } from '../../scenery/stonework/snow-cap';
import { type Finish, type RockForm, RUBBLE_ROCK, type Workbench } from '../../scenery/stonework/workbench';
import { buildGiftBox, ICE_ROCK } from './gifts';
import { RED_ROCK } from './strata';

/**
 * `ground` is the height that the pieces are set against. Most start one or two units below it, so
 * that their undersides don't show.
 */
interface ShoreSpot {
  index: number;
  /** The point of the shoreline that the spot lies beside. */
  shore: GroundPoint;
  at: GroundPoint;
  ground: number;
  groundAt(point: GroundPoint): number;
}

type ShorePiece = (bench: Workbench, spot: ShoreSpot) => void;

/**
 * The record is keyed by every style, so a new `FormationStyle` without a piece here fails to
 * compile. The functions can be named before their definitions because declarations are hoisted.
 */
export const SHORE_PIECES: Record<FormationStyle, ShorePiece> = {
  strata: redRock,
  crystal: spireOrIce,
  mushroom: mushroomOrStone,
  thorn: sprigAndStone,
  basalt: lavaRock,
  ruin: blockOrRubble,
  gifts: giftOrSnow,
  granite: boulder,
  temple: boulder,
  monolith: boulder,
  hedge: boulder,
};

export function buildLilyPads(bench: Workbench, shoreline: Outline): void {
  for (const at of bench.scatter(scalePoly(shoreline, 0.9), 9, 14, bench.byDetail(9, 4), 0.4)) {
    // A skipped place isn't replaced, so a small pond can end up with fewer pads than were
    // scattered, or none.
    if (at.d < 12) continue;
    // The circle is made upright, facing +z; the quarter turn back about x lays it flat with its
    // face up.
    const pad = new CircleGeometry(at.r, 14).rotateX(-Math.PI / 2);
    // The colour rule draws a random number at each call, so a change to how often it is called
    // shifts everything the bench draws afterwards.
    bench.bake(
      pad,
      { at, lift: 4.6 },
      { color: () => colorMix(0x2a5a28, 0x4a7a30, bench.rng()), crease: 80 },
    );
    if (bench.chance(0.35))
      bench.bake(
        new SphereGeometry(2.6, 7, 5),
        { at, lift: 5.6 },
        { color: 0xf0a0d0, crease: 80, glow: 0.4 },
      );
  }
}

function redRock(bench: Workbench, { at, ground }: ShoreSpot): void {
  const form = { detail: 3, amp: 0.34, squash: 0.75, floorY: -0.25, cuts: 3 };
  bench.stone(form, at, ground - 1, bench.between(7, 19), 0.85, RED_ROCK);
}

/**
 * Seven spots in ten get crystals, the others a lump of ice. Where the growth has snow, the flanks
 * of the lump take the loose stone's colours.
 */
function spireOrIce(bench: Workbench, { at, ground }: ShoreSpot): void {
  if (!bench.chance(0.7)) {
    const top = colorMix(0xb4cdf5, 0xffffff, 0.8);
    const flank =
      bench.growth.snow === undefined ? colorMix(0xb4cdf5, 0xffffff, 0.2) : colorMix(...LOOSE_STONE, 0.4);
    // The switch is hard, without a blend: faces tilted less than 60 degrees from level count as
    // top.
    const color: ColorRule = (_x, _y, _z, normalY) => (normalY > 0.5 ? top : flank);
    bench.stone(ICE_ROCK, at, ground - 1, bench.between(6, 15), 0.7, { color, crease: 30 });
    return;
  }
  adorn(bench, 'crystals', { at, base: ground - 2, scale: bench.between(0.25, 0.5) });
}

/**
 * The second chance is drawn only when the first fails, so a spot has mushrooms in 20% of cases, a
 * stone in 0.8 * 0.3 = 24%, and stays empty in the other 56%.
 */
function mushroomOrStone(bench: Workbench, { at, ground }: ShoreSpot): void {
  if (bench.chance(0.2)) {
    adorn(bench, 'mushrooms', { at, base: ground - 1, scale: bench.between(0.3, 0.5) });
  } else if (bench.chance(0.3)) {
    bench.stone({ ...RUBBLE_ROCK, squash: 0.6, cuts: 2 }, at, ground - 1, bench.between(5, 11), 0.7, {
      color: (x, y, z) => colorMix(0x2a3a6a, 0x3a7a8a, noiseAt(0.1, x, y, z)),
      crease: 40,
      // Only what rises more than 3 above the ground glows, which leaves a dark foot.
      glow: (_x, y) => (y - ground > 3 ? 0.35 : 0),
    });
  }
}

function sprigAndStone(bench: Workbench, { at, ground }: ShoreSpot): void {
  adorn(bench, bench.pick(bench.growth.sprigs), {
    at: bench.near(at, 10),
    base: ground + 2,
    scale: bench.between(0.3, 0.45),
  });
  if (!bench.chance(0.5)) return;
  // Green is mixed in on upward faces only. The noise is sampled at a fixed height, so a patch
  // depends on the place on the ground and not on how high the face lies.
  const color: ColorRule = (x, y, z, normalY) =>
    colorMix(
      colorMix(0x6a6458, 0x948a78, noiseAt(0.1, x, y, z)),
      0x5a7a2c,
      normalY > 0.5 ? 0.6 * vnoise3(0.1 * x + 4, 0, 0.1 * z) : 0,
    );
  bench.stone({ ...RUBBLE_ROCK, amp: 0.3, cuts: 2 }, at, ground - 1, bench.between(6, 15), 0.7, {
    color,
    crease: 32,
  });
}

function lavaRock(bench: Workbench, spot: ShoreSpot): void {
  // Falls evenly from 1 at the ground to 0 at `reach` above it. At 5 above, reach 10 gives 0.5 and
  // so a colour share of 0.3. Below the ground it exceeds 1, as only the lower end is clamped.
  const heat = (y: number, reach: number) => Math.max(0, 1 - (y - spot.ground) / reach);
  tallRock(
    bench,
    spot,
    { detail: 3, amp: 0.3, squash: 0.9, floorY: -0.2, cuts: 4 },
    bench.between(8, 22),
    1.4,
    {
      color: (x, y, z) =>
        colorMix(colorMix(0x211f28, 0x57505e, noiseAt(0.1, x, y, z)), 0xc2501a, 0.6 * heat(y, 10)),
      crease: 30,
      // The glow fades out at 8, sooner than the orange tint at 10.
      glow: (_x, y) => 0.5 * heat(y, 8),
    },
  );
}

function boulder(bench: Workbench, spot: ShoreSpot): void {
  const form = { detail: bench.byDetail(3, 2), amp: 0.32, squash: 0.9, floorY: -0.3, cuts: 4 };
  const color: ColorRule = (x, y, z, normalY) =>
    colorMix(
      colorMix(0x6c789c, 0x9ea8c0, noiseAt(0.06, x, y, z)),
      0x6aa436,
      normalY > 0.5 ? 0.3 * vnoise3(0.1 * x + 9, 0, 0.1 * z) : 0,
    );
  tallRock(bench, spot, form, bench.between(9, 24), 1.3, { color, crease: 32 });
}

/**
 * Width and depth share `size`, while the height is drawn apart: size 20 with `tallest` 1.4 gives
 * 16 to 28. The callers draw the size before this runs, and the yaw comes before the height;
 * another order changes the result for a given seed.
 */
function tallRock(
  bench: Workbench,
  { at, ground }: ShoreSpot,
  form: RockForm,
  size: number,
  tallest: number,
  finish: Finish,
): void {
  bench.bake(
    bench.rock(form),
    {
      at,
      lift: ground - 1,
      yaw: bench.between(0, 6),
      scale: [size, size * bench.between(0.8, tallest), size],
    },
    finish,
  );
}

function blockOrRubble(bench: Workbench, { index, shore, at, ground }: ShoreSpot): void {
  // Blocks take the even spots, so two never stand at neighbouring indices; an odd spot has rubble
  // in four cases of ten.
  if (index % 2 === 0) {
    // Turns the block's x axis across the step from the shore to the spot. If that step points
    // along +x, `atan2` gives 0 and the yaw is a quarter turn.
    const alongShore = Math.PI / 2 - Math.atan2(at.y - shore.y, at.x - shore.x);
    bench.bake(
      bench.block(28, bench.between(11, 18), 15, bench.byDetail(3, 2)),
      {
        at: pointBetween(shore, at, 0.3),
        lift: ground + 6,
        rot: [0, alongShore + bench.plusMinus(0.06), bench.plusMinus(0.025)],
      },
      RUIN_STONE,
    );
  } else if (bench.chance(0.4)) {
    bench.stone(RUBBLE_ROCK, at, ground, bench.between(6, 15), 0.6, RUIN_STONE);
  }
}

function giftOrSnow(bench: Workbench, { index, at, ground }: ShoreSpot): void {
  // Spots 0, 3, 6 and so on get a box, and the rest a snowy stone.
  if (index % 3 === 0) {
    const width = bench.between(10, 19);
    buildGiftBox(bench, {
      at,
      base: ground - 1,
      width,
      height: bench.between(9, 17),
      depth: 0.9 * width,
      yaw: bench.between(0, 3),
    });
    return;
  }
  const color: ColorRule = (x, y, z, normalY) =>
    colorMix(colorMix(0xcfdcf6, 0xf4f8ff, noiseAt(0.1, x, y, z)), 0x8fb4f0, normalY < 0.4 ? 0.5 : 0);
  bench.stone({ ...ICE_ROCK, amp: 0.32, squash: 0.65 }, at, ground - 1, bench.between(6, 16), 0.7, {
    color,
    crease: 32,
  });
}
