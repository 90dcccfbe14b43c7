// The closed list of queries: what each finds, the values it takes, and how many rows it gives at most.
// Who may ask, and by which index, stands in server/backend/rules/queries.ts.
import * as v from 'valibot';
import { id, listOf, text, whole } from './documents/field-types';
import type { Kind } from './paths';

const finite = v.pipe(v.number(), v.finite());
const nothing = v.object({});
const ofTrainer = v.object({ uid: id });
const ofRoom = v.object({ roomId: id });
const ofConnection = v.object({ connection: id });
/** The last row of the page before: its id, and the value it is ordered by. */
const after = v.optional(v.object({ id, value: finite }));

const TABLE = {
  usersByIds: { kind: 'user', most: 30, values: v.object({ uids: listOf(id, 30) }) },
  /** Only for `count`. */
  onlineUsers: { kind: 'user', most: 0, values: nothing },
  requests: { kind: 'request', most: 200, values: ofTrainer },
  friends: { kind: 'friend', most: 500, values: ofTrainer },
  blocked: { kind: 'blocked', most: 500, values: ofTrainer },
  /** Newest first, like requests and pings. */
  invites: { kind: 'invite', most: 50, values: ofTrainer },
  inviteReplies: { kind: 'inviteReply', most: 50, values: ofTrainer },
  pings: { kind: 'ping', most: 50, values: ofTrainer },

  /** First those of hosts whom others know, last seen first. See `server/backend/room-list.ts`. */
  openRooms: { kind: 'room', most: 50, values: v.object({ quickMatch: v.boolean() }) },
  roomsByCode: { kind: 'room', most: 5, values: v.object({ code: v.pipe(text(6), v.regex(/^\w*$/)) }) },
  ownRooms: { kind: 'room', most: 10, values: ofTrainer },
  rejoins: { kind: 'rejoin', most: 20, values: ofRoom },
  spectators: { kind: 'spectator', most: 100, values: ofRoom },
  /** Oldest first. */
  hostSignals: { kind: 'hostSignal', most: 300, values: ofConnection },
  guestSignals: { kind: 'guestSignal', most: 300, values: ofConnection },
  /** Newest first. */
  chatInbox: { kind: 'chatMessage', most: 50, values: v.object({ roomId: id, uid: id }) },

  /** Who joined in the last minute, newest first: of all, or of one band. */
  rankedQueue: { kind: 'rankedQueue', most: 25, values: v.object({ band: v.optional(whole()) }) },
  /** Matches in the phase "lobby" in which the trainer has this side. */
  rankedLobbies: {
    kind: 'rankedMatch',
    most: 10,
    values: v.object({ uid: id, side: v.picklist(['p1', 'p2']) }),
  },
  /** Newest first. */
  rankedHistory: { kind: 'rankedHistory', most: 100, values: v.object({ uid: id, after }) },
  /** Highest first; with `above`, only those ahead of that score. */
  leaderboard: {
    kind: 'leaderboardEntry',
    most: 300,
    values: v.object({
      season: id,
      by: v.picklist(['rp', 'trophies']),
      above: v.optional(finite),
      after,
    }),
  },
  leaderboardByIds: {
    kind: 'leaderboardEntry',
    most: 30,
    values: v.object({ season: id, uids: listOf(id, 30) }),
  },
  /** Fastest first. */
  hauntedSpeedBoard: { kind: 'hauntedSpeed', most: 50, values: nothing },
} as const satisfies Record<string, { kind: Kind; most: number; values: v.GenericSchema }>;

export type QueryName = keyof typeof TABLE;
export type QueryValues = { [Name in QueryName]: v.InferOutput<(typeof TABLE)[Name]['values']> };
export type KindFoundBy<Name extends QueryName> = (typeof TABLE)[Name]['kind'];

export const QUERIES: {
  [Name in QueryName]: { kind: Kind; most: number; values: v.GenericSchema<unknown, QueryValues[Name]> };
} = TABLE;
