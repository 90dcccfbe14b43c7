// Playing the hall: what is there, and what a tap, an item or an answer does to the run.
import { t } from '../../core/texts';
import type { HallData, HauntedRun } from '../save/parts/haunted';
import { isFree, RING, type RingFriend } from './cast';
import { FLOOR, FROZEN_FRIENDS } from './floor';
import { PEDESTAL } from './pedestal';
import { free, give, type HauntedResult, type LockId, newTurn, say, type Turn, take } from './turn';
import type { Conditions, HallObject, HallRule } from './types';
import { PAW_PRINTS, WALLS } from './walls';

export const MAP = { picture: 'assets/haunted/maps/foyer.jpg', width: 1024, height: 566 };
export const DARK = { rectangle: [-90, 70, 560, 420], until: 'free_shadowpanther' } as const;

const OBJECTS: readonly HallObject[] = [...WALLS, ...FLOOR, ...PEDESTAL, ...FROZEN_FRIENDS];

export type Answer = readonly (string | number)[];

interface Lock extends HallRule {
  free: RingFriend;
  answer(data: HallData): Answer;
}

/**
 * Each lock is also a rule, so that solve can pass it to apply like any other. Its answer is read
 * from the run's own data, as every run draws its secrets from its seed.
 */
export const LOCKS: Record<LockId, Lock> = {
  chandelier: {
    answer: ({ dials }) => dials,
    give: ['gem_purple'],
    set: ['gotPurple'],
    sound: 'unlock',
    free: 'nightraven',
  },
  melody: { answer: ({ melody }) => melody, sound: 'hum', free: 'gravemoth' },
  // The prints vanish with the dark. After a lucky guess the hints must not go on asking for them.
  frame: { answer: ({ paw }) => paw, set: ['pawDone'], sound: 'unlock', free: 'shadowpanther' },
};

export function visibleObjects(run: HauntedRun): HallObject[] {
  return OBJECTS.filter(({ show }) => hold(run, show));
}

export function canBeDragged(run: HauntedRun, { dragWhen }: HallObject): boolean {
  return dragWhen !== undefined && hold(run, dragWhen);
}

export function accepts(run: HauntedRun, object: HallObject, used: string): boolean {
  return ruleFor(run, object, used) !== undefined;
}

/** `used` is an item of the bag or a thing that can be dragged; without it, this is a tap. */
export function use(run: HauntedRun, id: string, used = ''): HauntedResult {
  const turn = newTurn(run, used);
  const object = visibleObjects(run).find((each) => each.id === id);
  // A hidden thing, or an item that is not within reach, gives back the untouched result without a
  // word, while a reachable but wrong item gets a refusal below.
  if (!object || (used && !withinReach(run).includes(used))) return turn.result;
  const rule = ruleFor(run, object, used);
  if (rule) apply(turn, rule);
  else turn.result.say.push(used ? { text: refusal(turn, object) } : object.look(run));
  return turn.result;
}

function refusal({ run, used }: Turn, { nope = 'haunted.nope.any' }: HallObject): string {
  return typeof nope === 'function' ? nope(run, used) : t(nope);
}

export function solve(run: HauntedRun, id: LockId, answer: Answer): HauntedResult {
  const turn = newTurn(run);
  const lock = LOCKS[id];
  // Both answers are compared as comma-joined text, so [1, 2] equals ['1', '2']. A friend who is
  // already free stops the lock from paying twice.
  if (!isFree(run, lock.free) && String(answer) === String(lock.answer(run.data))) apply(turn, lock);
  return turn.result;
}

/** All that can be used on something. */
export function withinReach(run: HauntedRun): string[] {
  const loose = visibleObjects(run).filter((object) => canBeDragged(run, object));
  return [...run.inv, ...loose.map(({ id }) => id)];
}

function hold({ flags }: HauntedRun, conditions: Conditions = []): boolean {
  // No conditions hold at once. With ['leverGear', '!flue'] the first flag must be set and the
  // second must not.
  return conditions.every((name) => (name.startsWith('!') ? !flags[name.slice(1)] : flags[name]));
}

function ruleFor(run: HauntedRun, { rules }: HallObject, used: string): HallRule | undefined {
  // The first match wins, so the order of an object's rules counts. A rule without items answers
  // only a tap, and one with items never does, since their lists hold no empty name.
  return rules?.find(({ item, when }) => (item ? item.includes(used) : !used) && hold(run, when));
}

/**
 * Flags are set before `more` runs, because humWhenFull and seatMedallion build on them or on what
 * they allow. `more` comes after ok is set so that pressPlate can withdraw it, and progress is
 * checked last because `more` may free a friend.
 */
function apply(turn: Turn, rule: HallRule): void {
  const { run, result } = turn;
  result.ok = true;
  result.changed = true;
  if (rule.take) take(turn, rule.take);
  for (const item of rule.give ?? []) give(turn, item);
  for (const flag of rule.set ?? []) run.flags[flag] = 1;
  if (rule.say) say(turn, t(rule.say));
  if (rule.sound) result.sounds.push(rule.sound);
  if (rule.free) free(turn, rule.free);
  result.puzzle = rule.puzzle;
  rule.more?.(turn);
  noticeProgress(turn);
}

/**
 * Each flag set here also keeps its message from being told twice.
 */
function noticeProgress(turn: Turn): void {
  const { flags } = turn.run;
  if (!flags.allFreed && RING.every((friend) => isFree(turn.run, friend))) {
    flags.allFreed = 1;
    say(turn, t('haunted.say.allFreed'), 'hum');
  }
  if (!flags.pawDone && PAW_PRINTS.every((_, stair) => flags[`m${stair}`])) {
    flags.pawDone = 1;
    say(turn, t('haunted.say.pawsFound'));
  }
}
