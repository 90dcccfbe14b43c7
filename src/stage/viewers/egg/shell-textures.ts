// The shell's textures: from a palette or from painted egg art, with the cracks of the moment. Eggs share them.
import { CanvasTexture, RepeatWrapping } from 'three';
import { hexOf, mixColours } from '../../../game/core/colour';
import type { EggPalette, EggViewEgg } from '../protocol/eggs';
import { blankPen, colorTexture } from '../runtime/canvas-texture';
import type { CrackBorder } from './fragments';
import { CRACK_LEVELS, crackLevel, RIPENESS_STEPS, resolveEggPalette } from './palettes';
import { blankSheet, paintCracks, paintGrain, paintPattern, SHEET } from './shell-paint';

/**
 * A pair may serve several eggs at once, so whoever receives one must neither dispose of it nor
 * change it. ShellTextures disposes of it in makeRoom.
 */
export interface TexturePair {
  map: CanvasTexture;
  bumpMap: CanvasTexture;
  isPainted: boolean;
}

interface AbsorbedArt {
  tile: HTMLCanvasElement;
  average: string;
}

/**
 * This is a soft limit. When all the pairs are on show, nothing can go and the cache grows past
 * it.
 */
const MOST_CACHED = 28;
/**
 * The first two are alpha thresholds from 0 to 255. A pixel above 40 counts towards the art's
 * bounds, and one above 200 towards its average colour, which keeps soft edges out of the average.
 */
const ART = { visible: 40, solid: 200, used: 0.8, darkened: 0.8, copies: 4, everyNthPixel: 10 };

export class ShellTextures {
  private readonly grain = paintGrain();
  private readonly arts = new Map<string, AbsorbedArt>();
  /** In the order of their last use. */
  private readonly pairs = new Map<string, TexturePair>();

  constructor(
    private readonly borders: readonly CrackBorder[],
    private readonly isShown: (pair: TexturePair) => boolean,
  ) {}

  /**
   * Takes over the bitmap and closes it, so the caller cannot use it afterwards. Both the tile and
   * the average come from the pixels copied beforehand.
   */
  absorb(url: string, bitmap: ImageBitmap): void {
    const pen = blankPen(bitmap.width, bitmap.height);
    pen.drawImage(bitmap, 0, 0);
    const pixels = pen.getImageData(0, 0, bitmap.width, bitmap.height);
    this.arts.set(url, { tile: tileOf(pen.canvas, pixels), average: averageColour(pixels) });
    bitmap.close();
  }

  /**
   * Rounds ripeness and cracks to steps first, so that eggs which differ by less than a step share
   * one pair. Painting uses the rounded values too, so the picture does not depend on which egg
   * asked first.
   */
  pairFor(egg: EggViewEgg): TexturePair {
    const palette = resolveEggPalette(egg);
    const [step, level] = [Math.round(egg.p * RIPENESS_STEPS), crackLevel(egg.frac)];
    const art = this.arts.get(egg.art);
    // The art's address enters the key only once its picture has been absorbed. Until then the egg
    // gets a palette pair, and the changed key brings a freshly painted one afterwards.
    const key = [...Object.values(palette), step, level, art && egg.art].join();
    const known = this.pairs.get(key);
    // Room is made before painting, while the new pair is still outside the map. Added first, it
    // could be thrown out itself, since no egg shows it yet.
    if (!known) this.makeRoom();
    const pair = known ?? this.paint(palette, step / RIPENESS_STEPS, level / CRACK_LEVELS, art);
    // A Map keeps the order of insertion, so deleting and setting again moves the pair to the end,
    // as the one used last.
    this.pairs.delete(key);
    this.pairs.set(key, pair);
    return pair;
  }

  private paint(palette: EggPalette, ripeness: number, cracked: number, art?: AbsorbedArt): TexturePair {
    const [colours, bumps] = [blankSheet(), blankSheet()];
    // With art, the average colour lies under the tile and shows wherever the tile is transparent.
    colours.fillStyle = art?.average ?? ripeningColours(colours, palette, ripeness);
    colours.fillRect(0, 0, SHEET.width, SHEET.height);
    if (art) colours.drawImage(art.tile, 0, 0);
    else paintPattern(colours, palette.pat, palette.c3, 0.82 * ripeness);
    bumps.drawImage(this.grain, 0, 0);
    paintCracks(colours, bumps, this.borders, cracked, palette.c3);
    const [map, bumpMap] = [colorTexture(colours), new CanvasTexture(bumps.canvas)];
    for (const texture of [map, bumpMap]) {
      texture.wrapS = RepeatWrapping;
      // Half a turn brings the middle of the sheet to the front of the egg. The coordinates then
      // run from 0.5 to 1.5, which is why the texture has to repeat sideways.
      texture.offset.x = 0.5;
    }
    return { map, bumpMap, isPainted: art !== undefined };
  }

  private makeRoom(): void {
    if (this.pairs.size < MOST_CACHED) return;
    // The first pair that is not on show is the one unused for longest. If there is none, the
    // empty key stands in, which matches no pair, and nothing is disposed of or deleted.
    const [key, pair] = [...this.pairs].find(([, cached]) => !this.isShown(cached)) ?? [''];
    pair?.map.dispose();
    pair?.bumpMap.dispose();
    this.pairs.delete(key);
  }
}

/** A fresh egg is pale cream, and takes on its colours as it ripens. */
function ripeningColours(
  pen: CanvasRenderingContext2D,
  { c1, c2 }: EggPalette,
  ripeness: number,
): CanvasGradient {
  const gradient = pen.createLinearGradient(0, 0, 0, SHEET.height);
  gradient.addColorStop(0, mixColours('#ffffff', c2, 0.62 * ripeness));
  gradient.addColorStop(0.55, mixColours('#f8f3ee', c1, 0.72 * ripeness));
  gradient.addColorStop(1, mixColours('#ddd0bc', c2, 0.62 * ripeness));
  return gradient;
}

/** The middle of the art, four times around the egg; every other copy is mirrored, so that their edges meet. */
function tileOf(art: HTMLCanvasElement, pixels: ImageData): HTMLCanvasElement {
  const pen = blankSheet();
  const { left, top, right, bottom } = opaqueBox(pixels);
  // Art without a visible pixel keeps the box's starting values, with left at the width and right
  // at 0, and yields an empty sheet. The average colour then covers the egg alone.
  if (right <= left || bottom <= top) return pen.canvas;
  const [width, height] = [right - left + 1, bottom - top + 1];
  const margin = (1 - ART.used) / 2;
  // With 0.8 used, the margin is 0.1 on each side: a box 100 pixels wide is read from 10 pixels
  // in, over 80 pixels.
  const source = [left + margin * width, top + margin * height, ART.used * width, ART.used * height] as const;
  const copyWidth = SHEET.width / ART.copies;
  // Under the corners, which an egg's picture leaves empty, lies its middle column.
  pen.drawImage(art, left + width / 2, source[1], 1, source[3], 0, 0, SHEET.width, SHEET.height);
  for (let copy = 0; copy < ART.copies; copy++) {
    const mirrored = copy % 2;
    // A mirrored copy is drawn leftwards from its right edge. Copy 1 starts at two copy widths and
    // runs back to one, so it fills the second place.
    pen.setTransform(mirrored ? -1 : 1, 0, 0, 1, (copy + mirrored) * copyWidth, 0);
    pen.drawImage(art, ...source, 0, 0, copyWidth, SHEET.height);
  }
  return pen.canvas;
}

function opaqueBox({ width, height, data }: ImageData) {
  const box = { left: width, top: height, right: 0, bottom: 0 };
  for (let y = 0; y < height; y += 2) {
    for (let x = 0; x < width; x += 2) {
      // The fourth byte of a pixel is its alpha. Looking at every second pixel each way can place
      // an edge one pixel too far in.
      if (data[(y * width + x) * 4 + 3] <= ART.visible) continue;
      box.left = Math.min(box.left, x);
      box.right = Math.max(box.right, x);
      box.top = Math.min(box.top, y);
      // Rows are walked downwards, so the latest visible row is the lowest and needs no
      // comparison.
      box.bottom = y;
    }
  }
  return box;
}

function averageColour({ data }: ImageData): string {
  const sums = [0, 0, 0];
  let counted = 0;
  for (let at = 0; at < data.length; at += 4 * ART.everyNthPixel) {
    if (data[at + 3] <= ART.solid) continue;
    for (const channel of sums.keys()) sums[channel] += data[at + channel];
    counted++;
  }
  // Without a single solid pixel there is nothing to divide by, so a dark grey stands in.
  return counted ? hexOf(sums.map((sum) => (ART.darkened * sum) / counted)) : '#444';
}
