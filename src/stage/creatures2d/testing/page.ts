// A test page on which 3D is on, pictures load on command, and canvases write down what is drawn on them.

import { onTestFinished, vi } from 'vitest';
import { connectFlags } from '../../../game/core/flags';
import { setFields, withFields } from '../../../game/core/records';
import type { Pen } from '../../fx2d/canvas';

/**
 * Replaces what a test page lacks: pictures that load by timer, images with a size, and canvas
 * pens that record. `openPage` comes first, since it installs the stubs and empties `MISSING`;
 * addresses named by `withoutPictures` before that are forgotten. `settle` then moves the clock
 * on, which needs vitest's fake timers, and lets each `DetachedPicture` succeed or fail. A pen
 * from `recordingPen` keeps its own drawing state and stores a copy of it with each recorded call.
 */
export interface Stroke {
  call: string;
  args: unknown[];
  alpha: number;
  blend: string;
  /** The transform at that moment. */
  matrix: DOMMatrix;
}

const MISSING = new Set<string>();

export function openPage(markup = ''): void {
  document.head.innerHTML = '<meta name="mv-has-3d" content="bundle">';
  document.body.innerHTML = markup;
  MISSING.clear();
  vi.stubGlobal('fetch', async () => new Response('{}'));
  vi.stubGlobal('Image', DetachedPicture);
  vi.spyOn(console, 'info').mockImplementation(() => {});
  withFields(HTMLCanvasElement.prototype, {
    getContext(this: HTMLCanvasElement) {
      // Each call makes a new pen with its own state, and its strokes are not handed out. A test
      // that wants to read strokes calls `recordingPen` itself.
      return recordingPen(this).pen;
    },
  });
  vi.stubGlobal('Path2D', class {});
}

/** Addresses that contain one of these parts fail to load. */
export function withoutPictures(...parts: string[]): void {
  for (const part of parts) MISSING.add(part);
}

export function switchOff(names: string): void {
  connectFlags({ readOverrides: () => ({}), writeOverrides() {}, switchedOff: () => names, warn() {} });
  // The flags are shared by the whole module, so they are put back for the next test. This works
  // only inside a running test.
  onTestFinished(() => connectFlags(undefined));
}

export function imageIn(selector = 'img'): HTMLImageElement {
  const image = document.querySelector<HTMLImageElement>(selector);
  if (!image) throw new Error(`no ${selector}`);
  return image;
}

/** Lets observers run and pictures arrive, also those of the page's own images. */
export async function settle(): Promise<void> {
  // Several turns, because a failed picture may start the next one, which needs a timer of its
  // own. Together they move the clock by just 15 ms, so waits of seconds don't end here.
  for (let turn = 0; turn < 3; turn++) {
    await vi.advanceTimersByTimeAsync(5);
    for (const image of document.querySelectorAll('img')) image.dispatchEvent(new Event('load'));
  }
}

/** Makes an image loaded and gives it a place on the screen. */
export function layOut(image: HTMLImageElement, side = 200): HTMLImageElement {
  const box = new DOMRect(10, 10, side, side);
  const measures = {
    complete: true,
    naturalWidth: 512,
    naturalHeight: 512,
    offsetWidth: side,
    offsetHeight: side,
  };
  // The parent gets the same box. An image without a parent is simply measured twice, which works
  // because the properties are configurable.
  for (const element of [image, image.parentElement ?? image]) {
    for (const [name, value] of Object.entries(measures))
      Object.defineProperty(element, name, { value, configurable: true });
    withFields(element, { getBoundingClientRect: () => box, getClientRects: () => [box] });
  }
  return image;
}

export function recordingPen(canvas = document.createElement('canvas')): { pen: Pen; strokes: Stroke[] } {
  const strokes: Stroke[] = [];
  const saved: (typeof state)[] = [];
  let state = { globalAlpha: 1, globalCompositeOperation: 'source-over', matrix: new DOMMatrix() };
  // The new step is multiplied on the right, as a canvas does it: after translate(10, 0) and
  // scale(2, 2), x = 3 lands on 16.
  const by = (...numbers: number[]) =>
    setFields(state, { matrix: state.matrix.multiply(new DOMMatrix(numbers)) });
  const gradient = () => ({ addColorStop() {} });
  const members: Record<string | symbol, unknown> = {
    canvas,
    // A copy, because later steps change `state` in place.
    save: () => saved.push({ ...state }),
    restore: () => setFields(state, saved.pop()),
    transform: by,
    translate: (x: number, y: number) => by(1, 0, 0, 1, x, y),
    scale: (x: number, y: number) => by(x, 0, 0, y, 0, 0),
    rotate: (angle: number) => by(Math.cos(angle), Math.sin(angle), -Math.sin(angle), Math.cos(angle), 0, 0),
    setTransform(...numbers: number[]) {
      state = { ...state, matrix: new DOMMatrix(numbers) };
    },
    getTransform: () => state.matrix,
    createLinearGradient: gradient,
    createRadialGradient: gradient,
  };
  const record =
    (call: string) =>
    (...args: unknown[]) => {
      // The matrix can be stored as it is: each step replaces it with a new one and doesn't alter
      // the old.
      strokes.push({
        call,
        args,
        alpha: state.globalAlpha,
        blend: state.globalCompositeOperation,
        matrix: state.matrix,
      });
    };
  const pen = new Proxy({} as Pen, {
    // Known members come first, then state that has been set, and whatever is left becomes a
    // recorder. So `translate` changes the matrix without leaving a stroke, while `fillRect`
    // leaves one.
    get: (_, name) => members[name] ?? Reflect.get(state, name) ?? record(String(name)),
    set: (_, name, value) => Reflect.set(state, name, value),
  });
  return { pen, strokes };
}

class DetachedPicture extends EventTarget {
  onload?: () => void;
  onerror?: () => void;
  complete = false;
  naturalWidth = 0;
  readonly naturalHeight = 320;

  set src(address: string) {
    // The delay lets the caller set its handlers after `src`, and nothing arrives until the clock
    // moves.
    setTimeout(() => {
      const fails = [...MISSING].some((part) => address.includes(part));
      // Complete with a width of 0 is how a broken image looks, and `isLoaded` rejects it.
      setFields<DetachedPicture>(this, { complete: true, naturalWidth: fails ? 0 : 392 });
      (fails ? this.onerror : this.onload)?.();
      this.dispatchEvent(new Event(fails ? 'error' : 'load'));
    });
  }
}
