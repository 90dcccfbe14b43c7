// Asks the host of a friend's match for a place among its spectators, and opens the viewer once the match arrives.
import { type Backend, connectBackend, doc, serverTime } from '../../../../base/backend';
import { roomService } from '../../../../base/net/room-service';
import { Lifetime } from '../../../../base/platform/lifetime';
import { funFlags } from '../../../../game/core/flags';
import { report } from '../../../../game/core/report';
import { connectGuest } from '../seating';
import type { WatchedFriend } from './follow';
import { openSpectatorView } from './viewer';

interface WatchRequest {
  roomId: string;
  friend: WatchedFriend;
  myName?: string;
  /** Calls the attempt off, as long as the match has not arrived. */
  signal?: AbortSignal;
  onStart?(): void;
  /** `count` is the number of those who already watch a full match. */
  onFail(kind: 'private' | 'full' | 'other', count?: number): void;
}

const WAIT_MS = { friends: 20_000, plain: 45_000 };

export function watchMatch(request: WatchRequest): void {
  const life = new Lifetime('spec');
  const waiting = life.child();
  const fail: WatchRequest['onFail'] = (...why) => {
    if (waiting.ended) return;
    life.end();
    request.onFail(...why);
  };
  waiting.after(funFlags.on('watchFriends') ? WAIT_MS.friends : WAIT_MS.plain, () => fail('other'));
  life.listen(window, 'pagehide', () => life.end());
  if (request.signal) waiting.listen(request.signal, 'abort', () => life.end());
  if (request.signal?.aborted) life.end();
  connectBackend()
    .then((backend) => askForPlace(backend, { ...request, onFail: fail }, life, waiting))
    .catch((error) => {
      report('spec.watch', error);
      fail('other');
    });
}

async function askForPlace(
  backend: Backend,
  request: WatchRequest,
  life: Lifetime,
  waiting: Lifetime,
): Promise<void> {
  const { roomId, friend, myName, onFail } = request;
  const { uid } = backend;
  const ticket = doc('spectator', roomId, uid);
  const signal = roomService(backend).makeSignal(roomId, 'guest', `spec-${uid}`, {
    fresh: funFlags.on('watchFriends'),
  });
  // The host answers the ticket at once, and a fresh signal would not hear what came before it listened.
  const listening = signal.connect();
  signal.on('deny', ({ r, n }) => onFail(r === 'full' ? 'full' : 'private', n));
  const net = await connectGuest({
    signal: { ...signal, connect: () => listening },
    spectator: true,
    onStart() {
      waiting.end();
      if (!life.ended) request.onStart?.();
      if (!life.ended) openSpectatorView(net, friend, life);
    },
  });
  life.add(() => {
    net.sendLeave();
    net.close();
  });
  await listening;
  if (life.ended) return;
  await backend.set(ticket, { uid, hostUid: friend.uid, name: myName || 'Trainer', joinedAt: serverTime() });
  life.add(() => void backend.delete(ticket).catch((error) => report('spec.cleanup', error)));
}
