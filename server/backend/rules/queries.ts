// For each query: who may ask it, and by which index it is answered.

import type { QueryName, QueryValues } from '../../../src/game/wire/backend/queries';
import { ONLINE_WINDOW_MS, RANKED_QUEUE_MS } from '../../../src/game/wire/backend/sizes';
import type { Reader } from '../store';
import { ALL, LABELS, searchingIn } from '../store/filing';
import type { Search } from '../store/search';
import { endOfConnection, isHost } from './rosters';
import { anyone, type Verdict } from './rule';

/**
 * Pairs each query name with a test of who may ask and a search that answers it. The test sees the
 * asker and may read the store, but the search is built from the query's values alone. Whatever
 * ties an answer to its asker must therefore be checked by the test first. The searches leave out
 * the kind, and queries that work alike share one rule.
 */
interface Asker {
  uid: string;
  reader: Reader;
}

interface QueryRule<Values> {
  may(values: Values, asker: Asker): Verdict;
  search(values: Values): Omit<Search, 'kind'>;
}

/**
 * The index that entries start from. They spread it and then override column or label, so their
 * own values must come after the spread. Without an override the search covers `ALL`.
 */
const RISING = { column: 'a', label: ALL, order: 'ASC' } as const;
const FALLING = { ...RISING, order: 'DESC' } as const;

/**
 * The uid in the values is only the asker's claim, and the search uses it as it stands. Without
 * this comparison one could read another's lists by naming them.
 */
const self = (values: { uid: string }, { uid }: Asker) => values.uid === uid;
const ownList: QueryRule<{ uid: string }> = { may: self, search: ({ uid }) => ({ within: [uid] }) };
const ownNewest: QueryRule<{ uid: string }> = {
  may: self,
  search: ({ uid }) => ({ within: [uid], index: FALLING }),
};
/**
 * `isHost` takes the room from a path's ids, so the queried room is passed in that shape.
 */
const hostsList: QueryRule<{ roomId: string }> = {
  may: ({ roomId }, asker) => isHost({ ...asker, ids: [roomId] }),
  search: ({ roomId }) => ({ within: [roomId] }),
};
const signals: QueryRule<{ connection: string }> = {
  // A null end means that the asker has no part in this connection, and the query is refused.
  may: async ({ connection }, asker) => (await endOfConnection({ ...asker, ids: [connection] })) !== null,
  search: ({ connection }) => ({ within: [connection], index: RISING }),
};

export const QUERY_RULES: { [Name in QueryName]: QueryRule<QueryValues[Name]> } = {
  usersByIds: { may: anyone, search: ({ uids }) => ({ ids: uids }) },
  onlineUsers: {
    may: anyone,
    search: () => ({ index: { ...FALLING, label: LABELS.online, lastMs: ONLINE_WINDOW_MS } }),
  },
  requests: ownNewest,
  friends: ownList,
  blocked: ownList,
  invites: ownNewest,
  inviteReplies: ownList,
  pings: ownNewest,

  openRooms: {
    may: anyone,
    // Each search reads one label, so quick and friendly rooms never come mixed.
    search: ({ quickMatch }) => ({
      index: { ...FALLING, label: quickMatch ? LABELS.quick : LABELS.friendly },
    }),
  },
  roomsByCode: { may: anyone, search: ({ code }) => ({ index: { ...FALLING, column: 'b', label: code } }) },
  ownRooms: { may: self, search: ({ uid }) => ({ owner: uid }) },
  rejoins: hostsList,
  spectators: hostsList,
  hostSignals: signals,
  guestSignals: signals,
  chatInbox: { may: self, search: ({ roomId, uid }) => ({ within: [roomId, uid], index: FALLING }) },

  rankedQueue: {
    may: anyone,
    search({ band }) {
      // The test is for `undefined`, so a band of 0 would still count as a band. Without one, the
      // search runs over the whole queue in column a. Either way only entries within
      // `RANKED_QUEUE_MS` are asked for.
      const place =
        band === undefined ? FALLING : { ...FALLING, column: 'b' as const, label: searchingIn(band) };
      return { index: { ...place, lastMs: RANKED_QUEUE_MS } };
    },
  },
  rankedLobbies: {
    may: self,
    // The two sides of a match are filed in separate columns, so one query finds the asker's
    // lobbies on one side only. Side p1 with uid u searches column a for label u.
    search: ({ uid, side }) => ({ index: { ...FALLING, column: side === 'p1' ? 'a' : 'b', label: uid } }),
  },
  rankedHistory: { may: self, search: ({ uid, after }) => ({ within: [uid], index: { ...FALLING, after } }) },
  leaderboard: {
    may: anyone,
    // Ordering by rp reads column a and the other order column b, both within one season.
    search: ({ season, by, above, after }) => ({
      within: [season],
      index: { ...FALLING, column: by === 'rp' ? 'a' : 'b', above, after },
    }),
  },
  leaderboardByIds: { may: anyone, search: ({ season, uids }) => ({ within: [season], ids: uids }) },
  hauntedSpeedBoard: { may: anyone, search: () => ({ index: RISING }) },
};
