// The one way in which a match pays, whatever its kind.
import type { Random } from '../../core/chance';
import type { SaveRecord } from '../save-record';
import { accountOf, isPaid, keepAccount, type MatchEnds, type MatchKind, type MatchSeat } from './accounts';
import {
  type EventSettlement,
  type SantaSettlement,
  settleBushWar,
  settleHeist,
  settleMutation,
  settleSanta,
} from './settle-event';
import { type ShowdownSettlement, settleShowdown } from './settle-showdown';

export interface Settlements {
  showdown: ShowdownSettlement;
  heist: EventSettlement;
  bushwar: EventSettlement;
  mutation: EventSettlement;
  santa: SantaSettlement;
}

interface Circumstances {
  now: number;
  tzOffsetMin: number;
  rng: Random;
}

const RULES: {
  [Kind in MatchKind]: (
    save: SaveRecord,
    end: MatchEnds[Kind],
    circumstances: Circumstances & { advance?: MatchEnds['showdown'] },
  ) => Settlements[Kind];
} = {
  showdown: (save, end, circumstances) => settleShowdown(save, { ...end, ...circumstances }),
  heist: (save, end, circumstances) => settleHeist(save, end, { ...end, ...circumstances }),
  bushwar: (save, end, circumstances) => settleBushWar(save, end, { ...end, ...circumstances }),
  mutation: (save, end, circumstances) => settleMutation(save, end, { ...end, ...circumstances }),
  santa: (save, end, circumstances) => settleSanta(save, end, { ...end, ...circumstances }),
};

/**
 * Null when the match is paid already. One that broke off pays a first part; when it comes to an end after all, the rest
 * is due. `seat` is where its host would tell that.
 */
export function bookMatch<Kind extends MatchKind>(
  save: SaveRecord,
  { id, seat }: { id: string; seat?: MatchSeat },
  kind: Kind,
  end: MatchEnds[Kind],
  circumstances: Circumstances,
): Settlements[Kind] | null {
  const account = accountOf(save, id);
  const advance = account?.advance;
  const isCutShort = 'isCutShort' in end && end.isCutShort;
  if (isPaid(account) || (advance && isCutShort)) return null;
  const settled = RULES[kind](save, end, { ...circumstances, advance });
  save.lastMatch = id;
  keepAccount(save, {
    id,
    at: circumstances.now,
    ...(isCutShort && seat && { advance: { ...end, ...seat } }),
  });
  return settled;
}
