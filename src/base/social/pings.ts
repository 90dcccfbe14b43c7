// A friend's call to come and play: one that comes while the game is open, and those that have just been missed.
import { funFlags } from '../../game/core/flags';
import { keys } from '../../game/core/keys';
import { MINUTE_MS } from '../../game/core/time-units';
import { type Backend, type Found, query } from '../backend';
import type { Lifetime } from '../platform/lifetime';
import { localStore } from '../platform/storage';
import { friendOf, onSocialChange, social, tell } from './state';

const OLDEST_PING_MS = 10 * MINUTE_MS;

export function followPings(backend: Backend, life: Lifetime): void {
  if (!funFlags.on('pushNotifs')) return;
  let waiting: Found<'ping'>[] = [];

  function tellNew(): void {
    // At the start the calls may be here before the friends who made them.
    if (!social.friendsReady || waiting.length === 0) return;
    const after = Math.max(Number(localStore.get(keys.pingHeardAt)), backend.serverNow() - OLDEST_PING_MS);
    const fresh = waiting
      .filter(({ fields }) => fields.at > after)
      .sort((one, other) => one.fields.at - other.fields.at);
    waiting = [];
    for (const { id, fields } of fresh) {
      localStore.set(keys.pingHeardAt, String(fields.at));
      if (friendOf(id)) tell({ kind: 'ping', uid: id, name: fields.fromName });
    }
  }

  life.add(onSocialChange(tellNew));
  life.add(
    backend.watchList(query('pings', { uid: backend.uid }), ({ added, changed }) => {
      waiting.push(...added, ...changed);
      tellNew();
    }),
  );
}
