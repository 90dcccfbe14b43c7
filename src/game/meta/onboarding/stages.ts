// The steps from the starter to the first tamed creature. Each is harmless when repeated, so a reload repeats no gift.

import type { Random } from '../../core/chance';
import { funFlags } from '../../core/flags';
import { setFields } from '../../core/records';
import { MAXLVL, type SpeciesId } from '../../rules/creatures';
import { gainCreatureXp, xpNeeded } from '../../rules/economy';
import { checkTrainerName } from '../collection/names';
import { creatureOf } from '../collection/roster';
import { openDues } from '../matches/accounts';
import { STARTERS, trainerNameFrom } from '../new-save';
import type { SaveRecord } from '../save-record';
import { GIFTS, giveOnce } from './gifts';
import { guidanceOf, isLedTo, LIVE_FIRST, STAGE } from './record';

export const EGG_SPECIES = GIFTS.firstEgg.sp;
export const USUAL_PORTRAIT = 2;
export const NO_NAME = 'Trainer';

export const STARTER_LEVEL = 3;
const TUTORIAL_TROPHIES = 10;
const NAME_TRIES = 8;
/** A player who only wants to fight is not held back: so many matches leave a stage too. */
const MATCHES_TO_LEAVE = { firstMatch: 1, training: 3, taming: 5 };

/** The first battle is a real Showdown with a coach, not the scripted tutorial. */
export function isLiveFirst(save: SaveRecord): boolean {
  return guidanceOf(save)?.arm === LIVE_FIRST && funFlags.on('liveFirst');
}

export function firstBattleIsPending(save: SaveRecord): boolean {
  // One that still has to be paid counts: its page has died at the end.
  const hasFought = save.matchesPlayed > 0 || openDues(save).length > 0;
  const isFought = save.tutorialDone || (isLiveFirst(save) && hasFought);
  return isLedTo(save, STAGE.firstBattle) && save.welcomeDone && !isFought;
}

export function firstMatchIsPending(save: SaveRecord): boolean {
  return isLedTo(save, STAGE.firstMatch) && save.matchesPlayed === 0;
}

/** The stage that the player's progress has earned, which may be several further on. */
export function stageEarned(save: SaveRecord): number {
  const { matchesPlayed: matches, ftue2: record } = save;
  let stage = record?.stage ?? STAGE.done;
  if (stage < STAGE.training && matches > 0 && isLiveFirst(save)) stage = STAGE.training;
  if (stage < STAGE.victory && save.tutorialDone) stage = STAGE.victory;
  if (stage === STAGE.victory && record?.egg) stage = STAGE.firstMatch;
  if (stage === STAGE.firstMatch && matches >= MATCHES_TO_LEAVE.firstMatch) stage = STAGE.training;
  if (stage === STAGE.training && matches >= MATCHES_TO_LEAVE.training) stage = STAGE.taming;
  if (stage === STAGE.taming && matches >= MATCHES_TO_LEAVE.taming) stage = STAGE.done;
  return stage;
}

export function reachStage({ ftue2: record }: SaveRecord, stage: number): void {
  if (record) record.stage = Math.max(record.stage, stage);
}

/** A name that the player gave beforehand is kept. */
export function nameAutomatically(save: SaveRecord, chance: Random): void {
  save.trainerPortrait ??= USUAL_PORTRAIT;
  if (save.nameWasChosen) return;
  save.name = passableName(chance);
  const record = guidanceOf(save);
  if (record && !record.shown?.name) record.nameLater = 1;
}

export function pickStarter(save: SaveRecord, sp: SpeciesId): void {
  if (save.welcomeDone) return;
  save.welcomeDone = true;
  const starter = save.creatures.find((creature) => creature.sp === sp);
  if (!starter) return;
  starter.lvl = STARTER_LEVEL;
  save.creatures = [starter, ...save.creatures.filter((creature) => creature !== starter)];
  save.selectedFighter = starter.uid;
  if (guidanceOf(save)) keepOnlyStarter(save, sp);
}

/** For winning the scripted tutorial, and for skipping it. */
export function payTutorialBonus(save: SaveRecord): void {
  const record = save.ftue2;
  reachStage(save, STAGE.victory);
  if (!record || record.tutTro) return;
  setFields(record, { tutTro: true, troFrom: save.trophies });
  save.trophies += TUTORIAL_TROPHIES;
}

/** Also past the training: the results of a first win lead there without passing the lobby. */
export function firstEggIsDue(save: SaveRecord): boolean {
  const record = guidanceOf(save);
  return record !== undefined && record.stage >= STAGE.training && !record.egg;
}

export function openFirstEgg(save: SaveRecord): void {
  const record = save.ftue2;
  if (!record || record.egg) return;
  setFields(record, { egg: true, secondUid: giveOnce(save, GIFTS.firstEgg).creature.uid });
}

/** The first training always ends in a new level. Answers with the XP that it took beside the training's own. */
export function finishFirstTraining(save: SaveRecord, uid: string, levelBefore: number): number {
  if (!isLedTo(save, STAGE.training)) return 0;
  reachStage(save, STAGE.taming);
  const creature = creatureOf(save, uid);
  if (creature?.lvl !== levelBefore || creature.lvl >= MAXLVL) return 0;
  const lacking = xpNeeded(creature.lvl) - creature.xp;
  gainCreatureXp(creature, lacking);
  return lacking;
}

export function finishFirstTaming(save: SaveRecord, now: number): void {
  const record = guidanceOf(save);
  if (record?.stage === STAGE.taming) setFields(record, { stage: STAGE.done, doneAt: now });
}

function keepOnlyStarter(save: SaveRecord, kept: SpeciesId): void {
  const others: readonly string[] = STARTERS.filter((sp) => sp !== kept);
  const untouched = save.creatures.filter(({ sp, lvl, xp }) => others.includes(sp) && lvl <= 1 && xp <= 0);
  save.creatures = save.creatures.filter((creature) => !untouched.includes(creature));
  save.team = save.team.filter((member) => !untouched.some(({ uid }) => uid === member));
  save.unlocked = save.unlocked.filter((sp) => !others.includes(sp));
}

function passableName(chance: Random): string {
  for (let tried = 0; tried < NAME_TRIES; tried++) {
    const name = trainerNameFrom(chance);
    if (checkTrainerName(name).ok) return name;
  }
  return NO_NAME;
}
