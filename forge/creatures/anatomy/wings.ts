// Wings are drawn flat, x outwards and y up in units of their span, and then hinged on the back.
import { lerp } from '../../../src/game/core/numbers';
import { type Sprig, sprig } from '../ornament/sprigs';
import type { Tint } from '../sculpt/color';
import type { Creature, Spot } from '../sculpt/creature';
import { type Mesh, reshape } from '../sculpt/mesh';
import { polar } from '../sculpt/outlines';
import { laidOut, membrane, type PlateOptions, plate, sweep } from '../sculpt/pieces';
import {
  along,
  cross,
  DEGREE,
  distance,
  FORWARD,
  mix,
  rotate,
  SIDEWAYS,
  scale,
  spread,
  step,
  sub,
  UP,
  unit,
  type V2,
  type V3,
} from '../sculpt/vector';

export interface Hinge {
  readonly root: Spot;
  /**
   * Length of one unit of the wing plane, so the same drawing serves wings of different size.
   */
  readonly span: number;
  /** Degrees: lifted from level, swept back, and the hem tipped backwards so that it shows from above. */
  readonly raise?: number;
  readonly back?: number;
  readonly pitch?: number;
}

interface WingPlane {
  /**
   * Takes a point of the flat drawing to its place on the hinged wing; [0, 0] lands on the root.
   */
  readonly at: (point: V2) => V3;
  readonly face: V3;
  /** Adds a piece to both wings; the farther out, the later it follows. */
  readonly hang: (piece: Mesh) => void;
}

export interface FeatherWing extends Hinge {
  readonly arm: string;
  /** From the long flight feathers up to the short ones that hide their roots; `long` and `wide` are shares of the span. */
  readonly rows: readonly (Sprig & { readonly count: number })[];
}

/**
 * Begins at negative x and y, behind the hinge, so that the arm's thick end does not start right
 * at the root.
 */
const BIRD_ARM: V2[] = [
  [-0.06, -0.04],
  [0.12, 0.12],
  [0.27, 0.3],
  [0.48, 0.35],
];

export function featherWings(creature: Creature, options: FeatherWing): void {
  const { at, face, hang } = wingPlane(creature, options);
  const arm = BIRD_ARM.map(at);
  hang(
    sweep({
      path: arm,
      // Stays nearly full for most of the arm and closes at the tip: halfway the taper is still
      // 0.96, at the end 0.
      width: (share) => options.span * creature.by(0.115, 0.095, 0.085) * (1 - share ** 4) ** 0.6,
      thick: 0.72,
      face,
      color: options.arm,
    }),
  );
  for (const [layer, row] of options.rows.entries()) {
    for (const share of spread(row.count, 0.14, 0.95)) {
      // Fans the feathers from hanging almost straight down near the body to slightly raised at
      // the tip. The power keeps the inner ones steep: a share of 0.14 gives about -80 degrees,
      // 0.5 about -52, 0.95 about 3.
      const angle = lerp(-84, 10, share ** 1.55) * DEGREE;
      // Taking away the plane's origin cancels the root's position and leaves a pure direction.
      const way = unit(sub(at([Math.cos(angle), Math.sin(angle)]), at([0, 0])));
      // Feathers near the body are shorter, down to about 0.81 of the row's length at the
      // innermost share of 0.14.
      const long = row.long * options.span * lerp(0.78, 1, share);
      const wide = (row.wide ?? 0.085) * options.span * creature.by(1.3, 1.1, 1);
      // Each row is plumper than the one under it, so it shows on both sides of the wing.
      const look = {
        thick: 0.16 + layer * 0.2,
        bend: scale(cross(face, way), 0.13),
        ...row,
        long,
        wide,
        toward: way,
      };
      // A row may set its own `thick` and `bend`, as it is spread over those defaults, but its
      // `long` and `wide` are replaced by the scaled ones. The face is tilted to the side that the
      // default bend leans to, so neighbours do not lie in one plane.
      hang(
        sprig(step(along(arm, share), way, 0.05), way, { ...look, face: step(face, cross(face, way), 0.16) }),
      );
    }
  }
}

export interface LeatherWing extends Hinge {
  readonly arm: string;
  readonly skin: Tint;
  readonly claw?: string;
}

export function leatherWings(creature: Creature, options: LeatherWing): void {
  const { at, face, hang } = wingPlane(creature, options);
  const wrist: V2 = [0.36, 0.46];
  // All four start at the wrist and run in order from the leading edge back to the body, which is
  // the order the membrane receives them in.
  const fingers: V2[][] = [
    [wrist, [0.72, 0.5], [1, 0.26]],
    [wrist, [0.66, 0.28], [0.8, -0.06]],
    [wrist, [0.5, 0.16], [0.5, -0.2]],
    [wrist, [0.14, 0.1], [-0.04, -0.2]],
  ];
  // Takes points of the flat drawing and widths as shares of the span, so callers need not scale
  // anything.
  const bone = (points: readonly V2[], width: (share: number) => number, color: Tint): void =>
    hang(
      sweep({
        path: points.map(at),
        width: (share) => width(share) * options.span,
        face,
        color,
        rows: 6,
        sides: 6,
      }),
    );
  hang(membrane({ fingers: fingers.map((finger) => finger.map(at)), color: options.skin, scallop: 0.2 }));
  // Ends at 0.042, the width with which the first finger begins, so the leading edge runs on
  // without a step at the wrist.
  bone([[-0.05, -0.05], [0.18, 0.17], wrist], (share) => lerp(0.06, 0.042, share), options.arm);
  // The fourth finger gets no bone: it just shapes the edge of the skin beside the body.
  for (const [index, finger] of fingers.slice(0, 3).entries())
    bone(finger, (share) => (index ? 0.024 : 0.042) * (1 - share * share), options.arm);
  // Starts a little below the wrist, inside the bones that meet there, and passes through it to a
  // point above.
  bone(
    [
      [0.36, 0.41],
      [0.36, 0.52],
      [0.3, 0.62],
    ],
    (share) => 0.052 * (1 - share * share),
    options.claw ?? options.arm,
  );
}

export interface MothWing extends Hinge {
  readonly zones: PlateOptions['zones'];
  /** Colours of the eye spot, from its middle out. */
  readonly eye: readonly [string, string];
  /** Depth of the scallops in the hem, and length of the hind wings' tails. */
  readonly ragged?: number;
  readonly tails?: number;
  /**
   * Also the distance by which the hind lobe is set back and part of the lift of the eye spots.
   */
  readonly thick?: number;
}

export function mothWings(creature: Creature, options: MothWing): void {
  const { at, face, hang } = wingPlane(creature, options);
  const { ragged = 0.06, tails = 0, thick = 0.05 } = options;
  // The front lobe turns up and the hind one down. The hind lobe lies one thickness behind, so the
  // two plates do not share a plane where they overlap.
  const lobes = [
    { angle: 32, long: 0.52, wide: 0.3, point: 0.14, depth: 0 },
    { angle: -34, long: 0.36, wide: 0.24, point: tails, depth: -thick },
  ];
  for (const { angle, long, wide, point, depth } of lobes) {
    // Not made a unit vector: it reaches from the root to x = 1 and so is as long as the span,
    // which makes the lobes' sizes shares of the span.
    const outward = rotate(sub(at([1, 0]), at([0, 0])), face, angle);
    const across = cross(face, outward);
    const middle = step(step(at([0, 0]), outward, long), face, depth);
    const outline = polar(32, (turn) => {
      // Distance from the tip either way round. The point fades out within a fourteenth of a turn,
      // and the scallops dip eight times per full turn. At a turn of 1/16 with the front lobe's
      // defaults this gives 1 + 0.0175 - 0.06 = 0.9575.
      const fromTip = Math.min(turn, 1 - turn);
      return (
        1 +
        point * Math.max(0, 1 - fromTip * 14) -
        (fromTip < 0.3 ? ragged * Math.abs(Math.sin(turn * Math.PI * 8)) : 0)
      );
    });
    // Widens the lobe outwards and narrows it towards the body: the width factor is 0.55 at y = -1
    // and stops growing at 1.315 from y = 0.7 on.
    const rim = laidOut(
      outline.map(([x, y]) => [x * wide * (1 + Math.min(y, 0.7) * 0.45), y * long]),
      middle,
      across,
      outward,
    );
    hang(plate({ middle, rim, face, thick, zones: options.zones }));
    const spot = mix(middle, rim[0], 0.12);
    const disc = laidOut(
      polar(14, () => wide * 0.46),
      spot,
      across,
      outward,
    );
    // Moves the thin disc out along the face by slightly more than the lobe's thickness, or it
    // would sink into the wing. `side` picks the face, and both get one.
    const lifted = (side: number): Mesh =>
      reshape(
        plate({
          middle: spot,
          rim: disc,
          face,
          thick: 0.02,
          zones: [
            [0.55, options.eye[0]],
            [1, options.eye[1]],
          ],
        }),
        (corner) => ({ at: step(corner.at, face, side * (thick + 0.005)) }),
      );
    hang(lifted(1));
    hang(lifted(-1));
  }
}

/**
 * The three axes go through the same turns in the same order (raise, pitch, back), so they stay
 * square to one another. Changing the order would change what the angles mean.
 */
function wingPlane(creature: Creature, { root, span, raise = 10, back = 20, pitch = -4 }: Hinge): WingPlane {
  const [right, up, face] = [SIDEWAYS, UP, FORWARD].map((axis) =>
    rotate(rotate(rotate(axis, FORWARD, raise), SIDEWAYS, pitch), UP, back),
  );
  const at = ([x, y]: V2): V3 => step(step(root.at, right, x * span), up, y * span);
  // A further set of wings on the same creature reuses the first set's bones, which keep the place
  // and span they were made with.
  const bones = creature.has('wing_01_L')
    ? ['wing_01_L', 'wing_02_L']
    : creature.chain('wing_L', 'spine_02', [at([0, 0]), at([0.6, 0.4])], 2);
  // `along` is the distance from the root in spans: a corner at [0.3, 0.4] gets 0.5.
  const hang = (piece: Mesh): void =>
    creature.add(
      bones,
      reshape(piece, (corner) => ({ along: distance(corner.at, root.at) / span })),
      true,
    );
  return { at, face, hang };
}
