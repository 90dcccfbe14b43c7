// The ranked queue, its matches and the boards. These rules stop writing as someone else, not lying about oneself.
import { isRecord } from '../../../src/game/core/records';
import type { Fields } from '../../../src/game/wire/backend/documents';
import { type RANKED_DOCUMENTS, RANKED_PHASES } from '../../../src/game/wire/backend/documents/ranked';
import { type DocumentRef, doc, ID_FORM } from '../../../src/game/wire/backend/paths';
import type { Write } from '../../../src/game/wire/backend/requests';
import { bandOf, RANKED_BAND, RANKED_WAIT_MS } from '../../../src/game/wire/backend/sizes';
import { LARGEST_DOCUMENT } from '../limits';
import { isInMatch } from '../one-match';
import type { Reader } from '../store';
import { isOftenApart, mayMeet } from '../unplayed';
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
type Side = (typeof SIDES)[number];

const SIDES = ['p1', 'p2'] as const;
const RIVAL = { p1: 'p2', p2: 'p1' } as const;
const CHOICES = ['Roster', 'BanSp', 'Picks'] as const;
/** What each side owes before the match goes on. Whoever has cancelled publishes an empty roster. */
const OWED = { lobby: 'Roster', ban: 'BanSp', draft: 'Picks' } as const;
/** Of all that the match may take, so that neither can leave the other no room for an answer. */
const ROSTER_SHARE = 0.45;
const ROUND_FIELDS = ['p1Eliminated', 'p2Eliminated', 'p1CurrentIdx', 'p2CurrentIdx', 'subBattleIdx'];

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
    write: (change) => (change.before ? mayPlayOn(change, change.before) : mayPair(change)),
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

/** Two players who choose the same rival at once must be asked one after the other. */
export function queuesPairedBy({ fields }: Write): DocumentRef[] {
  if (!isRecord(fields)) return [];
  return [fields.p1Uid, fields.p2Uid].flatMap((uid) =>
    typeof uid === 'string' && ID_FORM.test(uid) ? [doc('rankedQueue', uid)] : [],
  );
}

async function mayPair({ uid, ids, after, reader }: Change<'rankedMatch'>): Promise<boolean> {
  // A call that comes with the match could be as old as its maker likes, and end it at once.
  const isUntouched = SIDES.every(
    (side) =>
      CHOICES.every((choice) => after[`${side}${choice}`] === null) &&
      !after[`${side}CalledAt`] &&
      !after[`${side}Ready`],
  );
  const isNew =
    after.phase === 'lobby' && after.winnerUid === null && isNow(after.createdAt, reader) && isUntouched;
  if (!isNew || !isPlainId(ids[0]) || after.p1Uid !== uid || after.p2Uid === uid) return false;
  const [mine, theirs] = [await freeSeeker(reader, uid), await freeSeeker(reader, after.p2Uid)];
  if (!mine || !theirs || Math.abs(bandOf(mine.rp) - bandOf(theirs.rp)) > RANKED_BAND.farthest) return false;
  if (!(await mayMeet(reader, uid, after.p2Uid))) return false;
  // With another's ticket the chosen one would never come, and count as the one who has left. An older page copies none.
  const isForBoth = after.p1Ticket === mine.ticket && [undefined, theirs.ticket].includes(after.p2Ticket);
  const namesBoth = after.p1Name === mine.name && after.p2Name === theirs.name;
  return isForBoth && namesBoth && after.p1Rp === mine.rp && after.p2Rp === theirs.rp;
}

/**
 * An entry of the queue, unless its player is in a match already. Whoever has chosen or was chosen is taken at once:
 * that player's device may not have heard of it yet, and one that means harm would choose everybody.
 */
async function freeSeeker(reader: Reader, uid: string): Promise<Fields<'rankedQueue'> | null> {
  const entry = await reader.read(doc('rankedQueue', uid));
  if (entry?.status !== 'searching') return null;
  return (await isInMatch(reader, uid, entry.queuedAt)) ? null : entry;
}

async function mayPlayOn({ uid, after, reader }: Change<'rankedMatch'>, before: Match): Promise<boolean> {
  const side = SIDES.find((each) => before[`${each}Uid`] === uid);
  if (!side || before.phase === 'done') return false;
  if (Buffer.byteLength(JSON.stringify(after[`${side}Roster`])) > LARGEST_DOCUMENT * ROSTER_SHARE)
    return false;
  const open = await openFields(side, before, after, reader);
  return changedFields(before, after).every((field) => open.includes(field));
}

async function openFields(side: Side, before: Match, after: Match, reader: Reader): Promise<string[]> {
  const unchosen = CHOICES.map((choice) => `${side}${choice}` as const).filter(
    (field) => before[field] === null,
  );
  const open: string[] = [...unchosen];
  if (!before[`${side}Ready`]) open.push(`${side}Ready`);
  const [ownCall, rivalsCall] = [`${side}CalledAt`, `${RIVAL[side]}CalledAt`] as const;
  // Both know it by the match's id. One who names another must not be in the other's way.
  if (before.phase === 'lobby') open.push('mapId');
  if (side === 'p1') open.push(...ROUND_FIELDS);
  if (after[ownCall] === null) open.push(ownCall);
  // Where nobody listens for it, it would be overdue before the battle begins.
  if (['lobby', 'battle'].includes(before.phase) && after[rivalsCall] === reader.now) open.push(rivalsCall);
  const mayChangePhase =
    after.phase === 'done' ? mayEnd(side, before, after, reader) : mayMoveOn(before, after, reader);
  if (await mayChangePhase) open.push('phase', 'phaseDeadline', 'winnerUid');
  return open;
}

/** One phase after the other, each once both have given what they owed in the one before. */
function mayMoveOn(before: Match, after: Match, reader: Reader): boolean {
  const { phase, phaseDeadline } = after;
  const isNext = RANKED_PHASES.indexOf(phase) === RANKED_PHASES.indexOf(before.phase) + 1;
  const isAwaited = SIDES.some((side) => owes(side, { ...after, phase: before.phase }));
  if (!isNext || isAwaited || after.winnerUid !== null) return false;
  if (phase !== 'ban' && phase !== 'draft') return phaseDeadline === null;
  return phaseDeadline !== null && isNow(phaseDeadline - RANKED_WAIT_MS[phase], reader);
}

function owes(side: Side, match: Match): boolean {
  const { phase } = match;
  return phase !== 'battle' && phase !== 'done' && !match[`${side}${OWED[phase]}`]?.length;
}

/**
 * A side may give up at any time. Only a battle can end without a winner: both are there, but cannot connect. Who has cut the
 * line between them cannot be seen, but whoever is often cut off from others counts as the one who has left.
 */
async function mayEnd(side: Side, before: Match, after: Match, reader: Reader): Promise<boolean> {
  const rival = RIVAL[side];
  const [ownUid, rivalUid] = [before[`${side}Uid`], before[`${rival}Uid`]];
  const isInBattle = before.phase === 'battle';
  const isBlamed = async (uid: string, other: string) =>
    isInBattle && (await isOftenApart(reader, uid)) && !(await isOftenApart(reader, other));
  if (after.winnerUid === null) return isInBattle && !(await isBlamed(ownUid, rivalUid));
  if (after.winnerUid !== ownUid) return after.winnerUid === rivalUid;
  const hasWonGauntlet = side === 'p1' && isInBattle && !after.p2Eliminated.includes(false);
  if (hasWonGauntlet || (!owes(side, before) && isGone(rival, before, reader))) return true;
  return isBlamed(rivalUid, ownUid);
}

/** By the server's clock alone, so that no device can make another late. */
function isGone(side: Side, match: Match, { now }: Reader): boolean {
  const { phase, phaseDeadline } = match;
  const silentMs = now - (match[`${side}CalledAt`] ?? Infinity);
  if (phase === 'battle') return silentMs >= RANKED_WAIT_MS.battle;
  if (!owes(side, match)) return false;
  if (phase === 'lobby') return silentMs >= RANKED_WAIT_MS.lobby || match[`${side}Roster`] !== null;
  return phaseDeadline !== null && now - phaseDeadline >= RANKED_WAIT_MS.late;
}
