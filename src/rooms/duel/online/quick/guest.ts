// Quick match in somebody else's room: a seat, a connection, and the host's countdown. A host who keeps one of them
// waiting is left for others.
import { backendIfOnline, serverNow } from '../../../../base/backend';
import type { Room, RoomService } from '../../../../base/net/room-service';
import type { SignalChannel } from '../../../../base/net/signal-channel';
import type { DuelGuest, DuelNetStatus } from '../../../../base/net/transport';
import type { Lifetime } from '../../../../base/platform/lifetime';
import { report } from '../../../../game/core/report';
import { t } from '../../../../game/core/texts';
import { type Seat, seatedAt } from '../../../../game/wire/backend/seats';
import type { MatchTerms } from '../../types';
import { claimSeat, leaveForMatch, sitDown } from '../open-room';
import { introOptions, showMatchFoundReveal } from '../reveal';
import { attachView, runNetLoop } from '../run';
import { noteRoomPlayers, seatUidsFromRoom } from '../seating';
import { claimExtra } from './group';
import type { Search } from './search';

/** A host may be silent for so long at a time: until it answers, until it is connected, until it counts down. */
const SILENCE = { mostMs: 3000, lookEveryMs: 250 };
/** `held` is the longest that a host may put its start off, with late guests and their followers. */
const WAIT_MS = { afterCountdown: 4000, held: 24_000 };
const HOPELESS: readonly DuelNetStatus[] = ['peer-left', 'failed', 'version-mismatch', 'start-failed'];

/** False when no seat was free, or its host never came: the search goes on. Otherwise it is over by then. */
export async function playInRoom(search: Search, service: RoomService, room: Room): Promise<boolean> {
  const seat = await claimSeat(search.life, service, room, search.fighter, claimExtra(search.group));
  if (seat) return awaitStart(search, service, room, seat);
  search.avoid(room.id);
  return search.life.ended;
}

function awaitStart(search: Search, service: RoomService, room: Room, seat: Seat): Promise<boolean> {
  const life = search.life.child();
  // The start ends this seat's life first, and the search's a moment later.
  const isOver = new Promise<boolean>((resolve) =>
    life.add(() => queueMicrotask(() => resolve(search.life.ended))),
  );
  const noteSign = watchSilence(life, () => leave(room.hostUid));
  const ownUid = backendIfOnline()?.uid;
  let firstCountdownAt: number | undefined;

  function leave(avoided: string): void {
    if (life.ended) return;
    search.avoid(avoided);
    search.searchOn();
    life.end();
  }

  function onStatus(status: DuelNetStatus): void {
    if (life.ended) return;
    if (HOPELESS.includes(status)) leave(room.hostUid);
    if (status !== 'channels-open') return;
    noteSign('connected');
    search.show({ status: t('mm.status.connected') });
    // Friends follow only to a host who is there.
    void search.leadPartyTo(room.id);
  }

  function onCountdown(at: number): void {
    if (life.ended) return;
    noteSign('countdown');
    firstCountdownAt ??= Date.now();
    const ms = Math.min(at - serverNow(), firstCountdownAt + WAIT_MS.held - Date.now());
    search.show({ status: t('mm.status.starting') });
    search.countDown(ms, () => leave(room.hostUid), WAIT_MS.afterCountdown);
  }

  /** Once it counts down, a host removes its room to start. */
  function onRoom(latest: Room | null): void {
    if (firstCountdownAt) return;
    if (!latest) leave(room.id);
    else if (seatedAt(latest, seat) !== ownUid) leave(room.hostUid);
  }

  search.isSomebodyComing = true;
  search.show({ status: t('mm.status.connecting') });
  life.add(service.watchRoom(room.id, onRoom));
  const makeSignal: RoomService['makeSignal'] = (...address) =>
    overhear(service.makeSignal(...address), () => noteSign('answer'));
  const wish = { roomId: room.id, hostUid: room.hostUid, seat, fighter: search.fighter };
  sitDown(
    life,
    { ...service, makeSignal },
    {
      ...wish,
      isGrouped: search.isGroup,
      onStatus,
      onCountdown,
      onRoster: (roster) => life.ended || search.show({ roster }),
      onStart(net, latest) {
        search.life.end();
        playAsGuest(net, latest ?? room, search.terms);
      },
    },
  ).catch((error) => report('lobby.quickMatch', error));
  return isOver;
}

/** Each sign counts once, so that nobody is held by saying the same again and again. */
function watchSilence(
  life: Lifetime,
  onMute: () => void,
): (sign: 'answer' | 'connected' | 'countdown') => void {
  const signs = new Set<string>();
  let silentSince = Date.now();
  const stop = life.every(SILENCE.lookEveryMs, () => Date.now() - silentSince >= SILENCE.mostMs && onMute());
  return (sign) => {
    if (!signs.has(sign)) silentSince = Date.now();
    signs.add(sign);
    if (sign === 'countdown') stop();
  };
}

function overhear(signal: SignalChannel, onWord: () => void): SignalChannel {
  const on: SignalChannel['on'] = (kind, handler) =>
    signal.on(kind, (payload) => {
      onWord();
      handler(payload);
    });
  return { ...signal, on };
}

function playAsGuest(net: DuelGuest, room: Room, terms: MatchTerms): void {
  const play = () => runNetLoop(net, { terms, matchRoomId: room.id, seatUids: seatUidsFromRoom(room) });
  leaveForMatch();
  noteRoomPlayers(room, 'quick');
  attachView(net, { fighter: terms.fighter });
  showMatchFoundReveal(net.players, play, net.mySlot, introOptions(net));
}
