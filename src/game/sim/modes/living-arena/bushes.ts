// The life of a bush: fire burns and scorches it, water douses it, nature regrows it or grows a new one.
import { clamp } from '../../../core/numbers';
import { REGEN_DELAY } from '../../constants';
import type { RuleApi } from '../../hooks/rule-types';
import { wholePoint } from '../../rounding';
import type {
  ArenaBush,
  DuelEventOf,
  DuelState,
  LivingBush,
  LivingElement,
  Point,
  RuleConfigs,
} from '../../types';
import { distance } from '../../world/geometry';
import { ON_LAND } from '../settings';

/**
 * Keeps one record per changed bush in `config.bs`, keyed by bush index: its phase and the time
 * that phase ends. An ordinary, untouched bush has no record. Elements start phases through
 * touchBush, growBush adds temporary bushes, and ageBushes ends what has run out. Apart from the
 * removal of an ended temporary bush, changes go through setPhase, which keeps `noHide` in the
 * arena in line with the phase.
 */
export type LivingArena = RuleConfigs['livingArena'];

/**
 * These numbers go into the snapshot as they are, so changing one changes what its readers see.
 */
const BUSH = { growing: 0, burning: 1, scorched: 2 } as const;

/** Shares of a bush's radius: within which it is touched, within which it burns, and which must be free to grow it. */
const SHARE = { touched: 0.85, burns: 0.9, free: 0.6 };
const LEAST_LIFE_AFTER_DOUSING = 1;

export function touchBushes(
  state: DuelState,
  config: LivingArena,
  element: LivingElement,
  at: Point,
  reach: number,
  by: number,
): void {
  state.arena.bushes.forEach((bush, index) => {
    if (!bush.gone && distance(at, bush) <= SHARE.touched * bush.r + reach)
      touchBush(state, config, element, index, by);
  });
}

/**
 * A bush without a record counts as growing, so fire can light it, while water and nature leave it
 * alone. Fire on a burning or scorched bush does nothing either, so repeated touches in one step
 * do no harm. It does not look at `gone`: the caller must.
 */
export function touchBush(
  state: DuelState,
  config: LivingArena,
  element: LivingElement,
  index: number,
  by: number,
): void {
  const living: LivingBush | undefined = config.bs[index];
  const now = state.t;
  if (element === 'fire' && (!living || living.s === BUSH.growing)) {
    // A growing bush with a record is a temporary one. Its planned end is kept in `t1`, because
    // `t` now holds the end of the fire.
    setPhase(state, config, index, {
      s: BUSH.burning,
      t0: now,
      t: now + config.burnT,
      by,
      ...(living && { tmp: 1, t1: living.t }),
    });
    tell(state, 'ignite', index);
  } else if (element === 'water' && living?.s === BUSH.burning) {
    // A doused temporary bush gets its old end back, but at least one more second. If it was to
    // end at 20 and is doused at 19.8, it lasts until 20.8.
    const end = Math.max(now + LEAST_LIFE_AFTER_DOUSING, living.t1 ?? 0);
    setPhase(state, config, index, living.tmp ? { s: BUSH.growing, t0: now, t: end, tmp: 1 } : null);
    tell(state, 'douse', index);
  } else if (element === 'nature' && living?.s === BUSH.scorched) {
    // Dropping the record cannot make a temporary bush permanent: ageBushes removes those when
    // their fire ends, so they never get scorched.
    setPhase(state, config, index, null);
    tell(state, 'regrow', index);
  }
}

/** It takes the place of an ended temporary bush, so that bush indices stay as they are. */
export function growBush(state: DuelState, config: LivingArena, api: RuleApi, wish: Point): void {
  const { bushes } = state.arena;
  const r = config.tmpBushR;
  const x = clamp(wish.x, r, state.W - r);
  const y = clamp(wish.y, r, state.H - r);
  // Only the inner 60% must be free, so the rim may overlap an obstacle: a bush of radius 56 needs
  // a clear circle of 33.6.
  const blocked = api.obstaclePenetration(state, x, y, r * SHARE.free, ON_LAND) > 0;
  const spot = wholePoint(blocked ? api.findClearSpot(state, x, y, r * SHARE.free, ON_LAND) : { x, y });
  const freed = bushes.findIndex((bush) => bush.tmp && bush.gone);
  const index = freed < 0 ? bushes.length : freed;
  // A new object replaces the old one, so the `gone` mark of the ended bush does not carry over.
  bushes[index] = { ...spot, r, tmp: true };
  setPhase(state, config, index, { s: BUSH.growing, t0: state.t, t: state.t + config.tmpBushT, tmp: 1 });
  state.events.push({ type: 'la', k: 'grow', ...spot, r });
}

export function ageBushes(state: DuelState, config: LivingArena, api: RuleApi): void {
  // The loop runs over a list built beforehand, so deleting records on the way is fine. Damage
  // comes before the end check, which means a fire still burns in the step in which it ends.
  for (const [index, living] of livingBushes(config)) {
    const bush = state.arena.bushes[index];
    if (living.s === BUSH.burning) burnFighters(state, config, api, bush, living.by ?? -1);
    if (state.t < living.t) continue;
    // This test must come before the one for burning: a temporary bush that burns down disappears
    // and leaves no scorched ground. `gone` also frees its index for growBush.
    if (living.tmp) {
      delete config.bs[index];
      bush.gone = true;
      bush.noHide = true;
    } else if (living.s === BUSH.burning) {
      setPhase(state, config, index, { s: BUSH.scorched, t0: state.t, t: state.t + config.scorchT });
    } else {
      setPhase(state, config, index, null);
      // `n: 1` sets regrowth by time apart from regrowth by a nature touch, which sends no `n`.
      tell(state, 'regrow', index, { n: 1 });
    }
  }
}

/** In ascending bush index. */
export function livingBushes(config: LivingArena): [index: number, living: LivingBush][] {
  return Object.entries(config.bs).map(([index, living]) => [Number(index), living]);
}

/** The fire spares whoever lit it, and their team. */
function burnFighters(
  state: DuelState,
  config: LivingArena,
  api: RuleApi,
  bush: ArenaBush,
  by: number,
): void {
  // The damage is spread over the steps: at 10 per second, a fighter who stays in one bush for a
  // full burn of 1.5 s loses about 15.
  const damage = config.burnDps * api.FIXED_DT;
  for (const fighter of state.fighters) {
    if (!fighter.alive || fighter.invincibleT > 0 || distance(bush, fighter) > SHARE.burns * bush.r) continue;
    // With a negative `by` nobody is spared, and `lastHitBy` below keeps its value.
    if (by >= 0 && !api.isFoe(state, by, fighter)) continue;
    fighter.hp -= damage;
    fighter.regenDelay = REGEN_DELAY;
    if (by >= 0) fighter.lastHitBy = by;
    api.noteDamage(state, by, fighter, damage, 'burn');
    if (fighter.hp <= 0) api.kill(state, fighter);
  }
}

/** Null makes it an ordinary bush again. A burning or scorched bush hides nobody. */
function setPhase(state: DuelState, config: LivingArena, index: number, living: LivingBush | null): void {
  if (living) config.bs[index] = living;
  else delete config.bs[index];
  state.arena.bushes[index].noHide = living !== null && living.s !== BUSH.growing;
}

function tell(state: DuelState, k: DuelEventOf<'la'>['k'], index: number, more?: { n: 1 }): void {
  const bush = state.arena.bushes[index];
  state.events.push({ type: 'la', k, ...wholePoint(bush), r: bush.r, i: index, ...more });
}
