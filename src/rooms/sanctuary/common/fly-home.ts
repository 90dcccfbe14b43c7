// What was collected flies from the button to the wallet, which counts up as it lands.
import type { End } from '../../../base/platform/lifetime';
import { flyReward, sfxPlay } from '../../../base/ui/feel';
import { currencyIconHTML, holdBackFromWallet } from '../../../base/ui/markup';
import { GOODS, type Goods } from '../../../game/meta/sanctuary/records';

/**
 * Holds each collected good back from the wallet, then sends a few icons there from the middle of
 * the button. Each good has its own hold, which the first of its icons to land releases.
 */
const FLIGHT = { size: 26, everyMs: 60, fewest: 3, most: 7, perTenfold: 1.4 };

/** Call it between saving and drawing, or the wallet shows the gain too early. */
export function flyToWallet(totals: Goods, from: Element): void {
  const { left, top, width, height } = from.getBoundingClientRect();
  const start = { x: left + width / 2, y: top + height / 2 };
  for (const good of GOODS) {
    // Goods without a gain get neither a hold nor icons.
    if (totals[good] <= 0) continue;
    const release = holdBackFromWallet({ [good]: totals[good] });
    sendIcons(good, iconsFor(totals[good]), start, release);
  }
}

function iconsFor(amount: number): number {
  // Grows with the powers of ten: 1 gives 3 icons, 100 gives 3 + floor(2.8) = 5, and 1000 reaches
  // the limit of 7. Amounts below 1 count as 1, which keeps the logarithm from going negative.
  return Math.min(
    FLIGHT.most,
    FLIGHT.fewest + Math.floor(Math.log10(Math.max(1, amount)) * FLIGHT.perTenfold),
  );
}

function sendIcons(good: keyof Goods, count: number, start: { x: number; y: number }, release: End): void {
  for (let index = 0; index < count; index++) {
    // Scatters the icons without chance: the first three start at -25, 12 and -1 across.
    const place = { x: start.x + ((index * 37) % 50) - 25, y: start.y + ((index * 23) % 30) - 15 };
    const land = () => {
      // Only the first icon releases the hold and sounds, so both happen once for each good.
      if (index > 0) return;
      release();
      sfxPlay('pickup', { vol: 0.4 });
    };
    flyReward(place, walletSlot(good), currencyIconHTML(good, FLIGHT.size), land, index * FLIGHT.everyMs);
  }
}

function walletSlot(good: keyof Goods): Element | null {
  const slots = [...document.querySelectorAll(`[data-currency="${good}"]`)];
  // The page may have several slots for a currency; the first visible one is the target, or null
  // if there is none.
  return slots.find((slot) => slot.checkVisibility()) ?? null;
}
