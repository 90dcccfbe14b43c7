// Quick match in somebody else's room: a seat, a connection, and the host's countdown.
import { serverNow } from '../../../../base/backend';
import type { Room, RoomService } from '../../../../base/net/room-service';
import type { DuelGuest, DuelNetStatus } from '../../../../base/net/transport';
import { report } from '../../../../game/core/report';
import { t } from '../../../../game/core/texts';
import type { MatchTerms } from '../../types';
import { claimSeat, leaveForMatch, sitDown } from '../open-room';
import { introOptions, showMatchFoundReveal } from '../reveal';
import { attachView, runNetLoop } from '../run';
import { noteRoomPlayers, seatUidsFromRoom } from '../seating';
import { claimExtra } from './group';
import type { Search } from './search';

/** `held` is the longest that a host may put its start off, with late guests and their followers. */
const WAIT_MS = { connect: 12_000, afterCountdown: 4000, held: 24_000 };
const HOPELESS: readonly DuelNetStatus[] = ['peer-left', 'failed', 'version-mismatch', 'start-failed'];

/** True when a seat was free. The search then goes on as that seat's guest. */
export async function claimQuickSeat(search: Search, service: RoomService, room: Room): Promise<boolean> {
  const { fighter } = search;
  const extra = claimExtra(search.group);
  const seat = await claimSeat(search.life, service, room, fighter, extra);
  if (!seat) return false;
  const life = search.life.child();
  const stopConnectTimer = life.after(WAIT_MS.connect, () => search.dropToBots());
  let firstCountdownAt: number | undefined;

  function onStatus(status: DuelNetStatus): void {
    if (status === 'channels-open') {
      stopConnectTimer();
      search.show({ status: t('mm.status.connected') });
    } else if (HOPELESS.includes(status) && !life.ended) {
      life.end();
      search.isSomebodyComing = false;
      search.show({ status: t('mm.status.finding'), roster: { host: null, guests: [] } });
    }
  }

  function onCountdown(at: number): void {
    if (life.ended) return;
    firstCountdownAt ??= Date.now();
    const ms = Math.min(at - serverNow(), firstCountdownAt + WAIT_MS.held - Date.now());
    search.show({ status: t('mm.status.starting') });
    search.countDown(ms, () => search.dropToBots(), WAIT_MS.afterCountdown);
  }

  search.isSomebodyComing = true;
  search.show({ status: t('mm.status.connecting') });
  void search.leadPartyTo(room.id);
  sitDown(life, service, {
    roomId: room.id,
    hostUid: room.hostUid,
    seat,
    fighter,
    isGrouped: search.isGroup,
    onStatus,
    onCountdown,
    onRoster: (roster) => life.ended || search.show({ roster }),
    onStart(net, latest) {
      search.life.end();
      playAsGuest(net, latest ?? room, search.terms);
    },
  }).catch((error) => report('lobby.quickMatch', error));
  return true;
}

function playAsGuest(net: DuelGuest, room: Room, terms: MatchTerms): void {
  const play = () => runNetLoop(net, { terms, matchRoomId: room.id, seatUids: seatUidsFromRoom(room) });
  leaveForMatch();
  noteRoomPlayers(room, 'quick');
  attachView(net, { fighter: terms.fighter });
  showMatchFoundReveal(net.players, play, net.mySlot, introOptions(net));
}
