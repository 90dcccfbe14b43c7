// A guest in a friendly room. When the host cannot be reached, or never starts, the guest battles bots.

import type { Room, RoomService } from '../../../../base/net/room-service';
import type { DuelGuest, DuelNetStatus } from '../../../../base/net/transport';
import type { Lifetime } from '../../../../base/platform/lifetime';
import { chosenFighter } from '../../../../base/save/duel-roster';
import { go, render } from '../../../../base/ui/navigation';
import { funFlags } from '../../../../game/core/flags';
import { setFields } from '../../../../game/core/records';
import { t } from '../../../../game/core/texts';
import type { Seat } from '../../../../game/wire/backend/seats';
import { party } from '../../match/party-hooks';
import type { MatchTerms } from '../../types';
import { toast } from '../../util';
import { roomChat } from '../chat';
import { claimSeat, leaveForMatch, playBots, showActivity, sitDown } from '../open-room';
import { roomTitle } from '../room-names';
import { runNetLoop } from '../run';
import { noteRoomPlayers, seatUidsFromRoom } from '../seating';
import { beginActivity, makeRematchScope, onlineTerms } from '../state';
import { HostSilence } from './host-silence';
import type { WaitingView } from './waiting-screen';

/**
 * `connect` bounds the time until the channels first open; the timer it sets is called off by
 * `stopWaiting`. `message` is passed to the toast that tells why bots came instead.
 */
const WAIT_MS = { connect: 12_000, message: 3500 };

/** False when no seat was free. `searching` is the activity that found the room; sitting down ends it. */
export async function joinFriendlyRoom(
  searching: Lifetime,
  service: RoomService,
  room: Room,
): Promise<boolean> {
  // Fixed before the seat is claimed, so the fighter shown in the seat is also the one that
  // fights, be it online or against bots.
  const terms = onlineTerms('friendly', chosenFighter());
  const seat = await claimSeat(searching, service, room, terms.fighter);
  if (seat) await waitForHost(service, room, seat, terms);
  return seat !== null;
}

function waitForHost(service: RoomService, room: Room, seat: Seat, terms: MatchTerms): Promise<void> {
  const { fighter } = terms;
  // Begun only once a seat is held. When `claimSeat` gives null, `searching` is not replaced here
  // and the caller just hears false.
  const life = beginActivity();
  const chat = roomChat(life, room.id, seat);
  // The screen is handed this very object. `show` changes it in place and renders again, so it
  // must not be swapped for a copy.
  const view: WaitingView = {
    fighter,
    name: roomTitle(room),
    code: room.code,
    status: t('mm.status.connecting'),
    roster: { host: null, guests: [] },
    chat: chat?.el ?? null,
    action: null,
  };
  const stopWaiting = life.after(WAIT_MS.connect, () => fallBack(t('rooms.join.nobody')));
  const silence = new HostSilence(life, () => fallBack(t('rooms.join.hoststalled')));
  let hasConnected = false;

  function show(changes: Partial<WaitingView>): void {
    setFields(view, changes);
    render();
  }

  function fallBack(why: string): void {
    // The timer, the silence watch, a status and the button can all lead here. The first one ends
    // `life`, and whatever comes later stops at this line instead of starting a second bot match.
    if (life.ended) return;
    life.end();
    playBots(terms);
    toast(why, WAIT_MS.message);
  }

  function onStatus(status: DuelNetStatus): void {
    if (status === 'peer-left' || status === 'start-failed') fallBack(t('rooms.join.hoststalled'));
    // A failure counts as "nobody there" only before the first connection. After that it goes to
    // `silence` below, which decides whether the host is gone.
    if (status === 'failed' && !hasConnected) fallBack(t('rooms.join.nobody'));
    if (status === 'version-mismatch') fallBack(t('party.net.version'));
    // `hasConnected` is still false when the first 'channels-open' arrives, hence the second test:
    // without it `silence` would not hear of the connection itself.
    if (hasConnected || status === 'channels-open') silence.noteStatus(status);
    if (status !== 'channels-open') return;
    hasConnected = true;
    const press = () => fallBack(t('rooms.join.botsnow'));
    stopWaiting();
    show({
      status: t('rooms.join.connected'),
      action: { label: t('rooms.join.playbots'), isStart: false, press },
    });
  }

  party.forgetReturn?.();
  showActivity(life, () => go('waiting', view));
  return sitDown(life, service, {
    roomId: room.id,
    hostUid: room.hostUid,
    seat,
    fighter,
    onStatus,
    onRoom(latest) {
      chat?.follow(latest);
      silence.noteRoom(latest);
    },
    onRoster: (roster) => show({ roster }),
    onStart: (net, latest) => playAsGuest(net, latest ?? room, terms),
  });
}

function playAsGuest(net: DuelGuest, room: Room, terms: MatchTerms): void {
  // The index is the seat. With uids [h, a, b] and a bot playing seat 2 this gives [h, a, null],
  // and `members`, who may have a rematch, becomes [h, a].
  const seatUids = seatUidsFromRoom(room).map((uid, seat) => (net.players[seat]?.isBot ? null : uid));
  const members = seatUids.filter((uid) => uid !== null);
  leaveForMatch();
  noteRoomPlayers(room, 'friendly');
  runNetLoop(net, {
    terms,
    matchRoomId: room.id,
    seatUids,
    noSpectate: !funFlags.on('spectateAny'),
    rematch: makeRematchScope('friendly', room.id, room, members),
  });
}
