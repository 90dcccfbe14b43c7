// Two devices move one match document from the lobby through ban and draft. Nothing in it is taken on trust.
import { type Backend, doc, errorCodeOf, type Fields, serverTime } from '../../../base/backend';
import type { End, Lifetime } from '../../../base/platform/lifetime';
import { isAway, onAway } from '../../../base/platform/visibility';
import { clamp } from '../../../game/core/numbers';
import { report } from '../../../game/core/report';
import { fallenIn, gauntletIsWon, type Outcomes } from '../../../game/meta/ranked/gauntlet';
import { pickMap } from '../../../game/meta/ranked/maps';
import {
  checkedTeam,
  type PickRecord,
  RANKED_MIN_SPECIES,
  rosterOf,
  speciesIn,
  TEAM_SIZE,
} from '../../../game/meta/ranked/picks';
import type { SpeciesId } from '../../../game/rules/creatures';
import type { PartialWrite } from '../../../game/wire/backend/requests';
import { RANKED_WAIT_MS } from '../../../game/wire/backend/sizes';
import type { Pairing } from './pairing';

type Match = Fields<'rankedMatch'>;

/** The rival cancelled in time; something failed here; the backend is out of reach; the rival sent what cannot be. */
export type Breakdown = 'declined' | 'failed' | 'cutOff' | 'disputed';

export interface Player {
  roster: PickRecord[];
  ban(rivals: PickRecord[], ms: number): Promise<SpeciesId>;
  draft(banned: string, ms: number): Promise<PickRecord[]>;
  fight(mine: PickRecord[], theirs: PickRecord[]): void;
  /** The document is closed. Nobody has won where the two could not connect. */
  onClosed(winnerUid: string | null, isFoughtOut: boolean): void;
  onBreakdown(why: Breakdown): void;
}

/** What the server counts has its own way to go. */
const ON_THE_WAY_MS = 1500;
const RETRY_MS = 500;
const WORTH_ANOTHER_TRY = ['unavailable', 'permission-denied'];
/** A rival who is overdue may still answer, and the backend may be out of reach for a moment. */
const CLAIMS = { everyMs: 5000, inLobby: 1, later: 6 };
/** The rival may have written the deadline. */
const SHORTEST_PHASE_MS = 10_000;

export function followPhases(life: Lifetime, { backend, matchId, side }: Pairing, player: Player): void {
  const ref = doc('rankedMatch', matchId);
  const other = side === 'p1' ? 'p2' : 'p1';
  const taken = new Set<string>();
  const ownCall = `${side}CalledAt` as const;
  let cancelLimit: End = life.after(RANKED_WAIT_MS.lobby + ON_THE_WAY_MS, claim);
  let claimsLeft = CLAIMS.inLobby;
  let team: PickRecord[] | undefined;
  let isCalled = false;
  let heardPhase: Match['phase'] = 'lobby';

  function isFirstTime(step: string): boolean {
    if (taken.has(step)) return false;
    taken.add(step);
    return true;
  }

  /** What a line that breaks has swallowed must be said again, or this player is late. */
  function write(fields: PartialWrite<'rankedMatch'>): void {
    if (life.ended) return;
    backend.update(ref, fields).catch((error) => {
      if (errorCodeOf(error) === 'unavailable') life.after(RETRY_MS, () => write(fields));
      else reportUnlessRefused(error);
    });
  }

  /** The rival's answer is overdue. What comes of it is heard through the document: it goes on, or is closed. */
  function claim(): void {
    void closeMatch(backend, matchId, backend.uid);
    cancelLimit = life.after(CLAIMS.everyMs, claimsLeft-- > 0 ? claim : () => player.onBreakdown('cutOff'));
  }

  /** Gives the time that the player has. */
  function openPhase(phase: 'ban' | 'draft', { phaseDeadline }: Match): number {
    const leftMs = (phaseDeadline ?? 0) - backend.serverNow();
    cancelLimit();
    claimsLeft = CLAIMS.later;
    cancelLimit = life.after(Math.max(0, leftMs) + RANKED_WAIT_MS.late + ON_THE_WAY_MS, claim);
    return clamp(leftMs, SHORTEST_PHASE_MS, RANKED_WAIT_MS[phase]);
  }

  /** A page that nobody looks at doesn't say that somebody is there. */
  function answerCall(): void {
    if (isCalled && !isAway()) write({ [ownCall]: null });
  }

  function moveOn(from: Match['phase'], to: 'ban' | 'draft' | 'battle'): void {
    if (isFirstTime(`${from}-${to}`)) tryToMoveOn(from, to);
  }

  /**
   * Refused when the other was quicker, and for as long as this device's clock is wrong, as after it was set: what the backend
   * says next corrects it.
   */
  function tryToMoveOn(from: Match['phase'], to: 'ban' | 'draft' | 'battle'): void {
    if (life.ended || heardPhase !== from) return;
    const phaseDeadline = to === 'battle' ? null : backend.serverNow() + RANKED_WAIT_MS[to];
    backend.update(ref, { phase: to, phaseDeadline }).catch((error) => {
      if (WORTH_ANOTHER_TRY.includes(errorCodeOf(error) ?? ''))
        life.after(RETRY_MS, () => tryToMoveOn(from, to));
      else reportUnlessRefused(error);
    });
  }

  async function follow(match: Match): Promise<void> {
    const published = match[`${other}Roster`];
    heardPhase = match.phase;
    if (match.phase === 'done') {
      const isFoughtOut = [match.p1Eliminated, match.p2Eliminated].some((fallen) => !fallen.includes(false));
      return player.onClosed(match.winnerUid, isFoughtOut);
    }
    isCalled = Boolean(match[ownCall]);
    if (match.phase === 'battle') answerCall();
    if (!published) return;
    const rivals = rosterOf(published);
    if (!published.length) void closeMatch(backend, matchId, backend.uid);
    if (speciesIn(rivals).length < RANKED_MIN_SPECIES)
      return player.onBreakdown(published.length ? 'disputed' : 'declined');
    moveOnWhenBothAnswered(match);
    await takePart(match, rivals);
  }

  function moveOnWhenBothAnswered(match: Match): void {
    const bothGave = (answer: 'Roster' | 'BanSp' | 'Picks') =>
      match[`${side}${answer}`] && match[`${other}${answer}`];
    if (match.phase === 'lobby' && bothGave('Roster')) moveOn('lobby', 'ban');
    if (match.phase === 'ban' && bothGave('BanSp')) moveOn('ban', 'draft');
    if (match.phase === 'draft' && bothGave('Picks')) moveOn('draft', 'battle');
  }

  /** What this player does in the phase that has just begun. */
  async function takePart(match: Match, rivals: PickRecord[]): Promise<void> {
    const { phase } = match;
    const [bannedByMe, bannedByRival] = [match[`${side}BanSp`], match[`${other}BanSp`]];
    const rivalPicks = match[`${other}Picks`];
    if (phase === 'ban' && isFirstTime(phase))
      write({ [`${side}BanSp`]: await player.ban(rivals, openPhase(phase, match)), [ownCall]: null });
    if (phase === 'draft' && bannedByMe && bannedByRival && isFirstTime(phase)) {
      team = await player.draft(bannedByRival, openPhase(phase, match));
      write({ [`${side}Picks`]: team, [ownCall]: null });
    }
    if (phase === 'battle' && team && rivalPicks && isFirstTime(phase)) {
      cancelLimit();
      const rivalTeam = checkedTeam(rivalPicks, rivals, bannedByMe);
      if (rivalTeam) player.fight(team, rivalTeam);
      else player.onBreakdown('disputed');
    }
  }

  function hear(match: Match | null): void {
    if (!match || life.ended) return;
    follow(match).catch((error) => {
      report('ranked.phase', error);
      player.onBreakdown('failed');
    });
  }

  write({
    mapId: pickMap(matchId).id,
    [`${side}Roster`]: player.roster,
    [`${other}CalledAt`]: serverTime(),
  });
  life.add(backend.watch(ref, hear));
  life.add(onAway(answerCall));
}

/**
 * This device has been in the arena with its rival. Unless both have said so, nobody wins, and a line that breaks just then
 * must not swallow it.
 */
export function tellArrival(pairing: Pairing): void {
  const { backend, matchId, side } = pairing;
  backend.update(doc('rankedMatch', matchId), { [`${side}Ready`]: true }).catch((error) => {
    if (errorCodeOf(error) === 'unavailable') setTimeout(tellArrival, RETRY_MS, pairing);
    else reportUnlessRefused(error);
  });
}

/** The host's account of the rounds so far. */
export function writeRounds({ backend, matchId, rival }: Pairing, rounds: Outcomes): void {
  const { mine, theirs } = fallenIn(rounds);
  const won = gauntletIsWon(rounds);
  const eliminated = (count: number) => Array.from({ length: TEAM_SIZE }, (_, place) => place < count);
  const score = {
    p1Eliminated: eliminated(mine),
    p1CurrentIdx: mine % TEAM_SIZE,
    p2Eliminated: eliminated(theirs),
    p2CurrentIdx: theirs % TEAM_SIZE,
  };
  const step =
    won === undefined
      ? { subBattleIdx: rounds.length }
      : { phase: 'done' as const, winnerUid: won ? backend.uid : rival.uid };
  backend.update(doc('rankedMatch', matchId), { ...score, ...step }).catch(reportUnlessRefused);
}

/** Asks through the backend whether anybody is there. Fails when the backend is out of reach, or the match is closed. */
export async function answersCall(
  { backend, matchId, side }: Pairing,
  life: Lifetime,
  waitMs = RANKED_WAIT_MS.battle + ON_THE_WAY_MS,
): Promise<boolean> {
  const ref = doc('rankedMatch', matchId);
  const call = side === 'p1' ? 'p2CalledAt' : 'p1CalledAt';
  await backend.update(ref, { [call]: serverTime() });
  await life.wait(waitMs);
  return (await backend.read(ref))?.[call] === null;
}

/** An earlier close stands, and the server refuses a winner who cannot be. */
export function closeMatch(backend: Backend, matchId: string, winnerUid: string | null): Promise<void> {
  return backend.update(doc('rankedMatch', matchId), { phase: 'done', winnerUid }).catch(reportUnlessRefused);
}

/** Refused is also what came too late, or is about a match that the server has forgotten. */
function reportUnlessRefused(error: unknown): void {
  const code = errorCodeOf(error);
  if (code !== 'permission-denied' && code !== 'not-found') report('ranked.result.write', error);
}
