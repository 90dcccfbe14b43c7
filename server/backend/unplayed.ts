// Whoever is paired in the ranked queue and doesn't play keeps another player waiting, and accounts cost nothing. So each
// pairing with somebody from elsewhere counts against the address of who has chosen, until the two are in the arena, and one
// that never gets there against the address of who has left it. Where nobody has left, and they could not come together,
// it counts against both, and soon the two addresses are kept apart. Where there are too many, only those who are known are
// paired with others: a school plays on beside its troublemaker. Neighbours always are, for they may reach nobody else.
import { report } from '../../src/game/core/report';
import type { Fields } from '../../src/game/wire/backend/documents';
import { type DocumentRef, doc } from '../../src/game/wire/backend/paths';
import type { Caller } from './accounts';
import { afterLeaving, afterMeeting, isKnown } from './acquaintance';
import { demandNoMatchElsewhere } from './one-match';
import { countUse, demandSteadyUse, giveUsesBack, restsUntil } from './quotas';
import type { Reader, Step, Store } from './store';
import { hiddenDoc, type Stored } from './store/kinds';

type Match = Fields<'rankedMatch'>;
type QueueEntry = Fields<'rankedQueue'>;
type Seeker = Stored['seeker'];

/** At every write of an entry in the queue. */
export async function checkSeeker(step: Step, { uid, line }: Caller, entry: QueueEntry): Promise<void> {
  const ref = hiddenDoc('seeker', uid);
  const known = await step.read(ref);
  await demandNoMatchElsewhere(step, entry, known?.ticket);
  await demandSteadyUse(step, uid, 'search', 1);
  const { ticket } = entry;
  if (known?.line !== line || known.ticket !== ticket) await step.put(ref, { ...known, line, ticket });
}

/** Not where those at their addresses have failed to come together, whosever fault it was. */
export async function mayMeet(reader: Reader, ...uids: [string, string]): Promise<boolean> {
  const seekers = await Promise.all(uids.map((uid) => reader.read(hiddenDoc('seeker', uid))));
  const lines = seekers.flatMap((seeker) => seeker?.line ?? []);
  if (lines.length === 2 && lines[0] === lines[1]) return true;
  for (const seeker of seekers) if (!(await mayMeetOthers(reader, seeker))) return false;
  return !(await restsUntil(reader, nameOfTwo(lines), 'unmet'));
}

async function mayMeetOthers(reader: Reader, seeker: Seeker | null): Promise<boolean> {
  return !seeker?.line || isKnown(seeker) || !(await restsUntil(reader, seeker.line, 'unplayed'));
}

export async function isOftenApart(reader: Reader, uid: string): Promise<boolean> {
  return Boolean(await restsUntil(reader, uid, 'apart'));
}

/** Only from the arena does a page say that it is ready. */
function haveMet(match: Match): boolean {
  return match.p1Ready && match.p2Ready;
}

/** A battle in which the two have never met has no winner, whatever either of them writes. */
export function withoutEmptyWin(before: Match | null, after: Match): Match {
  const isUnmet = before?.phase === 'battle' && after.phase === 'done' && !haveMet(after);
  return isUnmet ? { ...after, winnerUid: null } : after;
}

/** After a match has been made, or has changed. */
export async function notePlay(store: Store, before: Match | null, after: Match | null): Promise<void> {
  const course = after && courseOf(before, after);
  if (!course) return;
  const note = course === 'apart' ? countIfApart(store, after) : countPairing(store, after, course);
  await note.catch((error) => report('backend.unplayed', error));
}

type Course = 'made' | 'met' | 'left' | 'unmet' | 'apart';

function courseOf(before: Match | null, after: Match): Course | undefined {
  if (!before) return 'made';
  if (!haveMet(before) && haveMet(after)) return 'met';
  if (before.phase === 'done' || after.phase !== 'done') return undefined;
  if (haveMet(after)) return 'apart';
  return before.phase === 'battle' ? 'unmet' : 'left';
}

/** Two who are there, and have lost each other, may both have a line that lets nobody in. */
async function countIfApart(store: Store, { p1Uid, p2Uid, winnerUid }: Match): Promise<void> {
  if (winnerUid) return;
  const uids = [p1Uid, p2Uid];
  const paces = uids.map((uid) => hiddenDoc('pace', uid, 'apart'));
  await store.step(null, paces, async (step) => {
    for (const uid of uids) await countUse(step, uid, 'apart');
  });
}

async function countPairing(store: Store, match: Match, course: Course): Promise<void> {
  const { p1Uid, p2Uid } = match;
  const leaver = course === 'left' ? leaverOf(match) : undefined;
  const refs = [p1Uid, p2Uid].map((uid) => hiddenDoc('seeker', uid));
  const read = (reader: Reader) => Promise.all(refs.map((ref) => reader.read(ref)));
  const lines = (await read(store.reader())).flatMap((seeker) => seeker?.line ?? []);
  const entries = [p1Uid, p2Uid].map((uid) => doc('rankedQueue', uid));
  const paces = [
    ...lines.map((line) => hiddenDoc('pace', line, 'unplayed')),
    hiddenDoc('pace', nameOfTwo(lines), 'unmet'),
  ];
  const accounts = [p1Uid, p2Uid].map((uid) => hiddenDoc('account', uid));
  await store.step(null, [...refs, ...entries, ...paces, ...accounts], async (step) => {
    const [chooser, chosen] = await read(step);
    if (!chooser || !chosen) return;
    if (leaver) await endSearch(step, entries[leaver.side], leaver.ticket, match.createdAt);
    if (chooser.line === chosen.line) return;
    const isCounted = !isKnown(chooser);
    if (course === 'made' && isCounted) await countFor(step, chooser);
    if (course !== 'made' && isCounted && chooser.line) await giveUsesBack(step, chooser.line, 'unplayed', 1);
    if (course === 'unmet') await countUse(step, nameOfTwo(lines), 'unmet');
    for (const [side, seeker] of [chooser, chosen].entries()) {
      const hasLeft = side === leaver?.side;
      if (hasLeft || course === 'unmet') await countFor(step, seeker);
      if (hasLeft) await step.put(refs[side], afterLeaving(seeker));
      if (course === 'met') await step.put(refs[side], afterMeeting(seeker, [chosen, chooser][side].line));
    }
  });
}

function nameOfTwo(lines: readonly string[]): string {
  return lines.toSorted().join(' ');
}

/** Who has left before it came to a battle: the one who has chosen (0), or the chosen one (1). */
function leaverOf({ winnerUid, p1Uid, p1Ticket, p2Ticket }: Match) {
  return winnerUid === p1Uid ? { side: 1, ticket: p2Ticket } : { side: 0, ticket: p1Ticket };
}

/** Until its next search nobody can choose the leaver, and it can choose nobody. That search may have begun already. */
async function endSearch(
  step: Step,
  entry: DocumentRef<'rankedQueue'>,
  ticket: string | undefined,
  pairedAt: number,
): Promise<void> {
  const current = await step.read(entry);
  // An older page copies no ticket of whom it has chosen.
  const isOfMatch = ticket ? current?.ticket === ticket : current && current.queuedAt <= pairedAt;
  if (isOfMatch) await step.delete(entry);
}

async function countFor(step: Step, { line }: Seeker): Promise<void> {
  if (line) await countUse(step, line, 'unplayed');
}
