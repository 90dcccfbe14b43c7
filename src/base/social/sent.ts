// What the device remembers of the player's requests: those that wait, those that were declined, and how many went out.
import { keys } from '../../game/core/keys';
import { finiteOr } from '../../game/core/numbers';
import { own } from '../../game/core/own';
import { isRecord } from '../../game/core/records';
import { report } from '../../game/core/report';
import { cooldownDays } from '../../game/meta/social/reach';
import { cleanedPlayer, type RecentPlayer } from '../../game/meta/social/recent-players';
import type { Trainer } from '../../game/meta/social/trainer';
import { ASKING_PACES } from '../../game/wire/backend/sizes';
import { serverNow } from '../backend';
import { localStore } from '../platform/storage';
import { social } from './state';

/** Newest first; `when` is the time of sending. */
export function sentList(): RecentPlayer[] {
  // While another server answers, the device has another account, whose requests these are not.
  const isOwn = ({ by }: Record<string, unknown>) => by === undefined || by === social.account?.uid;
  // Entries that are no record, belong to another account or don't pass cleanedPlayer are dropped.
  // The map's key overrides a uid inside the entry, and an unusable time counts as 0, which sorts
  // last.
  return Object.entries(readMap(keys.sentRequests))
    .flatMap(
      ([uid, entry]) =>
        (isRecord(entry) && isOwn(entry) && cleanedPlayer({ ...entry, uid }, finiteOr(entry.at, 0))) || [],
    )
    .sort((one, other) => other.when - one.when);
}

export function wasAsked(uid: string): boolean {
  return Object.hasOwn(readMap(keys.sentRequests), uid);
}

export function noteSent({ uid, name, tag, trainerPortrait, creature, trophies = 0 }: Trainer): void {
  const lead = creature && { sp: creature.sp, stage: creature.stage };
  // `by` ties the note to the account that sent it, which sentList checks. A second note for the
  // same uid replaces the first along with its time.
  const entry = {
    name,
    tag: tag ?? null,
    portrait: trainerPortrait ?? null,
    lead,
    trophies,
    at: serverNow(),
    by: social.account?.uid,
  };
  writeMap(keys.sentRequests, { ...readMap(keys.sentRequests), [uid]: entry });
}

/** Tells which of them had been asked. */
export function forgetSent(uids: readonly string[]): string[] {
  const sent = readMap(keys.sentRequests);
  // Collected before the deletes, as afterwards nothing would be found. With only b stored, asking
  // for a and b returns just b, and storage is left alone when there is no match.
  const asked = uids.filter((uid) => Object.hasOwn(sent, uid));
  for (const uid of asked) delete sent[uid];
  if (asked.length) writeMap(keys.sentRequests, sent);
  return asked;
}

/**
 * A later refusal overwrites the earlier time, so the wait counts from the latest one.
 */
export function noteDeclined(uid: string): void {
  writeMap(keys.declinedBy, { ...readMap(keys.declinedBy), [uid]: serverNow() });
}

export function declineWaitDays(uid: string): number {
  // A trainer who never declined, or whose stored time is unusable, goes in as time 0.
  return cooldownDays(finiteOr(own(readMap(keys.declinedBy), uid), 0), serverNow());
}

/** Uses one up when it is allowed. */
export function socialCapOk(kind: 'request' | 'invite'): boolean {
  const { most, withinMs } = ASKING_PACES[kind];
  const caps = readMap(keys.socialCaps);
  const stored = caps[kind];
  const now = serverNow();
  // A sliding window: only uses younger than `withinMs` count, and an unusable entry is read as
  // time 0 and so falls out. If `most` were 3, a fourth use would pass once the oldest of three
  // had reached that age.
  const uses = (Array.isArray(stored) ? stored : []).filter((at) => now - finiteOr(at, 0) < withinMs);
  // Nothing is written on refusal, so repeated tries don't lengthen the wait.
  if (uses.length >= most) return false;
  // The use is stored before the caller acts, and nothing here gives it back if the action then
  // fails. Expired times are dropped in the same write.
  writeMap(keys.socialCaps, { ...caps, [kind]: [...uses, now] });
  return true;
}

export function readMap(key: string): Record<string, unknown> {
  const stored = localStore.getJson(key);
  // Missing or malformed storage reads as an empty map, so callers can spread it and look things
  // up without checks.
  return isRecord(stored) ? stored : {};
}

export function writeMap(key: string, map: Record<string, unknown>): void {
  // A failed write is reported and not thrown. Callers carry on, and the next readMap won't
  // contain the change.
  if (!localStore.setJson(key, map)) report('storage.writeMap', key);
}
