// The awards of the event modes. Each books its match into the save at once, and returns the showing of it.
import { mvNow } from '../../../base/platform/clock';
import { type CreatureRecord, creatureByUid, displayName, grant, S, save } from '../../../base/save';
import { rnd } from '../../../base/ui/chance';
import { toast } from '../../../base/ui/overlays';
import { MV } from '../../../game/core/registry';
import { fmtInt, t } from '../../../game/core/texts';
import { countMatch } from '../../../game/meta/progression/stats';
import { type RankInfo, rankOf } from '../../../game/meta/rank-ladder';
import type { BushWarSummary, HeistSummary, MutationSummary } from '../../../game/meta/result-state';
import type { Reward } from '../../../game/meta/save-record';
import { earnSpin } from '../../../game/meta/world/wheel';
import {
  bumpDaily,
  GAME_XP_MULT,
  gainCreatureXp,
  partyHeistReward,
  seasonXpBoost,
} from '../../../game/rules/economy';
import type { WaysOut } from '../needs';
import { celebrate, showRankUpAnimation, showResults } from '../results';
import { showBackdropAhead, toneOf } from '../results/backdrop';
import type { ArenaResultContext } from '../results/types';
import { currentTurn } from '../state';
import { bushWarPay, type EventPay, heistPay, mutationPay, type Outcome } from './event-pay';
import { guardResults } from './failures';
import { creaturePlate, rankGained, soundOutcome, trophyChange } from './hand-off';
import { addRankXp, addSeasonXp } from './rewards';

export interface AwardOptions extends WaysOut {
  /** The creature that fought. */
  uid?: string;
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

export const RESULT_DELAY_MS = 700;
const DELAY_MS = { levelToast: 300, heistResult: 650 };
const HEADLINES = {
  heist: { win: 'modes.heist.won', draw: 'modes.result.draw', loss: 'modes.heist.lost' },
  bush: { win: 'modes.bush.won', draw: 'modes.result.draw', loss: 'modes.bush.lost' },
} as const;
const SUB_LINES = { draw: 'modes.result.tied', loss: 'modes.result.close' } as const;

export function heistAward(summary: HeistSummary, options: AwardOptions): () => void {
  const pay = heistPay(summary, rnd);
  const booked = book(options.party ? { ...pay, reward: partyCut('partyHeist')(pay.reward) } : pay, options);
  const { outcome, oldTro, newTro } = booked;
  const rankXp = addRankXp(oldTro);
  const rankedUp = rankGained(oldTro, newTro);
  save();
  const showTeamResult = () =>
    showBooking({ ...booked, place: teamPlace(outcome), rankedUp, rankXp }, options, {
      ...teamTexts('heist', outcome),
      ...(options.party && { modeLabel: t('modes.heist.party') }),
      score: { a: summary.score.mine, b: summary.score.theirs, label: t('modes.heist.score') },
      extraTiles: [
        { value: fmtInt(summary.deeds.caps), label: t('modes.heist.captures') },
        { value: fmtInt(summary.deeds.returns), label: t('modes.heist.returns') },
      ],
    });
  return () => {
    greetTeamOutcome(outcome);
    toastLevelUp(booked);
    later(DELAY_MS.heistResult, () =>
      rankedUp
        ? showRankUpAnimation(rankOf(oldTro), rankedUp, whileCurrent(showTeamResult))
        : showTeamResult(),
    );
  };
}

export function bushWarAward(summary: BushWarSummary, options: AwardOptions): () => void {
  const booked = book(bushWarPay(summary), options);
  const { outcome } = booked;
  return () => {
    greetTeamOutcome(outcome);
    later(RESULT_DELAY_MS, () =>
      showBooking({ ...booked, place: teamPlace(outcome) }, options, {
        ...teamTexts('bush', outcome),
        score: { a: summary.myTeamKills, b: summary.theirKills, label: t('modes.bush.score') },
        extraTiles: [{ value: fmtInt(summary.myTeamKills), label: t('modes.bush.kos') }],
      }),
    );
  };
}

export function mutationAward(summary: MutationSummary, options: AwardOptions): () => void {
  const { won, place, total, winnerName } = summary;
  S.matchesPlayed += 1;
  if (won) earnSpin(S);
  const booked = book(mutationPay(summary), options);
  const showPlace = () =>
    showBooking({ ...booked, place }, options, {
      total,
      modeLabel: t('modes.mutation.label'),
      ...(winnerName && { sub: t('modes.mutation.winner', { name: winnerName }) }),
    });
  const showWheel = () => {
    celebrate(1, total);
    MV.world.showMutationWheel({ oldTrophies: booked.oldTro, close: options.close, again: options.again });
  };
  return () => {
    showBackdropAhead(toneOf(place, total));
    soundOutcome(won);
    later(RESULT_DELAY_MS, won ? showWheel : showPlace);
  };
}

/** Counts one more party match today, and answers with what that leaves of a reward. */
export function partyCut(key: 'partyHeist' | 'partySanta'): (reward: Reward) => Reward {
  const now = mvNow();
  const countToday = bumpDaily(S, key, now, new Date(now).getTimezoneOffset());
  return (reward) => partyHeistReward(reward, countToday);
}

export function toastLevelUp({ creature, creatureLeveled }: Booking): void {
  if (!creature || !creatureLeveled) return;
  const levelUp = t('modes.result.leveled', { name: displayName(creature), lvl: creature.lvl });
  later(DELAY_MS.levelToast, () => toast(levelUp));
}

/** Saves. The answer's `seasonXp` is what was added, boost included. */
export function book(pay: EventPay, { uid }: AwardOptions): Booking {
  const creature = creatureByUid(uid);
  const oldTro = S.trophies;
  const seasonXp = seasonXpBoost(pay.seasonXp, mvNow());
  S.trophies = Math.max(0, oldTro + pay.tro);
  if (pay.outcome === 'win') S.wins += 1;
  if (pay.outcome === 'loss') S.losses += 1;
  addSeasonXp(seasonXp);
  const creatureLeveled = pay.creatureXp > 0 && gainCreatureXp(creature, pay.creatureXp * GAME_XP_MULT);
  countMatch(S, { won: pay.outcome === 'win', kills: pay.kills, tro: pay.tro, creature });
  grant(pay.reward);
  return { ...pay, seasonXp, creature, creatureLeveled, oldTro, newTro: S.trophies };
}

function showBooking(result: ShownResult, options: AwardOptions, texts: ArenaResultContext): void {
  const { close, again, party, rematch, chat } = options;
  const { place, kills, reward, oldTro, newTro, rankedUp = null, rankXp = 0, seasonXp } = result;
  const inParty = party && { hideAgain: true, closeLabel: t('modes.result.continue'), rematch, chat };
  const context = {
    ...texts,
    ...inParty,
    ...creaturePlate(result.creature),
    creatureXp: result.creatureXp * GAME_XP_MULT,
    onClose: close,
    onAgain: again,
  };
  const trophies = { ...trophyChange(oldTro, newTro), rankedUp };
  showResults({ place, kos: kills, reward, ...trophies, rankXp, seasonXp, pending: false, context });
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

/** What fills the pause between a team match and its results. */
export function greetTeamOutcome(outcome: Outcome): void {
  showBackdropAhead(toneOf(teamPlace(outcome), 2, outcome === 'draw'));
  if (outcome === 'draw') return;
  soundOutcome(outcome === 'win');
  MV.MVPedestal?.noteResult(outcome === 'win');
}

export function later(ms: number, show: () => void): void {
  setTimeout(whileCurrent(show), ms);
}

/** A player who has left meanwhile is not pulled back. */
function whileCurrent(show: () => void): () => void {
  const isCurrent = currentTurn();
  return () => isCurrent() && guardResults(show);
}
