// What has happened in the snow: prints, ledges and scales that the wind leaves, frozen puddles, stones. Small
// groups with calm between them, flat and low in contrast, so that none reads as cover, a pickup or a shot.

import type { Circle, Point } from '../../../src/game/arenas';
import { distance } from '../../../src/game/arenas/geometry';
import { lerp, TAU } from '../../../src/game/core/numbers';
import { blend, css, rgb } from '../colour';
import { noise } from '../noise';
import type { Ground } from './ground';
import type { PlateLook } from './look';
import type { Survey } from './sites';
import { drawLandmarks } from './snow-landmarks';
import {
  between,
  type Chance,
  oval,
  type Pen,
  pool,
  SUNLIT_SIDE,
  type Surface,
  sickle,
  WIND,
} from './snow-pen';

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
const FIELD = { width: 150, height: 122, calm: 0.12, calmByLandmarks: 0.28, tries: 5 } as const;
/** A group keeps so far from walls and waters, whose feet are dressed already. */
const CLEARANCE = 34;
/** The edge of a bank is calm. */
const EDGE = 16;
/** Who went along a way: beside its middle, and to and fro. */
const WALKERS = [
  { aside: -16, way: 0 },
  { aside: 14, way: Math.PI },
] as const;
/** They come in turns: the first goes so many steps, and the other the rest. */
const WALKS = { beside: 8, size: 1, length: [8, 20], alone: 90, strength: 0.6, turn: 9 } as const;
const PRINTS = { count: [5, 10], stride: 31, beside: 10, bend: 0.11, size: [0.95, 1.2], room: 14 } as const;
/** Scales that the wind leaves in the crust, in staggered rows. Long straight ones would be the trail of a dash. */
const SCALES = {
  rows: [2, 3],
  inRow: [2, 3],
  apart: { x: 50, y: 22 },
  uneven: 9,
  half: [17, 25],
  bow: 9,
  lit: 4.5,
  shade: 8,
  strength: 0.6,
  room: 16,
} as const;
/** Steps in the snow, as long as a fighter or two. */
const LEDGE = {
  length: [90, 150],
  bow: [12, 24],
  lit: 4.5,
  shade: [11, 17],
  turn: 0.5,
  alone: 0.4,
  below: 22,
  /** Any stronger, it would be a claw's slash. */
  strength: 0.42,
} as const;
/** Where somebody stood and turned. */
const SCUFFS = { count: [5, 8], reach: 34, size: [6, 10.5], room: 8, strength: 0.55 } as const;
/** Crumbs that broke off a bank, in clusters at its foot on the side toward the viewer. */
const CRUMBS = { apart: 13, from: [9, 24], clusters: 0.68, wave: 90, size: [2.5, 6] } as const;
const PUDDLE = { width: [34, 52], height: [13, 19], uneven: [0.6, 1.3], ice: 0x9dbbe6 } as const;
const STONES = { sizes: [10.5, 7, 5], turn: 1.1, room: 26, stone: 0x8b8cc0, cap: 0xe4ebfb } as const;

/** Where one looks whether the ground is even, in radii. */
const AROUND = [
  [-1, 0],
  [-0.5, 0],
  [0.5, 0],
  [1, 0],
  [0, -0.5],
  [0, 0.5],
  [0.7, -0.4],
  [-0.7, 0.4],
] as const;
const ONE_TONE = 6;

function pressed(shade: number): string {
  const [red, green, blue] = blend(rgb(shade), PRESSED.colour, PRESSED.share).map(Math.round);
  return `rgba(${red},${green},${blue},${PRESSED.strength})`;
}

export function drawSnowSigns(pen: Pen, site: Survey, look: PlateLook, ground: Ground, chance: Chance): void {
  const { material, earth } = look;
  const onSnow: Surface = { shade: pressed(material.tones[0]), sunlit: css(material.tones[2], 0.8) };
  const onPath: Surface = { shade: pressed(earth.tones[0]), sunlit: css(material.drift, 0.6) };
  const isPath = (x: number, y: number) => ground.matDepth(x, y) < 0;
  const isFree = (x: number, y: number) =>
    Math.min(x, y, site.width - x, site.height - y) > CLEARANCE &&
    site.wall(x, y) > CLEARANCE &&
    site.water(x, y) > 2 * CLEARANCE &&
    ground.court(x, y) > 1.5 * CLEARANCE &&
    Math.abs(ground.matDepth(x, y)) > EDGE;
  /** A sign across the edge of a drift would be a tangle. */
  const isPlain = (x: number, y: number, r: number) => {
    const [red, green] = ground.colourAt(x, y);
    return AROUND.every(([aside, down]) => {
      const [otherRed, otherGreen] = ground.colourAt(x + r * aside, y + r * down);
      return Math.abs(otherRed - red) + Math.abs(otherGreen - green) < ONE_TONE;
    });
  };
  const taken: Circle[] = [];
  const claimOn = (fits: (x: number, y: number) => boolean) => (x: number, y: number, r: number) => {
    const isRoom =
      [-r, 0, r].every((aside) => fits(x + aside, y)) &&
      taken.every((other) => distance(other, { x, y }) > other.r + r) &&
      isPlain(x, y, r);
    if (isRoom) taken.push({ x, y, r });
    return isRoom;
  };
  pen.lineCap = 'round';
  pen.lineJoin = 'round';
  if (look.landmarks) {
    const claim = claimOn((x, y) => !isPath(x, y) && isFree(x, y));
    drawLandmarks(pen, site, { surface: onSnow, claim, chance });
  }
  if (earth.surface !== 'ice') drawWalks(pen, site, onPath, (x, y) => isPath(x, y) && isFree(x, y));
  // Beside landmarks they would be noise.
  if (earth.surface !== 'ice' && !look.landmarks)
    drawCrumbs(pen, site, ground, onPath, css(material.drift), chance);
  for (const { x, y } of placesFor(
    site,
    isFree,
    chance,
    look.landmarks ? FIELD.calmByLandmarks : FIELD.calm,
  )) {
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
  calm: number,
): Point[] {
  const places: Point[] = [];
  for (let top = 0; top < height; top += FIELD.height)
    for (let left = 0; left < width; left += FIELD.width) {
      if (chance() < calm) continue;
      const tries = Array.from({ length: FIELD.tries }, () => ({
        x: left + FIELD.width * chance(),
        y: top + FIELD.height * chance(),
      }));
      places.push(...tries.filter(({ x, y }) => isFree(x, y)).slice(0, 1));
    }
  return places;
}

/** A walk of paws that begins and ends somewhere. A single one would be a riddle. */
function prints(pen: Pen, { x, y, surface, claim, chance }: Spot): void {
  let heading = TAU * chance();
  const bend = PRINTS.bend * (2 * chance() - 1);
  const size = between(PRINTS.size, chance);
  const count = Math.round(between(PRINTS.count, chance));
  const at = {
    x: x - (count / 2) * PRINTS.stride * Math.cos(heading),
    y: y - (count / 2) * PRINTS.stride * Math.sin(heading),
  };
  const walk: (Point & { heading: number })[] = [];
  for (let step = 0; step < count; step++) {
    const side = step % 2 ? PRINTS.beside : -PRINTS.beside;
    const print = { x: at.x - side * Math.sin(heading), y: at.y + side * Math.cos(heading), heading };
    if (claim(print.x, print.y, PRINTS.room)) walk.push(print);
    else if (walk.length >= PRINTS.count[0]) break;
    else walk.length = 0;
    heading += bend;
    at.x += PRINTS.stride * Math.cos(heading);
    at.y += PRINTS.stride * Math.sin(heading);
  }
  if (walk.length < PRINTS.count[0]) return;
  for (const print of walk) {
    paw(pen, print.x + SUNLIT_SIDE.x, print.y + SUNLIT_SIDE.y, print.heading, size, surface.sunlit);
    paw(pen, print.x, print.y, print.heading, size, surface.shade);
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

function scales(pen: Pen, { x, y, surface, claim, chance }: Spot): void {
  const { apart, uneven, bow, lit, shade, strength, room } = SCALES;
  const rows = Math.round(between(SCALES.rows, chance));
  for (let row = 0; row < rows; row++) {
    const inRow = Math.round(between(SCALES.inRow, chance));
    for (let place = 0; place < inRow; place++) {
      const atX = x + apart.x * (place + (row % 2) / 2 - 1) + uneven * (2 * chance() - 1);
      const atY = y + apart.y * (row - 1) + WIND * (atX - x) + 0.4 * uneven * (2 * chance() - 1);
      const half = between(SCALES.half, chance);
      if (!claim(atX, atY, room)) continue;
      pen.save();
      pen.translate(atX, atY);
      pen.rotate(WIND);
      pen.globalAlpha = strength;
      sickle(pen, 0, 0, half, -bow, shade - bow, surface.shade);
      sickle(pen, 0, 0, half, -bow - lit, -bow, surface.sunlit);
      pen.restore();
    }
  }
}

/** One, or a smaller one in its lee. */
function ledges(pen: Pen, { x, y, surface, claim, chance }: Spot): void {
  const turn = WIND + LEDGE.turn * (chance() - 0.5);
  let half = between(LEDGE.length, chance) / 2;
  let [atX, atY] = [x, y];
  for (let left = chance() < LEDGE.alone ? 1 : 2; left > 0 && claim(atX, atY, 0.85 * half); left--) {
    const bow = between(LEDGE.bow, chance);
    pen.save();
    pen.translate(atX, atY);
    pen.rotate(turn);
    pen.globalAlpha = LEDGE.strength;
    sickle(pen, 0, 0, half, -bow, between(LEDGE.shade, chance) - bow, surface.shade);
    pen.globalAlpha = 1;
    sickle(pen, 0, 0, half, -bow - LEDGE.lit, -bow, surface.sunlit);
    pen.restore();
    atX += 1.45 * half;
    atY += LEDGE.below;
    half *= 0.55;
  }
}

function scuffs(pen: Pen, { x, y, surface, claim, chance }: Spot): void {
  for (let left = Math.round(between(SCUFFS.count, chance)); left > 0; left--) {
    const atX = x + SCUFFS.reach * (2 * chance() - 1);
    const atY = y + 0.7 * SCUFFS.reach * (2 * chance() - 1);
    const size = between(SCUFFS.size, chance);
    if (!claim(atX, atY, SCUFFS.room)) continue;
    const bumps = Array.from({ length: 6 }, () => lerp(0.75, 1.25, chance()));
    pen.globalAlpha = SCUFFS.strength;
    pool(pen, atX + SUNLIT_SIDE.x, atY + SUNLIT_SIDE.y, size, 0.62 * size, bumps, surface.sunlit);
    pool(pen, atX, atY, size, 0.62 * size, bumps, surface.shade);
    pen.globalAlpha = 1;
  }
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

function drawCrumbs(
  pen: Pen,
  { width, height, water }: Survey,
  { matDepth, court }: Ground,
  { shade }: Surface,
  snow: string,
  chance: Chance,
): void {
  for (let top = 0; top < height; top += CRUMBS.apart)
    for (let left = 0; left < width; left += CRUMBS.apart) {
      const [x, y] = [left + CRUMBS.apart * chance(), top + CRUMBS.apart * chance()];
      const size = between(CRUMBS.size, chance);
      const out = -matDepth(x, y);
      if (court(x, y) < CRUMBS.from[1] || water(x, y) < 2 * CLEARANCE) continue;
      if (out < CRUMBS.from[0] || out > CRUMBS.from[1]) continue;
      if (noise(x / CRUMBS.wave, y / CRUMBS.wave, 5) < CRUMBS.clusters) continue;
      oval(pen, x + 0.4 * size, y + 0.45 * size, size, 0.8 * size, shade);
      oval(pen, x, y, size, 0.8 * size, snow);
    }
}

/** Stretches of prints along the trodden ways, where no other run beside them. */
function drawWalks(
  pen: Pen,
  { lanes }: Survey,
  surface: Surface,
  isFree: (x: number, y: number) => boolean,
): void {
  const drawn: Point[] = [];
  const isFar = (point: Point) => drawn.every((other) => distance(other, point) > WALKS.alone);
  for (const lane of lanes) {
    let stretch: Point[] = [];
    const finish = () => {
      if (stretch.length >= WALKS.length[0]) {
        tread(pen, stretch, surface);
        drawn.push(...stretch);
      }
      stretch = [];
    };
    for (const point of lane) {
      if (isFree(point.x, point.y) && isFar(point) && stretch.length < WALKS.length[1]) stretch.push(point);
      else finish();
    }
    finish();
  }
}

function tread(pen: Pen, path: readonly Point[], { shade, sunlit }: Surface): void {
  pen.globalAlpha = WALKS.strength;
  for (const [index, { x, y }] of path.slice(1).entries()) {
    const along = Math.atan2(y - path[index].y, x - path[index].x);
    const { aside, way } = WALKERS[Math.floor(index / WALKS.turn) % 2];
    const reach = aside + (index % 2 ? WALKS.beside : -WALKS.beside);
    const [atX, atY] = [x - reach * Math.sin(along), y + reach * Math.cos(along)];
    paw(pen, atX + SUNLIT_SIDE.x, atY + SUNLIT_SIDE.y, along + way, WALKS.size, sunlit);
    paw(pen, atX, atY, along + way, WALKS.size, shade);
  }
  pen.globalAlpha = 1;
}

const ON_SNOW: readonly Sign[] = [ledges, ledges, ledges, ledges, scales, scales, prints, prints, stones];
const ON_PATH: readonly Sign[] = [prints, scuffs, scuffs, scuffs, puddle, stones];
