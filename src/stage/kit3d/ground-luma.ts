// Keeps fighters readable on any ground: how bright the floor is under a point, and what outline that calls for.

import { sharedSwitch } from '../../base/platform/address';
import { clamp, smoothstep } from '../../game/core/numbers';
import { groundShade, shadeGround } from './ground-shade';
import { readPixels } from './models/stills';
import { viewerSettings } from './page/settings';

const OUTLINE_MODES = ['classic', 'glow', 'dark', 'adaptive', 'off'] as const;
export type OutlineMode = (typeof OUTLINE_MODES)[number];

const UNKNOWN_LUMA = 0.5;
const GRID_COLUMNS = 48;
/** Pictures are scaled to a square of this side to tell their brightness. */
export const SAMPLE_SIDE = 32;
const DARK = { ground: 0.45, creature: 0.34 };

let grid: { rows: number; pixels: Uint8ClampedArray; width: number; height: number } | undefined;
let address: { query: string; outline: string | null; darkRim: boolean } | undefined;
const imageLumas = new WeakMap<object, number>();

/** Reads a loaded ground picture that is stretched over an arena of the given size. */
export function buildGroundLuma(image: CanvasImageSource, width: number, height: number): void {
  const rows = Math.max(8, Math.round((GRID_COLUMNS * height) / width));
  const pixels = isLoaded(image) ? readPixels(image, GRID_COLUMNS, rows) : undefined;
  grid = pixels && { rows, pixels, width, height };
  if (pixels) shadeGround(pixels);
}

export function resetGroundLuma(): void {
  grid = undefined;
  groundShade.set(0);
}

export function groundLumaAt(x: number, y: number): number {
  if (!grid) return UNKNOWN_LUMA;
  const column = clamp(Math.floor((x / grid.width) * GRID_COLUMNS), 0, GRID_COLUMNS - 1);
  const row = clamp(Math.floor((y / grid.height) * grid.rows), 0, grid.rows - 1);
  return lumaOf(grid.pixels, row * GRID_COLUMNS + column);
}

/** Mean brightness of a picture's opaque pixels. */
export function imageLuma(image: CanvasImageSource | null | undefined): number {
  if (!image || !isLoaded(image)) return UNKNOWN_LUMA;
  const luma = imageLumas.get(image) ?? meanLuma(readPixels(image, SAMPLE_SIDE, SAMPLE_SIDE));
  imageLumas.set(image, luma);
  return luma;
}

/** `need` is 1 when creature and ground are equally bright; `pol` is 1 on dark ground, where the rim is light. */
export function rimNeed(creatureLuma: number, groundLuma: number): { need: number; pol: number } {
  return {
    need: 1 - smoothstep(0.08, 0.28, Math.abs(creatureLuma - groundLuma)),
    pol: groundLuma < DARK.ground ? 1 : 0,
  };
}

export function darkOnDark(creatureLuma: number, groundLuma: number): boolean {
  return creatureLuma >= 0 && creatureLuma < DARK.creature && groundLuma < DARK.ground;
}

export function darkRimOn(): boolean {
  return Boolean(Reflect.get(globalThis, '__darkrim') ?? addressSwitches().darkRim);
}

export function outlineMode(): OutlineMode {
  return (
    asMode(Reflect.get(globalThis, '__outline')) ??
    asMode(addressSwitches().outline) ??
    asMode(viewerSettings().outline) ??
    'adaptive'
  );
}

function asMode(value: unknown): OutlineMode | undefined {
  return OUTLINE_MODES.find((mode) => mode === value);
}

/** Asked for every fighter in every frame, so the address is parsed only when it has changed. */
function addressSwitches() {
  const query = typeof location === 'undefined' ? '' : location.search;
  if (address?.query !== query)
    address = { query, outline: sharedSwitch('outline'), darkRim: sharedSwitch('darkrim') === '1' };
  return address;
}

function isLoaded(image: CanvasImageSource): boolean {
  return !('naturalWidth' in image) || (image.complete && image.naturalWidth > 0);
}

function lumaOf(pixels: Uint8ClampedArray, pixel: number): number {
  return (0.2126 * pixels[pixel * 4] + 0.7152 * pixels[pixel * 4 + 1] + 0.0722 * pixels[pixel * 4 + 2]) / 255;
}

/** Of the opaque pixels. */
export function meanLuma(pixels: Uint8ClampedArray = new Uint8ClampedArray()): number {
  let sum = 0;
  let count = 0;
  for (let pixel = 0; pixel < pixels.length / 4; pixel++) {
    if (pixels[pixel * 4 + 3] <= 128) continue;
    sum += lumaOf(pixels, pixel);
    count++;
  }
  return count > 0 ? sum / count : UNKNOWN_LUMA;
}
