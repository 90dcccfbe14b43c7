// Which set of props a match gets. A plain Showdown gets none.
import { own } from '../../../game/core/own';
import type { DuelState } from '../../../game/sim';
import type { MatchModeId } from '../../../game/wire/match-modes';

export type ModePropsKind = 'heist' | 'bushwar' | 'elementwar' | 'living' | 'mutation' | 'duel';

const MODE_PROPS_KINDS = {
  heist: 'heist',
  bushwar: 'bushwar',
  elementwar: 'elementwar',
  livingarena: 'living',
  mutation: 'mutation',
  duel: 'duel',
  ranked: 'duel',
  practice: 'duel',
  crates: 'duel',
  tutorial: 'duel',
} as const satisfies Record<string, ModePropsKind>;

/**
 * A listed mode id wins over the state. Without one, or with an id not in the table, the state's
 * own signs decide, and those never yield `duel`.
 */
export function modePropsKind(state: DuelState, modeId?: MatchModeId | null): ModePropsKind | undefined {
  return own(MODE_PROPS_KINDS, modeId) ?? kindOfState(state);
}

/**
 * The first match wins, so the order matters: a heist played on a bushfield gets the `heist`
 * props, not those of `bushwar`.
 */
function kindOfState({ rules, arena, elemZones }: DuelState): ModePropsKind | undefined {
  if (rules?.heist) return 'heist';
  if (arena.kind === 'bushfield') return 'bushwar';
  if (elemZones) return 'elementwar';
  if (rules?.livingArena) return 'living';
  return rules?.mutation ? 'mutation' : undefined;
}
