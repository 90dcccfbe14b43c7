// The tutorial's extra fighters: three standing targets, a moving one, and the trainer's bot.
import { own } from '../../../core/own';
import type { SpeciesId } from '../../../rules/creatures';
import type { RuleApi } from '../../hooks/rule-types';
import type { DuelState, Fighter, Offset, Point, RuleConfigs, TutorialLayout } from '../../types';
import { distance } from '../../world/geometry';
import { setAside } from '../fighter-resets';
import { fromCenter, setFullHealth } from '../settings';
import { targetHome } from '../targets';

export type Tutorial = RuleConfigs['tutorial'];
type Role = NonNullable<Fighter['_tut']>;

/** Lesson 3 was dropped; saves keep the other numbers. */
export const LESSON = { move: 0, shoot: 1, movingTarget: 2, super: 4, bot: 5, done: 6 } as const;

/**
 * Offsets from the arena's centre, with y growing downwards: the player starts below the targets
 * and faces them.
 */
const FALLBACK_LAYOUT: Required<TutorialLayout> = {
  start: [0, 100],
  static: [
    [-260, -50],
    [0, -50],
    [260, -50],
  ],
  mover: [0, -110],
  bot: [0, -130],
};

const TARGETS = {
  s: { name: 'Target', sp: 'stonegolem', normal: { hp: 60, speed: 0 }, easy: { hp: 30, speed: 0 } },
  m: { name: 'Moving Target', sp: 'voltfox', normal: { hp: 80, speed: 80 }, easy: { hp: 40, speed: 55 } },
} as const;

/** The stats of a bot of next to no skill. */
const BOT = {
  lvl: 2,
  skill: 0.03,
  speed: 0.6702,
  damage: 0.709,
  extraReload: 0.1084,
  reloadFactor: 1.7745,
  easyHealth: 0.6,
};
/**
 * Each starter meets the next in the ring; any other species meets thornstag, the foe of
 * blazelion.
 */
const FOE_OF_STARTER = {
  blazelion: 'thornstag',
  thornstag: 'aquaserpent',
  aquaserpent: 'blazelion',
} as const;
/** The bot enters at least this far from the player if it can; the flanks are its last resort. */
const BOT_ENTRY = { distance: 380, flankX: 360, flankY: 40 };
const FACING_DOWN = Math.PI / 2;

/**
 * A start given in the config wins over one in its layout, and that over the fallback.
 */
export function layoutOf(config: Tutorial): Required<TutorialLayout> {
  const layout = { ...FALLBACK_LAYOUT, ...config.layout };
  return { ...layout, start: config.start ?? layout.start };
}

/** Appends all extras; those of later or earlier lessons wait out of play. */
export function assembleCast(state: DuelState, config: Tutorial, api: RuleApi): void {
  // The home must be stored before buildExtra, which reads it. An extra that waits still takes its
  // slot, so its index holds for the whole match.
  const append = (role: Role, offset: Offset, inPlay: boolean) => {
    const idx = state.fighters.length;
    config.home[idx] = targetHome(state, fromCenter(state, offset), api);
    const extra = buildExtra(state, config, api, role, idx);
    if (!inPlay) setAside(extra);
    return idx;
  };
  const layout = layoutOf(config);
  config.home = {};
  // With the player alone before them, the default cast gets slots 1 to 3 for the standing
  // targets, 4 for the moving one and 5 for the bot. The bot waits at every starting step, since
  // advanceLessons brings it in.
  config.slots = {
    s: layout.static.map((offset) => append('s', offset, config.step < LESSON.movingTarget)),
    m: append('m', layout.mover, config.step === LESSON.movingTarget),
    b: append('b', layout.bot, false),
  };
}

/**
 * Builds a new fighter in the waiting one's slot, at the home assembleCast chose.
 */
export function bringInMover(state: DuelState, config: Tutorial, api: RuleApi): void {
  buildExtra(state, config, api, 'm', config.slots.m);
  state.events.push({ type: 'respawn', idx: config.slots.m, tg: 'd' });
}

export function bringInBot(state: DuelState, config: Tutorial, api: RuleApi): void {
  // Replaces the home chosen at the start, because where the player stands now decides the entry;
  // buildExtra then reads it.
  config.home[config.slots.b] = botEntry(state, config, api);
  config.botSpawned = true;
  buildExtra(state, config, api, 'b', config.slots.b);
  state.events.push({ type: 'respawn', idx: config.slots.b, tg: '' });
}

export function livingTargets(state: DuelState): Fighter[] {
  return state.fighters.filter((fighter) => fighter.alive && (fighter._tut === 's' || fighter._tut === 'm'));
}

function botEntry(state: DuelState, config: Tutorial, api: RuleApi): Point {
  const { bot, static: standing } = layoutOf(config);
  const flankY = bot[1] + BOT_ENTRY.flankY;
  const offsets: Offset[] = [
    bot,
    [-bot[0], bot[1]],
    ...standing.slice(0, 1),
    ...standing.slice(-1),
    [-BOT_ENTRY.flankX, flankY],
    [BOT_ENTRY.flankX, flankY],
  ];
  const spots = offsets.map((offset) => targetHome(state, fromCenter(state, offset), api));
  const gap = (spot: Point) => distance(state.fighters[0], spot);
  if (gap(spots[0]) >= BOT_ENTRY.distance) return spots[0];
  // The farthest of all candidates, the first on a tie. With the default layout and the player
  // still at the start, the bot's own spot is about 230 away, too near; the flanks are about 407
  // away and the left one wins, if targetHome leaves the offsets where they are.
  return spots.reduce((farthest, spot) => (gap(spot) > gap(farthest) ? spot : farthest));
}

function buildExtra(state: DuelState, config: Tutorial, api: RuleApi, role: Role, idx: number): Fighter {
  const { x, y } = config.home[idx];
  const creature = { sp: speciesFor(state, config, role), lvl: role === 'b' ? BOT.lvl : 1, stage: 2 };
  const extra = api.makeFighter(state, idx, creature, x, y, FACING_DOWN);
  extra.isBot = true;
  extra._tut = role;
  // The changes for the role come last, since they overwrite or scale what makeFighter gave.
  // makeBot multiplies, so it must run on a newly made fighter: a second pass would weaken the bot
  // again.
  if (role === 'b') makeBot(state, config, extra);
  else makeTarget(config, extra, role);
  state.fighters[idx] = extra;
  return extra;
}

function speciesFor(state: DuelState, config: Tutorial, role: Role): SpeciesId {
  if (role === 'b')
    return config.foeSp || (own(FOE_OF_STARTER, state.fighters[0].sp) ?? FOE_OF_STARTER.blazelion);
  return (role === 'm' ? config.moverSp : config.staticSp) || TARGETS[role].sp;
}

function makeTarget(config: Tutorial, target: Fighter, role: keyof typeof TARGETS): void {
  const { hp, speed } = TARGETS[role][config.easy ? 'easy' : 'normal'];
  target.name = TARGETS[role].name;
  // This mark makes the tutorial's botInput steer the target; the bot goes without it.
  target.target = 'd';
  target.speed = speed;
  target.ammo = 0;
  setFullHealth(target, hp);
}

function makeBot(state: DuelState, config: Tutorial, bot: Fighter): void {
  bot.name = 'Trainer Bot';
  bot.botStyle = 'keeper';
  bot._botSkill = BOT.skill;
  bot._strafe = 1;
  bot.speed *= BOT.speed;
  // A reload of 1 becomes 1.1084 with `funAtk` and 1.7745 without.
  bot.reload = state.funAtk ? bot.reload + BOT.extraReload : bot.reload * BOT.reloadFactor;
  bot.projDmg = Math.round(bot.projDmg * BOT.damage);
  bot.ammoMax = 1;
  bot.ammo = 1;
  if (config.easy) setFullHealth(bot, bot.max * BOT.easyHealth);
}
