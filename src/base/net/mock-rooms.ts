// Three fixed rooms in place of the backend's, to look at the room browser without other players: `?mock`.
import { type Listing, type Room, type RoomService, speciesEmoji } from './room-service';

const ROOMS = [
  { id: 'r1', name: 'Mighty Rumbo', sp: 'blazelion' },
  { id: 'r2', name: 'Sneaky Bristle', sp: 'voltfox' },
  { id: 'r3', name: 'Brave Pilfer', sp: 'nightraven' },
];

const nothing = () => {};

export function mockRoomList(): RoomService {
  // The time is taken once, when the service is made, so all three rooms are equally old.
  const shared = { code: '', hostUid: '', status: 'open', createdAt: Date.now() } as const;
  const rooms: Room[] = ROOMS.map((room) => ({ ...shared, ...room, em: speciesEmoji(room.sp) }));
  // A quick match finds nothing here; the three rooms show only in a list asked for without it.
  const listed = (options?: Listing) => (options?.quickMatch ? [] : rooms);
  return {
    createRoom: async () => 'mock',
    browse(onRooms, options) {
      // Calls back once, before it returns. The list does not change afterwards, so there is
      // nothing for the returned end to stop.
      onRooms(listed(options));
      return nothing;
    },
    browseOnce: async (options) => listed(options),
    heartbeat: async () => true,
    listAgain: async () => {},
    watchRoom: () => nothing,
    // Refused, as when another guest was quicker.
    claimGuestSlot: async () => false,
    getRoom: async () => null,
    releaseGuestSlot: nothing,
    byCode: async () => null,
    removeRoom: nothing,
    makeSignal: () => ({ connect: async () => {}, send: nothing, on: nothing, close: nothing }),
    estimateOnlinePlayers: async () => 0,
  };
}
