// One step of a walk: the walker moves, takes what it reaches, and the wild creatures wander or flee.
// What a chest pays and what an encounter leads to is for the hooks to say.
import { between, plusMinus, type Random } from '../../core/chance';
import { clamp } from '../../core/numbers';
import {
  type Body,
  distance,
  type Field,
  type Obstacle,
  type Pickup,
  REACH,
  type Roamer,
  type Spot,
} from './field';

export interface WalkHooks {
  /** The pickup is marked and counted already. */
  chest?(pickup: Pickup): void;
  /** Called once, with the walk already over. */
  encounter?(roamer: Roamer): void;
  /** Called once, with the walk already over. */
  finish?(won: boolean): void;
}

/** Its lists are read afresh at every step, so a guide may rearrange them between two. */
export interface Walk extends Field {
  /** Seconds. */
  t: number;
  over: boolean;
  collected: number;
  /** In a timed arena. */
  race?: { goal: number; timeLeft: number };
  hooks: WalkHooks;
}

const TURNS_FROM_DEFLECTION = 0.1;
const ROAMING = { speed: 55, fleeingFactor: 1.4, fleesWithin: 200, flashFade: 3 };
/** How far a roamer turns, in radians either way, and for how many seconds it then keeps its way. */
const TURN = {
  idle: { reach: 0.45 * Math.PI, least: 1.5, most: 3.5 },
  atBorder: { reach: 0.5, least: 0.4, most: 1 },
  atObstacle: { reach: 0.6 },
};

export function newWalk(field: Field, hooks: WalkHooks, race?: Walk['race']): Walk {
  return { ...field, t: 0, over: false, collected: 0, race, hooks };
}

/** `steering` is cut to length 1. */
export function stepWalk(walk: Walk, steering: Spot, dt: number, chance: Random): void {
  if (walk.over) return;
  walk.t += dt;
  moveWalker(walk, steering, dt);
  for (const pickup of walk.chests) {
    if (distance(walk.me, pickup) < walk.me.r + pickup.r + REACH.pickup) collect(walk, pickup);
  }
  runClock(walk, dt);
  for (const roamer of walk.roamers) if (!walk.over) roam(walk, roamer, dt, chance);
}

function collect(walk: Walk, pickup: Pickup): void {
  if (pickup.taken) return;
  pickup.taken = true;
  walk.collected += 1;
  walk.hooks.chest?.(pickup);
}

function moveWalker({ me, W, H, obstacles }: Walk, { x, y }: Spot, dt: number): void {
  const deflection = Math.hypot(x, y);
  const speed = me.speed / Math.max(1, deflection);
  me.vx = x * speed;
  me.vy = y * speed;
  if (deflection > TURNS_FROM_DEFLECTION) me.aim = Math.atan2(y, x);
  advance(me, dt, W, H);
  for (const obstacle of obstacles) pushOut(me, obstacle);
}

/** The goal is asked first: the last pickup in the last moment wins. */
function runClock(walk: Walk, dt: number): void {
  const { race } = walk;
  if (!race) return;
  race.timeLeft = Math.max(0, race.timeLeft - dt);
  const won = walk.collected >= race.goal;
  if (!won && race.timeLeft > 0) return;
  walk.over = true;
  walk.hooks.finish?.(won);
}

function roam(walk: Walk, roamer: Roamer, dt: number, chance: Random): void {
  const { me, W, H } = walk;
  const gap = distance(roamer, me);
  const flees = gap < ROAMING.fleesWithin;
  roamer.hitFlash = Math.max(0, roamer.hitFlash - ROAMING.flashFade * dt);
  roamer.wanderTimer -= dt;
  if (flees) roamer.aim = heading(me, roamer);
  else if (roamer.wanderTimer <= 0) turn(roamer, roamer.aim, TURN.idle, chance);

  const speed = ROAMING.speed * (flees ? ROAMING.fleeingFactor : 1);
  roamer.vx = Math.cos(roamer.aim) * speed;
  roamer.vy = Math.sin(roamer.aim) * speed;
  const metBorder = advance(roamer, dt, W, H);
  if (metBorder) turn(roamer, heading(roamer, { x: W / 2, y: H / 2 }), TURN.atBorder, chance);
  for (const obstacle of walk.obstacles) {
    if (pushOut(roamer, obstacle))
      roamer.aim = heading(obstacle, roamer) + plusMinus(chance, TURN.atObstacle.reach);
  }

  if (gap >= me.r + roamer.r + REACH.roamer) return;
  walk.over = true;
  walk.hooks.encounter?.(roamer);
}

function turn(roamer: Roamer, from: number, { reach, least, most }: typeof TURN.idle, chance: Random): void {
  roamer.aim = from + plusMinus(chance, reach);
  roamer.wanderTimer = between(chance, least, most);
}

/** True when the field's border has stopped it. */
function advance(body: Body, dt: number, width: number, height: number): boolean {
  const x = body.x + body.vx * dt;
  const y = body.y + body.vy * dt;
  body.x = clamp(x, body.r, width - body.r);
  body.y = clamp(y, body.r, height - body.r);
  return body.x !== x || body.y !== y;
}

function pushOut(body: Body, obstacle: Obstacle): boolean {
  const apart = body.r + obstacle.r;
  if (distance(body, obstacle) >= apart) return false;
  const away = heading(obstacle, body);
  body.x = obstacle.x + Math.cos(away) * apart;
  body.y = obstacle.y + Math.sin(away) * apart;
  return true;
}

function heading(from: Spot, to: Spot): number {
  return Math.atan2(to.y - from.y, to.x - from.x);
}
