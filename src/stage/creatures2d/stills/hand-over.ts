// Swaps a pedestal's painted art for its still and back. The living pedestal and the 3D host both use it.
import { MV } from '../../../game/core/registry';
import type { SpeciesId } from '../../../game/rules/creatures';
import { note } from '../../gate/log';

interface SwapHooks {
  /** Where a missing still is noted. */
  surface: string;
  /** True once the caller no longer wants the image touched. */
  ended(): boolean;
  /** `previous` is empty when the image already showed something other than painted art. */
  set?(address: string, previous: string): void;
  none?(): void;
}

const STILL_PIXELS = 512;
const MIRROR_CLASS = 'cd2-faceflip';
const MENUS = '#app, .screen, #bottomnav';

export function addressOf(image: HTMLImageElement): string {
  return image.getAttribute('src') ?? '';
}

export function isPaintedArt(address: string): boolean {
  return address.includes('assets/creatures/');
}

export function showArt(image: HTMLImageElement): void {
  image.style.visibility = '';
}

export function isOnScreen(image: Element): boolean {
  if (!image.isConnected || image.getClientRects().length === 0) return false;
  if (document.documentElement.classList.contains('mv-covered') && image.closest(MENUS)) return false;
  const { left, top, right, bottom, width } = image.getBoundingClientRect();
  return width > 0 && bottom > 0 && right > 0 && top < innerHeight && left < innerWidth;
}

/** The image is hidden while its still loads. Whoever ends the swap early shows the image again. Never rejects. */
export async function swapInStill(
  image: HTMLImageElement,
  sp: SpeciesId,
  stage: string,
  hooks: SwapHooks,
): Promise<void> {
  if (!isPaintedArt(addressOf(image))) {
    image.dataset.s3d ??= '3d';
    hooks.set?.(addressOf(image), '');
    return;
  }
  const isOver = () => hooks.ended() || !image.isConnected;
  image.style.visibility = 'hidden';
  const found = await findStill(sp, stage, isOver);
  // A viewer that has come up meanwhile hides the image by itself; an image out of the page may return to it.
  if (!hooks.ended()) showArt(image);
  if (isOver()) return;
  const previous = addressOf(image);
  if ('address' in found) {
    if (isPaintedArt(previous)) putStill(image, found.address);
    image.dataset.s3d = '3d';
    hooks.set?.(found.address, previous);
    return;
  }
  if (isPaintedArt(previous)) {
    image.dataset.s3d = '2d';
    note(hooks.surface, `still missing: ${sp} (${found.why})`);
  }
  hooks.none?.();
}

export function restorePaintedArt(image: HTMLImageElement, painted = image.dataset.art2d): void {
  if (painted) image.src = painted;
  if (image.dataset.s3dFlip) image.classList.add(MIRROR_CLASS);
  for (const mark of ['s3d', 'art2d', 's3dSrc', 's3dFlip']) delete image.dataset[mark];
  showArt(image);
}

async function findStill(
  sp: SpeciesId,
  stage: string,
  isOver: () => boolean,
): Promise<{ address: string } | { why: string }> {
  const stills = MV.MVStill;
  if (!stills) return { why: 'no MVStill' };
  if (!(await stills.models().catch(() => null))) return { why: 'models failed' };
  if (!stills.hasModel(sp)) return { why: 'no model' };
  for (const address of stills.chain(sp, stage, STILL_PIXELS)) {
    if (!isOver() && !isPaintedArt(address) && (await loadPicture(address))) return { address };
  }
  return { why: 'chain exhausted' };
}

/** Null when it cannot be had. */
export function loadPicture(address: string): Promise<HTMLImageElement | null> {
  return new Promise((resolve) => {
    const picture = new Image();
    picture.onload = () => resolve(picture);
    picture.onerror = () => resolve(null);
    picture.src = address;
  });
}

function putStill(image: HTMLImageElement, address: string): void {
  image.dataset.art2d ??= addressOf(image);
  image.dataset.s3dSrc = address;
  // Stills all face the same way; only painted art needs the mirror.
  if (address.includes('/models/creatures/') && image.classList.contains(MIRROR_CLASS)) {
    image.classList.remove(MIRROR_CLASS);
    image.dataset.s3dFlip = '1';
  }
  image.src = address;
}
