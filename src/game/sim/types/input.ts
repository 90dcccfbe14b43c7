// What goes into a match: its options once, and one input per fighter and step.

import type { MapId } from '../../arenas/ids';
import type { SpeciesId } from '../../rules/creatures';
import type { RuleOptions } from './modes';

export type TeamKey = number | string;
export type BotStyle = 'hunter' | 'keeper' | 'trickster' | 'bruiser';
export type BotPersonality = 'aggressive' | 'tactical' | 'cautious' | 'chaotic' | 'sniper' | 'brawler';

export interface DuelInput {
  /** Move stick, each axis -1..1. */
  mx: number;
  my: number;
  /** Facing in radians; null keeps the current one. */
  aim: number | null;
  fire: boolean;
  special: boolean;
  super: boolean;
  /** The player chose `aim`, so the shot does not aim itself. */
  manualAim: boolean;
  dash: boolean;
  /** How far along its reach a manual shot lands, 0..1. */
  aimDist?: number;
  /** The sender's lag: dash strikes rewind foes by it. */
  latencyMs?: number;
  /** Heist: throw the carried egg. */
  pass?: boolean;
  /** Mutation: deploy the shadow clone. */
  clone?: boolean;
}

export interface DuelPlayer {
  sp: SpeciesId;
  lvl: number;
  stage?: number;
  prism?: number | boolean;
  /** Everyone is a team of their own by default. */
  team?: TeamKey;
  isBot?: boolean;
  name?: string;
  skill?: number;
  botStyle?: BotStyle;
  /** Sanctuary bonuses in percent. */
  sanc?: { atk?: number; hp?: number; magic?: number } | null;
  specialTier?: number;
}

export interface RingOptions {
  target: number;
  shrinkStart: number;
  shrinkDur: number;
}

/** A ranked arena favours the fighters of one element. */
export interface MapMods {
  /** The arena's name, for the HUD. */
  name?: string;
  bonusType: string;
  atk: number;
  def: number;
  spd: number;
}

export interface DuelOptions {
  /** A number is used as given, anything else is hashed. */
  seed?: number | string | null;
  players?: readonly DuelPlayer[];
  /** The pair that fights when `players` is absent or empty. */
  p0?: DuelPlayer;
  p1?: DuelPlayer;
  teamMode?: boolean;
  /** A fallen member comes back while a mate lives. */
  duos?: boolean;
  mapId?: MapId | null;
  mapEdges?: boolean;
  bushPads?: boolean;
  crateAttacks?: boolean;
  arena?: { W: number; H: number } | null;
  arenaScale?: number;
  /** "bushfield", "heist", "heist:<id>" or "duel:<theme>"; ignored when a map compiled. */
  arenaKind?: string | null;
  shards?: boolean;
  ring?: Partial<RingOptions> | null;
  elemZones?: boolean;
  mapMods?: MapMods | null;
  rules?: RuleOptions | null;
  /** Behaviour switches; the feature flags decide those that are not given. */
  funAtk?: boolean | null;
  starAtk?: boolean | null;
  atkFix?: boolean | null;
  superRedesign?: boolean | null;
  funPacing?: boolean;
  pacingSeed?: number | string | null;
}
