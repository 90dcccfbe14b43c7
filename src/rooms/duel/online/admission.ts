// Who may come to a match that is running: its own players after a reload, and their friends to watch.
import { type Backend, connectBackend, doc, type Found, query, write } from '../../../base/backend';
import { type RoomService, roomService } from '../../../base/net/room-service';
import type { DuelHost } from '../../../base/net/transport';
import { type End, Lifetime } from '../../../base/platform/lifetime';
import { S } from '../../../base/save';
import { funFlags } from '../../../game/core/flags';
import { attempt, report } from '../../../game/core/report';
import { hostRefuses, MAX_WATCHERS } from '../../../game/meta/social/watch';
import { myCos } from '../cosmetics';
import type { OwnFighter } from '../types';
import { type SeatUids, social } from './hooks';

interface Doors {
  roomId: string;
  /**
   * Indexed by seat, with the host at 0, so a player's place in this list is the seat they get
   * back.
   */
  seatUids?: SeatUids;
  spectators?: boolean;
  rejoins?: boolean;
  /** The host's own, or all of a series, for their hats. */
  fighter?: OwnFighter;
  picks?: readonly OwnFighter[];
}

interface Admission extends Doors {
  net: DuelHost;
  life: Lifetime;
  backend: Backend;
  service: RoomService;
}

/**
 * Returns at once, while the backend is still connecting. The End it gives back ends the lifetime
 * that both watches hang on, so the caller can stop admission before or after the connection is
 * made.
 */
export function admitLatecomers(net: DuelHost, doors: Doors): End {
  const life = new Lifetime('spec');
  connectBackend().then(
    (backend) => {
      const admission = { ...doors, net, life, backend, service: roomService(backend) };
      // The match may have ended while the backend connected. Without this check a watch would
      // start after its lifetime was over.
      if (doors.rejoins && !life.ended) watchRejoins(admission);
      if (doors.spectators && !life.ended) watchSpectators(admission);
    },
    (error) => report('spec.watch', error),
  );
  return () => life.end();
}

/** The seat is the one that the host noted for the account, whatever the request says. */
function watchRejoins({ net, life, backend, service, roomId, seatUids = [] }: Admission): void {
  let requests: Found<'rejoin'>[] = [];
  const stop = backend.watchList(query('rejoins', { roomId }), ({ rows, added, changed }) => {
    // Kept whole, with requests that got no slot, because the cleanup below deletes by this list.
    requests = rows;
    for (const { id: uid, fields } of [...added, ...changed]) {
      // A stranger gives -1 and the host's own account gives 0, so the test for a seat above 0
      // turns both away. In a list of host, null, "b", the account "b" returns to seat 2.
      const seat = seatUids.indexOf(uid);
      if (seat > 0)
        net.addRejoinSlot(seat, service.makeSignal(roomId, 'host', fields.sigId, { to: uid }), uid);
    }
  });
  life.add(() => {
    // The listener stops before the deletes, so the cleanup does not come back to it as changes.
    stop();
    if (requests.length === 0) return;
    backend
      .commit(requests.map(({ id }) => write.delete(doc('rejoin', roomId, id))))
      .catch((error) => report('lobby.rejoinCleanup', error));
  });
}

function watchSpectators(admission: Admission): void {
  const { net, life, backend, roomId, fighter, picks } = admission;
  const worn = attempt('cosmetics.own', () => myCos(fighter, picks));
  // Keyed by seat: 0 is the host, whose hats these are.
  net.setSpecCos(worn ? { 0: worn } : {});
  life.add(
    backend.watchList(query('spectators', { roomId }), ({ added, changed, removed }) => {
      const followsChanges = funFlags.on('watchFriends');
      // Under the flag a changed request counts as a new one: its old slot goes first, and
      // admitSpectator then reads the count and adds it again. Without the flag, changes and
      // removals are passed over.
      for (const { id } of followsChanges ? [...changed, ...removed] : []) net.removeSpectatorSlot(id);
      for (const request of followsChanges ? [...added, ...changed] : added)
        admitSpectator(admission, request);
    }),
  );
}

/** A blocked watcher is told the same as any other whom the host keeps out. */
function admitSpectator({ net, service, roomId }: Admission, { id: uid, fields }: Found<'spectator'>): void {
  const fresh = funFlags.on('watchFriends');
  const signal = service.makeSignal(roomId, 'host', `spec-${uid}`, { to: uid, fresh });
  const isUnwelcome = hostRefuses(S) || social.isBlocked?.(uid);
  const count = net.spectatorSlotCount;
  // An admitted watcher's signal goes to the slot and stays open. One who is refused has it closed
  // below, after the answer if the flag is on.
  if (!isUnwelcome && count < MAX_WATCHERS) {
    net.addSpectatorSlot(uid, signal, { name: fields.name, watch: fields.hostUid });
    return;
  }
  if (fresh) signal.send('deny', { r: isUnwelcome ? 'private' : 'full', n: count });
  signal.close();
}
