// What quick match and friendly rooms share: a listed room of ten seats, held for as long as an activity lasts.
import { errorCodeOf } from '../../../base/backend';
import { type Room, type RoomService, type SeatExtra, speciesEmoji } from '../../../base/net/room-service';
import { type DuelGuest, DuelHost, type GuestOptions, type HostOptions } from '../../../base/net/transport';
import type { Lifetime } from '../../../base/platform/lifetime';
import { isAway } from '../../../base/platform/visibility';
import { visibleInterval } from '../../../base/platform/visible-interval';
import { go, menusAreShown, onNavigate } from '../../../base/ui/navigation';
import { MAX_GUESTS, SEATS, type Seat, seatedAt } from '../../../game/wire/backend/seats';
import { maps } from '../match/arena-choice';
import { exitMatch, teardownMatchView } from '../match/exit';
import { makeFillBots } from '../match/fill-bots';
import { startLocal } from '../match/runner';
import { freshSeed } from '../match/seats';
import { closeResults } from '../results';
import { showMatchScreen } from '../screens';
import type { MatchTerms, OwnFighter } from '../types';
import { shortCode } from './room-names';
import { noteSeat } from './run/guest-notes';
import { connectGuest, hostBasics, type Seating, seatGuests, seatUidsFromRoom } from './seating';
import { onlineTerms } from './state';

export interface HostedRoom {
  id: string;
  code: string;
  net: DuelHost;
  seating: Seating;
  latest: Room | null;
  /** Ends the activity, and with it the room, but keeps the connections. Gives the ten fighters. */
  close(fighter: OwnFighter, guestName: (seat: Seat) => string): OwnFighter[];
}

interface RoomWish extends Pick<HostOptions, 'onGuestJoin' | 'onRoster'> {
  name: string;
  fighter: OwnFighter;
  isQuickMatch: boolean;
  onRoom(room: Room): void;
}

interface SeatWish extends Pick<GuestOptions, 'onRoster' | 'onCountdown' | 'onStatus'> {
  roomId: string;
  hostUid: string;
  seat: Seat;
  fighter: OwnFighter;
  isGrouped?: boolean;
  onRoom?(room: Room): void;
  /** The activity has ended by then, and left the connection open. */
  onStart(net: DuelGuest, room: Room | null): void;
}

const HEARTBEAT_MS = 20_000;
/** Longer than a guest itself tries to connect. */
const ROLL_CALL = { everyMs: 5000, mostMissed: 4 };
const HOST_NAME = 'Host';
const CODE_DRAWS = 3;

/** Leaving that screen, in whatever way, ends the activity. */
export function showActivity(life: Lifetime, goThere: () => void, onLeave?: () => void): void {
  goThere();
  if (!menusAreShown()) {
    closeResults();
    exitMatch();
  }
  life.add(
    onNavigate(() => {
      life.end();
      onLeave?.();
    }),
  );
}

/** Null when the activity has ended meanwhile. Fails when the room cannot be made. */
export async function hostRoom(
  life: Lifetime,
  service: RoomService,
  wish: RoomWish,
): Promise<HostedRoom | null> {
  const { fighter, isQuickMatch, onGuestJoin, onRoster } = wish;
  const basics = await hostBasics(fighter);
  if (life.ended) return null;
  const { id, code } = await createRoom(service, wish);
  life.add(() => service.removeRoom(id));
  if (life.ended) return null;

  const params = { seed: id, ...maps.mapParams('ffa'), shards: isQuickMatch };
  const net = new DuelHost({ ...basics, maxGuests: MAX_GUESTS, params, onGuestJoin, onRoster });
  const seating = seatGuests(net, service, id);
  const hosted: HostedRoom = { id, code, net, seating, latest: null, close };
  let isKept = false;

  function close(own: OwnFighter, guestName: (seat: Seat) => string): OwnFighter[] {
    isKept = true;
    life.end();
    const bots = makeFillBots(SEATS.filter((seat) => !net.guestHasPick(seat)).length);
    const seated = SEATS.flatMap((seat): OwnFighter[] => {
      const pick = net.guestPick(seat);
      if (pick) return [{ ...pick, name: guestName(seat) }];
      net.dropGuest(seat);
      return bots.splice(0, 1);
    });
    return [{ ...own, name: HOST_NAME }, ...seated];
  }

  net.start();
  life.add(() => isKept || net.close());
  const beat = () => void stayListed(life, service, hosted);
  life.add(visibleInterval(beat, HEARTBEAT_MS).stop);
  // The code is passed on in another tab, and friends must find the room meanwhile.
  if (!isQuickMatch) life.every(HEARTBEAT_MS, () => isAway() && beat());
  life.add(
    service.watchRoom(id, (room) => {
      if (!room) return;
      hosted.latest = room;
      wish.onRoom(room);
      seating.follow(room);
    }),
  );
  freeDesertedSeats(life, service, hosted);
  return hosted;
}

/** An open room has its code to itself, and the one that was drawn may be taken. */
async function createRoom(
  service: RoomService,
  wish: Pick<RoomWish, 'name' | 'fighter' | 'isQuickMatch'>,
  drawsLeft = CODE_DRAWS,
): Promise<Pick<HostedRoom, 'id' | 'code'>> {
  const { name, fighter, isQuickMatch } = wish;
  const code = shortCode();
  try {
    const extra = isQuickMatch ? { quickMatch: true, grp: 1 as const } : {};
    return { id: await service.createRoom(name, code, fighter, extra), code };
  } catch (error) {
    if (errorCodeOf(error) !== 'permission-denied' || drawsLeft === 1) throw error;
    return createRoom(service, wish, drawsLeft - 1);
  }
}

/** A phone that has slept too long finds its room gone, while its player still waits in it. */
async function stayListed(
  life: Lifetime,
  service: RoomService,
  { id, net, latest }: HostedRoom,
): Promise<void> {
  if (await service.heartbeat(id)) return;
  const hasGuests = SEATS.some((seat) => net.guestHasPick(seat));
  if (latest && !hasGuests && !life.ended) await service.listAgain(latest);
}

/** A tab that was killed could not give its seat back. */
function freeDesertedSeats(life: Lifetime, service: RoomService, hosted: HostedRoom): void {
  const missing = new Map<string, number>();
  life.every(ROLL_CALL.everyMs, () => {
    for (const seat of SEATS) {
      const uid = hosted.latest && seatedAt(hosted.latest, seat);
      if (!uid) continue;
      const missed = hosted.net.guestHasPick(seat) ? 0 : (missing.get(uid) ?? 0) + 1;
      missing.set(uid, missed % ROLL_CALL.mostMissed);
      if (missed === ROLL_CALL.mostMissed) service.releaseGuestSlot(hosted.id, seat, { isGrouped: true });
    }
  });
}

/** By seat; null where no guest has really come. */
export function joinedUids({ net, seating }: HostedRoom): (string | null)[] {
  return seating.uids().map((uid, seat) => (seat === 0 || net.guestHasPick(seat) ? uid : null));
}

/** The first seat that is still free when the claim arrives. `sitDown` must follow. */
export async function claimSeat(
  life: Lifetime,
  service: RoomService,
  room: Room,
  { sp, lvl, stage = 0, dispStage = stage, prism }: OwnFighter,
  extra: SeatExtra = {},
): Promise<Seat | null> {
  const creature = { sp, lvl, stage, dispStage, em: speciesEmoji(sp), prism: prism ? 1 : 0 };
  for (const seat of SEATS.filter((free) => !seatedAt(room, free))) {
    if (life.ended) return null;
    if (!(await service.claimGuestSlot(room.id, seat, '', creature, extra))) continue;
    if (!life.ended) return seat;
    service.releaseGuestSlot(room.id, seat, { isGrouped: Object.keys(extra).length > 0 });
  }
  return null;
}

export async function sitDown(life: Lifetime, service: RoomService, wish: SeatWish): Promise<void> {
  const { roomId, hostUid, seat, fighter, isGrouped, onRoom, onStart, ...listeners } = wish;
  let latest: Room | null = null;
  let hasStarted = false;
  life.add(() => hasStarted || service.releaseGuestSlot(roomId, seat, { isGrouped }));
  life.add(
    service.watchRoom(roomId, (room) => {
      latest = room ?? latest;
      if (room) onRoom?.(room);
    }),
  );
  const net = await connectGuest({
    ...listeners,
    fighter,
    signal: service.makeSignal(roomId, 'guest', `s${seat}`, { expect: hostUid }),
    onStart({ restart }) {
      if (restart) return;
      hasStarted = true;
      life.end();
      onStart(net, latest);
      const terms = onlineTerms(latest?.quickMatch ? 'quick' : 'friendly', fighter);
      noteSeat(net, { terms, matchRoomId: roomId, seatUids: seatUidsFromRoom(latest) });
    },
  });
  life.add(() => hasStarted || net.close());
}

/** From whatever screen waited for the match; afterwards the menus open on the lobby. */
export function leaveForMatch(): void {
  closeResults();
  teardownMatchView();
  showMatchScreen();
  go('home');
}

/** In place of the people who did not come. Without `players`, against the usual few. */
export function playBots(terms: MatchTerms, players?: OwnFighter[]): void {
  leaveForMatch();
  startLocal(terms.fighter, players, {
    insteadOf: terms,
    botsOnly: true,
    ...(players && { seed: freshSeed() }),
  });
}
