// What every basic hit of a prismatic fighter carries, and the strong effect of every few.
import { BAL } from '../../rules/prism';
import { aoe, wound } from '../combat/damage';
import { killIfDown } from '../combat/elimination';
import { nearestFoe } from '../combat/foes';
import { applyKnockback, heal, setStatus } from '../combat/statuses';
import { NEVER } from '../constants';
import { showFx, showLine } from '../effects/attack-fx';
import type { DuelState, Fighter, PrismRider, Projectile } from '../types';
import { angleTo } from '../world/geometry';

/**
 * Picks the one member of the union with this `kind`, so `burn` and `spark` can read its fields
 * without checks.
 */
type RiderOf<Kind> = Extract<PrismRider, { kind: Kind }>;

interface RiderHit {
  state: DuelState;
  shot: Projectile;
  target: Fighter;
  shooter: Fighter;
  damage: number;
}

const FLARE_RADIUS = 80;
/**
 * The two multiply: in overdrive against a wet foe a spark does 1.5 × 1.25 = 1.875 times its
 * share.
 */
const SPARK = { inOverdrive: 1.5, onWet: 1.25 };

export function applyRider(
  state: DuelState,
  shot: Projectile,
  target: Fighter,
  shooter: Fighter,
  damage: number,
): void {
  const rider = shooter.pzRider;
  if (!rider) return;
  const hit = { state, shot, target, shooter, damage };
  // The hit is counted first, because the outcome decides what follows. Kinds without `every` pass
  // undefined and so never trigger.
  const outcome = countHit(hit, 'every' in rider ? rider.every : undefined);
  applyToEveryHit(hit, rider);
  // Jumps of a chain shot throw no sparks, or each jump would branch out again.
  if (rider.kind === 'spark' && outcome !== 'too soon' && shot.mech !== 'chain') spark(hit, rider);
  // A dead target cannot be frozen or shoved, but a soak burst still reaches those around it.
  if (outcome === 'triggered' && (target.alive || rider.kind === 'soak')) trigger(hit, rider);
}

function countHit(
  { state, target, shooter }: RiderHit,
  every: number | undefined,
): 'too soon' | 'counted' | 'triggered' {
  const known = shooter.pzHits[target.idx];
  // After too long a pause the count starts over. `NEVER` as its time keeps the new record's first
  // hit from being too soon.
  const count = known && state.t - known.t <= BAL.RIDER_WINDOW ? known : { n: 0, t: NEVER };
  shooter.pzHits[target.idx] = count;
  // The time is left alone here, so the wait runs from the last counted hit and a stream of quick
  // hits cannot put off the next count.
  if (state.t - count.t < BAL.RIDER_ICD) return 'too soon';
  count.n++;
  count.t = state.t;
  // With `every` at 4 the fourth counted hit triggers. In overdrive each counted hit does,
  // whatever the count.
  if (!every || (count.n < every && shooter.pzOverT <= 0)) return 'counted';
  count.n = 0;
  return 'triggered';
}

/**
 * Hits that came too soon to count get this part as well.
 */
function applyToEveryHit(hit: RiderHit, rider: PrismRider): void {
  const { target } = hit;
  if (rider.kind === 'burn') burn(hit, rider);
  else if (rider.kind === 'soak') setStatus(target, { wetT: rider.wetT, slowT: rider.slowT });
  else if (rider.kind === 'snare') setStatus(target, { poisonedT: rider.poisonT });
  else if (rider.kind === 'chill') setStatus(target, { slowT: rider.slowT });
  else if (rider.kind === 'drain') heal(hit.shooter, hit.damage * rider.steal);
  else if (rider.kind === 'crush') {
    // Set after this hit's damage was worked out, so `finalDamage` applies the shred from the next
    // hit on.
    target.pzShredT = rider.shredT;
    target.pzShred = rider.shred;
  }
}

function trigger(hit: RiderHit, rider: PrismRider): void {
  const { state, target, shooter } = hit;
  if (rider.kind === 'soak')
    aoe(state, shooter, target, {
      r: rider.burstR,
      dmg: Math.round(hit.damage * rider.burst),
      status: { wetT: rider.wetT },
    });
  else if (rider.kind === 'snare') setStatus(target, { frozenT: rider.rootT, slowT: rider.rootT + 1 });
  else if (rider.kind === 'chill') setStatus(target, { frozenT: rider.freezeT });
  else if (rider.kind === 'drain') setStatus(target, { blindT: rider.blindT });
  else if (rider.kind === 'crush') {
    applyKnockback(target, angleTo(shooter, target), rider.kb);
    setStatus(target, { frozenT: rider.staggerT });
  }
  show(hit, rider.kind);
}

function burn(hit: RiderHit, rider: RiderOf<'burn'>): void {
  const { state, target, shooter } = hit;
  // Read before the burn is renewed below, or the flare would find its target burning each time.
  const wasBurning = target.burnT > 0;
  setStatus(target, { burnT: rider.t });
  // Duration and strength are raised separately, so a weak burn can prolong a strong one. The
  // latest shooter gets the credit.
  target.pzDotT = Math.max(target.pzDotT, rider.t);
  target.pzDotDps = Math.max(target.pzDotDps, rider.dps);
  target.pzDotBy = shooter.idx;
  if (!rider.flare || hit.shot.mech !== 'combo3' || !wasBurning) return;
  aoe(state, shooter, target, {
    r: rider.flareR ?? FLARE_RADIUS,
    dmg: Math.round(hit.damage * rider.flare),
    status: { burnT: rider.t },
  });
  show(hit, 'flare');
}

/**
 * The spark wounds directly instead of going through `projHit`: it carries no rider, status or
 * knockback of its own, and has to send its event and check for death itself. A hit of 40 at
 * `frac` 0.5 does 20, or 38 against a wet foe in overdrive.
 */
function spark({ state, target, shooter, damage }: RiderHit, rider: RiderOf<'spark'>): void {
  const next = nearestFoe(state, shooter, target, rider.r, (foe) => foe !== target && foe.invincibleT <= 0);
  if (!next) return;
  const dmg = Math.round(
    damage * rider.frac * (shooter.pzOverT > 0 ? SPARK.inOverdrive : 1) * (next.wetT > 0 ? SPARK.onWet : 1),
  );
  wound(state, shooter.idx, next, dmg, 'attack');
  showLine(state, 'chain', target, next, { by: shooter.idx, dtype: shooter.type, pz: 1 });
  state.events.push({
    type: 'hit',
    idx: next.idx,
    by: shooter.idx,
    x: next.x,
    y: next.y,
    dmg,
    dtype: shooter.type,
    crit: false,
    pz: 1,
  });
  killIfDown(state, next);
}

function show({ state, target, shooter }: RiderHit, rk: string): void {
  showFx(state, 'pz', target, { rk, idx: target.idx, by: shooter.idx, dtype: shooter.type });
}
