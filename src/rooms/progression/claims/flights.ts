// Coins on their way to the wallet. The wallet leaves a gain out until its first coin has landed.
import { Lifetime } from '../../../base/platform/lifetime';
import { isLowQuality, reducedMotion } from '../../../base/ui/feel';
import { elementOf, html } from '../../../base/ui/html';
import { holdBackFromWallet } from '../../../base/ui/markup';
import { topLayer } from '../../../base/ui/overlays';
import { findAll, isLaidOut } from '../../../base/ui/page';
import { plusMinus } from '../../../game/core/chance';
import type { Reward } from '../../../game/meta/save-record';
import { amountIconHTML, centreOf, nudge, type Point, shownAmounts } from './effects';
import { flyCount, MOMENTS, type MomentSize } from './plans';

/** Sends the gain on its way, once. Answers with the time until the last coin lands. */
export type Delivery = (from: Point | undefined, size: MomentSize) => number;

/**
 * Start points scatter around the place of the tap. Each further currency starts 46 px more to the
 * right, so the second one has its own cluster beside the first.
 */
const SPREAD = { x: 35, y: 18, perCurrency: 46 };
const DELAY_MS = { perCurrency: 90, perIcon: 55 };
const ARC = { at: 0.45, risePx: 40 };
const POP = { frames: { scale: [1, 1.25, 1] }, ms: 400 };
const FLOAT = { most: 8, driftPx: 40, ms: 1050, perCurrencyMs: 180, perIconMs: 65 };

/** Call it between the commit and the next drawing, and deliver in any case. */
export function holdForDelivery(reward: Reward): Delivery {
  // The holding back happens here, in the call itself, and not when the delivery runs. XP is
  // filtered out: no hold is taken for it and no coin flies.
  const gains = shownAmounts(reward)
    .filter(({ kind }) => kind !== 'xp')
    .map((gain) => ({ ...gain, release: holdBackFromWallet({ [gain.kind]: gain.amount }) }));
  return (from, size) => {
    const { flyMs, flyPx } = MOMENTS[size];
    const timers = new Lifetime('claim.flight');
    let lastArrival = 0;
    // `splice(0)` empties the list while handing over its gains, so a second call of the same
    // delivery finds none, releases nothing twice and answers 0.
    for (const [index, { kind, amount, release }] of gains.splice(0).entries()) {
      const chip = walletChip(kind);
      const to = centreOf(chip);
      // With no starting point, no visible chip or reduced motion there is nothing to wait for:
      // the gain is released at once and adds nothing to the time answered. This is also why a
      // delivery without `from` still has to be made.
      if (!from || !to || reducedMotion()) {
        release();
        continue;
      }
      const firstDelay = index * DELAY_MS.perCurrency;
      for (let coin = 0; coin < flyCount(amount, size, isLowQuality()); coin++) {
        const start = {
          x: from.x + plusMinus(Math.random, SPREAD.x) + index * SPREAD.perCurrency,
          y: from.y + plusMinus(Math.random, SPREAD.y),
        };
        // For a small moment (460 ms of flight), the third coin of the second currency waits 90 +
        // 2 × 55 = 200 ms and lands at 660 ms.
        const delay = firstDelay + coin * DELAY_MS.perIcon;
        launch(kind, flyPx, start, arc(start, to), { duration: flyMs, delay });
        lastArrival = Math.max(lastArrival, delay + flyMs);
      }
      // The release is timed for the first coin of this currency, not the last: 460 ms for the
      // first currency of a small moment, 550 ms for the second. The coins behind it land on a
      // chip that already counts the whole gain.
      timers.after(firstDelay + flyMs, () => {
        release();
        nudge(chip, POP.frames, POP.ms);
      });
    }
    return lastArrival;
  };
}

/** The plain way, where claim moments are off: a few icons rise from the button. */
export function floatIcons(reward: Reward, from: Point): void {
  if (reducedMotion()) return;
  // Nothing was held back on this way, so there is nothing to release, and XP rises along with the
  // currencies.
  for (const [index, { kind, amount }] of shownAmounts(reward).entries()) {
    // Small amounts are shown one to one: 3 gems are 3 icons, while 500 coins stop at 8.
    for (let coin = 0; coin < Math.min(FLOAT.most, amount); coin++) {
      const frames = [
        { opacity: 1 },
        { transform: `translate(${plusMinus(Math.random, FLOAT.driftPx)}px, -9rem)` },
      ];
      const delay = index * FLOAT.perCurrencyMs + coin * FLOAT.perIconMs;
      launch(kind, MOMENTS.small.flyPx, from, frames, { duration: FLOAT.ms, delay });
    }
  }
}

/** A wallet under a dialog is no place to fly to. */
function walletChip(currency: string): HTMLElement | undefined {
  // Only the topmost layer is searched while one is open. Of several chips, the last one that is
  // laid out wins; undefined makes the caller release the gain without a flight.
  return findAll(`[data-currency="${currency}"]`, topLayer()?.el ?? document).findLast(isLaidOut);
}

/**
 * The offsets are relative to the start, where the coin is placed. From (100, 600) to (300, 100)
 * the middle frame is at 200 / 2 = 100 px across and -500 / 2 - 40 = -290 px down, which lifts the
 * path 40 px above the straight line.
 */
function arc(from: Point, to: Point): Keyframe[] {
  const [across, down] = [to.x - from.x, to.y - from.y];
  return [
    { opacity: 1 },
    {
      opacity: 1,
      offset: ARC.at,
      transform: `translate(${across / 2}px, ${down / 2 - ARC.risePx}px) scale(1.05)`,
    },
    { opacity: 0.35, transform: `translate(${across}px, ${down}px) scale(0.4)` },
  ];
}

function launch(
  kind: keyof Reward,
  size: number,
  { x, y }: Point,
  frames: Keyframe[],
  timing: { duration: number; delay: number },
): void {
  const coin = elementOf(
    html`<div class="mv-fly clm-coin" aria-hidden="true" style="left:${x}px;top:${y}px">${amountIconHTML(kind, size)}</div>`,
  );
  document.body.append(coin);
  coin.animate?.(frames, { ...timing, easing: 'cubic-bezier(.4,.1,.3,1)' });
  // The removal has its own timer instead of waiting for the animation, so the coin also goes away
  // where `animate` does not exist.
  setTimeout(() => coin.remove(), timing.delay + timing.duration);
}
