// How the attacks of a step reach the ground: shots in flight, shots that ended, hits, supers and breaths.
import type { RuleApi } from '../../hooks/rule-types';
import type { DuelEventOf, DuelState, LivingElement, Point, SeenShot } from '../../types';
import { angleTo, distance, pointAt, wrapAngle } from '../../world/geometry';
import { growBush, type LivingArena, touchBush, touchBushes } from './bushes';
import { makePuddle } from './puddles';

/**
 * Turns the attacks of one step into touches on bushes, new puddles and new bushes. Flying shots
 * are compared with `config.seen`, the list from the step before, to find those that have ended.
 * Hits and supers come from the step's events, and breaths from the effects that have a cone.
 * Ended shots and hits both go through land, which touches bushes and, for water, also makes a
 * puddle.
 */
const REACH = { leastShot: 6, meteor: 54, hit: 16 };
/** A bush that would grow on top of its caster grows this far ahead. */
const GROW_AHEAD = 120;
const CONE_BUSH_SHARE = 0.6;

interface Landing {
  element: LivingElement;
  at: Point;
  reach: number;
  by: number;
}

export function touchWithShots(state: DuelState, config: LivingArena, api: RuleApi): void {
  const flying: SeenShot[] = [];
  for (const shot of state.projectiles) {
    // A dead shot is left out of `flying`, so the loop below treats it as ended if it was seen
    // before.
    if (shot.dead || shot.markerOnly || !isLiving(shot.type)) continue;
    const { id, x, y, vx, vy, type: element, ownerIdx: owner } = shot;
    const reach = Math.max(shot.r, REACH.leastShot);
    // In flight, water only douses bushes. Its puddle comes when the shot ends.
    touchBushes(state, config, element, shot, reach, owner);
    // The reach stored here is for the landing. A `basicMeteor` lands with its `meterR`, or with
    // 54 if that is zero or not set, though in flight it touches with its smaller `reach`.
    flying.push({
      id,
      x,
      y,
      vx,
      vy,
      element,
      owner,
      reach: shot.basicMeteor ? shot.meterR || REACH.meteor : reach,
    });
  }
  for (const seen of config.seen) {
    if (flying.some(({ id }) => id === seen.id)) continue;
    // It ended somewhere during this step: take the middle.
    const end = { x: seen.x + (seen.vx * api.FIXED_DT) / 2, y: seen.y + (seen.vy * api.FIXED_DT) / 2 };
    // A shot that hits can land twice in one step, here and through its hit event. The second
    // touch of the same element changes no bush, and the cooldown in makePuddle holds back a
    // second puddle of the same owner.
    land(state, config, api, { element: seen.element, at: end, reach: seen.reach, by: seen.owner });
  }
  // Replaced only after the comparison, which needs the old list. A shot that starts and ends
  // within one step never gets in here.
  config.seen = flying;
}

export function touchWithEvents(state: DuelState, config: LivingArena, api: RuleApi): void {
  // Landings push events onto this same list during the loop, and the loop reaches them too. They
  // are of type 'la', which neither test takes, so it comes to an end.
  for (const event of state.events) {
    if (event.type === 'super') touchWithSuper(state, config, api, event);
    if (event.type === 'hit' && isLiving(event.dtype)) {
      const by = state.fighters[event.idx].lastHitBy;
      land(state, config, api, { element: event.dtype, at: event, reach: REACH.hit, by });
    }
  }
}

export function touchWithCones(state: DuelState, config: LivingArena): void {
  for (const cone of state.effects) {
    if (!('coneLen' in cone)) continue;
    const owner = state.fighters[cone.o];
    const element = owner.type;
    if (!isLiving(element)) continue;
    state.arena.bushes.forEach((bush, index) => {
      const gap = distance(owner, bush);
      // A breath of length 200 reaches a bush of radius 50 up to 230 away.
      if (bush.gone || gap > cone.coneLen + CONE_BUSH_SHARE * bush.r) return;
      // Inside the bush its direction says little, so the angle is not asked. Elsewhere the
      // difference must be wrapped: 3.1 and -3.1 are 6.2 apart as numbers but only about 0.08 as
      // directions.
      const inCone = gap < bush.r || Math.abs(wrapAngle(angleTo(owner, bush) - cone.lastDir)) <= cone.half;
      if (inCone) touchBush(state, config, element, index, owner.idx);
    });
  }
}

function touchWithSuper(
  state: DuelState,
  config: LivingArena,
  api: RuleApi,
  cast: DuelEventOf<'super'>,
): void {
  const caster = state.fighters[cast.idx];
  if (caster.type === 'fire') touchBushes(state, config, 'fire', cast, config.superFireR, caster.idx);
  // A cast within 1 of the caster counts as cast on the spot. A water super has no case of its own
  // here.
  if (caster.type === 'nature')
    growBush(
      state,
      config,
      api,
      distance(caster, cast) <= 1 ? pointAt(caster, caster.aim, GROW_AHEAD) : cast,
    );
}

function land(
  state: DuelState,
  config: LivingArena,
  api: RuleApi,
  { element, at, reach, by }: Landing,
): void {
  touchBushes(state, config, element, at, reach, by);
  if (element === 'water') makePuddle(state, config, api, at, by);
}

function isLiving(element: string): element is LivingElement {
  return element === 'fire' || element === 'water' || element === 'nature';
}
