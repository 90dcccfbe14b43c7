// Flat-topped land in steps that anyone may walk up and down: each in more light than the one
// below, over a wall of layered rock.
import { mixColours, withOpacity } from '../../../game/core/colour';
import { setFields } from '../../../game/core/records';
import { distance, type Round, type Spot } from '../../../game/meta/world/field';
import type { Pen } from '../../fx2d/canvas';
import { strokeWith, traceLine } from '../../fx2d/strokes';
import { paintShards, paintStrike, strikesOn } from './explore-charge';
import type { Earth, MarkedLand } from './explore-cliff';
import { paintCrags } from './explore-crags';
import { plantCushions } from './explore-cushions';
import { strewLitter } from './explore-litter';
import { traceOutline } from './explore-outline';
import { growRim } from './explore-rims';
import { paintGlow } from './explore-soft';
import { paintStairs } from './explore-stairs';
import { levelOf, levelSeenAt, stairsOn, stepsOn, wallsOf } from './explore-steps';

interface Look {
  /** The light on the land below and on each step, and the rock of its wall: both from the foot up. */
  below: string;
  steps: readonly string[];
  rock: readonly string[];
  /** How high the wall of each step is. */
  heights: readonly number[];
  /** Rock that has broken, in place of layers. */
  crags?: { sunny: string; shady: string };
  pool: { colour: string; strongest: number };
  ink: string;
  charge: { colour: string; paint: typeof paintStrike };
  litter?: Parameters<typeof strewLitter>[2];
  /** What hangs over its rims where the ground is green. */
  turf?: string;
}

const LOOKS = {
  storm: {
    below: 'rgba(22,18,92,.6)',
    steps: ['rgba(92,44,140,.42)', 'rgba(226,104,128,.34)', 'rgba(255,164,84,.58)'],
    pool: { colour: '#ffec9c', strongest: 0.72 },
    rock: ['#4e2a63', '#8e4460', '#cc7450', '#f0ac68'],
    heights: [32, 32, 32],
    ink: '#28123e',
    charge: { colour: '#9d7bff', paint: paintStrike },
    litter: { pebble: '#b07f8e', tuft: '#b98a3a', ink: '#6a2f3e' },
  },
  granite: {
    below: 'rgba(58,52,160,.4)',
    steps: ['rgba(100,84,176,.25)', 'rgba(240,190,150,.16)', 'rgba(255,226,156,.26)'],
    pool: { colour: '#ffe694', strongest: 0.5 },
    rock: ['#5b5280', '#857a98', '#b8a894', '#e6d4ac'],
    heights: [40, 50, 66],
    crags: { sunny: '#d8bfa2', shady: '#5a4b86' },
    ink: '#33284e',
    charge: { colour: '#cc7cff', paint: paintShards },
    turf: '#86c94e',
  },
} satisfies Record<string, Look>;
/** Where the sun falls on the top step, in shares of its reach. */
const POOL = { aside: -0.16, down: -0.2, across: 0.95, deep: 0.8 };
const INKED = 3.5;
/** Where the layers of its rock end, in shares of its height. */
const LAYERS = [1, 0.74, 0.5, 0.22];
const FACETS_APART = 17;
/** Of the rock there, from its sunny side to its shady one. */
const BEHIND_FACETS = 0.3;
const CRACKS = { every: 2, apart: 36, opacity: 0.5, width: 2.2 };
/** Of the stairs that lead up to it, from the top down. */
const DARKER_PER_STEP = 0.1;
/**
 * On the land below, in pixels of the canvas: one that falls away from the sun from the foot of its wall, one close around,
 * and one beyond its back, where the land would else seem to go on at the same height.
 */
const SHADOWS = [
  { colour: 'rgba(20,8,60,.6)', blur: 30, aside: 15, down: 17, isFromFoot: true },
  { colour: 'rgba(20,8,60,.5)', blur: 16, aside: 0, down: 0 },
  { colour: 'rgba(24,12,84,.6)', blur: 36, aside: 0, down: -18 },
];
/** Its lip over the wall, and the edge at its back, beyond which the land falls away unseen. */
const RIM = {
  colour: '#ffe2b0',
  lip: { opacity: 0.62, width: 2.4 },
  back: { opacity: 0.85, width: 4 },
};
/** Light along the edge of a step: soft, in layers. */
const BRIM = { widths: [34, 28, 22, 16, 10, 5], light: 'rgba(255,232,190,.035)' };

export function mesasOf(name: keyof typeof LOOKS): Pick<Earth, 'marks' | 'terraces' | 'walls'> {
  const look: Look = LOOKS[name];
  return {
    marks: (pen, land, chance, isGreen) => paintMesas(pen, land, look, chance, isGreen),
    terraces: (land, chance) => stepsOn(land, look.heights, chance),
    walls: (land, chance) => wallsOf(land, look.heights, chance),
  };
}

function paintMesas(
  pen: Pen,
  land: MarkedLand,
  look: Look,
  chance: () => number,
  isGreen: (spot: Spot) => boolean,
): void {
  const { W, H } = land;
  const steps = stepsOn(land, look.heights, chance);
  const strikes = strikesOn(land, chance).map((strike) => ({ strike, level: levelOf(steps, strike) }));
  pen.save();
  pen.beginPath();
  pen.rect(0, 0, W, H);
  pen.clip();
  pen.lineJoin = 'round';
  pen.lineCap = 'round';
  pen.fillStyle = look.below;
  pen.fillRect(0, 0, W, H);
  const stairs = stairsOn(steps, land);
  for (const [level, { edge, shift, height, step, round }] of steps.entries()) {
    raiseStep(pen, edge, height, look, look.steps[step], chance);
    const growsAt = (spot: Spot) => isGreen(inPicture(spot, shift));
    if (look.turf) growRim(pen, edge, { ...look, turf: look.turf }, growsAt, chance);
    const isTop = step === look.steps.length - 1;
    paintOnTop(pen, edge, () => {
      if (isTop) lightTop(pen, round, look);
      if (look.litter && isTop) strewLitter(pen, edge, look.litter, chance);
      for (const { strike } of strikes.filter((struck) => struck.level === level))
        look.charge.paint(pen, strike, look.charge.colour, chance);
    });
    const [shade, , , lightest] = look.rock;
    const stone = mixColours(lightest, shade, DARKER_PER_STEP * (look.steps.length - 1 - step));
    for (const flight of stairs[level]) paintStairs(pen, flight, { ...look, stone, shade }, chance);
  }
  const flights = stairs.flat();
  const greenLevelAt = (spot: Spot) => {
    const level = levelSeenAt(steps, flights, spot);
    return level !== undefined && isGreen(inPicture(spot, steps[level]?.shift)) ? level : undefined;
  };
  if (look.turf) plantCushions(pen, land, greenLevelAt, chance);
  pen.restore();
}

/** Where the ground's picture has what is seen at the spot. */
function inPicture({ x, y }: Spot, shift: Spot = { x: 0, y: 0 }): Spot {
  return { x: x - shift.x, y: y - shift.y };
}

function raiseStep(
  pen: Pen,
  edge: readonly Spot[],
  height: number,
  look: Look,
  light: string,
  chance: () => number,
): void {
  const { rock, ink, crags } = look;
  const fill = (paint: string, aside = 0, down = 0) => {
    pen.fillStyle = paint;
    pen.beginPath();
    traceOutline(pen, edge, aside, down);
    pen.fill();
  };
  // Its wall and its shadow show where the step doesn't cover them.
  pen.save();
  for (const { colour, blur, aside, down, isFromFoot } of SHADOWS) {
    const shadowOffsetY = isFromFoot ? height + down : down;
    setFields(pen, { shadowColor: colour, shadowBlur: blur, shadowOffsetX: aside, shadowOffsetY });
    fill(ink);
  }
  pen.restore();
  pen.beginPath();
  traceOutline(pen, edge);
  strokeWith(pen, ink, 2 * INKED);
  fill(ink, 0, height + INKED);
  if (crags) {
    // Shows where a facet cuts a corner of the edge.
    fill(mixColours(crags.sunny, crags.shady, BEHIND_FACETS), 0, height);
    paintCrags(pen, withoutBows(edge), height, { ...crags, ink }, chance);
  } else {
    for (const [layer, below] of LAYERS.entries()) fill(rock[layer], 0, below * height);
    crackWall(pen, edge, height, ink);
  }
  pen.globalCompositeOperation = 'destination-out';
  fill('#000');
  pen.globalCompositeOperation = 'source-over';
  fill(light);
  lightRim(pen, edge);
}

/** A bow has more corners than rock would break at. */
function withoutBows(edge: readonly Spot[]): Spot[] {
  let last = edge[0];
  return edge.filter((corner, index) => {
    if (index > 0 && distance(last, corner) < FACETS_APART) return false;
    last = corner;
    return true;
  });
}

function crackWall(pen: Pen, edge: readonly Spot[], height: number, ink: string): void {
  let last = edge[0];
  for (const corner of edge.filter((_, index) => index % CRACKS.every === 0)) {
    // A bow has more corners than rock has cracks.
    if (corner !== last && distance(last, corner) < CRACKS.apart) continue;
    last = corner;
    traceLine(pen, corner.x, corner.y, corner.x, corner.y + height);
    strokeWith(pen, withOpacity(ink, CRACKS.opacity), CRACKS.width);
  }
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
