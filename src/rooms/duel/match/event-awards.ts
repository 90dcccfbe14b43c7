// The awards of the event modes. Each books its match into the save at once, and returns the showing of it.
import { mvNow } from '../../../base/platform/clock';
import { announceLevels, displayName, type SaveRecord, updateSave } from '../../../base/save';
import { rnd } from '../../../base/ui/chance';
import { toast } from '../../../base/ui/overlays';
import { MV } from '../../../game/core/registry';
import { fmtInt, t } from '../../../game/core/texts';
import type { Outcome } from '../../../game/meta/matches/event-pay';
import {
  type EventSettlement,
  type EventTerms,
  settleBushWar,
  settleHeist,
  settleMutation,
} from '../../../game/meta/matches/settle-event';
import { type RankInfo, rankOf } from '../../../game/meta/rank-ladder';
import type { BushWarSummary, HeistSummary, MutationSummary } from '../../../game/meta/result-state';
import { GAME_XP_MULT } from '../../../game/rules/economy';
import type { WaysOut } from '../needs';
import { celebrate, showRankUpAnimation, showResults } from '../results';
import { showBackdropAhead, toneOf } from '../results/backdrop';
import type { ArenaResultContext } from '../results/types';
import { currentTurn } from '../state';
import { guardResults } from './failures';
import { creaturePlate, rankGained, soundOutcome, trophyChange } from './hand-off';

export interface AwardOptions extends WaysOut {
  /** The creature that fought. */
  uid?: string;
}

export type Award<Summary> = (summary: Summary, options: AwardOptions) => () => void;

interface ShownResult extends EventSettlement {
  place: number;
  rankedUp?: RankInfo | null;
}

export const RESULT_DELAY_MS = 700;
const DELAY_MS = { levelToast: 300, heistResult: 650 };
const HEADLINES = {
  heist: { win: 'modes.heist.won', draw: 'modes.result.draw', loss: 'modes.heist.lost' },
  bush: { win: 'modes.bush.won', draw: 'modes.result.draw', loss: 'modes.bush.lost' },
} as const;
const SUB_LINES = { draw: 'modes.result.tied', loss: 'modes.result.close' } as const;

export function heistAward(summary: HeistSummary, options: AwardOptions): () => void {
  const booked = book(options, (save, terms) => settleHeist(save, summary, terms));
  const { outcome, oldTro, newTro } = booked;
  const rankedUp = rankGained(oldTro, newTro);
  const showTeamResult = () =>
    showBooking({ ...booked, place: teamPlace(outcome), rankedUp }, options, {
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
  const booked = book(options, (save, terms) => settleBushWar(save, summary, terms));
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
  const booked = book(options, (save, terms) => settleMutation(save, summary, terms));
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

export function toastLevelUp({ creature, creatureLeveled }: EventSettlement): void {
  if (!creature || !creatureLeveled) return;
  const levelUp = t('modes.result.leveled', { name: displayName(creature), lvl: creature.lvl });
  later(DELAY_MS.levelToast, () => toast(levelUp));
}

/** Books the match by its mode's rule. When that fails, it throws, nothing is booked, and it may be tried again. */
export function book<Settlement extends EventSettlement>(
  { uid, party }: AwardOptions,
  settle: (save: SaveRecord, terms: EventTerms) => Settlement,
): Settlement {
  const now = mvNow();
  const terms = { uid, party, now, tzOffsetMin: new Date(now).getTimezoneOffset(), rng: rnd };
  const booked: Settlement[] = [];
  updateSave((save) => booked.push(settle(save, terms)));
  const [settlement] = booked;
  if (!settlement) throw new Error('the match could not be booked');
  announceLevels(settlement.levelsGained);
  return settlement;
}

function showBooking(result: ShownResult, options: AwardOptions, texts: ArenaResultContext): void {
  const { close, again, party, rematch, chat } = options;
  const { place, kills, reward, oldTro, newTro, rankedUp = null, rankXp, seasonXp } = result;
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
