// Every limit of the backend, in one place.
import { DAY_MS, HOUR_MS, MINUTE_MS, SECOND_MS } from '../../src/game/core/time-units';
import type { Kind } from '../../src/game/wire/backend/paths';
import { ASKING_PACES } from '../../src/game/wire/backend/sizes';

const KILOBYTE = 1024;
const MEGABYTE = 1024 * KILOBYTE;

export const SOCKET_LIMITS = {
  helloWithinMs: 10 * SECOND_MS,
  /** Until it has said who it is, it need not say more than that. */
  helloBytes: 4 * KILOBYTE,
  pingEveryMs: 20 * SECOND_MS,
  /** Half the life of its TURN credentials. The next socket brings new ones. */
  lifeMs: 12 * HOUR_MS,
  frameBytes: 4 * MEGABYTE,
  /** Honest frames stay far below both. Of megabytes of brackets the parser makes seconds of work. */
  frameDepth: 32,
  frameValues: 50_000,
  watches: 500,
  /** Of lists that the whole game writes to, and that must be read again whenever anybody does. */
  boardWatches: 10,
  /** With more than this waiting, a socket is not read from. */
  waitingBytes: 64 * KILOBYTE,
  /** With more than this unsent, its next request waits. */
  unreadBytes: MEGABYTE,
  unsentBytes: 8 * MEGABYTE,
  /** How long it may read nothing of what it is being sent. */
  readsWithinMs: 10 * SECOND_MS,
  /** So many of the requests that still wait when it closes are carried out. */
  lastRequests: 20,
};

/** A browser loads the game over six connections, and plays over one. */
export const CONNECTIONS_PER_PLAYER = 7;

/** Households, schools and phone carriers share addresses. `PLAYERS_PER_ADDRESS` sets another number, and scales all. */
export const USUAL_PLAYERS_PER_ADDRESS = 200;

/**
 * What the players of one address may add to the store that stays for days or for good: so much at once, and then so much
 * an hour. The profiles of a whole school take a tenth of it.
 */
export const STORED_FOR_GOOD = { atOnce: 20 * MEGABYTE, perHour: 5 * MEGABYTE, uncounted: KILOBYTE };

/** A cloud save is bounded by its own fields. */
export const LARGEST_DOCUMENT = 256 * KILOBYTE;
export const UNUSED_ACCOUNT_LIFE_MS = 30 * DAY_MS;

/** How often one account may do a thing. New accounts are counted for each address. */
export const PACES = {
  request: ASKING_PACES.request,
  invite: ASKING_PACES.invite,
  report: { most: 20, withinMs: DAY_MS },
  /**
   * Joining the ranked queue and pairing, of which all hear who search. It fills again one by one: whoever has searched and
   * cancelled too often waits for a second or two.
   */
  search: { most: 40, withinMs: MINUTE_MS },
  /** Ranked matches that have not come to the arena, counted for each address. */
  unplayed: { most: 20, withinMs: 10 * MINUTE_MS },
  /** Ranked battles for which the two never came together, counted for each two addresses. */
  unmet: { most: 2, withinMs: 10 * MINUTE_MS },
  /** Ranked battles that broke off though both players were there. */
  apart: { most: 3, withinMs: DAY_MS },
  clientError: { most: 1, withinMs: 5 * SECOND_MS },
  /** Friend codes asked about that nobody has. There are 9,000 for each name. */
  codeGuess: { most: 10, withinMs: 10 * MINUTE_MS },
  chat: { most: 5, withinMs: 10 * SECOND_MS },
  /** Typed messages with words that had to be masked. */
  rudeChat: { most: 3, withinMs: 10 * MINUTE_MS },
  signIn: { most: 20, withinMs: 10 * MINUTE_MS },
  /** After a whole school has come in at once, there is another every nine seconds. */
  newAccount: { most: USUAL_PLAYERS_PER_ADDRESS, withinMs: 30 * MINUTE_MS },
};

/** People at so many others must have played with whoever is to be known. A stranger may have a few addresses of his own. */
export const ADDRESSES_TO_BE_KNOWN = 3;

/**
 * The list of open rooms is short. A host whom nobody knows stands behind all whom others know, even if they were seen a while
 * ago. Whenever a host tells of its room, that takes some of its address's share; where none is left, it stands farther behind.
 */
export const ROOM_LIST = { strangerBackMs: MINUTE_MS, shareMs: 3 * SECOND_MS, farthestMs: MINUTE_MS };

/** Of a quick match that somebody elsewhere hosts. Two addresses must leave a seat to others. */
export const MOST_SEATS_OF_ADDRESS = 4;

/**
 * For how long a ranked match that nobody closes keeps the other devices of its players from the next. `unheard`: the device
 * that plays it no longer keeps its place in the queue.
 */
export const LONGEST_MATCH_MS = {
  lobby: 10 * SECOND_MS,
  unheard: 90 * SECOND_MS,
  whole: 20 * MINUTE_MS,
};

interface Cap {
  most: number;
  /** For what a crash or the years leave behind: the oldest gives way, so that nobody is ever locked out. */
  dropsOldest?: true;
}

/** For kinds of which the path allows an account one document, and for those that the server or the operator writes. */
const BOUNDED = null;

/** How many documents of a kind one account may own. */
export const CAPS: Readonly<Record<Kind, Cap | typeof BOUNDED>> = {
  chatConfig: BOUNDED,
  seasonConfig: BOUNDED,
  render3dConfig: BOUNDED,
  user: BOUNDED,
  privateProfile: BOUNDED,
  noticePreferences: BOUNDED,
  cloudSave: BOUNDED,
  cloudSaveBackup: BOUNDED,
  chatMessage: BOUNDED,
  rankedQueue: BOUNDED,
  hauntedSpeed: BOUNDED,
  hauntedDone: BOUNDED,
  funnel: BOUNDED,
  playTime: BOUNDED,
  deviceInfo: BOUNDED,
  report: BOUNDED,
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
  matchLeavers: { most: 50, dropsOldest: true },
  matchChat: { most: 50, dropsOldest: true },
  rankedMatch: { most: 20, dropsOldest: true },
  rankedHistory: { most: 100, dropsOldest: true },
  leaderboardEntry: { most: 40 },
  usageDay: { most: 120, dropsOldest: true },
  playTimeDay: { most: 120, dropsOldest: true },
  clientError: { most: 200, dropsOldest: true },
};

/** Chat messages that are kept for one player: the newest. A page shows 50. */
export const LONGEST_INBOX = 200;

/** A party, a match that it looks for, and what a closed tab has left behind. */
export const MOST_SEATS_TAKEN = 4;

/** Rosters outlive their rooms, so making rooms without end must not fill the store. */
export const MOST_ROSTERS = 300;
