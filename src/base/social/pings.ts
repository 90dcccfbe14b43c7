// A friend's call to come and play, while the game is open.
import { funFlags } from '../../game/core/flags';
import { type Backend, query } from '../backend';
import type { Lifetime } from '../platform/lifetime';
import { friendOf, tell } from './state';

const OLDEST_PING_MS = 600_000;

export function followPings(backend: Backend, life: Lifetime): void {
  if (!funFlags.on('pushNotifs')) return;
  let isFirstList = true;
  const stop = backend.watchList(query('pings', { uid: backend.uid }), ({ added, changed }) => {
    for (const { id, fields } of isFirstList ? [] : [...added, ...changed]) {
      const isFresh = backend.serverNow() - fields.at <= OLDEST_PING_MS;
      if (isFresh && friendOf(id)) tell({ kind: 'ping', uid: id, name: fields.fromName });
    }
    isFirstList = false;
  });
  life.add(stop);
}
