// Which open rooms a search tries, and which never again. Accounts cost nothing: whoever keeps one room in which nobody comes
// may keep sixty. So after a host who never came, none of that address is worth a try but those whom others know.
import type { Room } from '../../../../base/net/room-service';
import { freeSeats } from './group';

export class RoomChoice {
  /** Ids of hosts who never came, and of rooms that were full or gone. */
  private readonly avoided = new Set<string>();
  private readonly addressOf = new Map<string, string | undefined>();
  private ownAddress?: string;

  avoid(id: string): void {
    this.avoided.add(id);
  }

  /** Friends and schoolmates still find each other after one of them has been cut off. */
  trustNeighboursOf(own: Room | null): void {
    this.ownAddress = own?.addressId;
  }

  /** Those worth a try, in the order of the list: the server puts those first whom others know. */
  sift(rooms: readonly Room[]): Room[] {
    for (const { hostUid, addressId } of rooms) this.addressOf.set(hostUid, addressId);
    const spoilt = new Set([...this.avoided].map((id) => this.addressOf.get(id)));
    const isSpoilt = ({ addressId, setBackMs }: Room) =>
      Boolean(addressId && setBackMs) && addressId !== this.ownAddress && spoilt.has(addressId);
    return rooms.filter(
      (room) =>
        !this.avoided.has(room.id) &&
        !this.avoided.has(room.hostUid) &&
        !isSpoilt(room) &&
        freeSeats(room) > 0,
    );
  }
}
