// One creature in a match. Every fighter carries every field from the start, so that the engine sees one shape.
// Timers count seconds down and are active above 0; angles are radians, 0 along +x, growing towards +y.

import type { SpeciesId } from '../../rules/creatures';
import type { EchoStep, PrismRider, StarParams } from './catalogue';
import type { BotPersonality, BotStyle, TeamKey } from './input';
import type { FighterModeFields } from './modes';
import type { FormState } from './second';
import type { PlainStatuses, TimedStatuses } from './statuses';

export type DamageKind =
  'attack' | 'super' | 'ability' | 'burn' | 'poison' | 'gas' | 'wave' | 'meteor' | 'thorns' | 'cone';

/** The stats that forms, boosts and mutations scale. */
export interface ScalableStats {
  speed: number;
  r: number;
  projDmg: number;
  reload: number;
  range: number;
  atkDmgMult: number;
}

export type StatFactors = Partial<ScalableStats> & { rMin?: number; rMax?: number };
export type ModifierSource = 'mutation' | 'form' | 'boost';

export interface StatModifiers {
  base: ScalableStats;
  factors: Partial<Record<ModifierSource, StatFactors>>;
}

export type AttackPhase = 'windup' | 'active' | 'recovery';
export type PhasedShape =
  'solarorbit' | 'seedstrike' | 'thornline' | 'combo3' | 'wolfpounce' | 'shadowpounce';

/** What a burn-empowered shot lays over each of its projectiles. */
export interface ShotExtras {
  burnOnHit?: number;
}

export interface PhasedAttackData {
  baseDmg: number;
  seg2Dmg?: number;
  aim?: number;
  aimDist?: number | null;
  extras?: ShotExtras;
}

export interface PhasedAttack {
  shape: PhasedShape;
  phase: AttackPhase;
  /** Seconds spent in the phase. */
  t: number;
  windupDur: number;
  activeDur: number;
  recoveryDur: number;
  data: PhasedAttackData;
}

interface Identity {
  idx: number;
  sp: SpeciesId;
  species: string;
  /** The element; "crate" for a training crate. */
  type: string;
  lvl: number;
  stage: number;
  prism: 0 | 1;
  name: string;
  team: TeamKey;
  isBot: boolean;
}

interface Body extends ScalableStats {
  x: number;
  y: number;
  aim: number;
  vx: number;
  vy: number;
  /** Knockback velocity, decaying. */
  kvx: number;
  kvy: number;
  dashT: number;
  dashCd: number;
  dashDirX: number;
  dashDirY: number;
  inBushIdx: number;
  hidden: boolean;
  inBushT: number;
  /** Steps spent in a sealed pocket of the arena. */
  _pocketT: number;
  mods: StatModifiers | null;
}

interface Health {
  max: number;
  hp: number;
  minHp: number;
  regenDelay: number;
  hitFlash: number;
  alive: boolean;
  /** Out for good. A duo member that waits to come back is neither alive nor eliminated. */
  eliminated: boolean;
  respawnT: number;
  reviveShieldT: number;
}

interface BasicAttack {
  atk: number;
  projSpeed: number;
  projShape: string;
  fireCd: number;
  ammo: number;
  ammoMax: number;
  /** Seconds for a whole clip; 0 without an attack profile. */
  refillSec: number;
  archetype: string;
  mechanic: string;
  starP: StarParams;
  profReach: number;
  swipeHitR: number;
  grit: number;
  gritPierce: number;
  thorns: number;
  edgeResist: number;
  lastMeleeT: number;
  comboN: number;
  comboLastT: number;
  chargeDur: number;
  chargeTurn: number;
  chargeT: number;
  chargeRecT: number;
  chargeDirX: number;
  chargeDirY: number;
  /** Surge stacks and the time before they fade. */
  cur: number;
  curT: number;
  volleyN: number;
  volleyHits: Record<number, number>;
  _atk: PhasedAttack | null;
  _baseDmg: number;
  _manualAim: number | null;
  _manualAimDist: number;
  _aimD: number | null;
  /** Projectile id of the planted seed marker, 0 for none: see `seedMarkerOf`. */
  _seedId: number;
  /** Match time of the last basic shot, which mirror minions copy. */
  _fireT: number;
  _netLatencyMs: number;
  /** Element-war factor of the zone it stands in. */
  _zoneDmgMult: number;
}

interface Powers {
  special: string;
  specialName: string;
  specialMax: number;
  specialCd: number;
  specialTier: number;
  abilityScale: number;
  hasSuper: boolean;
  superCharge: number;
  superMax: number;
  superRate: number;
  superReady: boolean;
  superWindupT: number;
  superActiveT: number;
  _superVfxPos: { x: number; y: number } | null;
  form: FormState | null;
  formT: number;
  portalT: number;
  shards: number;
  shardDmg: number;
  shardAbility: string | null;
  _shardBaseMax: number;
  _shardBaseDmg: number;
}

/** What other fighters' attacks have left on this one. */
interface Afflictions {
  markT: number;
  markBy: number;
  markBonus: number;
  tetherT: number;
  tetherBy: number;
  tetherLen: number;
  tetherDps: number;
  venomUntil: number;
  venomBy: number;
  /** The volley that hit it last, and the few before. */
  stompHit: number;
  stompHits: number[];
  pzDotT: number;
  pzDotDps: number;
  pzDotBy: number;
  pzShredT: number;
  pzShred: number;
}

interface Prismatic {
  prismEcho: readonly EchoStep[];
  pzRider: PrismRider | null;
  /** Counted rider hits by target index. */
  pzHits: Record<number, { n: number; t: number }>;
  /** Overdrive seconds left. */
  pzOverT: number;
}

interface Score {
  lastHitBy: number;
  lastHitKind: DamageKind | '';
  finalBlowKind: DamageKind | '';
  dmgDealt: number;
  dmgTaken: number;
  maxHit: number;
  kos: number;
  /** 0 until placed. */
  placement: number;
}

interface BotMemory {
  personality: BotPersonality | null;
  botStyle: BotStyle | null;
  _botSkill: number;
  /** The smoothed stick. */
  _mvx: number;
  _mvy: number;
  _aiT: number;
  _strafe: number;
  _shardSeekOn: boolean | null;
  _shardTargetId: number;
  /** Obstacle index, -1 for none. */
  _crateTarget: number;
  _sweepIdx: number;
  _sweepLast: number;
  _superHoldT: number;
  _spReach: number;
  _steerSide: number;
  _steerCommitA: number;
  _steerCommitT: number;
  /** The window in which being stuck is measured; `_stkT` is -1 before the first one. */
  _stkT: number;
  _stkX: number;
  _stkY: number;
  _stkWant: number;
  _stkMax: number;
  _unstuckT: number;
  _unstuckGX: number;
  _unstuckGY: number;
  _unstuckD0: number;
  /** The pacing director's order: whom to hunt (-1 for nobody) and for how long. */
  _pHunt: number;
  _pHuntT: number;
  _pDmg: number;
}

export interface Fighter
  extends Identity,
    Body,
    Health,
    BasicAttack,
    Powers,
    TimedStatuses,
    PlainStatuses,
    Afflictions,
    Prismatic,
    Score,
    BotMemory,
    FighterModeFields {}
