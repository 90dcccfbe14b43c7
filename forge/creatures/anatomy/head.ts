// The skull, ears, and lines drawn on the face.
import { clamp, lerp, smoothstep } from '../../../src/game/core/numbers';
import { ramp, rgb, type Tint } from '../sculpt/color';
import type { Creature, Spot } from '../sculpt/creature';
import { gradient, type Soft, settle } from '../sculpt/field';
import { any, dots, emblem, jagged, type Mask, stroke } from '../sculpt/masks';
import { join, type Mesh, sheet, smoothed, vertex, woundByNormals } from '../sculpt/mesh';
import {
  add,
  aim,
  along,
  cross,
  mix,
  spread,
  squareTo,
  step,
  tangent,
  unit,
  type V2,
  type V3,
} from '../sculpt/vector';

export interface SkullOptions {
  /** Half width, height and depth. */
  readonly size?: V3;
  /** How full the cheeks are, 0 to 1. */
  readonly cheeks?: number;
  readonly stone?: boolean;
}

export function skull(creature: Creature, color: string, options: SkullOptions = {}): void {
  const size = options.size ?? creature.by<V3>([1.08, 0.96, 0.96], [1, 0.9, 0.96], [0.96, 0.86, 0.98]);
  const cheeks = options.cheeks ?? creature.by(0.9, 0.6, 0.5);
  creature.bone('crown', 'head', creature.head);
  if (options.stone) {
    creature.boulder('head', creature.head, size, color);
    return;
  }
  creature.ball('head', creature.head, size, color, { blend: 0.15 });
  if (cheeks > 0)
    creature.ball(
      'head',
      add(creature.head, [size[0] * 0.47, -size[1] * 0.34, 0.1]),
      0.28 + cheeks * 0.26,
      color,
      {
        blend: 0.3,
      },
    );
}

/** Half width along an ear, from root to tip. */
const EAR_OUTLINES = {
  pointed: (share: number) => lerp(0.85, 1, smoothstep(0, 0.3, share)) * (1 - share ** 2.1) ** 0.9,
  round: (share: number) => Math.sqrt(Math.max(0, 1 - ((share - 0.42) / 0.58) ** 2)),
  leaf: (share: number) => Math.sin(Math.PI * (0.1 + 0.9 * share)) ** 0.75,
};

export interface EarOptions {
  readonly shape: keyof typeof EAR_OUTLINES;
  readonly long: number;
  readonly wide: number;
  readonly color: Tint;
  readonly inner: Tint;
  /** Degrees from the crown at which the ear grows, and at which it points. */
  readonly root?: number;
  readonly lean?: number;
}

/** Returns the left ear's tip. */
export function ears(creature: Creature, options: EarOptions): Spot {
  const { root = 38, lean = root * 0.75 } = options;
  const way = unit(add(aim(90, 90 - lean), [0, 0, -0.1]));
  const from = step(creature.onHead(98, 90 - root).at, way, -0.22);
  const face = squareTo(way, aim(14, 0));
  const [outer, inner] = [ramp(options.color), ramp(options.inner)];
  // Across the front: rim, lip, hollow, lip, rim; then round the back. Pairs are [across, forward].
  const section: V2[] = [
    [-1, 0.14],
    [-0.84, 0.34],
    [-0.66, 0.3],
    [-0.58, 0.22],
    [0, 0],
    [0.58, 0.22],
    [0.66, 0.3],
    [0.84, 0.34],
    [1, 0.14],
    [0.72, -0.25],
    [0, -0.45],
    [-0.72, -0.25],
  ];
  const rows = [0, 0.15, 0.3, 0.45, 0.58, 0.7, 0.8, 0.84, 0.9, 0.95, 0.985, 1].map((share) => {
    const half = EAR_OUTLINES[options.shape](share) * options.wide;
    return section.map(([across, forward], index) => {
      const hollow = index >= 3 && index <= 5 && share < 0.82;
      const at = step(
        step(step(from, way, share * (options.long + 0.22)), cross(way, face), across * half),
        face,
        (hollow || index !== 4 ? forward : 0.3) * half,
      );
      return vertex(at, hollow ? inner(share) : outer(share), { normal: way });
    });
  });
  // Not plain ear_L: hats count that bone as skull, and would perch on the ears' tips.
  creature.bone('ear_01_L', 'head', from);
  creature.add('ear_01_L', smoothed(sheet(rows, true)), true);
  return { at: step(from, way, options.long + 0.1), out: way, bone: 'ear_01_L' };
}

/** A line with tapered ends that follows the skin through points close to it. */
export function line(
  skin: readonly Soft[],
  points: readonly V3[],
  half: number,
  color: string,
  fine: boolean,
): Mesh {
  const path = spread(fine ? 13 : 6).map((share) => settle(skin, along(points, share)));
  const rows = path.map((at, index) => {
    const share = index / (path.length - 1);
    const normal = unit(gradient(skin, at));
    const across = unit(cross(tangent(path, share), normal));
    const width = half * Math.min(1, 1.15 * Math.sqrt(Math.sin(Math.PI * clamp(share, 0.03, 0.97))));
    return [-1, 0, 1].map((side) =>
      vertex(step(step(at, across, side * width), normal, side ? 0.004 : 0.014 + half * 0.3), rgb(color), {
        normal,
      }),
    );
  });
  return woundByNormals(sheet(rows));
}

/** Draws lines on both sides of the face through [heading, elevation] places: brows, scars, whisker marks. */
export function faceLines(
  creature: Creature,
  color: string,
  half: number,
  ...lines: (readonly V2[])[]
): void {
  const skin = creature.skin(/^head$/);
  const paths = lines.map((places) =>
    places.map(([heading, elevation]) => creature.onHead(heading, elevation).at),
  );
  creature.feature(
    'head',
    (fine) => join(paths.map((points) => line(skin, points, half, color, fine))),
    true,
  );
}

/** `frown` lifts the outer ends, in degrees; negative looks worried. */
export function brows(
  creature: Creature,
  color: string,
  frown = creature.by(0, 6, 11),
  half = 0.06,
  high = creature.by(40, 34, 29),
): void {
  const [inner, outer]: V3[] = [
    [15, high - frown / 2, 0],
    [42, high + frown / 2 - 2, 0],
  ];
  const middle = add(mix(inner, outer, 0.5), [0, 2.5, 0]);
  faceLines(
    creature,
    color,
    half,
    [inner, middle, outer].map(([heading, elevation]) => [heading, elevation]),
  );
}

/** Markings on the back of the head, which is most of what the match camera sees. */
const NAPES = {
  stripes: (creature: Creature): Mask =>
    any(
      stroke(
        [88, 55, 22, -8].map((high) => creature.onHead(180, high)),
        0.17,
      ),
      stroke([creature.onHead(128, 62), creature.onHead(140, 35), creature.onHead(142, 5)], 0.14),
    ),
  chevrons: (creature: Creature): Mask =>
    any(
      ...[72, 42, 12].map((high) =>
        stroke(
          [
            creature.onHead(180, high - 8),
            creature.onHead(160, high - 2),
            creature.onHead(135 - high / 3, high + 2),
          ],
          0.14,
        ),
      ),
    ),
  spots: (creature: Creature): Mask =>
    dots(
      [creature.onHead(180, 72), creature.onHead(138, 45), creature.onHead(180, 28), creature.onHead(140, 6)],
      0.19,
    ),
  cap: (creature: Creature): Mask => jagged(dots([creature.onHead(180, 45)], 0.85), 0.08),
};

export function nape(creature: Creature, color: string, pattern: keyof typeof NAPES | readonly V2[]): void {
  creature.mark(
    color,
    /^head$/,
    typeof pattern === 'string' ? NAPES[pattern](creature) : emblem(creature.onHead(180, 50), pattern, 0.55),
  );
}
