// Pictures that are fetched once and held for the life of the page, and what happens to one that fails.

const images = new Map<string, HTMLImageElement>();

/** Over a bad line a picture may need more than one try. */
const TRY_AGAIN_AFTER_MS = [2000, 8000, 30_000];

export function cachedImage(address: string): HTMLImageElement {
  let image = images.get(address);
  if (!image) {
    image = new Image();
    image.decoding = 'async';
    image.src = address;
    image.onerror = () => setTimeout(() => images.delete(address), TRY_AGAIN_AFTER_MS[0]);
    images.set(address, image);
  }
  return image;
}

/** The picture when it has arrived. Starts no request. */
export function loadedImage(address: string): HTMLImageElement | null {
  const image = images.get(address);
  return image?.complete && image.naturalWidth > 0 ? image : null;
}

/** Whether it arrives or fails. */
export function imageSettles(image: HTMLImageElement): Promise<unknown> | undefined {
  if (image.complete) return undefined;
  return new Promise((resolve) => {
    image.addEventListener('load', resolve, { once: true });
    image.addEventListener('error', resolve, { once: true });
  });
}

/** Fetches and decodes a picture ahead of its use. A failure shows when it is used. */
export function warmImage(address: string): void {
  cachedImage(address)
    .decode()
    .catch(() => {});
}

/**
 * An image with `data-fb` that fails switches once to that address, and then hides. Any other is asked for again, and
 * marked with `data-lost` until it comes, so that it never shows as broken.
 */
export function installImageFallbacks(): void {
  const forImages = (handle: (image: HTMLImageElement) => void) => (event: Event) => {
    if (event.target instanceof HTMLImageElement) handle(event.target);
  };
  document.addEventListener('error', forImages(fallBack), true);
  document.addEventListener('load', forImages(noteArrival), true);
  window.addEventListener('online', () => {
    for (const image of document.querySelectorAll<HTMLImageElement>('img[data-lost]')) askAgain(image);
  });
}

function fallBack(image: HTMLImageElement): void {
  const { fb } = image.dataset;
  if (fb && image.getAttribute('src') !== fb) image.src = fb;
  else if (fb !== undefined) image.hidden = true;
  else askLater(image);
}

function askLater(image: HTMLImageElement): void {
  const triesBefore = Number(image.dataset.lost ?? 0);
  image.dataset.lost = String(triesBefore + 1);
  const waitMs = TRY_AGAIN_AFTER_MS[triesBefore];
  if (waitMs) setTimeout(() => image.isConnected && image.dataset.lost && askAgain(image), waitMs);
}

function askAgain(image: HTMLImageElement): void {
  image.setAttribute('src', image.getAttribute('src') ?? '');
}

function noteArrival(image: HTMLImageElement): void {
  delete image.dataset.lost;
}
