// What shots leave behind: landings, splashes, splinters and puddles.
import { cos, sin } from '../../core/exact-math';
import { TAU } from '../../core/numbers';
import { rng } from '../../core/rng';
import { typeMult } from '../../rules/combat';
import { wound } from '../combat/damage';
import { killIfDown } from '../combat/elimination';
import { opponentsWithin } from '../combat/foes';
import { addSuperCharge } from '../combat/statuses';
import { addZone } from '../effects/zones';
import type { DuelState, Projectile } from '../types';
import { crackCratesInCircle } from '../world/breakables';
import { angleTo, headingOf } from '../world/geometry';
import { applyShardAbility } from './hit';
import { applyRider } from './rider';
import { addShot } from './spawn';

const SPLASH = { balls: 4, speed: 220, scatter: 0.5, r: 5, life: 0.38 };
const SPLINTER = { speed: 260, r: 6, life: 0.32 };
/**
 * `damage` is a factor here, not an amount.
 */
const RIFT_COLLAPSE = { r: 70, damage: 2 };
const LANDING_CRATE_DAMAGE = 60;

/** Even the invincible are hurt by what falls on them. */
export function meteorLand(state: DuelState, shot: Projectile): void {
  const owner = state.fighters[shot.ownerIdx];
  const base = shot.meteDmg || shot.dmg;
  for (const foe of opponentsWithin(state, owner, shot, shot.meterR)) {
    if (!foe.alive) continue;
    // Worked out for each foe, as the multiplier depends on both types.
    const dmg = Math.round(base * typeMult(shot.type, foe.type));
    wound(state, owner.idx, foe, dmg, 'meteor');
    // Such shots touch nobody on their way, so the landing is their hit.
    if (shot.airOnly || (state.sr2 && shot.landOnly)) addSuperCharge(owner, dmg);
    applyShardAbility(owner, foe);
    state.events.push({
      type: 'hit',
      idx: foe.idx,
      by: owner.idx,
      x: foe.x,
      y: foe.y,
      dmg,
      dtype: shot.type,
      crit: false,
    });
    // Follows the hit event, so the hit stands in the list before whatever a death may add. The
    // rider is applied afterwards even if the foe fell.
    killIfDown(state, foe);
    applyRider(state, shot, foe, owner, dmg);
  }
  // Crates take the base damage without a type multiplier, or 60 when the base is 0.
  crackCratesInCircle(state, shot.x, shot.y, shot.meterR, base || LANDING_CRATE_DAMAGE);
}

/** All splashes first, then all splinters, then all puddles. What they add first moves in the next step. */
export function playOutDeaths(state: DuelState, dead: readonly Projectile[]): void {
  for (const shot of dead) if (shot.splashOnDie) splashOrCollapse(state, shot);
  for (const shot of dead) if (shot.splitOnDie) splinter(state, shot);
  for (const shot of dead) if (shot.puddleOnDie) leavePuddle(state, shot);
}

function splashOrCollapse(state: DuelState, shot: Projectile): void {
  // Turns the shot into a landing by overwriting its meteor fields: a `splashDmg` of 12 deals 24
  // within a radius of 70, before type multipliers. No balls are thrown.
  if (state.atkFix && shot.voidRift) {
    shot.meterR = RIFT_COLLAPSE.r;
    shot.meteDmg = Math.round((shot.splashDmg || shot.dmg) * RIFT_COLLAPSE.damage);
    meteorLand(state, shot);
    return;
  }
  // Half the shot's damage when no splash damage is set: 24 gives 12, and a shot without damage
  // counts as 10 and gives 5.
  const dmg = shot.splashDmg || Math.round((shot.dmg || 10) * 0.5);
  // The 1 gives a shot at rest a heading to start from.
  const diagonal = headingOf(shot.vx || 1, shot.vy) + Math.PI / 4;
  for (let i = 0; i < SPLASH.balls; i++) {
    // With `atkFix` the four balls form an exact cross and nothing is drawn. Otherwise each ball
    // takes a draw from the match's stream, so changing their number would shift later draws.
    const offset = state.atkFix ? diagonal : (rng(state.rng) - 0.5) * SPLASH.scatter;
    throwBall(state, shot, offset + (i * Math.PI) / 2, SPLASH, { dmg });
  }
}

function splinter(state: DuelState, shot: Projectile): void {
  const owner = state.fighters[shot.ownerIdx];
  const { x, y, splitN, splitSpread } = shot;
  if (shot.splitPool)
    addZone(state, owner, 'field', { x, y, r: 55, t: 2.5, dps: 9, status: { burnT: 1, slowT: 0.3 } });
  // Points from the owner to the place of death, so it does not depend on how the shot was moving
  // at the end.
  const heading = angleTo(owner, shot);
  for (let i = 0; i < splitN; i++) {
    // Three splinters with a spread of 0.3 fly at -0.3, 0 and +0.3 from the heading. Without a
    // spread they form a full ring.
    const turn = splitSpread > 0 ? (i - (splitN - 1) / 2) * splitSpread : (i / splitN) * TAU;
    throwBall(state, shot, heading + turn, SPLINTER, { dmg: shot.splitDmg, burnOnHit: shot.splitBurn ?? 0 });
  }
}

/**
 * `fields` is spread last, so a caller can override any of the values set here.
 */
function throwBall(
  state: DuelState,
  from: Projectile,
  angle: number,
  { speed, r, life }: typeof SPLINTER,
  fields: Partial<Projectile>,
): void {
  const { x, y, type, ownerIdx } = from;
  addShot(state, {
    x,
    y,
    vx: cos(angle) * speed,
    vy: sin(angle) * speed,
    r,
    life,
    type,
    ownerIdx,
    shape: 'ball',
    ...fields,
  });
}

function leavePuddle(state: DuelState, shot: Projectile): void {
  const owner = state.fighters[shot.ownerIdx];
  const { x, y, puddleR, puddlePoison } = shot;
  // `puddlePoison` decides between poison and slowing here, and between poison and burning in the
  // blast below.
  addZone(state, owner, 'field', {
    x,
    y,
    r: puddleR,
    t: shot.puddleT,
    dps: shot.puddleDps,
    status: puddlePoison ? { poisonedT: 2 } : { slowT: shot.puddleSlow },
    pull: shot.puddlePull,
  });
  if (!shot.puddleBlast) return;
  // The blast is added together with the puddle and waits out its own delay. It reaches a tenth
  // further: a puddle of 50 gets a blast of 55.
  addZone(state, owner, 'blast', {
    x,
    y,
    r: Math.round(puddleR * 1.1),
    delay: 1,
    t: 1.4,
    dmg: shot.puddleBlast,
    vt: puddlePoison ? 'nature' : 'fire',
    status: puddlePoison ? { poisonedT: 3 } : { burnT: 2 },
  });
}
