// How a host tells the creature viewer where the art, or the platform under it, lies inside the frame.
import { isRecord } from '../../../game/core/records';

/** Centre and half width as shares of the frame; `ratio` is height to width. */
export type PlatformEllipse = Readonly<Record<(typeof PLATFORM_FIELDS)[number], number>>;
/** The art square's size as shares of the frame, and its centre from -1 to 1 with y upwards. */
export type TileFraming = Readonly<Record<(typeof TILE_FIELDS)[number], number>>;
/** The art's box as shares of the frame. */
export type ImageBox = Readonly<Record<(typeof IMAGE_FIELDS)[number], number>>;
/** A figure's edges as shares of a frame or picture, from the top left. */
export type FigureBox = Readonly<Record<(typeof FIGURE_FIELDS)[number], number>>;

export const PREVIEW_KINDS = ['basic', 'special', 'super'] as const;
export type PreviewKind = (typeof PREVIEW_KINDS)[number];

export const PLATFORM_FIELDS = ['cx', 'cy', 'rx', 'ratio'] as const;
export const TILE_FIELDS = ['sx', 'sy', 'cx', 'cy'] as const;
export const IMAGE_FIELDS = ['x', 'y', 'w', 'h'] as const;
export const FIGURE_FIELDS = ['x0', 'x1', 'y0', 'y1'] as const;

export const DEFAULT_PLATFORM: PlatformEllipse = { cx: 0.5, cy: 0.84, rx: 0.36, ratio: 0.3 };
export const DEFAULT_TILE: TileFraming = { sx: 1, sy: 1, cx: 0, cy: 0 };
/** Where the feet stand in a still, until a viewer has measured it. */
export const USUAL_FEET = 0.92;
export const USUAL_MORPH_SECONDS = 3.8;

// Each reader takes a record, a list, or numbers joined by commas, and gives null for anything unusable.

export function platformOf(value: unknown): PlatformEllipse | null {
  const [cx, cy, rx, ratio] = numbersOf(value, PLATFORM_FIELDS);
  return rx > 0 ? { cx, cy, rx, ratio } : null;
}

export function tileOf(value: unknown): TileFraming | null {
  const [sx, sy, cx, cy] = numbersOf(value, TILE_FIELDS);
  return sx > 0 && sy > 0 ? { sx, sy, cx, cy } : null;
}

export function imageBoxOf(value: unknown): ImageBox | null {
  const [x, y, w, h] = numbersOf(value, IMAGE_FIELDS);
  return w > 0 && h > 0 ? { x, y, w, h } : null;
}

export function figureBoxOf(value: unknown): FigureBox | null {
  const [x0, x1, y0, y1] = numbersOf(value, FIGURE_FIELDS);
  return x1 >= x0 ? { x0, x1, y0, y1 } : null;
}

export function joined<Field extends string>(
  record: Readonly<Record<Field, number>>,
  fields: readonly Field[],
  decimals: number,
): string {
  return fields.map((field) => record[field].toFixed(decimals)).join(',');
}

function numbersOf(value: unknown, fields: readonly string[]): number[] {
  const given = typeof value === 'string' ? value.split(',').map(Number.parseFloat) : value;
  const list: unknown =
    isRecord(given) && !Array.isArray(given) ? fields.map((field) => given[field]) : given;
  return Array.isArray(list) && list.length === fields.length && list.every(Number.isFinite) ? list : [];
}
