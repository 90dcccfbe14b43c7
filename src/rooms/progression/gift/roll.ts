// A chest or present that may climb in tier. The rounds were drawn before: three taps a round only turn them over.
import { assetUrl } from '../../../base/platform/assets';
import type { End } from '../../../base/platform/lifetime';
import { CHEST_BURST, chestArtOf, chestClosedSrc } from '../../../base/ui/art/chests';
import { warmImage } from '../../../base/ui/art/image-cache';
import { flashScreen, haptic, reducedMotion, sfxPlay } from '../../../base/ui/feel';
import { elementOf, html, keyed, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { t } from '../../../game/core/texts';
import { DRAWS_PER_ROUND } from '../../../game/meta/progression/daily-gift';
import { bestTier, GIFT_TIERS, type GiftTier, tierRank } from '../../../game/meta/progression/rewards';
import { nudge, throwSparks, wantsFireworks } from '../claims/effects';
import { chestArtHTML, GIFT_COLOURS, presentArtHTML } from './art';
import { type GiftShow, playGiftShow } from './show';

interface RollOptions {
  wrapping: 'chest' | 'present';
  title: string;
  /** Where the tiers have names of their own. */
  labelOf?(tier: GiftTier): string;
  onDone(): void;
}

/**
 * What the steps of the roll share. `labelOf` is no longer optional here, since `showTierRoll` has
 * filled in the default.
 */
interface Roll extends RollOptions {
  show: GiftShow;
  labelOf(tier: GiftTier): string;
}

/**
 * `haptic` and `cheer` belong to a single draw, `shards` and `beams` to the final burst of a gift
 * that ended at this tier.
 */
const LOOKS = {
  common: { haptic: 'light', cheer: '', shards: 8, beams: 5 },
  rare: { haptic: 'medium', cheer: '!', shards: 13, beams: 5 },
  epic: { haptic: 'medium', cheer: '!!', shards: 20, beams: 7 },
  legendary: { haptic: 'heavy', cheer: '!!!', shards: 28, beams: 8 },
} as const;
/**
 * `judge` is the wait between a round's last tap and its verdict, and `deaf` the time in which
 * taps are ignored. The rest are how long something stays on the stage or a pause lasts at most.
 */
const MS = {
  judge: 380,
  ring: 800,
  callOut: 1050,
  deaf: 120,
  levelUp: 650,
  beams: 1100,
  open: 400,
  shards: 950,
};
const LEVEL_UP = { shards: 16, beams: 6 };
const SHARD_REACH = [110, 380] as const;
const BEAM_FAN_DEGREES = 76;
const SHAKES = 5;

/**
 * The rounds are only played back here, and paying is left to `onDone`. The scene opens as common
 * whatever the rounds hold, so the start does not betray the result.
 */
export function showTierRoll(rounds: readonly (readonly GiftTier[])[], options: RollOptions): void {
  const { wrapping, title, onDone } = options;
  const labelOf = options.labelOf ?? ((tier: GiftTier) => t(`daily.${wrapping}.tier.${tier}`));
  // Only the chest is made of picture files, one for each tier and one for the burst. They are
  // fetched early so that a level-up can swap them at once; presents are drawings.
  if (wrapping === 'chest')
    for (const path of [...GIFT_TIERS.map(chestClosedSrc), CHEST_BURST]) warmImage(assetUrl(path));
  const first = { title, hint: '', className: `${wrapping}-ov`, ...sceneOf(wrapping, 'common') };
  playGiftShow(first, (show) => playRounds(rounds, { ...options, labelOf, show }), onDone);
}

/**
 * With common, rare, common and then common, common, rare, the first round lifts the gift to rare.
 * The second only equals that, so the roll stops and the gift bursts open as rare.
 */
async function playRounds(rounds: readonly (readonly GiftTier[])[], roll: Roll): Promise<void> {
  let tier: GiftTier = 'common';
  for (const [index, round] of rounds.entries()) {
    if (index > 0) roll.show.set({ title: t('rewards.roll.round', { round: index + 1 }) });
    await playRound(round, tier, roll);
    // A round must beat the present tier; a tie ends the roll, and any rounds after it are not
    // played.
    if (tierRank(bestTier(round)) <= tierRank(tier)) break;
    tier = bestTier(round);
    await levelUp(tier, roll);
  }
  // Reached after a failed round, after the last one, and also when there were no rounds, in which
  // case the gift opens as common.
  await burstOpen(tier, roll);
}

/**
 * `tier` is what the gift had before this round. It stays the same for all taps of the round, so
 * each dot is measured against it and not against the draw before.
 */
async function playRound(
  round: readonly GiftTier[],
  tier: GiftTier,
  { show, wrapping }: Roll,
): Promise<void> {
  const ask = wrapping === 'present' ? 'rewards.roll.tapPresent' : 'rewards.roll.tapChest';
  const callOuts: End[] = [];
  // Empties the dots left from the round before, ahead of the first tap.
  show.set({ below: progressHTML(tier, []) });
  for (const [index, drawn] of round.entries()) {
    show.set({ hint: t(ask, { n: index + 1 }) });
    await show.tap();
    show.set({ below: progressHTML(tier, round.slice(0, index + 1)) });
    callOuts.push(turnOver(drawn, index, show));
  }
  // Leaves the last draw on show for a moment. Taps during this wait do nothing.
  await show.lifetime.wait(MS.judge);
  // The latest call-outs would outlast the wait, 1050 ms against 380, and cover what follows.
  // Taking down one that has already gone does no harm.
  for (const takeDown of callOuts) takeDown();
}

/** Returns what takes its call-out down. */
function turnOver(drawn: GiftTier, tapsBefore: number, show: GiftShow): End {
  const colour = GIFT_COLOURS[drawn];
  const callOut = t(`daily.chest.tierName.${drawn}`).toUpperCase() + LOOKS[drawn].cheer;
  flourish(show, html`<i class="cov-ring" style="--c:${colour}"></i>`, MS.ring);
  nudge(
    show.find('.cov-gift'),
    { scale: ['1', '1.16 0.84', '0.92 1.12', '1'], translate: ['0', '0', '0 -8%', '0'] },
    320,
  );
  // The seam widens with the taps: 0.22, 0.44, then 0.66. `levelUp` clears it for the next round,
  // while a failed round hands it on to `burstOpen`.
  show.find('.cov-stage')?.style.setProperty('--seam', String(0.22 * (tapsBefore + 1)));
  // The pitch rises both with the number of taps and with the rank of the draw.
  sfxPlay('crate', { vol: 0.6, rate: 0.9 + 0.12 * (tapsBefore + tierRank(drawn)) });
  haptic(LOOKS[drawn].haptic);
  if (tierRank(drawn) >= tierRank('epic') && wantsFireworks()) flashScreen(colour);
  // For three taps `--n` runs -1, 0, 1, which places the call-outs around the middle one.
  return flourish(
    show,
    html`<b class="cov-call" data-may-overlap style="--c:${colour};--n:${tapsBefore - 1}">${callOut}</b>`,
    MS.callOut,
  );
}

/**
 * Swaps tone and art to the new tier and empties the dots in a single redraw, then celebrates. The
 * next round's first tap is awaited only after the pause.
 */
async function levelUp(tier: GiftTier, { show, wrapping, labelOf }: Roll): Promise<void> {
  const hint =
    tier === 'legendary' ? t('rewards.roll.maxRarity') : t('rewards.roll.leveledUp', { tier: labelOf(tier) });
  show.set({ hint, below: progressHTML(tier, []), ...sceneOf(wrapping, tier) });
  show.find('.cov-stage')?.style.removeProperty('--seam');
  const banner = t('rewards.roll.levelUp', { tier: labelOf(tier).toUpperCase() });
  // The banner has its own timer, but a tap can end the pause sooner. It is then taken down by
  // hand, so that it does not hang over the next round.
  const takeDown = flourish(show, html`<b class="cov-banner clm-stamp">${banner}</b>`, MS.levelUp);
  nudge(show.find('.cov-gift'), { scale: [0.5, 1.3, 1], rotate: ['-12deg', '8deg', '0deg'] }, 450);
  if (wantsFireworks()) flashScreen(GIFT_COLOURS[tier], 'big');
  erupt(show, tier, LEVEL_UP);
  sfxPlay('train_levelup', { vol: 0.8 });
  haptic('heavy');
  await pause(show, MS.levelUp);
  takeDown();
}

/**
 * Shakes the gift ever harder and faster, then opens it. The shaking cannot be tapped away, but
 * the pause after the burst can.
 */
async function burstOpen(tier: GiftTier, { show, wrapping, labelOf }: Roll): Promise<void> {
  show.set({
    hint:
      tier === 'common' ? t('rewards.chest.opening') : t('rewards.roll.unlocked', { tier: labelOf(tier) }),
  });
  for (let shake = 1; shake <= SHAKES; shake++) {
    const share = shake / SHAKES;
    // The turns alternate and grow: 3.6, -5.2, 6.8, -8.4, then 10 degrees. With reduced motion
    // only the slight growth in size remains.
    const turn = reducedMotion() ? 0 : (shake % 2 ? 1 : -1) * (2 + 8 * share);
    show.find('.cov-gift')?.style.setProperty('transform', `rotate(${turn}deg) scale(${1 + 0.06 * share})`);
    show.find('.cov-stage')?.style.setProperty('--seam', String(0.1 + 0.9 * share));
    haptic(shake >= SHAKES - 1 ? 'medium' : 'light');
    // The waits shrink from 81 to 45 ms, about a third of a second in all.
    await show.lifetime.wait(90 - 45 * share);
  }
  // Styles set by hand outlast a redraw, so without this the opened gift would stay tilted and
  // enlarged.
  show.find('.cov-gift')?.style.removeProperty('transform');
  const burst = html`<img class="gift-art" src=${assetUrl(CHEST_BURST)} data-fb="" alt="" style="filter:${chestArtOf(tier).filter}">`;
  // The class name is replaced as a whole, hence the wrapping's class is repeated. Only a chest
  // changes to the burst picture; a present keeps its own art.
  show.set({ className: `${wrapping}-ov cov-open`, ...(wrapping === 'chest' && { art: burst }) });
  erupt(show, tier, LOOKS[tier]);
  sfxPlay('result_reveal_unlock', { vol: 0.8 });
  haptic(tier === 'legendary' ? 'heavy' : 'medium');
  await pause(show, MS.open);
}

/** A tap cuts it short, but not the tap that is still coming down from the round. */
async function pause(show: GiftShow, ms: number): Promise<void> {
  // No tap is awaited during this first part, so one that lands in it is dropped. The rest follows
  // as a wait that a tap can end: of 650 ms, 120 are deaf and 530 can be cut short.
  await show.lifetime.wait(MS.deaf);
  await show.tap(ms - MS.deaf);
}

/**
 * Sparks and beams both take the tier's colour or the scene's tone, but their numbers come from
 * the caller: the same ones for each level-up, and the tier's own at the final burst.
 */
function erupt(show: GiftShow, tier: GiftTier, { shards, beams }: { shards: number; beams: number }): void {
  const colours = [GIFT_COLOURS[tier]];
  throwSparks(show.find('.cov-stage'), {
    count: shards,
    colours,
    reach: SHARD_REACH,
    ms: MS.shards,
    className: 'big',
  });
  for (let beam = 0; beam < beams; beam++) {
    // Spreads the beams evenly over the fan: five stand at -38, -19, 0, 19 and 38 degrees. There
    // must be at least two, since a single one would divide zero by zero.
    const turn = BEAM_FAN_DEGREES * (beam / (beams - 1) - 0.5);
    flourish(show, html`<i class="cov-beam" style="rotate:${turn}deg;--n:${beam}"></i>`, MS.beams);
  }
}

/** Puts something on the stage for a while. */
function flourish(show: GiftShow, markup: Markup, ms: number): End {
  const element = elementOf(markup);
  // The stage is a live region, so its passing decoration is kept from screen readers.
  element.ariaHidden = 'true';
  show.find('.cov-stage')?.append(element);
  // Removal is set at once, and the returned function only brings it forward. Removing an element
  // twice is harmless.
  show.lifetime.after(ms, () => element.remove());
  return () => element.remove();
}

/**
 * Keyed by tier, so a level-up builds new art instead of altering the old element, while redraws
 * within a tier leave it in place.
 */
function sceneOf(wrapping: RollOptions['wrapping'], tier: GiftTier) {
  return { tone: GIFT_COLOURS[tier], art: html`${keyed(tier, artOf(wrapping, tier))}` };
}

function artOf(wrapping: RollOptions['wrapping'], tier: GiftTier): Markup {
  return wrapping === 'present' ? presentArtHTML(tier) : chestArtHTML(tier);
}

/** A dot for each try. One that beats the gift's tier points upward. */
function progressHTML(tier: GiftTier, drawn: readonly GiftTier[]): Markup {
  // The number of dots is fixed, so the row keeps its length while it fills up.
  const dots = Array.from({ length: DRAWS_PER_ROUND }, (_, index) => {
    const result = drawn.at(index);
    if (!result) return html`<i></i>`;
    // The arrow marks a draw above the gift's tier: a rare draw points up on a common gift, but
    // only shows its colour on a rare one.
    return html`<i class="on" style="--c:${GIFT_COLOURS[result]}">${tierRank(result) > tierRank(tier) && icon('up', 18)}</i>`;
  });
  return html`<div class="cov-dots" aria-hidden="true">${dots}</div>`;
}
