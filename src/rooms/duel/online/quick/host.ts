// Quick match in a room of one's own: waits for a first guest, starts three seconds after it, and gives way to
// another host who was looking at the same moment.
import { backendIfOnline, serverNow } from '../../../../base/backend';
import type { Room, RoomService } from '../../../../base/net/room-service';
import type { Lifetime } from '../../../../base/platform/lifetime';
import { funFlags } from '../../../../game/core/flags';
import { t } from '../../../../game/core/texts';
import { SEATS, seatedAt, seatField } from '../../../../game/wire/backend/seats';
import { admitLatecomers } from '../admission';
import { type HostedRoom, hostRoom, joinedUids, leaveForMatch } from '../open-room';
import { introOptions, showMatchFoundReveal } from '../reveal';
import { autoName } from '../room-names';
import { attachView, runNetLoop } from '../run';
import { noteRoomPlayers } from '../seating';
import { freeSeats, type GroupHold, pendingFollowers } from './group';
import type { Search } from './search';

const START_MS = {
  afterFirstJoin: 3000,
  latest: 6000,
  lateJoinWithin: 900,
  lateJoinAdds: 1200,
  leastHold: 1000,
};

/** Settles with the room to go to instead, when this host gives way; with null when it hosts no more for another reason. */
export async function hostQuickMatch(search: Search, service: RoomService): Promise<Room | null> {
  const { fighter, group } = search;
  const life = search.life.child();
  const seen: GroupHold['seen'] = new Map();
  const own = group?.role === 'leader' ? { followers: group.followers, since: Date.now() } : null;
  // hostRoom wants its handlers before the timer exists, since the timer needs the hosted room.
  // The wrapper below reads this variable at each call, so the real handler takes over as soon as
  // it is set.
  let onGuestJoin = () => {};
  const hosted = await hostRoom(life, service, {
    name: autoName(fighter),
    fighter,
    isQuickMatch: true,
    onGuestJoin: () => onGuestJoin(),
    onRoster: (roster) => search.show({ roster }),
    onRoom(room) {
      for (const seat of SEATS) {
        const uid = seatedAt(room, seat);
        // Room updates repeat, so the first sighting keeps its time. Renewing it would prolong the
        // wait for that leader's followers with each update.
        if (uid && room[seatField(seat, 'Grp')] && !seen.has(uid)) seen.set(uid, Date.now());
      }
      search.isSomebodyComing = freeSeats(room) < SEATS.length;
    },
  });
  if (!hosted) return null;

  const start = startTimer(search, hosted);
  onGuestJoin = () => life.ended || start.noteJoin();
  search.followersDueAt = () => {
    // A follower who has merely taken a seat in the room still counts as missing until joinedUids
    // has it.
    const connected = new Set(joinedUids(hosted).filter((uid) => uid !== null));
    const { pending, until } = pendingFollowers(hosted.latest, { own, seen, connected }, Date.now());
    return pending > 0 && !life.ended ? until : 0;
  };
  void search.leadPartyTo(hosted.id);
  // Must come before the browsing below, whose sift spares the neighbours of this address. If the
  // read fails, no address is spared.
  search.choice.trustNeighboursOf(await service.getRoom(hosted.id).catch(() => null));
  // An empty list means that nobody is given way to: neither by a leader with its own party, nor
  // once a first guest has joined.
  return awaitEarlierHost(life, service, (rooms) =>
    own || start.isRunning() ? [] : search.choice.sift(rooms),
  );
}

/** Of two hosts who see each other, the one whose account sorts later gives way. */
function awaitEarlierHost(
  life: Lifetime,
  service: RoomService,
  sift: (rooms: Room[]) => Room[],
): Promise<Room | null> {
  // No uid sorts before an empty one, so without an account this host does not give way.
  const ownUid = backendIfOnline()?.uid ?? '';
  return new Promise((resolve) => {
    const onRooms = (rooms: Room[]) => {
      const earlier = sift(rooms).find(({ hostUid }) => hostUid < ownUid);
      if (!earlier) return;
      // Resolve before ending the life: its end resolves with null, and the first of the two
      // counts.
      resolve(earlier);
      life.end();
    };
    life.add(service.browse(onRooms, { quickMatch: true }));
    life.add(() => resolve(null));
  });
}

function startTimer(search: Search, hosted: HostedRoom) {
  let firstJoinAt: number | undefined;
  let startAt = 0;

  function announce(at: number): void {
    startAt = at;
    // `at` is on this page's clock; guests count in server time, so the time left is added to
    // serverNow().
    hosted.net.startCountdown(serverNow() + at - Date.now());
    search.countDown(at - Date.now(), startUnlessHeld);
  }

  function startUnlessHeld(): void {
    const dueAt = search.followersDueAt();
    // Asked anew whenever a countdown runs out. If followers are due in 300 ms, the new countdown
    // still lasts 1000; once nobody is awaited, the match starts.
    if (dueAt > Date.now()) announce(Math.max(Date.now() + START_MS.leastHold, dueAt));
    else startMatch(search, hosted);
  }

  // With the first guest at 0, the start is set for 3000. A guest at 2500 leaves 500, under 900,
  // so it moves to 4200. One at 4000 moves it to 5400, and one at 5000 to 6000, the latest, rather
  // than 6600.
  function noteJoin(): void {
    const now = Date.now();
    firstJoinAt ??= now;
    const wanted = startAt || now + START_MS.afterFirstJoin;
    const putOff = Math.min(wanted + START_MS.lateJoinAdds, firstJoinAt + START_MS.latest);
    search.show({ status: t('mm.status.starting') });
    // A start held for followers may lie beyond that latest time; the maximum keeps a late join
    // from pulling it forward.
    announce(wanted - now < START_MS.lateJoinWithin ? Math.max(wanted, putOff) : wanted);
  }

  return { noteJoin, isRunning: () => firstJoinAt !== undefined };
}

function startMatch(search: Search, hosted: HostedRoom): void {
  const { terms, fighter } = search;
  const { id: roomId, net } = hosted;
  const seatUids = joinedUids(hosted);
  const players = hosted.close(fighter, (seat) => `Player ${seat}`);
  const watchesSpectators = funFlags.on('spectateAny');
  // Ends the host's child life as well, so awaitEarlierHost settles with null and findRoom
  // returns.
  search.life.end();
  leaveForMatch();
  noteRoomPlayers(hosted.latest, 'quick');
  net.hostStart(players);
  const doors = { roomId, seatUids, fighter, rejoins: true, spectators: watchesSpectators };
  const specUnsub = admitLatecomers(net, doors);
  const play = () => runNetLoop(net, { terms, matchRoomId: roomId, seatUids, watchesSpectators, specUnsub });
  // Until the reveal calls `play`, this onLeave is what holds the unsubscriber for latecomers; the
  // match loop gets it after that.
  attachView(net, { fighter, onLeave: specUnsub });
  showMatchFoundReveal(net.players, play, 0, introOptions(net));
}
