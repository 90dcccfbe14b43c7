// Noise and cell patterns. A `period` (in cells) makes a pattern tile.
import { latticeHash, valueNoise } from '../../src/game/core/noise';

export interface Cell {
  /** Where the cell's own point lies. */
  x: number;
  y: number;
  /** A number from 0 to 1 that belongs to the cell. */
  lot: number;
  /** Distance to the nearest joint, and the direction towards it. */
  edge: number;
  towardsX: number;
  towardsY: number;
}

const NO_PERIOD = 4096;

export const newCell = (): Cell => ({ x: 0, y: 0, lot: 0, edge: 0, towardsX: 0, towardsY: 0 });

export function lot(column: number, row: number, seed: number, period = NO_PERIOD): number {
  const wrappedColumn = (column + period * 64) % period;
  const wrappedRow = (row + period * 64) % period;
  return latticeHash(wrappedColumn, wrappedRow, seed);
}

/** Smooth value noise from 0 to 1. */
export function noise(x: number, y: number, seed: number, period = NO_PERIOD): number {
  return valueNoise(x, y, seed, period === NO_PERIOD ? lot : (column, row) => lot(column, row, seed, period));
}

/** Two turned layers of noise, which hides the grid that one alone shows. */
export function clouds(x: number, y: number, seed: number): number {
  return (
    0.62 * noise(0.83 * x + 0.56 * y, 0.83 * y - 0.56 * x, seed) +
    0.38 * noise(x * 1.9 - y * 0.7, y * 1.9 + x * 0.7, seed + 1)
  );
}

const pointsX = new Float64Array(9);
const pointsY = new Float64Array(9);

/** Distance to the nearest of scattered points: round humps that meet in creases. */
export function humps(x: number, y: number, seed: number, period = NO_PERIOD): number {
  const nearest = scatterAround(x, y, seed, period);
  return Math.sqrt((pointsX[nearest] - x) ** 2 + (pointsY[nearest] - y) ** 2);
}

/** Irregular stones of about `size`, with straight joints; `roundness` is that of their corners, as a share of it. */
export function cobbles(
  worldX: number,
  worldY: number,
  size: number,
  seed: number,
  cell: Cell,
  period = NO_PERIOD,
  roundness = 0.1,
): Cell {
  const x = worldX / size;
  const y = worldY / size;
  const nearest = scatterAround(x, y, seed, period);
  const ownX = pointsX[nearest];
  const ownY = pointsY[nearest];
  cell.edge = Infinity;
  for (let other = 0; other < 9; other++) {
    if (other === nearest) continue;
    const dx = pointsX[other] - ownX;
    const dy = pointsY[other] - ownY;
    const apart = Math.sqrt(dx * dx + dy * dy);
    const edge = (apart / 2 - ((x - ownX) * dx + (y - ownY) * dy) / apart) * size;
    joint(cell, edge, dx / apart, dy / apart, size * roundness);
  }
  cell.x = ownX * size;
  cell.y = ownY * size;
  cell.lot = lot(Math.floor(ownX), Math.floor(ownY), seed + 2, period);
  return cell;
}

/** Square-cut slabs in courses, each course shifted against the last. */
export function slabs(
  x: number,
  y: number,
  width: number,
  height: number,
  seed: number,
  cell: Cell,
  period = NO_PERIOD,
): Cell {
  const row = Math.floor(y / height);
  const shift = (row & 1) * 0.5;
  const column = Math.floor(x / width + shift);
  cell.x = (column + 0.5 - shift) * width;
  cell.y = (row + 0.5) * height;
  cell.lot = lot(column, row, seed, period);
  cell.edge = Infinity;
  joint(cell, width / 2 - Math.abs(x - cell.x), Math.sign(x - cell.x), 0, height * 0.16);
  joint(cell, height / 2 - Math.abs(y - cell.y), 0, Math.sign(y - cell.y), height * 0.16);
  return cell;
}

/** Slabs in circles round the origin. */
export function circles(x: number, y: number, course: number, seed: number, cell: Cell): Cell {
  const radius = Math.sqrt(x * x + y * y) || 1;
  const ring = Math.floor(radius / course);
  const count = Math.max(1, ring * 4 + (ring > 0 ? 4 : 0));
  const turns = (Math.atan2(y, x) / (2 * Math.PI) + 1) * count + (ring & 1) * 0.5;
  const along = turns - Math.floor(turns) - 0.5;
  const outwards = radius - (ring + 0.5) * course;
  const middle = ((Math.floor(turns) + 0.5 - (ring & 1) * 0.5) / count) * 2 * Math.PI;
  cell.x = Math.cos(middle) * (ring + 0.5) * course;
  cell.y = Math.sin(middle) * (ring + 0.5) * course;
  cell.lot = lot(Math.floor(turns) % count, ring, seed);
  cell.edge = Infinity;
  const side = ring === 0 ? 1 : Math.sign(outwards);
  joint(cell, course / 2 - outwards * side, (side * x) / radius, (side * y) / radius, course * 0.16);
  if (ring === 0) return cell;
  const toJoint = ((0.5 - Math.abs(along)) * 2 * Math.PI * radius) / count;
  joint(cell, toJoint, (-Math.sign(along) * y) / radius, (Math.sign(along) * x) / radius, course * 0.16);
  return cell;
}

/** The lesser of two distances, with the corner between them rounded by `softness`. */
export function softMin(a: number, b: number, softness: number): number {
  const overlap = Math.max(0, softness - Math.abs(a - b));
  return Math.min(a, b) - (overlap * overlap) / (4 * softness);
}

function joint(cell: Cell, edge: number, towardsX: number, towardsY: number, softness: number): void {
  if (edge < cell.edge) {
    cell.towardsX = towardsX;
    cell.towardsY = towardsY;
  }
  cell.edge = softMin(cell.edge, edge, softness * 2);
}

function scatterAround(x: number, y: number, seed: number, period: number): number {
  let nearest = 0;
  let least = Infinity;
  for (let index = 0; index < 9; index++) {
    const column = Math.floor(x) + (index % 3) - 1;
    const row = Math.floor(y) + Math.floor(index / 3) - 1;
    const chance = lot(column, row, seed, period);
    pointsX[index] = column + 0.14 + 0.72 * chance;
    pointsY[index] = row + 0.14 + 0.72 * ((chance * 4093) % 1);
    const squared = (pointsX[index] - x) ** 2 + (pointsY[index] - y) ** 2;
    if (squared >= least) continue;
    least = squared;
    nearest = index;
  }
  return nearest;
}
