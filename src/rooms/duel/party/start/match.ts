// From the lobby into the match, for the leader and for a guest. The connections go along; the room may be kept.

import { serverNow } from '../../../../base/backend';
import type { DuelGuest, DuelHost, DuelNet } from '../../../../base/net/transport';
import { chosenFighter } from '../../../../base/save/duel-roster';
import { closeLayers } from '../../../../base/ui/overlays';
import { setFields } from '../../../../game/core/records';
import { report } from '../../../../game/core/report';
import { t } from '../../../../game/core/texts';
import { guestsOf, membersOf, type PartyRoom } from '../../../../game/meta/party/members';
import { modeOf } from '../../../../game/meta/party/modes';
import { matchWrite } from '../../../../game/meta/party/persist';
import { mayCountDown } from '../../../../game/meta/party/start';
import { hasCap } from '../../../../game/wire/peer/capabilities';
import { type IntroCard, showTeamIntroCards } from '../../intro';
import { backdropOf } from '../../match/arena-choice';
import { guardStart } from '../../match/failures';
import { spinSantaWheel } from '../../match/santa';
import { showdownCards } from '../../match/seats';
import { admitLatecomers } from '../../online/admission';
import { noteOnline } from '../../online/availability';
import type { SeatUids } from '../../online/hooks';
import { leaveForMatch } from '../../online/open-room';
import { introOptions } from '../../online/reveal';
import { attachView, type NetLoopOptions, runNetLoop } from '../../online/run';
import { noteSeat } from '../../online/run/guest-notes';
import { noteRoomPlayers } from '../../online/seating';
import { cancelActivity, makeRematchScope, onlineTerms } from '../../online/state';
import { currentTurn } from '../../state';
import { toast } from '../../util';
import { enterMatch, writeQuietly } from '../lobby/membership';
import { guestsLackingCap, modesFor, modeUpdateMsg } from '../modes';
import { trainerOf } from '../stage/profiles';
import { type Lobby, partyPersistOn } from '../state';
import { callOffStart, partyStartInputs } from './leader';
import { fighterOf, lineUp, partyMatchParams } from './line-up';

/**
 * Takes the party out of its lobby into a running match. The leader checks once more, starts the
 * transport, lets latecomers in and either keeps the room or gives it up; a guest joins in at
 * play. From there both go the same way: the lobby ends, the view is attached, an intro or the
 * santa wheel runs, and then the net loop. Seats are matched to members by position, so the order
 * of the room's members and of the players must agree.
 */
const INTROS = {
  trio: 'showdown-trios',
  duos: 'showdown-duos',
  versus: 'versus-1v1',
  heist: 'creature-heist-3v3',
};

export function hostStartPartyMatch(lobby: Lobby): void {
  const { net, room, roomId } = lobby;
  if (!net) return;
  // The transport starts only if nothing speaks against it, and either step may give the sentence
  // for the toast.
  const refusal = whyNotStart(lobby) ?? startTransport(net, room);
  if (refusal) {
    // Taking back the leader's readiness keeps the older style from starting a new countdown
    // straight away.
    callOffStart(lobby, { hostReady: false });
    toast(refusal);
    return;
  }
  // A single guest without the capability means that the room is not kept for anyone.
  const allCanReturn = guestsOf(room).every(({ slot }) => hasCap(net.guestCaps(slot), 'partyPersist'));
  const isKept = partyPersistOn() && allCanReturn;
  // Read after the transport has started, since it goes by the line-up in net.players.
  const seatUids = seatUidsOf(lobby, net);
  const specUnsub = admitLatecomers(net, {
    ...{ roomId, seatUids, fighter: chosenFighter() },
    spectators: true,
    rejoins: true,
  });
  if (isKept) writeQuietly(lobby, matchWrite(serverNow(), roomId, room.partyGen), 'lobby.rematchArrive');
  else void lobby.giveUp();
  play(lobby, net, isKept, { watchesSpectators: true, specUnsub });
}

export function playAsGuest(lobby: Lobby, net: DuelGuest): void {
  play(lobby, net, partyPersistOn() && hasCap(net.hostCaps, 'partyPersist'), { partyHost: true });
}

/**
 * The first reason that applies is the one told. Guests may have left and a mode may have run out
 * during the countdown, so all is checked again.
 */
function whyNotStart(lobby: Lobby): string | null {
  const mode = modeOf(lobby.room);
  if (guestsOf(lobby.room).length === 0) return t('party.start.needfriend');
  if (guestsLackingCap(lobby, mode) > 0) return modeUpdateMsg(mode);
  if (!modesFor(lobby).includes(mode))
    return t(mode === 'santa' ? 'party.mode.santaover' : 'party.lstart.canceled');
  return mayCountDown(partyStartInputs(lobby)) ? null : t('party.start.connecting');
}

/** Null, or the sentence that says it failed. */
function startTransport(net: DuelHost, room: PartyRoom): string | null {
  try {
    const mode = modeOf(room);
    const leader = { ...chosenFighter(), name: room.hostName };
    // The leader stands first and the guests follow in the room's order; seatUidsOf relies on
    // this.
    const players = lineUp(mode, [leader, ...guestsOf(room).map(fighterOf)]);
    // The rules go into the connection's parameters before hostStart sends the party off.
    setFields(net.params, partyMatchParams(mode, players));
    net.hostStart(players);
    return null;
  } catch (error) {
    report('lobby.start', error);
    return t('party.net.notready');
  }
}

function play(lobby: Lobby, net: DuelNet, isKept: boolean, options: NetLoopOptions): void {
  const { room, roomId } = lobby;
  const mode = modeOf(room);
  const seatUids = seatUidsOf(lobby, net);
  const rematch = makeRematchScope(
    'party',
    roomId,
    room,
    seatUids.filter((uid) => uid !== null),
  );
  // Set before the lifetime ends, so that whatever runs at its end can tell that the connections
  // now belong to the match.
  lobby.hasStarted = true;
  // Also ends the countdown with its reveal, and a guest's timer for a start that fails to come.
  lobby.life.end();
  enterMatch(lobby, room, isKept);

  cancelActivity();
  closeLayers();
  leaveForMatch();
  const terms = onlineTerms('party', chosenFighter(), mode !== 'versus');
  noteOnline(mode);
  noteRoomPlayers({ ...room, id: roomId }, mode);
  guardStart(() => {
    attachView(net, { fighter: terms.fighter, onLeave: options.specUnsub });
    noteSeat(net, { terms, matchRoomId: roomId, seatUids });
    // Remembers whose turn it is, so that an intro finishing after the player has moved on starts
    // no loop.
    const isCurrent = currentTurn();
    // Guarded again, because it runs later, when the intro or wheel is done and the outer guard
    // has returned.
    const run = () =>
      isCurrent() &&
      guardStart(() => runNetLoop(net, { ...options, terms, matchRoomId: roomId, seatUids, rematch }));
    const backdrop = backdropOf(net.arenaKind ?? net.matchSetup?.mapId);
    if (mode !== 'santa')
      showTeamIntroCards(INTROS[mode], introCards(net, seatUids), run, { ...introOptions(net), backdrop });
    else spinSantaWheel(net.players, net.santaIdx, net.mySlot, run);
  });
}

/** One who sat down too late for the line-up is not in the match. */
function seatUidsOf({ room }: Lobby, { players }: DuelNet): SeatUids {
  // With three members and a bot in the third seat, the result is two uids and null. A seat
  // missing from the players is null as well.
  return membersOf(room).map(({ uid }, seat) => (players[seat] && !players[seat].isBot ? uid : null));
}

function introCards({ players, mySlot }: DuelNet, seatUids: SeatUids): IntroCard[] {
  const own = chosenFighter();
  // On the player's own seat, uid becomes that of the chosen creature, not that of the member.
  const fighters = players.map((player, seat) => (seat === mySlot ? { ...player, uid: own.uid } : player));
  return showdownCards(fighters, mySlot).map((card, seat) => {
    const uid = seatUids[seat];
    // Bots have no uid and so no trainer; the player's own card goes without one too.
    const trainer = uid && seat !== mySlot ? trainerOf(uid) : undefined;
    return {
      ...card,
      team: players[seat].team ?? 0,
      isReal: Boolean(uid),
      card: trainer?.card,
      trophies: trainer?.trophies,
    };
  });
}
