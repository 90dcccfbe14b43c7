// Three players for journeys and the tour of screens: a new one, one a week in, and one who owns everything.
import { setFields } from '../../core/records';
import { MAXLVL, SPECIES_IDS, type SpeciesId } from '../../rules/creatures';
import { dayAt } from '../day-index';
import { newCreature, newSaveRecord } from '../new-save';
import { passSeasonId } from '../progression/claimable';
import type { SaveRecord } from '../save-record';

/** A plain day: after Halloween, before the winter season. */
export const FIXTURE_TIME = '2026-11-10T12:00:00Z';

export const FIXTURES = { new: newPlayer, week: weekIn, everything: ownsEverything };

export type FixtureName = keyof typeof FIXTURES;

const EVERY_FORM = 0b111;
const WEEK_ROSTER: readonly [SpeciesId, lvl: number, stage: number][] = [
  ['voltfox', 6, 1],
  ['voltfox', 2, 0],
  ['frostbear', 4, 0],
  ['nightraven', 3, 0],
  ['stonegolem', 1, 0],
];

/** Past the welcome, with today's login claimed, so that nothing opens by itself. */
function newPlayer(now: number): SaveRecord {
  const save = newSaveRecord('Robin', 'phone');
  setFields(save, {
    welcomeDone: true,
    tutorialDone: true,
    navTutorialAsked: true,
    profileTipShown: true,
    featureIntros: { nursery: 1, forge: 1 },
  });
  setFields(save.daily, { last: dayAt(now), streak: 1, cycleDay: 1 });
  save.ftue.active = false;
  save.passSeason = passSeasonId(now);
  return save;
}

function weekIn(now: number): SaveRecord {
  const save = newPlayer(now);
  setFields(save, { lvl: 6, trophies: 640, wins: 19, losses: 31, matchesPlayed: 50, seasonXp: 870 });
  setFields(save, { coins: 4350, gems: 310, dna: 140, trainerPortrait: 6 });
  setFields(save.daily, { streak: 7, cycleDay: 7 });
  for (const [sp, lvl, stage] of WEEK_ROSTER) adopt(save, sp, lvl, stage);
  return save;
}

/** With the longest name and a seven-digit wallet. */
function ownsEverything(now: number): SaveRecord {
  const save = weekIn(now);
  setFields(save, { name: 'Maximiliana Wombat', lvl: 60, trophies: 48_250, wins: 2140, losses: 1875 });
  setFields(save, { coins: 9_876_543, gems: 1_234_567, dna: 7_654_321, matchesPlayed: 4015 });
  for (const sp of SPECIES_IDS) {
    adopt(save, sp, MAXLVL, 2);
    save.dexSeen[sp] = EVERY_FORM;
  }
  return save;
}

function adopt(save: SaveRecord, sp: SpeciesId, lvl: number, stage: number): void {
  save.creatures.push({ ...newCreature(save, sp, lvl), stage });
  save.dexSeen[sp] = (save.dexSeen[sp] ?? 0) | ((2 << stage) - 1);
  if (!save.unlocked.includes(sp)) save.unlocked.push(sp);
}
