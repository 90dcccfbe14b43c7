// The ways in which an online match ends for this player. Whichever comes first pays, and only that one.
import { MVFunnel } from '../../../../base/backend/funnel';
import { mvNow } from '../../../../base/platform/clock';
import { S } from '../../../../base/save';
import { reducedMotion } from '../../../../base/ui/feel';
import { html } from '../../../../base/ui/html';
import { funFlags } from '../../../../game/core/flags';
import { attempt } from '../../../../game/core/report';
import { t } from '../../../../game/core/texts';
import type { MatchResultState } from '../../../../game/meta/result-state';
import { teamSizeOf } from '../../../../game/meta/social/watch';
import { placementReward } from '../../../../game/rules/economy';
import type { NetFrame } from '../../../../game/wire/remote-view';
import { matchLog } from '../../host/log';
import { releaseMusic } from '../../match/exit';
import { guardResults } from '../../match/failures';
import { noteOutcome, payAndShowResults, resultsContext, trophyChange } from '../../match/hand-off';
import { applyMatchRewards } from '../../match/rewards';
import { closeResults, showResults } from '../../results';
import { duel } from '../../state';
import { LONG_TOAST_MS, toast } from '../../util';
import { writeDropResults } from '../drop-results';
import { clearGuestRecord } from '../guest-record';
import { party } from '../hooks';
import { resultStateOf, type Standing, standingOf } from '../standing';
import { leaveMatchHome } from '../ways-on';
import { openDropPanel } from './panels';
import type { BreakOff, MatchRun } from './state';

/** The view's own finale may take this long. A host stays until it has repeated the last snapshot. */
const END_MS = { finale: 4000, heist: 1900, host: 1400 };
const KNOCKOUT_MS = { usual: 1250, still: 700 };
const SHOWN = Number.POSITIVE_INFINITY;

/** In every frame. */
export function followEnd(run: MatchRun, now: number): void {
  const { frame, view, net, style } = run;
  if (!frame) return;
  if (!frame.over) {
    if (style === 'showdown') followElimination(run, frame, now);
    return;
  }
  run.ending ??= noteOver(run, frame, now);
  const playsFinale = view?.live && !view.finished;
  const waitMs = Math.max(
    playsFinale ? END_MS.finale : 0,
    style === 'heist' ? END_MS.heist : 0,
    net.role === 'host' ? END_MS.host : 0,
  );
  if (now - run.ending.at >= waitMs) concludeRound(run);
}

/** Ends the run, with its result if it has one. */
export function concludeRound(run: MatchRun): void {
  const { net, options, style, ending } = run;
  if (run.life.ended) return;
  run.life.end();
  if (!ending) return;
  const { result } = ending;
  attempt('funnel.match', () => MVFunnel.matchEnd());
  if (style === 'ranked') {
    attempt('net.loop.end', () => options.onMatchEnd?.(result));
    return;
  }
  run.hangUp();
  guardResults(() => {
    if (style === 'showdown') showStanding(result);
    else if (style === 'heist') (party.endPartyHeist ?? leaveMatchHome)(result);
    else (party.endPartySanta ?? leaveMatchHome)(result, net.players, net.santaIdx);
  });
}

/** The host can no longer be reached, or has left. */
export function endForDrop(run: MatchRun, how: Exclude<BreakOff, 'quit'>): void {
  const { net, options, style, frame } = run;
  matchLog('end-for-drop', { kind: how });
  if (run.life.ended || run.ending) return;
  const result = frame && keepResult(run, frame);
  breakOff(run);
  if (style === 'ranked') {
    loseRound(run, how);
  } else if (style !== 'showdown') {
    leaveMatchHome();
    toast(t('party.leader.dropped'), LONG_TOAST_MS);
  } else if (how === 'drop' && net.role === 'guest' && options.matchRoomId && run.outAt === null) {
    // The record stays: a reload rejoins the match, or claims what the bot has made of it.
    releaseMusic();
    openDropPanel(leaveMatchHome);
  } else if (result) {
    clearGuestRecord();
    duel.isCutShort = run.outAt === null;
    guardResults(() => showStanding(result));
  } else {
    leaveMatchHome();
    toast(t('net.drop.unplayed'), LONG_TOAST_MS);
  }
}

/** The player leaves, or has no view to go on with. A place that is certain is paid on the way out. */
export function leaveMatch(run: MatchRun, event: string): void {
  matchLog(event);
  if (run.ending) {
    concludeRound(run);
    return;
  }
  breakOff(run);
  if (run.style === 'ranked') loseRound(run, 'quit');
  else leaveMatchHome();
}

function breakOff(run: MatchRun): void {
  run.life.end();
  run.hangUp();
}

function loseRound({ options }: MatchRun, how: BreakOff): void {
  attempt('net.loop.end', () => (options.onMatchLost ?? leaveMatchHome)(how));
}

function noteOver(run: MatchRun, frame: NetFrame, now: number): NonNullable<MatchRun['ending']> {
  const { matchRoomId, seatUids } = run.options;
  const result = keepResult(run, frame);
  if (run.style === 'showdown') {
    oweAward(standingOf(result, result.mySlot));
    if (run.net.role === 'host' && matchRoomId && seatUids) writeDropResults(frame, matchRoomId, seatUids);
  }
  clearGuestRecord();
  run.overlay.show('out', null);
  return { at: now, result };
}

function keepResult({ net }: MatchRun, frame: NetFrame): MatchResultState {
  const result = resultStateOf(frame, net.mySlot);
  duel.renderState = result;
  // The host's count also holds what happened before a rejoin.
  duel.myKills = result.fighters[net.mySlot]?.ko ?? duel.myKills;
  return result;
}

/** From here on every way out pays, so there is nothing to come back for. */
function oweAward({ place, total, placeTotal }: Standing): void {
  duel.pendingDeathAward = () => applyMatchRewards(place, total, placeTotal);
  clearGuestRecord();
}

function followElimination(run: MatchRun, frame: NetFrame, now: number): void {
  const own = frame.fighters[run.net.mySlot];
  if (!own || own.alive || !own.el || run.outAt === SHOWN) return;
  const standing = standingOf(keepResult(run, frame), run.net.mySlot);
  if (run.outAt === null) {
    oweAward(standing);
    run.isQuiet = funFlags.on('lossQuiet');
  }
  run.outAt ??= now;
  const finaleMs = funFlags.on('roadResults') ? KNOCKOUT_MS[reducedMotion() ? 'still' : 'usual'] : 0;
  if (now - run.outAt < finaleMs) return;
  run.outAt = SHOWN;
  guardResults(() => showPendingResults(run, standing));
}

function showPendingResults(run: MatchRun, { place, total, placeTotal }: Standing): void {
  const { tro } = placementReward(place, duel.myKills, {
    totalPlaces: placeTotal,
    rng: () => 1,
    now: mvNow(),
  });
  noteOutcome(place, total);
  showResults({
    place,
    kos: duel.myKills,
    reward: {},
    rankXp: 0,
    seasonXp: 0,
    pending: true,
    ...trophyChange(S.trophies, S.trophies),
    context: {
      ...resultsContext(total, placeTotal),
      rematch: null,
      chat: null,
      queueAgain: undefined,
      pendingTro: duel.isFunMatch ? 0 : tro,
      onSpectate: () => watchOn(run),
    },
  });
}

function watchOn(run: MatchRun): void {
  const { overlay, view } = run;
  const tellsOfRewards = funFlags.on('lossCard') && !duel.rewardsApplied;
  run.isQuiet = false;
  closeResults();
  view?.hide(false);
  overlay.show(
    'out',
    html`${tellsOfRewards && html`<p class="net-note">${t('match.spectate.note')}</p>`}
      <button type="button" class="btn small plain" @click=${leaveMatchHome}>${t('match.end.exit')}</button>`,
  );
}

function showStanding(result: MatchResultState): void {
  const standing = standingOf(result, result.mySlot);
  const { place, total, placeTotal, draw } = standing;
  duel.pendingDeathAward = null;
  payAndShowResults(place, total, placeTotal, { draw, sub: verdictOf(result, standing) });
}

/** Only what the place does not say by itself. */
function verdictOf(result: MatchResultState, { won }: Standing): string | undefined {
  if (!result.over) return t('net.drop.ended');
  if (teamSizeOf(result, result.mySlot) < 2) return undefined;
  return t(won ? 'result.teamwon' : 'result.teamlost');
}
