// Sound documents, and the usual steps between players, for tests and the bench.
import { type Seat, seatWrite } from '../../../game/wire/backend/seats';
import { type Backend, doc, type Fields, serverTime, write } from '../index';

/** No two open rooms may have the same code. */
let nextRoomCode = 1000;

/**
 * The one creature that sitDown puts into a seat. Guests share this object, so change a copy and
 * not the object itself.
 */
export const FIGHTER = { sp: 'voltfox', lvl: 3, stage: 0 };

/**
 * The code comes from the counter above: the first room gets '1000', the next '1001'. A number is
 * used up even when the caller passes a code of its own.
 */
export function sampleRoom(host: Backend, fields: Partial<Fields<'room'>> = {}): Fields<'room'> {
  const standard = {
    name: 'Brave Voltfox',
    code: String(nextRoomCode++),
    sp: 'voltfox',
    em: '🦊',
    createdAt: host.serverNow(),
  };
  // The caller's fields are spread last, so they win over the open status and the host as well as
  // over the standard values.
  return { ...standard, status: 'open', hostUid: host.uid, ...fields };
}

export function sampleQueueEntry(player: Backend): Fields<'rankedQueue'> {
  const standing = { uid: player.uid, name: 'Ann', rp: 250, band: 2, creatureIds: [] };
  return { ...standing, status: 'searching', matchId: null, queuedAt: player.serverNow() };
}

/**
 * Both sides start level, in the lobby and with nothing picked. They have the same name, so tell
 * them apart by uid.
 */
export function sampleMatch(p1: Backend, p2: Backend): Fields<'rankedMatch'> {
  // One array serves both sides. Changing it in place for p1 would change it for p2 too.
  const standing = [false, false, false];
  return {
    p1Uid: p1.uid,
    p1Name: 'Ann',
    p1Rp: 250,
    p1Ready: false,
    p1Eliminated: standing,
    p1CurrentIdx: 0,
    p2Uid: p2.uid,
    p2Name: 'Ann',
    p2Rp: 250,
    p2Ready: false,
    p2Eliminated: standing,
    p2CurrentIdx: 0,
    p1Roster: null,
    p1BanSp: null,
    p1Picks: null,
    p2Roster: null,
    p2BanSp: null,
    p2Picks: null,
    mapId: null,
    seed: 'seed',
    phaseDeadline: null,
    subBattleIdx: 0,
    winnerUid: null,
    phase: 'lobby',
    createdAt: p1.serverNow(),
  };
}

/**
 * The name is fixed, and nameLower is its lower-case form; whoever changes one has to change the
 * other.
 */
export function sampleBoardEntry({ uid }: Backend, rp: number, trophies = 0): Fields<'leaderboardEntry'> {
  return { uid, name: 'Ann', nameLower: 'ann', rp, trophies, wins: 1, losses: 0, winStreak: 1 };
}

export function sampleInvite(from: Backend, roomId: string): Fields<'invite'> {
  return {
    fromUid: from.uid,
    fromName: 'Ann',
    roomId,
    code: 'ABCD',
    mode: 'trio',
    createdAt: from.serverNow(),
  };
}

export function sampleSave(data: string): Fields<'cloudSave'> {
  return {
    v: 1,
    rev: 1,
    fp: 'f',
    pristine: false,
    updatedAt: 1,
    deviceId: 'd',
    deviceName: 'D',
    summary: {},
    data,
  };
}

/**
 * The request lies under the player who is asked, with the asker's uid as the last part of its
 * path. What is passed as proof is spread last, so it can add fields or replace the standard ones.
 */
export function askToBeFriends(
  asker: Backend,
  uid: string,
  proof: Partial<Fields<'request'>> = {},
): Promise<void> {
  return asker.set(doc('request', uid, asker.uid), {
    fromUid: asker.uid,
    fromName: 'Ann',
    createdAt: serverTime(),
    ...proof,
  });
}

/**
 * Friendship is stored twice, once under each player, and the request goes in the same commit, so
 * that the three changes are sent as one.
 */
export function acceptRequest(asked: Backend, askerUid: string): Promise<void> {
  const entry = { name: 'Ann', since: serverTime() };
  return asked.commit([
    write.set(doc('friend', asked.uid, askerUid), entry),
    write.set(doc('friend', askerUid, asked.uid), entry),
    write.delete(doc('request', asked.uid, askerUid)),
  ]);
}

/**
 * The order matters: the asked player first opens the profile to requests from anyone, then the
 * request is sent, and only then is there one to accept.
 */
export async function befriend(asker: Backend, asked: Backend): Promise<void> {
  await asked.merge(doc('user', asked.uid), { reqFrom: 'anyone' });
  await askToBeFriends(asker, asked.uid);
  await acceptRequest(asked, asker.uid);
}

/**
 * The seat number becomes part of the field names: for seat 1, Uid is written as guest1Uid. It is
 * an update, so the room's other fields stay.
 */
export function sitDown(guest: Backend, roomId: string, seat: Seat): Promise<void> {
  return guest.update(doc('room', roomId), seatWrite(seat, { Uid: guest.uid, Name: '', Creature: FIGHTER }));
}

/** Gives the id of a new room. */
export async function hostRoom(host: Backend, fields?: Partial<Fields<'room'>>): Promise<string> {
  // The id is made before the write, as it is part of the document's path and is what the caller
  // gets back.
  const roomId = host.newId();
  await host.set(doc('room', roomId), sampleRoom(host, fields));
  return roomId;
}
