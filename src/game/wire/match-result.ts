// Everything the match page hands back when a match ends. Plain data: it is copied across the frame's border.

import type { SpeciesId } from '../rules/creatures';
import type { TeamKey } from '../sim';
import type { MatchModeId } from './match-modes';

/** "eliminated": the hero was out while the others fought on. */
export type EndedBy = 'over' | 'eliminated' | 'quit';

interface TeamScore {
  mine: number;
  theirs: number;
  label: string;
}

/** The match from the hero's side, with its texts in the page's language. */
export interface ResultsCard {
  kos: number;
  dmg: number;
  dmgTaken: number;
  maxHit: number;
  time: number;
  name: string;
  total: number;
  win: boolean;
  draw: boolean;
  place: number;
  headline: string;
  sub: string;
  score?: TeamScore;
  /** Won or lost rather than placed. */
  teamResult?: boolean;
}

export interface HintsSeen {
  typeAdv?: boolean;
  shardsSeen?: number;
  shardCoachDone?: boolean;
}

export interface MatchStats {
  won: boolean;
  kills: number;
  hpPct: number;
  minHpPct: number | null;
  dmgDealt: number;
  dmgTaken: number;
  maxHit: number;
  finalBlowKind: string;
  durationSec: number;
  terrainKills?: { kills: number; terrain: number };
}

export interface FighterResult {
  idx: number;
  sp: SpeciesId;
  name: string;
  stage: number;
  team: TeamKey | null;
  /** 0 for a fighter that was never placed. */
  placement: number;
  kos: number;
  hp: number;
  max: number;
  minHp: number;
  dmgDealt: number;
  dmgTaken: number;
  maxHit: number;
  finalBlowKind: string;
  alive: boolean;
}

export interface Knockout {
  kind: string;
  by: { name: string; sp: SpeciesId; stage: number; type: string; bot: boolean } | null;
}

export interface MatchResult {
  version: 1;
  mode: MatchModeId;
  seed: string;
  endedBy: EndedBy;
  won: boolean;
  draw: boolean;
  /** Always 2 for a lost team match: the fighters' placements tell more. */
  place: number;
  total: number;
  /** Teams in a team match, else `total`. */
  placeTotal: number;
  /** Slot of the winner, -1 for none. */
  winner: number;
  winningTeam: TeamKey | null;
  isTeam: boolean;
  kills: number;
  stats: MatchStats;
  score?: TeamScore;
  heist?: { caps: number; returns: number; carrierKOs: number };
  time: number;
  card: ResultsCard;
  fighters: FighterResult[];
  /** Only when the hero is down. */
  knockout?: Knockout;
  hintsSeen?: HintsSeen;
}
