// What a save has earned for its card. Nothing of it is stored: it is judged anew each time, and a choice that is
// no longer earned stays in the record, unseen.
import { own } from '../../core/own';
import { LEVEL_BADGE_LEVELS } from '../badges';
import { ownedMasteries, wornMastery } from '../mastery-titles';
import { ACHIEVEMENT_POOL } from '../progression/mission-pools';
import { missionStatValue } from '../progression/missions';
import type { SaveRecord } from '../save-record';
import { ownsCosmetic } from '../seasons/cosmetics';
import { type FrameDef, frameOf, rankThreshold } from './frames';
import {
  badgeInfo,
  type CardBadge,
  type CardTitle,
  MOST_BADGES,
  masteryId,
  RANK_ICONS,
  rankIconThreshold,
  SEASON_BADGES,
  titleInfo,
} from './items';
import { peakTrophies } from './peak';
import { type PlayerCardWire, soundBadges } from './sanitize';

/**
 * Catalogues carry unearned entries too, so whoever reads one must check this flag.
 */
type Earned<Item> = Item & { earned: boolean };
type Entry = [id: string, earned: boolean];

const LEVEL_BADGES_LISTED = 3;

/**
 * Each part is checked against the save on its own: an unearned frame becomes the classic one,
 * unearned badges are left out, and an unearned title becomes null. The save is not changed.
 */
export function cardWire(save: SaveRecord): PlayerCardWire {
  const frame = frameOf(save.card.frame);
  const badges = badgeCatalog(save);
  return {
    f: frameUnlocked(save, frame) ? frame.id : 'classic',
    b: chosenBadges(save).filter((id) => badges.some((badge) => badge.id === id && badge.earned)),
    t: shownTitle(save),
  };
}

export function frameUnlocked(save: SaveRecord, { id, unlock }: FrameDef): boolean {
  switch (unlock.by) {
    case 'free':
      return true;
    case 'level':
      return save.lvl >= unlock.lvl;
    case 'rank':
      // The peak counts here, not the present trophies, so a fall does not lock the frame again.
      return peakTrophies(save) >= rankThreshold(unlock.rank);
    case 'achievement':
      return hasAchieved(save, unlock.id);
    case 'badge':
      return save.badges?.includes(unlock.id) ?? false;
    case 'mastery':
      // A higher tier opens it as well, and one creature is enough.
      return ownedMasteries(save).some(({ tier }) => tier >= unlock.tier);
    case 'cosmetic':
      return ownsCosmetic(save, 'frame', id);
  }
}

/** Earned ones first. */
export function badgeCatalog(save: SaveRecord): Earned<CardBadge>[] {
  // Levels not yet reached are missing from the catalogue altogether, unlike ranks and
  // achievements, which are listed as unearned.
  const reached = LEVEL_BADGE_LEVELS.filter((level) => level <= save.lvl).map((level) => `l:${level}`);
  // At level 47 the crests of 35, 40 and 45 are listed. A lower one such as "l:5" stays only while
  // it is chosen, and without that `cardWire` would not find it and would drop it from the card.
  const isListed = (id: string) =>
    reached.slice(-LEVEL_BADGES_LISTED).includes(id) || save.card.badges.includes(id);
  return catalogOf(badgeInfo, [
    ...masteryEntries(save),
    ...RANK_ICONS.map((icon): Entry => [`r:${icon}`, peakTrophies(save) >= rankIconThreshold(icon)]),
    ...achievementEntries(save),
    ...SEASON_BADGES.filter((id) => save.badges?.includes(id)).map((id): Entry => [`s:${id}`, true]),
    ...reached.filter(isListed).map((id): Entry => [id, true]),
  ]);
}

export function titleCatalog(save: SaveRecord): Earned<CardTitle>[] {
  return catalogOf(titleInfo, [...masteryEntries(save), ...achievementEntries(save)]);
}

export function chosenBadges(save: SaveRecord): string[] {
  return soundBadges(save.card.badges);
}

/** Takes a chosen badge off. A fourth one pushes out the oldest. */
export function toggleBadge(save: SaveRecord, id: string): void {
  // It does not ask whether the badge is earned: `cardWire` does that when the card is made.
  const chosen = chosenBadges(save);
  // Newest last, so the cut from the end drops the first: with r:rookie, l:5 and l:40 chosen,
  // adding l:45 leaves l:5, l:40 and l:45.
  save.card.badges = chosen.includes(id)
    ? chosen.filter((other) => other !== id)
    : [...chosen, id].slice(-MOST_BADGES);
}

/** "auto" follows the mastery title that the trainer wears. */
export function shownTitle(save: SaveRecord): string | null {
  const { title } = save.card;
  // A fixed choice that is not earned gives null. It does not fall back to the worn mastery title,
  // which only "auto" follows.
  if (title !== 'auto')
    return titleCatalog(save).find(({ id, earned }) => id === title && earned)?.id ?? null;
  const worn = wornMastery(save);
  return worn ? masteryId(worn) : null;
}

function catalogOf<Item>(describe: (id: string) => Item | null, entries: Entry[]): Earned<Item>[] {
  return entries
    .flatMap(([id, earned]) => {
      // An id that `describe` does not know is left out instead of showing as an empty entry.
      const item = describe(id);
      return item ? [{ ...item, earned }] : [];
    })
    .sort((one, other) => Number(other.earned) - Number(one.earned));
}

/**
 * Only owned masteries are entered, so these are all earned and no locked ones appear.
 */
function masteryEntries(save: SaveRecord): Entry[] {
  return ownedMasteries(save).map((mastery) => [masteryId(mastery), true]);
}

function achievementEntries(save: SaveRecord): Entry[] {
  return ACHIEVEMENT_POOL.map(({ id }) => [`a:${id}`, hasAchieved(save, id)]);
}

/** Claimed or not. */
function hasAchieved(save: SaveRecord, id: string): boolean {
  // Either way is enough: the statistic reaches the goal now, or the claim is on record. A claimed
  // achievement therefore stays earned even if its statistic reads lower. An id outside the pool
  // can pass by a claim alone.
  const reachesGoal = ACHIEVEMENT_POOL.some(
    (goal) => goal.id === id && missionStatValue(save, goal.stat) >= goal.goal,
  );
  return reachesGoal || Boolean(own(save.achClaimed ?? {}, id));
}
