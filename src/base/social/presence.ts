// The heartbeat that tells friends the player is here, and in which match.

import { setFields } from '../../game/core/records';
import { report } from '../../game/core/report';
import { hostRefuses } from '../../game/meta/social/watch';
import type { PartialWrite } from '../../game/wire/backend/requests';
import { type Backend, errorCodeOf, type Fields, serverTime } from '../backend';
import { MVFunnel } from '../backend/funnel';
import { trainerHasLeft } from '../backend/signing-out';
import type { Lifetime } from '../platform/lifetime';
import { isAway, onAway } from '../platform/visibility';
import { visibleInterval } from '../platform/visible-interval';
import { S } from '../save';
import { publicProfile, writeProfile } from './own-profile';
import { flushPlayTime } from './play-time';
import { social } from './state';

/**
 * Writes the player's presence to their profile: online or not, the current match, and the public
 * profile when it has changed. A timer, page events and changes of the backend's status all lead
 * to publish, which compares with what was last written and sends the differences. The match lives
 * in the module variable battle, which setBattleActivity and setWatcherCount replace before they
 * ask for a beat. They may be called without a running keepPresence; the match is then remembered,
 * and the first beat sends it.
 */
type Battle = Required<
  Pick<Fields<'user'>, 'inBattle' | 'matchRoomId' | 'matchMode' | 'matchStartedAt' | 'watchable' | 'watchers'>
>;

const BEAT_EVERY_MS = 15_000;
const BEATS_BETWEEN_MEASUREMENTS = 6;
const AT_HOME: Battle = {
  inBattle: false,
  matchRoomId: null,
  matchMode: null,
  matchStartedAt: null,
  watchable: false,
  watchers: 0,
};

/**
 * Replaced by a new object at each change, not altered in place: publish compares by identity to
 * see whether the match changed while it was writing.
 */
let battle = AT_HOME;
let heartbeat: { beat(): void; now(): number } | undefined;

export function keepPresence(backend: Backend, life: Lifetime): void {
  /** As the server has them. A write that fails leaves them, so the next beat sends the whole again. */
  const written = { profile: '', battle: '' };
  let beats = 0;

  async function publish(online: boolean, shown = battle): Promise<void> {
    // Skips the write unless the connection belongs to the account in hand, so the profile of one
    // trainer is not written to another.
    if (backend.status !== 'online' || backend.uid !== social.account?.uid || trainerHasLeft()) return;
    const profile = publicProfile();
    const texts = { profile: JSON.stringify(profile), battle: JSON.stringify(shown) };
    const fields: PartialWrite<'user'> = { online, inBattle: shown.inBattle, lastSeen: serverTime() };
    if (texts.profile !== written.profile) setFields(fields, profile);
    if (texts.battle !== written.battle) setFields(fields, shown);
    // Another write may set out before this one is answered.
    written.battle = '';
    try {
      await writeProfile(backend, fields);
      written.profile = texts.profile;
      // If battle was replaced during the write, or the page was being left, the text stays empty
      // and the next beat sends the match again in full.
      if (shown === battle) written.battle = texts.battle;
    } catch (error) {
      if (errorCodeOf(error) !== 'unavailable') report('net.presence', error);
    }
  }

  function beatAndMeasure(): void {
    void publish(true);
    // Compared before it grows: beats 0, 6 and 12 are due, which is every 90 seconds at one beat
    // in 15.
    const isDue = beats++ % BEATS_BETWEEN_MEASUREMENTS === 0;
    void MVFunnel.flush(backend, backend.uid, isDue);
    if (isDue) void flushPlayTime(backend);
  }

  const beat = () => void publish(!isAway());
  heartbeat = { beat, now: () => backend.serverNow() };
  life.add(() => {
    heartbeat = undefined;
  });
  life.add(visibleInterval(beatAndMeasure, BEAT_EVERY_MS, { catchUp: false }).stop);
  life.add(onAway(beat));
  life.add(backend.onStatus(beat));
  life.listen<EventTarget, 'freeze'>(document, 'freeze', () => publish(false));
  // Friends see the match as left, but battle itself stays, so a page that comes back from the
  // cache can show it again.
  life.listen(window, 'pagehide', () => publish(false, AT_HOME));
  life.listen(window, 'pageshow', beat);
  if (!isAway()) beatAndMeasure();
}

/** Null once the match is left. Without a `roomId` it cannot be watched. */
export function setBattleActivity(activity: { roomId: string | null; mode: string } | null): void {
  const matchRoomId = (!hostRefuses(S) && activity?.roomId) || null;
  // The same room keeps its start time and watchers, and just the mode may change. Without a room
  // id, each call counts as a new match.
  const isSameMatch = matchRoomId !== null && matchRoomId === battle.matchRoomId;
  if (!activity) battle = AT_HOME;
  else if (isSameMatch) battle = { ...battle, matchMode: activity.mode };
  else {
    const matchStartedAt = Math.round(heartbeat?.now() ?? Date.now());
    battle = {
      inBattle: true,
      matchRoomId,
      matchMode: activity.mode,
      matchStartedAt,
      watchable: matchRoomId !== null,
      watchers: 0,
    };
  }
  // Set on the way into a match and kept after it, since playersOfLastMatch still needs the start
  // then.
  if (activity && !social.inBattle) social.matchStartedAt = battle.matchStartedAt ?? 0;
  social.inBattle = battle.inBattle;
  heartbeat?.beat();
}

export function setWatcherCount(watchers: number): void {
  if (!battle.inBattle || watchers === battle.watchers) return;
  battle = { ...battle, watchers };
  heartbeat?.beat();
}
