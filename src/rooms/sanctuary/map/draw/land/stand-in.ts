// An island drawn by hand, for as long as there is no picture of it: a worn top on a block of hanging rock.

import { mixColours, withOpacity } from '../../../../../game/core/colour';
import { lerp, TAU } from '../../../../../game/core/numbers';
import { hashText, randomStream } from '../../../../../game/core/rng';
import {
  EARTH_COAST,
  ISLANDS,
  type IslandId,
  islandCenter,
  toCoast,
} from '../../../../../game/meta/sanctuary/islands';
import { boundsOf, gridOver, type Point } from '../../../../../game/meta/sanctuary/shapes';
import { INK, newSurface, type Pen } from '../../../../../stage/fx2d/canvas';
import { strokeWith } from '../../../../../stage/fx2d/strokes';
import { LAND_PALETTES, type LandPalette } from './palettes';

/**
 * Paints a whole island onto a canvas of its own, in map units shifted so that the island's
 * rectangle fills it. The work goes from back to front: the hanging rock, the band of soil under
 * the rim, then the ground on top, all from one smoothed outline. The random stream is seeded from
 * the island's id, so the same island comes out alike each time. Rock and ground share that
 * stream, and a change to the draws of the rock therefore also rearranges the ground.
 */
export const STAND_IN_PIXELS_PER_UNIT = 0.8;
const ROCK = { slices: 44, drop: 330, taper: 0.62, strata: 5 };
const SOIL_DROP = 26;
const EDGE = 9;
const GROUND = { patches: 46, step: 34, strokeLength: 9 };

export function paintedIsland(id: IslandId): HTMLCanvasElement | null {
  const { rect } = ISLANDS[id];
  const [width, height] = [rect.x1 - rect.x0, rect.y1 - rect.y0].map((side) =>
    Math.round(side * STAND_IN_PIXELS_PER_UNIT),
  );
  const pen = newSurface(width, height);
  // Without a drawing surface there is no island, and the caller has to cope with null.
  if (!pen) return null;
  pen.scale(STAND_IN_PIXELS_PER_UNIT, STAND_IN_PIXELS_PER_UNIT);
  // Puts the rectangle's upper left corner at pixel 0, so everything after this can use map
  // coordinates.
  pen.translate(-rect.x0, -rect.y0);
  const coast = id === 'earth' ? EARTH_COAST : ISLANDS[id].outline.map((point) => toCoast(id, point));
  const top = smoothOutline(coast);
  const palette = LAND_PALETTES[id];
  const chance = randomStream(hashText(`land ${id}`));
  paintRock(pen, top, islandCenter(id), palette, chance);
  paintEdge(pen, top, palette);
  paintGround(pen, top, coast, palette, chance);
  return pen.canvas;
}

/** Through the middle of every side, so that no corner is left. */
function smoothOutline(coast: readonly Point[]): Path2D {
  const path = new Path2D();
  const middle = (index: number) => {
    const [from, to] = [coast[index % coast.length], coast[(index + 1) % coast.length]];
    return { x: (from.x + to.x) / 2, y: (from.y + to.y) / 2 };
  };
  const start = middle(0);
  path.moveTo(start.x, start.y);
  // Runs one past the last index on purpose: the wrapped round bends around corner 0 and closes
  // the curve smoothly.
  for (let index = 1; index <= coast.length; index++) {
    const corner = coast[index % coast.length];
    const next = middle(index);
    path.quadraticCurveTo(corner.x, corner.y, next.x, next.y);
  }
  path.closePath();
  return path;
}

/** Slices of the outline from the tip up: each lies higher, is wider and a little lighter. */
function paintRock(
  pen: Pen,
  top: Path2D,
  center: Point,
  { rock, deep }: LandPalette,
  chance: () => number,
): void {
  // Starts at the deepest slice, so that each higher one covers it. The loop stops at 1 because
  // the top itself is painted later.
  for (let slice = ROCK.slices; slice > 0; slice--) {
    const depth = slice / ROCK.slices;
    const ledge = slice % ROCK.strata === 0 ? 0.018 : 0;
    // The power keeps the block broad for long and narrows it quickly near the tip: half way down
    // the size is about 0.82, at the bottom 0.38. Every fifth slice is a touch smaller and darker,
    // which reads as a layer in the rock.
    const size = 1 - ROCK.taper * depth ** 1.8 - ledge + 0.012 * (chance() - 0.5);
    pen.save();
    // Moving to the centre, scaling and moving back shrinks the slice around the island's centre
    // instead of around the map's origin.
    pen.translate(center.x + 10 * (chance() - 0.5), center.y + ROCK.drop * depth);
    pen.scale(size, size);
    pen.translate(-center.x, -center.y);
    pen.fillStyle = mixColours(rock, deep, depth ** 0.8 + (ledge > 0 ? 0.08 : 0));
    pen.fill(top);
    pen.restore();
  }
  // Only the horizontal extent is used, 900 to either side of the centre; the heights given here
  // do not matter.
  const { x0, x1 } = boundsOf([center, { x: center.x - 900, y: 0 }, { x: center.x + 900, y: 0 }]);
  const shade = pen.createLinearGradient(x0, 0, x1, 0);
  shade.addColorStop(0, 'rgba(255,236,200,0.22)');
  shade.addColorStop(0.45, 'rgba(0,0,0,0)');
  shade.addColorStop(1, 'rgba(16,10,34,0.45)');
  pen.save();
  // Colours only what is already painted and leaves the surroundings transparent. It runs before
  // edge and ground, which so keep their own colours.
  pen.globalCompositeOperation = 'source-atop';
  pen.fillStyle = shade;
  pen.fillRect(x0, center.y - 1200, x1 - x0, 2400);
  pen.restore();
}

function paintEdge(pen: Pen, top: Path2D, { soil, dark }: LandPalette): void {
  pen.lineJoin = 'round';
  // The ink is stroked and then covered by the soil at the same drop, leaving half the line as a
  // rim. The last copy hangs only 14.3 low, so the plain soil stays visible as a strip beneath it.
  for (const [drop, colour] of [
    [SOIL_DROP, INK],
    [SOIL_DROP, soil],
    [SOIL_DROP * 0.55, mixColours(soil, dark, 0.5)],
  ] as const) {
    pen.save();
    pen.translate(0, drop);
    pen.fillStyle = colour;
    if (colour === INK) {
      pen.strokeStyle = INK;
      pen.lineWidth = EDGE;
      pen.stroke(top);
    }
    pen.fill(top);
    pen.restore();
  }
}

function paintGround(
  pen: Pen,
  top: Path2D,
  coast: readonly Point[],
  palette: LandPalette,
  chance: () => number,
): void {
  const { x0, y0, x1, y1 } = boundsOf(coast);
  const anywhere = () => ({ x: lerp(x0, x1, chance()), y: lerp(y0, y1, chance()) });
  pen.strokeStyle = INK;
  pen.lineWidth = 2 * EDGE;
  // Stroked before the clip, which would cut off the outer half. The ground then hides the inner
  // half, and 9 remain outside.
  pen.stroke(top);
  pen.save();
  pen.clip(top);
  pen.fillStyle = palette.ground;
  pen.fillRect(x0, y0, x1 - x0, y1 - y0);
  for (let index = 0; index < GROUND.patches; index++) {
    const { x, y } = anywhere();
    const size = 60 + 130 * chance();
    pen.fillStyle = withOpacity(index % 2 ? palette.light : palette.dark, 0.16);
    pen.beginPath();
    pen.ellipse(x, y, size, 0.55 * size, 0.6 * (chance() - 0.5), 0, TAU);
    pen.fill();
  }
  paintBorder(pen, top, palette);
  // Shifting each grid point by up to half a step breaks up the rows while keeping the cover even.
  // Points off the land are clipped away, but they still use up random numbers.
  for (const { x, y } of gridOver({ x0, y0, x1, y1 }, GROUND.step)) {
    const spot = { x: x + GROUND.step * (chance() - 0.5), y: y + GROUND.step * (chance() - 0.5) };
    // One draw decides: about 34 in 100 places get a tuft, 5 a spot and the rest stay empty.
    const kind = chance();
    if (kind < 0.34) paintTuft(pen, spot, palette.strokes, chance());
    else if (kind > 0.95) paintSpot(pen, spot, palette.spots[Math.floor(chance() * palette.spots.length)]);
  }
  pen.restore();
}

/** Light falls from the upper left: that rim is bright, the opposite one lies in shade. */
function paintBorder(pen: Pen, top: Path2D, { light, dark }: LandPalette): void {
  // Relies on the clip set by the caller. Moved up and left, the dark outline falls inside the
  // land at the lower right; the light one, moved the other way, shows at the upper left and is
  // cut off opposite.
  for (const [shift, colour, width] of [
    [-11, withOpacity(dark, 0.55), 44],
    [9, withOpacity(light, 0.9), 16],
  ] as const) {
    pen.save();
    pen.translate(shift, shift);
    pen.strokeStyle = colour;
    pen.lineWidth = width;
    pen.stroke(top);
    pen.restore();
  }
}

function paintTuft(pen: Pen, { x, y }: Point, colour: string, lean: number): void {
  pen.beginPath();
  for (const side of [-1, 0, 1]) {
    pen.moveTo(x + 2 * side, y);
    // The lean moves all three tips together by up to 2 to either side, and the middle blade is
    // 11.7 tall against 9.
    pen.lineTo(x + (5 * side + 4 * (lean - 0.5)), y - GROUND.strokeLength * (side === 0 ? 1.3 : 1));
  }
  pen.lineCap = 'round';
  strokeWith(pen, withOpacity(colour, 0.5), 2.6);
}

function paintSpot(pen: Pen, { x, y }: Point, colour: string): void {
  pen.fillStyle = colour;
  pen.beginPath();
  for (const [across, down] of [
    [0, -3.4],
    [3.4, 0],
    [0, 3.4],
    [-3.4, 0],
  ]) {
    // Starts a new piece at the circle's own first point, so no line joins it to the previous
    // petal.
    pen.moveTo(x + across + 3, y + down);
    pen.arc(x + across, y + down, 3, 0, TAU);
  }
  pen.fill();
}
