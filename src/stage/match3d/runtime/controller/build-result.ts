// The record that the app gets back, from the state as the match left it.
import type { DuelState, Fighter } from '../../../../game/sim';
import type { MatchRequest } from '../../../../game/wire/match-request';
import type {
  EndedBy,
  FighterResult,
  Knockout,
  MatchResult,
  MatchStats,
} from '../../../../game/wire/match-result';
import { entrantCount, losingPlace, resultsCard, teamCount } from '../../hud/results-card';

/**
 * `heroIdx` must point at an existing fighter, since the hero's fields are read without a check.
 */
export function buildMatchResult(
  state: DuelState,
  request: Pick<MatchRequest, 'mode' | 'seed'>,
  endedBy: EndedBy,
  heroIdx = 0,
): MatchResult {
  const { fighters } = state;
  const hero = fighters[heroIdx];
  const quit = endedBy === 'quit';
  const card = resultsCard(state, request.mode, quit, heroIdx);
  // Clones don't count as mates, so a hero with nothing but clones beside him is still playing
  // alone. Fallen mates do count.
  const isTeam = fighters.some((other) => other !== hero && !other.isClone && other.team === hero.team);
  // Santa is a team of one and wins as a team; Mutation has teams only for its clones, and names a winner.
  const won =
    !quit && (state.winningTeam === null ? state.winner === heroIdx : state.winningTeam === hero.team);
  // A losing team is always second, however many teams there were. A lone loser's place is worked
  // out from the hero and the card's total.
  const placeWhenLost = isTeam ? 2 : losingPlace(hero, card.total);
  // Undefined outside a heist, which later leaves the `heist` key out of the record.
  const counters = state.rules?.heist?.fs[heroIdx]?.st.map(Math.trunc);
  // Optional parts are spread in, so an absent one has no key at all. A missing winner becomes -1,
  // while `winningTeam` may stay null.
  return {
    version: 1,
    mode: request.mode,
    seed: request.seed,
    endedBy,
    won,
    draw: card.draw,
    place: won ? 1 : placeWhenLost,
    total: card.total,
    placeTotal: isTeam ? teamCount(fighters.slice(0, entrantCount(state))) : card.total,
    winner: state.winner ?? -1,
    winningTeam: state.winningTeam,
    isTeam,
    kills: hero.kos,
    stats: statsOf(state, hero, won),
    time: state.t,
    card,
    fighters: fighters.map(fighterResult),
    ...(card.score && { score: card.score }),
    ...(counters && { heist: { caps: counters[0], returns: counters[1], carrierKOs: counters[2] } }),
    ...(!hero.alive && { knockout: knockoutOf(state, hero) }),
  };
}

function statsOf(state: DuelState, hero: Fighter, won: boolean): MatchStats {
  const living = state.rules?.livingArena;
  // Health below zero counts as 0, and a maximum of 0 gives 0 instead of a division by zero. 30 of
  // 120 gives 0.25.
  const share = (health: number) => (hero.max > 0 ? Math.max(0, health) / hero.max : 0);
  return {
    won,
    kills: hero.kos,
    hpPct: share(hero.hp),
    minHpPct: share(hero.minHp),
    ...damageOf(hero),
    durationSec: Math.round(state.t),
    ...(living && { terrainKills: { kills: living.kills, terrain: living.tk } }),
  };
}

function fighterResult(fighter: Fighter): FighterResult {
  const { idx, sp, name, stage, team, placement, kos, max, alive } = fighter;
  // Rounds after the fight: 0.4 becomes 0 and -3 becomes 0. Read `alive`, not `hp`, to tell who
  // survived.
  const whole = (health: number) => Math.max(0, Math.round(health));
  return {
    idx,
    sp,
    name,
    stage,
    team,
    placement,
    kos,
    hp: whole(fighter.hp),
    max,
    minHp: whole(fighter.minHp),
    ...damageOf(fighter),
    alive,
  };
}

/**
 * Shared by the hero's stats and the fighter rows, so both show the same rounded numbers.
 */
function damageOf({ dmgDealt, dmgTaken, maxHit, finalBlowKind }: Fighter) {
  return {
    dmgDealt: Math.round(dmgDealt),
    dmgTaken: Math.round(dmgTaken),
    maxHit: Math.round(maxHit),
    finalBlowKind,
  };
}

function knockoutOf({ fighters }: DuelState, hero: Fighter): Knockout {
  // The index may match no fighter, hence the wider type. In that case, or when the hero hit
  // himself, the kind of blow is kept and `by` is null.
  const attacker: Fighter | undefined = fighters[hero.lastHitBy];
  if (!attacker || attacker === hero) return { kind: hero.lastHitKind, by: null };
  const { name, sp, stage, type, isBot } = attacker;
  return { kind: hero.lastHitKind, by: { name, sp, stage, type, bot: isBot } };
}
