// Cracks that lightning has left in the ground, still glowing, with shards of crystal where it struck. Such shards grow
// elsewhere, too.
import { mixColours, withOpacity } from '../../../game/core/colour';
import { lerp, TAU, times } from '../../../game/core/numbers';
import type { Spot } from '../../../game/meta/world/field';
import { fillOval, type Pen } from '../../fx2d/canvas';
import { fillPolygon, strokeWith } from '../../fx2d/strokes';
import type { MarkedLand } from './explore-cliff';
import { paintGlow } from './explore-soft';

/** World units: so much land has one strike, and so far it keeps from what lies or stands there. */
const STRIKES = { area: 130_000, gap: 50, fromStart: 230 };
const ARMS = { fewest: 3, more: 2, steps: 11, step: 19, bend: 0.9, forks: 0.15 };
const DARK = '#14103a';
const GLOWS = [
  { width: 54, opacity: 0.1 },
  { width: 30, opacity: 0.16 },
  { width: 18, opacity: 0.22 },
] as const;
/** The dark crack itself, and the light in its depth. */
const CRACKS = [
  { width: 13, shade: DARK, share: 0.6 },
  { width: 8, shade: '#ffffff', share: 0.08 },
  { width: 3.4, shade: '#ffffff', share: 0.78 },
] as const;
/** Its lower lip catches the sun. */
const DRY = {
  steps: 7,
  opacity: 0.6,
  strokes: [
    { paint: 'rgba(255,226,176,.4)', width: 4, down: 2 },
    { paint: undefined, width: 4.5, down: 0 },
  ],
};
const TIP_SHARE = 0.2;
const SHARDS = { count: 6, near: 10, far: 36, shortest: 20, longest: 42, lean: 0.3, wide: 0.25 };
/** Lit from the upper left, as the tall crystals are: from the colour itself to white, or below 0 to the dark. */
const SHARD_FACES = { sunny: 0.3, shady: -0.3, point: { sunny: 0.72, shady: 0.12 } };
/** A line of its own colour rounds its corners, and a shade lets it stand on the ground. */
const SHARD_EDGE = { round: 2.4, shade: 'rgba(24,10,60,.3)' };
/** What they light of the ground around them. */
const SHARD_LIGHT = { strongest: 0.7, across: 92, down: 74 };

type Line = Spot[];

interface CrackStroke {
  paint: string;
  width: number;
  down: number;
}

/** Where lightning has struck: clear of the walker, who arrives in the middle. */
export function strikesOn({ W, H, obstacles, chests }: MarkedLand, chance: () => number): Spot[] {
  const start = { x: W / 2, y: H / 2, r: STRIKES.fromStart };
  const taken = [
    start,
    ...obstacles.map(({ x, y, r }) => ({ x, y, r: r + STRIKES.gap })),
    ...chests.map(({ x, y }) => ({ x, y, r: STRIKES.gap })),
  ];
  return times(Math.round((W * H) / STRIKES.area), () => ({
    x: W * lerp(0.06, 0.94, chance()),
    y: H * lerp(0.06, 0.94, chance()),
  })).filter((strike) => taken.every(({ x, y, r }) => Math.hypot(x - strike.x, y - strike.y) > r));
}

export function paintStrike(pen: Pen, strike: Spot, colour: string, chance: () => number): void {
  strokeGlowing(pen, crackFrom(strike, chance), colour);
  growShards(pen, strike, colour, chance);
}

/** Small crystals that have grown by themselves, in the light that they throw. */
export function paintShards(pen: Pen, spot: Spot, colour: string, chance: () => number): void {
  const { strongest, across, down } = SHARD_LIGHT;
  paintGlow(pen, { colour, strongest }, spot, across, down);
  growShards(pen, spot, colour, chance);
}

/** Where the ground has only dried: a few short arms without light. */
export function paintDryCrack(pen: Pen, spot: Spot, ink: string, chance: () => number): void {
  const strokes = DRY.strokes.map(({ paint, ...stroke }) => ({
    ...stroke,
    paint: paint ?? withOpacity(ink, DRY.opacity),
  }));
  strokeCrack(pen, armFrom(spot, TAU * chance(), DRY.steps, chance), strokes);
}

/** It tapers towards both ends. */
export function paintFissure(
  pen: Pen,
  spot: Spot,
  strokes: readonly CrackStroke[],
  chance: () => number,
): void {
  const angle = TAU * chance();
  const arms = [angle, angle + TAU / 2].flatMap((way) => armFrom(spot, way, DRY.steps, chance));
  strokeCrack(pen, arms, strokes);
}

function strokeCrack(pen: Pen, lines: readonly Line[], strokes: readonly CrackStroke[]): void {
  pen.lineJoin = 'round';
  pen.lineCap = 'round';
  for (const { paint, width, down } of strokes) {
    for (const line of lines)
      strokeTapering(
        pen,
        line.map(({ x, y }) => ({ x, y: y + down })),
        paint,
        width,
      );
  }
}

function crackFrom(strike: Spot, chance: () => number): Line[] {
  const count = ARMS.fewest + Math.round(ARMS.more * chance());
  const first = TAU * chance();
  const angles = Array.from({ length: count }, (_, arm) => first + (TAU * (arm + 0.5 * chance())) / count);
  return angles.flatMap((angle) => armFrom(strike, angle, ARMS.steps, chance));
}

/** The arm first, then its forks. */
function armFrom(start: Spot, angle: number, steps: number, chance: () => number): Line[] {
  const arm = [start];
  const forks: Line[] = [];
  let { x, y } = start;
  for (let left = steps; left > 0; left--) {
    const heading = angle + ARMS.bend * lerp(-1, 1, chance());
    const length = ARMS.step * lerp(0.6, 1.3, chance());
    x += Math.cos(heading) * length;
    y += Math.sin(heading) * length;
    arm.push({ x, y });
    if (left > 2 && chance() < ARMS.forks)
      forks.push(...armFrom({ x, y }, angle + (chance() < 0.5 ? -1 : 1), Math.floor(left / 2), chance));
  }
  return [arm, ...forks];
}

function strokeGlowing(pen: Pen, lines: readonly Line[], colour: string): void {
  pen.lineJoin = 'round';
  pen.lineCap = 'round';
  for (const { width, opacity } of GLOWS) {
    // In one path, or the glow would add up where arms meet.
    pen.beginPath();
    for (const [start, ...rest] of lines) {
      pen.moveTo(start.x, start.y);
      for (const { x, y } of rest) pen.lineTo(x, y);
    }
    strokeWith(pen, withOpacity(colour, opacity), width);
  }
  for (const { width, shade, share } of CRACKS) {
    const paint = mixColours(colour, shade, share);
    for (const line of lines) strokeTapering(pen, line, paint, width);
  }
}

function strokeTapering(pen: Pen, line: Line, paint: string, width: number): void {
  for (let index = 1; index < line.length; index++) {
    const [from, to] = [line[index - 1], line[index]];
    pen.beginPath();
    pen.moveTo(from.x, from.y);
    pen.lineTo(to.x, to.y);
    strokeWith(pen, paint, width * lerp(TIP_SHARE, 1, (line.length - index) / ARMS.steps));
  }
}

function growShards(pen: Pen, strike: Spot, colour: string, chance: () => number): void {
  const feet = Array.from({ length: SHARDS.count }, () => {
    const [angle, away] = [TAU * chance(), lerp(SHARDS.near, SHARDS.far, chance())];
    return { x: strike.x + Math.cos(angle) * away, y: strike.y + Math.sin(angle) * away * 0.7 };
  });
  for (const foot of feet.sort((one, other) => one.y - other.y)) {
    const height = lerp(SHARDS.shortest, SHARDS.longest, chance());
    drawShard(pen, foot, height, (foot.x - strike.x) * SHARDS.lean, colour);
  }
}

/** A column with a point, seen on its ridge. */
function drawShard(pen: Pen, { x, y }: Spot, height: number, lean: number, colour: string): void {
  const half = SHARDS.wide * height;
  const at = (across: number, up: number) => [x + across * half + up * lean, y - up * height] as const;
  const [foot, ridge, tip] = [at(-0.1, -0.08), at(-0.15, 0.6), at(0, 1)];
  const [left, right] = [-1, 1].map((side) => ({ foot: at(0.75 * side, 0), shoulder: at(side, 0.7) }));
  const { sunny, shady, point } = SHARD_FACES;
  const { round, shade } = SHARD_EDGE;
  fillOval(pen, shade, x + 0.5 * half, y + 0.1 * half, 1.7 * half, 0.7 * half);
  pen.lineJoin = 'round';
  for (const [light, ...corners] of [
    [shady, foot, ridge, right.shoulder, right.foot],
    [sunny, foot, ridge, left.shoulder, left.foot],
    [point.shady, ridge, tip, right.shoulder],
    [point.sunny, ridge, tip, left.shoulder],
  ] as const) {
    const paint = mixColours(colour, light < 0 ? DARK : '#ffffff', Math.abs(light));
    fillPolygon(pen, paint, ...corners.flat());
    strokeWith(pen, paint, round);
  }
}
