// Pictures that are fetched once and held for the life of the page, and what happens to one that fails.

const images = new Map<string, HTMLImageElement>();

export function cachedImage(address: string): HTMLImageElement {
  let image = images.get(address);
  if (!image) {
    image = new Image();
    image.decoding = 'async';
    image.src = address;
    images.set(address, image);
  }
  return image;
}

/** The picture when it has arrived. Starts no request. */
export function loadedImage(address: string): HTMLImageElement | null {
  const image = images.get(address);
  return image?.complete && image.naturalWidth > 0 ? image : null;
}

/** Fetches and decodes a picture ahead of its use. A failure shows when it is used. */
export function warmImage(address: string): void {
  cachedImage(address)
    .decode()
    .catch(() => {});
}

/**
 * An image with `data-fb` that fails switches once to that address, and then hides rather than showing as broken.
 */
export function installImageFallbacks(): void {
  document.addEventListener(
    'error',
    ({ target }) => target instanceof HTMLImageElement && fallBack(target),
    true,
  );
}

function fallBack(image: HTMLImageElement): void {
  const { fb } = image.dataset;
  if (fb && image.getAttribute('src') !== fb) image.src = fb;
  else if (fb !== undefined) image.hidden = true;
}
