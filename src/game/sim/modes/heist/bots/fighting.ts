// A heist bot's weapons: whom to shoot, where to aim, and when to spend its special and its super.
import { atan2, cos, sin } from '../../../../core/exact-math';
import { FIXED_DT } from '../../../constants';
import type { Fighter, HeistJob } from '../../../types';
import { angleTo, distance } from '../../../world/geometry';
import { type HeistMatch, healthShare, isCarrying, rivalOf, teamOf } from '../match';
import { type BotTurn, bySkill, draw, ease } from './turn';

/** A foe in a bush is noticed when it is near or has camped too long. */
const BUSH = { noticedWithin: 160, campSeconds: 2.5 };
/** In shares of the bot's range. */
const REACH = { foe: 1.05, carrier: 1.25, distraction: 0.7, dome: 0.95, threat: 0.55 };
/** What makes a foe count as nearer, or farther, than it is. */
const PRIORITY = {
  carrier: 420,
  intruder: 160,
  intruderWithin: 260,
  weak: 90,
  weakBelow: 0.3,
  distraction: 240,
};
const AIM = { lead: 0.8, error: { base: 0.5, perSkill: -0.44 }, domeError: 0.12, leastDomeReadiness: 0.35 };
/**
 * The rows must stay in ascending order, because the first one above the bot's skill is taken. A
 * skill of 0.05 gives 0.02, 0.2 gives 0.45, and 0.3 or more finds no row and counts as 1.
 */
const READINESS = [
  { below: 0.08, chance: 0.02 },
  { below: 0.18, chance: 0.12 },
  { below: 0.3, chance: 0.45 },
];
const URGENT = {
  domeWithin: 270,
  shieldAbove: 0.3,
  intruderWithin: 420,
  homeWithin: 520,
  healthBelow: 0.3,
  cornered: 0.6,
};
/** Chances per second. */
const ABILITY = { chance: { base: 0.9, perSkill: 1.8 }, idleChance: 0.25, idleReach: 0.7 };

/**
 * The foe with the lowest cost wins, where the cost is the distance less or plus the priorities. A
 * carrier 500 away costs 80 and so beats a healthy foe 100 away who is not near the home vault. On
 * a tie the earlier fighter stays. Null means that nobody suitable was noticed.
 */
export function pickTarget({ state, heist }: HeistMatch, bot: Fighter, job: HeistJob): Fighter | null {
  const home = heist.v[teamOf(bot)];
  let best: Fighter | null = null;
  let bestCost = Number.POSITIVE_INFINITY;
  for (const foe of state.fighters) {
    if (!foe.alive || teamOf(foe) === teamOf(bot)) continue;
    const gap = distance(bot, foe);
    const carries = isCarrying(heist, foe);
    // Foes are picked from slightly beyond the bot's range, so that it can already aim at them;
    // `aimAndFire` holds the shot until they are within it.
    if (!notices(bot, foe, gap) || gap > bot.range * (carries ? REACH.carrier : REACH.foe)) continue;
    let cost = gap;
    if (carries) cost -= PRIORITY.carrier;
    if (distance(home, foe) < home.domeR + PRIORITY.intruderWithin) cost -= PRIORITY.intruder;
    if (healthShare(foe) < PRIORITY.weakBelow) cost -= PRIORITY.weak;
    // With a range of 400, a foe 300 away costs a besieger 540, as it lies beyond 280. A closer
    // foe keeps its plain distance.
    if (job.k === 'siege' && !carries && gap > REACH.distraction * bot.range) cost += PRIORITY.distraction;
    if (cost >= bestCost) continue;
    best = foe;
    bestCost = cost;
  }
  return best;
}

/**
 * A threatening target comes before the dome, and the dome in range comes before any other target.
 * With neither a target nor a siege, the aim and the trigger stay as the blank input has them.
 */
export function aimAndFire({ match, bot, job, target, input }: BotTurn): void {
  const vault = match.heist.v[rivalOf(bot)];
  const besieging = job.k === 'siege' && !vault.broken;
  // Measured to the edge of the dome, not to its centre.
  const domeInRange = distance(bot, vault) - vault.domeR < REACH.dome * bot.range;
  const threatened =
    target !== null && (isCarrying(match.heist, target) || distance(bot, target) < REACH.threat * bot.range);
  const readiness = READINESS.find(({ below }) => bot._botSkill < below)?.chance ?? 1;
  if (target && (threatened || !besieging || !domeInRange)) {
    // The draw is stretched to between -1 and 1, so the skill-dependent error is the greatest
    // deviation to either side.
    input.aim = leadingAim(bot, target) + (draw(match) - 0.5) * 2 * bySkill(bot, AIM.error);
    input.fire = distance(bot, target) <= bot.range && draw(match) < ease(readiness);
  } else if (besieging) {
    // Here the draw is not doubled: 0.12 is the full spread, at most 0.06 radians to either side.
    input.aim = angleTo(bot, vault) + (draw(match) - 0.5) * AIM.domeError;
    input.fire = domeInRange && draw(match) < ease(Math.max(AIM.leastDomeReadiness, readiness));
  }
}

export function useAbilities(turn: BotTurn): void {
  const { match, bot, target, carrying, input } = turn;
  const urgent = isUrgent(turn);
  // Turns a chance per second into one per step, so that the rate holds although this runs in
  // every step.
  const chance = bySkill(bot, ABILITY.chance) * FIXED_DT;
  const onWhim = () =>
    target !== null &&
    distance(bot, target) < ABILITY.idleReach * bot.range &&
    draw(match) < ABILITY.idleChance * FIXED_DT;
  // The draw stands last, so a number is used up only when the super could really be cast.
  input.super = !carrying && bot.superReady && urgent && draw(match) < chance;
  // Without urgency two draws must succeed in the same step, the whim and then the usual chance,
  // which makes an idle special rare.
  input.special = bot.specialCd <= 0 && (urgent || onWhim()) && draw(match) < chance;
}

function notices(bot: Fighter, foe: Fighter, gap: number): boolean {
  // Invisibility comes first: even a foe at arm's length goes unnoticed while it lasts.
  if (foe.invisibleT > 0) return false;
  return !foe.hidden || bot.revealBushT > 0 || gap < BUSH.noticedWithin || foe.inBushT > BUSH.campSeconds;
}

/** The better the bot, the more it aims at where the target will be. */
function leadingAim(bot: Fighter, target: Fighter): number {
  // The lower bound of 1 keeps a shot speed of zero from causing a division by zero.
  const seconds = distance(bot, target) / Math.max(1, bot.projSpeed);
  const direct = angleTo(bot, target);
  const ahead = angleTo(bot, { x: target.x + target.vx * seconds, y: target.y + target.vy * seconds });
  const weight = AIM.lead * bot._botSkill;
  // Sines and cosines are blended instead of the angles, which jump at half a turn: midway between
  // 3.1 and -3.1 lies a direction near pi, while their plain mean would be 0, the opposite way.
  return atan2(
    sin(direct) * (1 - weight) + sin(ahead) * weight,
    cos(direct) * (1 - weight) + cos(ahead) * weight,
  );
}

function isUrgent({ match: { heist }, bot, job, target }: BotTurn): boolean {
  const home = heist.v[teamOf(bot)];
  const vault = heist.v[rivalOf(bot)];
  const worthBreaking = !vault.broken && vault.hp > URGENT.shieldAbove * vault.max;
  if (job.k === 'siege' && worthBreaking && distance(bot, vault) < URGENT.domeWithin) return true;
  if (!target) return false;
  // Both must be near home: an intruder does not make it urgent for a bot that is far away.
  const defending = distance(home, target) < URGENT.intruderWithin && distance(home, bot) < URGENT.homeWithin;
  const cornered =
    healthShare(bot) < URGENT.healthBelow && distance(bot, target) < URGENT.cornered * bot.range;
  return isCarrying(heist, target) || defending || cornered;
}
