// Small things made by hand: lantern, signpost, fence, totem and stepping stones.
import { BoxGeometry, type Color, ConeGeometry, CylinderGeometry } from 'three';
import { fbm3 } from '../../../../../game/core/noise';
import { clamp01, TAU, times } from '../../../../../game/core/numbers';
import { chamferBox } from '../../../../kit3d/props/mesh/blocks';
import { grassBlade } from '../../../../kit3d/props/mesh/leaves';
import type { Colourer } from '../../../../kit3d/props/mesh/mesh-builder';
import { lathe } from '../../../../kit3d/props/mesh/shapes';
import { around, placed, point, type Triple } from '../../../../kit3d/props/mesh/space';
import { blend, type PieceContext, plain, raw, tone } from './context';
import { plate } from './plate';
import { smallRock } from './rocks';

const FLAT = { flat: true };
const LAMP_LIGHT = raw(1, 0.6, 0.16);

function lantern({ builder, palette }: PieceContext): void {
  // Brightens from 0.9 at the ground to 1.2 at height 1 and stays there.
  const wood: Colourer = ({ p }, colour) => {
    colour.copy(palette.bark[1]).multiplyScalar(0.9 + 0.3 * clamp01(p.y));
    return 0;
  };
  builder.add(new CylinderGeometry(0.2, 0.26, 0.16, 12), placed([0, 0.08, 0]), ({ n }, colour) => {
    colour.copy(palette.rock[0]).multiplyScalar(0.8 + 0.2 * n.y);
    return 0;
  });
  builder.add(new CylinderGeometry(0.05, 0.075, 1.2, 8), placed([0, 0.74, 0]), wood);
  builder.add(new BoxGeometry(0.42, 0.07, 0.07), placed([0.13, 1.3, 0]), wood, FLAT);
  builder.add(new BoxGeometry(0.05, 0.3, 0.05), placed([0.08, 1.18, 0], [0, 0, -0.8]), wood, FLAT);
  builder.add(new BoxGeometry(0.2, 0.24, 0.2), placed([0.27, 1.04, 0]), plain(LAMP_LIGHT, 0.8), FLAT);
  // The two plates cover the lower and upper ends of the lamp box, which reaches from 0.92 to
  // 1.16.
  for (const y of [0.91, 1.17])
    builder.add(new BoxGeometry(0.26, 0.045, 0.26), placed([0.27, y, 0]), wood, FLAT);
  for (const [x, z] of [
    [0.16, 0.11],
    [0.38, 0.11],
  ])
    builder.add(new BoxGeometry(0.035, 0.26, 0.035), placed([x, 1.04, z]), wood, FLAT);
  // A cone with four sides has its corners on the axes. An eighth of a turn sets its edges
  // parallel to the box below.
  const roof = placed([0.27, 1.25, 0], [0, TAU / 8, 0]);
  builder.add(new ConeGeometry(0.2, 0.13, 4), roof, wood, FLAT);
}

/**
 * Outlines are given for a sign that points right; `addBoard` mirrors them by the sign of `side`.
 * The tip begins at 0.23 and the board ends at 0.25, so the two overlap and no slit opens between
 * them.
 */
const SIGN = {
  fresh: tone(0xf0cd8a),
  edge: tone(0x8a5a34),
  writing: tone(0x4a2c1c),
  paints: [tone(0xe2604a), tone(0x3fa3b8)],
  /** Pointing right. Its tip is a piece of its own, so that the paint ends at a clean edge. */
  board: [
    [-0.5, -0.15],
    [0.25, -0.158],
    [0.25, 0.168],
    [-0.49, 0.14],
    [-0.42, 0],
  ],
  tip: [
    [0.23, -0.18],
    [0.34, -0.18],
    [0.58, 0.01],
    [0.34, 0.19],
    [0.23, 0.19],
  ],
} as const;
/** Height, tilt and the side to which it points. */
const SIGN_BOARDS = [
  [1.16, 0.1, 1],
  [0.78, -0.09, -1],
] as const;
/** Two lines that nobody can read, by their middle and their length. */
const WRITING = [
  [0, 0.048, 0.4],
  [-0.08, -0.045, 0.24],
] as const;

/** Two arrows with painted tips on a hewn post that stands among stones. */
function signpost(context: PieceContext): void {
  const { builder, palette, rng } = context;
  const wood: Colourer = ({ p, n }, colour) => {
    const grain = 0.86 + 0.28 * fbm3(14 * p.x, 3 * p.y, 14 * p.z, 4, 2);
    blend(colour, palette.bark[0], SIGN.edge, 0.5).multiplyScalar(
      grain * (0.66 + 0.4 * clamp01(p.y)) * (0.9 + 0.2 * n.y),
    );
    return 0;
  };
  builder.add(new CylinderGeometry(0.085, 0.125, 1.46, 7), placed([0, 0.73, 0], [0, 0.3, 0.02]), wood, FLAT);
  builder.add(
    new ConeGeometry(0.15, 0.15, 7),
    placed([-0.015, 1.51, 0], [0, 0.3, 0]),
    worn(SIGN.paints[0]),
    FLAT,
  );
  SIGN_BOARDS.forEach(([height, tilt, side], index) => {
    // The turn mirrors with the side, while the tilt already carries its own sign in
    // `SIGN_BOARDS`.
    const turn: Triple = [0, side > 0 ? -0.12 : 0.12, tilt];
    // Inside `within` the board is built around its own origin, so `addBoard` needs to know
    // nothing of the post or the height.
    builder.within(placed([0.16 * side, height, 0.13], turn), () =>
      addBoard(context, side, SIGN.paints[index]),
    );
  });
  for (const [x, z, size] of [
    [-0.17, 0.1, 0.15],
    [0.16, 0.13, 0.12],
    [0.03, -0.17, 0.14],
    [0.3, 0.05, 0.07],
  ])
    smallRock(context, { x, z, size, y: 0.04, cap: palette.cap });
  // Steps of 0.7 bring the ninth blade to 5.6, short of a full turn of about 6.28, so no blade
  // lands on the first.
  times(9, (index) => {
    const angle = 0.7 * index;
    grassBlade(builder, {
      base: around(angle, 0.24),
      direction: around(angle),
      height: 0.16 + 0.14 * rng(),
      width: 0.07,
      lean: 0.12,
      colours: [palette.leaf[0], palette.leaf[palette.leaf.length - 1]],
    });
  });
}

function addBoard({ builder }: PieceContext, side: number, paint: Color): void {
  const cut = (outline: readonly (readonly [number, number])[], thickness: number, colour: Color) => {
    const shape = outline.map(([x, y]) => [side * x, y] as const);
    // The noise changes much faster along y than along x, which draws the grain along the board.
    // Faces that look forward keep their clean colour; the others are mixed half with the edge
    // colour.
    const grained: Colourer = ({ p, n }, shade) => {
      const grain = 0.88 + 0.2 * fbm3(3 * p.x, 16 * p.y, 1, 2, 2);
      blend(shade, colour, SIGN.edge, n.z > 0.8 ? 0 : 0.5).multiplyScalar(grain);
      return 0;
    };
    builder.add(plate(shape, thickness, 0.018), undefined, grained, FLAT);
  };
  cut(SIGN.board, 0.085, SIGN.fresh);
  // Thicker than the board, so that the paint covers the board's end where they overlap.
  cut(SIGN.tip, 0.115, paint);
  // Just beyond half the board's thickness of 0.085. A thicker board needs a larger value here, or
  // the writing sinks into it.
  const front = 0.046;
  for (const [x, y, length] of WRITING)
    builder.add(
      new BoxGeometry(length, 0.032, 0.012),
      placed([x - 0.1 * side, y, front]),
      plain(SIGN.writing),
      FLAT,
    );
}

function fence({ builder, palette }: PieceContext): void {
  const wood: Colourer = ({ p }, colour) => {
    const grain = 0.9 + 0.2 * fbm3(8 * p.x, 8 * p.y, 8 * p.z, 1, 2);
    // The grain scales only the part that grows with height. At the ground that part is 0 and the
    // wood is an even 0.7; from 0.5 up it shows in full.
    colour.copy(palette.bark[0]).multiplyScalar(0.7 + 0.3 * clamp01(p.y / 0.5) * grain);
    return 0;
  };
  for (const x of [-0.9, 0.9]) {
    builder.add(new BoxGeometry(0.14, 0.62, 0.14), placed([x, 0.31, 0], [0, 0.2, 0]), wood, FLAT);
    builder.add(new ConeGeometry(0.1, 0.1, 4), placed([x, 0.67, 0], [0, 0.8, 0]), wood, FLAT);
  }
  // Rails reach to 0.95 on both sides and the posts from about 0.83 to 0.97, so the rail ends stay
  // hidden in the wood.
  for (const y of [0.22, 0.46])
    builder.add(new BoxGeometry(1.9, 0.08, 0.06), placed([0, y, 0.02]), wood, FLAT);
}

const TOTEM = {
  heads: [0xa8683c, 0x4a9a4c, 0xd0a440].map(tone),
  groove: tone(0x3a2418),
  wing: [0xb04a38, 0xd0a440, 0x4a9a4c].map(tone),
  paint: raw(1, 0.95, 0.78),
  pupil: tone(0x2a1a14),
  beak: tone(0xf0b440),
};
const HEAD_HEIGHT = 0.24;

/** Three carved faces, the topmost with wings; the same everywhere. */
function totem({ builder }: PieceContext): void {
  // Sizes are full lengths, while `chamferBox` is handed half of them. The bevel is a quarter of
  // the shortest side, so thin parts such as the brows keep their form.
  const box = (size: Triple, at: Triple, paint: Color, roll = 0, glow = 0): void => {
    const half = point(size[0] / 2, size[1] / 2, size[2] / 2);
    const shape = chamferBox(half, 0.25 * Math.min(...size), true);
    builder.add(shape, placed(at, [0, 0, roll]), worn(paint, glow), FLAT);
  };
  TOTEM.heads.forEach((head, index) => {
    // Heads count from the ground: middles at 0.12, 0.36 and 0.6, each a little narrower than the
    // one below.
    const [middle, radius] = [HEAD_HEIGHT * (index + 0.5), 0.185 - 0.012 * index];
    const drum = lathe(
      [
        [0, -0.12],
        [0.9 * radius, -0.12],
        [radius, -0.07],
        [radius, 0.06],
        [0.88 * radius, 0.115],
        [0, 0.115],
      ],
      14,
    );
    builder.add(drum, placed([0, middle, 0]), ({ p, n }, colour) => {
      // Measured from the head's own middle. Only the sloping rims beyond 0.1 are dark; the flat
      // ends are left out by their normal.
      const isGroove = Math.abs(p.y - middle) > 0.1 && Math.abs(n.y) < 0.9;
      colour.copy(isGroove ? TOTEM.groove : head).multiplyScalar(0.75 + 0.35 * clamp01(n.y + 0.4));
      return 0;
    });
    for (const side of [-1, 1]) {
      // Features are placed from the head's radius, so they follow when it narrows. The pupil lies
      // 0.013 further out than the white, or it would vanish in it.
      box([0.085, 0.07, 0.03], [0.07 * side, middle + 0.025, radius - 0.005], TOTEM.paint, 0, 0.15);
      box([0.035, 0.045, 0.03], [0.062 * side, middle + 0.02, radius + 0.008], TOTEM.pupil);
      // The roll takes the side's sign, which lifts the outer end of both brows and lowers the
      // inner one.
      box([0.12, 0.03, 0.05], [0.072 * side, middle + 0.07, radius - 0.005], head, 0.3 * side);
    }
    // The middle head has a painted mouth, the other two a beak.
    if (index === 1) box([0.15, 0.03, 0.03], [0, middle - 0.055, radius], TOTEM.paint);
    else box([0.06, 0.07, 0.1], [0, middle - 0.04, radius + 0.02], TOTEM.beak);
  });
  TOTEM.wing.forEach((feather, index) => {
    for (const side of [-1, 1]) {
      const length = 0.34 - 0.05 * index;
      // Half the length is added to 0.15, so before the roll every feather starts at the same
      // distance from the middle, just within the top head, however long it is.
      const at: Triple = [side * (0.15 + 0.5 * length), 0.66 - 0.07 * index, -0.02 - 0.012 * index];
      box([length, 0.075, 0.04], at, feather, side * (0.35 - 0.12 * index));
    }
  });
  builder.add(new ConeGeometry(0.13, 0.16, 10), placed([0, 0.79, 0]), worn(TOTEM.beak));
}

/** Paint that is lighter where the sky falls on it. */
function worn(paint: Color, glow = 0): Colourer {
  // Faces that look sideways or down all get 0.8; only those turned upwards grow lighter, up to
  // 1.1.
  return ({ n }, colour) => {
    colour.copy(paint).multiplyScalar(0.8 + 0.3 * clamp01(n.y));
    return glow;
  };
}

function stepping({ builder, rng, palette }: PieceContext): void {
  times(4, (index) => {
    const size = [1 + rng() * 0.15, 1, 0.8 + rng() * 0.2] as const;
    // Stones stand at x -0.9, -0.3, 0.3 and 0.9, and the sine lets the path wander by at most 0.2.
    // The height of 0.05 is half a stone, which rests its foot on the ground.
    const place = placed([-0.9 + 0.6 * index, 0.05, 0.2 * Math.sin(1.3 * index)], [0, rng() * 3, 0], size);
    builder.add(new CylinderGeometry(0.3, 0.34, 0.1, 12), place, ({ p, n }, colour) => {
      // The index goes into the noise, so that the stones do not repeat one pattern.
      blend(colour, palette.rock[0], palette.rock[1], 0.15 + 0.3 * fbm3(6 * p.x, 6 * p.z, 1, index, 2));
      colour.multiplyScalar(0.85 + 0.2 * n.y);
      // Moss grows on the upper face alone, in patches where the noise exceeds 0.62.
      if (n.y > 0.7 && fbm3(9 * p.x, 0, 9 * p.z, 3, 2) > 0.62) colour.lerp(palette.leaf[1], 0.5);
      return 0;
    });
  });
}

export const CARPENTRY = { lantern, signpost, fence, totem, stepping };
