// The list of friends, each with their profile as it is right now.
import { funFlags } from '../../game/core/flags';
import { report } from '../../game/core/report';
import { isOnline, type Trainer, trainerFrom } from '../../game/meta/social/trainer';
import { type Backend, doc, errorCodeOf, type Fields, type ListChange, query } from '../backend';
import type { End, Lifetime } from '../platform/lifetime';
import { visibleInterval } from '../platform/visible-interval';
import { forgetSent } from './sent';
import { announceChange, friendOf, isBlocked, social, tell } from './state';

/**
 * Keeps social.friends in step with the friend list on the server and the profiles behind it. The
 * list watch brings uids and names; takeList rebuilds the friends from them, then opens and closes
 * profile watches to match. Those watches fill two maps, from which refresh builds the Trainer
 * values again and announces a change if something shows. Two timers run beside this: one takes
 * friends offline when their last sign of life is too old, the other reopens watches that failed.
 */
const FRIENDS_PER_WATCH = 10;
const AGE_CHECK_EVERY_MS = 5000;
const RETRY_EVERY_MS = 60_000;

export function followFriends(backend: Backend, life: Lifetime): void {
  /** By uid: the names under which the friendships were made, and the two halves of each profile. */
  let names = new Map<string, string>();
  const profiles = new Map<string, Fields<'user'>>();
  const privateHalves = new Map<string, Fields<'privateProfile'> | null>();
  /** A change of the list leaves alone the watches that it does not concern. */
  const watches = new Map<string, End>();
  let hasList = false;

  function takeList({ rows, added }: ListChange<'friend'>): void {
    names = new Map(rows.map(({ id, fields }) => [id, fields.name]));
    const wereAsked = forgetSent(added.map(({ id }) => id));
    social.friends = [...names.keys()].filter((uid) => !isBlocked(uid)).map(currentFriend);
    social.friendsReady = true;
    announceChange();
    // The first list brings friendships made at any time before, so hasList keeps them from being
    // told as freshly accepted.
    for (const friend of social.friends)
      if (hasList && wereAsked.includes(friend.uid)) tell({ kind: 'accepted', friend });
    hasList = true;
    watchProfiles();
    if (funFlags.on('socialSafety'))
      void pruneOneSided(
        backend,
        added.map(({ id }) => id),
        life,
      );
  }

  function currentFriend(uid: string): Trainer {
    const profile = profiles.get(uid);
    // Until a profile has arrived, the entry already held is kept. Otherwise the Trainer is built
    // from the name in the list, then the profile, then the private half, where the later one
    // wins.
    const known = profile ? undefined : friendOf(uid);
    return (
      known ??
      trainerFrom(uid, { name: names.get(uid), ...profile, ...privateHalves.get(uid) }, backend.serverNow())
    );
  }

  function refresh(uids: readonly string[]): void {
    const before = social.friends;
    // Order and length stay the same, so old and new can be compared by index. Friends not named
    // keep their very object, which looksDifferent takes as unchanged.
    social.friends = before.map((friend) => (uids.includes(friend.uid) ? currentFriend(friend.uid) : friend));
    const seen = social.friends.filter(({ uid }) => uids.includes(uid) && profiles.has(uid));
    // Every friend beats four times a minute, and mostly nothing shows of it.
    if (social.friends.some((friend, index) => looksDifferent(friend, before[index]))) announceChange();
    tell({ kind: 'presence', friends: seen });
  }

  function watchProfiles(): void {
    // The key of a chunk is its uids joined, so a watch stays only while its chunk is exactly the
    // same: 23 friends give chunks of 10, 10 and 3. The leading slash keeps a private half apart
    // from a chunk of one uid.
    const wanted = new Map<string, (failed: () => void) => End>();
    const uids = [...names.keys()];
    for (let start = 0; start < uids.length; start += FRIENDS_PER_WATCH) {
      const chunk = uids.slice(start, start + FRIENDS_PER_WATCH);
      wanted.set(chunk.join('/'), (failed) =>
        backend.watchList(query('usersByIds', { uids: chunk }), takeProfiles, failed),
      );
    }
    for (const uid of funFlags.on('profilePrivate') ? uids : []) {
      wanted.set(`/${uid}`, (failed) =>
        backend.watch(doc('privateProfile', uid), (half) => takePrivateHalf(uid, half), failed),
      );
    }
    // Ending a watch removes its key while the loop walks the map, which a Map allows. With
    // nothing changed both loops do nothing, so the retry timer opens just those watches whose
    // failure freed their key.
    for (const [key, end] of watches) if (!wanted.has(key)) end();
    for (const [key, start] of wanted) if (!watches.has(key)) keepWatch(key, start);
  }

  function keepWatch(key: string, start: (failed: () => void) => End): void {
    const stop = start(() => end());
    const end = life.add(() => {
      stop();
      watches.delete(key);
    });
    watches.set(key, end);
  }

  function takeProfiles({ added, changed }: ListChange<'user'>): void {
    const rows = [...added, ...changed];
    for (const { id, fields } of rows) profiles.set(id, fields);
    refresh(rows.map(({ id }) => id));
  }

  function takePrivateHalf(uid: string, half: Fields<'privateProfile'> | null): void {
    privateHalves.set(uid, half);
    // A half that comes before its profile just waits in the map; takeProfiles refreshes that
    // friend later and picks it up.
    if (profiles.has(uid)) refresh([uid]);
  }

  /** A device that vanishes writes nothing more. */
  function ageOut(): void {
    const gone = social.friends.filter((friend) => friend.online && !isOnline(friend, backend.serverNow()));
    if (gone.length) refresh(gone.map(({ uid }) => uid));
  }

  life.add(backend.watchList(query('friends', { uid: backend.uid }), takeList));
  life.add(visibleInterval(ageOut, AGE_CHECK_EVERY_MS).stop);
  life.add(visibleInterval(watchProfiles, RETRY_EVERY_MS, { catchUp: false }).stop);
}

function looksDifferent(friend: Trainer, before: Trainer): boolean {
  // A heartbeat of an online friend moves lastSeen and often nothing else, so it is levelled to 0
  // here. For an offline friend the time counts as a visible difference.
  const look = (trainer: Trainer) =>
    JSON.stringify({ ...trainer, lastSeen: trainer.online ? 0 : trainer.lastSeen });
  return friend !== before && look(friend) !== look(before);
}

/** Ends the friendships that the other side has ended. */
async function pruneOneSided(backend: Backend, uids: readonly string[], life: Lifetime): Promise<void> {
  try {
    for (const uid of uids) {
      // Once the lifetime has ended nothing is read, and the second check covers an end that came
      // during the read. Without it a friendship could be deleted after the session is over.
      const isMutual = life.ended || (await backend.read(doc('friend', uid, backend.uid)));
      if (!isMutual && !life.ended) await backend.delete(doc('friend', backend.uid, uid));
    }
  } catch (error) {
    if (errorCodeOf(error) !== 'unavailable') report('friends.prune', error);
  }
}
