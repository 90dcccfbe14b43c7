// One save made of two that have grown out of the same, as when two tabs play on while storage has no room for either.
// What both have earned is added up. Of everything else, the tab that joins them keeps what it has changed itself.
import { finiteOr } from '../core/numbers';
import { own as ownEntry } from '../core/own';
import { isRecord } from '../core/records';
import { CURRENCIES } from '../rules/economy/currencies';
import { creatureXpEver, gainCreatureXp } from '../rules/economy/levels';
import { XP_PER_NEW_RANK } from '../rules/economy/season-xp';
import { isPaid } from './matches/accounts';
import type { StoredRecord } from './migrations';
import { asGiven, GIFTS } from './onboarding/gifts';
import { STARTER_LEVEL } from './onboarding/stages';
import { rankOf } from './rank-ladder';
import { RANK_UP_REWARDS, type RankUpReward, sumOf } from './ranked/rewards';
import { softResetRp } from './ranked/seasons';
import { soundAccount } from './save/parts/matches';

/** `known` is the last that both had, `other` what the other tab has made of it. */
type Join = (known: unknown, own: unknown, other: unknown) => unknown;
type Joins = Readonly<Record<string, Join>>;

const recordIn = (value: unknown): StoredRecord => (isRecord(value) ? value : {});
const recordsIn = (value: unknown) => (Array.isArray(value) ? value.filter(isRecord) : []);
const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);

const ownChange: Join = (_known, own) => own;
const sum: Join = (known, own, other) =>
  Math.max(0, finiteOr(other, 0) + finiteOr(own, 0) - finiteOr(known, 0));
const highest: Join = (_known, own, other) => Math.max(finiteOr(own, 0), finiteOr(other, 0));
/** Of a list of names or numbers. What either has taken out is out. */
const members: Join = (known, own, other) => {
  const [before, mine, theirs] = [known, own, other].map((list) => new Set(Array.isArray(list) ? list : []));
  const kept = [...theirs].filter((member) => mine.has(member) || !before.has(member));
  return [...new Set([...kept, ...[...mine].filter((member) => !before.has(member))])];
};
const forms: Join = (_known, own, other) => finiteOr(own, 0) | finiteOr(other, 0);
const sums = fieldsBy({}, sum);

const dailyCaps: Join = (known, own, other) => {
  const [before, mine, theirs] = [known, own, other].map(recordIn);
  if (mine.day !== theirs.day) return finiteOr(mine.day, 0) > finiteOr(theirs.day, 0) ? mine : theirs;
  return { ...mine, counts: sums(before.day === mine.day ? before.counts : {}, mine.counts, theirs.counts) };
};

const creature: Join = (known, own, other) => {
  const [before, mine, theirs] = [known, own, other].map(recordIn);
  const joined = recordIn(fieldsBy({ spentCoins: sum, spentDna: sum })(before, mine, theirs));
  const trained = { lvl: finiteOr(theirs.lvl, 1), xp: finiteOr(theirs.xp, 0) };
  gainCreatureXp(trained, Math.max(0, creatureXpEver(mine) - creatureXpEver(before)));
  return { ...joined, ...trained };
};

/** One that either has paid is not paid again. */
const account: Join = (_known, own, other) => (isPaid(soundAccount(other)) ? other : own);

const JOINS: Joins = {
  ...Object.fromEntries(CURRENCIES.map((currency) => [currency, sum])),
  ...{ trophies: sum, wins: sum, losses: sum, matchesPlayed: sum, seasonXp: sum, wheelSpins: sum },
  ...{ rankedRp: sum, rankedWins: sum, rankedLosses: sum, rankedUnsent: listBy('matchId', ownChange) },
  ...{ lifeStats: sums, creatureTrophies: sums, creatureFinishes: sums, dailyCaps },
  ...{ lvl: highest, peakRankIdx: highest, rankedPeakRp: highest, rankedBestStreak: highest, _uid: highest },
  resultsMeta: fieldsBy({ bestDmg: highest }),
  creatures: listBy('uid', creature, { namesakesDiffer: true }),
  unlocked: members,
  dexSeen: fieldsBy({}, forms),
  prismDex: fieldsBy({}),
  ftue: fieldsBy({ wins: highest, claims: fieldsBy({}) }),
  matchAccounts: listBy('id', account),
  regions: fieldsBy({}),
  // What either has claimed is not there to be claimed again.
  ...{ roadClaimed: fieldsBy({}), achClaimed: fieldsBy({}), weeklyClaimed: fieldsBy({}) },
  ...{ rankedClaimed: fieldsBy({}), rankedSeasonClaimed: fieldsBy({}) },
  ...{ seasonClaimed: members, battlePassClaimed: members },
};

/** Two creatures that have joined the player at once may bear the same id. */
export function joinSaves(known: StoredRecord, own: StoredRecord, other: StoredRecord): StoredRecord {
  // A game that was begun anew has nothing to do with the one before.
  if (finiteOr(other.matchesPlayed, 0) < finiteOr(known.matchesPlayed, 0)) return other;
  const grownOutOf = sinceFirstDays(sinceSeasonBegan(known, own, other), own, other);
  const joined = recordIn(fieldsBy(JOINS)(grownOutOf, own, other));
  settleRanksOfBoth(joined, known, own, other);
  return joined;
}

/** Where both have begun a new ranked season, that is what they have grown out of. */
function sinceSeasonBegan(known: StoredRecord, own: StoredRecord, other: StoredRecord): StoredRecord {
  const { rankedSeasonId: season } = own;
  if (season === known.rankedSeasonId || season !== other.rankedSeasonId) return known;
  return { ...known, rankedRp: softResetRp(finiteOr(known.rankedRp, 0)), rankedWins: 0, rankedLosses: 0 };
}

/**
 * Both may have begun the same new game. What both were given there is one gift, as are a starter's first levels, and a
 * starter that only one has kept was not given away but picked.
 */
function sinceFirstDays(known: StoredRecord, own: StoredRecord, other: StoredRecord): StoredRecord {
  const [before, mine, theirs] = [known, own, other].map(({ creatures }) => recordsIn(creatures));
  const isIn = (list: readonly StoredRecord[], uid: unknown) => list.some((entry) => entry.uid === uid);
  const given = Object.values(GIFTS).filter(
    ({ uid }) => !isIn(before, uid) && isIn(mine, uid) && isIn(theirs, uid),
  );
  const bothHavePicked = !known.welcomeDone && own.welcomeDone && other.welcomeDone;
  const shared = bothHavePicked ? before.filter(({ uid }) => isIn(mine, uid) === isIn(theirs, uid)) : before;
  const startLevel = (entry: StoredRecord) => {
    const levels = [mine, theirs].map((list) => list.find(({ uid }) => uid === entry.uid)?.lvl);
    const isStarterOfBoth = bothHavePicked && levels.every((lvl) => finiteOr(lvl, 0) >= STARTER_LEVEL);
    return isStarterOfBoth ? { ...entry, lvl: STARTER_LEVEL, xp: 0 } : entry;
  };
  return { ...known, creatures: [...shared.map(startLevel), ...given.map(asGiven)] };
}

/** What a match pays by itself for a rank reached is due once, though both have reached it. */
function settleRanksOfBoth(
  joined: StoredRecord,
  known: StoredRecord,
  own: StoredRecord,
  other: StoredRecord,
): void {
  const [before, mine, theirs] = [known, own, other].map((save) => recordIn(save.rankedClaimed));
  const isTwicePaid = ({ id }: RankUpReward) => !before[id] && mine[id] === true && theirs[id] === true;
  const prize = sumOf(RANK_UP_REWARDS.filter(isTwicePaid).map(({ reward }) => reward));
  const takeBack = (field: string, amount: number) => {
    if (amount > 0) joined[field] = Math.max(0, finiteOr(joined[field], 0) - amount);
  };
  takeBack('coins', prize?.coins ?? 0);
  takeBack('gems', prize?.gems ?? 0);
  const rankBefore = finiteOr(known.peakRankIdx, rankOf(finiteOr(known.trophies, 0)).index);
  const reachedByBoth = Math.min(finiteOr(own.peakRankIdx, 0), finiteOr(other.peakRankIdx, 0));
  takeBack('seasonXp', XP_PER_NEW_RANK * (reachedByBoth - rankBefore));
  if (joined.rankedRp !== undefined)
    joined.rankedPeakRp = highest(null, joined.rankedPeakRp, joined.rankedRp);
}

/** What only one of them has changed is as that one has left it. */
function joinWith(join: Join): Join {
  return (known, own, other) => {
    if (isSame(own, known)) return other;
    return isSame(other, known) ? own : join(known, own, other);
  };
}

function fieldsBy(joins: Joins, usual = ownChange): Join {
  return (known, own, other) => {
    const [before, mine, theirs] = [known, own, other].map(recordIn);
    const joined = Object.keys({ ...theirs, ...mine }).map((name) => [
      name,
      joinWith(ownEntry(joins, name) ?? usual)(before[name], mine[name], theirs[name]),
    ]);
    return Object.fromEntries(joined.filter(([, value]) => value !== undefined));
  };
}

/**
 * What either has given away is gone, and what either has gained is there. `namesakesDiffer`: two new entries with the same
 * id are not the same.
 */
function listBy(id: string, join: Join, { namesakesDiffer = false } = {}): Join {
  return (known, own, other) => {
    const [before, mine, theirs] = [known, own, other].map(recordsIn);
    const find = (list: readonly StoredRecord[], entry: StoredRecord) =>
      list.find((candidate) => candidate[id] === entry[id]);
    const isNew = (entry: StoredRecord) => !find(before, entry);
    const kept = theirs.flatMap((entry) => {
      const [was, is] = [find(before, entry), find(mine, entry)];
      if (!was && (!is || namesakesDiffer)) return [entry];
      return is ? [joinWith(join)(was, is, entry)] : [];
    });
    const gained = mine.filter((entry) => isNew(entry) && (namesakesDiffer || !find(theirs, entry)));
    return [...kept, ...gained];
  };
}
