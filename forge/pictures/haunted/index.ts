// The pictures of the haunted house: the hall, and all that stands or floats in it.
import { MAP } from '../../../src/game/meta/haunted/hall';
import { transformed } from '../drawing';
import type { Composition } from '../landscape/composition';
import { ESCAPE_SCENE } from './escape-scene';
import { paintHall } from './hall';
import { THINGS } from './things';

/**
 * Lists the haunted pictures as output paths with functions that paint them, so no picture is
 * drawn until its `paint` is called. The hall is painted at two pixels per unit, and once more for
 * the card. Each entry of `THINGS` becomes a file named after its key.
 */
const GRID = 64;
/** The part of the hall that the world map's card shows. */
const CARD = { left: 400, width: 360 };
const PIXELS_PER_UNIT = { hall: 2, thing: 4 };

export const HAUNTED_BACKDROPS: Record<string, Composition> = {
  'assets/backgrounds/haunted-escape.webp': ESCAPE_SCENE,
};

export const HAUNTED_PICTURES = [
  {
    path: MAP.picture,
    paint: () => svg(paintHall(), [0, MAP.width, MAP.height], PIXELS_PER_UNIT.hall),
    quality: 84,
  },
  {
    path: 'assets/haunted/maps/card.webp',
    // Shifting the hall left by 400 and showing 360 units leaves the strip from x 400 to 760, at
    // full height.
    paint: () => svg(transformed(`translate(${-CARD.left})`, paintHall()), [0, CARD.width, MAP.height], 1),
    quality: 80,
  },
  ...Object.entries(THINGS).map(([name, { draw, top = 0 }]) => ({
    path: `assets/haunted/${name}.webp`,
    // A `top` of 21 gives a view of 64 by 43 units that starts at y 21, hence 256 by 172 pixels.
    // The thing keeps its scale and its lower edge.
    paint: () => svg(draw(), [top, GRID, GRID - top], PIXELS_PER_UNIT.thing),
    quality: 88,
  })),
];

function svg(shapes: string, [top, width, height]: number[], scale: number): Buffer {
  const measures = `viewBox="0 ${top} ${width} ${height}" width="${width * scale}" height="${height * scale}"`;
  return Buffer.from(`<svg xmlns="http://www.w3.org/2000/svg" ${measures}>${shapes}</svg>`);
}
