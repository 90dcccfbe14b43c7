// All that is done with rooms but for what only a party does: make, list, keep alive, take a seat, find, remove.
import { own } from '../../game/core/own';
import { report } from '../../game/core/report';
import { SPECIES } from '../../game/rules/creatures';
import type { SeatCreature } from '../../game/wire/backend/documents/field-types';
import { type Seat, seatWrite } from '../../game/wire/backend/seats';
import {
  type Backend,
  doc,
  errorCodeOf,
  type Fields,
  type Found,
  query,
  serverTime,
  write,
} from '../backend';
import type { End } from '../platform/lifetime';
import { withTimeout } from '../platform/with-timeout';
import { documentSignal, type SignalOptions } from './document-signal';
import type { SignalChannel } from './signal-channel';

export type Room = Fields<'room'> & { id: string };

export interface Listing {
  quickMatch?: boolean;
}

/** A follower names the group's leader; a leader tells how many follow. */
export interface SeatExtra {
  With?: string;
  Grp?: number;
}

export interface RoomService {
  /** Gives the room's id. The host's older open rooms go. */
  createRoom(
    name: string,
    code: string,
    creature: { sp: string },
    extra?: Pick<Room, 'quickMatch' | 'grp'>,
  ): Promise<string>;
  /** Other hosts' open rooms, in the order in which they are worth a try. A failure is an empty list. */
  browse(onRooms: (rooms: Room[]) => void, options?: Listing): End;
  browseOnce(options?: Listing): Promise<Room[]>;
  /** Due every 20 s while the host waits. False when the room is gone, as after a long sleep. */
  heartbeat(roomId: string): Promise<boolean>;
  /** Puts a room that is gone back on the list, with all its seats free. */
  listAgain(room: Room): Promise<void>;
  /** Null when the room is gone. */
  watchRoom(roomId: string, onRoom: (room: Room | null) => void): End;
  /** False when another was quicker. */
  claimGuestSlot(
    roomId: string,
    slot: Seat,
    name: string,
    creature: SeatCreature,
    extra?: SeatExtra,
  ): Promise<boolean>;
  getRoom(roomId: string): Promise<Room | null>;
  releaseGuestSlot(roomId: string, slot: Seat, options?: { isGrouped?: boolean }): void;
  byCode(code: string): Promise<string | null>;
  removeRoom(roomId: string): void;
  makeSignal(roomId: string, role: 'host' | 'guest', peer?: string, options?: SignalOptions): SignalChannel;
  /** 0 when it cannot be told. */
  estimateOnlinePlayers(): Promise<number>;
}

const STALE_AFTER_MS = 50_000;
const ASK_LIMIT_MS = 6000;

export function roomService(backend: Backend): RoomService {
  const isFresh = ({ fields }: Found<'room'>) =>
    (fields.seenAt ?? fields.createdAt) > backend.serverNow() - STALE_AFTER_MS;
  const openRooms = ({ quickMatch = false }: Listing = {}) => query('openRooms', { quickMatch });
  const listed = (rows: Found<'room'>[]) =>
    rows
      .filter((row) => isFresh(row) && row.fields.hostUid !== backend.uid)
      .map(({ id, fields }) => ({ ...fields, id }));

  async function removeOwnOpenRooms(): Promise<void> {
    const rooms = await backend.list(query('ownRooms', { uid: backend.uid }));
    const open = rooms.filter(({ fields }) => fields.status === 'open' && !fields.private);
    await backend.commit(open.map(({ id }) => write.delete(doc('room', id))));
  }

  return {
    async createRoom(name, code, { sp }, extra) {
      await removeOwnOpenRooms().catch((error) => report('lobby.staleRooms', error));
      const id = backend.newId();
      const standard = {
        name,
        code,
        sp,
        em: speciesEmoji(sp),
        createdAt: serverTime(),
        hostUid: backend.uid,
      };
      await backend.set(doc('room', id), { ...standard, status: 'open', ...extra });
      return id;
    },
    browse: (onRooms, options) =>
      backend.watchList(
        openRooms(options),
        ({ rows }) => onRooms(listed(rows)),
        () => onRooms([]),
      ),
    browseOnce: (options) =>
      withTimeout(backend.list(openRooms(options)), ASK_LIMIT_MS, 'browseOnce').then(listed, () => []),
    heartbeat: (roomId) =>
      backend
        .update(doc('room', roomId), { seenAt: serverTime() })
        .then(() => true)
        .catch((error) => {
          const isGone = errorCodeOf(error) === 'not-found';
          if (!isGone) report('lobby.heartbeat', error);
          return !isGone;
        }),
    async listAgain({ id, name, code, sp, em, status, hostUid, quickMatch, grp }) {
      const standing = { name, code, sp, em, status, hostUid, quickMatch, grp };
      await backend
        .set(doc('room', id), { ...standing, createdAt: serverTime(), seenAt: serverTime() })
        .catch((error) => report('lobby.listAgain', error));
    },
    watchRoom: (id, onRoom) =>
      backend.watch(
        doc('room', id),
        (fields) => onRoom(fields && { ...fields, id }),
        () => onRoom(null),
      ),
    claimGuestSlot: (roomId, slot, name, creature, extra) =>
      backend
        .update(
          doc('room', roomId),
          seatWrite(slot, { Uid: backend.uid, Name: name, Creature: creature, ...extra }),
        )
        .then(
          () => true,
          () => false,
        ),
    async getRoom(id) {
      const fields = await backend.read(doc('room', id));
      return fields && { ...fields, id };
    },
    releaseGuestSlot(roomId, slot, { isGrouped } = {}) {
      backend
        .update(
          doc('room', roomId),
          seatWrite(slot, { Uid: '', Name: '', ...(isGrouped && { With: '', Grp: 0 }) }),
        )
        // A room that is gone has no seat to give back.
        .catch((error) => errorCodeOf(error) === 'not-found' || report('lobby.seatRelease', error));
    },
    byCode: async (code) => (await backend.list(query('roomsByCode', { code }))).find(isFresh)?.id ?? null,
    removeRoom: (roomId) =>
      void backend.delete(doc('room', roomId)).catch((error) => report('lobby.removeRoom', error)),
    makeSignal: (room, role, peer, options) => documentSignal(backend, { ...options, room, role, peer }),
    estimateOnlinePlayers: () =>
      withTimeout(backend.count(query('onlineUsers', {})), ASK_LIMIT_MS, 'estimateOnlinePlayers').catch(
        () => 0,
      ),
  };
}

export function speciesEmoji(sp: string): string {
  const species = own(SPECIES, sp);
  return species?.em || species?.name || 'Creature';
}
