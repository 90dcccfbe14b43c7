// Plays one match against bots: asks the gate, tries the low tier once when that is all that is left, and hands the
// result on. There is no other way to play: a match that cannot run in 3D does not run.
import { pickFor3d } from '../../../base/audio/music/playlists';
import { MVFunnel } from '../../../base/backend/funnel';
import { S } from '../../../base/save';
import { setFields } from '../../../game/core/records';
import { MV } from '../../../game/core/registry';
import { attempt, report } from '../../../game/core/report';
import { knockoutOf, type MatchResultState, placeOf, rsFromResult } from '../../../game/meta/result-state';
import { DEFAULT_BATTLE_TRACK } from '../../../game/meta/save/parts/settings';
import { isShowdownMode } from '../../../game/rules/modes';
import type { MatchResult } from '../../../game/wire/match-result';
import { canRetry } from '../../../stage/gate/decision';
import { note } from '../../../stage/gate/log';
import { kindFor } from '../../../stage/gate/modes';
import { early } from '../host/early';
import { asFault, OFFLINE } from '../host/faults';
import { waitFor3d } from '../host/packs';
import { play, take } from '../host/play';
import { busy, host, type Match3dSetup } from '../host/state';
import { showBackdropAhead, toneOf } from '../results/backdrop';
import { beginMatch, takeMatchToken } from '../state';
import type { Finish, LocalMatchOptions, OwnFighter, PlayedMatch } from '../types';
import { exitMatch } from './exit';
import { cannotPlay3d, guardResults } from './failures';
import { makeFillBots } from './fill-bots';
import { payAndShowResults } from './hand-off';
import { oweMatch, payOwed, showdownEnd } from './rewards';
import { freshSeed, OWN_NAME, seatPlayers } from './seats';
import { hideWarmVeil, offerPracticeExit, showWarmVeil } from './stand-ins';

const PACK_WAIT_MS = 8000;
const DEFAULT_BOTS = 4;

/**
 * `players` begins with the player; without it, fill bots take the other seats.
 * The end arrives through `opts.onLocalMatchEnd`, or as a Showdown's results.
 */
export function startLocal(
  creature: OwnFighter,
  players?: readonly OwnFighter[] | null,
  opts: LocalMatchOptions = {},
): void {
  if (busy()) return;
  const { mode, matchKind, mapId, insteadOf, botsOnly } = opts;
  const stakes = mode && isShowdownMode(mode) ? mode : undefined;
  const terms = insteadOf ?? { origin: 'bots', fighter: creature, forTrophies: true, mode: stakes };
  payOwed();
  const match = beginMatch(terms, { matchKind, mapId });
  offerPracticeExit(matchKind === 'practice' ? exitMatch : null);
  MVFunnel.matchStart(matchKind ?? mode ?? 'showdown', creature.sp);
  const setup = players ? setupOf(players, opts) : defaultSetup(creature, opts);
  const online = insteadOf !== undefined && !botsOnly;
  void (take(setup.kind, { online }) ? playLocal3d(match, setup) : retryAfterRefusal(match, setup));
}

/** Loads a match unseen. `startLocal` takes it over when it is given these very players and options. */
export function prepareLocal(players: readonly OwnFighter[], opts: LocalMatchOptions): void {
  attempt('early.round', () => early(setupOf(players, opts)));
}

export function setupOf(players: readonly OwnFighter[], opts: LocalMatchOptions): Match3dSetup {
  const musicTrack = opts.matchKind === 'tutorial' ? DEFAULT_BATTLE_TRACK : pickFor3d(S);
  // A plain duel is no 3D match of the menus: the gate refuses it, as it must what it cannot name.
  return { kind: kindFor(opts) ?? 'duel', players, opts, trophies: S.trophies, musicTrack };
}

function defaultSetup(creature: OwnFighter, opts: LocalMatchOptions): Match3dSetup {
  const players = seatPlayers({ ...creature, name: OWN_NAME }, makeFillBots(DEFAULT_BOTS));
  return setupOf(players, { seed: freshSeed(), ...opts });
}

async function playLocal3d(match: PlayedMatch, setup: Match3dSetup, { isRetry = false } = {}): Promise<void> {
  const isCurrent = takeMatchToken();
  attempt('funnel.renderer', () => MV.MVOnb?.renderer('3d'));
  attempt('match.music', () => MV.MVMusic?.holdForResult());
  try {
    const result = await play(setup, (decided) => noteDecided(match, decided, setup.opts));
    if (!isCurrent()) return;
    if (!result || result.endedBy === 'quit') exitMatch();
    else guardResults(() => finish(match, result, setup.opts));
  } catch (error) {
    if (isCurrent()) afterFault(error, match, setup, isRetry);
  }
}

/** The page shows the end for a few seconds more. Whatever happens meanwhile neither loses a win nor dodges a loss. */
function noteDecided(match: PlayedMatch, result: MatchResult, opts: LocalMatchOptions): void {
  const { onLocalMatchEnd, onAwardDue } = opts;
  const state = keepResult(match, result);
  // It stands ready when the match page goes.
  showBackdropAhead(toneOf(result.place, result.placeTotal, result.draw));
  if (onLocalMatchEnd) onAwardDue?.(state);
  else oweMatch(match, showdownEnd(match, localFinish(state)));
}

function finish(match: PlayedMatch, result: MatchResult, { onLocalMatchEnd }: LocalMatchOptions): void {
  MVFunnel.matchEnd();
  const state = keepResult(match, result);
  if (onLocalMatchEnd) onLocalMatchEnd(state);
  else payAndShowResults(match, localFinish(state));
}

function keepResult(match: PlayedMatch, result: MatchResult): MatchResultState {
  const state = rsFromResult(result);
  setFields(match, { kills: result.kills, knockout: knockoutOf(result), state });
  return state;
}

function localFinish(state: MatchResultState): Finish {
  const total = state.fighters.length;
  return { place: placeOf(state), total, placeTotal: total };
}

function afterFault(error: unknown, match: PlayedMatch, setup: Match3dSetup, isRetry: boolean): void {
  const { kind, handoff } = asFault(error);
  const when = `${handoff ? 'mid-match' : 'before the match'}${isRetry ? ' (after the retry)' : ''}`;
  report('match.fault', error);
  note('match', `${setup.kind} 3D failed: ${kind} ${when}`);
  // The host has already tried the low tier for a match that was under way.
  if (handoff || isRetry || kind === OFFLINE) cannotPlay3d(handoff ? 'midmatch' : kind, setup);
  else tryLowTier(match, setup);
}

async function retryAfterRefusal(match: PlayedMatch, setup: Match3dSetup): Promise<void> {
  const isCurrent = takeMatchToken();
  const reason = refusalReason();
  if (reason !== 'online' && !canRetry(reason, setup.kind)) {
    cannotPlay3d(reason, setup);
    return;
  }
  note('match', `${setup.kind}: 3D refused (${reason}), one retry on the low tier`);
  if (reason === 'pack-missing') {
    showWarmVeil();
    await waitFor3d(setup.kind, null, PACK_WAIT_MS).catch((error) => report('match.packWait', error));
    if (!isCurrent()) return;
    hideWarmVeil();
  }
  tryLowTier(match, setup);
}

function tryLowTier(match: PlayedMatch, setup: Match3dSetup): void {
  if (take(setup.kind, { retryLow: true })) void playLocal3d(match, setup, { isRetry: true });
  else cannotPlay3d(refusalReason(), setup);
}

function refusalReason(): string {
  return host.lastDecision?.reason ?? 'unmapped';
}
