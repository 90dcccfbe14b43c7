// When a type factor is far enough from 1 to tell the player about it.

type Matchup = 'strong' | 'weak' | 'even';

export function matchupOf(factor: number): Matchup {
  if (factor > 1.2) return 'strong';
  return factor < 0.78 ? 'weak' : 'even';
}

/** Any edge at all: enough for the aim lock and the coach. */
export function hasEdge(factor: number): boolean {
  return factor > 1.01;
}
