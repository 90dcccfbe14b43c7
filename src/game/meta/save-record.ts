// The save record: the whole progress of a player, kept on the device as one JSON text.
// Field names are stored, so they never change. A part of the game that keeps its own sub-record adds it
// to `SaveRecord` as an optional field (`declare module`); unknown fields survive every load and write.

export const CURRENCIES = ['coins', 'gems', 'dna'] as const;
export type Currency = (typeof CURRENCIES)[number];

/** A missing or zero amount adds nothing. */
export interface Reward {
  coins?: number;
  gems?: number;
  dna?: number;
  xp?: number;
}

export interface CreatureRecord {
  uid: string;
  /** A species id. Loading sets aside creatures of species that this build does not know. */
  sp: string;
  lvl: number;
  xp: number;
  /** Evolution stage, 0 to 2. */
  stage: number;
  fav?: boolean;
  /** Set on a prismatic creature. */
  prism?: boolean | number;
}

export interface DailyState {
  /** Day number of the last claim; 0 for never. */
  last: number;
  streak: number;
  cycleDay: number;
  freezes: number;
  milestonesClaimed: number[];
  titlesUnlocked: string[];
  emergencySaveLast: number;
}

export interface FirstWinsState {
  active: boolean;
  wins: number;
  claims: { m1: boolean; m2: boolean; m3: boolean };
  choice: string | null;
  choiceClaimed: boolean;
  dxp: boolean;
}

export interface NurseryRecord {
  startMs: number;
  durationMs: number;
  eggReady?: boolean;
}

export interface EggRecord {
  id?: string;
  hatchStartMs?: number;
  hatchMs?: number;
}

export interface SaveRecord {
  /** The counter behind creature ids. */
  _uid: number;
  name: string;
  avatar: string;
  trainerPortrait: number | null;
  lvl: number;
  xp: number;
  coins: number;
  gems: number;
  dna: number;
  trophies: number;
  tutorialDone: boolean;
  /** The record already counts gems: no conversion of old crystals is due. */
  gemsV2: boolean;
  device: 'ipad' | 'phone';
  trainBumps: number;
  evoBumps: number;
  selectedSpecial: Record<string, number>;
  seenSpecialHint: boolean;
  seenRenames2026: boolean;
  creatures: CreatureRecord[];
  team: string[];
  unlocked: string[];
  /** Per species, bit `1 << stage` for every form seen. */
  dexSeen: Record<string, number>;
  skins: { owned?: string[]; global?: string };
  daily: DailyState;
  regions: Record<string, { explored?: number; lastVisit?: number }>;
  wins: number;
  losses: number;
  matchesPlayed: number;
  resultsMeta: { streak: number; bestDmg: number };
  ftue: FirstWinsState;
  seasonXp: number;
  seasonClaimed: number[];
  seasonV2: boolean;
  battlePassClaimed: number[];
  welcomeDone: boolean;
  musicOn: boolean;
  battleTrack: string;
  nursery: NurseryRecord | null;
  eggs: EggRecord[];
  favoriteUid: string | null;
  profileTipShown: boolean;
  navTutorialAsked: boolean;
  navTutorialDone: boolean;
  controlOffsets: Record<string, unknown>;

  // Added by the migrations.
  /** How many migrations this record has been through. */
  schema?: number;
  sfxOn?: boolean;
  creatureTrophies?: Record<string, number>;
  equippedTitle?: { sp: string; tier: number } | null;

  // Written by the screens.
  selectedFighter?: string | null;
  battleTrackPicked?: boolean;
  haptics?: boolean;
  /** When the last egg was collected; the breeding cooldown runs from it. */
  lastBreedMs?: number | null;
  roadLvlPaid?: number;
  /** By the key of a trophy-road stop: whether it was claimed, and the species in its egg. */
  roadClaimed?: Record<string, boolean>;
  roadEggSp?: Record<string, string>;
  /** The mode that PLAY starts. */
  lastHomeMode?: string;
  /** Per creature, the highest tier milestone that was celebrated. */
  tierSeen?: Record<string, number>;
  rankedSeasonNote?: unknown;

  /** Developer switches; they never survive a load. */
  devMode?: boolean;
  unlockAll?: boolean;
  /** Creatures of a species this build does not know, waiting for a build that does. */
  creaturesSetAside?: unknown[];
}
