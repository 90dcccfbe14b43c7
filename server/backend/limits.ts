// Every limit of the backend, in one place.
import type { Kind } from '../../src/game/wire/backend/paths';

export const SECOND = 1000;
export const MINUTE = 60 * SECOND;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;
const MEGABYTE = 1024 * 1024;

export const SOCKET_LIMITS = {
  helloWithinMs: 10 * SECOND,
  pingEveryMs: 20 * SECOND,
  /** Half the life of its TURN credentials. The next socket brings new ones. */
  lifeMs: 12 * HOUR,
  frameBytes: 4 * MEGABYTE,
  /** Honest frames stay far below both. Of megabytes of brackets the parser makes seconds of work. */
  frameDepth: 32,
  frameValues: 50_000,
  bytesPerMinute: 8 * MEGABYTE,
  requestsPerSecond: 50,
  requestBurst: 500,
  watches: 500,
  unsentBytes: 8 * MEGABYTE,
  perAddress: 200,
};

/** A cloud save is bounded by its own fields. */
export const LARGEST_DOCUMENT = 256 * 1024;
export const UNUSED_ACCOUNT_LIFE_MS = 30 * DAY;

/** How often one account may do a thing. New accounts are counted for each address. */
export const PACES = {
  request: { most: 20, withinMs: DAY },
  invite: { most: 20, withinMs: 10 * MINUTE },
  report: { most: 20, withinMs: DAY },
  clientError: { most: 1, withinMs: 5 * SECOND },
  chat: { most: 5, withinMs: 10 * SECOND },
  /** Typed messages with words that had to be masked. */
  rudeChat: { most: 3, withinMs: 10 * MINUTE },
  signIn: { most: 20, withinMs: 10 * MINUTE },
  newAccount: { most: 60, withinMs: HOUR },
};

export const PING_LIMITS = { most: 3, withinMs: 10 * MINUTE, apartMs: 30 * SECOND };

interface Cap {
  most: number;
  /** For what a crash or the years leave behind: the oldest gives way, so that nobody is ever locked out. */
  dropsOldest?: true;
}

/** How many documents of a kind one account may own. The kinds that are missing have one document an account. */
export const CAPS: Partial<Record<Kind, Cap>> = {
  device: { most: 10, dropsOldest: true },
  username: { most: 3, dropsOldest: true },
  friendCode: { most: 3, dropsOldest: true },
  gameServiceLink: { most: 3, dropsOldest: true },
  blocked: { most: 500 },
  declined: { most: 500, dropsOldest: true },
  request: { most: 200, dropsOldest: true },
  friend: { most: 200 },
  invite: { most: 20, dropsOldest: true },
  inviteReply: { most: 50, dropsOldest: true },
  ping: { most: 200 },
  matchMates: { most: 200, dropsOldest: true },
  room: { most: 3, dropsOldest: true },
  dropResult: { most: 200, dropsOldest: true },
  rejoin: { most: 20, dropsOldest: true },
  spectator: { most: 20, dropsOldest: true },
  hostSignal: { most: 600, dropsOldest: true },
  guestSignal: { most: 200, dropsOldest: true },
  rematch: { most: 20, dropsOldest: true },
  matchChat: { most: 50, dropsOldest: true },
  rankedMatch: { most: 20, dropsOldest: true },
  rankedHistory: { most: 100, dropsOldest: true },
  leaderboardEntry: { most: 40 },
  usageDay: { most: 120, dropsOldest: true },
  playTimeDay: { most: 120, dropsOldest: true },
  clientError: { most: 200, dropsOldest: true },
};

/** Rosters outlive their rooms, so making rooms without end must not fill the store. */
export const MOST_ROSTERS = 300;
