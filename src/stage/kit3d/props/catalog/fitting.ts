// How large a unit prop stands in its place, and which way round. The same place always gives the same answer.
import type { LookId } from '../../../../game/arenas/ids';
import { fract, TAU } from '../../../../game/core/numbers';
import { own } from '../../../../game/core/own';
import { ARENA_COVERS, PROP_CATALOG, type PropKey, type PropRecord } from './catalog-table';

interface CoverFit {
  /** Scale. */
  s: number;
  height: number;
  /** Toward the camera. */
  dz: number;
}

const COVER_SCALE_K = 0.96;
const COVER_HEIGHT_K = 0.56;
const COVER_DZ_K = 0.1;
export const MAX_PROP_HEIGHT = 130;

export function propRecord(key: string): PropRecord | undefined {
  return own(PROP_CATALOG, key);
}

export function arenaCover(mapId: LookId): { a: PropKey; b: PropKey } | undefined {
  return own(ARENA_COVERS, mapId);
}

export function fitArenaCover(key: PropKey, cell: number): CoverFit {
  return fitCoverCell({ height: PROP_CATALOG[key].h }, cell);
}

/** `size` is the radius of the obstacle. */
export function fitExploreProp(key: string, size: number): { s: number; height: number } | undefined {
  const record = propRecord(key);
  if (!record || !(size > 0)) return undefined;
  const s = fitPropSize({ height: record.h, radius: record.rad }, size, 1.1, MAX_PROP_HEIGHT);
  return { s, height: record.h * s };
}

export function propYaw(key: string, seed: number): number {
  return seededYaw(seed, propRecord(key)?.yaw !== 'front');
}

export function fitCoverCell(prop: { height: number }, cell: number): CoverFit {
  const s = Math.min(0.78 * COVER_SCALE_K * cell, (COVER_HEIGHT_K * cell) / prop.height);
  return { s, height: prop.height * s, dz: COVER_DZ_K * cell };
}

export function fitPropSize(
  prop: { height: number; radius: number },
  size: number,
  factor = 1.1,
  tallest = Infinity,
): number {
  return Math.min((factor * size) / Math.max(1e-6, prop.radius), tallest / prop.height);
}

/** A prop with a front turns only a little away from the camera. */
export function seededYaw(seed: number, free: boolean): number {
  const share = fract(Math.sin(12.9898 * seed + 4.1) * 43758.5453);
  return free ? share * TAU : (share - 0.5) * 1.2;
}
