// The stones of the roads: cobbles in the middle, kerbs along the sides, and a small plaza at each end.
import type { Random } from '../../../../../game/core/chance';
import { TAU } from '../../../../../game/core/numbers';
import type { Road, RoadPoint } from '../../../../../game/meta/sanctuary/roads';
import type { Point } from '../../../../../game/meta/sanctuary/shapes';
import type { Pen } from '../../../../../stage/fx2d/canvas';
import { strokeWith } from '../../../../../stage/fx2d/strokes';

/**
 * Scatters small oval stones along a road and over the round places at its ends. The painters
 * choose place, size, turn and colour for one stone at a time and hand it to drawStone, which
 * paints it at once in layers. Cobbles and kerbs walk a thinned list of the road's points and step
 * sideways from them. Their random numbers come from the caller's stream, so the order of the
 * draws is part of the look: one draw more or less changes what comes after it.
 */
interface Stone extends Point {
  long: number;
  short: number;
  turn: number;
  colour: string;
  isLit: boolean;
}

const STONES = ['#a98f68', '#9a8160', '#b79c72', '#8a7352', '#a08a6c', '#7f6a4c'];
const KERBS = ['#8d8576', '#9c9484'];
const FULL_TURN = 6.28;
const HALF_TURN = 3.14;
/** The ground is seen at a slant. */
const FLATTENED = 0.62;

export function drawPlaza(pen: Pen, { x, y }: Point, radius: number, chance: Random): void {
  pen.fillStyle = 'rgba(120,92,52,0.55)';
  pen.beginPath();
  pen.ellipse(x, y, radius, FLATTENED * radius, 0, 0, TAU);
  pen.fill();
  for (let count = Math.round(1.1 * radius); count > 0; count--) {
    const angle = chance() * FULL_TURN;
    // The square root spreads the stones evenly over the area instead of crowding them in the
    // middle. A draw of 0.25 gives half the full reach, so a quarter of the stones lie in the
    // inner half.
    const reach = Math.sqrt(chance()) * 0.92 * radius;
    drawStone(pen, {
      x: x + Math.cos(angle) * reach,
      y: y + Math.sin(angle) * reach * FLATTENED,
      long: 1.7 + 1.5 * chance(),
      short: 1.2 + chance(),
      turn: chance() * HALF_TURN,
      colour: STONES[Math.floor(chance() * STONES.length)],
      isLit: chance() < 0.6,
    });
  }
}

/** Dense near the ends, thin in the middle. */
export function drawCobbles(pen: Pen, { points, length, chance }: Road): void {
  for (const point of everyFew(points, length, 5.2)) {
    // One at either end, zero from a fifth of the way in. At t 0.1 it is 0.5, which lays a stone
    // with a chance of 0.52; in the middle stretch 0.22 remains.
    const nearness = Math.max(0, 1 - Math.min(point.t, 1 - point.t) / 0.2);
    for (const lane of [-1, 0, 1]) {
      if (chance() > 0.22 + 0.6 * nearness) continue;
      const aside = (0.3 * lane + 0.16 * (chance() - 0.5)) * point.width + 1.2 * (chance() - 0.5);
      drawStone(pen, {
        ...beside(point, aside),
        long: 1.9 + 1.7 * chance(),
        short: 1.3 + 1.1 * chance(),
        turn: point.angle + 0.9 * (chance() - 0.5),
        colour: STONES[Math.floor(chance() * STONES.length)],
        isLit: chance() < 0.65,
      });
    }
  }
}

export function drawKerb(pen: Pen, { points, length, chance }: Road): void {
  for (const point of everyFew(points, length, 7)) {
    for (const [index, side] of [-1, 1].entries()) {
      if (chance() < 0.28) continue;
      drawStone(pen, {
        ...beside(point, side * (point.width / 2 + 0.6 + 0.5 * point.edges[index])),
        long: 2.4 + 1.8 * chance(),
        short: 1.7 + 1.1 * chance(),
        turn: point.angle + 0.6 * (chance() - 0.5),
        colour: KERBS[chance() < 0.5 ? 0 : 1],
        isLit: true,
      });
    }
  }
}

/**
 * Thins the points to roughly the wanted distance, leaving out the first and the last. With 51
 * points over a length of 100 they are 2 apart, so 5.2 gives a step of 3 and keeps 1, 4, 7 and so
 * on. Fewer than three points give an empty list.
 */
function everyFew(points: readonly RoadPoint[], length: number, apart: number): RoadPoint[] {
  const last = points.length - 1;
  const step = Math.max(1, Math.round(apart / (length / last)));
  return points.filter((_, index) => index >= 1 && index < last && (index - 1) % step === 0);
}

/** A place beside the middle of the road. */
export function beside({ x, y, across }: RoadPoint, aside: number): Point {
  // The angle in across points sideways, so a negative aside lands on the other side of the road.
  return { x: x + Math.cos(across) * aside, y: y + Math.sin(across) * aside };
}

function drawStone(pen: Pen, { x, y, long, short, turn, colour, isLit }: Stone): void {
  const oval = (middleX: number, middleY: number, radiusX: number, radiusY: number) => {
    pen.beginPath();
    pen.ellipse(middleX, middleY, radiusX, radiusY, turn, 0, TAU);
  };
  oval(x + 0.5, y + 0.9, 1.05 * long, 1.05 * short);
  pen.fillStyle = 'rgba(30,20,6,0.38)';
  pen.fill();
  oval(x, y, long, short);
  pen.fillStyle = colour;
  pen.fill();
  // Strokes the oval that was just filled, so it must come before the highlight begins a new path.
  strokeWith(pen, 'rgba(40,26,8,0.42)', 0.6);
  if (!isLit) return;
  oval(x - 0.18 * long, y - 0.3 * short, 0.55 * long, 0.32 * short);
  pen.fillStyle = 'rgba(236,214,164,0.32)';
  pen.fill();
}
