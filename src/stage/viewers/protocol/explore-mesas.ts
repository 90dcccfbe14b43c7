// Flat-topped land in steps that anyone may walk up and down: each in more light than the one
// below, over a wall of layered rock.
import { withOpacity } from '../../../game/core/colour';
import { lerp, TAU, times } from '../../../game/core/numbers';
import { distance, type Round, type Spot } from '../../../game/meta/world/field';
import type { Pen } from '../../fx2d/canvas';
import { strokeWith, traceLine } from '../../fx2d/strokes';
import { paintShards, paintStrike, strikesOn } from './explore-charge';
import type { MarkedLand } from './explore-cliff';
import { strewLitter } from './explore-litter';
import { isInside, ledAround, traceOutline } from './explore-outline';
import { paintGlow } from './explore-soft';
import { layStairs } from './explore-stairs';

type Look = (typeof LOOKS)[keyof typeof LOOKS];

/** In shares of the field. The walker arrives on top of the first. */
const MESAS = [
  { x: 0.5, y: 0.5, reach: 0.33 },
  { x: 0.1, y: 0.16, reach: 0.22 },
  { x: 0.92, y: 0.2, reach: 0.21 },
  { x: 0.9, y: 0.88, reach: 0.22 },
  { x: 0.12, y: 0.86, reach: 0.22 },
];
/** The light on the land below and on each step, and the rock of its wall: both from the foot up. */
const LOOKS = {
  storm: {
    below: 'rgba(22,18,92,.6)',
    steps: ['rgba(92,44,140,.42)', 'rgba(226,104,128,.34)', 'rgba(255,164,84,.58)'],
    pool: { colour: '#ffec9c', strongest: 0.72 },
    rock: ['#4e2a63', '#8e4460', '#cc7450', '#f0ac68'],
    ink: '#28123e',
    charge: { colour: '#9d7bff', paint: paintStrike },
    litter: { pebble: '#b07f8e', tuft: '#b98a3a', ink: '#6a2f3e' },
  },
  granite: {
    below: 'rgba(72,62,164,.28)',
    steps: ['rgba(120,100,176,.15)', 'rgba(255,204,140,.18)', 'rgba(255,226,156,.26)'],
    pool: { colour: '#ffe694', strongest: 0.5 },
    rock: ['#5b5280', '#857a98', '#b8a894', '#e6d4ac'],
    ink: '#33284e',
    charge: { colour: '#cc7cff', paint: paintShards },
    litter: undefined,
  },
};
/** In shares of the reach. */
const STEPS = [1, 0.7, 0.43];
/** Where the sun falls on the top step, in shares of its reach. */
const POOL = { aside: -0.16, down: -0.2, across: 0.95, deep: 0.8 };
/** Bays and spurs by how many go round, and how far they reach; then the broken edge itself. */
const OUTLINE = {
  corners: 46,
  flat: 0.92,
  bays: [
    [2, 0.05],
    [3, 0.06],
    [7, 0.045],
  ],
  broken: 0.045,
};
const WALL = { height: 32, inked: 3.5 };
/** How far a pebble reaches from its middle, and a wall below its edge. */
const OVER_WALL = { aside: 14, above: WALL.height + 12, below: 8 };
/** Where the layers of its rock end, in shares of its height. */
const LAYERS = [1, 0.74, 0.5, 0.22];
const CRACKS = { every: 2, apart: 36, opacity: 0.5, width: 2.2 };
/** Away from the sun, in heights of the wall. */
const CAST = [
  { aside: 0.5, down: 1.75 },
  { aside: 0.3, down: 1.4 },
];
const SHADE = 'rgba(16,8,50,.26)';
/** Its lip over the wall, and the edge at its back, beyond which the land falls away unseen. */
const RIM = {
  colour: '#ffe2b0',
  lip: { opacity: 0.62, width: 2.4 },
  back: { opacity: 0.5, width: 3.4 },
};
/** Light along the edge of a step, and dusk behind it: soft, in layers. */
const BRIM = { widths: [34, 28, 22, 16, 10, 5], light: 'rgba(255,232,190,.035)', dusk: 'rgba(16,8,50,.085)' };
/** Land around a strike that must lie on one level. */
const LEVEL_GROUND = 44;
/**
 * A chest lies on one level, too. Its model stands a little south of its spot. Where several steps bow around it, each goes
 * a little farther.
 */
const CHEST = { south: 14, clear: 88, farther: 8 };

export function mesasOf(
  name: keyof typeof LOOKS,
): (pen: Pen, land: MarkedLand, chance: () => number) => void {
  return (pen, land, chance) => paintMesas(pen, land, LOOKS[name], chance);
}

/** It draws the same chances as the painter does, and must be given the same. */
export function wallsOfMesas(land: MarkedLand, chance: () => number): (spot: Spot) => boolean {
  const edges = stepsOn(land, chance).map(({ edge }) => edge);
  const { aside, above, below } = OVER_WALL;
  return ({ x, y }) =>
    edges.some((edge) => {
      const isOn = isInside(edge, { x: x - aside, y: y - above });
      return [
        { x: x + aside, y: y - above },
        { x: x - aside, y: y + below },
        { x: x + aside, y: y + below },
      ].some((corner) => isInside(edge, corner) !== isOn);
    });
}

function paintMesas(pen: Pen, land: MarkedLand, look: Look, chance: () => number): void {
  const { W, H } = land;
  const steps = stepsOn(land, chance);
  const strikes = strikesOn(land, chance).map((strike) => ({ strike, level: levelOf(steps, strike) }));
  pen.save();
  pen.beginPath();
  pen.rect(0, 0, W, H);
  pen.clip();
  pen.lineJoin = 'round';
  pen.lineCap = 'round';
  pen.fillStyle = look.below;
  pen.fillRect(0, 0, W, H);
  for (const [level, { edge, step, round }] of steps.entries()) {
    raiseStep(pen, edge, look, look.steps[step]);
    layStairs(pen, edge, { stone: look.rock[LAYERS.length - 1], ink: look.ink, drop: WALL.height }, land);
    const isTop = level % STEPS.length === STEPS.length - 1;
    paintOnTop(pen, edge, () => {
      if (isTop) lightTop(pen, round, look);
      if (look.litter && isTop) strewLitter(pen, edge, look.litter, chance);
      for (const { strike } of strikes.filter((struck) => struck.level === level))
        look.charge.paint(pen, strike, look.charge.colour, chance);
    });
  }
  pen.restore();
}

/** From the foot of each mesa up. */
function stepsOn(land: MarkedLand, chance: () => number) {
  const { W, H } = land;
  return MESAS.flatMap(({ x, y, reach }) => {
    const phase = TAU * chance();
    const middle = { x: x * W, y: y * H };
    return STEPS.map((share, step) => {
      const far = reach * share * W;
      const edge = clearOfChests(edgeOf(middle, far, phase + share, chance), middle, step, land);
      return { edge, step, round: { ...middle, r: far } };
    });
  });
}

/** The last step that carries the spot and the land around it; none on a slope or on the land below. */
function levelOf(steps: readonly { edge: readonly Spot[] }[], { x, y }: Spot): number | undefined {
  const [level, ...around] = [
    [0, 0],
    [-1, 0],
    [1, 0],
    [0, -1],
    [0, 1],
  ].map(([aside, down]) => {
    const spot = { x: x + aside * LEVEL_GROUND, y: y + down * LEVEL_GROUND };
    return steps.findLastIndex(({ edge }) => isInside(edge, spot));
  });
  return around.every((other) => other === level) ? level : undefined;
}

function edgeOf({ x, y }: Spot, reach: number, phase: number, chance: () => number): Spot[] {
  const { corners, flat, bays, broken } = OUTLINE;
  return times(corners, (corner) => {
    const angle = (TAU * (corner + 0.6 * chance())) / corners;
    const swing = bays.reduce((sum, [count, depth]) => sum + depth * Math.sin(count * (angle + phase)), 1);
    const away = reach * (swing + broken * lerp(-1, 1, chance()));
    return { x: x + Math.cos(angle) * away, y: y + Math.sin(angle) * flat * away };
  });
}

/** Below a step, its wall comes nearer than its edge. */
function clearOfChests(
  edge: readonly Spot[],
  middle: Spot,
  step: number,
  { chests }: MarkedLand,
): readonly Spot[] {
  return chests.reduce((bent: readonly Spot[], chest) => {
    const spot = { x: chest.x, y: chest.y + CHEST.south };
    const beyond = isInside(bent, spot)
      ? CHEST.farther * (STEPS.length - 1 - step)
      : CHEST.farther * step + WALL.height;
    return ledAround(bent, middle, { ...spot, r: CHEST.clear + beyond });
  }, edge);
}

function raiseStep(pen: Pen, edge: readonly Spot[], { rock, ink }: Look, light: string): void {
  const fill = (paint: string, aside = 0, down = 0) => {
    pen.fillStyle = paint;
    pen.beginPath();
    traceOutline(pen, edge, aside, down);
    pen.fill();
  };
  // Its wall and its shadow show where the step doesn't cover them.
  for (const { aside, down } of CAST) fill(SHADE, aside * WALL.height, down * WALL.height);
  pen.beginPath();
  traceOutline(pen, edge);
  for (const width of BRIM.widths) strokeWith(pen, BRIM.dusk, width);
  fill(ink, 0, WALL.height + WALL.inked);
  for (const [layer, below] of LAYERS.entries()) fill(rock[layer], 0, below * WALL.height);
  let last = edge[0];
  for (const corner of edge.filter((_, index) => index % CRACKS.every === 0)) {
    // A bow has more corners than rock has cracks.
    if (corner !== last && distance(last, corner) < CRACKS.apart) continue;
    last = corner;
    traceLine(pen, corner.x, corner.y, corner.x, corner.y + WALL.height);
    strokeWith(pen, withOpacity(ink, CRACKS.opacity), CRACKS.width);
  }
  pen.globalCompositeOperation = 'destination-out';
  fill('#000');
  pen.globalCompositeOperation = 'source-over';
  fill(light);
  lightRim(pen, edge);
}

function lightTop(pen: Pen, { x, y, r }: Round, { pool }: Look): void {
  const { aside, down, across, deep } = POOL;
  paintGlow(pen, pool, { x: x + aside * r, y: y + down * r }, across * r, deep * r);
}

function lightRim(pen: Pen, edge: readonly Spot[]): void {
  const { colour, lip, back } = RIM;
  paintOnTop(pen, edge, () => {
    for (const width of BRIM.widths) strokeWith(pen, BRIM.light, width);
  });
  const sides = edge.map((from, corner) => ({ from, to: edge[(corner + 1) % edge.length] }));
  for (const { line, isOverWall } of [
    { line: back, isOverWall: false },
    { line: lip, isOverWall: true },
  ]) {
    // In one path, or the light would add up at its corners.
    pen.beginPath();
    for (const { from, to } of sides) {
      if (to.x < from.x !== isOverWall) continue;
      pen.moveTo(from.x, from.y);
      pen.lineTo(to.x, to.y);
    }
    strokeWith(pen, withOpacity(colour, line.opacity), line.width);
  }
}

/** What `paint` draws ends where the land breaks off. The edge is on the pen as its path. */
function paintOnTop(pen: Pen, edge: readonly Spot[], paint: () => void): void {
  pen.save();
  pen.beginPath();
  traceOutline(pen, edge);
  pen.clip();
  paint();
  pen.restore();
}
