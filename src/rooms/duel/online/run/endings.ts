// The ways in which an online match ends for this player. Whichever comes first pays, and only that one.
import { MVFunnel } from '../../../../base/backend/funnel';
import { mvNow } from '../../../../base/platform/clock';
import { S } from '../../../../base/save';
import { reducedMotion } from '../../../../base/ui/feel';
import { html } from '../../../../base/ui/html';
import { funFlags } from '../../../../game/core/flags';
import { attempt } from '../../../../game/core/report';
import { t } from '../../../../game/core/texts';
import type { MatchEnds, MatchKind } from '../../../../game/meta/matches/accounts';
import type { MatchResultState } from '../../../../game/meta/result-state';
import { placementReward } from '../../../../game/rules/economy';
import type { NetFrame } from '../../../../game/wire/remote-view';
import { matchLog } from '../../host/log';
import { guardResults } from '../../match/failures';
import { noteOutcome, payAndShowResults, resultsContext, trophyChange } from '../../match/hand-off';
import { showBooked } from '../../match/left-over';
import { ownEnd, seatEnd } from '../../match/party-results';
import { oweMatch, showdownEnd } from '../../match/rewards';
import { leaveMatchHome } from '../../match/ways-on';
import { closeResults, showResults } from '../../results';
import { showBackdropAhead, toneOf } from '../../results/backdrop';
import type { Finish } from '../../types';
import { LONG_TOAST_MS, toast } from '../../util';
import { endKindOf, writeDropResults } from '../drop-results';
import { clearGuestRecord } from '../guest-record';
import { payLostMatch, showBrokenOff } from '../lost-match';
import { resultStateOf, type Standing, standingOf } from '../standing';
import { guestRecordOf, knownStanding } from './guest-notes';
import type { BreakOff, MatchRun } from './state';

/** The view's own finale may take this long. A host stays until it has repeated the last snapshot. */
export const HOST_STAYS_MS = 1400;
/**
 * Least times in milliseconds between the noted end and the results.
 */
const END_MS = { finale: 4000, heist: 1900 };
const KNOCKOUT_MS = { usual: 1250, still: 700 };
const SHOWN = Number.POSITIVE_INFINITY;

/** In every frame. */
export function followEnd(run: MatchRun, now: number): void {
  // The first frame that is over is noted once and `ending.at` stays fixed, so later frames only
  // measure the wait. Before that, only a showdown needs attention, because there a player can be
  // out while the match goes on.
  const { frame, view, net, style } = run;
  if (!frame) return;
  if (!frame.over) {
    if (style === 'showdown') followElimination(run, frame, now);
    return;
  }
  run.ending ??= noteOver(run, frame, now);
  const playsFinale = view?.live && !view.finished;
  // The longest wait wins, and they do not add up. A heist host with its finale playing waits 4000
  // ms, and 1900 once the view has finished; a guest with no live view in another style waits 0
  // and concludes in the same frame.
  const waitMs = Math.max(
    playsFinale ? END_MS.finale : 0,
    style === 'heist' ? END_MS.heist : 0,
    net.role === 'host' ? HOST_STAYS_MS : 0,
  );
  if (now - run.ending.at >= waitMs) concludeRound(run);
}

/** A hidden page draws no frames, and may well have heard the end before the host left. */
export function hasHeardEnd(run: MatchRun): boolean {
  // Fetches the newest state itself rather than rely on the last drawn frame. `followEnd` may
  // conclude the run at once, so `life.ended` is read again for the answer.
  if (!run.life.ended) {
    run.frame = run.net.getRenderState();
    followEnd(run, performance.now());
  }
  return run.life.ended || run.ending !== null;
}

/** Ends the run, with its result if it has one. */
export function concludeRound(run: MatchRun): void {
  const { options, style, match, ending } = run;
  // Whoever comes second stops here, so results are not shown twice. The life ends before anything
  // else, even when there is no result.
  if (run.life.ended) return;
  run.life.end();
  if (!ending) return;
  const { result } = ending;
  attempt('funnel.match', () => MVFunnel.matchEnd());
  // A ranked round hands its result to `onMatchEnd` and returns before `hangUp`: the connection is
  // not closed here.
  if (style === 'ranked') {
    attempt('net.loop.end', () => options.onMatchEnd?.(result));
    return;
  }
  run.hangUp();
  guardResults(() =>
    style === 'showdown' ? showStanding(run, result) : showBooked(match, endOf(run, result)),
  );
}

/** The host can no longer be reached, or has left. */
export function endForDrop(run: MatchRun, how: Exclude<BreakOff, 'quit'>): void {
  matchLog('end-for-drop', { kind: how });
  // Must come first. If the end was heard before the connection went, the ordinary ending applies
  // and the drop changes nothing.
  if (hasHeardEnd(run)) return;
  const { style, frame, match } = run;
  const record = guestRecordOf(run);
  const standing = knownStanding(run);
  // Stays empty when no frame ever came, which leads to the unplayed case below.
  const result = frame && keepResult(run, frame);
  breakOff(run);
  // The cases exclude each other in this order. Ranked goes to its own handler. Without a frame or
  // a known standing there is nothing to pay. A player already out has a fixed place and sees it.
  // A guest record is settled through `payLostMatch`, and whoever has none gets the broken-off
  // results.
  if (style === 'ranked') {
    loseRound(run, how);
  } else if (!result || !standing) {
    leaveMatchHome();
    toast(t('net.drop.unplayed'), LONG_TOAST_MS);
  } else if (run.outAt !== null) {
    guardResults(() => showStanding(run, result));
  } else if (record) {
    payLostMatch(record, match, whyOver(run, how));
  } else {
    // Passes `left` whatever `how` was, so a showdown reads as ended here, not as lost.
    guardResults(() => showBrokenOff(match, standing, whyOver(run, 'left')));
  }
}

/**
 * `how` matters only in a showdown; every other style has one text.
 */
function whyOver({ style }: MatchRun, how: BreakOff): string {
  if (style !== 'showdown') return t('party.leader.dropped');
  return t(how === 'left' ? 'net.drop.ended' : 'net.drop.lost');
}

/** The player leaves, or has no view to go on with. A place that is certain is paid on the way out. */
export function leaveMatch(run: MatchRun, event: string): void {
  matchLog(event);
  // Leaving during the finale skips the rest of the wait but still goes through the noted result.
  if (run.ending) {
    concludeRound(run);
  } else if (run.style === 'ranked') {
    breakOff(run);
    loseRound(run, 'quit');
  } else {
    run.life.end();
    leaveMatchHome();
  }
}

/**
 * From here on `life.ended` holds, so a later `concludeRound` or `endForDrop` returns without
 * doing anything.
 */
export function breakOff(run: MatchRun): void {
  run.life.end();
  run.hangUp();
}

function loseRound({ options }: MatchRun, how: BreakOff): void {
  attempt('net.loop.end', () => (options.onMatchLost ?? leaveMatchHome)(how));
}

function noteOver(run: MatchRun, frame: NetFrame, now: number): NonNullable<MatchRun['ending']> {
  const { net, style, options } = run;
  // Has to run before `endOf`, which reads the kills that this stores in the match.
  const result = keepResult(run, frame);
  // A ranked round is only reported and owes nothing here; all other styles book the debt as soon
  // as the end is seen, not when the results appear.
  if (style === 'ranked') attempt('net.loop.end', () => options.onRoundDecided?.(result));
  else owe(run, endOf(run, result), standingOf(result, net.mySlot));
  if (style !== 'ranked' && net.role === 'host') writeDropResults(net, options.matchRoomId, options.seatUids);
  // Removes the exit button that a player who watched on still has.
  run.overlay.show('out', null);
  return { at: now, result };
}

/**
 * Also stores the result in the match, so calling it has an effect. A count of 0 from the host
 * replaces the own count; only a missing one leaves it as it was.
 */
function keepResult({ net, match }: MatchRun, frame: NetFrame): MatchResultState {
  const result = resultStateOf(frame, net.mySlot);
  match.state = result;
  // The host's count also holds what happened before a rejoin.
  match.kills = result.fighters[net.mySlot]?.ko ?? match.kills;
  return result;
}

/** From here on every way out pays, and only a party still expects a player whose page is reloaded. */
function owe({ match }: MatchRun, due: MatchEnds[MatchKind], { place, placeTotal }: Standing): void {
  oweMatch(match, due);
  if (match.terms.origin !== 'party') clearGuestRecord();
  showBackdropAhead(toneOf(place, placeTotal));
}

function endOf({ match, net }: MatchRun, result: MatchResultState): MatchEnds[MatchKind] {
  const { kills } = match;
  const end = { ...seatEnd(endKindOf(net), result, net.santaIdx), kills };
  return ownEnd(match, standingOf(result, result.mySlot), end);
}

/**
 * `outAt` goes through three states: `null` while the player is in, a time while the knock-out
 * plays, and `SHOWN` once the results are up. The debt is booked only on leaving the first,
 * although this runs in every frame.
 */
function followElimination(run: MatchRun, frame: NetFrame, now: number): void {
  const own = frame.fighters[run.net.mySlot];
  if (!own || own.alive || !own.el || run.outAt === SHOWN) return;
  const standing = standingOf(keepResult(run, frame), run.net.mySlot);
  if (run.outAt === null) {
    owe(run, showdownEnd(run.match, standing), standing);
    run.isQuiet = funFlags.on('lossQuiet');
  }
  run.outAt ??= now;
  // With `roadResults` off the results come in the same frame. With it on and usual motion, a
  // player out at 10,000 sees them in the first frame from 11,250 on.
  const finaleMs = funFlags.on('roadResults') ? KNOCKOUT_MS[reducedMotion() ? 'still' : 'usual'] : 0;
  if (now - run.outAt < finaleMs) return;
  // Set before the results are shown, so that the next frame does not open them again. It is still
  // not `null`, so `endForDrop` keeps treating the player as out.
  run.outAt = SHOWN;
  guardResults(() => showPendingResults(run, standing));
}

function showPendingResults(run: MatchRun, finish: Finish): void {
  const { match } = run;
  const { place, total } = finish;
  // An estimate for display while the match goes on. The fixed `rng` keeps chance from changing it
  // between calls, and it is shown only in matches for trophies; the reward itself stays empty.
  const { tro } = placementReward(place, match.kills, {
    totalPlaces: finish.placeTotal,
    rng: () => 1,
    now: mvNow(),
  });
  noteOutcome(match, place, total);
  showResults({
    place,
    kos: match.kills,
    reward: {},
    rankXp: 0,
    seasonXp: 0,
    pending: true,
    ...trophyChange(S.trophies, S.trophies),
    context: {
      ...resultsContext(match, finish),
      rematch: null,
      chat: null,
      queueAgain: undefined,
      pendingTro: match.terms.forTrophies ? tro : 0,
      onSpectate: () => watchOn(run),
    },
  });
}

/**
 * Undoes the quiet that the elimination may have set and brings the view back. The note about
 * rewards is left out once the showdown has been paid.
 */
function watchOn(run: MatchRun): void {
  const { overlay, view, match } = run;
  const tellsOfRewards = funFlags.on('lossCard') && !match.paid.showdown;
  run.isQuiet = false;
  closeResults();
  view?.hide(false);
  overlay.show(
    'out',
    html`${tellsOfRewards && html`<p class="net-note">${t('match.spectate.note')}</p>`}
      <button type="button" class="btn small plain" @click=${leaveMatchHome}>${t('match.end.exit')}</button>`,
  );
}

function showStanding({ match }: MatchRun, result: MatchResultState): void {
  const standing = standingOf(result, result.mySlot);
  // An unfinished result gets the line that the match has ended; for a finished one `false` is
  // spread, which adds nothing.
  const texts = !result.over && { sub: t('net.drop.ended') };
  payAndShowResults(match, standing, { draw: standing.draw, ...texts });
}
