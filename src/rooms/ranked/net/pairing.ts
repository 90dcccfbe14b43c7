// Two who search become a match: whoever chooses writes it, and both find it by their tickets.
import { type Backend, doc, type Fields, type Found, query, serverTime } from '../../../base/backend';
import { report } from '../../../game/core/report';

export type Side = 'p1' | 'p2';

export interface Pairing {
  backend: Backend;
  matchId: string;
  side: Side;
  rival: { uid: string; name: string; rp: number };
}

/** Of one search, once it stands in the queue. */
export interface Ticket {
  backend: Backend;
  /** On the server's clock. A lobby made before it belongs to an earlier search. */
  queuedAt: number;
  /** Nothing where an older server has left it out. */
  id?: string;
}

const SIDES = ['p1', 'p2'] as const;

/** False when that rival is not to be had. */
export function pairWith(
  { backend, id }: Ticket,
  { name, rp }: { name: string; rp: number },
  rivalUid: string,
): Promise<boolean> {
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

/** Hears of the match that this search has led to, whoever has chosen. Returns its end. */
export function watchForPairing(ticket: Ticket, onPaired: (pairing: Pairing) => void): () => void {
  const { backend } = ticket;
  const ends = SIDES.map((side) =>
    backend.watchList(query('rankedLobbies', { uid: backend.uid, side }), ({ rows }) => {
      const pairing = pairingIn(rows, ticket);
      if (pairing) onPaired(pairing);
    }),
  );
  return () => {
    for (const end of ends) end();
  };
}

export async function findPairing(ticket: Ticket): Promise<Pairing | null> {
  const { backend } = ticket;
  const lobbiesAs = (side: Side) => backend.list(query('rankedLobbies', { uid: backend.uid, side }));
  return pairingIn((await Promise.all(SIDES.map(lobbiesAs))).flat(), ticket);
}

/** An empty roster tells the rival at once that nobody is coming. */
export function decline({ backend, matchId, side }: Pairing): Promise<void> {
  return backend
    .update(doc('rankedMatch', matchId), { [`${side}Roster`]: [] })
    .catch((error) => report('ranked.queue.leave', error));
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
