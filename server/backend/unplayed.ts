// Whoever is paired in the ranked queue and doesn't play keeps another player waiting, and accounts cost nothing. So each
// pairing with somebody from elsewhere counts against the address of who has chosen, until it comes to a battle, and one
// that never does against the address of who has left it. Where there are too many, only those are paired who have come
// to a battle before and left none since: a school plays on beside its troublemaker.
import { report } from '../../src/game/core/report';
import type { Fields } from '../../src/game/wire/backend/documents';
import { type DocumentRef, doc } from '../../src/game/wire/backend/paths';
import { BackendError } from '../../src/game/wire/backend/protocol';
import type { Caller } from './accounts';
import { demandNoMatchElsewhere } from './one-match';
import { demandSteadyTurn, giveTurnsBack, restsUntil, takeTurn } from './quotas';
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
  await demandSteadyTurn(step, uid, 'search', 1);
  const { ticket } = entry;
  if (known?.line !== line || known.ticket !== ticket)
    await step.put(ref, { hasPlayed: known?.hasPlayed ?? false, line, ticket });
  if (!(await mayBePaired(step, uid))) throw new BackendError('too-many', 'unplayed');
}

export async function mayBePaired(reader: Reader, uid: string): Promise<boolean> {
  const seeker = await reader.read(hiddenDoc('seeker', uid));
  return !seeker?.line || seeker.hasPlayed || !(await restsUntil(reader, seeker.line, 'unplayed'));
}

export async function isOftenApart(reader: Reader, uid: string): Promise<boolean> {
  return Boolean(await restsUntil(reader, uid, 'apart'));
}

/** After a match has been made, or has changed. */
export async function notePlay(store: Store, before: Match | null, after: Match | null): Promise<void> {
  if (!after || before?.phase === after.phase || after.phase === 'ban' || after.phase === 'draft') return;
  const note = before?.phase === 'battle' ? countIfApart : countPairing;
  await note(store, after).catch((error) => report('backend.unplayed', error));
}

/** Two who have never reached each other may both have a line that lets nobody in. */
async function countIfApart(
  store: Store,
  { p1Uid, p2Uid, p1Ready, p2Ready, winnerUid }: Match,
): Promise<void> {
  if (winnerUid || !p1Ready || !p2Ready) return;
  const uids = [p1Uid, p2Uid];
  const paces = uids.map((uid) => hiddenDoc('pace', uid, 'apart'));
  await store.step(null, paces, async (step) => {
    for (const uid of uids) await takeTurn(step, uid, 'apart');
  });
}

/** A match counts when it is made, no more once its battle begins, and for whoever leaves it before that. */
async function countPairing(store: Store, match: Match): Promise<void> {
  const { phase, p1Uid, p2Uid } = match;
  const leaver = leaverOf(match);
  const refs = [p1Uid, p2Uid].map((uid) => hiddenDoc('seeker', uid));
  const read = (reader: Reader) => Promise.all(refs.map((ref) => reader.read(ref)));
  const lines = (await read(store.reader())).flatMap((seeker) => seeker?.line ?? []);
  const entries = [p1Uid, p2Uid].map((uid) => doc('rankedQueue', uid));
  const paces = lines.map((line) => hiddenDoc('pace', line, 'unplayed'));
  const accounts = [p1Uid, p2Uid].map((uid) => hiddenDoc('account', uid));
  await store.step(null, [...refs, ...entries, ...paces, ...accounts], async (step) => {
    const [chooser, chosen] = await read(step);
    if (!chooser || !chosen) return;
    if (leaver) await endSearch(step, entries[leaver.side], leaver.ticket, match.createdAt);
    if (chooser.line === chosen.line) return;
    const isCounted = !chooser.hasPlayed;
    if (phase === 'lobby' && isCounted) await countFor(step, chooser);
    if (phase !== 'lobby' && isCounted && chooser.line)
      await giveTurnsBack(step, chooser.line, 'unplayed', 1);
    if (leaver) await countFor(step, [chooser, chosen][leaver.side]);
    for (const [side, seeker] of [chooser, chosen].entries()) {
      const hasPlayed = phase === 'battle' || (seeker.hasPlayed && side !== leaver?.side);
      if (hasPlayed !== seeker.hasPlayed) await step.put(refs[side], { ...seeker, hasPlayed });
    }
  });
}

/** Who has left before it came to a battle: the one who has chosen (0), or the chosen one (1). */
function leaverOf({ phase, winnerUid, p1Uid, p1Ticket, p2Ticket }: Match) {
  if (phase !== 'done') return undefined;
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
  if (line) await takeTurn(step, line, 'unplayed');
}
