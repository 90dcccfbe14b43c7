// How a match stood at its end, in the short form that snapshots use too, and all that the results derive from it.
import { register } from '../core/registry';
import type { SpeciesId } from '../rules/creatures';
import type { TeamKey } from '../sim';
import type { FighterResult, Knockout, MatchResult } from '../wire/match-result';

export interface FighterEntry {
  idx: number;
  sp: SpeciesId;
  name: string;
  stage: number;
  /** Team. */
  tm?: TeamKey;
  /** Knock-outs, and the placement (0 when never placed). */
  ko: number | null;
  pl: number;
  hp: number;
  max: number;
  /** Lowest hit points, damage dealt, damage taken, hardest hit. A guest's snapshots do not carry them. */
  mnhp: number | null;
  dd: number | null;
  dtk: number | null;
  mh: number | null;
  /** The kind of the final blow. */
  fbk: string;
  alive: 0 | 1;
}

export interface MatchResultState {
  fighters: FighterEntry[];
  mySlot: number;
  over: boolean;
  /** -1 for nobody, in both. */
  winner: number;
  winningTeam: TeamKey;
  t: number;
  /** Fighters still alive. */
  na: number;
  /** Scores stand own team first. `st` holds captures, returns and carrier knock-outs by seat. */
  timed?: { s: [number, number] };
  hs?: { sc: [number, number]; st: [number, number, number][] };
  /** Knock-outs by the terrain, and changes to it. */
  la?: { k: [number, number] };
}

export interface MatchStats {
  won: boolean;
  kills: number;
  hpPct: number;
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
  kills: number | null;
  isMe: boolean;
}

export type BushWarSummary = ReturnType<typeof bushWarSum>;
export type HeistSummary = ReturnType<typeof heistSum>;
export type MutationSummary = ReturnType<typeof mutationSum>;

const NOBODY = -1;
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

declare module '../core/registry' {
  interface Modules {
    matchResult: typeof matchResult;
  }
}
register('matchResult', matchResult);

export function rsFromResult(result: MatchResult): MatchResultState {
  const { score, heist, stats } = result;
  const fighters = result.fighters.map(entryOf);
  const rs: MatchResultState = {
    fighters,
    mySlot: 0,
    over: true,
    winner: result.winner,
    winningTeam: result.winningTeam ?? NOBODY,
    t: Math.round(result.time * 100) / 100,
    na: fighters.filter(({ alive }) => alive).length || result.total,
  };
  if (score) {
    rs.timed = { s: [score.mine, score.theirs] };
    rs.hs = {
      sc: [score.mine, score.theirs],
      st: [heist ? [heist.caps, heist.returns, heist.carrierKOs] : [0, 0, 0]],
    };
  }
  if (stats.terrainKills) rs.la = { k: [stats.terrainKills.kills, stats.terrainKills.terrain] };
  return rs;
}

export function placeOf({ winner, mySlot, fighters }: MatchResultState): number {
  return winner === mySlot ? 1 : fighters[mySlot]?.pl || fighters.length;
}

/** `seconds` counts only for a state without a time of its own. */
export function statsOf(rs: MatchResultState, kills: number, seconds: number): MatchStats | null {
  const me = rs.fighters[rs.mySlot];
  if (!me) return null;
  const share = (hp: number) => (me.max > 0 ? Math.max(0, hp) / me.max : 0);
  return {
    won: rs.winner === rs.mySlot || me.pl === 1,
    kills,
    hpPct: share(me.hp),
    minHpPct: me.mnhp === null ? null : share(me.mnhp),
    dmgDealt: me.dd,
    dmgTaken: me.dtk,
    maxHit: me.mh,
    finalBlowKind: me.fbk,
    ...(rs.la && { terrainKills: { kills: rs.la.k[0], terrain: rs.la.k[1] } }),
    durationSec: Number.isFinite(rs.t) ? rs.t : Math.max(0, Math.round(seconds)),
  };
}

/** Null for a duel and for a team match. */
export function standingsOf(
  rs: MatchResultState | null,
  kills: number,
  nameOf: (sp: SpeciesId) => string,
): MatchStanding[] | null {
  if (!rs || rs.fighters.length < FEWEST_FOR_STANDINGS) return null;
  const me = rs.fighters[rs.mySlot];
  if (me?.tm !== undefined && rs.fighters.some((other) => other !== me && other.tm === me.tm)) return null;
  return rs.fighters.map((fighter, seat) => ({
    name: fighter.name || nameOf(fighter.sp) || `Player ${seat + 1}`,
    sp: fighter.sp,
    stage: fighter.stage,
    place: seat === rs.winner ? 1 : fighter.pl,
    kills: fighter === me ? kills : fighter.ko,
    isMe: fighter === me,
  }));
}

export function knockoutOf({ knockout }: MatchResult): Knockout | null {
  return knockout ? { by: knockout.by && { ...knockout.by }, kind: knockout.kind || '' } : null;
}

export function bushWarSum(rs: MatchResultState) {
  const [myTeamKills, theirKills] = rs.timed?.s ?? [0, 0];
  return { ...teamVerdict(rs), myTeamKills, theirKills, myKills: heroKills(rs), rs };
}

export function heistSum(rs: MatchResultState) {
  const [A, B] = rs.hs?.sc ?? [0, 0];
  const [caps, returns, carrierKOs] = rs.hs?.st[0] ?? [0, 0, 0];
  return { ...teamVerdict(rs), score: { A, B }, kills: heroKills(rs), st: { caps, returns, carrierKOs }, rs };
}

export function mutationSum(rs: MatchResultState, total: number) {
  const won = rs.winner === 0;
  const winnerName = won ? '' : (rs.fighters[rs.winner]?.name ?? '');
  return { won, place: won ? 1 : rs.fighters[0]?.pl || total, kills: heroKills(rs), winnerName, total, rs };
}

export function tameWon(rs: MatchResultState): boolean {
  return rs.winner === 0;
}

function teamVerdict({ winningTeam }: MatchResultState): { won: boolean; draw: boolean } {
  return { won: winningTeam === 0, draw: winningTeam === NOBODY };
}

function heroKills(rs: MatchResultState): number {
  return rs.fighters[0]?.ko ?? 0;
}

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
    mnhp: fighter.minHp,
    dd: fighter.dmgDealt,
    dtk: fighter.dmgTaken,
    mh: fighter.maxHit,
    fbk: fighter.finalBlowKind || '',
    alive: fighter.alive ? 1 : 0,
  };
}
