// How a match is told: the title of a victory, and the tip after a loss.
import { pickOne } from '../../../game/core/chance';
import { funFlags } from '../../../game/core/flags';
import { t } from '../../../game/core/texts';
import type { MatchStats } from '../../../game/meta/result-state';
import type { ResultOutcome } from '../../../game/meta/streak';
import type { VictoryClass } from './types';

/**
 * The `Pct` values are shares from 0 to 1, and `dominatingMinDealt` is an amount of damage.
 */
const CLASSIFY = {
  comebackHpPct: 0.3,
  flawlessLostPct: 0.1,
  closeHpPct: 0.15,
  dominatingRatio: 2,
  dominatingMinDealt: 150,
  streakMin: 3,
};

const PAYING_PLACES = 4;

export function classifyVictory(stats: MatchStats, outcome: ResultOutcome): VictoryClass {
  const { minHpPct: lowest, dmgDealt: dealt, dmgTaken: taken } = stats;
  // The damage must reach both the fixed minimum and twice the damage taken. With 100 taken the
  // bar is 200; with 10 taken it stays at 150. Unknown damage on either side never counts.
  const dominated =
    dealt !== null &&
    taken !== null &&
    dealt >= Math.max(CLASSIFY.dominatingMinDealt, CLASSIFY.dominatingRatio * Math.max(1, taken));
  // The first entry that holds gives the title, so the order ranks them. A win on a streak of 5
  // whose health once fell to 0.2 is a comeback, not a streak.
  const candidates: [VictoryClass['id'], holds: boolean][] = [
    ['first', outcome.firstWin],
    ['comeback', lowest !== null && lowest < CLASSIFY.comebackHpPct],
    ['flawless', lowest !== null && lowest >= 1 - CLASSIFY.flawlessLostPct],
    ['pb', outcome.isPersonalBest],
    ['streak', outcome.streak >= CLASSIFY.streakMin],
    ['dominating', dominated],
    ['close', stats.hpPct < CLASSIFY.closeHpPct],
  ];
  const id = candidates.find(([, holds]) => holds)?.[0] ?? 'win';
  return { id, title: t(`results.victory.${id}`) };
}

/**
 * Two tips answer what happened: no knock-outs, then a place below the paying ones. Otherwise one
 * is drawn at random. Missing stats skip the first check, since only a real 0 matches.
 */
export function pickTip(stats: MatchStats | null | undefined, place: number, total: number): string {
  if (stats?.kills === 0) return t('results.tip.charge');
  if (total > PAYING_PLACES && place > PAYING_PLACES) return t('results.tip.top4');
  const bigMove = funFlags.on('specials') ? 'special' : 'super';
  const known = ['cover', 'bush', 'aim', 'water', 'charge', bigMove, 'top4', 'types', 'move'] as const;
  // Two sides have no places.
  const tips = known.filter((tip) => tip !== 'top4' || total > PAYING_PLACES);
  return t(`results.tip.${pickOne(Math.random, tips)}`);
}
