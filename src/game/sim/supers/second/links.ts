// A thrown catch ties the fighter it hits to its thrower, who pulls it in, leashes it or swings it around.
import { directDamage } from '../../combat/damage';
import { applyKnockback, setStatus } from '../../combat/statuses';
import { showFx } from '../../effects/attack-fx';
import { superSpawn } from '../../shots/spawn';
import type { DuelState, Fighter, LinkEffect, LinkPlan, Projectile } from '../../types';
import { angleTo, distance, moveTowards, pointAt } from '../../world/geometry';
import { spotOf } from '../aiming';
import { CAPS } from './caps';
import { HELD_SLOW } from './fields';
import { moveSafe } from './jumps';

interface CatchPlan {
  angle?: number;
  type?: string;
  spd?: number;
  r?: number;
  range?: number;
  dmg: number;
  link: Partial<LinkPlan>;
}

const CATCH = { spd: 520, r: 10, range: 360 };
const LINK: LinkPlan = {
  mode: 'pull',
  t: 3,
  len: 260,
  snapDmg: 20,
  pullSpd: 380,
  stopD: 70,
  root: 1,
  rad: 110,
  swingT: 1.2,
  w: 5,
  fling: 260,
};
/** A pull gives up after this many steps in a row that made less than this share of their way. */
const BLOCKED = { steps: 3, share: 0.3 };

const MODES = { pull, leash, swing };

export function throwCatch(state: DuelState, owner: Fighter, plan: CatchPlan): Projectile {
  const { angle = owner.aim, spd = CATCH.spd, r = CATCH.r, range = CATCH.range, type, dmg } = plan;
  const link = { ...LINK, ...plan.link };
  link.root = Math.min(link.root, CAPS.hardControl);
  return superSpawn(state, owner, angle, { shape: 'super', type, r, spd, life: range / spd, dmg, link });
}

/** A fighter is held by its newest link only; a holder's oldest link makes room. */
export function attachLink(state: DuelState, plan: LinkPlan, held: Fighter, holder: Fighter): void {
  const live = state.effects.filter((effect): effect is LinkEffect => effect.kind === 'link' && effect.t > 0);
  for (const link of live) if (link.b === held.idx) link.t = 0;
  const owned = live.filter((link) => link.o === holder.idx && link.t > 0);
  for (const oldest of owned.slice(0, Math.max(0, owned.length + 1 - CAPS.links))) oldest.t = 0;

  state.effects.push({
    kind: 'link',
    ...plan,
    o: holder.idx,
    b: held.idx,
    maxT: plan.t,
    ang: angleTo(holder, held),
    sw: 0,
    stuck: 0,
  });
  showFx(state, 'link', held, { idx: holder.idx, by: holder.idx });
}

/** A dash breaks any link. */
export function linkTick(state: DuelState, link: LinkEffect, dt: number): void {
  const holder = state.fighters[link.o];
  const held = state.fighters[link.b];
  if (!holder.alive || !held.alive || link.t <= 0 || held.dashT > 0) link.t = 0;
  else MODES[link.mode](state, link, holder, held, dt);
}

function pull(state: DuelState, link: LinkEffect, holder: Fighter, held: Fighter, dt: number): void {
  const gap = distance(held, holder);
  // The margin keeps a rounding error of the last pull from counting as a way still to go.
  if (gap <= link.stopD + 1e-6) {
    setStatus(held, { frozenT: link.root });
    link.t = 0;
    return;
  }
  const travel = Math.min(gap - link.stopD, link.pullSpd * dt);
  const from = spotOf(held);
  const wish = spotOf(held);
  moveTowards(wish, holder, gap, travel);
  moveSafe(state, held, wish);
  link.stuck = distance(from, held) < travel * BLOCKED.share ? link.stuck + 1 : 0;
  if (link.stuck >= BLOCKED.steps) link.t = 0;
}

function leash(state: DuelState, link: LinkEffect, holder: Fighter, held: Fighter): void {
  if (distance(holder, held) < link.len) {
    setStatus(held, HELD_SLOW);
    return;
  }
  directDamage(state, holder, held, link.snapDmg);
  link.t = 0;
  showFx(state, 'snap', held, { idx: holder.idx });
}

function swing(state: DuelState, link: LinkEffect, holder: Fighter, held: Fighter, dt: number): void {
  link.ang += link.w * dt;
  link.sw += dt;
  moveSafe(state, held, pointAt(holder, link.ang, link.rad));
  if (link.sw < link.swingT) return;
  applyKnockback(held, link.ang + (link.w >= 0 ? Math.PI / 2 : -Math.PI / 2), link.fling);
  link.t = 0;
}
