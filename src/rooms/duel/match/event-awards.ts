// The awards of the event modes. Each books its match into the save at once, and returns the showing of it.
import { mvNow } from '../../../base/platform/clock';
import { type CreatureRecord, creatureByUid, creatureLabel, grant, S, save } from '../../../base/save';
import { rnd } from '../../../base/ui/chance';
import { noteHomeGreet } from '../../../base/ui/feel';
import { toast } from '../../../base/ui/overlays';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { fmtInt, t } from '../../../game/core/texts';
import { type RankInfo, rankOf } from '../../../game/meta/rank-ladder';
import type { BushWarSummary, HeistSummary, MutationSummary } from '../../../game/meta/result-state';
import { GAME_XP_MULT, gainCreatureXp, seasonXpBoost } from '../../../game/rules/economy';
import { MVResultFX, showRankUpAnimation } from '../results';
import type { ArenaResultContext } from '../results/types';
import { currentTurn } from '../state';
import { bushWarPay, type EventPay, heistPay, mutationPay, type Outcome } from './event-pay';
import { guardResults } from './failures';
import { creaturePlate, rankGained, showResults, soundOutcome } from './hand-off';
import { addRankXp, addSeasonXp } from './rewards';

export interface AwardOptions {
  /** The creature that fought. */
  uid: string;
  close(): void;
  again(): void;
}

export type Award<Summary> = (summary: Summary, options: AwardOptions) => () => void;

interface Booking extends EventPay {
  creature: CreatureRecord | undefined;
  creatureLeveled: boolean;
  oldTro: number;
  newTro: number;
}

interface ShownResult extends Booking {
  place: number;
  rankedUp?: RankInfo | null;
  rankXp?: number;
}

const DELAY_MS = { levelToast: 300, heistResult: 650, result: 700 };
const HEADLINES = {
  heist: { win: 'modes.heist.won', draw: 'modes.result.draw', loss: 'modes.heist.lost' },
  bush: { win: 'modes.bush.won', draw: 'modes.result.draw', loss: 'modes.bush.lost' },
} as const;
const SUB_LINES = { draw: 'modes.result.tied', loss: 'modes.result.close' } as const;

export function heistAward(summary: HeistSummary, options: AwardOptions): () => void {
  const booked = book(heistPay(summary, rnd), options);
  const { outcome, creature, oldTro, newTro } = booked;
  const rankXp = addRankXp(oldTro);
  const rankedUp = rankGained(oldTro, newTro);
  save();
  const showTeamResult = () =>
    showBooking({ ...booked, place: teamPlace(outcome), rankedUp, rankXp }, options, {
      ...teamTexts('heist', outcome),
      score: { a: summary.score.A, b: summary.score.B, label: t('modes.heist.score') },
      extraTiles: [
        { v: fmtInt(summary.st.caps), l: t('modes.heist.captures') },
        { v: fmtInt(summary.st.returns), l: t('modes.heist.returns') },
      ],
    });
  return () => {
    greetTeamOutcome(outcome);
    if (creature && booked.creatureLeveled) {
      const levelUp = t('modes.result.leveled', { name: creatureLabel(creature), lvl: creature.lvl });
      later(DELAY_MS.levelToast, () => toast(levelUp));
    }
    later(DELAY_MS.heistResult, () =>
      rankedUp
        ? showRankUpAnimation(rankOf(oldTro), rankedUp, whileCurrent(showTeamResult))
        : showTeamResult(),
    );
  };
}

export function bushWarAward(summary: BushWarSummary, options: AwardOptions): () => void {
  const booked = book(bushWarPay(summary), options);
  const { outcome, oldTro, newTro } = booked;
  return () => {
    greetTeamOutcome(outcome);
    later(DELAY_MS.result, () =>
      showBooking({ ...booked, place: teamPlace(outcome), tro: newTro - oldTro }, options, {
        ...teamTexts('bush', outcome),
        score: { a: summary.myTeamKills, b: summary.theirKills, label: t('modes.bush.score') },
        extraTiles: [{ v: fmtInt(summary.myTeamKills), l: t('modes.bush.kos') }],
      }),
    );
  };
}

export function mutationAward(summary: MutationSummary, options: AwardOptions): () => void {
  const { won, place, total, winnerName } = summary;
  S.matchesPlayed += 1;
  const booked = book(mutationPay(summary), options);
  const showPlace = () =>
    showBooking({ ...booked, place, tro: booked.newTro - booked.oldTro }, options, {
      total,
      modeLabel: t('modes.mutation.label'),
      ...(winnerName && { sub: t('modes.mutation.winner', { name: winnerName }) }),
    });
  const showWheel = () => {
    MVResultFX.run(1, total);
    MV.showMutationWheel?.(booked.tro, booked.oldTro, options.close, options.again);
  };
  return () => {
    soundOutcome(won);
    later(DELAY_MS.result, won && MV.showMutationWheel ? showWheel : showPlace);
  };
}

/** Saves. The answer's `seasonXp` is what was added, boost included. */
function book(pay: EventPay, { uid }: AwardOptions): Booking {
  const creature = creatureByUid(uid);
  const oldTro = S.trophies;
  const seasonXp = seasonXpBoost(pay.seasonXp, mvNow());
  S.trophies = Math.max(0, oldTro + pay.tro);
  if (pay.outcome === 'win') S.wins += 1;
  if (pay.outcome === 'loss') S.losses += 1;
  addSeasonXp(seasonXp);
  const creatureLeveled = pay.creatureXp > 0 && gainCreatureXp(creature, pay.creatureXp * GAME_XP_MULT);
  grant(pay.reward);
  attempt('match.reward.stats', () => countStatistics(pay, creature));
  return { ...pay, seasonXp, creature, creatureLeveled, oldTro, newTro: S.trophies };
}

function countStatistics({ outcome, kills, tro }: EventPay, creature: CreatureRecord | undefined): void {
  if (creature) MV.trackCreatureTrophies?.(creature, tro);
  MV.bumpStat?.('battles');
  if (outcome === 'win') MV.bumpStat?.('wins');
  if (kills > 0) MV.bumpStat?.('kos', kills);
  if (tro > 0) MV.bumpStat?.('trophies', tro);
}

function showBooking(result: ShownResult, { close, again }: AwardOptions, texts: ArenaResultContext): void {
  const { place, kills, reward, tro, oldTro, newTro, rankedUp = null, rankXp = 0, seasonXp } = result;
  const context = { ...texts, ...creaturePlate(result.creature), onClose: close, onAgain: again };
  showResults(place, kills, reward, tro, oldTro, newTro, rankedUp, rankXp, seasonXp, false, context);
}

function teamTexts(mode: keyof typeof HEADLINES, outcome: Outcome): ArenaResultContext {
  return {
    total: 2,
    draw: outcome === 'draw',
    modeLabel: t(`modes.${mode}.label`),
    headline: t(HEADLINES[mode][outcome]),
    sub: t(outcome === 'win' ? `modes.${mode}.wonSub` : SUB_LINES[outcome]),
  };
}

function teamPlace(outcome: Outcome): number {
  return outcome === 'win' ? 1 : 2;
}

function greetTeamOutcome(outcome: Outcome): void {
  if (outcome === 'draw') return;
  soundOutcome(outcome === 'win');
  noteHomeGreet(outcome === 'win');
}

function later(ms: number, show: () => void): void {
  setTimeout(whileCurrent(show), ms);
}

/** A player who has left meanwhile is not pulled back. */
function whileCurrent(show: () => void): () => void {
  const isCurrent = currentTurn();
  return () => isCurrent() && guardResults(show);
}
