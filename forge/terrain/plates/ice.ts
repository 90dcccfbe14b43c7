// What one sees in ice and on it: a few cracks that branch and run out, and gleams of the low sun.

import { createCanvas, type SKRSContext2D } from '@napi-rs/canvas';
import type { Circle, Point } from '../../../src/game/arenas';
import { lerp, TAU } from '../../../src/game/core/numbers';
import { randomStream } from '../../../src/game/core/rng';
import { blend, css, type Rgb } from '../colour';
import type { Survey } from './sites';

type Pen = SKRSContext2D;
type Chance = () => number;
/** A crack narrows from its start to its end. */
interface Crack {
  spine: Point[];
  width: number;
}

const FROST = 0xeaf6ff;
const DEPTH = 0x2c8cb0;
/** Each square of this side holds one crack with its branches, somewhere. They run in calm bows with few corners: a
 * jagged one would be a flash of lightning. */
const CRACKS = {
  apart: 380,
  length: [230, 460],
  width: [6, 11],
  stride: 24,
  bow: 0.09,
  corner: { chance: 0.14, turn: 0.5 },
  branching: 0.2,
  lean: [0.6, 1.3],
  generations: 3,
  /** The last part of its length, in which it runs out. */
  end: 0.5,
  /** Of the finest and the widest: a small phone's ground would break a bright hair into dots. */
  strength: [0.3, 0.95],
} as const;
/** A crack goes down into the ice, aslant: so far one sees its pale wall, in two steps. */
const WALL = { x: 9, y: 17, steps: [1, 0.45], strength: 0.16 };
/** Reach of the unmarked ice round an emblem, as a multiple of its radius. */
const CLEARING = 1.25;
/** The low sky shines back from the ice in long slanting bands, two side by side. */
const GLEAMS = {
  apart: [260, 420],
  bands: [
    { from: 0, width: 74 },
    { from: 96, width: 18 },
  ],
  colour: 0xe6fbff,
  strength: 0.2,
} as const;
/** Deep below the ice rests a whale: half its length, which way it looks, and how far it is from the middle of its lake. */
const WHALE = { reach: 135, turn: -0.9, x: -10, y: 20, strength: 0.4 } as const;
/** One side of it from its mouth to its tail, in shares of that length: two handles and an end for each curve. */
const WHALE_SIDE = [
  [1.02, 0.2, 0.78, 0.3, 0.48, 0.29],
  [0.42, 0.29, 0.36, 0.285, 0.32, 0.28],
  [0.26, 0.46, 0.1, 0.6, -0.12, 0.64],
  [-0.1, 0.48, -0.02, 0.36, 0.08, 0.265],
  [-0.2, 0.235, -0.46, 0.12, -0.7, 0.055],
  [-0.76, 0.22, -0.86, 0.38, -1.1, 0.42],
  [-1.1, 0.26, -1.04, 0.08, -0.92, 0],
] as const;

/** Little fish keep it company, in shoals that swim in a bow: where their middle is from that of the lake, which way they
 * look, and where each swims in shares of a fish. */
const SHOALS = [
  { x: 120, y: 250, turn: -0.35 },
  { x: -150, y: -250, turn: 2.6 },
] as const;
const FISH = { reach: 23, strength: 0.34 } as const;
const SHOAL = [
  [3.1, -0.5],
  [1.7, 0.9],
  [1.2, -1.6],
  [-0.5, -0.3],
  [-1.2, 1.7],
  [-2.4, -1.5],
  [-3.3, 0.5],
] as const;

/**
 * Lays the marks over the plain colour of ice. They are drawn pixel for pixel as large as the plate, so that nothing blurs
 * them: `unit` is the side of a pixel in the arena's measure. The `emblems` stay clear.
 */
export function iceMarks(
  site: Survey,
  emblems: readonly Circle[],
  depths: readonly Point[],
  unit: number,
  seed: number,
) {
  const chance = randomStream(seed);
  const columns = Math.ceil(site.width / unit);
  const rows = Math.ceil(site.height / unit);
  const pen = createCanvas(columns, rows).getContext('2d');
  pen.scale(1 / unit, 1 / unit);
  for (const depth of depths) {
    whale(pen, depth);
    for (const { x, y, turn } of SHOALS) shoal(pen, { x: depth.x + x, y: depth.y + y }, turn);
  }
  for (let x = -site.height; x < site.width; x += between(GLEAMS.apart, chance)) gleam(pen, x, site.height);
  const cracks: Crack[] = [];
  scattered(site, CRACKS.apart, chance, (x, y) => cracks.push(...crackFrom({ x, y }, chance)));
  for (const crack of cracks) fillWall(pen, crack);
  for (const crack of cracks) fillCrack(pen, crack);
  for (const emblem of emblems) clear(pen, emblem);
  const { data } = pen.getImageData(0, 0, columns, rows);
  return (colour: Rgb, x: number, y: number): void => {
    const at = 4 * (Math.floor(y / unit) * columns + Math.floor(x / unit));
    blend(colour, [data[at], data[at + 1], data[at + 2]], data[at + 3] / 255);
  };
}

/** The marks fade out toward the emblem. */
function clear(pen: Pen, { x, y, r: radius }: Circle): void {
  const reach = CLEARING * radius;
  const fade = pen.createRadialGradient(x, y, radius, x, y, reach);
  fade.addColorStop(0, css(DEPTH));
  fade.addColorStop(1, css(DEPTH, 0));
  pen.globalCompositeOperation = 'destination-out';
  pen.fillStyle = fade;
  pen.fillRect(x - reach, y - reach, 2 * reach, 2 * reach);
  pen.globalCompositeOperation = 'source-over';
}

/** What would lie under a wall is left out. */
function scattered(
  { width, height, wall }: Survey,
  apart: number,
  chance: Chance,
  place: (x: number, y: number) => void,
) {
  for (let y = 0; y < height; y += apart)
    for (let x = 0; x < width; x += apart) {
      const [atX, atY] = [x + apart * chance(), y + apart * chance()];
      if (wall(atX, atY) > 0) place(atX, atY);
    }
}

const between = ([least, most]: readonly [number, number], chance: Chance) => lerp(least, most, chance());

/** It opens from the middle toward both ends. */
function crackFrom(start: Point, chance: Chance): Crack[] {
  const heading = TAU * chance();
  const width = between(CRACKS.width, chance);
  return [heading, heading + Math.PI].flatMap((way) =>
    grow(start, way, between(CRACKS.length, chance) / 2, width, CRACKS.generations, chance),
  );
}

function grow(
  start: Point,
  heading: number,
  length: number,
  width: number,
  generations: number,
  chance: Chance,
): Crack[] {
  const spine = [start];
  const branches: Crack[] = [];
  const strides = Math.max(3, Math.round(length / CRACKS.stride));
  const bow = CRACKS.bow * (2 * chance() - 1);
  let way = heading;
  for (let step = 1; step <= strides; step++) {
    way += bow + (chance() < CRACKS.corner.chance ? CRACKS.corner.turn * (2 * chance() - 1) : 0);
    const last = spine[step - 1];
    const next = { x: last.x + CRACKS.stride * Math.cos(way), y: last.y + CRACKS.stride * Math.sin(way) };
    spine.push(next);
    if (generations === 1 || step === strides || chance() > CRACKS.branching) continue;
    const lean = between(CRACKS.lean, chance) * (chance() < 0.5 ? -1 : 1);
    branches.push(
      ...grow(next, way + lean, length * lerp(0.4, 0.8, chance()), 0.6 * width, generations - 1, chance),
    );
  }
  return [{ spine, width }, ...branches];
}

const widthAt = ({ spine, width }: Crack, index: number) =>
  width * Math.min(1, (1 - index / (spine.length - 1)) / CRACKS.end);

function fillCrack(pen: Pen, crack: Crack): void {
  const { spine } = crack;
  const sides = [1, -1].map((side) =>
    spine.map(({ x, y }, index) => {
      const before = spine[Math.max(0, index - 1)];
      const after = spine[Math.min(spine.length - 1, index + 1)];
      const along = Math.hypot(after.x - before.x, after.y - before.y) || 1;
      const uneven = 0.65 + 0.7 * ((x * 7.3 + y * 3.1) % 1);
      const half = (side * widthAt(crack, index) * uneven) / 2;
      return { x: x - (half * (after.y - before.y)) / along, y: y + (half * (after.x - before.x)) / along };
    }),
  );
  fill(
    pen,
    [...sides[0], ...sides[1].reverse()],
    css(FROST, lerp(...CRACKS.strength, crack.width / CRACKS.width[1])),
  );
}

function fillWall(pen: Pen, crack: Crack): void {
  for (const share of WALL.steps) {
    const foot = crack.spine.map(({ x, y }, index) => {
      const reach = (share * widthAt(crack, index)) / CRACKS.width[0];
      return { x: x + WALL.x * reach, y: y + WALL.y * reach };
    });
    fill(pen, [...crack.spine, ...foot.reverse()], css(FROST, WALL.strength));
  }
}

function fill(pen: Pen, outline: readonly Point[], colour: string): void {
  pen.beginPath();
  for (const { x, y } of outline) pen.lineTo(x, y);
  pen.closePath();
  pen.fillStyle = colour;
  pen.fill();
}

/** From a place on the lower edge up to the right, as far as there is ice. */
function gleam(pen: Pen, x: number, height: number): void {
  for (const { from, width } of GLEAMS.bands) {
    const left = x + from;
    const outline = [
      { x: left, y: height },
      { x: left + width, y: height },
      { x: left + width + height, y: 0 },
      { x: left + height, y: 0 },
    ];
    fill(pen, outline, css(GLEAMS.colour, GLEAMS.strength));
  }
}

function whale(pen: Pen, { x, y }: Point): void {
  const { reach, turn, strength } = WHALE;
  pen.save();
  pen.translate(x + WHALE.x, y + WHALE.y);
  pen.rotate(turn);
  pen.fillStyle = css(DEPTH, strength);
  pen.beginPath();
  for (const side of [reach, -reach]) {
    pen.moveTo(reach, 0);
    for (const [x1, y1, x2, y2, toX, toY] of WHALE_SIDE)
      pen.bezierCurveTo(reach * x1, side * y1, reach * x2, side * y2, reach * toX, side * toY);
  }
  pen.fill();
  pen.restore();
}

function shoal(pen: Pen, { x, y }: Point, turn: number): void {
  pen.save();
  pen.translate(x, y);
  pen.rotate(turn);
  pen.scale(FISH.reach, FISH.reach);
  pen.fillStyle = css(DEPTH, FISH.strength);
  for (const [along, aside] of SHOAL) {
    // Those farther ahead have turned a little more.
    const bow = 0.05 * along ** 2;
    pen.beginPath();
    pen.moveTo(along + 1, aside + bow);
    pen.quadraticCurveTo(along + 0.2, aside + bow - 0.62, along - 0.6, aside + bow - 0.06);
    pen.lineTo(along - 1.05, aside + bow - 0.4);
    pen.lineTo(along - 1.05, aside + bow + 0.4);
    pen.lineTo(along - 0.6, aside + bow + 0.06);
    pen.quadraticCurveTo(along + 0.2, aside + bow + 0.62, along + 1, aside + bow);
    pen.fill();
  }
  pen.restore();
}
