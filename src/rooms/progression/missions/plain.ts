// The missions screen while claim moments are switched off: no wallet, more words, and a claim that throws its
// currencies up from the button before the dialog comes.
import './plain.css';
import { haptic, reducedMotion } from '../../../base/ui/feel';
import { elementOf, html, type Markup } from '../../../base/ui/html';
import { iconImageHTML, screenHeader } from '../../../base/ui/markup';
import { render } from '../../../base/ui/navigation';
import { fmtInt, t, tn } from '../../../game/core/texts';
import type { MissionProgress } from '../../../game/meta/progression/missions';
import { type GiftTier, sumRewards } from '../../../game/meta/progression/rewards';
import type { Reward } from '../../../game/meta/save-record';
import { amountIconHTML, type Point, rewardChipsHTML, shownAmounts } from '../claims/effects';
import { showPayouts } from '../claims/payouts';

/**
 * Shorter than the 900 ms of the burst, so the dialog opens while the chips are still on the page.
 */
const DIALOG_AFTER_MS = 320;
const BURST = { ms: 900, chipPx: 18, apartPx: 34 };
const MEDAL_PX = 96;

/**
 * Shared by the whole module: showClaim sets it, its timer clears it, and claimAndShow asks for it
 * before it claims.
 */
let showsClaim = false;

export function headerHTML(tabLine: string): Markup {
  const words = html`<span>${t('missions.screen.title')}<small>${tabLine}</small></span>`;
  return screenHeader({
    title: html`<span class="msn-plain-head">${iconImageHTML('missions/crest', 34)}${words}</span>`,
    wallet: false,
  });
}

export function readyHTML(count: number, total: Reward): Markup {
  return html`<span class="msn-plain-ready"><b>${tn('missions.screen.ready', count)}</b>${rewardChipsHTML(total, BURST.chipPx)}</span>`;
}

/** From the claim until its dialog opens, no other claim is taken. */
export function isShowingClaim(): boolean {
  return showsClaim;
}

export function showClaim(
  title: string,
  claimed: readonly MissionProgress[],
  { tier, sub }: { tier: GiftTier; sub: string },
  from: Point | undefined,
): void {
  showsClaim = true;
  haptic('success');
  // Without a starting point, or with reduced motion, no chips fly. The dialog still comes after
  // the same delay.
  if (from && !reducedMotion()) throwChips(sumRewards(claimed.map(({ reward }) => reward)), from);
  // The mission has been paid by now, so the redraw can show its card as claimed behind the
  // dialog. The chips hang on the body, not in the screen.
  render();
  const picture = html`<span class="reward-art">${iconImageHTML('missions/crest', MEDAL_PX)}</span>`;
  setTimeout(() => {
    // Cleared before the dialog is built, so an error in showPayouts cannot leave later claims
    // blocked.
    showsClaim = false;
    showPayouts(title, claimed, { tier, sub, plain: { picture, chestTier: tier } });
  }, DIALOG_AFTER_MS);
}

function throwChips(reward: Reward, { x, y }: Point): void {
  const amounts = shownAmounts(reward);
  const chips = amounts.map(({ kind, amount }, index) => {
    // Spreads the chips evenly around the starting point. Three of them get -34, 0 and 34 px, two
    // get -17 and 17, and a single one stays at 0.
    const aside = (index - (amounts.length - 1) / 2) * BURST.apartPx;
    return html`<span class="msn-fly pill" style="--dx:${aside}px">${amountIconHTML(kind, BURST.chipPx)}+${fmtInt(amount)}</span>`;
  });
  const burst = elementOf(
    html`<div class="msn-burst" aria-hidden="true" style="left:${x}px;top:${y}px">${chips}</div>`,
  );
  document.body.append(burst);
  // The burst is removed by time and not by the end of an animation, so it goes even if none has
  // run.
  setTimeout(() => burst.remove(), BURST.ms);
}
