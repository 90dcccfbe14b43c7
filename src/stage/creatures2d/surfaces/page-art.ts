// Gives all painted creature art in the page, images and backgrounds, a still of the size it is shown in.
import { funFlags } from '../../../game/core/flags';
import { note } from '../../gate/log';
import { MVStill } from '../stills';
import {
  addressOf,
  isStillAddress,
  PAINTED_FOLDER,
  type PicturedForm,
  USUAL_SIZE,
} from '../stills/addresses';
import {
  cssUrl,
  isUnderViewer,
  matchingIn,
  PRISM_SOURCE,
  preload,
  prismWrapperOf,
  unmark,
} from '../stills/marks';
import { watch } from './watchdog';

/**
 * Finds painted art by its folder, in an image's address or an inline style, and replaces it with
 * a still. `scan` collects the elements and `take` decides: images go to `MVStill.load`,
 * backgrounds are preloaded and swapped here. The mark `data-s3d` is the shared state: once it is
 * set, later scans pass the element by, until `retake` clears it for a new picture.
 * `paintedStyles` keeps what a swapped background showed before, so that `revertBackgrounds` can
 * restore it after stills are switched off.
 */
const PAINTED = `img[src*="${PAINTED_FOLDER}"], [style*="${PAINTED_FOLDER}"]`;
const MOST_PIXEL_RATIO = 2;

/** The style property in which an element showed its painted art, and that art. */
const paintedStyles = new WeakMap<HTMLElement, readonly [property: string, value: string]>();

export function scan(root: ParentNode): void {
  if (isEnabled()) matchingIn(root, PAINTED).forEach(take);
}

/** A screen has given an image another picture. */
export function retake(image: HTMLImageElement): void {
  if (isUnderViewer(image) || !isEnabled()) return;
  const wrapper = prismWrapperOf(image);
  // This reads the marks that the next line clears. With `s3d` gone first, only a held image would
  // still be dropped.
  if (image.dataset.s3d || image.dataset.stillHold) MVStill.drop(image);
  unmark(image, 's3d', 's3dSrc', 'art2d');
  if (wrapper) unmark(wrapper, 's3d');
  scan(image);
}

/** Images are put back by `MVStill`; the backgrounds are ours. */
export function revertBackgrounds(): void {
  if (isEnabled()) return;
  for (const element of matchingIn(document, '[data-s3d]:not(img)')) {
    const painted = paintedStyles.get(element);
    // A background that was marked '2d' without ever being swapped has no entry here and only
    // loses its mark.
    if (painted) element.style.setProperty(...painted);
    unmark(element, 's3d');
  }
}

function isEnabled(): boolean {
  return funFlags.on('stills3d') && MVStill.active();
}

function take(element: HTMLElement): void {
  if (element.dataset.s3d || element.dataset.stillHold || element.matches('.pz-art')) return;
  if (isUnderViewer(element)) return;
  const isImage = element instanceof HTMLImageElement;
  const property = element.style.backgroundImage ? 'background-image' : PRISM_SOURCE;
  const form = MVStill.ident(isImage ? addressOf(element) : element.style.getPropertyValue(property));
  if (!form || form.still) return;
  if (!MVStill.hasModel(form.sp)) {
    leavePainted(element, `no model ${form.sp}`);
    return;
  }
  watch(element, form.sp);
  if (isImage) MVStill.load(element, form.sp, form.stage, shownPixels(element));
  else swapBackground(element, property, form);
}

function swapBackground(element: HTMLElement, property: string, { sp, stage }: PicturedForm): void {
  const paintedArt = element.style.getPropertyValue(property);
  const untried = MVStill.chain(sp, stage, shownPixels(element)).filter(isStillAddress);
  // Asked again when a picture arrives: by then the element may be gone, stills may be off, or the
  // screen may have set other art, which must not be overwritten.
  const isStillWanted = () =>
    element.isConnected && isEnabled() && element.style.getPropertyValue(property) === paintedArt;
  const show = (address: string) => {
    if (!isStillWanted()) return;
    paintedStyles.set(element, [property, paintedArt]);
    element.style.setProperty(property, cssUrl(address));
    element.dataset.s3d = '3d';
  };
  // Each failed address leads to the next one. `shift` empties the list, so this ends with the
  // painted art at the latest.
  const tryNext = () => {
    const address = untried.shift();
    if (address) preload(address, () => show(address), tryNext);
    else leavePainted(element, `missing ${sp}-${stage}`);
  };
  tryNext();
}

function leavePainted(element: HTMLElement, why: string): void {
  element.dataset.s3d = '2d';
  note('stills', why);
}

/** The layout size counts too, since an entrance animation may have the element small just now. */
function shownPixels(element: HTMLElement): number {
  const { width, height } = element.getBoundingClientRect();
  // An element of 200 layout pixels that is animated at 50 counts as 200. On a screen with ratio 3
  // the result is 400, because the ratio is capped at 2.
  const side = Math.max(Math.min(width, height), Math.min(element.offsetWidth, element.offsetHeight));
  return (side || USUAL_SIZE) * Math.min(MOST_PIXEL_RATIO, devicePixelRatio || 1);
}
