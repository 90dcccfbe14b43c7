// The card's badges and titles, by their ids "kind:key". An id is valid only as the game itself writes it.
import { t } from '../../core/texts';
import { isSpeciesId, type SpeciesId } from '../../rules/creatures';
import { oneRoadOn } from '../../rules/economy';
import { MASTERY_TIERS, titleAtTier } from '../../rules/mastery';
import { LEVEL_BADGE_LEVELS } from '../badges';
import { MISSION_LOOKS } from '../progression/mission-looks';
import { ACHIEVEMENT_POOL } from '../progression/mission-pools';
import { missionTitle } from '../progression/mission-title';
import { RANKS, rankLabel } from '../rank-ladder';

/**
 * Built by `badgeInfo` from an id and not stored, so names follow the current texts.
 */
export interface CardBadge {
  id: string;
  name: string;
  /** A path under assets/icons, or the creature of a mastery badge with the colour of its ring. */
  picture: string | { sp: SpeciesId; stage: 'b' | 'c'; ring: string };
}

export interface CardTitle {
  id: string;
  text: string;
  /** Absent for an achievement's title. */
  mastery?: { sp: SpeciesId; tier: number };
}

/**
 * `toggleBadge` keeps this many of the latest choices.
 */
export const MOST_BADGES = 3;
/**
 * The first entry has a meaning by its place: bots skip it when they collect rank badges. Each
 * name serves as the key in "r:" ids, as the file name of the picture and as the icon looked up in
 * `RANKS`.
 */
export const RANK_ICONS = ['rookie', 'bronze', 'silver', 'gold', 'crystal', 'diamond', 'master', 'legend'];
export const SEASON_BADGES = ['season1', 'haunted'] as const;

/**
 * One colour for each mastery tier, by index from 0.
 */
const MASTERY_RINGS = ['#e8a55a', '#dfe7f2', '#ffd24a', '#ff5ad2'];
/**
 * Tiers 0 and 1 show stage "b", tiers from 2 on stage "c".
 */
const ELDER_FROM_TIER = 2;

export function badgeInfo(id: unknown): CardBadge | null {
  if (typeof id !== 'string') return null;
  // Each look returns undefined for an id that is not its own, which passes it on to the next. The
  // prefixes differ, so at most one can match and their order does not affect the result.
  const look = achievementLook(id) ?? rankLook(id) ?? levelLook(id) ?? seasonLook(id) ?? masteryLook(id);
  return look ? { id, ...look } : null;
}

export function titleInfo(id: unknown): CardTitle | null {
  if (typeof id !== 'string') return null;
  const mastery = masteryOf(id);
  // Only "m:" and "a:" ids can yield a text. A rank badge such as "r:gold" is a valid badge but
  // gives null as a title.
  const text = mastery ? titleAtTier(mastery.sp, mastery.tier) : achievementLook(id)?.name;
  return text ? { id, text, mastery } : null;
}

export function masteryId({ sp, tier }: { sp: string; tier: number }): string {
  return `m:${sp}:${tier}`;
}

export function rankIconThreshold(icon: string): number {
  // Infinity for an icon without a rung keeps its badge unearned, whatever the trophies.
  return RANKS.find((rung) => rung.icon === icon)?.min ?? Number.POSITIVE_INFINITY;
}

type Look = Omit<CardBadge, 'id'> | undefined;

function achievementLook(id: string): Look {
  // The full id is built from each known entry and compared, here and in the looks below. Nothing
  // is parsed out of the given text, so additions at its end make it unknown.
  const found = ACHIEVEMENT_POOL.find((achievement) => `a:${achievement.id}` === id);
  return found && { name: missionTitle(found.id), picture: `missions/${MISSION_LOOKS[found.stat].icon}` };
}

function rankLook(id: string): Look {
  const icon = RANK_ICONS.find((known) => `r:${known}` === id);
  return icon ? { name: rankLabel(icon), picture: `ranks/${icon}` } : undefined;
}

function levelLook(id: string): Look {
  // For the same reason "l:5px" is refused, where reading a number from it would have found 5.
  const n = LEVEL_BADGE_LEVELS.find((level) => `l:${level}` === id);
  if (!n) return undefined;
  return {
    name: t(oneRoadOn() ? 'pcard.badge.crest' : 'pcard.badge.level', { n }),
    picture: `levels/lvl${n}_m`,
  };
}

function seasonLook(id: string): Look {
  const badge = SEASON_BADGES.find((known) => `s:${known}` === id);
  return badge && { name: t(`pcard.badge.${badge}`), picture: `ranks/${badge}` };
}

function masteryLook(id: string): Look {
  const mastery = masteryOf(id);
  if (!mastery) return undefined;
  const { sp, tier } = mastery;
  return {
    name: titleAtTier(sp, tier) ?? t('pcard.badge.mastery'),
    picture: { sp, stage: tier < ELDER_FROM_TIER ? 'b' : 'c', ring: MASTERY_RINGS[tier] },
  };
}

/**
 * The species is taken from the id, then the id is rebuilt for each tier and must match exactly,
 * which rules out a wrong prefix, extra parts or a tier beyond the list. "m:toString:0" passes
 * that step with tier 0, and it is `isSpeciesId` that turns it down.
 */
function masteryOf(id: string): CardTitle['mastery'] {
  const [, sp = ''] = id.split(':');
  const tier = MASTERY_TIERS.findIndex((_, index) => masteryId({ sp, tier: index }) === id);
  return isSpeciesId(sp) && tier >= 0 ? { sp, tier } : undefined;
}
