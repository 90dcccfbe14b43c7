// Plays a painted flash once, on a canvas of its own over an element of the page.

import { assetUrl } from '../../base/platform/assets';
import { Lifetime } from '../../base/platform/lifetime';
import { cachedImage } from '../../base/ui/art/image-cache';
import { funFlags } from '../../game/core/flags';
import { setFields } from '../../game/core/records';
import { FLASHES, type FlashName, framePaths } from './flash-table';

interface FlashOptions {
  /** Where the anchor lands, in the parent's pixels. */
  x?: number;
  y?: number;
  width?: number;
  seconds?: number;
  z?: number;
  blend?: string;
  /** Not called when the page was hidden meanwhile. */
  onDone?(): void;
}

const USUAL = { width: 240, seconds: 0.8, z: 5 };
const MOST_PIXEL_RATIO = 2;
/** Frames stand still on a hidden page, so a timer takes the canvas away this long after it is due. */
const SAFETY_MS = 400;

/** A screen that may play a flash calls this ahead of time. */
export function warmFlashes(...names: FlashName[]): void {
  for (const name of names) framesOf(name);
}

/** True once every frame is in. */
export function hasFlash(name: FlashName): boolean {
  const frames = framesOf(name);
  return frames.length > 0 && frames.every(isReady);
}

/** Null while painted effects are off. A frame that is not in yet leaves the one before it standing. */
export function playFlash(
  parent: Element | null,
  name: FlashName,
  options: FlashOptions = {},
): HTMLCanvasElement | null {
  const frames = framesOf(name);
  if (!parent || frames.length === 0) return null;
  const canvas = parent.appendChild(placedCanvas(name, options));
  const ms = (options.seconds ?? USUAL.seconds) * 1000;
  const startedAt = performance.now();
  const life = new Lifetime('flash');
  let shown: HTMLImageElement | undefined;
  life.add(() => canvas.remove());
  life.after(ms + SAFETY_MS, () => life.end());
  life.frames((now) => {
    const due = frames.at(Math.max(0, Math.floor(((now - startedAt) / ms) * frames.length)));
    if (!due || !canvas.isConnected) life.end();
    if (!due) options.onDone?.();
    if (!due || due === shown || !isReady(due)) return;
    shown = due;
    const pen = canvas.getContext('2d');
    pen?.clearRect(0, 0, canvas.width, canvas.height);
    pen?.drawImage(due, 0, 0, canvas.width, canvas.height);
  });
  return canvas;
}

function framesOf(name: FlashName): HTMLImageElement[] {
  return funFlags.on('paintedFx') ? framePaths(name).map((path) => cachedImage(assetUrl(path))) : [];
}

function isReady({ complete, naturalWidth }: HTMLImageElement): boolean {
  return complete && naturalWidth > 0;
}

function placedCanvas(
  name: FlashName,
  { x = 0, y = 0, width = USUAL.width, z = USUAL.z, blend = '' }: FlashOptions,
): HTMLCanvasElement {
  const { w, h, ox, oy } = FLASHES[name];
  const scale = width / w;
  const ratio = Math.min(MOST_PIXEL_RATIO, devicePixelRatio || 1);
  const canvas = setFields(document.createElement('canvas'), {
    width: Math.round(width * ratio),
    height: Math.round(h * scale * ratio),
    ariaHidden: 'true',
  });
  setFields(canvas.style, {
    position: 'absolute',
    left: `${x - ox * scale}px`,
    top: `${y - oy * scale}px`,
    width: `${width}px`,
    height: `${h * scale}px`,
    zIndex: String(z),
    mixBlendMode: blend,
    pointerEvents: 'none',
  });
  return canvas;
}
