// Where things lie on an island: a small raster of distances, which stay sharp however near the ground shader looks.
// Red says how near a road is, green how bare the ground, blue how near the shore, alpha how deep a pond.
import { DataTexture, LinearFilter, Vector4 } from 'three';
import { clamp01 } from '../../../../../game/core/numbers';
import { boundsOf, type Outline } from '../../../../kit3d/geometry';
import type { SanctuaryScene, SceneClearing } from '../../../protocol/sanctuary';

/** What is worn into an island's ground, in map pixels. */
export interface GroundLayers {
  roads: SanctuaryScene['roads'];
  clears: readonly SceneClearing[];
  ponds: readonly SceneClearing[];
}

export interface GroundSplat {
  texture: DataTexture;
  /** The left and upper edge on the map, and one over the width and the height. */
  box: Vector4;
}

interface Raster {
  data: Uint8Array;
  columns: number;
  rows: number;
  left: number;
  top: number;
}

/** Map pixels from a road's middle, and from the coast, at which their nearness ends. */
const ROAD_REACH = 56;
const SHORE_REACH = 72;
const CELL = 6;
const MARGIN = 40;
const [ROAD, BARE, SHORE, POND] = [0, 1, 2, 3];

/** `coast` is in map pixels. */
export function paintGroundSplat(coast: Outline, { roads, clears, ponds }: GroundLayers): GroundSplat {
  const bounds = boundsOf(coast);
  const columns = Math.ceil((bounds.width + 2 * MARGIN) / CELL);
  const rows = Math.ceil((bounds.depth + 2 * MARGIN) / CELL);
  const [left, top] = [bounds.minX - MARGIN, bounds.minY - MARGIN];
  const raster = { data: new Uint8Array(4 * columns * rows), columns, rows, left, top };

  paintLine(raster, SHORE, [...coast, coast[0]], SHORE_REACH);
  for (const road of roads)
    paintLine(
      raster,
      ROAD,
      road.map(([x, y]) => ({ x, y })),
      ROAD_REACH,
    );
  for (const clearing of clears) paintOval(raster, BARE, clearing, (reach) => clearing.k * (1 - reach));
  for (const pond of ponds) paintOval(raster, POND, pond, (reach) => 3 * (1 - reach ** 2));

  const texture = new DataTexture(raster.data, columns, rows);
  texture.magFilter = texture.minFilter = LinearFilter;
  texture.needsUpdate = true;
  return { texture, box: new Vector4(left, top, 1 / (columns * CELL), 1 / (rows * CELL)) };
}

/** Full on the line, fading to nothing at `reach`. */
function paintLine(raster: Raster, channel: number, line: Outline, reach: number): void {
  line.slice(1).forEach((to, index) => {
    const from = line[index];
    const [width, height] = [to.x - from.x, to.y - from.y];
    const square = width ** 2 + height ** 2 || 1;
    const box = {
      x0: Math.min(from.x, to.x) - reach,
      x1: Math.max(from.x, to.x) + reach,
      y0: Math.min(from.y, to.y) - reach,
      y1: Math.max(from.y, to.y) + reach,
    };
    paint(raster, channel, box, (x, y) => {
      const share = clamp01(((x - from.x) * width + (y - from.y) * height) / square);
      return 1 - Math.hypot(x - from.x - share * width, y - from.y - share * height) / reach;
    });
  });
}

/** `strengthAt` gets 0 in the middle and 1 on the rim. */
function paintOval(
  raster: Raster,
  channel: number,
  { x, y, rx, ry }: SceneClearing,
  strengthAt: (reach: number) => number,
): void {
  const box = { x0: x - rx, x1: x + rx, y0: y - ry, y1: y + ry };
  paint(raster, channel, box, (atX, atY) => {
    const reach = Math.hypot((atX - x) / rx, (atY - y) / ry);
    return reach < 1 ? strengthAt(reach) : 0;
  });
}

/** Keeps the strongest of what is painted on a cell. */
function paint(
  { data, columns, rows, left, top }: Raster,
  channel: number,
  box: { x0: number; x1: number; y0: number; y1: number },
  strengthAt: (x: number, y: number) => number,
): void {
  const cellOf = (place: number, start: number, count: number) =>
    Math.min(count, Math.max(0, Math.floor((place - start) / CELL)));
  const [firstColumn, lastColumn] = [cellOf(box.x0, left, columns), cellOf(box.x1 + CELL, left, columns)];
  const [firstRow, lastRow] = [cellOf(box.y0, top, rows), cellOf(box.y1 + CELL, top, rows)];
  for (let row = firstRow; row < lastRow; row++) {
    for (let column = firstColumn; column < lastColumn; column++) {
      const strength = strengthAt(left + (column + 0.5) * CELL, top + (row + 0.5) * CELL);
      const cell = 4 * (row * columns + column) + channel;
      data[cell] = Math.max(data[cell], 255 * clamp01(strength));
    }
  }
}
