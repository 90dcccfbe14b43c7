// The pencil that attack guides are drawn with. Points are relative to the fighter, angles relative to its aim,
// and reaches are counted in whole simulation steps, so that a guide ends exactly where the shot will.
import { clamp, clamp01, lerp } from '../../../../game/core/numbers';
import { type BasicAim, FIXED_DT, type Point } from '../../../../game/sim';

export type GuidePrim =
  | { k: 'seg'; from: Point; to: Point; width: number; alpha: number; dashed: boolean }
  | { k: 'disc'; at: Point; r: number; fill: number; rim: number }
  | { k: 'tri'; at: Point; angle: number; size: number };

/** A planted seed, seen from the fighter, and the foe it would lash at, seen from the seed. */
export interface SeedLash {
  seed: Point;
  foe?: Point;
}

export interface GuideContext {
  attack: Partial<BasicAim>;
  aim: number;
  /** The stick's deflection, 0 to 1. */
  aimDist: number;
  manual: boolean;
  /** Known only under auto aim. */
  foeDist?: number;
  hero: Point & { r: number };
  arena: { W: number; H: number };
  clock: number;
  lash?: SeedLash;
}

interface Stroke {
  alpha?: number;
  solid?: boolean;
  /** For rays: the distance at which it begins. */
  from?: number;
}

interface Bounce {
  speed: number;
  life: number;
  bounces: number;
  /** The distance from the arena's edge at which it turns. */
  margin: number;
  slowing?: number;
}

export const CENTRE: Point = { x: 0, y: 0 };

const USUAL = { range: 360, speed: 540 } as const;
const LINE_WEIGHT = 1.4;
const NEAREST_LANDING = 0.4;
const PARTS = { arc: 10, curve: 8, stepsPerSegment: 3 } as const;

/** The steps in which a shot of this life moves: it dies on its last one. */
function ticks(life: number): number {
  return Math.max(0, Math.ceil(life / FIXED_DT - 1e-6) - 1);
}

export function travel(life: number, speed: number): number {
  return ticks(life) * speed * FIXED_DT;
}

export function slowingTravel(speed: number, slowing: number, life: number): number {
  const kept = Math.max(0, 1 - slowing * FIXED_DT);
  return kept >= 1 ? travel(life, speed) : (speed * FIXED_DT * kept * (1 - kept ** ticks(life))) / (1 - kept);
}

export function times(count: number): number[] {
  return Array.from({ length: count }, (_, index) => index);
}

/** From -`each` to `each`. */
export function bothSides(each: number): number[] {
  return times(2 * each + 1).map((index) => index - each);
}

export class GuideSketch {
  readonly prims: GuidePrim[] = [];
  readonly range: number;
  readonly speed: number;
  /** Where shots leave the fighter, and where lines begin. */
  readonly muzzle: number;
  readonly start: number;
  /** Set by an attack that the player places: where it lands at no and at full deflection. */
  span: { nearest: number; farthest: number } | undefined;

  constructor(readonly context: GuideContext) {
    this.range = context.attack.range || USUAL.range;
    this.speed = context.attack.projSpeed || USUAL.speed;
    this.muzzle = context.hero.r + 6;
    this.start = context.hero.r + 4;
  }

  /** How far a shot gets that lives for a share of the range and `extraLife` more, at a factor of the usual speed. */
  reach(rangeShare = 1, extraLife = 0, speedFactor = 1): number {
    return this.flight(this.range * rangeShare, this.speed * speedFactor, extraLife);
  }

  flight(distance: number, speed: number, extraLife = 0): number {
    return this.muzzle + travel(distance / speed + extraLife, speed);
  }

  /** Between two distances by the stick's deflection; the farther one under auto aim. */
  byStick(nearest: number, farthest: number): number {
    this.span = { nearest, farthest };
    return lerp(nearest, farthest, this.context.manual ? clamp01(this.context.aimDist) : 1);
  }

  /** Like `byStick`, but auto aim lands on the nearest foe. */
  landing(farthest: number, nearest = NEAREST_LANDING * farthest): number {
    const { manual, foeDist } = this.context;
    return manual || foeDist === undefined
      ? this.byStick(nearest, farthest)
      : clamp(foeDist, nearest, farthest);
  }

  /** A lob leaves at the muzzle, and only its flight is shortened. */
  lobLanding(flight: number): number {
    return this.landing(this.muzzle + flight, this.muzzle + NEAREST_LANDING * flight);
  }

  at(distance: number, turn = 0, origin = CENTRE): Point {
    const angle = this.context.aim + turn;
    return { x: origin.x + Math.cos(angle) * distance, y: origin.y + Math.sin(angle) * distance };
  }

  local(ahead: number, aside: number): Point {
    return this.at(aside, Math.PI / 2, this.at(ahead));
  }

  line(from: Point, to: Point, width: number, { alpha = 1, solid = false }: Stroke = {}): void {
    this.prims.push({ k: 'seg', from, to, width: width * LINE_WEIGHT, alpha, dashed: !solid });
  }

  path(points: readonly Point[], width: number, stroke?: Stroke): void {
    for (let index = 1; index < points.length; index++)
      this.line(points[index - 1], points[index], width, stroke);
  }

  /** Answers with its end. */
  ray(to: number, width: number, turn = 0, stroke: Stroke = {}): Point {
    const end = this.at(to, turn);
    this.line(this.at(stroke.from ?? this.start, turn), end, width, stroke);
    return end;
  }

  /** A middle ray and `each` more on both sides, `step` apart. */
  fan(
    each: number,
    step: number,
    to: number,
    middleWidth: number,
    sideWidth = middleWidth,
    stroke?: Stroke,
  ): Point[] {
    return bothSides(each).map((side) =>
      this.ray(to, side === 0 ? middleWidth : sideWidth, side * step, stroke),
    );
  }

  pair(turn: number, to: number, width: number): void {
    for (const side of [-1, 1]) this.ray(to, width, side * turn);
  }

  /** Faint lines from a point, for what a shot breaks into. */
  splinters(origin: Point, turns: readonly number[], to: number, width: number, from = 0): void {
    for (const turn of turns)
      this.line(this.at(from, turn, origin), this.at(to, turn, origin), width, { alpha: 0.67 });
  }

  disc(at: Point, r: number, fill: number, rim = 1): void {
    this.prims.push({ k: 'disc', at, r, fill, rim });
  }

  arrowhead(at: Point, size: number, turn = 0): void {
    this.prims.push({ k: 'tri', at, angle: this.context.aim + turn, size });
  }

  arc(radius: number, halfAngle: number, width: number, centre = CENTRE): void {
    const turns = times(PARTS.arc + 1).map((part) => lerp(-halfAngle, halfAngle, part / PARTS.arc));
    this.path(
      turns.map((turn) => this.at(radius, turn, centre)),
      width,
    );
  }

  /** Leaves the fighter in one direction and arrives at `end` in another. */
  curve(leaving: number, end: Point, arriving: number, width: number): void {
    const first = this.at(this.start, leaving);
    const handle = Math.hypot(end.x - first.x, end.y - first.y) / 3;
    const controls = [first, this.at(handle, leaving, first), this.at(-handle, arriving, end), end];
    this.path(
      times(PARTS.curve + 1).map((part) => bezier(controls, part / PARTS.curve)),
      width,
    );
  }

  /** Follows a shot that rebounds from the arena's edges, and answers with where it ends. */
  bounceTrace(turn: number, width: number, { speed, life, bounces, margin, slowing = 0 }: Bounce): Point {
    const { hero, arena } = this.context;
    const point = this.at(this.muzzle, turn);
    const velocity = this.at(speed, turn);
    const corners = [{ ...point }];
    let left = bounces;
    for (let tick = ticks(life); tick > 0 && left >= 0; tick--) {
      for (const [axis, size] of [
        ['x', arena.W],
        ['y', arena.H],
      ] as const) {
        velocity[axis] *= Math.max(0, 1 - slowing * FIXED_DT);
        point[axis] += velocity[axis] * FIXED_DT;
        const inside = clamp(point[axis], margin - hero[axis], size - margin - hero[axis]);
        if (inside === point[axis]) continue;
        velocity[axis] = Math.abs(velocity[axis]) * Math.sign(inside - point[axis]);
        point[axis] = inside;
        corners.push({ ...point });
        left--;
      }
    }
    this.path([...corners, point], width);
    return point;
  }

  /** Follows a shot that turns by `turnBy` in its first `turnTime` seconds. */
  turningTrace(
    turn: number,
    width: number,
    speed: number,
    life: number,
    turnBy: number,
    turnTime: number,
  ): void {
    const steps = ticks(life);
    let point = this.at(this.muzzle, turn);
    const corners = [point];
    for (let step = 1; step <= steps; step++) {
      point = this.at(speed * FIXED_DT, turn + turnBy * Math.min(1, (step * FIXED_DT) / turnTime), point);
      if (step % PARTS.stepsPerSegment === 0 || step === steps) corners.push(point);
    }
    this.path(corners, width);
  }
}

function bezier(controls: readonly Point[], share: number): Point {
  if (controls.length === 1) return controls[0];
  const between = controls.slice(1).map((next, index) => ({
    x: lerp(controls[index].x, next.x, share),
    y: lerp(controls[index].y, next.y, share),
  }));
  return bezier(between, share);
}
