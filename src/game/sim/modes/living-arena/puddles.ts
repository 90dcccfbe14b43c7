// The puddles that water leaves; they slow whoever walks through.
import { clamp, TAU } from '../../../core/numbers';
import type { RuleApi } from '../../hooks/rule-types';
import { wholePoint } from '../../rounding';
import type { DuelState, Point } from '../../types';
import { distance, pointAt } from '../../world/geometry';
import { ON_LAND } from '../settings';
import { type LivingArena, touchBushes } from './bushes';

/** Shares of a puddle's radius: which must be open ground, within which a new one only renews it, in which it douses. */
const SHARE = { open: 0.95, merges: 0.6, douses: 0.5 };
/**
 * Twelve rings, 30 apart, reach 360 from the wished spot. Each has twelve directions, so at most
 * 144 spots are tried.
 */
const SEARCH = { rings: 12, ringGap: 30, directions: 12 };
/** A wall this far down the screen would stand in front of the puddle and hide it. */
const SIGHT = { step: 40, probeR: 12, wallHeight: 110, margin: 50 };

/**
 * The cooldown is checked first, then a spot is searched, and then an old puddle is renewed or a
 * new one made. The cooldown is spent even when the water only renews a puddle.
 */
export function makePuddle(
  state: DuelState,
  config: LivingArena,
  api: RuleApi,
  at: Point,
  owner: number,
): void {
  const now = state.t;
  if (owner >= 0) {
    // With a cooldown of 0.8, an owner whose water landed at 5 s gets nothing before 5.8 s. A
    // negative owner skips this check altogether.
    if (owner in config.pcd && now - config.pcd[owner] < config.puddleCd) return;
    config.pcd[owner] = now;
  }
  const spot = puddleSpot(
    state,
    api,
    { x: clamp(at.x, 0, state.W), y: clamp(at.y, 0, state.H) },
    config.puddleR * SHARE.open,
  );
  // The distance is taken from the spot found, not from where the water fell. For a radius of 60,
  // anything closer than 36 merges.
  const existing = config.pd.find((puddle) => distance(puddle, spot) < SHARE.merges * puddle.r);
  if (existing) {
    // Renewing moves only the end: the puddle keeps its place and its `t0`, no event is sent and
    // no bush is doused.
    existing.t = now + config.puddleT;
    return;
  }
  config.pd.push({ ...wholePoint(spot), r: config.puddleR, t0: now, t: now + config.puddleT });
  // The first in the list goes first. Renewing does not move a puddle back in the list, so a
  // renewed old one can still be the next to go.
  if (config.pd.length > config.puddleMax) config.pd.shift();
  state.events.push({ type: 'la', k: 'puddle', ...wholePoint(spot) });
  touchBushes(state, config, 'water', spot, SHARE.douses * config.puddleR, -1);
}

/**
 * Ended puddles are dropped before anyone is slowed. `slowT` is raised to a minimum, not added to,
 * so overlapping puddles do not add up and a longer slow stays.
 */
export function agePuddles(state: DuelState, config: LivingArena): void {
  config.pd = config.pd.filter((puddle) => state.t < puddle.t);
  for (const fighter of state.fighters) {
    const wades =
      fighter.alive && fighter.flyT <= 0 && config.pd.some((puddle) => distance(puddle, fighter) <= puddle.r);
    if (wades) fighter.slowT = Math.max(fighter.slowT, config.puddleSlow);
  }
}

/**
 * Rings are tried from the inside out, so a suitable spot close to the wish wins. The fallback at
 * the end no longer asks whether the spot is in sight.
 */
function puddleSpot(state: DuelState, api: RuleApi, wish: Point, r: number): Point {
  const suits = (spot: Point) => api.isOpen(state, spot.x, spot.y, r, ON_LAND) && isInSight(state, api, spot);
  if (suits(wish)) return wish;
  for (let ring = 1; ring <= SEARCH.rings; ring++) {
    for (let direction = 0; direction < SEARCH.directions; direction++) {
      const spot = pointAt(wish, (direction / SEARCH.directions) * TAU, ring * SEARCH.ringGap);
      if (spot.x > 0 && spot.y > 0 && spot.x < state.W && spot.y < state.H && suits(spot)) return spot;
    }
  }
  return api.findClearSpot(state, wish.x, wish.y, r, ON_LAND);
}

function isInSight(state: DuelState, api: RuleApi, { x, y }: Point): boolean {
  // At a map scale of 1 the depth is 160, which gives rows at 40, 80, 120 and 160 with three
  // probes each.
  const depth = SIGHT.wallHeight * api.mapScale(state) + SIGHT.margin;
  for (let down = SIGHT.step; down <= depth; down += SIGHT.step) {
    for (let across = -SIGHT.step; across <= SIGHT.step; across += SIGHT.step) {
      if (api.obstaclePenetration(state, x + across, y + down, SIGHT.probeR, ON_LAND) > 0) return false;
    }
  }
  return true;
}
