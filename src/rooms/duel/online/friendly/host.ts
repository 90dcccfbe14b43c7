// Hosting a friendly room: it waits for as long as its host likes, and bots take the seats that are left.

import { roomBackend } from '../../../../base/net/rooms';
import type { PickedFighter, Roster } from '../../../../base/net/transport';
import type { Lifetime } from '../../../../base/platform/lifetime';
import { chosenFighter } from '../../../../base/save/duel-roster';
import { go, render } from '../../../../base/ui/navigation';
import { funFlags } from '../../../../game/core/flags';
import { setFields } from '../../../../game/core/records';
import { attempt } from '../../../../game/core/report';
import { t, tn } from '../../../../game/core/texts';
import { MAX_GUESTS } from '../../../../game/wire/backend/seats';
import { makeFillBots } from '../../match/fill-bots';
import { party } from '../../match/party-hooks';
import { seatPlayers } from '../../match/seats';
import type { OwnFighter } from '../../types';
import { fighterName, toast } from '../../util';
import { admitLatecomers } from '../admission';
import { refuseIfNo3d } from '../availability';
import { roomChat } from '../chat';
import { connectErrMsg } from '../connect-failures';
import { type HostedRoom, hostRoom, joinedUids, leaveForMatch, playBots, showActivity } from '../open-room';
import { autoName, roomTitle } from '../room-names';
import { runNetLoop } from '../run';
import { noteRoomPlayers } from '../seating';
import { beginActivity, makeRematchScope, onlineTerms } from '../state';
import { pickFighter, shareInvite } from './deeds';
import type { WaitingView } from './waiting-screen';

/** The room gathers those who voted for a rematch, and starts by itself. */
interface Rematch {
  /**
   * Their number decides when the room is complete; who they are is not checked here.
   */
  voters: readonly string[];
  /**
   * Called once the room exists, with its id, so that the others can be told where to go.
   */
  onRoom(roomId: string): void;
}

/**
 * The first is the longest wait for voters after the room has opened; the second is the short
 * pause after the last of them has come.
 */
const REMATCH_MS = { arrive: 15_000, afterLast: 600 };

export function hostFriendlyRoom(
  fighter: OwnFighter = chosenFighter(),
  { rematch }: { rematch?: Rematch } = {},
): void {
  // Comes before anything is begun, so a refusal leaves the player where they were.
  if (refuseIfNo3d('quick')) return;
  const life = beginActivity();
  const name = autoName(fighter);
  const view: WaitingView = {
    fighter,
    name: roomTitle({ name, sp: fighter.sp }),
    code: '',
    status: t('mm.status.connecting'),
    roster: { host: null, guests: [] },
    chat: null,
    action: null,
  };
  party.forgetReturn?.();
  showActivity(life, () => go('waiting', view));
  // Not awaited: the waiting screen is up already and shows the connection being made. A failure
  // changes that same screen, and its button offers a match against bots.
  openRoom(life, view, { name, rematch }).catch((error) => {
    // The fighter is read when the button is pressed.
    const press = () => startAlone(life, view.fighter);
    show(view, {
      status: connectErrMsg(error),
      action: { label: t('rooms.join.playbots'), isStart: false, press },
    });
  });
}

async function openRoom(
  life: Lifetime,
  view: WaitingView,
  { name, rematch }: { name: string; rematch?: Rematch },
): Promise<void> {
  // Empty until the room exists, as the chat needs its id. The room may report changes before
  // that, which is why onRoom asks whether there is a chat.
  let chat: ReturnType<typeof roomChat> = null;
  const hosted = await hostRoom(life, await roomBackend(), {
    name,
    fighter: view.fighter,
    isQuickMatch: false,
    onGuestJoin,
    onRoster: (roster) => show(view, { roster, status: statusOf(roster, rematch) }),
    onRoom: (room) => chat?.follow(room),
  });
  if (!hosted) return;

  // The button and both rematch timers lead here, so it checks the activity again and looks at the
  // roster as it is now. With no guests the match needs no connection and is played against bots.
  function start(): void {
    if (!hosted || life.ended) return;
    if (view.roster.guests.length > 0) startMatch(hosted, view.fighter);
    else startAlone(life, view.fighter);
  }

  function onGuestJoin(guest: PickedFighter): void {
    if (life.ended) return;
    toast(t('rooms.wait.guestjoined', { name: fighterName(guest) }));
    // The guest who is just arriving is added by hand, because view.roster changes through
    // onRoster alone. With 3 voters, an arrival that finds 2 guests in the roster sets off the
    // start.
    if (rematch && view.roster.guests.length + 1 >= rematch.voters.length)
      life.after(REMATCH_MS.afterLast, start);
  }

  function takeFighter(fighter: OwnFighter): void {
    view.fighter = fighter;
    // The view and the connection must agree on the fighter: the screen and startMatch use the
    // first, the guests are told by the second.
    hosted?.net.setLocalCreature(fighter);
  }

  chat = roomChat(life, hosted.id);
  setFields(view, {
    code: hosted.code,
    chat: chat?.el ?? null,
    action: { label: t('rooms.wait.start'), isStart: true, press: start },
    share: () => void shareInvite(hosted.code),
    // Adding its close to the lifetime takes the picker away if the match starts or the host
    // leaves while it is open.
    changeFighter: () => life.add(pickFighter(view.fighter, takeFighter).close),
  } satisfies Partial<WaitingView>);
  // Tells the connection of the first fighter, by the same path that a later change takes.
  takeFighter(view.fighter);
  if (!rematch) return;
  attempt('lobby.onRoom', () => rematch.onRoom(hosted.id));
  // After 15 seconds it starts with whoever has come. If nobody has, the room simply stays open:
  // this timer does not run again, and the host can still press start.
  life.after(REMATCH_MS.arrive, () => view.roster.guests.length > 0 && start());
}

function show(view: WaitingView, changes: Partial<WaitingView>): void {
  setFields(view, changes);
  render();
}

/**
 * Any guest at all outweighs the rematch wording, which is for an empty room.
 */
function statusOf({ guests }: Roster, rematch?: Rematch): string {
  if (guests.length > 0) return tn('rooms.wait.joined', guests.length);
  return t(rematch ? 'rooms.wait.rematch' : 'rooms.wait.empty');
}

function startAlone(life: Lifetime, fighter: OwnFighter): void {
  // Ends the waiting first, so that its timers and an open picker do not reach into the match that
  // follows.
  life.end();
  playBots(onlineTerms('friendly', fighter), seatPlayers(fighter, makeFillBots(MAX_GUESTS)));
}

function startMatch(hosted: HostedRoom, fighter: OwnFighter): void {
  const { id: roomId, net, latest: room } = hosted;
  // The places are seats, so the nulls must stay in this list: admitLatecomers finds a returning
  // player's seat by position. The members beside it are just the people, for the rematch, and
  // there the nulls go.
  const seatUids = joinedUids(hosted);
  const members = seatUids.filter((uid) => uid !== null);
  // Read once and given to both the loop and the admission, so the two cannot disagree if the flag
  // changes between them.
  const watchesSpectators = funFlags.on('spectateAny');
  const players = hosted.close(fighter, (seat) => `Friend ${seat}`);
  leaveForMatch();
  noteRoomPlayers(room, 'friendly');
  net.hostStart(players);
  // The loop receives the End of the admission as specUnsub, and with it the means to stop letting
  // people in. Without a latest room there is no rematch scope either.
  runNetLoop(net, {
    terms: onlineTerms('friendly', fighter),
    matchRoomId: roomId,
    seatUids,
    watchesSpectators,
    specUnsub: admitLatecomers(net, {
      roomId,
      seatUids,
      fighter,
      rejoins: true,
      spectators: watchesSpectators,
    }),
    rematch: room && makeRematchScope('friendly', roomId, room, members),
  });
}
