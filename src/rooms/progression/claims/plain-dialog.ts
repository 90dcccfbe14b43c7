// The dialog that tells what a claim gave while the full-screen reveal is switched off.
import { type Content, html } from '../../../base/ui/html';
import { render } from '../../../base/ui/navigation';
import { showRewards } from '../../../base/ui/overlays/rewards';
import type { GiftTier } from '../../../game/meta/progression/rewards';
import type { Reward } from '../../../game/meta/save-record';
import { shownAmounts } from './effects';
import type { ArtItem } from './plans';

export interface PlainLook {
  title?: Content;
  sub?: Content;
  picture?: Content;
  /** A chest of this tier opens first. */
  chestTier?: GiftTier;
}

interface PlainGain extends PlainLook {
  title: Content;
  reward: Reward;
  prizes: readonly ArtItem[];
  actions?: readonly { label: string; onClick(): void }[];
  onCollect?(): void;
}

export function showPlainDialog({
  title,
  sub,
  picture,
  reward,
  prizes,
  onCollect,
  ...options
}: PlainGain): void {
  // Stands in for a missing `sub`: two prizes read as "first + second".
  const names = prizes.map(({ label }) => label).join(' + ');
  // Prizes go before currencies as the picture. Without prizes it is the kind of the first shown
  // amount, or undefined if there is none; a `picture` from the caller outranks both.
  const art = prizes.length
    ? html`<span class="plain-prizes">${prizes.map((prize) => prize.art)}</span>`
    : shownAmounts(reward)[0]?.kind;
  // The page is drawn before the dialog opens, so what lies behind it already shows the state
  // after the claim.
  render();
  showRewards({ ...options, title, sub: sub ?? names, picture: picture ?? art, reward, onClose: onCollect });
}
