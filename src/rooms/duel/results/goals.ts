// What a reward is good for, and what the player might go for next. All is read from the save after the rewards.

import { mvNow } from '../../../base/platform/clock';
import { dexSeenCount, leadCreature, S } from '../../../base/save';
import { type Content, html } from '../../../base/ui/html';
import { attempt } from '../../../game/core/report';
import { fmtInt, t } from '../../../game/core/texts';
import { shopCreatureOffers } from '../../../game/meta/progression/shop';
import { type RankInfo, rankLabel, rankOf } from '../../../game/meta/rank-ladder';
import type { MatchStats } from '../../../game/meta/result-state';
import { SPECIES, SPECIES_IDS } from '../../../game/rules/creatures';
import { creatureGemPrice, oneRoadOn, trainerXpNeeded } from '../../../game/rules/economy';
import { nextEvolve, trainCostFor } from '../../../game/rules/growth';
import type { ArenaResultContext, NextAction, UnlockProgress } from './types';

interface MatchFacts {
  place: number;
  context: ArenaResultContext;
  stats?: MatchStats | null;
}

/** No answer leaves the choice to the default; null says that there is nothing to show. */
type UnlockProvider = (context: ArenaResultContext) => UnlockProgress | null | undefined;
/**
 * Unlike with an unlock, null and undefined mean the same here, as there is no default to fall
 * back on.
 */
type NextActionProvider = (match: MatchFacts) => NextAction | null | undefined;

/**
 * Both providers are shared by all results. Setting one replaces the one before, and null removes
 * it.
 */
let unlockProvider: UnlockProvider | null = null;
let nextActionProvider: NextActionProvider | null = null;

export function setUnlockProvider(provider: UnlockProvider | null): void {
  unlockProvider = provider;
}

export function setNextActionProvider(provider: NextActionProvider | null): void {
  nextActionProvider = provider;
}

/**
 * A value in the context wins, even null, which hides the unlock. Next comes the provider, whose
 * null is final too. Undefined, also the outcome with no provider set, leads on to
 * `cheapestUnlock`.
 */
export function resolveUnlock(context: ArenaResultContext): UnlockProgress | null {
  if (context.unlockProgress !== undefined) return context.unlockProgress || null;
  const provided = attempt('results.unlock', () => unlockProvider?.(context));
  return provided === undefined ? (attempt('results.unlock', cheapestUnlock) ?? null) : provided;
}

/**
 * An answer without a label counts as none, because the label becomes the text of the again
 * button.
 */
export function resolveNextAction(match: MatchFacts): NextAction | null {
  if (match.context.nextAction) return match.context.nextAction;
  const provided = attempt('results.nextAction', () => nextActionProvider?.(match));
  return provided?.label ? provided : null;
}

/** Names a use for a reward only where the game offers that use. */
function rewardWhyText(kind: string, amount: number): string {
  if (kind === 'xp') return trainerXpWhy(amount);
  if (kind === 'coins') return coinsWhy();
  return kind === 'dna' ? dnaWhy() : '';
}

export function rewardWhyHTML(kind: string, amount: number): Content {
  return whyHTML(rewardWhyText(kind, amount));
}

/**
 * Empty text is returned as it is, so no empty element takes up room under the reward.
 */
export function whyHTML(text: string): Content {
  return text && html`<small class="arRwWhy">${text}</small>`;
}

/**
 * A new rank is told before the distance to the next one. With 480 trophies and a next rank from
 * 500, the count is 20; at the top of the ladder there is no text.
 */
export function trophyWhyText(rankedUp: RankInfo | null, trophies: number): string {
  if (rankedUp) return t('results.why.newRank');
  const { next } = rankOf(trophies);
  if (!next) return '';
  return t('results.why.trophiesToRank', {
    count: next.min - trophies,
    rank: rankLabel(next.name).toUpperCase(),
  });
}

function trainerXpWhy(gained: number): string {
  if (oneRoadOn()) return '';
  // The save already holds the reward, and XP counts from the start of the level. If 50 were
  // gained and 20 are there now, the other 30 completed the level before, so a level was reached.
  if (S.xp < gained) return t('results.why.levelReached', { level: S.lvl });
  const xp = trainerXpNeeded(S.lvl) - S.xp;
  return xp > 0 ? t('results.why.xpToLevel', { xp, level: S.lvl + 1 }) : '';
}

/**
 * Measured against training the lead creature: at a cost of 300, a save with 180 coins lacks 120,
 * and one with 300 or more is told that the upgrade is ready.
 */
function coinsWhy(): string {
  const lead = leadCreature();
  if (!lead) return '';
  const missing = trainCostFor(S, lead) - S.coins;
  return missing > 0
    ? t('results.why.coinsToUpgrade', { coins: fmtInt(missing) })
    : t('results.why.upgradeReady');
}

/**
 * Enough DNA alone doesn't make it ready: `evolution.ok` has to agree, and if it doesn't, nothing
 * is said. A lead with no further evolution, or one without a cost, gets no text either.
 */
function dnaWhy(): string {
  const lead = leadCreature();
  const evolution = lead && nextEvolve(S, lead);
  if (!evolution || evolution.maxed || !evolution.cost) return '';
  if (S.dna < evolution.cost) return t('results.why.dnaToEvolve', { have: S.dna, need: evolution.cost });
  return evolution.ok ? t('results.why.evolveReady') : '';
}

function cheapestUnlock(): UnlockProgress | null {
  const offers = shopCreatureOffers(S, mvNow());
  // Species not owned yet qualify if the shop offers them now or if `dexSeenCount` is 0 for them.
  // Sorting by gem price puts the cheapest first, and equal prices keep the order of
  // `SPECIES_IDS`.
  const [sp] = SPECIES_IDS.filter((id) => !S.creatures.some((owned) => owned.sp === id))
    .filter((id) => offers.includes(id) || !dexSeenCount(id))
    .sort((one, other) => creatureGemPrice(one) - creatureGemPrice(other));
  if (!sp) return null;
  const need = creatureGemPrice(sp);
  const words = { name: SPECIES[sp].name, unit: t('results.unlock.gems'), title: t('results.unlock.title') };
  // `have` stops at the price, so 500 gems towards 300 show as 300 of 300 and the progress never
  // passes its end.
  return { sp, have: Math.min(S.gems, need), need, silhouette: true, ...words };
}
