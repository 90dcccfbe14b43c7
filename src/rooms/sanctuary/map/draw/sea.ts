// What the islands float in: a calm sea of clouds, always composed alike, and a few clouds that drift over it.
import { TAU } from '../../../../game/core/numbers';
import { ISLAND_IDS, ISLANDS, worldBounds } from '../../../../game/meta/sanctuary/islands';
import { grown, type Rect } from '../../../../game/meta/sanctuary/shapes';
import { newSurface, type Pen, withStops } from '../../../../stage/fx2d/canvas';
import { overviewBlend } from '../camera';
import { type MapState, toMap, toScreen } from '../state';

/**
 * Fills the screen with sky and lays clouds over it. The clouds are composed once from a fixed
 * seed and kept for as long as the module lives; each frame then either copies a small picture of
 * them, when the map is far away, or paints those in view directly. The drifting clouds are
 * separate: they keep no state, and their places follow from their index and the clock.
 */
interface Cloud {
  room: Rect;
  /** The middle and the radius of each puff. */
  shades: number[];
  lights: number[];
}

const SKY = ['#3f9bdc', '#56b0e8'] as const;
const SEA = { margin: 4200, seed: 90210, clusters: 420, perIsland: 34 };
/** From afar the sea is copied from a small picture; close by its few clouds are painted sharp. */
const PICTURE = { pixelsPerUnit: 0.14, belowScale: 0.14, area: worldBounds(SEA.margin + 700) };
const SHADE = { colour: '#bcd9ef', lowered: 0.28 };
const BODY = '#e9f4fc';
const LIGHT = { colour: '#ffffff', raised: 0.13, share: 0.84 };
const FLATTENED = 0.72;
const DRIFTING = 14;
const PUFFS = [
  { across: 0, down: 0, halfWidth: 42, halfHeight: 16 },
  { across: 30, down: 4, halfWidth: 28, halfHeight: 13 },
  { across: -28, down: 5, halfWidth: 26, halfHeight: 12 },
];

let clouds: Cloud[] | undefined;
let picture: HTMLCanvasElement | null | undefined;

export function drawSea(map: MapState): void {
  const { context: pen, width, height, scale } = map;
  clouds ??= composeClouds();
  const { x0, y0, x1, y1 } = PICTURE.area;
  // The sky is tied to the corners of the sea, not of the screen, so its shades move with the map.
  const [top, bottom] = [toScreen(map, { x: x0, y: y0 }), toScreen(map, { x: x1, y: y1 })];
  pen.fillStyle = skyBetween(pen, top.y, bottom.y);
  pen.fillRect(0, 0, width, height);
  // Made at the first far view and then reused. A null result counts as empty for this operator,
  // so it is tried again in the next frame while the clouds are painted directly.
  if (scale < PICTURE.belowScale) picture ??= paintedSea(clouds);
  if (scale < PICTURE.belowScale && picture) {
    pen.drawImage(picture, top.x, top.y, bottom.x - top.x, bottom.y - top.y);
    return;
  }
  const corners = [toMap(map, { x: 0, y: 0 }), toMap(map, { x: width, y: height })];
  pen.save();
  pen.translate(map.offsetX, map.offsetY);
  pen.scale(scale, scale * map.stretch);
  paintClouds(pen, clouds, { x0: corners[0].x, y0: corners[0].y, x1: corners[1].x, y1: corners[1].y });
  pen.restore();
}

function skyBetween(pen: Pen, top: number, bottom: number): CanvasGradient {
  return withStops(pen.createLinearGradient(0, top, 0, bottom), [
    [0, SKY[0]],
    [1, SKY[1]],
  ]);
}

function paintedSea(all: readonly Cloud[]): HTMLCanvasElement | null {
  const { area, pixelsPerUnit: zoom } = PICTURE;
  const [width, height] = [area.x1 - area.x0, area.y1 - area.y0].map((side) => Math.round(side * zoom));
  const pen = newSurface(width, height);
  if (!pen) return null;
  // Before the scaling, because the gradient is measured in pixels here.
  pen.fillStyle = skyBetween(pen, 0, height);
  pen.fillRect(0, 0, width, height);
  pen.scale(zoom, zoom);
  pen.translate(-area.x0, -area.y0);
  paintClouds(pen, all, area);
  return pen.canvas;
}

function paintClouds(pen: Pen, all: readonly Cloud[], { x0, y0, x1, y1 }: Rect): void {
  for (const { room, shades, lights } of all) {
    // Skips a cloud whose room misses the given area. Touching edges still count as inside.
    if (room.x1 < x0 || room.x0 > x1 || room.y1 < y0 || room.y0 > y1) continue;
    fillPuffs(pen, shades, SHADE.colour);
    fillPuffs(pen, lights, BODY);
    // Smaller and higher than the body, so the bluish body shows underneath. For a radius of 100
    // the white ends 47.5 below the middle and the body 72.
    fillPuffs(pen, lights, LIGHT.colour, LIGHT);
  }
}

function fillPuffs(
  pen: Pen,
  puffs: readonly number[],
  colour: string,
  { raised, share } = { raised: 0, share: 1 },
): void {
  pen.fillStyle = colour;
  pen.beginPath();
  // The list is flat, with x, y and radius for each puff, hence the steps of three.
  for (let index = 0; index < puffs.length; index += 3) {
    const x = puffs[index];
    const y = puffs[index + 1] - raised * puffs[index + 2];
    const radius = share * puffs[index + 2];
    pen.moveTo(x + radius, y);
    pen.ellipse(x, y, radius, FLATTENED * radius, 0, 0, TAU);
  }
  pen.fill();
}

function composeClouds(): Cloud[] {
  const { x0, y0, x1, y1 } = worldBounds(SEA.margin);
  const chance = seaChance();
  const made: Cloud[] = [];
  for (let index = 0; index < SEA.clusters; index++) {
    const [x, y] = [x0 + chance() * (x1 - x0), y0 + chance() * (y1 - y0)];
    made.push(composeCloud(x, y, 130 + chance() * 260, chance));
  }
  // Added after the scattered clusters, so these lie over them. They ring each island at 0.95 to
  // 1.25 of its half width, around a middle set somewhat lower than the island's own.
  for (const id of ISLAND_IDS) {
    const { rect } = ISLANDS[id];
    const [halfWidth, halfHeight] = [(rect.x1 - rect.x0) / 2, (rect.y1 - rect.y0) / 2];
    for (let index = 0; index < SEA.perIsland; index++) {
      const angle = chance() * TAU;
      const x = rect.x0 + halfWidth + Math.cos(angle) * halfWidth * (0.95 + chance() * 0.3);
      const y = rect.y0 + halfHeight * 1.15 + Math.sin(angle) * halfHeight * (0.9 + chance() * 0.35);
      made.push(composeCloud(x, y, 170 + chance() * 230, chance));
    }
  }
  return made;
}

/** The sea was composed with this stream. */
function seaChance(): () => number {
  let state = SEA.seed;
  return () => {
    // The product can exceed what a double holds exactly, and the rounded result is part of the
    // stream. Exact integer arithmetic, such as Math.imul, would give other numbers and another
    // sea.
    state = (state * 1103515245 + 12345) >>> 0;
    return state / 2 ** 32;
  };
}

function composeCloud(x: number, y: number, size: number, chance: () => number): Cloud {
  const count = 4 + Math.floor(chance() * 4);
  // Each call draws its own random numbers, so the shades are not a copy of the lights. They have
  // to be made first to keep the stream in order.
  const puffs = (lowered: number) =>
    Array.from({ length: count }, (_, index) => {
      // Spaces the puffs around a ring, each turned by up to half a radian so that the ring looks
      // irregular.
      const angle = (index / count) * TAU + chance() * 0.5;
      const reach = size * (0.35 + chance() * 0.35);
      const radius = size * (0.45 + chance() * 0.35);
      return [x + Math.cos(angle) * reach, y + Math.sin(angle) * reach * 0.5 + lowered * radius, radius];
    }).flat();
  const shades = puffs(SHADE.lowered);
  // A puff reaches at most 1.5 sizes from the middle, 0.7 for its place and 0.8 for its radius, so
  // a room of 1.8 holds it whole.
  return { room: grown({ x0: x, y0: y, x1: x, y1: y }, 1.8 * size), shades, lights: puffs(0) };
}

/** They drift with the screen, not with the land, which gives the view its depth. From afar they would be too large. */
export function drawDriftingClouds(map: MapState): void {
  const { context: pen, width, height, time } = map;
  const nearness = 1 - overviewBlend(map);
  if (nearness === 0) return;
  // The extra 300 give 150 on each side, more than the widest cloud reaches, so clouds enter and
  // leave out of sight.
  const lane = width + 300;
  for (let index = 0; index < DRIFTING; index++) {
    // Multiplying by a large number scatters the indices. The same index gives the same start,
    // size and speed in every frame, without anything being stored.
    const mix = (index * 2971215073) % 2 ** 32;
    const start = (mix % (2 * width)) - 0.5 * width;
    const size = 0.5 + ((mix >>> 4) % 10) / 10;
    const speed = 3 + ((mix >>> 7) % 6);
    // The remainder keeps the sign of a negative number, so the lane is added and the remainder
    // taken again. With a width of 1000, a value of -200 becomes 1100 and x is 950.
    const x = ((((start - time * speed) % lane) + lane) % lane) - 150;
    const y = 40 + ((mix >>> 9) % (0.6 * height));
    // Clouds smaller than 1 are fainter too, and all of them fade out as the view nears the
    // overview.
    pen.fillStyle = `rgba(255,255,255,${0.5 * Math.min(1, size) * nearness})`;
    pen.beginPath();
    for (const { across, down, halfWidth, halfHeight } of PUFFS) {
      pen.moveTo(x + (across + halfWidth) * size, y + down * size);
      pen.ellipse(x + across * size, y + down * size, halfWidth * size, halfHeight * size, 0, 0, TAU);
    }
    pen.fill();
  }
}
