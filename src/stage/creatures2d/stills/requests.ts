// Swap requests that screens write into their markup, and putting all art back when 3D is switched off.
import { note } from '../../gate/log';
import { hasModel } from '../../kit3d/models/catalog';
import type { GivenStage } from '../forms';
import { active, addressOf, stillLetter, USUAL_SIZE } from './addresses';
import { clearHandlers, drop, load, UPGRADED_CLASS } from './load';
import {
  addedElements,
  cssUrl,
  isUnderViewer,
  MIRROR_CLASS,
  matchingIn,
  PRISM_SOURCE,
  prismWrapperOf,
  unmark,
} from './marks';

const REVERTED_MARKS = [
  'still',
  's3d',
  's3dSrc',
  'art2d',
  'stillFb',
  'stillDone',
  'stillHold',
  'raDone',
  's3dFlip',
];

/**
 * Reverting removes `data-still`, so the request is kept here for the time when 3D comes back on.
 */
const keptRequests = new WeakMap<HTMLImageElement, string>();
let observer: MutationObserver | undefined;

/** As an image's `data-still`, this has it swapped as soon as it enters the page. Empty while stills are off. */
export function request(species: string, stage: GivenStage, size = USUAL_SIZE): string {
  if (!active()) return '';
  watchPage();
  // A size of 300.7 is written as 300. One that is not a number becomes 0, which `swap` reads as
  // the usual size.
  return [species, stillLetter(stage), Math.trunc(size) || 0].join('|');
}

export function swap(image: HTMLImageElement): void {
  const { dataset } = image;
  if (!dataset.still || dataset.stillDone || !active()) return;
  const [species, stage, size] = dataset.still.split('|');
  // Set before loading, so that later scans, which meet the same image again, do not start it
  // over.
  dataset.stillDone = '1';
  if (hasModel(species)) {
    load(image, species, stage, Number(size) || USUAL_SIZE);
  } else if (!dataset.s3d) {
    dataset.s3d = '2d';
    note('still', `no model ${species}-${stage}`);
  }
}

export function revertAll(): void {
  // A held image has no decision yet, and would else get its still after all.
  for (const image of document.querySelectorAll<HTMLImageElement>('img[data-s3d], img[data-still-hold]')) {
    if (!isUnderViewer(image)) revert(image);
  }
}

export function followPreference(on: boolean): void {
  // The event alone does not decide: "off" does nothing while stills are active, and "on" does
  // nothing while they are not.
  if (!active()) {
    if (!on) revertAll();
    return;
  }
  if (!on) return;
  for (const image of document.querySelectorAll('img')) {
    const kept = keptRequests.get(image);
    if (kept) image.dataset.still = kept;
  }
  watchPage();
  // The observer sees only added nodes, not a `data-still` written back to an image in the page,
  // and `watchPage` scans only when it first starts. Images done twice over are stopped by
  // `stillDone`.
  scan(document);
}

function revert(image: HTMLImageElement): void {
  // Read before `unmark` deletes these marks.
  const { art2d, s3dFlip, still } = image.dataset;
  drop(image);
  clearHandlers(image);
  image.classList.remove(UPGRADED_CLASS);
  if (art2d && art2d !== addressOf(image)) image.src = art2d;
  if (s3dFlip) image.classList.add(MIRROR_CLASS);
  if (still) keptRequests.set(image, still);
  // Taking `stillDone` away as well lets a restored request be carried out again.
  unmark(image, ...REVERTED_MARKS);

  const wrapper = prismWrapperOf(image);
  if (art2d && wrapper?.style.getPropertyValue(PRISM_SOURCE))
    wrapper.style.setProperty(PRISM_SOURCE, cssUrl(art2d));
  if (wrapper) unmark(wrapper, 's3d');
}

function watchPage(): void {
  // Once started, the observer runs on even while stills are off; `swap` checks `active` for each
  // image.
  if (observer) return;
  observer = new MutationObserver((changes) => addedElements(changes).forEach(scan));
  observer.observe(document.body, { childList: true, subtree: true });
  scan(document);
}

function scan(root: ParentNode): void {
  for (const image of matchingIn(root, 'img[data-still]')) if (image instanceof HTMLImageElement) swap(image);
}
