// A bot's card, drawn from its id. Every device must draw the same one, so the order of the draws is fixed.
import { chance, pickOne, type Random } from '../../core/chance';
import { clamp } from '../../core/numbers';
import { hashText, randomStream } from '../../core/rng';
import { isSpeciesId } from '../../rules/creatures';
import { LEVEL_BADGE_LEVELS } from '../badges';
import { ACHIEVEMENT_POOL } from '../progression/mission-pools';
import type { GiftTier } from '../progression/rewards';
import { FRAMES, type FrameId } from './frames';
import { masteryId, RANK_ICONS, rankIconThreshold, titleInfo } from './items';
import type { PlayerCardWire } from './sanitize';

interface Bot {
  lvl?: number;
  sp?: string;
  /** The trophies around which the bot's lie: the player's own. */
  baseTro: number;
}

/**
 * With a `baseTro` of 1000, the first draw gives 720 up to 1280, and the jitter then moves that by
 * at most 80 either way.
 */
const TROPHIES = { least: 0.72, spread: 0.56, jitter: 160 };
const CLASS = { fullAtLevel: 40, luck: 0.35 };
/** A draw below `base + perClass * class` gives the rarity. */
const RARITY_ODDS = [
  { rarity: 'legendary', base: 0.02, perClass: 0.06 },
  { rarity: 'epic', base: 0.12, perClass: 0.18 },
  { rarity: 'rare', base: 0.42, perClass: 0.2 },
] as const;
/**
 * The achievement odds rise with the class: 0.25 at class 0, 0.65 at class 1.
 */
const BADGE_ODDS = { achievement: 0.25, perClass: 0.4, level: 0.3, leastLevel: 5 };
const TITLE_ODDS = { fromLevel: 6, mastery: 0.55, levelsPerTier: 9, topTier: 3, achievement: 0.2 };

export function botCard(
  id: string,
  { lvl = 1, sp, baseTro }: Bot,
): { card: PlayerCardWire; trophies: number } {
  // The stream moves on with each draw, so a draw added, removed or moved changes everything after
  // it. An empty id draws as "bot" does.
  const draw = randomStream(hashText(id || 'bot'));
  const level = Math.max(1, Math.trunc(lvl));
  const scaled = baseTro * (TROPHIES.least + TROPHIES.spread * draw());
  const trophies = Math.max(0, Math.round(scaled + (draw() - 0.5) * TROPHIES.jitter));
  // The class runs from 0 to 1. Level 20 gives 0.5 plus up to 0.35 of luck, and from level 40 on
  // it is 1.
  const botClass = Math.min(1, level / CLASS.fullAtLevel + draw() * CLASS.luck);
  const f = drawFrame(draw, botClass);
  // The pool is an argument, so its draws come before those of `drawBadges`. Writing the calls in
  // another order would change the cards.
  const b = drawBadges(draw, badgePool(draw, trophies, botClass, level), botClass);
  return { card: { f, b, t: drawTitle(draw, level, sp) }, trophies };
}

/** Never one of a season: those say that somebody was there. */
function drawFrame(draw: Random, botClass: number): FrameId {
  const luck = draw();
  // One draw is held against all three limits, rarest first, so each limit includes the ones
  // before it. At class 1 they are 0.08, 0.30 and 0.62: an epic frame has a chance of 0.22, not
  // 0.30, and 0.38 is left for the common ones.
  const wanted: GiftTier =
    RARITY_ODDS.find(({ base, perClass }) => luck < base + perClass * botClass)?.rarity ?? 'common';
  const frames = FRAMES.filter(
    ({ rarity, unlock }) => rarity === wanted && unlock.by !== 'badge' && unlock.by !== 'cosmetic',
  );
  return pickOne(draw, frames).id;
}

function badgePool(draw: Random, trophies: number, botClass: number, level: number): string[] {
  // The first icon, the rookie's, is left out, and the rest are judged by the trophies just drawn
  // for the bot.
  const ranks = RANK_ICONS.slice(1).filter((icon) => trophies >= rankIconThreshold(icon));
  const achieved = ACHIEVEMENT_POOL.filter(() =>
    chance(draw, BADGE_ODDS.achievement + BADGE_ODDS.perClass * botClass),
  );
  // A bot below level 5 is treated as level 5 here, so even one of level 1 may get that badge.
  const reached = LEVEL_BADGE_LEVELS.filter(
    (step) => step > 1 && step <= Math.max(BADGE_ODDS.leastLevel, level),
  );
  return [
    ...ranks.map((icon) => `r:${icon}`),
    ...achieved.map(({ id }) => `a:${id}`),
    ...reached.filter(() => chance(draw, BADGE_ODDS.level)).map((step) => `l:${step}`),
  ];
}

function drawBadges(draw: Random, pool: string[], botClass: number): string[] {
  const count = Math.min(pool.length, Math.floor(draw() * (1 + 3 * botClass) + Number(botClass > 0.5)));
  // Each pick is spliced out of the pool, so none comes twice. This empties the caller's array,
  // which `badgePool` has built for this one use, and `count` never exceeds its length.
  return Array.from({ length: count }).flatMap(() => pool.splice(Math.floor(draw() * pool.length), 1));
}

function drawTitle(draw: Random, level: number, sp?: string): string | null {
  // The species and level are tested before the chance is drawn, so the number of draws differs
  // between bots. That does no harm while the title comes last.
  if (isSpeciesId(sp) && level >= TITLE_ODDS.fromLevel && chance(draw, TITLE_ODDS.mastery)) {
    // Higher levels widen the range: at level 6 the quotient stays below 0.67, so the tier is 0,
    // while level 30 reaches 3.33 and may give any tier from 0 to 3.
    const tier = clamp(Math.floor((draw() * level) / TITLE_ODDS.levelsPerTier), 0, TITLE_ODDS.topTier);
    return titleInfo(masteryId({ sp, tier }))?.id ?? null;
  }
  return chance(draw, TITLE_ODDS.achievement) ? `a:${pickOne(draw, ACHIEVEMENT_POOL).id}` : null;
}
