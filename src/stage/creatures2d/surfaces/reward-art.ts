// Gives the creatures in shops, pickers and reveals their stills, each in the size it needs. A reveal also comes alive.
import { reducedMotion } from '../../../base/ui/feel/motion';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { note } from '../../gate/log';
import { MVPedestal } from '../pedestal';
import { MVStill } from '../stills';
import { addressOf, USUAL_SIZE } from '../stills/addresses';
import { matchingIn, unmark } from '../stills/marks';

/**
 * Loads a still for each creature image on a listed surface, in the size that surface asks for,
 * and starts a live viewer on revealed ones. `scan` makes two passes: the first takes the
 * surfaces, the second catches live reveals that the first did not take. `data-ra-done` marks an
 * image taken here, `data-s3d` one that is already decided, and `data-ra-live` one whose viewer
 * was tried. These marks make it harmless to scan the same part of the page again.
 */
const LARGE = 1024;

/**
 * The order counts: `take` uses the size of the first entry whose selector matches. An entry
 * without a size gets `USUAL_SIZE`.
 */
export const SURFACES = [
  surface('shop-hero', '.shop2-hero-art > img', 'shop creature hero', LARGE),
  surface('shop-card', '.shop2-ccard-art img.creature-art', 'shop creature cards'),
  surface('shop-bundle', '.iap-icon img[data-full]', 'shop product icon'),
  surface(
    'pick-grid',
    '.ccard[data-spick] .cemoji img, .ccard[data-bpick] .cemoji img',
    'creature pick dialogs',
  ),
  surface('trophy-stop', '.br-art img.creature-art', 'trophy road stops'),
  surface('missing-shop', '.mc-tile.is-open .mc-art', 'trophy road unlock tiles'),
  surface('hatch-reveal', '.hatch-ov img.cx-crea', 'hatch reveal', LARGE),
  surface('nursery-parent', '.nx-portrait img.nx-art.creature-art', 'nursery parent portraits'),
  surface('breed-pick', '.breed-pick-card > img', 'breeding parent picker'),
  surface('breed-confirm', '.modal img[width="64"][height="64"]', 'start-breeding confirmation'),
  surface('claim-reveal', '.clm-rv img.creature-art', 'chest and reward reveal', LARGE),
  surface('wheel-prize', '.arRwIc img.creature-art', 'reward wheel prize'),
] as const;

const ANY_SURFACE = SURFACES.map(({ sel }) => sel).join(', ');
const LIVE_REVEALS = '.clm-rv img.creature-art, .obd-cel .obd-cr img, .modal .em img.creature-art';
const LIVE_OPTIONS = { key: 'reward-live', waitForAnimation: true, pri: 3 };
const LIVE_CHECKED_AFTER_MS = 3500;

export function scan(root: ParentNode = document): void {
  if (!isEnabled()) return;
  for (const image of imagesIn(root, ANY_SURFACE)) take(image);
  // Images from the first pass carry `raDone`, and `take` has already dealt with their viewer.
  // Left over are matches outside the table, such as those in `.obd-cel`.
  for (const image of imagesIn(root, LIVE_REVEALS)) {
    if (!image.dataset.raDone && MVStill.ident(addressOf(image))) bringToLife(image);
  }
}

/** A screen has given one of our images another picture. */
export function retake(image: HTMLImageElement): void {
  // Without `raDone` the image was not taken here, so its still is not ours to drop.
  if (!image.dataset.raDone || !isEnabled()) return;
  MVStill.drop(image);
  unmark(image, 'raDone', 's3d', 's3dSrc');
  scan(image);
}

function surface(id: string, sel: string, where: string, size = USUAL_SIZE) {
  return { id, sel, size, where };
}

function isEnabled(): boolean {
  return funFlags.on('rewardart3d') && MVStill.gateOk();
}

function imagesIn(root: ParentNode, selector: string): HTMLImageElement[] {
  // Not every selector names `img`: `.mc-tile.is-open .mc-art` can match other elements, which
  // have no picture address to replace.
  return matchingIn(root, selector).filter((element) => element instanceof HTMLImageElement);
}

function take(image: HTMLImageElement): void {
  const { dataset } = image;
  // `data-full` goes before the address that is shown. If it is absent or empty, the shown address
  // decides.
  const form = MVStill.ident(dataset.full || addressOf(image));
  if (!form || dataset.raDone || dataset.s3d) return;
  if (!MVStill.hasModel(form.sp)) {
    // The mark also keeps later scans from asking about the same missing model again.
    dataset.s3d = '2d';
    return;
  }
  dataset.raDone = '1';
  // A chest reveal gets 1024 here, a shop card the usual size.
  MVStill.load(image, form.sp, form.stage, SURFACES.find(({ sel }) => image.matches(sel))?.size);
  if (image.matches(LIVE_REVEALS)) bringToLife(image);
}

function bringToLife(image: HTMLImageElement): void {
  const tell = (text: string) => note('reveal', `reward: ${text}`);
  if (image.dataset.raLive) return;
  if (reducedMotion()) {
    tell('live creature skipped, Reduce Motion is on');
    return;
  }
  image.dataset.raLive = '1';
  MV.viewers?.releaseAll('reward reveal', ['egg']);
  if (!MVPedestal.attach(image, LIVE_OPTIONS))
    tell('no live viewer (not allowed here, no model, or no free viewer slot)');
  setTimeout(() => {
    if (!image.isConnected) return;
    tell(image.dataset.s3d === '3d' ? 'live creature shown' : 'still shown after 3.5 s, viewer not live');
  }, LIVE_CHECKED_AFTER_MS);
}
