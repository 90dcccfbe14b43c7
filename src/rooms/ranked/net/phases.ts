// Two devices move one match document from the lobby through ban and draft. Nothing in it is taken on trust.
import { type Backend, doc, type Fields } from '../../../base/backend';
import type { End, Lifetime } from '../../../base/platform/lifetime';
import { clamp } from '../../../game/core/numbers';
import { report } from '../../../game/core/report';
import { fallenIn, gauntletIsWon, type RankedRound } from '../../../game/meta/ranked/gauntlet';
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
import type { Pairing } from './search';

type Match = Fields<'rankedMatch'>;

/** The rival cancelled in time; never came; stopped answering; sent what cannot be. */
export type Breakdown = 'declined' | 'failed' | 'abandoned' | 'disputed';

export interface Player {
  roster: PickRecord[];
  ban(rivals: PickRecord[], ms: number): Promise<SpeciesId>;
  draft(banned: string, ms: number): Promise<PickRecord[]>;
  fight(mine: PickRecord[], theirs: PickRecord[]): void;
  /** The document names a winner. */
  onClosed(namesMe: boolean, isFoughtOut: boolean): void;
  onBreakdown(why: Breakdown): void;
}

export const PHASE_MS = { lobby: 12_000, ban: 25_000, draft: 60_000 };
const GRACE_MS = 10_000;
/** The rival may have written the deadline. */
const SHORTEST_PHASE_MS = 10_000;

export function followPhases(life: Lifetime, { backend, matchId, side }: Pairing, player: Player): void {
  const ref = doc('rankedMatch', matchId);
  const other = side === 'p1' ? 'p2' : 'p1';
  const taken = new Set<string>();
  let cancelLimit: End = life.after(PHASE_MS.lobby, () => player.onBreakdown('failed'));
  let team: PickRecord[] | undefined;

  const write = (fields: PartialWrite<'rankedMatch'>) =>
    life.ended || backend.update(ref, fields).catch((error) => report('ranked.phase', error));
  const isFirstTime = (step: string) => !taken.has(step) && Boolean(taken.add(step));

  /** Gives the time that the player has. */
  function openPhase(phase: 'ban' | 'draft', { phaseDeadline }: Match): number {
    const ms = clamp((phaseDeadline ?? 0) - backend.serverNow(), SHORTEST_PHASE_MS, PHASE_MS[phase]);
    cancelLimit();
    cancelLimit = life.after(ms + GRACE_MS, () => player.onBreakdown('abandoned'));
    return ms;
  }

  function moveOn(from: Match['phase'], to: 'ban' | 'draft' | 'battle'): void {
    if (!isFirstTime(`${from}-${to}`)) return;
    backend
      .transaction(async (step) => {
        if ((await step.read(ref))?.phase !== from) return;
        step.update(ref, {
          phase: to,
          phaseDeadline: to === 'battle' ? null : backend.serverNow() + PHASE_MS[to],
        });
      })
      .catch((error) => report('ranked.phase', error));
  }

  async function follow(match: Match): Promise<void> {
    const published = match[`${other}Roster`];
    if (match.phase === 'done') {
      const isFoughtOut = !match[`${other}Eliminated`].includes(false);
      return player.onClosed(match.winnerUid === backend.uid, isFoughtOut);
    }
    if (!published) return;
    const rivals = rosterOf(published);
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
      write({ [`${side}BanSp`]: await player.ban(rivals, openPhase(phase, match)) });
    if (phase === 'draft' && bannedByMe && bannedByRival && isFirstTime(phase)) {
      team = await player.draft(bannedByRival, openPhase(phase, match));
      write({ [`${side}Picks`]: team });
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

  write({ mapId: pickMap(matchId).id, [`${side}Roster`]: player.roster });
  life.add(backend.watch(ref, hear));
}

/** The host's account of the rounds so far. */
export function writeRounds({ backend, matchId, rival }: Pairing, rounds: readonly RankedRound[]): void {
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
  backend
    .update(doc('rankedMatch', matchId), { ...score, ...step })
    .catch((error) => report('ranked.result.write', error));
}

/** Gives the winner that stands in the end, which an earlier close may have named; null when the backend cannot say. */
export function closeMatch(
  backend: Backend,
  matchId: string,
  winnerUid: string,
  isStillWanted = () => true,
): Promise<string | null> {
  const ref = doc('rankedMatch', matchId);
  const closing = backend.transaction(async (step) => {
    const match = await step.read(ref);
    if (!match || match.phase === 'done' || !isStillWanted()) return match?.winnerUid ?? null;
    step.update(ref, { phase: 'done', winnerUid });
    return winnerUid;
  });
  return closing.catch((error) => {
    report('ranked.result.write', error);
    return null;
  });
}
