// The trainers met in online matches, newest first. The list lies on the device, so it is checked whenever it is read.
import { finiteOr } from '../../core/numbers';
import { LONGEST_SHOWN_NAME } from '../../core/player-names';
import { isRecord } from '../../core/records';
import { isSpeciesId, type SpeciesId } from '../../rules/creatures';
import { PLAYED_TOGETHER_MS } from '../../wire/backend/sizes';
import { validTag } from './friend-codes';

export interface MetPlayer {
  uid: string;
  name?: string;
  tag?: string | null;
  portrait?: number | null;
  lead?: { sp: string; stage: number } | null;
  mode?: string;
  roomId?: string;
}

export interface RecentPlayer extends MetPlayer {
  lead?: { sp: SpeciesId; stage: number };
  when: number;
}

const RECENT_MAX = 20;
const LONGEST = { uid: 128, mode: 24 };
/** Of another device's clock. */
const MOST_AHEAD_MS = 60_000;
const FIRST_PICKS = 3;

export function validRoomId(id: unknown): id is string {
  return typeof id === 'string' && /^[\w-]{1,80}$/.test(id);
}

export function recentFrom(stored: unknown): RecentPlayer[] {
  const entries = Array.isArray(stored) ? stored.filter(isRecord) : [];
  return entries.flatMap((entry) => cleanedPlayer(entry, finiteOr(entry.when, 0)) ?? []);
}

/** What an older entry knew and the new one does not stays. The last player ends up first. */
export function addRecent(
  list: readonly RecentPlayer[],
  players: readonly MetPlayer[],
  ownUid: string | undefined,
  now: number,
): RecentPlayer[] {
  let recent = [...list];
  for (const player of players) {
    const met = player.uid === ownUid ? null : cleanedPlayer({ ...player }, now);
    if (!met) continue;
    const known = recent.find(({ uid }) => uid === met.uid);
    recent = [{ ...known, ...met }, ...recent.filter((entry) => entry !== known)];
  }
  return recent.slice(0, RECENT_MAX);
}

/** The newest match with that trainer that still lets a request through. */
export function playedEntry(
  recent: readonly RecentPlayer[],
  uid: string,
  now: number,
): RecentPlayer | undefined {
  const counts = ({ when }: RecentPlayer) => now - when <= PLAYED_TOGETHER_MS && when - now <= MOST_AHEAD_MS;
  return newestFirst(recent).find((entry) => entry.uid === uid && validRoomId(entry.roomId) && counts(entry));
}

/** Who is worth offering as a friend. */
export function playedPicks(
  recent: readonly RecentPlayer[],
  isLeftOut: (uid: string) => boolean,
  showsAll: boolean,
) {
  const candidates = newestFirst(recent).filter(
    ({ uid }, index, list) => !isLeftOut(uid) && list.findIndex((entry) => entry.uid === uid) === index,
  );
  const rows = showsAll ? candidates : candidates.slice(0, FIRST_PICKS);
  return { rows, more: candidates.length - rows.length };
}

/** Holds only the fields that were given and are sound. */
export function cleanedPlayer(given: Record<string, unknown>, when: number): RecentPlayer | null {
  const { uid, name, tag, portrait, lead, mode, roomId } = given;
  if (typeof uid !== 'string' || !uid) return null;
  const player: RecentPlayer = { uid: uid.slice(0, LONGEST.uid), when };
  if (typeof name === 'string' && name) player.name = name.slice(0, LONGEST_SHOWN_NAME);
  if (validTag(tag)) player.tag = tag;
  if (typeof portrait === 'number') player.portrait = Math.trunc(finiteOr(portrait, 0));
  if (isRecord(lead) && isSpeciesId(lead.sp))
    player.lead = { sp: lead.sp, stage: Math.trunc(finiteOr(lead.stage, 0)) };
  if (typeof mode === 'string' && mode) player.mode = mode.slice(0, LONGEST.mode);
  if (validRoomId(roomId)) player.roomId = roomId;
  return player;
}

function newestFirst(recent: readonly RecentPlayer[]): RecentPlayer[] {
  return [...recent].sort((one, other) => other.when - one.when);
}
