// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest';
import { loadUploadReady } from './upload-ready';

afterEach(() => vi.unstubAllGlobals());

// Each row names the options that the pretended browser looks at, and the class of picture that
// must come back.
it.each([
  ['is taken as it is', ['imageOrientation', 'premultiplyAlpha'], ImageData],
  ['is drawn on a canvas where one option is unknown', ['imageOrientation'], HTMLCanvasElement],
  ['is drawn on a canvas where both are unknown', [], HTMLCanvasElement],
])('a picture %s', async (_, known, kind) => {
  vi.stubGlobal('fetch', async () => ({ ok: true, blob: async () => undefined }));
  vi.stubGlobal('createImageBitmap', async (_blob: Blob, options: ImageBitmapOptions = {}) => {
    // Reading a property runs its getter, which is how `loadUploadReady` learns that the option is
    // known. A name left out stays unread.
    for (const name of known) Reflect.get(options, name);
    // `ImageData` stands for the bitmap here. It needs a `close`, which is called on the way to
    // the canvas.
    return Object.assign(new ImageData(4, 2), { close: () => {} });
  });
  const picture = await loadUploadReady('/picture.webp');
  expect([picture instanceof kind, picture?.width, picture?.height]).toEqual([true, 4, 2]);
});
