// Plain shapes for whatever has no picture, or not yet.
import { TAU } from '../../../../game/core/numbers';
import type { Decoration, Obstacle, PickupKind } from '../../../../game/meta/world/field';
import { fillDisc, type Pen, withStops } from '../../../../stage/fx2d/canvas';
import { fillLabel, fillPolygon, hudFont, strokeWith, traceLine } from '../../../../stage/fx2d/strokes';

/**
 * Paints simple vector shapes for clutter, obstacles and pickups, choosing by kind and falling
 * back to a plain grey disc or rock for kinds of ground it has no branch for. Decorations and
 * obstacles scale with their radius, while pickups have fixed sizes in canvas units. Variety comes
 * from a decoration's seed and not from chance, so its shape stays the same from frame to frame.
 * The pen's opacity is left to the caller; fill, stroke and font settings are changed and not put
 * back.
 */
const LEAF_GREENS = ['#3a7a28', '#8aaa30', '#5a9a38'];
/** How far aside, how tall and how wide. */
const SHARDS = [
  [-0.5, 1, 0.7],
  [0.5, 1.2, 0.8],
  [0, 1.5, 1],
];
/**
 * Covers the pickup kinds that pickupStandIn does not draw itself; a further kind needs an entry
 * here or a branch there.
 */
const TOKENS = {
  coin: { face: '#fbbf24', letter: 'C', ink: '#92400e' },
  dna: { face: '#166534', letter: 'D', ink: '#fff' },
};
/** Colour, left, top, width and height, around the chest's middle. */
const CHEST_BOARDS = [
  ['#3a2412', -16, -19, 32, 34],
  ['#9a6a36', -14, -17, 28, 8],
  ['#7a4a22', -14, -5, 28, 18],
  ['#ffce4d', -3, -17, 6, 30],
  ['#ffe08a', -5, -4, 10, 10],
] as const;

/** Takes after the place's first kind of obstacle. */
export function decorationStandIn(pen: Pen, kind: string, { x, y, r, seed }: Decoration): void {
  // Picks between two shades for crystal and lava. The seed should be a whole number from 0 up, as
  // it also serves as an index into the greens.
  const isEven = seed % 2 === 0;
  if (kind === 'tree') {
    traceOval(pen, x, y, 0.935 * r, 0.3575 * r, 0.42 * seed);
    pen.fillStyle = LEAF_GREENS[seed % 3];
    pen.fill();
  } else if (kind === 'water') {
    traceOval(pen, x, y, 0.45 * r, 0.28 * r, 0.3 * seed);
    strokeWith(pen, 'rgba(140,210,255,0.55)', 1.2);
  } else if (kind === 'crystal') {
    // With r 20 this is 10.4: the diamond rises 10.4 above its spot and reaches 5.72 below it, so
    // it seems to stand upright.
    const tall = 0.52 * r;
    fillPolygon(
      pen,
      isEven ? '#6a28a0' : '#9050c0',
      x,
      y - tall,
      x + 0.38 * tall,
      y + 0.2 * tall,
      x,
      y + 0.55 * tall,
      x - 0.38 * tall,
      y + 0.2 * tall,
    );
  } else if (kind === 'lava') fillDisc(pen, isEven ? '#1e0c04' : '#2e1408', x, y, 0.38 * r);
  else fillDisc(pen, 'rgba(160,170,190,0.22)', x, y, 0.38 * r);
}

export function obstacleStandIn(pen: Pen, { kind, x, y, r }: Obstacle): void {
  if (kind === 'tree') {
    fillDisc(pen, '#2f7d36', x, y + 0.2 * r, r);
    fillDisc(pen, '#3a9442', x - 0.3 * r, y - 0.3 * r, 0.62 * r);
    fillDisc(pen, '#46a851', x + 0.35 * r, y - 0.1 * r, 0.5 * r);
  } else if (kind === 'water') {
    fillDisc(pen, 'rgba(55,170,235,.8)', x, y, r);
    // Outlines the disc just filled, whose path is still on the pen.
    strokeWith(pen, 'rgba(255,255,255,.35)', 3);
  } else if (kind === 'lava') {
    fillDisc(pen, '#d8451f', x, y, r);
    fillDisc(pen, '#ffb020', x, y, 0.55 * r);
  } else if (kind === 'crystal') {
    // The tallest shard comes last and overlaps its neighbours. With r 50 its foot is 25 below the
    // middle and its height 75, so the tip ends 50 above, just at the radius.
    for (const [aside, tall, wide] of SHARDS)
      drawShard(pen, x + 0.6 * r * aside, y + 0.5 * r, 0.28 * r * wide, r * tall);
  } else {
    // The bright spot sits up and to the left, as if lit from there. It stays wholly inside the
    // outer circle (0.42 + 0.2 of r), which keeps the shading smooth across the disc.
    const light = pen.createRadialGradient(x - 0.3 * r, y - 0.3 * r, 0.2 * r, x, y, r);
    fillDisc(
      pen,
      withStops(light, [
        [0, '#4a5470'],
        [1, '#272f47'],
      ]),
      x,
      y,
      r,
    );
    strokeWith(pen, '#1a2032', 3);
  }
}

export function pickupStandIn(pen: Pen, kind: PickupKind, x: number, y: number): void {
  if (kind === 'gem') {
    drawShard(pen, x, y + 16, 13, 32);
    // One unbroken line that returns through the middle, joining the corners of the shard above:
    // 13 to the sides, 16 up and down.
    traceLine(pen, x - 13, y, x + 13, y, x, y, x, y - 16, x, y + 16);
    strokeWith(pen, 'rgba(255,255,255,.45)', 1);
  } else if (kind === 'chest') {
    // Order matters, as later boards cover earlier ones. The first is 2 larger on each side than
    // the body and stays visible as a dark edge.
    for (const [colour, left, top, width, height] of CHEST_BOARDS) {
      pen.fillStyle = colour;
      pen.fillRect(x + left, y + top, width, height);
    }
  } else {
    const { face, letter, ink } = TOKENS[kind];
    fillDisc(pen, face, x, y, 14);
    pen.font = hudFont(11);
    fillLabel(pen, ink, letter, x, y);
  }
}

/**
 * Grows upwards from its foot, is widest at half its height, and lightens towards the tip.
 */
function drawShard(pen: Pen, x: number, foot: number, halfWidth: number, height: number): void {
  const paint = withStops(pen.createLinearGradient(x, foot, x, foot - height), [
    [0, '#7c3aed'],
    [1, '#d8b4fe'],
  ]);
  fillPolygon(
    pen,
    paint,
    x,
    foot,
    x - halfWidth,
    foot - height / 2,
    x,
    foot - height,
    x + halfWidth,
    foot - height / 2,
  );
  strokeWith(pen, '#4c1d95', 2);
}

/**
 * Only lays the path; the caller fills or strokes it.
 */
function traceOval(pen: Pen, x: number, y: number, long: number, short: number, turn: number): void {
  pen.beginPath();
  pen.ellipse(x, y, long, short, turn, 0, TAU);
}
