// Pictures in the very form in which the graphics card keeps them. The browser makes that beside the page's thread;
// of a canvas it would have to read back, turn over and convert every pixel while a frame waits.
import { loadBitmap } from './prefetch';

/** For a texture with `flipY` and `premultiplyAlpha`, or nothing when the picture cannot be loaded. */
export async function loadUploadReady(url: string): Promise<ImageBitmap | HTMLCanvasElement | undefined> {
  // A browser that does not know an option never looks at it.
  const known = new Set<string>();
  const knowing = <Value>(name: string, value: Value): Value => {
    known.add(name);
    return value;
  };
  const bitmap = await loadBitmap(url, {
    get imageOrientation() {
      return knowing('orientation', 'flipY' as const);
    },
    get premultiplyAlpha() {
      return knowing('alpha', 'premultiply' as const);
    },
  });
  if (known.size === 2) return bitmap;
  bitmap?.close();
  return drawn(await loadBitmap(url));
}

function drawn(bitmap: ImageBitmap | undefined): HTMLCanvasElement | undefined {
  if (!bitmap) return undefined;
  const canvas = document.createElement('canvas');
  canvas.width = bitmap.width;
  canvas.height = bitmap.height;
  canvas.getContext('2d')?.drawImage(bitmap, 0, 0);
  bitmap.close();
  return canvas;
}
