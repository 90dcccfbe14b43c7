// A page that ends in a party's lobby gives up its place, for it may never come back; a leader's does so in mid-match as
// well. If it was only reloaded, or has crashed, the next one finds a note: a guest sits down again, and a leader opens a new
// room to which the others come unasked, and to which those are invited who have not answered yet.
import { type Backend, connectBackend, doc, serverNow } from '../../../../base/backend';
import { type End, Lifetime } from '../../../../base/platform/lifetime';
import { claimTabLock } from '../../../../base/platform/tab-locks';
import { render } from '../../../../base/ui/navigation';
import { onRender } from '../../../../base/ui/redraw';
import { report } from '../../../../game/core/report';
import { t } from '../../../../game/core/texts';
import { isFreeForNow, type Member, memberOf, type PartyRoom } from '../../../../game/meta/party/members';
import { modeOf, USUAL_MODE } from '../../../../game/meta/party/modes';
import { ROOM_TTL_MS } from '../../../../game/meta/party/persist';
import { markHome, newSnapshot, type PartySnapshot } from '../../../../game/meta/party/snapshot';
import { PARTY_SEATS } from '../../../../game/wire/backend/sizes';
import { readGuestRecord } from '../../online/guest-record';
import { LONG_TOAST_MS, toast } from '../../util';
import { inviteAgain, withdraw } from '../invites/send';
import { joinLobby } from '../lobby/guest';
import { openLobby } from '../lobby/host';
import { membership, partyLock, writeQuietly } from '../lobby/membership';
import { company } from '../lobby/move';
import {
  awaitLostLeader,
  beAlone,
  comeBack,
  forgetOthers,
  inTurn,
  isUnsureOfParty,
  type Lobby,
  ledLobby,
  openInvites,
  party,
} from '../state';
import { untilOnline } from '../until-online';
import { absenceLeftMs, forgetNote, isNoteKept, keepNote, type PartyNote, readNote } from './note';
import { reopenPartyLobby } from './return';

/** What a reloaded page still knows of its party. */
type Known = Pick<PartyNote, 'uid' | 'hostUid' | 'mode' | 'others'>;

/** A page may live on in its party for long, and end without a word at any time. */
const RENEW_NOTE_MS = 20_000;
/** Also at the end of an absence, those who still wait must have time to come. */
const LEAST_GATHER_MS = 15_000;

/** Begins before any party does, so it still sees the place that the page's end gives up. */
export function noteParty(): End {
  const life = new Lifetime('party.note');
  life.add(onRender(noteWhereabouts));
  life.every(RENEW_NOTE_MS, noteWhereabouts);
  life.listen(window, 'pagehide', () => {
    noteWhereabouts();
    noteQuickMatch();
    // The room's last word, by which the guests tell a page that has ended from a leader who has left them.
    const held = party.lobby ?? party.kept;
    if (held?.place === 'host') writeQuietly(held, { partyAway: [held.uid] }, 'lobby.away');
  });
  return () => life.end();
}

/**
 * Until it is known whether the party still stands, it is shown as coming back, and PLAY waits for it: for as long as the others
 * may wait as well, unless the player leaves.
 */
export async function returnAfterReload(): Promise<void> {
  const note = readNote();
  if (!note) forgetNote();
  if (!note || party.lobby || party.kept || party.snapshot) return;
  const snapshot = snapshotFrom(note);
  markHome(snapshot, serverNow());
  comeBack(snapshot, { isUnsure: true });
  render();
  try {
    const follow = () => followNote(note, snapshot);
    await (snapshot.role === 'host' ? inTurn(follow) : follow());
  } catch (error) {
    if (isUnsureOfParty()) toast(t('party.net.connectfailed'), LONG_TOAST_MS);
    throw error;
  } finally {
    if (isUnsureOfParty()) beAlone();
    // In another's room all are seated who still belong to the party.
    else if (party.snapshot === snapshot && !ledLobby()) forgetOthers();
    render();
  }
}

async function followNote(note: PartyNote, snapshot: PartySnapshot): Promise<void> {
  const claiming = new Lifetime('party.return');
  const isWanted = () => isUnsureOfParty() && absenceLeftMs(note) > 0;
  try {
    const isOnlyTab = await claimTabLock(partyLock(note), claiming);
    const backend = isOnlyTab && (await connectBackend(absenceLeftMs(note)));
    if (!backend || backend.uid !== note.uid) forgetNote();
    else if (snapshot.role === 'host')
      await untilOnline(() => gatherAgain(backend, note, snapshot), isWanted);
    else await untilOnline(() => sitDownAgain(backend, note), isWanted);
  } finally {
    claiming.end();
  }
}

/** Not for one who is alone and has invited nobody, nor for a guest in a match, which has a record of its own. */
function noteWhereabouts(): void {
  const { state, lobby, kept, snapshot } = party;
  const held = lobby ?? kept;
  if (!held || (state.is === 'in a match' && held.place !== 'host')) return;
  const members = lobby ? [...company(), ...reloadingGuests(lobby)] : (snapshot?.members ?? []);
  const invited = openInvites();
  if (members.length + invited.length === 0) forgetNote();
  else
    keepNote(
      held,
      lobby ? modeOf(lobby.room) : (snapshot?.mode ?? USUAL_MODE),
      members,
      invited,
      lobby?.sentInvites,
    );
}

/** Of its leader, whose room was given up for it: a name does for that. Who plays in a stranger's room goes back into the match. */
function noteQuickMatch(): void {
  const { state } = party;
  if (state.is !== 'in a match' || state.kept || state.snapshot.role !== 'host' || readGuestRecord()) return;
  const { hostUid, mode, members } = state.snapshot;
  keepNote({ roomId: hostUid, uid: hostUid, hostUid }, mode, members);
}

function reloadingGuests({ reloading }: Lobby): Member[] {
  return [...reloading.values()].filter(({ until }) => serverNow() < until).map(({ guest }) => guest);
}

export function snapshotFrom({ uid, hostUid, mode, others }: Known): PartySnapshot {
  const members = others.map((other) => ({
    ...other,
    place: other.uid === hostUid ? ('host' as const) : PARTY_SEATS[0],
    creature: null,
    ready: false,
    away: true,
  }));
  const role = uid === hostUid ? 'host' : 'guest';
  return newSnapshot({ role, mode, hostUid, members }, serverNow());
}

async function gatherAgain(backend: Backend, note: PartyNote, snapshot: PartySnapshot): Promise<void> {
  const { roomId, uid } = note;
  for (const [id, friend] of note.sent) withdraw(friend, id);
  const room = await backend.read(doc('room', roomId));
  // A page that was killed could not say its last word. Without it the guests would wait in the old room.
  if (room) {
    for (const leaver of leaversOf(room, snapshot)) snapshot.dropped.add(leaver.uid);
    const old = membership(backend, roomId, 'host', uid);
    await old.write({ partyAway: [uid] }).catch((error) => report('lobby.away', error));
    await old.giveUp();
  }
  // The player may have gone on alone meanwhile.
  if (!isUnsureOfParty()) return;
  // The server's clock is known only now.
  snapshot.until = serverNow() + Math.max(LEAST_GATHER_MS, absenceLeftMs(note));
  if (note.invited.length > 0) await openForInvited(backend, note);
  await reopenPartyLobby();
}

/** They have not answered yet, and what they were sent leads into the room that is gone. */
async function openForInvited(backend: Backend, { mode, invited }: PartyNote): Promise<void> {
  const lobby = await openLobby(mode, { fromReturn: true });
  if (lobby) inviteAgain(backend, lobby, invited);
}

/** Who has left on purpose since. Of two free seats, it is not known whose page has ended and may be back. */
function leaversOf(room: PartyRoom, { members }: PartySnapshot): Member[] {
  const mayBeBack = PARTY_SEATS.some((seat) => isFreeForNow(room, seat));
  return mayBeBack ? [] : members.filter(({ uid }) => !memberOf(room, uid));
}

async function sitDownAgain(backend: Backend, note: PartyNote): Promise<void> {
  const room = await backend.read(doc('room', note.roomId));
  if (room?.status === 'match') awaitMatchEnd(backend, note);
  else await sitDown(backend, room, note);
}

function awaitMatchEnd(backend: Backend, note: PartyNote): void {
  const life = new Lifetime('party.reload');
  life.after(ROOM_TTL_MS, () => life.end());
  const follow = (room: PartyRoom | null) => {
    if (life.ended || room?.status === 'match') return;
    life.end();
    sitDown(backend, room, note).catch((error) => report('party.return', error));
  };
  life.add(backend.watch(doc('room', note.roomId), follow));
}

async function sitDown(
  backend: Backend,
  room: PartyRoom | null,
  { roomId, hostUid }: PartyNote,
): Promise<void> {
  if (!isNoteKept() || party.lobby || party.kept) return;
  if (room) await joinLobby(roomId);
  // The leader's page may have ended as well, and be quicker than the player.
  if (party.lobby || !isNoteKept() || (room && (await backend.read(doc('room', roomId))))) return;
  toast(t('party.net.hostleft'), LONG_TOAST_MS);
  if (isUnsureOfParty()) beAlone();
  awaitLostLeader(hostUid);
}
