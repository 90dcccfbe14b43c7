// A page that ends in a party's lobby gives up its place, for it may never come back. If it was only reloaded, the next one
// finds this note: a guest sits down again, and a leader opens a new room to which the others come unasked.
import { type Backend, connectBackend, doc, serverNow } from '../../../../base/backend';
import { type End, Lifetime } from '../../../../base/platform/lifetime';
import { sessionStore } from '../../../../base/platform/storage';
import { menusAreShown } from '../../../../base/ui/navigation';
import { keys } from '../../../../game/core/keys';
import { finiteOr } from '../../../../game/core/numbers';
import { isOwnKey } from '../../../../game/core/own';
import { isRecord } from '../../../../game/core/records';
import { report } from '../../../../game/core/report';
import { type Member, PARTY_SEATS, type PartyRoom } from '../../../../game/meta/party/members';
import { modeOf, PARTY_MODES, type PartyMode, USUAL_MODE } from '../../../../game/meta/party/modes';
import { ROOM_TTL_MS } from '../../../../game/meta/party/persist';
import { markHome, newSnapshot } from '../../../../game/meta/party/snapshot';
import { joinLobby } from '../lobby/guest';
import { writeQuietly } from '../lobby/membership';
import { company } from '../lobby/move';
import { awaitLostLeader, party } from '../state';
import { reopenPartyLobby } from './return';

const CONNECT_LIMIT_MS = 12_000;
/** Past this the others have gone on without the player. */
const LONGEST_RELOAD_MS = 60_000;

interface PartyNote {
  roomId: string;
  uid: string;
  hostUid: string;
  mode: PartyMode;
  others: Pick<Member, 'uid' | 'name'>[];
  /** On the device's clock. */
  at: number;
}

/** Begins before any party does, so it still sees the place that the page's end gives up. */
export function noteParty(): End {
  const life = new Lifetime('party.note');
  life.listen(window, 'pagehide', () => {
    const note = noteOfParty();
    if (!note) return;
    sessionStore.setJson(keys.session.partyLeft, note);
    // The room's last word, by which the guests tell a page that has ended from a leader who has left them.
    if (party.lobby?.place === 'host') writeQuietly(party.lobby, { partyAway: [note.uid] }, 'lobby.away');
  });
  return () => life.end();
}

export async function returnAfterReload(): Promise<void> {
  const note = soundNote(sessionStore.getJson(keys.session.partyLeft));
  sessionStore.remove(keys.session.partyLeft);
  if (!note || Date.now() - note.at > LONGEST_RELOAD_MS) return;
  const backend = await connectBackend(CONNECT_LIMIT_MS);
  if (backend.uid !== note.uid || party.lobby || party.kept || party.snapshot) return;
  if (note.hostUid === note.uid) await gatherAgain(note);
  else sitDownAgain(backend, note);
}

/** Null for one who is alone, and for a guest in a match, which has a record of its own. */
function noteOfParty(): PartyNote | null {
  const { lobby, kept, snapshot } = party;
  const held = lobby ?? kept;
  const members = lobby ? company() : (snapshot?.members ?? []);
  const isGuestInMatch = !lobby && kept?.place !== 'host' && snapshot?.stage === 'match';
  if (!held || members.length === 0 || isGuestInMatch) return null;
  const { roomId, uid, hostUid } = held;
  const mode = lobby ? modeOf(lobby.room) : (snapshot?.mode ?? USUAL_MODE);
  const others = members.map((member) => ({ uid: member.uid, name: member.name }));
  return { roomId, uid, hostUid, mode, others, at: Date.now() };
}

async function gatherAgain({ uid: hostUid, mode, others }: PartyNote): Promise<void> {
  const members = others.map((other) => ({
    ...other,
    place: PARTY_SEATS[0],
    creature: null,
    ready: false,
    away: true,
  }));
  const snapshot = newSnapshot({ role: 'host', mode, hostUid, members }, serverNow());
  markHome(snapshot, serverNow());
  party.snapshot = snapshot;
  await reopenPartyLobby();
}

/** As soon as the party is not in a match. */
function sitDownAgain(backend: Backend, { roomId, hostUid }: PartyNote): void {
  const life = new Lifetime('party.reload');
  life.after(ROOM_TTL_MS, () => life.end());
  const follow = (room: PartyRoom | null) => {
    if (life.ended || room?.status === 'match') return;
    life.end();
    if (!room) awaitLostLeader(hostUid);
    else if (!party.lobby && menusAreShown())
      joinLobby(roomId).catch((error) => report('party.return', error));
  };
  life.add(backend.watch(doc('room', roomId), follow));
}

function soundNote(stored: unknown): PartyNote | null {
  if (!isRecord(stored) || !Array.isArray(stored.others)) return null;
  const { roomId, uid, hostUid, at } = stored;
  if (typeof roomId !== 'string' || typeof uid !== 'string' || typeof hostUid !== 'string') return null;
  const others = stored.others.filter(isRecord).map((other) => ({
    uid: String(other.uid),
    name: String(other.name),
  }));
  const mode = isOwnKey(PARTY_MODES, stored.mode) ? stored.mode : USUAL_MODE;
  return { roomId, uid, hostUid, mode, others, at: finiteOr(at, 0) };
}
