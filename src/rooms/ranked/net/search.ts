// A search in the ranked queue. It ends once: paired, with nobody found, cancelled, or because another of the account's
// devices searches or plays.
import { type Backend, doc, errorCodeOf, type Fields, serverTime } from '../../../base/backend';
import type { Lifetime } from '../../../base/platform/lifetime';
import { localStore } from '../../../base/platform/storage';
import { sleep, withTimeout } from '../../../base/platform/with-timeout';
import { report } from '../../../game/core/report';
import { decline, findPairing, type Pairing, pairWith, type Ticket, watchForPairing } from './pairing';
import { type Contender, entryOf, isPassing, isPlayingElsewhere } from './place';
import { Rivals } from './rivals';
import { lastTicketOf, rememberTicket } from './tickets';

interface Seeker extends Contender {
  /** Nobody is found after this long. */
  patienceMs: number;
  stepMs?: number;
  onCount?(others: number, isCapped: boolean): void;
}

interface Search {
  /** Ends with the search. */
  life: Lifetime;
  seeker: Seeker;
  rivals: Rivals;
  backend?: Backend;
  /** Done once the newest entry is written, or won't be. */
  entering: Promise<void>;
  entry?: Omit<Fields<'rankedQueue'>, 'status' | 'queuedAt'>;
  /** Once the entry is known to stand in the queue. */
  ticket?: Ticket;
  pairing?: Pairing;
  /** Without a pairing, and not by the player. */
  ending?: 'elsewhere' | 'nobody';
}

const STEP_MS = 1200;
/** At one look. The next one knows who was not to be had. */
const MOST_TRIED = 25;
const ANSWER_LIMIT_MS = 2500;
/** Nobody chooses such an entry any more, and for as long as it lives the account's other devices find no match. */
const PLAYS_BOT = { status: 'matched', matchId: null } as const;

/** A new entry must not be written before the last one is gone. */
const withdrawals = new WeakMap<Backend, Promise<unknown>>();

/** Null when nobody was found, also when the backend never answers. Ending `life` cancels. */
export async function search(
  life: Lifetime,
  connecting: Promise<Backend>,
  seeker: Seeker,
): Promise<Pairing | 'elsewhere' | null> {
  const own: Search = {
    life: life.child(),
    seeker,
    rivals: new Rivals(seeker.rp),
    entering: Promise.resolve(),
  };
  const ended = new Promise<void>((resolve) => own.life.add(resolve));
  enter(own, connecting);
  void lookForRivals(own);
  await ended;
  if (!own.backend) return null;

  const leaving = own.entering.then(() => leave(own));
  const chosen = own.pairing ?? (await withTimeout(leaving, ANSWER_LIMIT_MS).catch(() => null));
  const kept = life.ended ? null : chosen;
  const declining = leaving.then((late) => (late && !kept ? decline(late) : undefined));
  withdrawals.set(own.backend, declining);
  return !kept && own.ending === 'elsewhere' && !life.ended ? 'elsewhere' : kept;
}

function enter(own: Search, connecting: Promise<Backend>): void {
  own.entering = connecting
    .then((backend) => takePlace(own, backend))
    .catch((error) => {
      if (isPlayingElsewhere(error)) giveWay(own);
      else if (!isPassing(error)) report('ranked.queue.join', error);
    });
}

async function takePlace(own: Search, backend: Backend): Promise<void> {
  await withdrawals.get(backend);
  if (own.life.ended) return;
  own.backend = backend;
  own.ticket = undefined;
  const ticket = await writeEntry(own, backend);
  own.ticket = ticket;
  if (own.life.ended) return;
  const stay = own.life.child();
  stay.add(
    backend.watch(doc('rankedQueue', backend.uid), (current) => {
      if (current) return current.ticket !== ticket.id && giveWay(own);
      // The line was gone just as somebody chose this player, and then did not wait any longer.
      stay.end();
      enter(own, Promise.resolve(backend));
    }),
  );
  stay.add(
    watchForPairing(ticket, (pairing) => {
      if (own.life.ended) return;
      own.pairing = pairing;
      own.life.end();
    }),
  );
  stay.add(own.rivals.watch(backend));
}

async function writeEntry(own: Search, backend: Backend): Promise<Ticket> {
  const { store = localStore } = own.seeker;
  const [place, id] = [doc('rankedQueue', backend.uid), backend.newId()];
  const lastTicket = lastTicketOf(backend, store);
  const entry = { ...entryOf(backend, own.seeker), matchId: null, ticket: id, lastTicket };
  own.entry = entry;
  await untilAnswered(own, async (isRepeated) => {
    // It may have arrived although its answer has not, and have been chosen since.
    if (isRepeated && (await backend.read(place))?.ticket === id) return;
    await backend.set(place, { ...entry, status: 'searching', queuedAt: serverTime() });
  });
  rememberTicket(backend, store, id);
  const written = await untilAnswered(own, () => backend.read(place));
  return { backend, queuedAt: written?.queuedAt ?? backend.serverNow(), id: written?.ticket && id };
}

async function untilAnswered<Answer>(
  { life, seeker }: Search,
  ask: (isRepeated: boolean) => Promise<Answer>,
): Promise<Answer> {
  for (let isRepeated = false; ; isRepeated = true) {
    try {
      return await ask(isRepeated);
    } catch (error) {
      if (!isPassing(error)) throw error;
      // The next search waits for this one to be over, so this must go on past its end.
      await sleep(seeker.stepMs ?? STEP_MS);
      if (life.ended) throw error;
    }
  }
}

function giveWay(own: Search): void {
  own.ending = 'elsewhere';
  own.life.end();
}

async function lookForRivals(own: Search): Promise<void> {
  const { patienceMs, stepMs = STEP_MS } = own.seeker;
  let isLooking = false;
  for (let waitedMs = 0; waitedMs < patienceMs; waitedMs += stepMs) {
    if (own.ticket && !isLooking) {
      isLooking = true;
      void look(own, own.ticket, waitedMs).then(() => {
        isLooking = false;
      });
    }
    await own.life.wait(stepMs);
  }
  // A bot steps in.
  own.ending = 'nobody';
  own.life.end();
}

async function look(own: Search, ticket: Ticket, waitedMs: number): Promise<void> {
  const { life, seeker, rivals } = own;
  const uids = await rivals.likeliest(ticket.backend, waitedMs);
  const { others, isCapped } = rivals.count(ticket.backend);
  seeker.onCount?.(others, isCapped);
  const untried = uids.slice(0, MOST_TRIED);
  // Twice as many each time: those who are never to be had must not use up the player's patience.
  for (let atOnce = 1; untried.length && !life.ended; atOnce *= 2) {
    const tries = untried.splice(0, atOnce).map((uid) => choose(own, ticket, uid));
    if ((await Promise.all(tries)).includes(true)) return;
  }
}

/** False when the next may be tried. The match comes back through the watch. */
async function choose({ seeker, rivals }: Search, ticket: Ticket, uid: string): Promise<boolean> {
  try {
    const isDone = await pairWith(ticket, seeker, uid);
    if (!isDone) rivals.forget(uid);
    return isDone;
  } catch (error) {
    rivals.noteRefusal(uid);
    const code = errorCodeOf(error);
    // Somebody else was quicker, or that player has let too many wait: then the next may do.
    if (code === 'permission-denied') return false;
    if (code !== 'too-many') report('ranked.queue.pair', error);
    return true;
  }
}

/** Gives the match for which the player was chosen up to the very end. */
async function leave(own: Search): Promise<Pairing | null> {
  const { backend, ticket, entry, pairing } = own;
  try {
    await backend?.transaction(async (step) => {
      const place = doc('rankedQueue', backend.uid);
      const current = await step.read(place);
      if (current && current.ticket !== (ticket ? ticket.id : entry?.ticket)) own.ending = 'elsewhere';
      if (own.ending === 'elsewhere') return;
      if (own.ending === 'nobody' && entry)
        step.set(place, { ...entry, ...PLAYS_BOT, queuedAt: serverTime() });
      else if (current && pairing) step.update(place, { status: 'matched', matchId: pairing.matchId });
      else if (current) step.delete(place);
    });
    return pairing ?? (ticket ? await findPairing(ticket) : null);
  } catch (error) {
    if (isPlayingElsewhere(error)) own.ending = 'elsewhere';
    else if (!pairing || !isPassing(error)) report('ranked.queue.leave', error);
    return null;
  }
}
