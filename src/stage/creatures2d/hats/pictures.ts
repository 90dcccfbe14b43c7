// The hats' pictures, and the copies that are worn: shrunk to one of eight widths, with the opening rubbed out.

import { assetUrl } from '../../../base/platform/assets';
import { own } from '../../../game/core/own';
import { setFields } from '../../../game/core/records';
import { attempt } from '../../../game/core/report';
import { fillOval, isLoaded, newSurface, type Pen, withStops } from '../../fx2d/canvas';
import { ids } from './catalogue';
import { type HatSeat, SEAT } from './seats';

interface HatCopy {
  readonly canvas: HTMLCanvasElement;
  /** Its pixels for one of the picture. */
  readonly k: number;
}

const WIDTHS = [32, 48, 64, 96, 128, 192, 256, 384];
const OVERLAY_WIDTH = 256;
const RETRY_AFTER_MS = 30_000;
/** The cut fades in between these heights, in upright radii of the opening. */
const CUT = { from: -0.4, to: 0.5 };

const pictures = new Map<string, HTMLImageElement>();
const copies = new Map<string, HatCopy>();
const overlays = new Map<string, string>();
let base = '';

export function iconPath(id: string): string {
  return `assets/icons/season2/hats/${encodeURIComponent(id)}.webp`;
}

export function iconSrc(id: string): string {
  return withBase(iconPath(id));
}

export function withBase(path: string): string {
  return base ? base + path : assetUrl(path);
}

/** Puts a prefix before every picture's path, in place of the game's own address. */
export function setBase(prefix?: string | null): void {
  base = prefix ?? '';
  for (const kept of [pictures, copies, overlays]) kept.clear();
}

export function preload(): void {
  ids.forEach(pictureOf);
}

export function ready(id: string): boolean {
  return isLoaded(pictureOf(id));
}

export function wornCopy(id: string, wantedWidth: number): HatCopy | undefined {
  const picture = pictureOf(id);
  if (!isLoaded(picture)) return undefined;
  const width = Math.min(
    picture.naturalWidth,
    WIDTHS.find((bucket) => bucket >= wantedWidth) ?? Math.max(...WIDTHS),
  );
  const key = `${id}|${width}`;
  if (copies.has(key)) return copies.get(key);
  const pen = shrunk(picture, picture.naturalWidth, picture.naturalHeight, width);
  if (!pen) return undefined;
  const copy = { canvas: pen.canvas, k: width / picture.naturalWidth };
  const cut = own(SEAT, id)?.cut;
  if (cut) cutOpening(pen, cut, copy.k);
  copies.set(key, copy);
  return copy;
}

/** The worn copy as an address for markup; the uncut picture until that can be made. */
export function overlaySrc(id: string): string {
  const address =
    overlays.get(id) ?? attempt('hats.overlay', () => wornCopy(id, OVERLAY_WIDTH)?.canvas.toDataURL());
  if (address) overlays.set(id, address);
  return address ?? iconSrc(id);
}

function pictureOf(id: string): HTMLImageElement | undefined {
  if (pictures.has(id) || typeof Image === 'undefined') return pictures.get(id);
  const picture = setFields(new Image(), { decoding: 'async' });
  const request = () => setFields(picture, { src: iconSrc(id) });
  picture.addEventListener('error', () => setTimeout(request, RETRY_AFTER_MS), { once: true });
  pictures.set(id, request());
  return picture;
}

/** In halves: one long step would skip pixels and leave the outline ragged. */
function shrunk(source: CanvasImageSource, width: number, height: number, target: number): Pen | null {
  const step = Math.max(width / 2, target);
  const pen = newSurface(Math.round(step), Math.round((height * step) / width));
  if (!pen) return null;
  pen.imageSmoothingQuality = 'high';
  pen.drawImage(source, 0, 0, pen.canvas.width, pen.canvas.height);
  return step === target ? pen : shrunk(pen.canvas, step, (height * step) / width, target);
}

function cutOpening(pen: Pen, [x, y, radiusX, radiusY, turn]: NonNullable<HatSeat['cut']>, k: number): void {
  const strength = withStops(pen.createLinearGradient(0, CUT.from, 0, CUT.to), [
    [0, 'rgba(0,0,0,0)'],
    [1, '#000'],
  ]);
  pen.scale(k, k);
  pen.translate(x, y);
  pen.rotate(turn);
  pen.globalCompositeOperation = 'destination-out';
  fillOval(pen, strength, 0, 0, radiusX, radiusY);
}
