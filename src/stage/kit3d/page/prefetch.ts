// Pictures decoded ahead of a match, sized for the quality tier and held under a memory cap.
// `loadTexture` answers from here, so building the arena never waits for the network.
import { TextureSource } from 'three';
import { assetUrl } from '../../../base/platform/assets';
import type { QualityTier } from '../quality/tiers';
import { imageBytes } from './dispose';

export type Picture = HTMLImageElement | HTMLCanvasElement | ImageBitmap;
export type Decoder = (url: string, limit?: number) => Promise<Picture | undefined>;

interface PrefetchOptions {
  tier: QualityTier;
  /** Widest ground plate worth keeping on this tier. */
  plateSize: number;
  onProgress?: (done: number, total: number) => void;
  decode?: Decoder;
}

const GROUND_PLATES = '/assets/terrain/maps/';
const MIB = 1024 * 1024;
const MEMORY_CAPS: Record<QualityTier, number> = { high: 160 * MIB, medium: 110 * MIB, low: 70 * MIB };
const HALVING = { rounds: 24, smallestBytes: 256 * 256 * 4, smallestWidth: 64 } as const;
const LOW_TIER_LIMITS = { tileColour: 512, tileDetail: 256, creature: 384 } as const;

/** One source per picture: every texture made from it shares one upload. */
const sources = new Map<string, TextureSource<Picture>>();

export function prefetchedSource(url: string): TextureSource<Picture> | undefined {
  return sources.get(url);
}

/** For a picture that its only texture has used up: the next match decodes it anew. */
export function forgetPrefetched(spent: TextureSource<Picture>): void {
  for (const [url, source] of sources) if (source === spent) sources.delete(url);
}

export function prefetchedMB(): number {
  let bytes = 0;
  for (const source of sources.values()) bytes += bytesOf(source);
  return bytes / MIB;
}

/** Resolves when every picture has been tried. Pictures of earlier lists that this one lacks are forgotten. */
export async function prefetchTextures(urls: readonly string[], options: PrefetchOptions): Promise<void> {
  const { decode = decodePicture, onProgress } = options;
  for (const url of sources.keys()) {
    if (!urls.includes(url)) sources.delete(url);
  }
  let done = 0;
  onProgress?.(done, urls.length);
  await Promise.all(
    urls.map(async (url) => {
      const picture = sources.has(url) ? undefined : await decode(url, sizeLimit(url, options));
      if (picture) sources.set(url, new TextureSource(picture));
      onProgress?.(++done, urls.length);
    }),
  );
  await holdMemoryCap(MEMORY_CAPS[options.tier], decode);
}

/** The decoded image, or nothing when it cannot be loaded. */
export async function loadImage(url: string): Promise<HTMLImageElement | undefined> {
  const image = new Image();
  image.src = assetUrl(url);
  return image.decode().then(
    () => image,
    () => undefined,
  );
}

/**
 * For a picture that is only drawn onto a canvas; the caller closes it. An image element would be decoded a
 * second time when drawn, and then on the main thread.
 */
export async function loadBitmap(
  url: string,
  options?: ImageBitmapOptions,
): Promise<ImageBitmap | undefined> {
  if (typeof createImageBitmap === 'undefined') return undefined;
  try {
    const response = await fetch(assetUrl(url));
    return response.ok ? await createImageBitmap(await response.blob(), options) : undefined;
  } catch {
    return undefined; // as with `loadImage`, every caller does without the picture
  }
}

function sizeLimit(url: string, { tier, plateSize }: PrefetchOptions): number | undefined {
  if (url.includes(GROUND_PLATES)) return plateSize;
  if (tier !== 'low') return undefined;
  if (url.includes('/ph/'))
    return url.includes('_diff') ? LOW_TIER_LIMITS.tileColour : LOW_TIER_LIMITS.tileDetail;
  return url.includes('/assets/creatures/') ? LOW_TIER_LIMITS.creature : undefined;
}

async function decodePicture(url: string, limit?: number): Promise<Picture | undefined> {
  if (limit === undefined) return loadImage(url);
  const image = await loadBitmap(url);
  if (!image) return undefined;
  const scale = Math.min(1, limit / Math.max(image.width, image.height));
  // A bitmap is uploaded at half a canvas's cost, but always upright, whatever its texture says. Floors expect that.
  if (scale === 1 && url.includes(GROUND_PLATES)) return image;
  const canvas = document.createElement('canvas');
  canvas.width = Math.round(image.width * scale);
  canvas.height = Math.round(image.height * scale);
  const context = canvas.getContext('2d');
  if (!context) return loadImage(url);
  context.imageSmoothingQuality = 'high';
  context.drawImage(image, 0, 0, canvas.width, canvas.height);
  image.close();
  return canvas;
}

/** Halves the largest picture until all of them fit. */
async function holdMemoryCap(cap: number, decode: Decoder): Promise<void> {
  for (let round = 0; round < HALVING.rounds && prefetchedMB() * MIB > cap; round++) {
    const [url, source] = [...sources].reduce((largest, next) =>
      bytesOf(next[1]) > bytesOf(largest[1]) ? next : largest,
    );
    if (bytesOf(source) < HALVING.smallestBytes) return;
    const halved = await decode(url, Math.max(HALVING.smallestWidth, source.data.width / 2));
    if (!halved) return;
    sources.set(url, new TextureSource(halved));
    console.info('[mem] cap: halved', url, 'to', halved.width);
  }
}

function bytesOf({ data }: TextureSource<Picture>): number {
  return imageBytes(data.width, data.height);
}
