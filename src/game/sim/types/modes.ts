// What the rule plug-ins add to the options, the state, the events and the snapshot.
import type { RngState } from '../../core/rng';
import type { SpeciesId } from '../../rules/creatures';
import type { Point } from './arena';
import type { Bit } from './bit';
import type { HeistDigest, HeistEventFields, HeistSettings, HeistState } from './mode-heist';
import type {
  LivingArenaDigest,
  LivingArenaSettings,
  LivingArenaState,
  MapFeaturesDigest,
  MapFeaturesState,
  TerrainEventFields,
} from './mode-terrain';

export type * from './mode-heist';
export type * from './mode-terrain';

/** From the arena's center. */
export type Offset = readonly [dx: number, dy: number];

export interface StatMod {
  hpMult?: number;
  dmgMult?: number;
  reloadMult?: number;
  speedMult?: number;
  aiSkill?: number;
  preArmSuper?: boolean;
}

/** Both by fighter index. */
type StatModSettings = Record<number, StatMod | undefined>;
type PlacementSettings = Record<number, readonly [dx: number, dy: number, aim?: number] | undefined>;

export interface SantaSettings {
  /** The giant's index; drawn when absent. */
  santa?: number;
  rMult?: number;
  hpMult?: number;
  speedMult?: number;
  dmgMult?: number;
  shards?: number;
}

export interface TargetSettings {
  pos: readonly Offset[];
  sp: SpeciesId;
  lvl: number;
  stage: number;
  hp: number;
  /** Body radius of a crate. */
  r?: number;
  name: string;
  respawn: number;
  /** Dummies wander; the player's clip stays full. */
  move?: boolean;
  infiniteAmmo?: boolean;
}

/** By slot: the target's fighter index, its home, the seconds until it comes back. */
interface TargetsState extends TargetSettings {
  idx: number[];
  home: Point[];
  wait: number[];
}

export interface BushWiggleState {
  /** Seconds in a bush before it wiggles, and for which it goes on. */
  after: number;
  hold: number;
  /** By bush index: the match time at which it last gave a camper away. */
  w: Record<number, number>;
}

export interface TimedSettings {
  duration: number;
  overtime: number;
  respawn: number;
  /** By team, the height of its spawn line; and the line's ends. Shares of the arena. */
  sides: Record<string, number | undefined>;
  spread: readonly [from: number, to: number];
  jitter: number;
  spawnInvuln: number;
  respawnInvuln: number;
  /** By team, pads in place of the spawn line. */
  spawns?: Record<string, readonly (readonly [x: number, y: number])[] | undefined>;
  scoreKills?: boolean;
  /** A respawn also clears statuses, ammunition and the running attack. */
  fullReset?: boolean;
  paused?: boolean;
}

interface TimedState extends TimedSettings {
  timeLeft: number;
  ot: boolean;
  done: boolean;
  /** By team. */
  score: Record<string, number>;
}

export type MutationId =
  'tiny' | 'giant' | 'fireball' | 'clone' | 'ghost' | 'bouncy' | 'hyper' | 'shield' | 'gravity' | 'magnet';

interface MutationSettings {
  /** Seconds between waves. */
  every: number;
  /** The fighter whose knock-out ends the match; negative for none. */
  endOnDeath: number;
  cloneHits: number;
}

export interface Mutated {
  id: MutationId | null;
  /** Seconds to the next shield. */
  shCd: number;
  /** The clone: charged, hits counted, index while deployed. */
  ready: boolean;
  shots: number;
  active: number | null;
}

export interface MutationState extends MutationSettings {
  /** The entrants are the fighters below this index; the others are their clones. */
  n0: number;
  round: number;
  nextAt: number;
  /** The first projectile id not yet looked at. */
  pid: number;
  /** By entrant: its mutation, and the index kept for its clone. */
  st: Mutated[];
  slot: number[];
}

export interface TutorialLayout {
  start?: Offset;
  static?: readonly Offset[];
  mover?: Offset;
  bot?: Offset;
}

export interface TutorialSettings {
  layout?: TutorialLayout;
  start?: Offset;
  /** The share of health that the player keeps. */
  hpFloor?: number;
  dash?: boolean;
  easy?: boolean;
  /** The lesson to start at: 1, 2 or 4. */
  resume?: number;
  foeSp?: SpeciesId;
  staticSp?: SpeciesId;
  moverSp?: SpeciesId;
}

export interface TutorialState extends TutorialSettings {
  hpFloor: number;
  dash: boolean;
  /** Where the player started. */
  sx: number;
  sy: number;
  /** 0 move, 1 shoot, 2 moving target, 4 super, 5 beat the bot. */
  step: number;
  stepAt: number;
  done: boolean;
  /** Match time of the last change, for the highlight. */
  flashT: number;
  assisted: boolean;
  superUsed: boolean;
  superAt: number;
  botSpawned: boolean;
  dashPhase: boolean;
  dashDone: boolean;
  dashAt: number;
  /** By fighter index. */
  home: Record<number, Point>;
  /** Fighter indices of the standing targets, the moving target and the bot. */
  slots: { s: number[]; m: number; b: number };
}

/** What a match may ask of each rule. */
export interface RuleSettings {
  statMods: StatModSettings;
  placement: PlacementSettings;
  santa: SantaSettings;
  noWin: { breakCover?: boolean };
  dummies: Partial<TargetSettings>;
  crates: Partial<TargetSettings>;
  tutorial: TutorialSettings;
  mutation: Partial<MutationSettings>;
  heist: HeistSettings;
  timed: Partial<TimedSettings>;
  bushWiggle: { after?: number; hold?: number };
  livingArena: Partial<LivingArenaSettings>;
  mapFeatures: object;
}

export type RuleName = keyof RuleSettings;

/** `true` switches a rule on with its defaults. */
export type RuleOptions = { [Name in RuleName]?: RuleSettings[Name] | boolean | null };

/** A rule keeps its working state in its configuration, so a copied match carries it along. */
export interface RuleConfig {
  _rng: RngState;
}

/** Each rule's configuration as it stands in `DuelState.rules` once its `init` has run. */
export interface RuleConfigs {
  statMods: RuleConfig & StatModSettings;
  placement: RuleConfig & PlacementSettings;
  santa: RuleConfig & SantaSettings & { idx: number };
  noWin: RuleConfig & RuleSettings['noWin'] & { brokenAt: Record<number, number> };
  dummies: RuleConfig & TargetsState;
  crates: RuleConfig & TargetsState;
  tutorial: RuleConfig & TutorialState;
  mutation: RuleConfig & MutationState;
  heist: RuleConfig & HeistState;
  timed: RuleConfig & TimedState;
  bushWiggle: RuleConfig & BushWiggleState;
  livingArena: RuleConfig & LivingArenaState;
  mapFeatures: RuleConfig & MapFeaturesState;
}

export interface FighterModeFields {
  /** A training target: dummy or crate. */
  target?: 'd' | 'c';
  /** Set aside by a rule: never placed, never brought back. */
  dormant?: boolean;
  /** A training target's place in its rule's lists. */
  _slot?: number;
  /** A wandering target's heading, and the seconds until it picks another. */
  _wA?: number;
  _wT?: number;
  /** The tutorial's standing target, moving target or bot. */
  _tut?: 's' | 'm' | 'b';
  isClone?: boolean;
  cloneOwner?: number;
}

export interface ModeEventFields extends HeistEventFields, TerrainEventFields {
  coverRespawn: Point & { kind: string; r: number };
  teamScore: { team: number; n: number };
  overtime: object;
  /** The winning team, -1 for a draw. */
  timedEnd: { w: number };
  mutWave: { round: number };
  cloneReady: { idx: number };
  cloneDeploy: Point & { idx: number; c: number };
  /** Step 6 with `done` ends the tutorial. */
  tutStep: { step: number; dash?: 1; done?: 1 };
}

interface TimedDigest {
  t: number;
  ot: Bit;
  s: [number, number];
  /** Done, and then the winning team. */
  d: Bit;
  w: number | null;
}

interface TutorialDigest {
  /** Step, done, time of the last change. */
  s: number;
  d: Bit;
  ft: number;
  /** Living targets; the bot is in play; a super was used. */
  n: number;
  b: Bit;
  su: Bit;
  /** The dash lesson: on, waiting, done. */
  dl: Bit;
  dp: Bit;
  dd: Bit;
}

export interface SnapshotModeFields {
  /** The giant's index. */
  ss?: { i: number };
  bw?: [bush: number, age: number][];
  timed?: TimedDigest;
  hs?: HeistDigest;
  /** The wave's number and the seconds to the next. */
  mut?: { r: number; nx: number };
  la?: LivingArenaDigest;
  mf?: MapFeaturesDigest;
  tut?: TutorialDigest;
}

export interface FighterRowModeFields {
  tg?: 'd' | 'c';
  /** Heist: team of the carried egg, pass cooldown, boosted, whole respawn wait. */
  cy?: number;
  pc?: number;
  bo?: 1;
  rm?: number;
  /** Mutation: an entrant's mutation and clone; a clone's owner. */
  mu?: MutationId | null;
  ck?: [charged: Bit, hits: number, deployed: Bit];
  co?: number;
}
