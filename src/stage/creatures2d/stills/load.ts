// Swaps one image from its painted art to the first still that loads. Only an image's latest load may change it.
import { attempt } from '../../../game/core/report';
import { note } from '../../gate/log';
import { hasModel } from '../../kit3d/models/catalog';
import { keepsPaintedArt } from '../../kit3d/models/stills';
import type { GivenStage } from '../forms';
import { addressOf, chain, isStillAddress, nextBest, painted, stillLetter, USUAL_SIZE } from './addresses';
import {
  cssUrl,
  decide,
  hideHatOverlay,
  hold,
  MIRROR_CLASS,
  PRISM_SOURCE,
  preload,
  prismWrapperOf,
  release,
} from './marks';

type LoadCallback = (ok: boolean, address?: string) => void;

/**
 * One load in progress. The object itself is the token: a load may touch its image only while
 * `running` still holds this very object for it.
 */
interface Swap {
  readonly image: HTMLImageElement;
  readonly form: string;
  readonly firstAddress: string;
  /**
   * Used up from the front, one address for each try.
   */
  readonly untried: string[];
  readonly tell: LoadCallback;
}

export const UPGRADED_CLASS = 'crx-up';

/**
 * An entry lasts from the start of a load until it succeeds, fails or is dropped. Weak keys let
 * images that a screen has thrown away be collected.
 */
const running = new WeakMap<HTMLImageElement, Swap>();

/**
 * The callback can run before this returns, when there is no model or nothing needs loading. A
 * load that is dropped or overtaken never answers.
 */
export function load(
  image: HTMLImageElement,
  species: string,
  stage: GivenStage,
  size = USUAL_SIZE,
  callback?: LoadCallback,
): void {
  // The branches below that answer at once lift no hold, so without this an image could stay
  // hidden under the older load, which would also go on.
  if (running.has(image)) drop(image);
  const form = `${species}-${stillLetter(stage)}`;
  const tell: LoadCallback = (...answer) => attempt('still.callback', () => callback?.(...answer));
  const firstAddress = addressOf(image);
  const pictures = chain(species, stage, size);
  // For other species the painted address is taken out, so that running out of stills ends in
  // `fail` and not in a painted "success".
  const untried = keepsPaintedArt(species)
    ? pictures
    : pictures.filter((address) => address !== painted(species, stage));

  if (!hasModel(species)) {
    decide(image, '2d');
    note('still', `no model ${form}`);
    tell(false);
  } else if (isStillAddress(firstAddress) || firstAddress === untried[0]) {
    decide(image, '3d');
    if (isStillAddress(firstAddress)) hideHatOverlay(image, true);
    tell(true, firstAddress);
  } else {
    const swap = { image, form, firstAddress, untried, tell };
    // Must come before `tryNext`, which stops at once when it does not find this swap here.
    running.set(image, swap);
    hold(image);
    hideHatOverlay(image, true);
    if (firstAddress) image.dataset.art2d = firstAddress;
    tryNext(swap);
  }
}

/** Cancels a running load and shows the image again. */
export function drop(image: HTMLImageElement): void {
  // Pictures already on their way still call back, but `goesOn` then finds no entry, or a newer
  // one, and they change nothing.
  running.delete(image);
  release(image);
  hideHatOverlay(image, false);
}

/** Whichever screen has drawn a picture that fails, the next best one of the same creature takes its place. */
export function replaceFailedPictures(): void {
  const replace = (event: Event): void => {
    const { target } = event;
    // An image with a running load has its own `onerror`, which moves on to the next candidate.
    if (!(target instanceof HTMLImageElement) || running.has(target)) return;
    const next = nextBest(addressOf(target));
    if (!next) return;
    // The screen's own handler is for when nothing is left.
    event.stopPropagation();
    decide(target, isStillAddress(next) ? '3d' : '2d');
    hideHatOverlay(target, isStillAddress(next));
    target.dataset.s3dSrc = next;
    target.src = next;
  };
  // Error events of images do not bubble, so the window sees them only while capturing.
  window.addEventListener('error', replace, { capture: true });
}

export function clearHandlers(image: HTMLImageElement): void {
  image.onload = null;
  image.onerror = null;
}

/**
 * An overtaken load leaves the image alone, since the newer one owns it. An image that has left
 * the page is dropped, so that it is not still hidden if it comes back.
 */
function goesOn(swap: Swap): boolean {
  if (running.get(swap.image) !== swap) return false;
  if (!swap.image.isConnected) drop(swap.image);
  return swap.image.isConnected;
}

function tryNext(swap: Swap): void {
  if (!goesOn(swap)) return;
  const candidate = swap.untried.shift();
  if (candidate)
    preload(
      candidate,
      () => goesOn(swap) && show(swap, candidate),
      () => tryNext(swap),
    );
  else fail(swap);
}

function show(swap: Swap, address: string): void {
  const { image } = swap;
  if (addressOf(image) === address) {
    succeed(swap, address);
    return;
  }
  image.classList.add(UPGRADED_CLASS);
  // Stills all face one way; the mirror is for painted art that faces the other.
  if (isStillAddress(address) && image.classList.contains(MIRROR_CLASS)) {
    image.classList.remove(MIRROR_CLASS);
    image.dataset.s3dFlip = '1';
  }
  // The observer in `surfaces` compares this mark with the address and passes over a change that
  // matches it.
  image.dataset.s3dSrc = address;
  decide(image, '3d');
  // A lazy image far from the viewport might not load until scrolled near, and would stay held
  // until then.
  if (image.loading === 'lazy') image.loading = 'eager';
  image.onload = () => running.get(image) === swap && succeed(swap, address);
  image.onerror = () => tryNext(swap);
  image.src = address;
}

/**
 * The entry goes first and the answer comes last, so a callback may start a new load on the same
 * image.
 */
function succeed({ image, tell }: Swap, address: string): void {
  running.delete(image);
  clearHandlers(image);
  decide(image, '3d');
  const prismStyle = prismWrapperOf(image)?.style;
  if (!isStillAddress(address)) hideHatOverlay(image, false);
  else if (prismStyle?.getPropertyValue(PRISM_SOURCE)) prismStyle.setProperty(PRISM_SOURCE, cssUrl(address));
  release(image);
  tell(true, address);
}

function fail({ image, form, firstAddress, tell }: Swap): void {
  drop(image);
  clearHandlers(image);
  image.classList.remove(UPGRADED_CLASS);
  if (image.dataset.s3dFlip) image.classList.add(MIRROR_CLASS);
  delete image.dataset.s3dFlip;
  image.dataset.s3dSrc = firstAddress;
  // The address differs only when a candidate was fetched out of sight but then failed in the
  // image itself.
  if (addressOf(image) !== firstAddress) image.src = firstAddress;
  decide(image, '2d');
  note('still', `missing ${form}`);
  tell(false);
}
