// What has happened in the snow: prints and runners, drifts of the wind, frozen puddles, grass and stones. Small groups
// with calm between them, flat and low in contrast, so that none reads as cover, a pickup or a shot.

import type { SKRSContext2D } from '@napi-rs/canvas';
import type { Circle, Point } from '../../../src/game/arenas';
import { distance } from '../../../src/game/arenas/geometry';
import { lerp, TAU } from '../../../src/game/core/numbers';
import { blend, css, rgb } from '../colour';
import type { Ground } from './ground';
import type { PlateLook } from './look';
import type { Survey } from './sites';

type Pen = SKRSContext2D;
type Chance = () => number;
type Range = readonly [least: number, most: number];

/** What a sign is pressed into: its shaded side, and the one that catches the sun. */
interface Surface {
  shade: string;
  sunlit: string;
}

interface Spot extends Point {
  surface: Surface;
  /** Whether there is room for a thing of this radius. It is taken from then on. */
  claim(x: number, y: number, radius: number): boolean;
  chance: Chance;
}

type Sign = (pen: Pen, place: Spot) => void;

/** Deeper than any shade in which a sign can lie. */
const PRESSED = { colour: rgb(0x24389a), share: 0.2, strength: 0.8 } as const;
/** One group for each field of this size, which is less than half of what a phone shows. */
const FIELD = { width: 225, height: 185, calm: 0.12, tries: 5 } as const;
/** A group keeps so far from walls and waters, whose feet are dressed already. */
const CLEARANCE = 34;
/** The edge of a bank is calm. */
const EDGE = 16;
/** The sun stands up and to the left, so the far wall of a hollow is bright. */
const SUNLIT_SIDE = { x: 1.8, y: 2.4 } as const;
/** The wind blows across the light, as it does over the drifts. */
const WIND = -0.2;
const RUNNERS = { apart: 17, width: 6, taper: 4, length: [9, 24], alone: 130 } as const;
const PRINTS = { count: [6, 11], stride: 31, beside: 10, bend: 0.11, size: [0.95, 1.2], room: 14 } as const;
const DRIFTS = {
  count: [2, 3],
  half: [26, 42],
  height: [0.46, 0.56],
  smaller: [0.55, 0.75],
  /** Faint, since on bright snow it is all that shows: any stronger, it would be a scratch. */
  shade: 0.5,
  /** How far down the whole reaches, and its sunny back. */
  belly: { whole: 0.52, back: 0.08 },
} as const;
const PUDDLE = { width: [34, 52], height: [13, 19], uneven: [0.6, 1.3], ice: 0x9dbbe6 } as const;
const STONES = { sizes: [10.5, 7, 5], turn: 1.1, room: 26, stone: 0x8b8cc0, cap: 0xe4ebfb } as const;
const GRASS = { count: [2, 3], reach: 30, room: 12, length: [15, 23], blades: [0x5f9aa2, 0x7cb4b4] } as const;

const between = ([least, most]: Range, chance: Chance) => lerp(least, most, chance());

function pressed(shade: number): string {
  const [red, green, blue] = blend(rgb(shade), PRESSED.colour, PRESSED.share).map(Math.round);
  return `rgba(${red},${green},${blue},${PRESSED.strength})`;
}

export function drawSnowSigns(
  pen: Pen,
  site: Survey,
  { material, earth }: PlateLook,
  ground: Ground,
  chance: Chance,
): void {
  const onSnow: Surface = { shade: pressed(material.tones[0]), sunlit: css(material.tones[2], 0.8) };
  const onPath: Surface = { shade: pressed(earth.tones[0]), sunlit: css(material.drift, 0.6) };
  const isPath = (x: number, y: number) => ground.matDepth(x, y) < 0;
  const isFree = (x: number, y: number) =>
    Math.min(x, y, site.width - x, site.height - y) > CLEARANCE &&
    site.wall(x, y) > CLEARANCE &&
    site.water(x, y) > 2 * CLEARANCE &&
    ground.court(x, y) > 1.5 * CLEARANCE &&
    Math.abs(ground.matDepth(x, y)) > EDGE;
  const taken: Circle[] = [];
  const claimOn = (fits: (x: number, y: number) => boolean) => (x: number, y: number, r: number) => {
    const isRoom =
      [-r, 0, r].every((aside) => fits(x + aside, y)) &&
      taken.every((other) => distance(other, { x, y }) > other.r + r);
    if (isRoom) taken.push({ x, y, r });
    return isRoom;
  };
  pen.lineCap = 'round';
  pen.lineJoin = 'round';
  if (earth.surface !== 'ice') drawRunners(pen, site, onPath, (x, y) => isPath(x, y) && isFree(x, y));
  for (const { x, y } of placesFor(site, isFree, chance)) {
    const onTheWay = isPath(x, y);
    if (onTheWay && earth.surface === 'ice') continue;
    const signs = onTheWay ? ON_PATH : ON_SNOW;
    signs[Math.floor(signs.length * chance())](pen, {
      x,
      y,
      surface: onTheWay ? onPath : onSnow,
      claim: claimOn((atX, atY) => isPath(atX, atY) === onTheWay && isFree(atX, atY)),
      chance,
    });
  }
}

/** One in nearly every field that has room for it. */
function placesFor(
  { width, height }: Survey,
  isFree: (x: number, y: number) => boolean,
  chance: Chance,
): Point[] {
  const places: Point[] = [];
  for (let top = 0; top < height; top += FIELD.height)
    for (let left = 0; left < width; left += FIELD.width) {
      if (chance() < FIELD.calm) continue;
      const tries = Array.from({ length: FIELD.tries }, () => ({
        x: left + FIELD.width * chance(),
        y: top + FIELD.height * chance(),
      }));
      places.push(...tries.filter(({ x, y }) => isFree(x, y)).slice(0, 1));
    }
  return places;
}

/** A walk of paws that begins and ends somewhere. */
function prints(pen: Pen, { x, y, surface, claim, chance }: Spot): void {
  let heading = TAU * chance();
  const bend = PRINTS.bend * (2 * chance() - 1);
  const size = between(PRINTS.size, chance);
  const count = Math.round(between(PRINTS.count, chance));
  const at = {
    x: x - (count / 2) * PRINTS.stride * Math.cos(heading),
    y: y - (count / 2) * PRINTS.stride * Math.sin(heading),
  };
  for (let step = 0; step < count; step++) {
    const side = step % 2 ? PRINTS.beside : -PRINTS.beside;
    const printX = at.x - side * Math.sin(heading);
    const printY = at.y + side * Math.cos(heading);
    if (claim(printX, printY, PRINTS.room)) {
      paw(pen, printX + SUNLIT_SIDE.x, printY + SUNLIT_SIDE.y, heading, size, surface.sunlit);
      paw(pen, printX, printY, heading, size, surface.shade);
    }
    heading += bend;
    at.x += PRINTS.stride * Math.cos(heading);
    at.y += PRINTS.stride * Math.sin(heading);
  }
}

function paw(pen: Pen, x: number, y: number, heading: number, size: number, fill: string): void {
  pen.save();
  pen.translate(x, y);
  pen.rotate(heading);
  pen.scale(size, size);
  pen.fillStyle = fill;
  pen.beginPath();
  pen.ellipse(0, 0, 5, 6.4, 0, 0, TAU);
  for (const toe of [-1, 0, 1]) {
    const [toeX, toeY] = [9.4 - 2 * Math.abs(toe), 6 * toe];
    pen.moveTo(toeX + 2.7, toeY);
    pen.ellipse(toeX, toeY, 2.7, 2.4, 0, 0, TAU);
  }
  pen.fill();
  pen.restore();
}

/** Small drifts behind each other: a sunny back, and the shade on its far side. */
function drifts(pen: Pen, { x, y, surface, claim, chance }: Spot): void {
  let [atX, atY] = [x, y];
  let half = between(DRIFTS.half, chance);
  for (let left = Math.round(between(DRIFTS.count, chance)); left > 0; left--) {
    if (claim(atX, atY, half)) {
      const height = between(DRIFTS.height, chance) * half;
      pen.globalAlpha = DRIFTS.shade;
      drift(pen, atX, atY, half, height, DRIFTS.belly.whole, surface.shade);
      pen.globalAlpha = 1;
      drift(pen, atX, atY, half, height, DRIFTS.belly.back, surface.sunlit);
    }
    const next = half * between(DRIFTS.smaller, chance);
    atX += (half + next) * 0.95;
    atY += (half + next) * (chance() - 0.5);
    half = next;
  }
}

/** A low bow over the ground, with the same ends however much of it is drawn. */
function drift(
  pen: Pen,
  x: number,
  y: number,
  half: number,
  height: number,
  belly: number,
  fill: string,
): void {
  pen.save();
  pen.translate(x, y);
  pen.rotate(WIND);
  pen.scale(half, height);
  pen.beginPath();
  pen.moveTo(-1, 0.4);
  pen.bezierCurveTo(-0.75, -0.8, 0.35, -1, 1, 0.4);
  pen.bezierCurveTo(0.5, belly, -0.4, belly, -1, 0.4);
  pen.fillStyle = fill;
  pen.fill();
  pen.restore();
}

/** Frozen, and as uneven as the ground under it: a round one would pass for something to pick up. */
function puddle(pen: Pen, { x, y, surface, claim, chance }: Spot): void {
  const width = between(PUDDLE.width, chance);
  const height = between(PUDDLE.height, chance);
  if (!claim(x, y, 0.8 * width)) return;
  const bumps = Array.from({ length: 9 }, () => between(PUDDLE.uneven, chance));
  pool(pen, x + SUNLIT_SIDE.x, y + SUNLIT_SIDE.y, width, height, bumps, surface.sunlit);
  pool(pen, x, y, width, height, bumps, surface.shade);
  pool(pen, x + SUNLIT_SIDE.x, y + SUNLIT_SIDE.y, width - 4, height - 4, bumps, css(PUDDLE.ice));
}

/** A smooth outline through the middles between its corners. */
function pool(
  pen: Pen,
  x: number,
  y: number,
  width: number,
  height: number,
  bumps: readonly number[],
  fill: string,
): void {
  const corners = bumps.map((bump, index) => {
    const angle = (index / bumps.length) * TAU;
    return { x: x + bump * width * Math.cos(angle), y: y + bump * height * Math.sin(angle) };
  });
  pen.beginPath();
  for (const [index, corner] of corners.entries()) {
    const next = corners[(index + 1) % corners.length];
    const after = corners[(index + 2) % corners.length];
    if (index === 0) pen.moveTo((corner.x + next.x) / 2, (corner.y + next.y) / 2);
    pen.quadraticCurveTo(next.x, next.y, (next.x + after.x) / 2, (next.y + after.y) / 2);
  }
  pen.fillStyle = fill;
  pen.fill();
}

/** A stone that looks out of the snow with smaller ones at its foot, each with snow on its sunny side. */
function stones(pen: Pen, { x, y, surface, claim, chance }: Spot): void {
  if (!claim(x, y, STONES.room)) return;
  const start = TAU * chance();
  for (const [index, size] of STONES.sizes.entries()) {
    const radius = size * lerp(0.85, 1.15, chance());
    const reach = index && STONES.sizes[0] + 1.3 * radius;
    const angle = start + index * STONES.turn;
    const [atX, atY] = [x + reach * Math.cos(angle), y + 0.7 * reach * Math.sin(angle)];
    const bumps = Array.from({ length: 6 }, () => lerp(0.85, 1.3, chance()));
    pool(pen, atX + 0.35 * radius, atY + 0.4 * radius, 1.1 * radius, 0.8 * radius, bumps, surface.shade);
    pool(pen, atX, atY, radius, 0.8 * radius, bumps, css(STONES.stone));
    pool(pen, atX - 0.2 * radius, atY - 0.22 * radius, 0.82 * radius, 0.6 * radius, bumps, css(STONES.cap));
  }
}

function grass(pen: Pen, { x, y, surface, claim, chance }: Spot): void {
  for (let left = Math.round(between(GRASS.count, chance)); left > 0; left--) {
    const atX = x + GRASS.reach * (2 * chance() - 1);
    const atY = y + 0.6 * GRASS.reach * (2 * chance() - 1);
    if (!claim(atX, atY, GRASS.room)) continue;
    oval(pen, atX + 4, atY + 2, 11, 5, surface.shade);
    for (const [index, lean] of [-0.8, 0.75, -0.3, 0.3].entries()) {
      const length = between(GRASS.length, chance);
      blade(pen, atX, atY, lean, length, css(GRASS.blades[index % 2]));
    }
    oval(pen, atX, atY + 2, 7.5, 3.6, surface.sunlit);
  }
}

function blade(pen: Pen, x: number, y: number, lean: number, length: number, fill: string): void {
  pen.beginPath();
  pen.moveTo(x - 3.6, y);
  pen.lineTo(x + length * Math.sin(lean), y - length * Math.cos(lean));
  pen.lineTo(x + 3.6, y);
  pen.fillStyle = fill;
  pen.fill();
}

function oval(pen: Pen, x: number, y: number, radiusX: number, radiusY: number, fill: string): void {
  pen.beginPath();
  pen.ellipse(x, y, radiusX, radiusY, 0, 0, TAU);
  pen.fillStyle = fill;
  pen.fill();
}

/** Stretches of a sledge's way along the trodden paths, where no other runs beside them. */
function drawRunners(
  pen: Pen,
  { lanes }: Survey,
  { shade, sunlit }: Surface,
  isFree: (x: number, y: number) => boolean,
): void {
  const drawn: Point[] = [];
  const isFar = (point: Point) => drawn.every((other) => distance(other, point) > RUNNERS.alone);
  for (const lane of lanes) {
    let stretch: Point[] = [];
    const finish = () => {
      if (stretch.length >= RUNNERS.length[0]) {
        for (const side of [-1, 1]) runner(pen, stretch, side * RUNNERS.apart, shade, sunlit);
        drawn.push(...stretch);
      }
      stretch = [];
    };
    for (const point of lane) {
      if (isFree(point.x, point.y) && isFar(point) && stretch.length < RUNNERS.length[1]) stretch.push(point);
      else finish();
    }
    finish();
  }
}

/** A groove that runs out at both ends. */
function runner(pen: Pen, path: readonly Point[], side: number, shade: string, sunlit: string): void {
  const edgeAt = (half: number) =>
    path.slice(1, -1).map(({ x, y }, index) => {
      const [before, after] = [path[index], path[index + 2]];
      const along = Math.hypot(after.x - before.x, after.y - before.y) || 1;
      const toEnd = Math.min(index, path.length - 3 - index);
      const aside = (side + half * Math.min(1, toEnd / RUNNERS.taper)) / along;
      return { x: x - aside * (after.y - before.y), y: y + aside * (after.x - before.x) };
    });
  const outline = [...edgeAt(RUNNERS.width / 2), ...edgeAt(-RUNNERS.width / 2).reverse()];
  for (const [shift, colour] of [
    [1, sunlit],
    [0, shade],
  ] as const) {
    pen.beginPath();
    for (const { x, y } of outline) pen.lineTo(x + shift * SUNLIT_SIDE.x, y + shift * SUNLIT_SIDE.y);
    pen.fillStyle = colour;
    pen.fill();
  }
}

const ON_SNOW: readonly Sign[] = [drifts, drifts, drifts, prints, prints, stones, grass, grass];
const ON_PATH: readonly Sign[] = [prints, puddle, puddle, stones];
