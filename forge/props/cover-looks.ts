// The fourteen covers: their colours, and what grows on them.
import { OctahedronGeometry } from 'three';
import { TAU, times } from '../../src/game/core/numbers';
import { colorMix, hexColor } from '../../src/stage/kit3d/geometry/colors';
import type { PropKey } from '../../src/stage/kit3d/props/catalog/catalog-table';
import { thornSpike } from '../../src/stage/kit3d/props/mesh/leaves';
import { lathe, ringedShaft, sculpt } from '../../src/stage/kit3d/props/mesh/shapes';
import { across, aimed, moved, placed, UP } from '../../src/stage/kit3d/props/mesh/space';
import { flatColour } from '../../src/stage/kit3d/props/paint/plants';
import { crystalColour } from '../../src/stage/kit3d/props/paint/stone';
import { addBall, type PropBuildContext } from '../../src/stage/kit3d/props/recipes/context';
import { growBranch } from '../../src/stage/kit3d/props/recipes/foliage';
import type { BushLook, Seat } from './covers';

/**
 * Puts one thing on one seat. BushLook's own `ornament` gets all the seats at once, and bush
 * bridges the two.
 */
type Ornament = (context: PropBuildContext, seat: Seat) => void;

/**
 * Pairs of radius and height. The foot lies below the seat, and the top at 0.07 reaches past the
 * cap's rim at 0.055, so stem and cap leave no gap.
 */
const TOADSTOOL_STEM = [
  [0.02, -0.06],
  [0.016, 0.07],
] as const;
const TOADSTOOL_CAP = [
  [0.078, 0.055],
  [0.062, 0.09],
  [0, 0.115],
] as const;

/** The one warm colour in the snow. */
const WINTER_BERRY = 0xff4a1c;

/**
 * catalogDesign looks here first: a key with an entry becomes a leafy bush, and the others go to
 * their generator recipe. The calls run while the module loads, so a constant passed to them, such
 * as WINTER_BERRY, must be declared above.
 */
export const COVER_LOOKS: Partial<Record<PropKey, BushLook>> = {
  hollow_cover_0: bush([0x145e88, 0x2cc0c8, 0x84f8e4], 'pointed', [3, toadstool(0xff5fd8)]),
  hollow_cover_2: bush(
    [0x185490, 0x30bcd8, 0x8cf4f0],
    'round',
    [3, toadstool(0xb070ff)],
    [3, berries(0xa8fff0)],
  ),
  rubble_cover_1: bush([0x4a120c, 0x9c3416, 0xd8742c], 'pointed', [3, twig(0x2e2020, 0xffb02a)]),
  rubble_cover_4: bush([0x54160c, 0xac461a, 0xdc8c34], 'round', [6, berries(0xffd23a)]),
  bramble_cover_1: bush([0x143e24, 0x3e8e30, 0x92d24a], 'round', [7, berries(0x8a34c8)]),
  bramble_cover_2: bush(
    [0x123a22, 0x34842e, 0x7cc444],
    'pointed',
    [3, twig(0x6a4228)],
    [4, flower(0xff8fb4)],
  ),
  coliseum_cover_2: bush([0x14482a, 0x35922f, 0x86ce48], 'pointed', [6, berries(0xffcc3a)]),
  coliseum_cover_6: bush([0x1e5426, 0x58a62e, 0xb0e04a], 'round', [9, flower(0xff9a8a)]),
  canyons_cover_0: bush([0x2e4620, 0x74903a, 0xbccc62], 'pointed', [6, flower(0xffc23a)]),
  canyons_cover_1: bush([0x28483a, 0x62966a, 0xaed49a], 'round', [8, flower(0xff7fa4)]),
  mirror_cover_1: {
    ...bush([0x1e5a7c, 0x3c9ca8, 0x94dce8], 'pointed', [3, icicle], [7, berries(WINTER_BERRY)]),
    snow: 0xeaf6ff,
  },
  mirror_cover_2: {
    ...bush([0x2a5a98, 0x52a8cc, 0xa4dcf4], 'round', [10, berries(WINTER_BERRY)]),
    snow: 0xeaf6ff,
  },
  passes_cover_3: bush([0x16482a, 0x40962f, 0x96d648], 'round', [9, flower(0xffe27a)]),
  passes_cover_7: bush([0x14462e, 0x3a9038, 0x8ed250], 'pointed', [6, berries(0x7c96ff)]),
};

/** Each ornament comes with the number of seats that it takes. */
export function bush(
  tones: BushLook['tones'],
  leaf: BushLook['leaf'],
  ...ornaments: [number, Ornament][]
): BushLook {
  // One entry per seat, in the order given: [3, icicle] and [7, berries(…)] make ten entries with
  // the icicles in front.
  const bySeat = ornaments.flatMap(([count, ornament]) => new Array<Ornament>(count).fill(ornament));
  // A bush may offer fewer seats than there are ornaments. The shorter list sets the count, so
  // what is listed last is dropped first: with eight seats, those ten entries give three icicles
  // and five clusters of berries.
  const ornament: BushLook['ornament'] = (context, seats) =>
    times(Math.min(bySeat.length, seats.length), (k) => bySeat[k](context, seats[k]));
  return { tones, leaf, ornament };
}

export function flower(hex: number): Ornament {
  const radius = 0.056;
  return ({ builder, rd }, { at, normal }) => {
    // Pulls the flower towards the sky, so that one on a flank still shows its face from above.
    const facing = moved(normal, UP, 0.6).normalize();
    const turn = rd.angle();
    // `reach` and `rise` are shares of the radius, outwards in the flower's plane and along its
    // facing.
    const corner = (angle: number, reach: number, rise: number, colour = hexColor(hex)) => ({
      at: moved(at, across(facing, turn + angle), radius * reach).addScaledVector(facing, radius * rise),
      colour,
    });
    // The heart rises 0.1 and the petals' corners 0.2, which makes the flower a shallow cup.
    const heart = corner(0, 0, 0.1, colorMix(hex, 0xffffff, 0.6));
    times(5, (petal) => {
      const angle = (TAU * petal) / 5;
      // A petal spans one radian, while petals start about 1.26 radians apart, so a narrow gap
      // stays between neighbours.
      const [left, right] = [corner(angle - 0.5, 0.78, 0.2), corner(angle + 0.5, 0.78, 0.2)];
      builder.triF(heart, left, right, facing);
      builder.triF(left, corner(angle, 1.1, 0.2), right, facing);
    });
    const eye = placed(moved(at, facing, 0.2 * radius), [0, 0, 0], 0.28 * radius);
    builder.add(new OctahedronGeometry(1), eye, flatColour(hexColor(0xffb02a)));
  };
}

export function berries(hex: number): Ornament {
  const size = 0.024;
  return (context, { at, normal }) =>
    times(3, (k) => {
      // Three berries 120° apart around the seat, each its own size away from it, so they sit as a
      // tight cluster.
      const centre = moved(at, across(normal, (TAU * k) / 3), size);
      addBall(context, { at: centre, size, paint: flatColour(hexColor(hex), 0, 1) });
    });
}

function toadstool(hex: number): Ornament {
  return ({ builder }, { at, normal }) => {
    // Mostly upright whatever the surface does: on a vertical flank the toadstool tilts only about
    // 34° from the vertical.
    const upright = aimed(at, moved(normal, UP, 1.5).normalize());
    // Runs from 0 at the rim, through about 0.58 at the shoulder, to 1 at the top. The 0.055 and
    // 0.06 are the cap's lowest height and its extent in TOADSTOOL_CAP, so they have to change
    // along with that profile.
    const cap = sculpt(lathe(TOADSTOOL_CAP, 12), ({ y }) => Math.max(0, (y - 0.055) / 0.06));
    builder.add(lathe(TOADSTOOL_STEM, 4), upright, flatColour(hexColor(0xd8d4f8)));
    builder.add(cap, upright, crystalColour(hexColor(hex), colorMix(hex, 0xffffff, 0.15), 0));
  };
}

/** With `ember`, it ends in glowing buds; otherwise in thorns. */
function twig(hex: number, ember?: number): Ornament {
  const wood = hexColor(hex);
  return (context, { at, normal }) => {
    const direction = moved(normal, UP, 0.8).normalize();
    const atTip = (tip: Seat['at']) => {
      // An ember of 0 counts as none, so pure black would give thorns.
      if (ember) addBall(context, { at: tip, size: 0.017, paint: flatColour(hexColor(ember)) });
      else
        thornSpike(context.builder, {
          base: tip,
          direction,
          length: 0.03,
          radius: 0.008,
          colours: [wood, wood],
        });
    };
    // Starts 0.07 behind the seat, since spreadOut has lifted the seat clear of the leaves. Of the
    // first 0.12 of wood, 0.05 stands out beyond the seat.
    const branch = { start: moved(at, direction, -0.07), direction, length: 0.12, radius: 0.024, depth: 1 };
    const habit = { n: 2, spread: 1.3, up: 0, decay: 0.6, segs: 2, sides: 4, paint: flatColour(wood), atTip };
    // Overrides the bush's `d`, so the value that makes leafyBush enlarge its leaves does not
    // reach the twig.
    growBranch({ ...context, d: 1 }, branch, habit);
  };
}

/**
 * An Ornament itself rather than a maker of one, so the table names it without calling it. The
 * first icicle is 0.24 long and has no sideways lean; the second is 0.18 and leans in a random
 * direction.
 */
function icicle({ builder, rd }: PropBuildContext, { at, normal }: Seat): void {
  const paint = crystalColour(hexColor(0x4aa8f0), hexColor(0xc8f6ff), 0);
  times(2, (k) => {
    const shaft = ringedShaft(rd, {
      sides: 5,
      r: 0.04,
      h: 0.24 - 0.06 * k,
      rings: [[0.7, 0.9]],
      jit: 0.1,
      tip: [0, 0],
    });
    const direction = moved(normal, UP, 1)
      .addScaledVector(across(normal, rd.angle()), 0.8 * k)
      .normalize();
    // Sunk along the normal, not along the icicle, so that both roots start from the same spot
    // among the leaves.
    builder.add(shaft, aimed(moved(at, normal, -0.07), direction), paint, { flat: true });
  });
}
