// The results of the event modes: what was booked, and only then shown.
import { displayName } from '../../../base/save';
import { toast } from '../../../base/ui/overlays';
import { MV } from '../../../game/core/registry';
import { fmtInt, t } from '../../../game/core/texts';
import type { MatchEnds, MatchKind } from '../../../game/meta/matches/accounts';
import type { Outcome } from '../../../game/meta/matches/event-pay';
import type { Settlements } from '../../../game/meta/matches/pay';
import type { EventSettlement, SantaSettlement } from '../../../game/meta/matches/settle-event';
import { type RankInfo, rankOf } from '../../../game/meta/rank-ladder';
import { GAME_XP_MULT } from '../../../game/rules/economy';
import { wasClose } from '../../../game/wire/match-modes';
import type { WaysOut } from '../needs';
import { celebrate, showRankUpAnimation, showResults } from '../results';
import { showBackdropAhead, toneOf } from '../results/backdrop';
import type { ArenaResultContext } from '../results/types';
import { showSantaResult } from '../santa/results';
import { currentTurn } from '../state';
import type { PlayedMatch } from '../types';
import { guardResults } from './failures';
import { creaturePlate, rankGained, soundOutcome, trophyChange } from './hand-off';
import { payMatch } from './rewards';

/**
 * Books a finished event match and then shows its result. Payment comes first and throws if
 * nothing was booked, so the screens work on settled numbers. The kind picks its own showing,
 * which prepares the backdrop at once and opens the result after a pause. Delayed steps are tied
 * to the turn in which they were scheduled and are dropped if that turn is over.
 */
export type EventKind = Exclude<MatchKind, 'showdown'>;

/**
 * A settlement with what only the screen needs; a missing rankedUp is passed on as null.
 */
interface ShownResult extends EventSettlement {
  place: number;
  rankedUp?: RankInfo | null;
}

/**
 * The level toast comes at 300 ms, ahead of the results at 650 or 700, so that it is up before
 * they open.
 */
const DELAY_MS = { levelToast: 300, heistResult: 650, result: 700 };
const HEADLINES = {
  heist: { win: 'modes.heist.won', draw: 'modes.result.draw', loss: 'modes.heist.lost' },
  bush: { win: 'modes.bush.won', draw: 'modes.result.draw', loss: 'modes.bush.lost' },
} as const;

/** What each event mode shows of a match that is paid. */
const SHOWINGS: {
  /**
   * Ties each kind to its own end and settlement types, so a new kind does not compile until it
   * has a showing.
   */
  [Kind in EventKind]: (end: MatchEnds[Kind], booked: Settlements[Kind], ways: WaysOut) => void;
} = { heist: showHeist, bushwar: showBushWar, mutation: showMutation, santa: showSanta };

/** Throws when the match could not be booked. */
export function payAndShowEvent<Kind extends EventKind>(
  match: PlayedMatch,
  kind: Kind,
  end: MatchEnds[Kind],
  ways: WaysOut,
): void {
  const booked = payMatch(match, kind, end);
  if (!booked) throw new Error('the match could not be booked');
  SHOWINGS[kind](end, booked, ways);
}

function showHeist(end: MatchEnds['heist'], booked: EventSettlement, ways: WaysOut): void {
  const { outcome, oldTro, newTro } = booked;
  const { score, deeds } = end;
  const rankedUp = rankGained(oldTro, newTro);
  // Kept as a function because it runs either straight after the pause or when the rank animation
  // is done.
  const showTeamResult = () =>
    showBooking({ ...booked, place: teamPlace(outcome), rankedUp }, ways, {
      ...teamTexts('heist', outcome, score.mine, score.theirs),
      ...(ways.party && { modeLabel: t('modes.heist.party') }),
      extraTiles: [
        { value: fmtInt(deeds.caps), label: t('modes.heist.captures') },
        { value: fmtInt(deeds.returns), label: t('modes.heist.returns') },
      ],
    });
  greetTeamOutcome(outcome);
  toastLevelUp(booked);
  // The result is wrapped a second time on the way through the animation, since the player can
  // also leave while that plays.
  later(DELAY_MS.heistResult, () =>
    rankedUp ? showRankUpAnimation(rankOf(oldTro), rankedUp, whileCurrent(showTeamResult)) : showTeamResult(),
  );
}

function showBushWar(end: MatchEnds['bushwar'], booked: EventSettlement, ways: WaysOut): void {
  const { outcome } = booked;
  const { myTeamKills, theirKills } = end;
  greetTeamOutcome(outcome);
  later(DELAY_MS.result, () =>
    showBooking({ ...booked, place: teamPlace(outcome) }, ways, {
      ...teamTexts('bush', outcome, myTeamKills, theirKills),
      extraTiles: [{ value: fmtInt(myTeamKills), label: t('modes.bush.kos') }],
    }),
  );
}

function showMutation(end: MatchEnds['mutation'], booked: EventSettlement, ways: WaysOut): void {
  const { won, place, total, winnerName } = end;
  const showPlace = () =>
    showBooking({ ...booked, place }, ways, {
      total,
      modeLabel: t('modes.mutation.label'),
      ...(winnerName && { sub: t('modes.mutation.winner', { name: winnerName }) }),
    });
  // The wheel gets the ways out directly, because it stands in for the results that would
  // otherwise carry them.
  const showWheel = () => {
    celebrate(1, total);
    MV.world.showMutationWheel({ oldTrophies: booked.oldTro, close: ways.close, again: ways.again });
  };
  // The tone follows the place among all players here, not the win or loss of a team.
  showBackdropAhead(toneOf(place, total));
  soundOutcome(won);
  // Only a winner gets the wheel; everyone else goes to the ordinary results with their place.
  later(DELAY_MS.result, won ? showWheel : showPlace);
}

function showSanta(end: MatchEnds['santa'], booked: SantaSettlement, ways: WaysOut): void {
  greetTeamOutcome(booked.outcome);
  toastLevelUp(booked);
  later(DELAY_MS.result, () => showSantaResult(end, booked, ways));
}

function toastLevelUp({ creature, creatureLeveled }: EventSettlement): void {
  if (!creature || !creatureLeveled) return;
  // The text is made now and not in the delayed call, so it names the level this match led to even
  // if the creature changes before the toast.
  const levelUp = t('modes.result.leveled', { name: displayName(creature), lvl: creature.lvl });
  later(DELAY_MS.levelToast, () => toast(levelUp));
}

function showBooking(result: ShownResult, ways: WaysOut, texts: ArenaResultContext): void {
  const { close, again, party, rematch, chat } = ways;
  const { place, kills, reward, oldTro, newTro, rankedUp = null, rankXp, seasonXp } = result;
  // Outside a party this holds no object, and spreading it below adds nothing, so rematch and chat
  // stay out of the context.
  const inParty = party && { hideAgain: true, closeLabel: t('modes.result.continue'), rematch, chat };
  // Later entries win: a party or creature field replaces a text of the same name, and the two
  // callbacks at the end cannot be overridden.
  const context = {
    ...texts,
    ...inParty,
    ...creaturePlate(result.creature),
    creatureXp: result.creatureXp * GAME_XP_MULT,
    onClose: close,
    onAgain: again,
  };
  const trophies = { ...trophyChange(oldTro, newTro), rankedUp };
  // Nothing is pending, because the booking was done before any showing began.
  showResults({ place, kos: kills, reward, ...trophies, rankXp, seasonXp, pending: false, context });
}

function teamTexts(
  mode: keyof typeof HEADLINES,
  outcome: Outcome,
  mine: number,
  theirs: number,
): ArenaResultContext {
  // Only the loss depends on the score: wasClose chooses between a line for a narrow defeat and
  // one that looks to the next match.
  const subLines = {
    win: `modes.${mode}.wonSub`,
    draw: 'modes.result.tied',
    loss: wasClose(mine, theirs) ? 'modes.result.close' : 'modes.result.nextTime',
  } as const;
  // Two teams make a total of 2, which goes with the places 1 and 2 that teamPlace gives.
  return {
    total: 2,
    draw: outcome === 'draw',
    modeLabel: t(`modes.${mode}.label`),
    headline: t(HEADLINES[mode][outcome]),
    sub: t(subLines[outcome]),
    score: { a: mine, b: theirs, label: t(`modes.${mode}.score`) },
  };
}

/**
 * A draw is place 2 as well, so it has to be passed on separately wherever it must not look like a
 * loss.
 */
function teamPlace(outcome: Outcome): number {
  return outcome === 'win' ? 1 : 2;
}

/** What fills the pause between a team match and its results. */
function greetTeamOutcome(outcome: Outcome): void {
  showBackdropAhead(toneOf(teamPlace(outcome), 2, outcome === 'draw'));
  // A draw gets its backdrop but no sound, and the pedestal is not told of it.
  if (outcome === 'draw') return;
  soundOutcome(outcome === 'win');
  MV.MVPedestal?.noteResult(outcome === 'win');
}

function later(ms: number, show: () => void): void {
  // The wrapper is made before the wait, so it remembers the turn of the match that just ended and
  // not the one current when the timer fires.
  setTimeout(whileCurrent(show), ms);
}

/** A player who has left meanwhile is not pulled back. */
function whileCurrent(show: () => void): () => void {
  // Read once while wrapping; reading it inside the returned function would make the check pass
  // for whatever turn is running by then.
  const isCurrent = currentTurn();
  return () => isCurrent() && guardResults(show);
}
