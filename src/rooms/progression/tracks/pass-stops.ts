// The stops of the pass in either season, for its own screen and for the shop: their tiles, and claiming them.
import './pass.css';
import { assetUrl } from '../../../base/platform/assets';
import { mvNow } from '../../../base/platform/clock';
import { displayName, leadCreature, S } from '../../../base/save';
import { haptic } from '../../../base/ui/feel';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { iconImageHTML } from '../../../base/ui/markup';
import { toast } from '../../../base/ui/overlays';
import { closestTo } from '../../../base/ui/page';
import { rich } from '../../../base/ui/rich-text';
import { funFlags } from '../../../game/core/flags';
import { clamp01 } from '../../../game/core/numbers';
import { MV } from '../../../game/core/registry';
import { fmtInt, locale, t } from '../../../game/core/texts';
import {
  claimedStops,
  type PassTrack,
  passIsPreview,
  reachedStops,
  SEASON_STEP,
} from '../../../game/meta/progression/claimable';
import { claimPassStop, passRewardAt } from '../../../game/meta/progression/pass';
import { amountsOf } from '../../../game/meta/progression/rewards';
import { type Cosmetic, cosmeticsIn } from '../../../game/meta/seasons/cosmetics';
import type { PassReward } from '../../../game/meta/seasons/pass-rewards';
import { rewardLabel } from '../../../game/meta/seasons/reward-names';
import { seasonTwoDates } from '../../../game/meta/seasons/season-two';
import type { SpeciesId } from '../../../game/rules/creatures';
import { claim } from '../claiming';
import { heapHTML } from '../claims/heaps';
import { showGain } from '../claims/moment';
import { cosmeticArtHTML, type PayoutOptions, showPayouts } from '../claims/payouts';
import { keepUp } from '../upkeep';
import { openCreaturePick } from './pick';

/**
 * Builds the stops of the pass and handles a press on their tiles. Drawing works out whether a
 * tile is claimed, ready or locked; a press does not rely on that but checks the save and the
 * season again. A creature prize goes through a picker, which receives the claim as a function,
 * while other prizes are claimed at once and followed by effects that depend on whether a cosmetic
 * was unlocked.
 */
const ART_PX = 44;

/** The free tile, the stop's place on the bar of season XP, and the premium tile. */
export function passStopHTML(stop: number): Markup {
  // The post stands at the middle of its piece of the bar, so a stop just reached is half filled.
  // With a step of 100, stop 3 is empty at 250 XP, at 0.5 with 300 and full at 350, which is where
  // stop 4 begins to fill.
  const filled = clamp01(S.seasonXp / SEASON_STEP - stop + 0.5);
  return html`<li class="pass-stop ${stop <= reachedStops(S) && 'reached'}" data-stop=${stop} style="--v:${filled}">
    ${tileHTML('free', stop)}<span class="pass-post"><b>${stop}</b></span>${tileHTML('premium', stop)}
  </li>`;
}

export function trackNamesHTML(): Markup {
  return html`<div class="pass-names" aria-hidden="true">
    <b>${t('season2.screen.free')}</b><b>${t('season2.screen.prem')}</b>
    <span class="pass-active">${icon('check', 14)}<b>${t('season2.pass.active')}</b></span>
  </div>`;
}

export function seasonTwoDateText(edge: 'start' | 'end'): string {
  // The date is given in the device's time zone, so players far apart may read different days.
  return new Date(seasonTwoDates()[edge]).toLocaleDateString(locale(), { month: 'long', day: 'numeric' });
}

function tileHTML(track: PassTrack, stop: number): Markup {
  // Read once, so that the prize and the preview check belong to the same moment.
  const now = mvNow();
  const prize = passRewardAt(track, stop, now);
  // In a preview the lists still hold the claims of season one.
  const isClaimed = !passIsPreview(now) && claimedStops(S, track).includes(stop);
  // Claimed is asked first, because a claimed stop has normally been reached too and would
  // otherwise look ready.
  const state = isClaimed ? 'claimed' : stop <= reachedStops(S) ? 'ready' : 'locked';
  const label = t('shop.pass.tileAria', {
    reward: rewardLabel(prize),
    track: t(track === 'free' ? 'season2.fx.freeTier' : 'season2.fx.premTier', { tier: stop }),
    state: isClaimed ? t('results.seq.claimed') : state === 'ready' ? t('shop.pass.get') : xpText(stop),
  });
  // The picture is found by track and state, as in free-ready.webp, so a new state needs a picture
  // for each track.
  const picture =
    funFlags.on('passTiles') &&
    html`<img class="scene" src=${assetUrl(`assets/ui/pass/${track}-${state}.webp`)} alt="">`;
  const press = (event: Event) => pressTile(track, stop, closestTo(event, '.pass-tile'));
  // aria-disabled instead of disabled keeps locked tiles clickable, and pressTile can then say
  // what is lacking. The tabindex of -1 takes them out of the keyboard's tab order.
  return html`<button type="button" class="pass-tile ${track} ${state}" title=${rewardLabel(prize)}
      aria-disabled=${state !== 'ready'} tabindex=${state === 'ready' ? 0 : -1} @click=${press}>
    ${picture}<span class="sr-only">${label}</span>
    <span class="pass-art" aria-hidden="true">${prizeArtHTML(prize)}</span><b aria-hidden="true">${prizeText(prize)}</b>
    ${state === 'ready' ? html`<span class="pass-get" aria-hidden="true">${t('shop.pass.get')}</span>` : html`<span class="pass-mark">${icon(isClaimed ? 'check' : 'lock', 18)}</span>`}
  </button>`;
}

function xpText(stop: number): string {
  return t('daily.cal.xp', { n: fmtInt(stop * SEASON_STEP) });
}

function prizeArtHTML(prize: PassReward): Content {
  const cosmetics = cosmeticsIn(prize);
  // The first match wins: a prize that holds both a cosmetic and an amount shows the cosmetic
  // alone.
  if (cosmetics.length) return cosmetics.map((cosmetic) => cosmeticArtHTML(cosmetic, ART_PX));
  if (prize.creature) return iconImageHTML('shop/tabs/crown', ART_PX);
  if (prize.present) return iconImageHTML('season2/big-present', ART_PX);
  return amountsOf(prize).map((amount) => heapHTML(amount, ART_PX));
}

function prizeText(prize: PassReward): string {
  if (prize.creature) return t('shop.pass.epic');
  if (prize.badge) return t('season2.amt.badge');
  // Must come before the single cosmetic below, or a prize of hat and aura would be named after
  // just one of its parts.
  if (prize.hat && prize.aura) return t('season2.amt.crown');
  const cosmetic = cosmeticsIn(prize).at(0);
  // The first amount is read without a check, so a prize that matches none of the cases above has
  // to hold at least one amount.
  return cosmetic ? t(`season2.amt.${cosmetic.kind}`) : fmtInt(amountsOf(prize)[0].amount);
}

function pressTile(track: PassTrack, stop: number, tile: Element | null): void {
  // The season may have turned while the screen stood open.
  keepUp();
  // The preview comes first, since the claims still held then belong to season one. A tile that is
  // already claimed falls through all the branches and does nothing.
  if (passIsPreview(mvNow())) toast(t('season2.preview.opens', { date: seasonTwoDateText('start') }));
  else if (stop > reachedStops(S)) toast(t('season2.claim.needXp', { xp: fmtInt(stop * SEASON_STEP) }));
  else if (!claimedStops(S, track).includes(stop)) claimStop(track, stop, tile);
}

function claimStop(track: PassTrack, stop: number, tile: Element | null): void {
  // Shared by both ways of claiming: the picker can pass the chosen species, and the direct claim
  // passes none. The time is read when the claim is made, not when the tile was drawn.
  const claimWith = (pick?: SpeciesId) => claim((save) => claimPassStop(save, track, stop, mvNow(), pick));
  // Nothing is claimed yet at this point; that happens when the picker calls claimWith. The
  // effects further down are skipped on this path.
  if (passRewardAt(track, stop, mvNow()).creature) {
    const rewardTitle = t('shop.bp.rewardTitle');
    openCreaturePick({
      title: t('shop.bp.grandTitle'),
      sub: rich('shop.bp.grandSub'),
      rewardTitle,
      claimWith,
    });
    return;
  }
  const paid = claimWith();
  // Nothing was paid out, so there is no haptic and no gain to show.
  if (!paid) return;
  const unlocked = paid.cosmetics?.at(0);
  haptic(unlocked ? 'success' : 'medium');
  // Amounts fly from the tile that was pressed, while a cosmetic gets the full payout scene with a
  // hint on how to use it.
  if (!unlocked) showGain(paid.reward, tile);
  else showPayouts(t('shop.unlock.rewardTitle'), [paid], { tier: 'epic', ...nextStepWith(unlocked) });
}

/** Says where the prize is used, and offers to try a hat on. */
function nextStepWith({ kind, id }: Cosmetic): PayoutOptions {
  const lead = leadCreature();
  const sub = t(`season2.how.${kind}`);
  // A hat can be tried on only if there is a lead creature to wear it; otherwise the hint stands
  // alone.
  if (kind !== 'hat' || !lead) return { sub };
  // The lead may already have this very hat on. The text then says so, and the button offers to
  // change it.
  const isWorn = lead.hat === id;
  // If MVSeason2UI is not registered, the optional chaining makes the press do nothing instead of
  // throwing.
  const onClick = () => MV.MVSeason2UI?.openHatPicker(lead.uid);
  return {
    sub: isWorn ? t('season2.unlock.wearing', { name: displayName(lead) }) : sub,
    actions: [{ label: t(isWorn ? 'season2.hat.change' : 'season2.hat.wear'), onClick }],
  };
}
