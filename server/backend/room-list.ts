// Which open rooms come first for those who look for others. Accounts cost nothing, so rooms by the dozen in which nobody ever
// plays must not push the others out of the list. First come hosts with whom people elsewhere have played. Of the others, the
// rooms of one address come the later the more there are.
import { report } from '../../src/game/core/report';
import type { Fields } from '../../src/game/wire/backend/documents';
import type { Write } from '../../src/game/wire/backend/requests';
import { type Caller, randomId } from './accounts';
import { afterMeeting, isKnown } from './acquaintance';
import { ROOM_LIST } from './limits';
import { isListed } from './rules/rooms';
import type { Step, Store } from './store';
import { hiddenDoc, type StoredRef } from './store/kinds';

type Room = Fields<'room'>;

/** All rooms of one address have a share of the list of open rooms. */
export function addressListedBy({ fields = {} }: Write, { line }: Caller): StoredRef[] {
  const mayTakePlace = ['hostUid', 'seenAt', 'status', 'private'].some((field) => field in fields);
  return line && mayTakePlace ? [hiddenDoc('address', line)] : [];
}

/** Worked out whenever its host tells of the room. */
export async function placeInList(
  step: Step,
  { uid, line }: Caller,
  before: Room | null,
  after: Room,
): Promise<Room> {
  if (!line || after.hostUid !== uid || !isListed(after)) return after;
  // From a time ahead it would stand first at its every write.
  const room = { ...after, seenAt: Math.min(after.seenAt ?? after.createdAt, step.now) };
  // What an unlisted one says of its place is its host's own word.
  if (before?.addressId && isListed(before) && before.seenAt === room.seenAt)
    return { ...room, addressId: before.addressId, setBackMs: before.setBackMs };
  const [host, address] = [hiddenDoc('seeker', uid), hiddenDoc('address', line)];
  const known = await step.read(host);
  const seeker = { ...known, line };
  if (known?.line !== line) await step.put(host, seeker);
  const { id = randomId(), listedUntil = 0 } = (await step.read(address)) ?? {};
  const { strangerBackMs, shareMs, farthestMs } = ROOM_LIST;
  const aheadMs = Math.min(Math.max(0, listedUntil - step.now), farthestMs);
  await step.put(address, { id, listedUntil: step.now + aheadMs + shareMs });
  return { ...room, addressId: id, setBackMs: isKnown(seeker) ? 0 : strangerBackMs + aheadMs };
}

/** A guest tells with whom it has played. Only its host has shown by it that others can. */
export async function noteHost(store: Store, { uid, line }: Caller, roomId: string): Promise<void> {
  const hostUid = (await store.reader().read(hiddenDoc('roster', roomId)))?.hostUid;
  if (!line || !hostUid || hostUid === uid) return;
  const ref = hiddenDoc('seeker', hostUid);
  const host = await store.reader().read(ref);
  if (!host || afterMeeting(host, line) === host) return;
  await store
    .step(null, [ref], async (step) => {
      const seeker = await step.read(ref);
      if (seeker) await step.put(ref, afterMeeting(seeker, line));
    })
    .catch((error) => report('backend.roomList', error));
}
