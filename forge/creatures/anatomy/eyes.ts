// Eyes are thin domes laid on the skin, built from rings around the pupil so that every edge stays crisp. The whole
// eye hangs on the lid bone, whose z scale is its openness; shut, it uncovers the line of a closed lid.
import { Matrix4, Quaternion, Vector3 } from 'three';
import { lerp, smoothstep, TAU } from '../../../src/game/core/numbers';
import { type Rgb, rgb, shade } from '../sculpt/color';
import type { Creature } from '../sculpt/creature';
import { exit } from '../sculpt/field';
import { join, type Mesh, mirrored, sheet, vertex, woundByNormals } from '../sculpt/mesh';
import { axesOn } from '../sculpt/pieces';
import { aim, distance, mix, rotate, scale, spread, step, unit, type V2, type V3 } from '../sculpt/vector';
import { EYE_STYLES, type EyeStyle, PUPILS } from './eye-styles';
import { line } from './head';

export interface EyeOptions extends Partial<EyeStyle> {
  /** The iris from its deep top to its bright bottom. */
  readonly iris: readonly [string, string];
  readonly white?: string;
  readonly ink?: string;
  /** Colour of the pupil, where it is not ink. */
  readonly core?: string;
  /** Colour of a heavy upper lid. */
  readonly hood?: string;
  /** Heading and elevation of the left eye, seen from `from` (the middle of the head). */
  readonly apart?: number;
  readonly high?: number;
  readonly from?: V3;
  readonly size?: number;
  /** 0 keeps the cub's eyes for life; 1 narrows them fully with age. */
  readonly ageing?: number;
}

type Eye = EyeStyle & EyeOptions;
/** From the eye's own plane (x outwards, y up) to the skin. */
type Placer = (x: number, y: number, lift?: number) => V3;

/** Where the rings end along one ray from the pupil's middle. */
interface Ray {
  readonly way: V2;
  readonly reach: Record<'middle' | 'pupil' | 'iris' | 'white' | 'lash' | 'hood', number>;
}

const INK = '#2a1424';
/**
 * Changes by stage, looked up with the creature's stage as index. The first entry is 0, so the
 * youngest keeps the measures of its style.
 */
const AGEING = {
  size: [0, -0.1, -0.16],
  top: [0, 0.09, 0.17],
  slant: [0, 0.1, 0.24],
  iris: [0, -0.07, -0.16],
};

export function eyes(creature: Creature, style: keyof typeof EYE_STYLES, options: EyeOptions): void {
  const eye = aged({ ...EYE_STYLES[style], ...options }, creature);
  const skin = creature.skin(/^head$/);
  const from = eye.from ?? creature.head;
  const out = aim(eye.apart ?? 31, eye.high ?? creature.by(6, 9, 11));
  const [right, up] = axesOn(out).map((axis) => rotate(axis, out, eye.tilt));
  // The eye's plane lies where the line of sight leaves the skin. Each point of it is then cast
  // from the same origin back onto the skin, so the eye follows the head's curve.
  const depth = distance(from, exit(skin, from, out));
  const place: Placer = (x, y, lift = 0) => {
    const way = unit(step(step(scale(out, depth), right, x), up, y));
    const dome = Math.max(0, 1 - (x / eye.wide) ** 2 - (y / eye.tall) ** 2);
    // Only lifted points get the extra dome, highest in the middle and gone at the oval's rim. The
    // closed lid's line and the lid bone use no lift and stay on the skin.
    return step(exit(skin, from, way), way, lift + (lift > 0 ? dome * 0.035 : 0));
  };
  // A second pair of eyes never shuts.
  const blinks = !creature.has('lid_L');
  if (blinks) {
    // The bone's z axis becomes the eye's own up, which is why scaling z closes the eye.
    const basis = new Matrix4().makeBasis(
      ...([right, scale(out, -1), up].map((axis) => new Vector3(...axis)) as [Vector3, Vector3, Vector3]),
    );
    creature.bone('lid_L', 'head', place(0, -eye.tall * 0.3), new Quaternion().setFromRotationMatrix(basis));
    // A shallow curve that sags in the middle: -0.4 of the half height there, about -0.22 at the
    // ends. The coarse version draws no such line.
    const shut = spread(5, -0.78, 0.78).map((x) => place(x * eye.wide, (0.3 * x * x - 0.4) * eye.tall));
    creature.feature(
      'head',
      (fine) => (fine ? line(skin, shut, 0.026, eye.ink ?? INK, false) : join([])),
      true,
    );
  }
  creature.feature(blinks ? 'lid_L' : 'head', (fine) => eyeball(eye, place, out, fine, -1));
  // Mirroring swaps the sides, so this eye is built with the opposite `sun` to bring its glint to
  // the same side as the other's.
  creature.feature(blinks ? 'lid_R' : 'head', (fine) => mirrored(eyeball(eye, place, out, fine, 1)));
}

function aged(eye: Eye, { stage }: Creature): Eye {
  const by = (change: readonly number[]): number => change[stage] * (eye.ageing ?? 1);
  // Height takes the full change and width only its square root, so eyes grow narrower rather than
  // just smaller. At the last stage with full ageing, height falls to 0.84 and width to about
  // 0.92.
  const size = (eye.size ?? 1) * (1 + by(AGEING.size));
  return {
    ...eye,
    wide: eye.wide * Math.sqrt(size * (eye.size ?? 1)),
    tall: eye.tall * size,
    top: eye.top + by(AGEING.top) * (1 - eye.top * 2),
    slant: eye.slant + by(AGEING.slant) * (1 - Math.abs(eye.slant)),
    irisSize: eye.irisSize * (1 + by(AGEING.iris)),
  };
}

/** `sun` is the side of the glint: light comes from one side for both eyes, or the creature squints. */
function eyeball(eye: Eye, place: Placer, normal: V3, fine: boolean, sun: number): Mesh {
  // The pupil sits slightly towards the nose and moves away from whichever lid covers more, down
  // for the upper and up for the lower.
  const middle: V2 = [-eye.wide * 0.14, eye.tall * (eye.bottom * 0.6 - eye.top * 0.55)];
  // Stops one step short of a full turn, as the sheet closes itself and a ray at TAU would double
  // the first.
  const rays = fewest(
    spread(96, 0, TAU * (95 / 96)).map((angle) => ray(eye, middle, angle)),
    fine ? 30 : 13,
  );
  const ink = rgb(eye.ink ?? INK);
  const [deep, bright] = eye.iris.map(rgb);
  const height = (y: number): number => (y - middle[1]) / (eye.tall * (1 - eye.top));
  const band = (
    from: keyof Ray['reach'],
    to: keyof Ray['reach'],
    shares: number[],
    paint: (y: number, share: number) => Rgb,
  ): Mesh => {
    // Each band has vertices of its own, even where two bands meet, so colours change sharply
    // there instead of blending.
    const rows = shares.map((share) =>
      rays.map(({ way, reach }) => {
        const far = lerp(reach[from], reach[to], share);
        const [x, y] = [middle[0] + way[0] * far, middle[1] + way[1] * far];
        // The hood's outer rim drops almost to the skin, closing the gap under the lifted eye.
        const rim = to === 'hood' && share === 1;
        return vertex(place(x, y, rim ? 0.008 : 0.028), paint(height(y), share), {
          normal,
          glow: to !== 'hood',
        });
      }),
    );
    return woundByNormals(sheet(rows, true));
  };
  // The dark rim needs a share of exactly 1. The coarse iris stops at 0.99 and so has none, nor
  // does a style without glint. In the fine iris the row at 0.72 keeps the darkening near the
  // edge.
  const irisColor = (y: number, share: number): Rgb =>
    shade(mix(bright, deep, smoothstep(-0.55, 0.5, y)), share === 1 && eye.glint > 0 ? 0.3 : 1);
  const parts = [
    band('middle', 'pupil', [0, 1], () => (eye.core ? rgb(eye.core) : ink)),
    band('pupil', 'iris', fine ? [0, 0.72, 1] : [0, 0.99], irisColor),
    band('iris', 'white', [0, 1], (y) => shade(rgb(eye.white ?? '#ffffff'), 1 - 0.7 * smoothstep(0.1, 1, y))),
    band('white', 'lash', [0, 1], () => ink),
  ];
  if (fine || eye.hood) parts.push(band('lash', 'hood', [0, 1], () => (eye.hood ? rgb(eye.hood) : ink)));
  // Measured by the smaller of the iris's half width and the open height, so that heavy lids
  // shrink the glints too.
  const spark = Math.min(eye.wide * Math.min(1, eye.irisSize), eye.tall * (1 - eye.top)) * eye.glint;
  if (spark > 0)
    parts.push(
      glint(
        place,
        normal,
        [middle[0] + sun * spark * 0.3, middle[1] + spark * 0.36],
        spark * 0.28,
        fine ? 12 : 6,
      ),
    );
  if (spark > 0 && fine)
    parts.push(
      glint(place, normal, [middle[0] - sun * spark * 0.36, middle[1] - spark * 0.42], spark * 0.12, 8),
    );
  return join(parts);
}

function ray(eye: Eye, middle: V2, angle: number): Ray {
  const way: V2 = [Math.cos(angle), Math.sin(angle)];
  const edge = (inside: (x: number, y: number) => boolean): number => {
    let far = 0;
    // Halving strides home in on the edge to within 0.001. This relies on the ray leaving the
    // region just once, and cannot reach past 1 unit.
    for (let stride = 0.5; stride > 0.0005; stride /= 2) {
      if (
        inside(
          (middle[0] + way[0] * (far + stride)) / eye.wide,
          (middle[1] + way[1] * (far + stride)) / eye.tall,
        )
      )
        far += stride;
    }
    return far;
  };
  // The exponent runs from 0.5, an ellipse, to 1, a parabola that meets in points: at x = 0.8 the
  // half height falls from 0.6 to 0.36. Testing x first keeps the base of the power positive.
  const inOval = (x: number, y: number): boolean =>
    Math.abs(x) < 1 && Math.abs(y) < (1 - x * x) ** (0.5 + eye.almond * 0.5);
  // Heights run from -1 to 1, so a share counts double: a `top` of 0.27 puts the lid at 0.46 in
  // the middle. A positive slant lowers it towards the nose.
  const underLid = (x: number, y: number): boolean =>
    eye.top === 0 || y < 1 - 2 * eye.top + eye.slant * x - 0.14 * x * x;
  const overCheek = (x: number, y: number): boolean =>
    eye.bottom === 0 || y > 2 * eye.bottom - 1 - 0.22 * x * x;
  const white = edge((x, y) => inOval(x, y) && underLid(x, y) && overCheek(x, y));
  // An eye taller than wide stretches its iris upwards by most of the same ratio; a wide one keeps
  // it circular.
  const round =
    (eye.wide * eye.irisSize) / Math.hypot(way[0], way[1] / Math.max(1, lerp(1, eye.tall / eye.wide, 0.8)));
  const iris = Math.min(white, round);
  // A peak 0.4 radians to either side, which the slant raises and a heavy lid lowers. The unaged
  // `keen` style has it at 0.35 + 0.11 - 0.06 = 0.40.
  const flick =
    eye.flick *
    Math.max(0, 1 - Math.abs(angle - 0.35 - Math.max(0, eye.slant) * 0.5 + eye.top * 0.5) / 0.4) ** 1.5;
  const lash = white + eye.lash * lerp(0.35, 1, smoothstep(-0.3, 0.5, way[1])) + flick;
  // Keeps the hood outside the lash, so the rings stay in order and no band folds over. A coloured
  // hood also reaches past the full oval, to fill what the upper lid covers.
  const hood = Math.max(lash + 0.004, eye.hood ? edge(inOval) + 0.03 : 0);
  return {
    way,
    reach: {
      middle: 0,
      pupil: Math.min(iris, round * eye.pupilSize * PUPILS[eye.pupil](...way)),
      iris,
      white,
      lash,
      hood,
    },
  };
}

/** Drops the rays that matter least, so that corners and points survive at any count. */
function fewest(rays: readonly Ray[], count: number): Ray[] {
  const kept = [...rays];
  const loss = (index: number): number => {
    const three = [index + kept.length - 1, index, index + 1].map(
      (neighbour) => kept[neighbour % kept.length],
    );
    // Sums, over four rings, twice the area of the triangle a ray's point forms with its
    // neighbours. Points on a nearly straight edge score low and go first, while corners stay.
    return (['pupil', 'iris', 'white', 'lash'] as const).reduce((sum, ring) => {
      const [before, here, after] = three.map(({ way, reach }) => [
        way[0] * reach[ring],
        way[1] * reach[ring],
      ]);
      return (
        sum +
        Math.abs(
          (here[0] - before[0]) * (after[1] - before[1]) - (here[1] - before[1]) * (after[0] - before[0]),
        )
      );
    }, 0);
  };
  while (kept.length > count) {
    // Reckoned anew after every removal, since the neighbours of the dropped ray now span a wider
    // gap.
    const losses = kept.map((_, index) => loss(index));
    kept.splice(losses.indexOf(Math.min(...losses)), 1);
  }
  return kept;
}

function glint(place: Placer, normal: V3, [x, y]: V2, radius: number, sides: number): Mesh {
  // The row at radius 0 folds into the centre, which makes a disc. Its lift of 0.042 holds it
  // above the iris at 0.028.
  const rows = [0, radius].map((far) =>
    Array.from({ length: sides }, (_, index) => {
      const at = place(
        x + Math.cos((index / sides) * TAU) * far,
        y + Math.sin((index / sides) * TAU) * far,
        0.042,
      );
      return vertex(at, [1, 1, 1], { normal, glow: true });
    }),
  );
  return woundByNormals(sheet(rows, true));
}
