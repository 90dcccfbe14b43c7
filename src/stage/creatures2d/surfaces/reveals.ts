// The creature of a reward or a celebration comes alive while it is revealed.
import { reducedMotion } from '../../../base/ui/feel/motion';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { note } from '../../gate/log';
import { MVPedestal } from '../pedestal';
import { addressOf, gateOk, ident } from '../stills/addresses';
import { matchingIn } from '../stills/marks';

/**
 * Picks the revealed creature images, starts a live viewer on each and logs how that went. The
 * mark `data-ra-live` is the same one that reward-art.ts sets, so an image that both scans find is
 * started by whichever comes first.
 */
const REVEALED = '.clm-rv .rv-stage img.creature-art, .obd-cel .obd-cr img';
const LIVE_OPTIONS = { key: 'reward-live', waitForAnimation: true, pri: 3 };
const CHECKED_AFTER_MS = 3500;

export function scan(root: ParentNode): void {
  if (!funFlags.on('rewardart3d') || !gateOk()) return;
  for (const image of matchingIn(root, REVEALED)) {
    if (image instanceof HTMLImageElement && ident(addressOf(image))) bringToLife(image);
  }
}

function bringToLife(image: HTMLImageElement): void {
  const tell = (text: string) => note('reveal', `reward: ${text}`);
  if (image.dataset.raLive) return;
  if (reducedMotion()) {
    tell('live creature skipped, Reduce Motion is on');
    return;
  }
  // Set before attaching and kept if that fails, so a repeated scan neither tries nor logs again.
  image.dataset.raLive = '1';
  // Other viewers are let go first, because attaching can fail for want of a free slot.
  MV.viewers?.releaseAll('reward reveal', ['egg']);
  if (!MVPedestal.attach(image, LIVE_OPTIONS))
    tell('no live viewer (not allowed here, no model, or no free viewer slot)');
  setTimeout(() => {
    if (!image.isConnected) return;
    tell(image.dataset.s3d === '3d' ? 'live creature shown' : 'still shown after 3.5 s, viewer not live');
  }, CHECKED_AFTER_MS);
}
