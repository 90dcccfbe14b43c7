// What the sea leaves on a beach: coral, shells, driftwood and a wreck.
import { BoxGeometry, type Color, ConeGeometry, CylinderGeometry, SphereGeometry, type Vector3 } from 'three';
import { fbm3 } from '../../../../../game/core/noise';
import { clamp01, TAU, times } from '../../../../../game/core/numbers';
import type { Colourer, Corner } from '../../../../kit3d/props/mesh/mesh-builder';
import { curveTube, smoothSphere } from '../../../../kit3d/props/mesh/shapes';
import { catmullCurve, placed, point, type Triple, UP, UPRIGHT } from '../../../../kit3d/props/mesh/space';
import { accentAt, blend, type PieceContext, plain, raw, tone, upward } from './context';
import { gem } from './growth';
import { type Growth, growLimb } from './limbs';

/** The sand that a piece lies on. */
function sand({ builder, palette }: PieceContext, size: Triple): void {
  // A unit sphere squashed by `size` and centred on the ground, so its lower half is under y = 0
  // and `size[1]` is how high the mound stands. What stands on it starts inside the sand: the
  // branches of `coral` begin at 0.02, with about 0.1 of sand over their feet.
  builder.add(new SphereGeometry(1, 14, 5), placed([0, 0, 0], UPRIGHT, size), ({ n }, colour) => {
    colour.copy(palette.rock[0]).multiplyScalar(0.8 + 0.25 * clamp01(n.y));
    return 0;
  });
}

/**
 * `fork` gives a child 0.7 of its parent's radius, the same share by which `addLimb` tapers a
 * limb, so a child starts as wide as its parent ends, say 0.07 and then 0.049. Change the two
 * together or the joints show a step.
 */
function coralGrowth(paint: Color): Growth {
  return {
    addLimb({ builder }, { radius, length, depth }, place) {
      const shape = new CylinderGeometry(0.7 * radius, radius, length, 7, 1, true);
      // The cylinder is centred on its own middle, so its foot lies half a length down. It goes
      // through `place` because the rule below is given points that have been placed already.
      const foot = point(0, -length / 2, 0).applyMatrix4(place).y;
      const rule: Colourer = ({ p, n }, colour) => {
        // The rise is measured straight up but divided by the full length, so a leaning limb stays
        // short of 1: at 60 degrees from upright it ends near 0.5. The clamp catches the rim of a
        // tilted foot, part of which dips below its centre.
        const share = clamp01((p.y - foot) / length);
        colour.copy(paint).multiplyScalar((0.65 + 0.4 * clamp01(share + 0.2)) * (0.8 + 0.3 * upward(n)));
        return depth > 1 ? 0.3 : 0.05;
      };
      builder.add(shape, place, rule, { sway: 0.5 });
    },
    fork({ rng }, limb) {
      // Three children for each limb, so the number of limbs triples with every level of forking.
      // Lengths shrink to between 0.7 and 0.85 of the parent, which keeps the tips dense.
      return [-1, 0, 1].map((side) => ({
        angle: limb.angle + side * 1.2 + rng() * 0.4,
        tilt: 0.5 + rng() * 0.5,
        length: limb.length * (0.7 + rng() * 0.15),
        radius: 0.7 * limb.radius,
      }));
    },
    addTip({ builder }, { x, y, z }) {
      const bud = smoothSphere(0);
      builder.add(bud, placed([x, y, z], UPRIGHT, 0.035), plain(paint, 0.35), { sway: 0.5 });
    },
  };
}

function coral(context: PieceContext): void {
  const { rng, palette } = context;
  sand(context, [0.9, 0.13, 0.77]);
  growLimb(context, coralGrowth(accentAt(palette, 0)), {
    base: point(-0.35, 0.02, 0.1),
    angle: rng.angle(),
    tilt: 0.2,
    length: 0.6,
    radius: 0.07,
    depth: 0,
  });
  growLimb(context, coralGrowth(accentAt(palette, 2)), {
    base: point(0.45, 0.02, -0.2),
    angle: rng.angle(),
    tilt: 0.3,
    length: 0.5,
    radius: 0.065,
    depth: 0,
  });
  fanCoral(context);
  brainCoral(context);
}

/**
 * `spread` is in radians, about 109 degrees from edge to edge. `notch` is the share by which every
 * second spoke falls short.
 */
const FAN = { parts: 10, spread: 1.9, reach: 0.8, notch: 0.1 };

/** A flat fan with a toothed rim, dark at its foot. */
function fanCoral({ builder, rng, palette }: PieceContext): void {
  const [inner, outer] = [accentAt(palette, 2), accentAt(palette, 1)];
  const turn = (rng() - 0.5) * 0.8;
  const corner = (part: number, share: number): Corner => {
    const angle = (part / FAN.parts - 0.5) * FAN.spread;
    // Only the rim is toothed: even spokes end at 0.72 and odd ones at 0.8. With ten parts, spokes
    // 0 and 10 are both even, so the two outer edges match; an odd number of parts would make them
    // differ.
    const reach = FAN.reach * share * (share === 1 && part % 2 === 0 ? 1 - FAN.notch : 1);
    const aside = Math.sin(angle) * reach;
    // `lerp` and `multiplyScalar` write into the colour they are called on, so without the clone
    // each corner would tint the next.
    const colour = inner
      .clone()
      .lerp(outer, share)
      .multiplyScalar(0.55 + 0.45 * share);
    const at = point(
      0.1 + aside * Math.cos(turn),
      0.03 + Math.cos(angle) * reach,
      0.45 - aside * Math.sin(turn),
    );
    return { at, colour, glow: 0.2 * share };
  };
  // At right angles to the fan's width for any turn, since the width runs along (cos, -sin) in x
  // and z and this along (sin, cos). The 0.3 tips it upwards.
  const facing = point(Math.sin(turn), 0.3, Math.cos(turn));
  times(FAN.parts, (part) => {
    // At share 0 the reach is 0 and all spokes meet in one point, so a single triangle fills a
    // part up to half its reach. From there to the rim it takes two.
    builder.triF(corner(part, 0), corner(part, 0.5), corner(part + 1, 0.5), facing, 0.3);
    builder.triF(corner(part, 0.5), corner(part, 1), corner(part + 1, 1), facing, 0.6);
    builder.triF(corner(part, 0.5), corner(part + 1, 1), corner(part + 1, 0.5), facing, 0.6);
  });
}

function brainCoral({ builder, palette }: PieceContext): void {
  const skin = accentAt(palette, 1).clone().lerp(accentAt(palette, 0), 0.4);
  const place = placed([0.45, 0.08, 0.5], UPRIGHT, [0.3, 0.195, 0.3]);
  builder.add(smoothSphere(2), place, ({ p }, colour) => {
    // Grooves lie 2π / 38, about 0.165, apart along x, which gives three or four over a width of
    // 0.6. The inner sine shifts them by up to 2 radians, about 0.05, so that they wind.
    const groove = 0.5 + 0.5 * Math.sin(38 * p.x + 2 * Math.sin(30 * p.z));
    colour.copy(skin).multiplyScalar(0.62 + 0.4 * groove);
    return 0.12;
  });
}

/**
 * Shared by the shells, so clone before a call that changes a colour in place.
 */
const CREAM = tone(0xfff0d8);
const ROSE = tone(0xffb6a8);
const PEARL = raw(1, 0.98, 0.95);

function shells(context: PieceContext): void {
  const { builder } = context;
  sand(context, [0.7, 0.08, 0.55]);
  times(5, (index) => {
    // Whorls shrink from 1 to 0.36 while they climb by 0.12 and turn by 0.9 radians. Even the top
    // two, with half heights of 0.14 and 0.1, still overlap. An eighth whorl would get a negative
    // size.
    const size = 1 - 0.16 * index;
    const angle = 0.9 * index;
    const [x, z] = [-0.35 + 0.14 * size * Math.cos(angle), -0.1 + 0.14 * size * Math.sin(angle)];
    const whorl = placed([x, 0.1 + 0.12 * index, z], UPRIGHT, [0.3 * size, 0.27 * size, 0.3 * size]);
    builder.add(smoothSphere(1), whorl, ({ n }, colour) => {
      blend(colour, CREAM, ROSE, 0.3 + 0.1 * index).multiplyScalar(0.78 + 0.3 * upward(n));
      return 0.05;
    });
  });
  times(3, (index) => scallop(context, index));
  builder.add(smoothSphere(1), placed([0.1, 0.1, -0.4], UPRIGHT, 0.06), plain(PEARL, 0.4));
}

const SCALLOP = { parts: 8, opening: 2.3 };

function scallop({ builder, rng }: PieceContext, index: number): void {
  const centre = point(0.15 + 0.32 * index, 0.05, index % 2 === 1 ? 0.34 : -0.25);
  const start = rng.angle() - SCALLOP.opening / 2;
  const radius = 0.46 - 0.05 * index;
  // `setY` changes the vector itself, so it works on a clone: `rim` reads `centre.y` later and
  // would lift the whole edge by 0.09.
  const hinge = { at: centre.clone().setY(0.14), colour: CREAM.clone().lerp(ROSE, 0.2), glow: 0.05 };
  const rim = (part: number): Corner => {
    const angle = start + (part / SCALLOP.parts) * SCALLOP.opening;
    // Even spokes are the ribs, higher and paler. The eight parts need nine spokes, 0 to 8, so the
    // shell begins and ends on a rib.
    const isRib = part % 2 === 0;
    return {
      at: point(
        centre.x + radius * Math.cos(angle),
        centre.y + (isRib ? 0.1 : 0.055),
        centre.z + radius * Math.sin(angle),
      ),
      colour: ROSE.clone().lerp(CREAM, isRib ? 0.6 : 0.15),
      glow: 0.05,
    };
  };
  times(SCALLOP.parts, (part) => {
    builder.triF(hinge, rim(part), rim(part + 1), UP);
  });
}

const DRY_WOOD = raw(0.82, 0.74, 0.62);
const DRY_SHADE = tone(0x9a8670);

function driftwood(context: PieceContext): void {
  const { builder, rng } = context;
  const wood: Colourer = ({ p, n }, colour) => {
    blend(colour, DRY_WOOD, DRY_SHADE, 0.4 * (1 - upward(n)));
    colour.multiplyScalar(0.8 + 0.3 * fbm3(4 * p.x, 4 * p.y, 4 * p.z, 7, 2));
    return 0;
  };
  sand(context, [0.9, 0.1, 0.55]);
  const bend = catmullCurve([
    [-0.9, 0.14, 0.1],
    [-0.3, 0.22, -0.12],
    [0.4, 0.2, 0.1],
    [0.95, 0.1, 0],
  ]);
  // The tube is built from points that are already where the log lies, so it needs no place. Its
  // radius falls from 0.14 to 0.07.
  builder.add(curveTube(bend, 5, 8, (along) => 0.14 - 0.07 * along).geo, undefined, wood);
  times(4, (index) => {
    const angle = (index / 4) * TAU;
    const spike = new ConeGeometry(0.05, 0.35 + rng() * 0.2, 6);
    const [y, z] = [0.2 + 0.12 * Math.sin(angle), 0.15 * Math.cos(angle)];
    // The quarter turn points the cones towards -x, out of the thick end. They are centred on
    // their place, so their bases reach back to between -0.875 and -0.775, past the log's end at
    // -0.9, and no gap opens.
    builder.add(spike, placed([-0.95 - 0.1, y, z], [0, 0, TAU / 4]), wood);
  });
  for (const [x, roll] of [
    [-0.1, 0.9],
    [0.5, -0.8],
  ]) {
    // Also centred on its middle: with a roll of 0.9 the lower end comes down to 0.4 - 0.25 *
    // cos(0.9), about 0.245, which is inside the log. The opposite rolls lean the two stubs apart.
    const stub = new CylinderGeometry(0.025, 0.05, 0.5, 7);
    builder.add(stub, placed([x, 0.4, 0.05], [0, 0, roll]), wood);
  }
}

const HULL = {
  pale: raw(0.5, 0.4, 0.3),
  grey: tone(0x7a6a58),
  plank: tone(0x94785a),
  sail: tone(0xe6dcc4),
  stripe: tone(0xd8604a),
  chest: raw(0.45, 0.28, 0.16),
  gold: tone(0xffd24d),
  jewel: raw(1, 0.85, 0.3),
};
/**
 * Has to exceed the number of entries in `PLANK_ROWS`, because each entry joins its rib to the
 * next one. With five entries the planks end at rib 5, and rib 6 stands bare.
 */
const RIBS = 7;
/** How many planks are left between a rib and the next. */
const PLANK_ROWS = [3, 3, 2, 2, 1];

/** Ribs, a few planks, a leaning mast with what is left of its sail, and a chest. */
function shipwreck(context: PieceContext): void {
  const { builder, rng } = context;
  const wood: Colourer = ({ p, n }, colour) => {
    blend(colour, HULL.pale, HULL.grey, 0.4 * fbm3(6 * p.x, 6 * p.y, 6 * p.z, 5, 2));
    colour.multiplyScalar((0.6 + 0.4 * clamp01(p.y / 0.6 + 0.3)) * (0.8 + 0.25 * upward(n)));
    return 0;
  };
  sand(context, [1.2, 0.16, 0.85]);
  const keel = placed([0, 0.2, 0], [0, 0, 0.1]);
  builder.add(new BoxGeometry(2.1, 0.1, 0.14), keel, wood, { flat: true });
  // Drawn once and kept, because the ribs of both sides and the planks between them all read these
  // heights; a fresh draw for each would pull them apart. The lowest, 0.27, still clears the keel
  // at 0.2.
  const heights = Array.from({ length: RIBS }, (_, rib) =>
    rib < 3 ? 1 - 0.04 * rib : 0.95 - 0.17 * (rib - 2) + rng() * 0.1,
  );
  // Round below and upright above.
  const ribPoint = (rib: number, side: number, share: number): Vector3 =>
    point(
      -0.85 + 0.3 * rib,
      0.2 + (heights[rib] - 0.2) * share,
      side * 0.46 * Math.sin(1.45 * Math.min(1, 1.8 * share)),
    );
  for (const side of [-1, 1]) {
    times(RIBS, (rib) => {
      const bend = catmullCurve([0, 0.5, 1].map((share) => ribPoint(rib, side, share)));
      builder.add(curveTube(bend, 3, 4, () => 0.032).geo, undefined, wood, { flat: true });
    });
    PLANK_ROWS.forEach((rows, rib) => {
      hullPlanks(context, rows, (row, next) => ribPoint(rib + next, side, row));
    });
  }
  // Its tilt carries the top towards +x. `mastX` in `tornSail` repeats this middle, height and
  // slope by hand, so move both together.
  const mast = placed([-0.15, 1, 0], [0, 0, -0.22]);
  builder.add(new CylinderGeometry(0.04, 0.065, 2, 8), mast, wood);
  tornSail(context);
  treasure(context);
}

/** `at` gives the place at a height of one rib (0) and of the next (1). */
function hullPlanks(
  { builder }: PieceContext,
  rows: number,
  at: (height: number, next: 0 | 1) => Vector3,
): void {
  // The side is read at the top of the rib, since at height 0 the point lies on the keel line and
  // its sign would be 0.
  const outward = point(0, 0.2, Math.sign(at(1, 0).z));
  times(rows, (row) => {
    const colour = HULL.plank.clone().multiplyScalar(0.75 + 0.12 * row);
    const corner = (height: number, next: 0 | 1): Corner => ({ at: at(height, next), colour });
    // Shares of the rib's height: planks of 0.24 with gaps of 0.03. The third row ends at 0.88,
    // and a fourth would run to 1.15, past the rib's end.
    const [low, high] = [0.1 + 0.27 * row, 0.34 + 0.27 * row];
    builder.triF(corner(low, 0), corner(low, 1), corner(high, 0), outward);
    builder.triF(corner(low, 1), corner(high, 1), corner(high, 0), outward);
  });
}

const SAIL = { strips: 6, width: 0.95, top: 1.82, slope: 0.3, bottom: 0.92 };

/** A striped sail, its lower edge in tatters. */
function tornSail({ builder, rng }: PieceContext): void {
  const mastX = (height: number) => -0.15 + 0.22 * (height - 1);
  const top = Array.from({ length: SAIL.strips + 1 }, (_, index) => {
    const share = index / SAIL.strips;
    const height = SAIL.top - SAIL.slope * share;
    return point(mastX(SAIL.top) + SAIL.width * share, height, 0.06 + 0.16 * Math.sin(Math.PI * share));
  });
  const foot = top.map(({ x, z }, index) => {
    // Odd points are torn up by 0.12 to 0.28 and even ones hang to the full length, which gives
    // the zigzag.
    const tear = index % 2 === 0 ? 0 : 0.12 + rng() * 0.16;
    // The first point moves back by 0.2 to follow the leaning mast: from 0.03 at the top to -0.17,
    // which is where `mastX` puts the mast at height 0.92. The belly grows by half towards the
    // foot.
    return point(x - (index === 0 ? 0.2 : 0.08), SAIL.bottom + tear, 1.5 * z);
  });
  const facing = point(0, 0.3, 1);
  times(SAIL.strips, (strip) => {
    const colour = strip % 2 === 0 ? HULL.sail : HULL.stripe;
    const corner = (at: Vector3, shade = 1): Corner => ({ at, colour: colour.clone().multiplyScalar(shade) });
    const [low, nextLow] = [corner(foot[strip], 0.75), corner(foot[strip + 1], 0.75)];
    builder.triF(corner(top[strip]), corner(top[strip + 1]), low, facing, 0.8);
    builder.triF(corner(top[strip + 1]), nextLow, low, facing, 1.2);
  });
}

function treasure({ builder }: PieceContext): void {
  const place = placed([0.55, 0.2, 0.6], [0, 0.5, 0.08]);
  builder.add(
    new BoxGeometry(0.32, 0.2, 0.22),
    place,
    ({ n }, colour) => {
      colour.copy(HULL.chest).multiplyScalar(0.7 + 0.3 * clamp01(n.y));
      // With so slight a tilt only the lid faces up this much, so the sides stay plain wood.
      if (n.y > 0.7) colour.lerp(HULL.gold, 0.5);
      return 0;
    },
    { flat: true },
  );
  builder.add(gem(0.06), placed([0.58, 0.35, 0.6]), plain(HULL.jewel, 0.9), { flat: true });
}

export const SHORE = { coral, shells, driftwood, shipwreck };
