// The modes that the gate knows, and which of them a launch or an online room is.
import { own } from '../../game/core/own';
import { keysOf } from '../../game/core/records';
import type { LiveKind } from '../../game/wire/match-request';

/** Whether the menus may start a match of this kind. */
const IS_OPEN = {
  quick: true,
  solo: true,
  ranked: true,
  elite: true,
  ranked_bot: true,
  elementwar: true,
  livingarena: true,
  bushwar: true,
  heist: true,
  mutation: true,
  santa: true,
  practice: true,
  attackpreview: true,
  tame: true,
  tutorial: true,
  duos: true,
  trio: true,
  versus: true,
  partyheist: true,
  partysanta: true,
  duel: false,
} as const satisfies Record<LiveKind, boolean>;

/**
 * `Kind extends unknown` holds for any kind. It makes the type go through the union one member at
 * a time, so that `duel` alone drops out.
 */
type OpenKind<Kind extends LiveKind> = Kind extends unknown
  ? (typeof IS_OPEN)[Kind] extends true
    ? Kind
    : never
  : never;
export type Mode3d = OpenKind<LiveKind>;

export const MODES: readonly Mode3d[] = keysOf(IS_OPEN).filter(isMode3d);

/**
 * These are the same kinds that `netKindFor` can return, so a change to one calls for a look at
 * the other.
 */
export const NET_KINDS: readonly Mode3d[] = [
  'quick',
  'ranked',
  'versus',
  'duos',
  'trio',
  'partyheist',
  'partysanta',
];

const TRIO_PLAYERS = 12;

interface LaunchInfo {
  mode?: LiveKind;
  matchKind?: string;
  tut3d?: boolean;
  rules?: { crates?: unknown } | null;
  watch?: { rankedBot?: boolean };
}

interface RoomInfo {
  players?: readonly unknown[];
  teamMode?: boolean;
  duos?: boolean;
}

/**
 * A closed kind such as `duel` fails here just like an unknown name.
 */
export function isMode3d(mode: unknown): mode is Mode3d {
  return own(IS_OPEN, String(mode)) === true;
}

/**
 * An explicit `mode` wins, even a closed one. A `matchKind` without a rule here gives null unless
 * `rankedBot` is set, and a launch with no hint at all is `solo`.
 */
export function kindFor({ mode, matchKind, tut3d, rules, watch }: LaunchInfo = {}): LiveKind | null {
  if (mode) return mode;
  if (matchKind === 'tame') return 'tame';
  if (matchKind === 'tutorial') return tut3d ? 'tutorial' : null;
  if (matchKind === 'practice') return rules?.crates ? 'attackpreview' : 'practice';
  if (watch?.rankedBot) return 'ranked_bot';
  return matchKind ? null : 'solo';
}

/** `ak` is the match's arena kind. */
export function netKindFor(
  room: RoomInfo | null | undefined,
  { santa, ak, ranked }: { santa?: boolean; ak?: string | null; ranked?: boolean } = {},
): Mode3d | null {
  if (!room?.players?.length) return null;
  if (santa) return 'partysanta';
  if (ak === 'heist' || ak?.startsWith('heist:')) return 'partyheist';
  if (ranked) return 'ranked';
  // Santa, heist and ranked are settled by now. Of the other arenas only `duel:` goes on to be
  // told apart by its players, as does a room without an arena kind.
  if (ak && !ak.startsWith('duel:')) return null;
  // In teams, twelve players make a `trio` and eleven `duos`. Without teams, two make a `versus`
  // and three a `quick`.
  if (room.teamMode || room.duos) return room.players.length >= TRIO_PLAYERS ? 'trio' : 'duos';
  return room.players.length <= 2 ? 'versus' : 'quick';
}
