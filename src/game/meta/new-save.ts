// What a new player starts with.
import type { CreatureRecord, DailyState, FirstWinsState, SaveRecord } from './save-record';

export const STARTERS = ['blazelion', 'thornstag', 'aquaserpent'] as const;
export const DEFAULT_BATTLE_TRACK = 'banners-of-ash';

const NAME_ADJECTIVES =
  'Blaze Swift Storm Frost Lucky Turbo Zesty Rapid Brave Spicy Fiery Jolly Rowdy Sunny Misty Iron'.split(' ');
const NAME_ANIMALS = 'Fox Wolf Claw Wing Leaf Tide Comet Puma Lynx Newt Kite Hawk Bear Crow Lion Stag'.split(
  ' ',
);

/** The record carries no `schema`: the migrations run on it like on any other. */
export function newSaveRecord(name: string, device: SaveRecord['device']): SaveRecord {
  const record: SaveRecord = {
    _uid: 0,
    name,
    avatar: 'Hero',
    trainerPortrait: null,
    lvl: 1,
    xp: 0,
    coins: 1200,
    gems: 204,
    dna: 55,
    trophies: 0,
    tutorialDone: false,
    gemsV2: true,
    device,
    trainBumps: 0,
    evoBumps: 0,
    selectedSpecial: {},
    seenSpecialHint: false,
    seenRenames2026: true,
    creatures: [],
    team: [],
    unlocked: [...STARTERS],
    dexSeen: {},
    skins: {},
    daily: newDailyState(),
    regions: {},
    wins: 0,
    losses: 0,
    matchesPlayed: 0,
    resultsMeta: { streak: 0, bestDmg: 0 },
    ftue: newFirstWins(true),
    seasonXp: 0,
    seasonClaimed: [],
    seasonV2: true,
    battlePassClaimed: [],
    welcomeDone: false,
    musicOn: true,
    battleTrack: DEFAULT_BATTLE_TRACK,
    nursery: null,
    eggs: [],
    favoriteUid: null,
    profileTipShown: false,
    navTutorialAsked: false,
    navTutorialDone: false,
    controlOffsets: {},
  };
  record.creatures = STARTERS.map((sp) => newCreature(record, sp));
  return record;
}

export function newDailyState(): DailyState {
  return {
    last: 0,
    streak: 0,
    cycleDay: 0,
    freezes: 2,
    milestonesClaimed: [],
    titlesUnlocked: [],
    emergencySaveLast: -9999,
  };
}

export function newFirstWins(active: boolean): FirstWinsState {
  return {
    active,
    wins: 0,
    claims: { m1: false, m2: false, m3: false },
    choice: null,
    choiceClaimed: false,
    dxp: false,
  };
}

export function newCreature(record: Pick<SaveRecord, '_uid'>, sp: string, lvl = 1): CreatureRecord {
  return { uid: nextUid(record), sp, lvl, xp: 0, stage: 0 };
}

/** The counter lives in the save, so ids never repeat within one save. */
export function nextUid(record: Pick<SaveRecord, '_uid'>): string {
  record._uid = (record._uid || 0) + 1;
  return `c${record._uid}`;
}

/** Such as "StormLynx42". */
export function trainerNameFrom(chance: () => number): string {
  const pick = (words: string[]) => words[Math.floor(chance() * words.length)];
  return `${pick(NAME_ADJECTIVES)}${pick(NAME_ANIMALS)}${10 + Math.floor(chance() * 90)}`;
}
