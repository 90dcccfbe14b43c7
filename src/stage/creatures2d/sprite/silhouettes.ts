// Pictures made from a creature's outline: its cast shadow, its halo and its crescent of light. They are costly,
// so the latest 80 are kept.
import { clamp } from '../../../game/core/numbers';
import { newSurface, type Paint, type Pen, withStops } from '../../fx2d/canvas';
import { drawSquare, feetBelowAnchor } from './figure';

/**
 * The mask holds the art itself, mirrored where needed. The shadow is a smaller, tinted copy. The
 * rim is added later by `rimOf`, for one colour at a time.
 */
export interface Silhouette {
  /** Its pixels for one side of the art square. */
  readonly density: number;
  readonly mask: HTMLCanvasElement;
  readonly shadow: HTMLCanvasElement;
  rim?: { colour: string; halo: HTMLCanvasElement; crescent: HTMLCanvasElement };
}

/** Around the anchor, in sides of the art square. */
const BOX = { left: 0.9, top: 1.05, width: 1.8, height: 1.65 };
/**
 * Pixels of room on every side of the box, since the halo's copies of the mask are shifted
 * outwards.
 */
const MARGIN = 3;
const SHADOW = { density: 0.4, least: 12, most: 72, fadesOver: 0.95 };
/** Offsets in device pixels. */
const HALO = { offset: 1.4, opacity: 0.28 };
const CRESCENT = { offset: 2.2, colour: 'rgb(255,244,222)' };
const MOST_KEPT = 80;

/**
 * A Map keeps the order of insertion, so the first key is the one that has gone unused the
 * longest.
 */
const kept = new Map<string, Silhouette>();
/**
 * Numbers the images so that they can be part of a text key. Being weak, the map does not keep an
 * image alive.
 */
const imageIds = new WeakMap<HTMLImageElement, number>();
let lastImageId = 0;

export function keptSilhouette(
  image: HTMLImageElement,
  density: number,
  mirror: number,
): Silhouette | undefined {
  if (!imageIds.has(image)) imageIds.set(image, ++lastImageId);
  const key = `${imageIds.get(image)}|${density}|${mirror}`;
  const silhouette = kept.get(key) ?? makeSilhouette(image, density, mirror);
  // Deleting and setting again moves the key to the end, marking it as just used. One call adds at
  // most one entry, so removing one is enough to stay within the limit.
  kept.delete(key);
  if (silhouette) kept.set(key, silhouette);
  if (kept.size > MOST_KEPT) kept.delete(kept.keys().next().value ?? '');
  return silhouette;
}

export function makeSilhouette(
  image: HTMLImageElement,
  density: number,
  mirror: number,
): Silhouette | undefined {
  // A density of 100 gives 180 + 6 by 165 + 6 pixels.
  const mask = newSurface(
    Math.ceil(BOX.width * density) + 2 * MARGIN,
    Math.ceil(BOX.height * density) + 2 * MARGIN,
  );
  if (!mask) return undefined;
  mask.translate(MARGIN + BOX.left * density, MARGIN + BOX.top * density);
  // The anchor is at the middle of the box's width, 0.9 of 1.8, so the mirrored art has the same
  // room as the unmirrored.
  mask.scale(mirror, 1);
  drawSquare(mask, image, density);

  // Usually 0.4 of the mask's size, within limits: a density of 200 would give 80 pixels a side,
  // is held at 72 and shrinks by 0.36, while one of 24 is raised from 9.6 to 12 and shrinks by
  // 0.5.
  const shrink = clamp(SHADOW.density * density, SHADOW.least, SHADOW.most) / density;
  const shadow = newSurface(Math.ceil(mask.canvas.width * shrink), Math.ceil(mask.canvas.height * shrink));
  if (!shadow) return undefined;
  shadow.drawImage(mask.canvas, 0, 0, shadow.canvas.width, shadow.canvas.height);
  // The row of the feet in the shadow's own pixels. The tint is full there and weakens to 0.3 on
  // the way up, so the cast shadow is faintest at the head.
  const feet = (MARGIN + (BOX.top + feetBelowAnchor(image)) * density) * shrink;
  const fade = shadow.createLinearGradient(0, feet, 0, feet - SHADOW.fadesOver * density * shrink);
  tint(
    shadow,
    withStops(fade, [
      [0, 'rgba(20,15,30,1)'],
      [1, 'rgba(20,15,30,0.3)'],
    ]),
  );
  return { density, mask: mask.canvas, shadow: shadow.canvas };
}

/** `devicePixel` is the length of one device pixel in the silhouette's own. */
export function rimOf(silhouette: Silhouette, colour: string, devicePixel: number): Silhouette['rim'] {
  if (silhouette.rim?.colour === colour) return silhouette.rim;
  const { mask } = silhouette;
  const [halo, crescent] = [newSurface(mask.width, mask.height), newSurface(mask.width, mask.height)];
  if (!halo || !crescent) return undefined;

  const spread = HALO.offset * devicePixel;
  halo.globalAlpha = HALO.opacity;
  // Four copies, one shifted towards each corner, make an outline slightly larger than the figure.
  // Where all four overlap at full opacity they add up to 1 - 0.72 ** 4, about 0.73.
  for (const x of [-spread, spread]) for (const y of [-spread, spread]) halo.drawImage(mask, x, y);
  tint(halo, `rgb(${colour})`);

  crescent.drawImage(mask, 0, 0);
  crescent.globalCompositeOperation = 'destination-out';
  // Cuts away the same shape shifted right and down, which leaves a thin strip along the edges
  // that face up and left.
  crescent.drawImage(mask, CRESCENT.offset * devicePixel, CRESCENT.offset * devicePixel);
  tint(crescent, CRESCENT.colour);
  silhouette.rim = { colour, halo: halo.canvas, crescent: crescent.canvas };
  return silhouette.rim;
}

/** Draws one of a silhouette's pictures around the origin, for an art square of this size. */
export function drawLayer(
  pen: Pen,
  { density, mask }: Silhouette,
  layer: HTMLCanvasElement,
  size: number,
): void {
  const unit = size / density;
  const [left, top] = [BOX.left * size + MARGIN * unit, BOX.top * size + MARGIN * unit];
  // The target size comes from the mask, not from the layer. That stretches the smaller shadow
  // picture over the same box as the halo and the crescent.
  pen.drawImage(layer, -left, -top, mask.width * unit, mask.height * unit);
}

/**
 * Recolours what is already on the surface, keeping its shape and its transparency. Opacity and
 * blend mode are set here because `rimOf` leaves others behind from its drawing.
 */
function tint(pen: Pen, paint: Paint): void {
  pen.globalAlpha = 1;
  pen.globalCompositeOperation = 'source-in';
  pen.fillStyle = paint;
  pen.fillRect(0, 0, pen.canvas.width, pen.canvas.height);
}
