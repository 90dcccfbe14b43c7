// The tones of the elements, and the pieces that several painted sprites are built from.
import {
  type Brush,
  both,
  dice,
  drop,
  type Field,
  type Paint,
  type Point,
  polar,
  type Ramp,
  shape,
  shifted,
  spike,
  TAU,
  wobble,
} from '../paint';
import { softDisc } from '../shapes';

/** Five tones each, from the rim to the core. */
export const TONES = {
  fire: ['#8f1704', '#e2400c', '#ff8a1f', '#ffcf45', '#fff7d0'],
  ice: ['#2a63b0', '#55aee9', '#9fe4ff', '#d9f6ff', '#ffffff'],
  storm: ['#8a5600', '#e69a00', '#ffd81f', '#fff39a', '#ffffff'],
  water: ['#0d3f95', '#1a78dc', '#38b6ff', '#9af0ff', '#f4fdff'],
  earth: ['#40291a', '#7d5230', '#b98750', '#e3c088', '#fff0d0'],
  nature: ['#14501f', '#2c9440', '#66d84e', '#c4f574', '#f8ffd6'],
  shadow: ['#1d0d40', '#4b2a9e', '#8a5ae0', '#cba4ff', '#f7ecff'],
} as const;

/**
 * Sizes in the units of the sprite. The width counts from the middle to one side.
 */
interface Crystal {
  height: number;
  width: number;
  /**
   * In radians; at 0 the crystal stands upright.
   */
  turn: number;
  /**
   * Needs five tones, since the faces use indexes 0 to 4.
   */
  ramp: Ramp;
}

/** A crystal with four faces, standing at a point and leaning by `turn`. */
export function crystal(paint: Paint, [x, y]: Point, { height, width, turn, ramp }: Crystal): Paint {
  // Takes shares of the width and height, and counts upwards as negative y. With height 1.72 and
  // width 0.36, the tip at (0.12, 1) becomes (0.043, -1.72).
  const at = (side: number, up: number): Point => [side * width, -up * height];
  const [tip, left, right, ridge] = [at(0.12, 1), at(-1, 0.62), at(1, 0.7), at(0.2, 0.56)];
  // Pairs of a tone and its corners, painted in this order. The first is the whole silhouette; the
  // others cover it face by face, and the brightest glint lies on top.
  const faces: [number, Point[]][] = [
    [0, [tip, right, at(0.72, 0), at(-0.72, 0), left]],
    [2, [tip, ridge, at(0.1, 0), at(-0.72, 0), left]],
    [1, [tip, right, ridge]],
    [3, [tip, ridge, left]],
    [4, [tip, at(0, 0.56), at(-0.35, 0.18), at(-0.5, 0.55)]],
  ];
  for (const [tone, corners] of faces) paint.draw(ramp[tone], (brush) => brush.poly(corners, x, y, turn));
  return paint;
}

/** Crystals that point away from the middle, the short ones in front. */
export function crystalBurst(paint: Paint, count: number, ramp: Ramp, seed: number): Paint {
  const chance = dice(seed);
  // The dice are thrown here, before the sorting, so the order of painting has no effect on the
  // sizes. Even crystals are the tall ones.
  const crystals = Array.from({ length: count }, (_, index) => ({
    angle: (index / count) * TAU + 0.13 * chance.signed(),
    height: index % 2 ? chance.between(0.5, 0.65) : chance.between(0.65, 0.8),
    width: 0.12 * chance.between(0.7, 1.1),
  }));
  // A crystal at turn 0 points up, which is -90° here, so a quarter turn is added to make it point
  // along its angle.
  for (const { angle, height, width } of crystals.sort((first, second) => second.height - first.height))
    crystal(paint, polar(angle, 0.1), { height, width, turn: angle + Math.PI / 2, ramp });
  return paint;
}

/**
 * The stem is passed apart from these, and the leaf grows from it along `angle`.
 */
interface Leaf {
  length: number;
  width: number;
  angle: number;
  /**
   * Needs at least four tones: rim, shaded half, lit half and rib.
   */
  ramp: Ramp;
  /**
   * How far the rib bows aside, as a share of the length. A negative value bows it the other way.
   */
  bend?: number;
}

/** A leaf with a rib and a lit half. */
export function leaf(paint: Paint, stem: Point, { length, width, angle, ramp, bend = 0.12 }: Leaf): Paint {
  // Goes a share of the length along the leaf, then aside by a plain distance.
  const at = (along: number, aside: number) =>
    shifted(shifted(stem, ...polar(angle, along * length)), ...polar(angle + Math.PI / 2, aside));
  const rib = [at(0, 0), at(0.35, length * bend), at(0.7, 0.9 * length * bend), at(1, 0)];
  // The sine is zero at both ends, so the leaf closes at stem and tip. The power 0.72 moves the
  // widest place from the middle to about 38% of the way. A smaller fullness gives a rounder
  // blade.
  const blade = (half: number, fullness: number) =>
    shape((brush) => brush.stroke(rib, (along) => half * Math.sin(Math.PI * along ** 0.72) ** fullness));
  // Follows the bow of the rib closely enough to part the two halves. Dividing by 19 makes the
  // last of the 20 points land on the tip.
  const seam = Array.from({ length: 20 }, (_, index) =>
    at(index / 19, 1.02 * length * bend * Math.sin((Math.PI * index) / 19)),
  );
  // Reaches far past the edge on purpose: it is cut to the body below, so only the seam matters.
  const litSide = shape((brush) => brush.poly([...seam, at(1, -4 * width), at(0, -4 * width)]));
  const body = blade(width, 0.9);
  // The rim is a slightly bigger blade beneath, wider by 0.022 whatever the size of the leaf.
  paint
    .fill(blade(width + 0.022, 0.8), ramp[0])
    .fill(body, ramp[1])
    .fill(both(body, litSide), ramp[2]);
  return paint.draw(ramp[3], (brush) => brush.stroke(rib, spike(0.16 * width)));
}

/**
 * Draws into a brush, so the drops become part of the caller's shape. They start 0.1 nearer to the
 * middle than `near` and `far` say.
 */
export function droplets(
  brush: Brush,
  count: number,
  near: number,
  far: number,
  seed: number,
  width: number,
): void {
  const chance = dice(seed);
  for (let index = 0; index < count; index++) {
    // The jitter is a share of the step between drops, so it shrinks as the count grows.
    const angle = ((index + 0.35 * chance.signed()) / count) * TAU;
    brush.tear(
      ...polar(angle, chance.between(near, far) - 0.1),
      angle,
      chance.between(0.12, 0.22),
      chance.between(0.6, 1) * width,
    );
  }
}

/** Flames that run round a ring. */
export function lickRing(
  count: number,
  radius: number,
  length: number,
  width: number,
  seed: number,
  swirl = 0.34,
): Field {
  const chance = dice(seed);
  const ring = shape((brush) => {
    brush.ring(0, 0, radius, 1.3 * width);
    for (let index = 0; index < count; index++) {
      const angle = (index / count) * TAU + 0.08 * chance.signed();
      const reach = length * chance.between(0.65, 1.05);
      // Each flame is rooted a little inside the ring, so no gap shows, and sweeps towards greater
      // angles as it rises. With radius 0.6, length 0.3 and swirl 0.46, its tip lies between 0.795
      // and 0.915 and runs 0.6 radians ahead.
      const spine = [
        polar(angle - 0.5 * swirl, radius - 0.4 * width),
        polar(angle, radius + 0.2 * width),
        polar(angle + 0.6 * swirl, radius + 0.55 * reach),
        polar(angle + 1.3 * swirl, radius + reach),
      ];
      brush.stroke(spine, drop(width * chance.between(0.8, 1.15), 0.55));
    }
  });
  return wobble(ring, 0.014, 10, seed);
}

/**
 * Goes first on a fresh Paint, so that what is painted later lies over the glow.
 */
export function halo(paint: Paint, color: string, radius: number, alpha: number): Paint {
  return paint.fill(softDisc(0, radius, 1.7), color, alpha);
}

/** Every second one forks. */
export function cracks(
  brush: Brush,
  count: number,
  from: number,
  to: number,
  width: number,
  seed: number,
): void {
  const chance = dice(seed);
  for (let index = 0; index < count; index++) {
    const angle = ((index + 0.25 * chance.signed()) / count) * TAU;
    const end = polar(angle + 0.15 * chance.signed(), to * chance.between(0.75, 1));
    // The bolt returns its joints, and the fork below grows from one of them. It needs enough
    // segments for joint 2 to exist.
    const joints = brush.bolt(polar(angle, from), end, width * chance.between(0.7, 1), 0.07, seed + index, 5);
    // The fork has half the width and leaves at 0.7 radians. Adding 50 to its seed keeps it apart
    // from the seeds of the main cracks, as long as there are no more than 50.
    if (index % 2 === 0)
      brush.bolt(
        joints[2],
        shifted(joints[2], ...polar(angle + 0.7, 0.28)),
        0.5 * width,
        0.04,
        seed + index + 50,
        3,
      );
  }
}
