// The rules and texts of watching a friend's match: what it is called, whom the camera follows, how it ended.
import { clockTime } from '../../core/durations';
import { funFlags } from '../../core/flags';
import { t, tn } from '../../core/texts';
import type { TeamKey } from '../../sim';
import type { Trainer } from './trainer';

// biome-ignore format: a table
const WATCH_MODES = [
  'quick', 'duos', 'trio', 'friendly', 'party', 'heist', 'santa', 'ranked',
  'solo', 'trophy', 'elite', 'elementwar', 'livingarena', 'bushwar', 'mutation', 'tame',
] as const;

/**
 * Taken from the table, so an id added there widens the type as well. The fallback 'battle' in
 * `modeLabel` is a text key and not one of these ids.
 */
export type WatchMode = (typeof WATCH_MODES)[number];

export const CHEER_MS = 5000;
const KO_HOLD_MS = 2000;
export const MAX_WATCHERS = 4;

interface OnlineMatch {
  heist?: boolean;
  santa?: boolean;
  ranked?: boolean;
  teamSize?: number;
  party?: boolean;
  friendly?: boolean;
}

interface Standing {
  fighters: readonly { tm?: TeamKey; pl: number }[];
  winner: number | null;
  winningTeam: TeamKey;
}

type Presence = Pick<Trainer, 'online' | 'inBattle' | 'matchRoomId' | 'watchable'>;

export type WatchRefusal = 'full' | 'private' | 'ended' | 'other';

/**
 * Both ends still count as possible: a start 30 seconds ahead of `now` is shown, and so is one
 * exactly an hour ago.
 */
const ELAPSED_SECONDS = { least: -30, most: 3600 };

export function inMatch({ online, inBattle }: Presence): boolean {
  return online && inBattle === true;
}

/**
 * A missing `watchable` counts as yes; an explicit false is what closes the match to watchers.
 */
export function isLive(friend: Presence): boolean {
  return inMatch(friend) && Boolean(friend.matchRoomId) && friend.watchable !== false;
}

/** Lower comes first in a list. */
export function statusRank(friend: Presence): number {
  // The tests run from narrowest to widest, and the position of the first true one is the rank: 0
  // live, 1 in a match that cannot be watched, 2 online, 3 offline. The closing true keeps
  // `indexOf` from giving -1, which would sort offline friends to the top.
  return [isLive(friend), inMatch(friend), friend.online, true].indexOf(true);
}

export function rowLabel(id: string | null | undefined): string {
  return id === 'mutation' ? t('watch.mode.mutation-short') : modeLabel(id);
}

/** Empty for a start that cannot be true. */
export function elapsedText(since: number | null | undefined, now: number): string {
  // A missing or zero start becomes Infinity, which is over the upper limit and so ends as the
  // empty text.
  const seconds = since ? (now - since) / 1000 : Infinity;
  return seconds < ELAPSED_SECONDS.least || seconds > ELAPSED_SECONDS.most ? '' : clockTime(seconds);
}

export function denyText(refusal: WatchRefusal, givenName?: string, watchers = MAX_WATCHERS): string {
  if (refusal === 'full') return tn('watch.deny.full', watchers);
  if (refusal === 'other') return t('watch.deny.default');
  return t(`watch.deny.${refusal}`, { name: givenName || t('watch.who.default') });
}

export function hostRefuses(save: { watchPrivacy?: string }): boolean {
  return funFlags.on('watchFriends') && save.watchPrivacy === 'nobody';
}

/**
 * The order decides when several marks are set: a heist with teams of three is 'heist', and a
 * party in teams of two is 'duos'.
 */
export function modeOf({ heist, santa, ranked, teamSize, party, friendly }: OnlineMatch): WatchMode {
  if (heist) return 'heist';
  if (santa) return 'santa';
  if (ranked) return 'ranked';
  if (teamSize === 3) return 'trio';
  if (teamSize === 2) return 'duos';
  if (party) return 'party';
  return friendly ? 'friendly' : 'quick';
}

export function modeLabel(id: string | null | undefined): string {
  return t(`watch.mode.${WATCH_MODES.find((mode) => mode === id) ?? 'battle'}`);
}

/** The friend's seat, or -1. */
export function followSlot(
  seats: readonly (string | null)[],
  uid: string,
  fighters: readonly { name?: string }[],
  name: string,
): number {
  // The uid goes first because two fighters can share a name; the search by name takes the first
  // match. An empty name gives -1 at once, so it cannot match a fighter whose name is empty too.
  if (seats.includes(uid)) return seats.indexOf(uid);
  return name ? fighters.findIndex((fighter) => fighter.name === name) : -1;
}

/** The camera stays a moment where its fighter fell. "out": that one does not come back. */
export function followTarget(
  fighter: { alive: number; el: number },
  memory: { koAt: number },
  now: number,
): 'follow' | 'hold' | 'all' | 'out' {
  // The first call after the fall stamps the time and later calls keep it, so the caller must pass
  // the same `memory` each time. Zero means no fall is on record, and a living fighter resets it.
  // Fallen at 10_000, the fighter is held up to 11_999 and let go at 12_000.
  memory.koAt = fighter.alive ? 0 : memory.koAt || now;
  if (fighter.alive) return 'follow';
  if (now - memory.koAt < KO_HOLD_MS) return 'hold';
  return fighter.el ? 'out' : 'all';
}

/** How many fight on that seat's side. */
export function teamSizeOf({ fighters }: Pick<Standing, 'fighters'>, seat: number): number {
  const team = fighters[seat]?.tm;
  // A seat without a fighter, or a fighter without a team, counts as a side of one.
  return team === undefined ? 1 : fighters.filter(({ tm }) => tm === team).length;
}

export function hasWon(standing: Standing, seat: number): boolean {
  const isTeamMatch = teamSizeOf(standing, seat) > 1;
  // Reading `tm` needs no check here: a size above 1 proves that the seat has a fighter with a
  // team. A team with one member is judged by `winner`, like a solo fighter.
  return isTeamMatch ? standing.winningTeam === standing.fighters[seat].tm : standing.winner === seat;
}

export function resultFor(standing: Standing, seat: number, givenName?: string) {
  const name = givenName || t('watch.who.default');
  const fighter = standing.fighters[seat];
  // This must come before `hasWon`, which cannot tell an empty seat from a lost match. It also
  // covers the -1 that `followSlot` gives for a friend who was not found.
  if (!fighter) return { won: false, place: 0, title: t('watch.result.over') };
  if (hasWon(standing, seat)) return { won: true, place: 1, title: t('watch.result.won', { name }) };
  // A place of 0 means none is known yet, so the title leaves the number out.
  const title = fighter.pl
    ? t('watch.result.placed', { name, n: fighter.pl })
    : t('watch.result.ended', { name });
  return { won: false, place: fighter.pl, title };
}
