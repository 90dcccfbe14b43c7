// The modes that the gate knows, and which of them a launch or an online room is.
import type { LiveKind } from '../../game/wire/match-request';

export const MODES = [
  'quick',
  'solo',
  'ranked',
  'elite',
  'ranked_bot',
  'elementwar',
  'livingarena',
  'bushwar',
  'heist',
  'mutation',
  'santa',
  'practice',
  'attackpreview',
  'tame',
  'tutorial',
  'duos',
  'trio',
  'versus',
  'partyheist',
  'partysanta',
] as const satisfies readonly LiveKind[];

export type Mode3d = (typeof MODES)[number];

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

export function isMode3d(mode: unknown): mode is Mode3d {
  return MODES.some((known) => known === mode);
}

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
  if (ak && !ak.startsWith('duel:')) return null;
  if (room.teamMode || room.duos) return room.players.length >= TRIO_PLAYERS ? 'trio' : 'duos';
  return room.players.length <= 2 ? 'versus' : 'quick';
}
