// The strokes that silhouettes are made of.
import type { SKRSContext2D } from '@napi-rs/canvas';
import { clamp01, lerp, TAU } from '../../../src/game/core/numbers';
import { dice, drop, type Point, polar, shifted, type Width } from './plane';

/** Angles, and the distances from the centre at them. */
interface Arc {
  /**
   * Radians from the rightward axis. As y points down, a growing angle runs clockwise on the
   * sprite; `from` may be the larger of the two, and the arc then runs the other way.
   */
  from: number;
  to: number;
  fromRadius: number;
  toRadius: number;
}

/**
 * Sets no colour of its own, because `shape` reads back nothing but the alpha of what was drawn.
 */
export class Brush {
  constructor(private readonly context: SKRSContext2D) {}

  /** What `draw` draws is taken away instead of added. */
  cut(draw: () => void): void {
    // The mode goes back to plain drawing, not to whatever was set before, so a cut inside another
    // cut would end the outer one early.
    this.context.globalCompositeOperation = 'destination-out';
    draw();
    this.context.globalCompositeOperation = 'source-over';
  }

  /** Moves everything drawn from now on. */
  shift(dx: number, dy: number): void {
    // Shifts add up and no method here undoes them; they last until `shape` resets the shared
    // context.
    this.context.translate(dx, dy);
  }

  poly(corners: Point[], x = 0, y = 0, turn = 0): void {
    // Corners turn about their own origin before they move to (x, y). With a quarter turn the
    // corner (0, -1) lands at (1, 0): what pointed up points right.
    const [cos, sin] = polar(turn, 1);
    this.trace(corners.map(([u, v]) => [x + u * cos - v * sin, y + u * sin + v * cos]));
    this.context.fill();
  }

  /**
   * `height` is a radius too, the vertical one, so leaving it out gives a circle.
   */
  disc(x: number, y: number, radius: number, height = radius): void {
    this.context.beginPath();
    this.context.ellipse(x, y, radius, height, 0, 0, TAU);
    this.context.fill();
  }

  /**
   * `width` is the full thickness, half of it on either side of the radius, whereas a `Width`
   * function gives half the thickness.
   */
  ring(x: number, y: number, radius: number, width: number): void {
    this.context.lineWidth = width;
    this.context.beginPath();
    this.context.arc(x, y, radius, 0, TAU);
    this.context.stroke();
  }

  line(points: Point[], width: number, closed = false): void {
    this.context.lineWidth = width;
    this.trace(points);
    if (closed) this.context.closePath();
    this.context.stroke();
  }

  /** A curve through the points, swelling and thinning. */
  stroke(points: Point[], width: Width, steps = 64): void {
    // Samples are spread evenly over the gaps between points, not over length, so a long gap gets
    // no more of them than a short one.
    const spine = Array.from({ length: steps + 1 }, (_, index) => spline(points, index / steps));
    this.band(spine, (index) => width(index / steps));
  }

  /** A stroke that runs round a centre from one angle and radius to another. */
  arcStroke({ from, to, fromRadius, toRadius }: Arc, width: Width, x = 0, y = 0): void {
    // Five pieces for each radian, but at least four. A full turn gives ceil(31.4) = 32 pieces and
    // 192 steps, which keeps long arcs round.
    const pieces = Math.max(4, Math.ceil(Math.abs(to - from) * 5));
    const at = (share: number) =>
      shifted(polar(lerp(from, to, share), lerp(fromRadius, toRadius, share)), x, y);
    this.stroke(
      Array.from({ length: pieces + 1 }, (_, index) => at(index / pieces)),
      width,
      Math.max(64, 6 * pieces),
    );
  }

  /** A flame standing at (x, y): full belly, S-shaped body, hooked tip. */
  tongue(x: number, y: number, height: number, width: number, bend: number, turn = 0): void {
    // `at` counts sideways in bends and upwards in heights: unturned, at(1, 1) is (x + bend, y -
    // height).
    const [cos, sin] = polar(turn, 1);
    const at = (side: number, up: number): Point => [
      x + side * bend * cos + up * height * sin,
      y + side * bend * sin - up * height * cos,
    ];
    // The body sways to one side, then crosses over to the tip. `drop` with 0.52 is widest where
    // along ** 0.52 is 0.5, about 0.26 of the way up.
    this.stroke([at(0, 0), at(-0.35, 0.22), at(-0.45, 0.45), at(0.25, 0.74), at(1, 1)], drop(width, 0.52));
  }

  /** A teardrop with its tail at (x, y). */
  tear(x: number, y: number, angle: number, length: number, width: number): void {
    const spine = [0, 0.5, 1].map((share) => shifted(polar(angle, share * length), x, y));
    // The power 2.1 moves the widest place to about 0.72 of the length, so the tail is long and
    // the head blunt.
    this.stroke(spine, (along) => width * Math.sin(Math.PI * along ** 2.1) ** 0.8);
  }

  /** A closed outline with a radius for each angle. */
  blob(x: number, y: number, radius: (angle: number) => number, corners = 240): void {
    // The last angle stops short of a full turn because filling closes the outline. `radius` must
    // agree at 0 and TAU, or a step shows there.
    const angles = Array.from({ length: corners }, (_, index) => (index / corners) * TAU);
    this.poly(
      angles.map((angle) => polar(angle, radius(angle))),
      x,
      y,
    );
  }

  /** Answers its joints, so that branches can start there. */
  bolt(from: Point, to: Point, width: number, jag: number, seed: number, joints = 7): Point[] {
    const chance = dice(seed);
    const across = Math.atan2(to[1] - from[1], to[0] - from[0]) + Math.PI / 2;
    const spine = Array.from({ length: joints + 1 }, (_, index): Point => {
      if (index === 0 || index === joints) return index === 0 ? from : to;
      // Joints alternate between the two sides, each at 45 to 100 percent of `jag`, so the line
      // always zigzags.
      const aside = (index % 2 ? jag : -jag) * chance.between(0.45, 1);
      // A joint slides by at most a quarter of a gap, so neighbours stay at least half a gap apart
      // and keep their order.
      const share = (index + 0.25 * chance.signed()) / joints;
      return shifted(polar(across, aside), lerp(from[0], to[0], share), lerp(from[1], to[1], share));
    });
    this.band(spine, (index) =>
      index === joints ? 0 : width * (index === 0 ? 0.5 : lerp(1, 0.35, index / joints)),
    );
    return spine;
  }

  private band(spine: Point[], halfWidth: (index: number) => number): void {
    const edge = (side: number) =>
      spine.map(([x, y], index) => {
        // At both ends the missing neighbour is replaced by the point itself, so the heading there
        // comes from a single segment.
        const before = spine[Math.max(0, index - 1)];
        const after = spine[Math.min(spine.length - 1, index + 1)];
        const heading = Math.atan2(after[1] - before[1], after[0] - before[0]);
        return shifted(polar(heading + (side * Math.PI) / 2, halfWidth(index)), x, y);
      });
    // Out along one edge and back along the other makes one outline; a half width of 0 brings both
    // edges together in a point.
    this.poly([...edge(1), ...edge(-1).reverse()]);
  }

  private trace(points: Point[]): void {
    this.context.beginPath();
    for (const [index, [x, y]] of points.entries()) this.context[index === 0 ? 'moveTo' : 'lineTo'](x, y);
  }
}

/** Catmull-Rom. */
function spline(points: Point[], along: number): Point {
  // Needs at least two points, as there must be one segment to lie on.
  const last = points.length - 1;
  // The cap keeps along = 1 in the last segment with share 1. With five points, 0.6 gives 2.4:
  // segment 2, share 0.4.
  const index = Math.min(last - 1, Math.floor(clamp01(along) * last));
  const share = along * last - index;
  const [before, from, to, after] = [Math.max(0, index - 1), index, index + 1, Math.min(last, index + 2)].map(
    (at) => points[at],
  );
  // Share 0 gives exactly `from` and share 1 exactly `to`, so the curve passes through its points.
  const axis = (coordinate: 0 | 1) =>
    from[coordinate] +
    0.5 *
      share *
      (to[coordinate] -
        before[coordinate] +
        share *
          (2 * before[coordinate] -
            5 * from[coordinate] +
            4 * to[coordinate] -
            after[coordinate] +
            share * (3 * from[coordinate] - before[coordinate] - 3 * to[coordinate] + after[coordinate])));
  return [axis(0), axis(1)];
}
