// Keeping someone away: blocking, unfriending, reporting a name. Each of these fails when its write does.
import { LONGEST_SHOWN_NAME } from '../../game/core/player-names';
import type { Trainer } from '../../game/meta/social/trainer';
import { type Backend, doc, query, serverTime, write } from '../backend';
import type { Lifetime } from '../platform/lifetime';
import { forgetSent } from './sent';
import { announceChange, isBlocked, social } from './state';

type Named = Pick<Trainer, 'uid' | 'name'>;

/** In one step with the block go the friendship and whatever waits between the two. */
export async function blockUser({ uid, name }: Named): Promise<void> {
  // The server is written before anything local. If connecting or the commit rejects, forgetSent
  // and takeBlocks never run, so the device doesn't show a block that was not stored.
  const backend = await social.connect();
  await backend.commit([
    write.set(doc('blocked', backend.uid, uid), {
      name: name.slice(0, LONGEST_SHOWN_NAME),
      at: serverTime(),
    }),
    ...endOfFriendship(backend.uid, uid),
    write.delete(doc('request', backend.uid, uid)),
    write.delete(doc('request', uid, backend.uid)),
    write.delete(doc('ping', backend.uid, uid)),
  ]);
  // The commit deleted the request to this trainer, so the device's note of it goes too. Otherwise
  // wasAsked would still answer true.
  forgetSent([uid]);
  // The lists change here without waiting for the watch in followBlocks. Blocking the same uid
  // twice leaves one entry with the newer name, since a Map keeps the last value for a key.
  takeBlocks([...social.blocked, [uid, name]]);
}

export async function unblockUser(uid: string): Promise<void> {
  const backend = await social.connect();
  // Only the block is taken back. The friendship and requests deleted by blockUser stay deleted.
  await backend.delete(doc('blocked', backend.uid, uid));
  takeBlocks([...social.blocked].filter(([blocked]) => blocked !== uid));
}

export async function removeFriend(uid: string): Promise<void> {
  const backend = await social.connect();
  await backend.commit(endOfFriendship(backend.uid, uid));
}

export async function reportName({ uid, name }: Named): Promise<void> {
  const backend = await social.connect();
  await backend.set(doc('report', backend.newId()), {
    reporterUid: backend.uid,
    targetUid: uid,
    targetName: name.slice(0, LONGEST_SHOWN_NAME),
    reason: 'name',
    createdAt: serverTime(),
  });
}

export function followBlocks(backend: Backend, life: Lifetime): void {
  const ready = () => {
    social.blockReady = true;
  };
  const stop = backend.watchList(
    query('blocked', { uid: backend.uid }),
    ({ rows }) => {
      // Set before takeBlocks, because that announces the change and watchers should already find
      // blockReady true.
      ready();
      takeBlocks(rows.map(({ id, fields }) => [id, fields.name]));
    },
    ready,
  );
  life.add(stop);
}

/**
 * Returns the two deletes without running them, so that blockUser can put them in the same commit
 * as the block.
 */
export function endOfFriendship(one: string, other: string) {
  return [write.delete(doc('friend', one, other)), write.delete(doc('friend', other, one))];
}

function takeBlocks(names: readonly (readonly [uid: string, name: string])[]): void {
  // The map is replaced before the filters run, because isBlocked reads it. With friends Ann and
  // Bob and a new block on Ann, only Bob remains.
  social.blocked = new Map(names);
  social.friends = social.friends.filter(({ uid }) => !isBlocked(uid));
  social.requests = social.requests.filter(({ fromUid }) => !isBlocked(fromUid));
  announceChange();
}
