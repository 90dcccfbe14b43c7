// The ranked queue, its matches and the boards. These rules stop writing as someone else, not lying about oneself.
import type { Fields } from '../../../src/game/wire/backend/documents';
import { type RANKED_DOCUMENTS, RANKED_PHASES } from '../../../src/game/wire/backend/documents/ranked';
import { doc } from '../../../src/game/wire/backend/paths';
import { bandOf, RANKED_BAND } from '../../../src/game/wire/backend/sizes';
import { SECOND } from '../limits';
import type { Reader } from '../store';
import { isPlainId } from './rosters';
import {
  anyone,
  type Change,
  changedFields,
  firstInPath,
  isNow,
  nobody,
  OWN,
  type Rules,
  secondInPath,
} from './rule';

type Match = Fields<'rankedMatch'>;

const SIDES = ['p1', 'p2'] as const;
const CHOICES = ['Roster', 'BanSp', 'Picks'] as const;
const ROUND_FIELDS = ['p1Eliminated', 'p2Eliminated', 'p1CurrentIdx', 'p2CurrentIdx', 'subBattleIdx'];
/** Both devices may open the ban phase, each with a deadline of its own. */
const DEADLINE_SLACK_MS = 15 * SECOND;

const namesCaller = ({ uid, after }: Change<'rankedQueue' | 'leaderboardEntry' | 'hauntedSpeed'>) =>
  after.uid === uid;

export const RANKED_RULES: Rules<keyof typeof RANKED_DOCUMENTS> = {
  rankedQueue: {
    ...OWN,
    read: anyone,
    write: (change) => firstInPath(change) && namesCaller(change) && joinsNow(change),
  },
  rankedMatch: {
    async read({ uid, ids, reader }) {
      const match = await reader.read(doc('rankedMatch', ids[0]));
      return !match || match.p1Uid === uid || match.p2Uid === uid;
    },
    write: (change) => (change.before ? mayPlayOn(change.uid, change.before, change.after) : mayPair(change)),
    delete: nobody,
  },
  rankedHistory: OWN,
  leaderboardEntry: {
    read: anyone,
    write: (change) => secondInPath(change) && /^S\d{1,3}$/.test(change.ids[0]) && namesCaller(change),
    delete: secondInPath,
  },
  hauntedSpeed: { ...OWN, read: anyone, write: (change) => firstInPath(change) && namesCaller(change) },
  hauntedDone: {
    read: nobody,
    write: ({ uid, ids, after }) => ids[0] === uid && after.uid === uid,
    delete: nobody,
  },
};

/** Whom an older match has taken is free again only in a new search. */
function joinsNow({ before, after, reader }: Change<'rankedQueue'>): boolean {
  return before?.queuedAt === after.queuedAt || isNow(after.queuedAt, reader);
}

async function mayPair({ uid, ids, after, reader }: Change<'rankedMatch'>): Promise<boolean> {
  const isUntouched = SIDES.every((side) => CHOICES.every((choice) => after[`${side}${choice}`] === null));
  const isNew =
    after.phase === 'lobby' && after.winnerUid === null && isNow(after.createdAt, reader) && isUntouched;
  if (!isNew || !isPlainId(ids[0]) || after.p1Uid !== uid || after.p2Uid === uid) return false;
  const [mine, theirs] = [await freeSeeker(reader, uid), await freeSeeker(reader, after.p2Uid)];
  if (!mine || !theirs || Math.abs(bandOf(mine.rp) - bandOf(theirs.rp)) > RANKED_BAND.farthest) return false;
  const namesBoth = after.p1Name === mine.name && after.p2Name === theirs.name;
  return namesBoth && after.p1Rp === mine.rp && after.p2Rp === theirs.rp;
}

/**
 * An entry of the queue, unless its player is in a match already. Whoever has chosen or was chosen is taken at once:
 * that player's device may not have heard of it yet, and one that means harm would choose everybody.
 */
async function freeSeeker(reader: Reader, uid: string): Promise<Fields<'rankedQueue'> | null> {
  const entry = await reader.read(doc('rankedQueue', uid));
  if (entry?.status !== 'searching') return null;
  for (const column of ['a', 'b'] as const) {
    const index = { column, label: uid, order: 'DESC', above: entry.queuedAt - 1 } as const;
    if (await reader.count({ kind: 'rankedMatch', index })) return null;
  }
  return entry;
}

function mayPlayOn(uid: string, before: Match, after: Match): boolean {
  const side = SIDES.find((each) => before[`${each}Uid`] === uid);
  if (!side) return false;
  const open = before.phase === 'done' ? [] : openFields(side, before, after);
  return changedFields(before, after).every((field) => open.includes(field));
}

function openFields(side: 'p1' | 'p2', before: Match, after: Match): string[] {
  const unchosen = CHOICES.map((choice) => `${side}${choice}` as const).filter(
    (field) => before[field] === null,
  );
  const open: string[] = [...unchosen, `${side}Ready`];
  const deadlineShift = Math.abs((after.phaseDeadline ?? 0) - (before.phaseDeadline ?? 0));
  if (before.mapId === null) open.push('mapId');
  if (side === 'p1') open.push(...ROUND_FIELDS);
  if (RANKED_PHASES.indexOf(after.phase) > RANKED_PHASES.indexOf(before.phase))
    open.push('phase', 'phaseDeadline');
  if (after.phase === 'ban' && deadlineShift <= DEADLINE_SLACK_MS) open.push('phaseDeadline');
  if (after.phase === 'done' && mayNameWinner(side, before, after)) open.push('winnerUid');
  return open;
}

/** A side may give up at any time. It can win only a battle, and only with a pick still standing. */
function mayNameWinner(side: 'p1' | 'p2', before: Match, after: Match): boolean {
  const winner = SIDES.find((each) => after[`${each}Uid`] === after.winnerUid);
  if (winner !== side) return winner !== undefined;
  return before.phase === 'battle' && after[`${side}Eliminated`].includes(false);
}
