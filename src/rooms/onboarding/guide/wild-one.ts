// The first wild creature: it waits beside the player, and comes after one who walks away.
import { mvNow } from '../../../base/platform/clock';
import { Lifetime } from '../../../base/platform/lifetime';
import { leadCreature, S } from '../../../base/save';
import { hint } from '../../../base/ui/overlays';
import { clamp } from '../../../game/core/numbers';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { isLedTo, STAGE } from '../../../game/meta/onboarding/record';
import { tameTarget } from '../../../game/meta/onboarding/shaping';
import type { Roamer } from '../../../game/meta/world/field';
import { newRoamer } from '../../../game/meta/world/region-field';
import type { Walk } from '../../../game/meta/world/walk';
import { SPECIES, type SpeciesId } from '../../../game/rules/creatures';

const START = { right: 170, up: 40, fromEdge: 60, wanderTimer: 2 };
/**
 * `from` is larger than `until` so that the creature does not flicker between walking and waiting
 * at a single limit. A step of 5.7 every 60 ms comes to about 95 units a second.
 */
const FOLLOW = { everyMs: 60, from: 340, until: 260, step: 5.7, sway: 0.5, swayMs: 700, wanderTimer: 1 };
/** A screen held upright shows little to either side, so there it waits above or below the player. */
const UPRIGHT = { right: 70, up: 200, from: 270, until: 250, sidewaysCounts: 2 };
const HINT = { afterMs: 1900, ms: 3200 };

/** Asked before the region is entered: entering starts its rest, and the target moves on. */
export function walkGuide(region: string): ((walk: Walk) => void) | undefined {
  // The species is settled here and kept by the returned function, so a target that changes later
  // does not alter who appears.
  const target = isLedTo(S, STAGE.taming) ? tameTarget(S, mvNow()) : undefined;
  return target?.region === region ? (walk) => placeWildOne(walk, target.sp) : undefined;
}

function placeWildOne(walk: Walk, sp: SpeciesId): void {
  // One level below the lead, but at least 1: a lead at 7 meets a 6, a lead at 1 meets a 1, and
  // without a lead the assumed 2 also gives 1.
  const lvl = Math.max(1, (leadCreature()?.lvl ?? 2) - 1);
  const { right, up } = isUpright() ? UPRIGHT : START;
  // To the right of the player and above, but held 60 inside the right and top edges: with the
  // player 100 from the right edge, the creature stands at W - 60 instead of beyond it.
  const spot = {
    x: Math.min(walk.W - START.fromEdge, walk.me.x + right),
    y: Math.max(START.fromEdge, walk.me.y - up),
  };
  const wild = { ...newRoamer(sp, lvl, spot, Math.PI / 2), wanderTimer: START.wanderTimer };
  // Replaces whatever roamers the walk had. The loop below moves this same object, so it must not
  // be swapped for a copy here.
  walk.roamers = [wild];

  const lifetime = new Lifetime('ftue.tame');
  let isFollowing = false;
  lifetime.after(HINT.afterMs, () => hint(t('ftue.tame.toast', { name: SPECIES[sp].name }), HINT.ms));
  lifetime.every(FOLLOW.everyMs, () => {
    // A walk that is over, or is no longer the current one, ends the lifetime and with it this
    // loop.
    if (walk.over || MV.world.walk() !== walk) return lifetime.end();
    // Read at each tick, because the screen can be turned in the middle of a walk.
    const { from, until } = isUpright() ? UPRIGHT : FOLLOW;
    // Between the two limits the former state stands: at 300 on a wide screen a walking creature
    // walks on and a waiting one keeps waiting.
    isFollowing = distanceSeen(wild, walk) > (isFollowing ? until : from);
    if (isFollowing) stepTowardsPlayer(wild, walk);
  });
}

function isUpright(): boolean {
  return innerHeight > innerWidth;
}

function distanceSeen(wild: Roamer, { me }: Walk): number {
  // Held upright, the sideways part counts double: 140 to the side reads as 280, past the 270 that
  // sets the creature off.
  const sideways = (wild.x - me.x) * (isUpright() ? UPRIGHT.sidewaysCounts : 1);
  return Math.hypot(sideways, wild.y - me.y);
}

function stepTowardsPlayer(wild: Roamer, { me, W, H }: Walk): void {
  // Bends the heading by up to 0.5 radians to either side. One full swing takes 2π times 700 ms,
  // about 4.4 seconds.
  const sway = FOLLOW.sway * Math.sin(performance.now() / FOLLOW.swayMs);
  // Upright, it heads for a spot 70 to the right and 200 above or below, on the side where it
  // already is, so it need not cross the player. That spot is seen at hypot(140, 200), about 244,
  // just within the 250 that stops the walk; a goal farther out would keep it walking without end.
  const goal = isUpright()
    ? { x: me.x + UPRIGHT.right, y: me.y + Math.sign(wild.y - me.y) * UPRIGHT.up }
    : me;
  wild.aim = Math.atan2(goal.y - wild.y, goal.x - wild.x) + sway;
  wild.x = clamp(wild.x + Math.cos(wild.aim) * FOLLOW.step, wild.r, W - wild.r);
  wild.y = clamp(wild.y + Math.sin(wild.aim) * FOLLOW.step, wild.r, H - wild.r);
  wild.wanderTimer = FOLLOW.wanderTimer;
}
