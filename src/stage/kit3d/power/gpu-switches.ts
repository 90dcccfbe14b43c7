// Address switches for trying renderer and governor variants on a device.
import { powerState } from './power-state';

const FLOOR_RANGE = { least: 0.3, most: 1.5 };

const pageQuery = (): string => (typeof location === 'undefined' ? '' : location.search);

export function gpuFeature(name: 'fxaa' | 'shadow' | 'gov', query = pageQuery()): boolean {
  const list = new URLSearchParams(query).get('gpu')?.split(',') ?? [];
  return !list.includes('off') && (list.includes('all') || list.includes(name));
}

export function thermalGovOn(query = pageQuery()): boolean {
  return new URLSearchParams(query).has('gpu') ? gpuFeature('gov', query) : powerState().thermalGov;
}

/** The governor's pixel-ratio floor factor, when the address asks for one. */
export function govFloor(sharp: number, query = pageQuery()): number | undefined {
  const value = new URLSearchParams(query).get('govfloor') ?? 'stock';
  if (value === 'sharp') return sharp;
  const factor = Number.parseFloat(value);
  return factor >= FLOOR_RANGE.least && factor <= FLOOR_RANGE.most ? factor : undefined;
}
