// The party's real screens on sample people, without a backend: for the tour, and as `mvDebugParty` with `debug=1`.

import { serverNow } from '../../../base/backend';
import { DuelHost } from '../../../base/net/transport';
import { Lifetime } from '../../../base/platform/lifetime';
import { creatureSummary } from '../../../base/save/duel-roster';
import { social } from '../../../base/social/state';
import { render } from '../../../base/ui/navigation';
import { chatBox } from '../../../base/ui/quick-chat';
import { setFields, withFields } from '../../../game/core/records';
import { t } from '../../../game/core/texts';
import type { InviteState } from '../../../game/meta/party/invites';
import type { PartyRoom, Place, RoomWrite } from '../../../game/meta/party/members';
import type { Vote } from '../../../game/meta/party/rematch';
import { type Trainer, trainerFrom } from '../../../game/meta/social/trainer';
import { showResults } from '../results';
import { rematchVote } from './after/rematch';
import { attend } from './lobby/follow';
import { createLobby } from './lobby/host';
import { enterLobby, showLobby } from './lobby/membership';
import { type Lobby, party } from './state';

/**
 * Puts invented people through the ordinary lobby and results code, with a room that lives only in
 * memory. Sample parties go in through `enterLobby` and `attend`, and each write is merged into
 * the current room and handed straight to the refresh that draws it, so no answer is waited for.
 * The friends list is filled on the way, since pending invites are matched against it by uid.
 * Sample votes take a separate path: they open the results with a fixed vote, and closing those
 * leads back to the lobby.
 */
interface PartyScene {
  place?: Place;
  room?: RoomWrite;
  pending?: Record<string, InviteState>;
}

const ROOM_ID = 'dbgRoom01';
const HOUR_MS = 3_600_000;
const FROSTBEAR = { sp: 'frostbear', lvl: 9, stage: 2 };
const NIGHTRAVEN = { sp: 'nightraven', lvl: 6, stage: 1 };
const NAMES = { me: 'Trainer', f1: 'Juniper', f2: 'Maximiliana Wombat' };

export function offerScenes(): void {
  withFields(window, { mvDebugParty: { party, createLobby, sampleFriends, sampleParty, sampleVote } });
}

/**
 * Replaces the whole friends list rather than adding to it, and hands back a copy, so a caller may
 * reorder its array without touching the shared one. The four cover different cases: two online
 * with a creature, one in battle, and one last seen five hours ago.
 */
export function sampleFriends(): Trainer[] {
  const now = serverNow();
  const here = { online: true, lastSeen: now };
  social.friends = [
    trainerFrom(
      'f1',
      { ...here, name: NAMES.f1, trainerPortrait: 3, trophies: 2480, creature: FROSTBEAR },
      now,
    ),
    trainerFrom(
      'f2',
      { ...here, name: NAMES.f2, trainerPortrait: 8, trophies: 12_310, creature: NIGHTRAVEN },
      now,
    ),
    trainerFrom('f3', { ...here, name: 'Mika', trainerPortrait: 14, inBattle: true }, now),
    trainerFrom('f4', { name: 'Odile', creature: NIGHTRAVEN, lastSeen: now - 5 * HOUR_MS }, now),
  ];
  render();
  return [...social.friends];
}

/** Three people unless `room` says otherwise. Writes come straight back as the room's next version. */
export function sampleParty({ place = 'host', room: changes, pending = {} }: PartyScene = {}): Lobby {
  const me = { uid: 'me', name: NAMES.me, creature: creatureSummary() };
  const rumbo = { uid: 'f1', name: NAMES.f1, creature: FROSTBEAR };
  // With any place but `host`, f1 leads and the player takes the first guest's seat. The fields in
  // `room` are laid over this afterwards and win.
  const [host, guest] = place === 'host' ? [me, rumbo] : [rumbo, me];
  const room: PartyRoom = {
    name: 'Brave Voltfox',
    code: 'DBG1',
    sp: 'voltfox',
    em: '',
    status: 'party',
    mode: 'trio',
    createdAt: 0,
    hostUid: host.uid,
    hostName: host.name,
    hostCreature: host.creature,
    guest1Uid: guest.uid,
    guest1Name: guest.name,
    guest1Creature: guest.creature,
    guest1Ready: true,
    guest2Uid: 'f2',
    guest2Name: NAMES.f2,
    guest2Creature: NIGHTRAVEN,
    ...changes,
  };
  // `lobby` and `refresh` are declared further down, which works because this body runs only when
  // something writes, after both are set. Fields left out keep their value: writing only `mode`
  // leaves the names and seats alone.
  const write = async (fields: RoomWrite) => refresh({ ...lobby.room, ...fields });
  const held = { roomId: ROOM_ID, uid: me.uid, place, hostUid: host.uid, life: new Lifetime('lobby') };
  const lobby: Lobby = enterLobby({ ...held, write, watch: () => () => {}, giveUp: async () => {} }, room);
  const refresh = attend(lobby, []);
  if (place === 'host') lobby.net = connectedHost();
  // Has to come before the refresh below, so that the first drawing already has the invites. A uid
  // in `pending` that is not among the sample friends is passed over.
  for (const { uid, name } of sampleFriends())
    if (pending[uid]) lobby.pending.set(uid, { uid, name, docId: uid, state: pending[uid] });
  refresh();
  return lobby;
}

/** The results of a party's match, with these people's votes. */
export function sampleVote(voters: readonly string[] = ['f1']): void {
  // One entry for each voter, all with the value 0: `['f1']` becomes `{ f1: 0 }`.
  const votes = Object.fromEntries(voters.map((uid) => [uid, 0]));
  const vote: Vote = { hostUid: 'me', kind: 'party', until: serverNow() + 20_000, votes };
  const scope = { kind: vote.kind, key: ROOM_ID, hostUid: 'me', members: Object.keys(NAMES), names: NAMES };
  // Tells the vote once, at the moment of subscribing. Nothing changes it later, so there is
  // nothing to unsubscribe from.
  function watch(onVote: (told: Vote) => void): () => void {
    onVote(vote);
    return () => {};
  }
  const rematch = rematchVote(scope, {
    uid: 'me',
    watch,
    watchLeavers: () => () => {},
    cast: async () => {},
    writeGo: async () => {},
  });
  const chat = { attach: attachSilentChat };
  showResults({
    place: 1,
    kos: 3,
    reward: { coins: 120 },
    seasonXp: 20,
    rankXp: 0,
    pending: false,
    trophyDelta: 0,
    oldTrophies: 2400,
    newTrophies: 2400,
    rankedUp: null,
    context: { total: 12, modeLabel: t('results.mode.party'), rematch, chat, onClose: showLobby },
  });
}

/**
 * Without an `.arActions` in the dialog no chat box is built at all, yet the returned function can
 * still be called. Sending reports success and goes nowhere.
 */
function attachSilentChat(dialog: HTMLElement): () => void {
  const life = new Lifetime('chat.results');
  dialog.querySelector('.arActions')?.prepend(chatBox(life, { onSend: () => true }).el);
  return () => life.end();
}

/**
 * No guest ever connects to this host, so the questions put to its guests get fixed answers:
 * everyone has picked, and everyone has the same abilities.
 */
function connectedHost(): DuelHost {
  const net = new DuelHost({ params: {}, maxGuests: 2 });
  return setFields(net, {
    guestHasPick: () => true,
    guestCaps: () => ({ partyHeist: 1, partySanta: 2 }),
  });
}
