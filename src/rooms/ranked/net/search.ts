// The ranked queue. A search ends once: paired, with nobody found, cancelled, or because another of the account's devices
// searches or plays: an account has one place in the queue, and one match at a time.
import {
  type Backend,
  BackendError,
  doc,
  errorCodeOf,
  type Fields,
  type Found,
  ONE_RANKED_MATCH,
  query,
  serverTime,
} from '../../../base/backend';
import type { Lifetime } from '../../../base/platform/lifetime';
import { localStore, type Store } from '../../../base/platform/storage';
import { sleep, withTimeout } from '../../../base/platform/with-timeout';
import { keys } from '../../../game/core/keys';
import { times } from '../../../game/core/numbers';
import { report } from '../../../game/core/report';
import { ID_FORM } from '../../../game/wire/backend/paths';
import { bandOf, RANKED_BAND, RANKED_QUEUE_MS } from '../../../game/wire/backend/sizes';

export type Side = 'p1' | 'p2';

export interface Pairing {
  backend: Backend;
  matchId: string;
  side: Side;
  rival: { uid: string; name: string; rp: number };
}

interface Seeker {
  name: string;
  rp: number;
  creatureIds: string[];
  /** Nobody is found after this long. */
  patienceMs: number;
  stepMs?: number;
  /** Where this device remembers its last search. */
  store?: Pick<Store, 'get' | 'set'>;
  onCount?(others: number, isCapped: boolean): void;
}

interface Player extends Pick<Seeker, 'name' | 'rp' | 'creatureIds' | 'store'> {
  /** Nothing against a bot. */
  matchId?: string | null;
  everyMs?: number;
}

interface Ticket {
  backend: Backend;
  /** On the server's clock. A lobby made before it belongs to an earlier search. */
  queuedAt: number;
  /** Nothing where an older server has left it out. */
  id?: string;
}

const SIDES = ['p1', 'p2'] as const;
const STEP_MS = 1200;
const REACH_GROWS_EVERY_MS = 5000;
const WATCHED_REACH = 1;
const MOST_READ = 25;
/** At one look. The next one knows who was not to be had. */
const MOST_TRIED = 25;
const ANSWER_LIMIT_MS = 2500;
/** Nobody chooses such an entry any more, and for as long as it lives the account's other devices find no match. */
const PLAYS_BOT = { status: 'matched', matchId: null } as const;
const KEEP_PLACE_EVERY_MS = 30_000;
/** The line may break at any moment of a search, and who has searched very often is let in again after seconds. */
const PASSING = ['unavailable', 'too-many'];

/** A new entry must not be written before the last one is gone. */
const withdrawals = new WeakMap<Backend, Promise<unknown>>();
/** Where storage has no room, a page knows its last search by itself. */
const unstoredTickets = new WeakMap<Backend, string>();

/** Null when nobody was found, also when the backend never answers. Ending `life` cancels. */
export async function search(
  life: Lifetime,
  connecting: Promise<Backend>,
  seeker: Seeker,
): Promise<Pairing | 'elsewhere' | null> {
  const searching = life.child();
  const ended = new Promise<void>((resolve) => searching.add(resolve));
  const queue = new Queue(searching, seeker);
  queue.enter(connecting);
  void queue.keepLooking();
  await ended;
  if (!queue.backend) return null;

  const leaving = queue.entering.then(() => queue.leave());
  const chosen = queue.pairing ?? (await withTimeoutOrNull(leaving));
  const kept = life.ended ? null : chosen;
  const declining = leaving.then((late) => (late && !kept ? decline(late) : undefined));
  withdrawals.set(queue.backend, declining);
  return !kept && queue.isElsewhere && !life.ended ? 'elsewhere' : kept;
}

/**
 * For as long as a match lasts. Of one against a bot, which has no id, the server knows nothing else. A device that has died
 * keeps the others out no longer than its entry lives.
 */
export function keepPlace(
  life: Lifetime,
  connect: () => Promise<Backend>,
  { matchId = null, store = localStore, everyMs = KEEP_PLACE_EVERY_MS, ...seeker }: Player,
): void {
  let ticket: string | undefined;
  async function renew(): Promise<void> {
    try {
      const backend = await connect();
      const place = doc('rankedQueue', backend.uid);
      if (!life.ended) ticket ??= lastTicketOf(backend, store) ?? newTicket(backend, store);
      await backend.transaction(async (step) => {
        const current = await step.read(place);
        const playing = { status: 'matched', matchId } as const;
        // The match may have begun without a line, or gone on without one for long.
        if (!current && !life.ended)
          step.set(place, { ...entryOf(backend, seeker), ticket, ...playing, queuedAt: serverTime() });
        if (!current || current.ticket !== ticket) return;
        if (life.ended) step.delete(place);
        else step.update(place, playing);
      });
    } catch (error) {
      if (!isPassing(error) && !isPlayingElsewhere(error)) report('ranked.queue.keep', error);
    }
  }
  life.every(everyMs, renew);
  life.add(() => void renew());
  // The line may have been gone as the search ended.
  void renew();
}

class Queue {
  backend?: Backend;
  pairing?: Pairing;
  isElsewhere = false;
  /** Nobody came in time. A bot steps in. */
  private isUnpaired = false;
  /** Done once the newest entry is written, or won't be. */
  entering: Promise<void> = Promise.resolve();
  private entry?: Omit<Fields<'rankedQueue'>, 'status' | 'queuedAt'>;
  private ticket?: Ticket;
  /** The newest of each band that is watched, and of the whole queue. */
  private readonly newest = new Map<number | undefined, readonly Found<'rankedQueue'>[]>();
  /** Whoever has been among them. A flood of others may have pushed them out again at once. */
  private readonly seen = new Map<string, Fields<'rankedQueue'>>();
  /** How often the server has refused each. Those who are never to be had must not be in the way of the others. */
  private readonly refusals = new Map<string, number>();
  private isPairing = false;
  private waitedMs = 0;
  /** How many bands away it has looked. The nearest are watched. */
  private reachLooked = WATCHED_REACH;

  constructor(
    private readonly life: Lifetime,
    private readonly seeker: Seeker,
  ) {}

  enter(connecting: Promise<Backend>): void {
    this.entering = connecting
      .then((backend) => this.join(backend))
      .catch((error) => {
        if (isPlayingElsewhere(error)) this.giveWay();
        else if (!isPassing(error)) report('ranked.queue.join', error);
      });
  }

  private async join(backend: Backend): Promise<void> {
    await withdrawals.get(backend);
    if (this.life.ended) return;
    this.backend = backend;
    this.ticket = undefined;
    const { uid } = backend;
    const { rp, store = localStore } = this.seeker;
    const [place, id] = [doc('rankedQueue', uid), backend.newId()];
    const lastTicket = lastTicketOf(backend, store);
    const entry = { ...entryOf(backend, this.seeker), matchId: null, ticket: id, lastTicket };
    this.entry = entry;
    await this.untilAnswered(async (isRepeated) => {
      // It may have arrived although its answer has not, and have been chosen since.
      if (isRepeated && (await backend.read(place))?.ticket === id) return;
      await backend.set(place, { ...entry, status: 'searching', queuedAt: serverTime() });
    });
    rememberTicket(backend, store, id);
    const written = await this.untilAnswered(() => backend.read(place));
    const ticket = { backend, queuedAt: written?.queuedAt ?? backend.serverNow(), id: written?.ticket && id };
    this.ticket = ticket;
    this.reachLooked = WATCHED_REACH;
    if (this.life.ended) return;
    const stay = this.life.child();
    stay.add(
      backend.watch(place, (current) => {
        if (current) return current.ticket !== ticket.id && this.giveWay();
        // The line was gone just as somebody chose this player, and then did not wait any longer.
        stay.end();
        this.enter(Promise.resolve(backend));
      }),
    );
    for (const side of SIDES)
      stay.add(
        backend.watchList(query('rankedLobbies', { uid, side }), ({ rows }) =>
          this.take(pairingIn(rows, ticket)),
        ),
      );
    // In the whole queue the newest crowd out the others. Among its neighbours a player still finds somebody.
    const ownBand = bandOf(rp);
    for (const band of new Set([undefined, ownBand, ownBand + 1, Math.max(0, ownBand - 1)]))
      stay.add(
        backend.watchList(query('rankedQueue', { band }), ({ rows }) => {
          this.newest.set(band, rows);
          this.note(rows);
        }),
      );
  }

  private note(rows: readonly Found<'rankedQueue'>[]): void {
    for (const { fields } of rows) this.seen.set(fields.uid, fields);
  }

  private async untilAnswered<Answer>(ask: (isRepeated: boolean) => Promise<Answer>): Promise<Answer> {
    for (let isRepeated = false; ; isRepeated = true) {
      try {
        return await ask(isRepeated);
      } catch (error) {
        if (!isPassing(error)) throw error;
        // The next search waits for this one to be over, so this must go on past its end.
        await sleep(this.seeker.stepMs ?? STEP_MS);
        if (this.life.ended) throw error;
      }
    }
  }

  async keepLooking(): Promise<void> {
    const { patienceMs, stepMs = STEP_MS } = this.seeker;
    for (; this.waitedMs < patienceMs; this.waitedMs += stepMs) {
      if (this.ticket && !this.isPairing) void this.look(this.ticket);
      await this.life.wait(stepMs);
    }
    this.isUnpaired = true;
    this.life.end();
  }

  giveWay(): void {
    this.isElsewhere = true;
    this.life.end();
  }

  /** Gives the match for which the player was chosen up to the very end. */
  async leave(): Promise<Pairing | null> {
    const { backend, ticket } = this;
    try {
      await backend?.transaction(async (step) => {
        const place = doc('rankedQueue', backend.uid);
        const current = await step.read(place);
        if (current && current.ticket !== (ticket ? ticket.id : this.entry?.ticket)) this.isElsewhere = true;
        if (this.isElsewhere) return;
        if (this.isUnpaired && this.entry)
          step.set(place, { ...this.entry, ...PLAYS_BOT, queuedAt: serverTime() });
        else if (current && this.pairing)
          step.update(place, { status: 'matched', matchId: this.pairing.matchId });
        else if (current) step.delete(place);
      });
      if (this.pairing || !ticket) return this.pairing ?? null;
      const lobbiesAs = (side: Side) =>
        ticket.backend.list(query('rankedLobbies', { uid: ticket.backend.uid, side }));
      return pairingIn((await Promise.all(SIDES.map(lobbiesAs))).flat(), ticket);
    } catch (error) {
      if (isPlayingElsewhere(error)) this.isElsewhere = true;
      else if (!this.pairing || !isPassing(error)) report('ranked.queue.leave', error);
      return null;
    }
  }

  private take(pairing: Pairing | null): void {
    if (!pairing || this.life.ended) return;
    this.pairing = pairing;
    this.life.end();
  }

  private async look(ticket: Ticket): Promise<void> {
    const { backend } = ticket;
    const { onCount } = this.seeker;
    const reach = Math.min(
      RANKED_BAND.farthest,
      WATCHED_REACH + Math.floor(this.waitedMs / REACH_GROWS_EVERY_MS),
    );
    this.isPairing = true;
    this.note(await this.lookFarther(backend, reach));
    const since = backend.serverNow() - RANKED_QUEUE_MS;
    const isSearching = ({ uid, status, queuedAt }: Fields<'rankedQueue'>) =>
      uid !== backend.uid && status === 'searching' && queuedAt > since;
    for (const [uid, entry] of this.seen) if (!isSearching(entry)) this.seen.delete(uid);
    const shown = [...this.newest.values()].flat().filter(({ fields }) => isSearching(fields));
    onCount?.(
      new Set(shown.map(({ id }) => id)).size,
      (this.newest.get(undefined)?.length ?? 0) >= MOST_READ,
    );
    for (const uid of this.likeliestFirst(reach).slice(0, MOST_TRIED))
      if ((await this.choose(ticket, uid)) || this.life.ended) break;
    this.isPairing = false;
  }

  private likeliestFirst(reach: number): string[] {
    const { rp } = this.seeker;
    const timesRefused = ({ uid }: Fields<'rankedQueue'>) => this.refusals.get(uid) ?? 0;
    const farness = (entry: Fields<'rankedQueue'>) => Math.abs(entry.rp - rp);
    return [...this.seen.values()]
      .filter((other) => Math.abs(bandOf(other.rp) - bandOf(rp)) <= reach)
      .sort((one, other) => timesRefused(one) - timesRefused(other) || farness(one) - farness(other))
      .map(({ uid }) => uid);
  }

  /** False when the next may be tried. The match comes back through the watch. */
  private async choose(ticket: Ticket, uid: string): Promise<boolean> {
    try {
      const isDone = await pairWith(ticket, this.seeker, uid);
      if (!isDone) this.seen.delete(uid);
      return isDone;
    } catch (error) {
      this.refusals.set(uid, (this.refusals.get(uid) ?? 0) + 1);
      return noteRefusal(error);
    }
  }

  /** One look at each band is enough: of two who are within each other's reach, the later finds the earlier. */
  private async lookFarther(backend: Backend, reach: number): Promise<Found<'rankedQueue'>[]> {
    const ownBand = bandOf(this.seeker.rp);
    const distances = times(reach - this.reachLooked, (index) => this.reachLooked + 1 + index);
    const bands = distances.flatMap((distance) => [ownBand + distance, ownBand - distance]);
    const lists = bands
      .filter((band) => band >= 0)
      .map((band) => backend.list(query('rankedQueue', { band })));
    try {
      const found = (await Promise.all(lists)).flat();
      this.reachLooked = reach;
      return found;
    } catch (error) {
      if (!isPassing(error)) report('ranked.queue.look', error);
      return [];
    }
  }
}

function lastTicketOf(backend: Backend, store: Pick<Store, 'get'>): string | undefined {
  const remembered = unstoredTickets.get(backend) ?? store.get(keys.rankedTicket) ?? '';
  return ID_FORM.test(remembered) ? remembered : undefined;
}

function rememberTicket(backend: Backend, store: Pick<Store, 'set'>, id: string): void {
  if (store.set(keys.rankedTicket, id)) unstoredTickets.delete(backend);
  else unstoredTickets.set(backend, id);
}

function newTicket(backend: Backend, store: Pick<Store, 'set'>): string {
  const id = backend.newId();
  rememberTicket(backend, store, id);
  return id;
}

function entryOf({ uid }: Backend, { name, rp, creatureIds }: Pick<Seeker, 'name' | 'rp' | 'creatureIds'>) {
  return { uid, name, rp, band: bandOf(rp), creatureIds };
}

function isPassing(error: unknown): boolean {
  return PASSING.includes(errorCodeOf(error) ?? '') && !isPlayingElsewhere(error);
}

function isPlayingElsewhere(error: unknown): boolean {
  return error instanceof BackendError && error.detail === ONE_RANKED_MATCH;
}

/** Somebody else was quicker, or that player has let too many wait: then the next may do. */
function noteRefusal(error: unknown): boolean {
  const code = errorCodeOf(error);
  if (code === 'permission-denied') return false;
  if (code !== 'too-many') report('ranked.queue.pair', error);
  return true;
}

/** False when that rival is not to be had. */
function pairWith({ backend, id }: Ticket, { name, rp }: Seeker, rivalUid: string): Promise<boolean> {
  const [matchId, ownEntry] = [backend.newId(), doc('rankedQueue', backend.uid)];
  return backend.transaction(async (step) => {
    const [mine, theirs] = await Promise.all([step.read(ownEntry), step.read(doc('rankedQueue', rivalUid))]);
    if (mine?.status !== 'searching' || mine.ticket !== id) return true;
    if (theirs?.status !== 'searching') return false;
    const standing = [false, false, false];
    step.set(doc('rankedMatch', matchId), {
      p1Uid: backend.uid,
      p1Name: name,
      p1Rp: rp,
      p2Uid: rivalUid,
      p2Name: theirs.name,
      p2Rp: theirs.rp,
      p1Ticket: id,
      p2Ticket: theirs.ticket,
      p1Ready: false,
      p1Roster: null,
      p1BanSp: null,
      p1Picks: null,
      p1Eliminated: standing,
      p1CurrentIdx: 0,
      p2Ready: false,
      p2Roster: null,
      p2BanSp: null,
      p2Picks: null,
      p2Eliminated: standing,
      p2CurrentIdx: 0,
      mapId: null,
      seed: matchId,
      phaseDeadline: null,
      subBattleIdx: 0,
      winnerUid: null,
      phase: 'lobby',
      createdAt: serverTime(),
    });
    step.update(ownEntry, { status: 'matched', matchId });
    return true;
  });
}

function pairingIn(lobbies: readonly Found<'rankedMatch'>[], ticket: Ticket): Pairing | null {
  const { backend, queuedAt, id } = ticket;
  const sidesIn = ({ p1Uid }: Fields<'rankedMatch'>) =>
    p1Uid === backend.uid ? SIDES : ([SIDES[1], SIDES[0]] as const);
  // An older page that has chosen this player gives no ticket.
  const isForThisSearch = ({ fields }: Found<'rankedMatch'>) =>
    fields.createdAt >= queuedAt && (fields[`${sidesIn(fields)[0]}Ticket`] ?? id) === id;
  const lobby = lobbies.find(isForThisSearch);
  if (!lobby) return null;
  const { id: matchId, fields } = lobby;
  const [side, other] = sidesIn(fields);
  return {
    backend,
    matchId,
    side,
    rival: { uid: fields[`${other}Uid`], name: fields[`${other}Name`], rp: fields[`${other}Rp`] },
  };
}

/** An empty roster tells the rival at once that nobody is coming. */
function decline({ backend, matchId, side }: Pairing): Promise<void> {
  return backend
    .update(doc('rankedMatch', matchId), { [`${side}Roster`]: [] })
    .catch((error) => report('ranked.queue.leave', error));
}

function withTimeoutOrNull<Answer>(work: Promise<Answer>): Promise<Answer | null> {
  return withTimeout(work, ANSWER_LIMIT_MS).catch(() => null);
}
