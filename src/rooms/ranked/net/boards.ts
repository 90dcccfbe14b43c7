// Reading the season's leaderboard.
import { type Backend, type Fields, type Found, query } from '../../../base/backend';
import type { End } from '../../../base/platform/lifetime';
import { rankedFoldOn } from '../../../game/rules/economy';

export type BoardEntry = Fields<'leaderboardEntry'>;

const DELETED_NAMES = ['', 'deleted trainer', 'deleted account'];
/** They make up for the rows that cleaning takes out. */
const SPARE_ROWS = 20;
const IDS_A_QUERY = 30;
const MOST_READ_ABOVE = 300;

function rankKey(): 'trophies' | 'rp' {
  return rankedFoldOn() ? 'trophies' : 'rp';
}

export function watchTopGlobal(
  backend: Backend,
  season: string,
  limit: number,
  onRows: (entries: BoardEntry[]) => void,
  onFailure: () => void,
): End {
  const top = query('leaderboard', { season, by: rankKey() }, limit + SPARE_ROWS);
  return backend.watchList(
    top,
    ({ rows }) => onRows(cleanEntries(inOrder(rows, backend.uid), [backend.uid]).slice(0, limit)),
    onFailure,
  );
}

export async function friendsRanking(
  backend: Backend,
  season: string,
  friendUids: readonly string[],
): Promise<BoardEntry[]> {
  const known = [backend.uid, ...friendUids];
  const waiting = [...known];
  const reads = [];
  while (waiting.length)
    reads.push(backend.list(query('leaderboardByIds', { season, uids: waiting.splice(0, IDS_A_QUERY) })));
  return cleanEntries(inOrder((await Promise.all(reads)).flat(), backend.uid), known);
}

/** The player leads those with the same score: the position that the board tells counts only who is better. */
function inOrder(rows: readonly Found<'leaderboardEntry'>[], ownUid: string): Found<'leaderboardEntry'>[] {
  const score = ({ fields }: Found<'leaderboardEntry'>) => fields[rankKey()] ?? 0;
  const isOwn = ({ id }: Found<'leaderboardEntry'>) => Number(id === ownUid);
  return [...rows].sort((one, other) => score(other) - score(one) || isOwn(other) - isOwn(one));
}

/** Near the top, deleted and double names do not push the player down. */
export async function myGlobalRank(backend: Backend, season: string, score: number): Promise<number> {
  const ahead = { season, by: rankKey(), above: score };
  const count = await backend.count(query('leaderboard', ahead));
  if (count >= MOST_READ_ABOVE) return count + 1;
  return cleanEntries(await backend.list(query('leaderboard', ahead, MOST_READ_ABOVE))).length + 1;
}

/**
 * Of strangers with one name only the best is listed: most are one player with several accounts. Those in `known` are
 * looked for, and stay whatever their names.
 */
function cleanEntries(
  rows: readonly Found<'leaderboardEntry'>[],
  known: readonly string[] = [],
): BoardEntry[] {
  const seen = new Set<string>();
  return rows.flatMap(({ id, fields }) => {
    const name = (fields.nameLower || fields.name).trim().toLowerCase();
    if (DELETED_NAMES.includes(name) || (seen.has(name) && !known.includes(id))) return [];
    seen.add(name);
    return [fields];
  });
}
