// What a Showdown adds to the player's win streak and best damage.
import type { SaveRecord } from './save-record';

export interface ResultOutcome {
  streak: number;
  isPersonalBest: boolean;
  firstWin: boolean;
}

/** Once for each match, after its win has been counted. `win` is null for neither. The very first damage is no record. */
export function recordOutcome(
  { resultsMeta, wins }: Pick<SaveRecord, 'resultsMeta' | 'wins'>,
  win: boolean | null,
  damageDealt: number,
): ResultOutcome {
  const isPersonalBest = damageDealt > resultsMeta.bestDmg && resultsMeta.bestDmg > 0;
  if (win !== null) resultsMeta.streak = win ? resultsMeta.streak + 1 : 0;
  resultsMeta.bestDmg = Math.max(resultsMeta.bestDmg, Math.round(damageDealt));
  return { streak: resultsMeta.streak, isPersonalBest, firstWin: win === true && wins === 1 };
}
