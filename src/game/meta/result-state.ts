// How a match stood at its end, whether it was played here or followed from afar, and all that the results derive
// from it.
import { register } from '../core/registry';
import type { SpeciesId } from '../rules/creatures';
import type { TeamKey } from '../sim';
import type { FighterResult, Knockout, MatchResult } from '../wire/match-result';

/**
 * Built by `entryOf` from the fighter of a wire result. `tm` is left out altogether for a fighter
 * without a team, and the readers below test it against undefined, so a null there would break
 * them.
 */
export interface FighterEntry {
  idx: number;
  sp: SpeciesId;
  name: string;
  stage: number;
  /** Team. */
  tm?: TeamKey;
  /** Knock-outs, and the placement (0 when never placed). */
  ko: number | null;
  /**
   * Being falsy, 0 lets `placeOf` and `mutationSum` fall through to last place.
   */
  pl: number;
  hp: number;
  max: number;
  /** Null, like the next three, where a guest's snapshots did not carry it. */
  lowestHp: number | null;
  damageDealt: number | null;
  damageTaken: number | null;
  hardestHit: number | null;
  finalBlowKind: string;
  alive: 0 | 1;
}

interface TeamScore {
  mine: number;
  theirs: number;
}

export type HeistDeeds = NonNullable<MatchResult['heist']>;

/**
 * `mySlot` and `winner` are both indexes into `fighters`, and `heistDeeds` goes by the same seats,
 * so the order of the lists must not be changed on its own.
 */
export interface MatchResultState {
  fighters: FighterEntry[];
  mySlot: number;
  over: boolean;
  /** -1 for nobody, in both. */
  winner: number;
  /**
   * `teamVerdict` reads -1 here as a draw.
   */
  winningTeam: TeamKey;
  seconds: number;
  /** In a match of two teams. */
  score?: TeamScore;
  /** In a heist, by seat. */
  heistDeeds?: HeistDeeds[];
  terrainKills?: MatchStats['terrainKills'];
}

/**
 * The two `Pct` values are shares of `max`, not percentages: 45 hp of 60 gives 0.75.
 */
export interface MatchStats {
  won: boolean;
  kills: number;
  hpPct: number;
  /**
   * Null means unknown, which is not the same as a lowest share of 0.
   */
  minHpPct: number | null;
  dmgDealt: number | null;
  dmgTaken: number | null;
  maxHit: number | null;
  finalBlowKind: string;
  terrainKills?: { kills: number; terrain: number };
  durationSec: number;
}

export interface MatchStanding {
  name: string;
  sp: SpeciesId;
  stage: number;
  /** 0 for one who was still fighting. */
  place: number;
  /**
   * Null for another fighter whose knock-outs are unknown; the own row takes the count that the
   * caller passes in.
   */
  kills: number | null;
  isMe: boolean;
}

/**
 * Derived from what the functions return, so a field added there reaches the users of these types
 * without a second edit.
 */
export type BushWarSummary = ReturnType<typeof bushWarSum>;
export type HeistSummary = ReturnType<typeof heistSum>;
export type MutationSummary = ReturnType<typeof mutationSum>;

const NOBODY = -1;
const NO_SCORE: TeamScore = { mine: 0, theirs: 0 };
const NO_HEIST_DEEDS: HeistDeeds = { caps: 0, returns: 0, carrierKOs: 0 };
const FEWEST_FOR_STANDINGS = 3;

const matchResult = {
  rsFromResult,
  placeOf,
  statsOf,
  standingsOf,
  knockoutOf,
  bushWarSum,
  heistSum,
  mutationSum,
  tameWon,
};

/**
 * Merges the type into the registry's `Modules`, so the key here must be the one passed to
 * `register`.
 */
declare module '../core/registry' {
  interface Modules {
    matchResult: typeof matchResult;
  }
}
register('matchResult', matchResult);

/**
 * The own fighter is taken to sit at seat 0, which is why the single `heist` record becomes a list
 * of one: `heistSum` finds it at `mySlot`. Time is kept to hundredths, so 83.456 becomes 83.46.
 * Optional parts are spread in only when present, leaving no keys that hold undefined.
 */
export function rsFromResult(result: MatchResult): MatchResultState {
  const { score, heist, stats } = result;
  return {
    fighters: result.fighters.map(entryOf),
    mySlot: 0,
    over: true,
    winner: result.winner,
    winningTeam: result.winningTeam ?? NOBODY,
    seconds: Math.round(result.time * 100) / 100,
    ...(score && { score }),
    ...(heist && { heistDeeds: [heist] }),
    ...(stats.terrainKills && { terrainKills: stats.terrainKills }),
  };
}

/**
 * The winner is first whatever `pl` says. A seat that was never placed, or does not exist, counts
 * as last: 4 in a match of four.
 */
export function placeOf({ winner, mySlot, fighters }: MatchResultState): number {
  return winner === mySlot ? 1 : fighters[mySlot]?.pl || fighters.length;
}

/** `secondsHere` counts only for a state without a time of its own. */
export function statsOf(state: MatchResultState, kills: number, secondsHere: number): MatchStats | null {
  const me = state.fighters[state.mySlot];
  if (!me) return null;
  // Negative hp counts as 0, and a `max` of 0 gives 0 instead of a division by zero. There is no
  // upper bound, so hp above `max` gives more than 1.
  const share = (hp: number) => (me.max > 0 ? Math.max(0, hp) / me.max : 0);
  return {
    won: state.winner === state.mySlot || me.pl === 1,
    kills,
    hpPct: share(me.hp),
    minHpPct: me.lowestHp === null ? null : share(me.lowestHp),
    dmgDealt: me.damageDealt,
    dmgTaken: me.damageTaken,
    maxHit: me.hardestHit,
    finalBlowKind: me.finalBlowKind,
    ...(state.terrainKills && { terrainKills: state.terrainKills }),
    durationSec: Number.isFinite(state.seconds) ? state.seconds : Math.max(0, Math.round(secondsHere)),
  };
}

/** Null for a duel and for a team match. */
export function standingsOf(
  state: MatchResultState | null,
  kills: number,
  nameOf: (sp: SpeciesId) => string,
): MatchStanding[] | null {
  if (!state || state.fighters.length < FEWEST_FOR_STANDINGS) return null;
  const me = state.fighters[state.mySlot];
  // One fellow with the same `tm` makes it a team match. The own entry is skipped by identity,
  // since it would match itself, and a match where each fighter has a different team still gets
  // standings.
  if (me?.tm !== undefined && state.fighters.some((other) => other !== me && other.tm === me.tm)) return null;
  // Names fall back in order: the fighter's own, then that of the species, then the seat counted
  // from 1, so seat 2 becomes "Player 3".
  return state.fighters.map((fighter, seat) => ({
    name: fighter.name || nameOf(fighter.sp) || `Player ${seat + 1}`,
    sp: fighter.sp,
    stage: fighter.stage,
    place: seat === state.winner ? 1 : fighter.pl,
    kills: fighter === me ? kills : fighter.ko,
    isMe: fighter === me,
  }));
}

/**
 * `by` is copied, so a change to the returned object's fields does not reach the match result;
 * where it is empty it passes through as it is.
 */
export function knockoutOf({ knockout }: MatchResult): Knockout | null {
  return knockout ? { by: knockout.by && { ...knockout.by }, kind: knockout.kind || '' } : null;
}

/**
 * A state without a score reads as 0 to 0. The verdict still comes from `winningTeam` and is not
 * worked out from the score.
 */
export function bushWarSum(state: MatchResultState) {
  const { mine, theirs } = state.score ?? NO_SCORE;
  return { ...teamVerdict(state), myTeamKills: mine, theirKills: theirs, myKills: heroKills(state) };
}

export function heistSum(state: MatchResultState) {
  const { score = NO_SCORE, heistDeeds = [], mySlot } = state;
  const deeds = heistDeeds[mySlot] ?? NO_HEIST_DEEDS;
  return { ...teamVerdict(state), score, kills: heroKills(state), deeds };
}

/**
 * Seat 0 decides both the win and the place. Without a placement the place is `total`, which the
 * caller supplies, not the length of `fighters`. When nobody won, index -1 finds no fighter and
 * `winnerName` stays empty.
 */
export function mutationSum(state: MatchResultState, total: number) {
  const won = state.winner === 0;
  const winnerName = won ? '' : (state.fighters[state.winner]?.name ?? '');
  return { won, place: won ? 1 : state.fighters[0]?.pl || total, kills: heroKills(state), winnerName, total };
}

export function tameWon(state: MatchResultState): boolean {
  return state.winner === 0;
}

/**
 * A fighter without `tm` compares as undefined, which equals no winning team, so `won` is false.
 */
function teamVerdict({ winningTeam, fighters, mySlot }: MatchResultState): { won: boolean; draw: boolean } {
  return { won: winningTeam === fighters[mySlot]?.tm, draw: winningTeam === NOBODY };
}

/**
 * An unknown count becomes 0 here, whereas `standingsOf` keeps the null for other fighters.
 */
function heroKills({ fighters, mySlot }: MatchResultState): number {
  return fighters[mySlot]?.ko ?? 0;
}

/**
 * A null team leaves `tm` out. Passed on as null, it would make two teamless fighters look like
 * allies in `standingsOf`, which would then return no standings. The nullable figures pass through
 * unchanged, so that unknown does not turn into 0.
 */
function entryOf(fighter: FighterResult): FighterEntry {
  return {
    idx: fighter.idx,
    sp: fighter.sp,
    name: fighter.name || '',
    stage: fighter.stage,
    ...(fighter.team !== null && { tm: fighter.team }),
    ko: fighter.kos,
    pl: fighter.placement,
    hp: fighter.hp,
    max: fighter.max,
    lowestHp: fighter.minHp,
    damageDealt: fighter.dmgDealt,
    damageTaken: fighter.dmgTaken,
    hardestHit: fighter.maxHit,
    finalBlowKind: fighter.finalBlowKind || '',
    alive: fighter.alive ? 1 : 0,
  };
}
