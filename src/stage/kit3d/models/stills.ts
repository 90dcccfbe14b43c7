// Flat pictures of creatures: stills rendered from the models, and the painted art behind them.
import { clamp } from '../../../game/core/numbers';
import { own } from '../../../game/core/own';
import { isRecord, setFields } from '../../../game/core/records';
import { CREATURE_MODEL_BASE, hasModel, modelVariantId, stageLetter } from './catalog';
import { fetchList } from './fetch-list';

/** Top, bottom, left and right edge of a picture's opaque part, as shares of its height and width. */
export interface OpaqueBox {
  readonly t: number;
  readonly b: number;
  readonly l: number;
  readonly r: number;
}

export const DEFAULT_OPAQUE_BOX: OpaqueBox = { t: 0.06, b: 0.94, l: 0.06, r: 0.94 };
/** Pictures are scaled to a square of this side to find their opaque part. */
export const SCAN_SIDE = 96;
const OPAQUE_ABOVE = 40;
const SMALL_STILL = 512;

let manifests: Promise<unknown> | undefined;
let stillIds: ReadonlySet<unknown> | undefined;
let stillSources: Record<string, unknown> = {};

/** The stills worth trying, best first. Until the manifests have arrived, none is ruled out. */
export function stillUrls(species: string, stage?: number, size = SMALL_STILL): string[] {
  void loadStillManifests();
  if (!hasModel(species) || keepsPaintedArt(species)) return [];
  const ids = [...new Set([modelVariantId(species, stage), species])].filter(
    (id) => stillIds?.has(id) ?? true,
  );
  return ids.map((id) => `${CREATURE_MODEL_BASE}${id}${size > SMALL_STILL ? '.still' : '.still-s'}.webp`);
}

export function paintedArtPath(species: string, stage?: number): string {
  return `/assets/creatures/${encodeURIComponent(species)}-${stageLetter(stage)}.webp`;
}

/** Every picture of a creature, best first. */
export function pictureUrls(species: string, stage?: number): string[] {
  return [...stillUrls(species, stage), paintedArtPath(species, stage)];
}

export function keepsPaintedArt(species: string): boolean {
  return own(stillSources, species) === 'painted';
}

/** Settles after the first try. */
export async function loadStillManifests(): Promise<void> {
  if (typeof location === 'undefined' || !/^https?:$/.test(location.protocol)) return;
  manifests ??= Promise.all([
    fetchList('/3d/stills.json', (ids) => {
      if (Array.isArray(ids)) stillIds = new Set(ids);
    }),
    fetchList(`${CREATURE_MODEL_BASE}still-source.json`, (sources) => {
      if (isRecord(sources)) stillSources = sources;
    }),
  ]);
  await manifests;
}

export function alphaBounds(image: CanvasImageSource): OpaqueBox {
  const pixels = readPixels(image, SCAN_SIDE, SCAN_SIDE);
  return pixels ? opaqueBoxOf(pixels, SCAN_SIDE) : DEFAULT_OPAQUE_BOX;
}

export function opaqueBoxOf(pixels: Uint8ClampedArray, side: number): OpaqueBox {
  const box = { t: 1, b: 0, l: 1, r: 0 };
  for (let i = 0; i < side * side; i++) {
    if (pixels[i * 4 + 3] <= OPAQUE_ABOVE) continue;
    const row = Math.floor(i / side);
    box.t = Math.min(box.t, row / side);
    box.b = Math.max(box.b, (row + 1) / side);
    box.l = Math.min(box.l, (i % side) / side);
    box.r = Math.max(box.r, ((i % side) + 1) / side);
  }
  return box.b > 0 ? box : DEFAULT_OPAQUE_BOX;
}

/** By how much the second picture must grow to look as large as the first. */
export function boxSizeRatio(first: OpaqueBox, second: OpaqueBox): number {
  const area = (box: OpaqueBox): number => Math.max(0.001, (box.r - box.l) * (box.b - box.t));
  return clamp(Math.sqrt(area(first) / area(second)), 0.4, 1.5);
}

/** The picture scaled to the given size as RGBA bytes, or nothing when it cannot be read back. */
export function readPixels(
  image: CanvasImageSource,
  width: number,
  height: number,
): Uint8ClampedArray | undefined {
  try {
    const canvas = setFields(document.createElement('canvas'), { width, height });
    const context = canvas.getContext('2d', { willReadFrequently: true });
    context?.drawImage(image, 0, 0, width, height);
    return context?.getImageData(0, 0, width, height).data;
  } catch {
    return undefined; // every caller has a neutral answer for an unreadable picture
  }
}
