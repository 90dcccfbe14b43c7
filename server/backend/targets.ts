// A document or a query in the one form that reading, listing and watching share.
import { isRecord } from '../../src/game/core/records';
import type { DocumentRef } from '../../src/game/wire/backend/paths';
import { QUERIES, type QueryName } from '../../src/game/wire/backend/queries';
import { type AskedQuery, checked } from './frames';
import { RULES } from './rules';
import { QUERY_RULES } from './rules/queries';
import type { Verdict } from './rules/rule';
import type { Reader, Row } from './store';
import { pathOf } from './store/kinds';
import { topicsOfSearch } from './store/search';

export interface Target {
  /** Its kind or its query, for a refusal. */
  name: string;
  /** The same for all who ask for the same. */
  key: string;
  topics: string[];
  /** A list that the whole game writes to. */
  isBoard: boolean;
  mayRead(uid: string, reader: Reader): Verdict;
  rows(reader: Reader): Promise<Row[]>;
}

const BOARDS: readonly QueryName[] = [
  'openRooms',
  'roomsByCode',
  'rankedQueue',
  'leaderboard',
  'hauntedSpeedBoard',
];

export function documentTarget(ref: DocumentRef): Target {
  const path = pathOf(ref);
  return {
    name: ref.kind,
    key: path,
    topics: [path],
    isBoard: false,
    mayRead: (uid, reader) => RULES[ref.kind].read({ uid, ids: ref.ids, reader }),
    async rows(reader) {
      const row = await reader.row(ref);
      return row ? [row] : [];
    },
  };
}

export function queryTarget<Name extends QueryName>(
  asked: AskedQuery & { name: Name },
): Target & { count(reader: Reader): Promise<number> } {
  const name: Name = asked.name;
  const { kind, most, values: schema } = QUERIES[name];
  const values = inOneForm(checked(schema, asked.values, name));
  const limit = Math.min(asked.limit ?? most, most);
  const rule = QUERY_RULES[name];
  const search = { kind, ...rule.search(values) };
  return {
    name,
    key: JSON.stringify([name, values, limit]),
    topics: limit ? topicsOfSearch(search) : [],
    isBoard: BOARDS.includes(name),
    mayRead: (uid, reader) => rule.may(values, { uid, reader }),
    rows: (reader) => reader.rows(search, limit),
    count: (reader) => reader.countList(search),
  };
}

/** The ids of a query are a set: in another order, or twice, they are still the same question. */
function inOneForm<Values>(values: Values): Values {
  if (!isRecord(values) || !Array.isArray(values.uids)) return values;
  return { ...values, uids: [...new Set(values.uids)].sort() };
}
