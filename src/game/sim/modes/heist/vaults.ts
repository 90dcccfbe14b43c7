// The shield dome over each vault: what breaks it, whom it keeps out, and how it mends.
import { lerp } from '../../../core/numbers';
import { FIXED_DT } from '../../constants';
import { placeAt } from '../../nav/clear-spot';
import { hundredths, wholePoint } from '../../rounding';
import type { Fighter, Point, Projectile, Vault } from '../../types';
import { angleTo, distance, pointAt } from '../../world/geometry';
import { countNear, type HeistMatch, isCarrying, rivalOf } from './match';
import { HEIST, LONG_AGO, SIDES } from './tuning';

/** `plain` stands in for a shot without a damage of its own. */
const SHOT = { radius: 6, plain: 18, least: 4, superFactor: 1.35, hitsPerCharge: 2 };
/** An ability is shown striking this far from the vault towards its caster. */
const ABILITY_POINT = 0.3;
/** A rival this close keeps the shield from mending. */
const SIEGE_RADIUS = 260;
/**
 * A rival's body may overlap the rim a little: with a radius of 26 its centre is held 15.6 units
 * outside.
 */
const BODY_SHARE = 0.6;

export function buildVaults({ state, arena }: HeistMatch): Vault[] {
  // Sorting works on the new list of damages, so the order of the fighters, which their indexes
  // rely on, is untouched.
  const damages = state.fighters.map((fighter) => fighter.projDmg).sort((a, b) => a - b);
  // With an even number the upper of the two middle values is taken: for six fighters the fourth.
  // A damage of 20 gives a shield of 280.
  const max = Math.round(damages[Math.floor(damages.length / 2)] * HEIST.SHIELD_HITS);
  return SIDES.map((side) => {
    const { x, y, domeR, padR } = arena.vaults[side];
    return { x, y, domeR, padR, max, hp: max, broken: false, lastHitT: LONG_AGO };
  });
}

/**
 * Leaves the time of the last hit alone, unlike a breach by damage.
 */
export function openVault(vault: Vault): void {
  vault.hp = 0;
  vault.broken = true;
}

export function stopShotsAtDomes(match: HeistMatch): void {
  const { state, heist } = match;
  for (const shot of state.projectiles) {
    const owner = state.fighters[shot.ownerIdx];
    if (shot.dead || shot.markerOnly || !owner) continue;
    // Only the rival's dome is tested, so a team's shots pass over its own.
    const vault = heist.v[rivalOf(owner)];
    if (vault.broken || distance(vault, shot) >= vault.domeR + (shot.r || SHOT.radius)) continue;
    // Marked dead so that it cannot strike again on a later tick.
    shot.dead = true;
    // The mark is set on the rim, in the direction the shot came from, even if the shot is already
    // deeper inside.
    hitVault(match, owner, shotDamage(shot), pointAt(vault, angleTo(vault, shot), vault.domeR));
    chargeSuper(match, owner);
  }
}

export function strikeWithAbilities(match: HeistMatch): void {
  const { state, heist } = match;
  // Hits add events to this same list while it is being walked; they are of other types, so the
  // check below passes over them.
  for (const event of state.events) {
    if (event.type !== 'super' && event.type !== 'magic') continue;
    const caster = state.fighters[event.idx];
    const vault = heist.v[rivalOf(caster)];
    // A cast that was given back has cost nothing and must earn nothing.
    const refunded = event.type === 'super' && caster.superActiveT === 0;
    if (!caster.alive || refunded || vault.broken || distance(vault, caster) >= HEIST.ABILITY_VAULT_R)
      continue;
    // Shares of the full shield, not of what is left: of 280, a super takes 56 and the other kind
    // 22.
    const share = event.type === 'super' ? HEIST.SUPER_VAULT_DMG : HEIST.SPECIAL_VAULT_DMG;
    const point = { x: lerp(vault.x, caster.x, ABILITY_POINT), y: lerp(vault.y, caster.y, ABILITY_POINT) };
    hitVault(match, caster, Math.round(vault.max * share), point);
  }
}

export function keepRivalOut({ heist }: HeistMatch, fighter: Fighter): void {
  // A fighter with phase time left may pass through the dome.
  if (fighter.phaseT <= 0) pushOutOfDome(heist.v[rivalOf(fighter)], fighter, BODY_SHARE * fighter.r);
}

export function pushOutOfDome(vault: Vault, body: Point, margin: number): void {
  const least = vault.domeR + margin;
  // A broken dome holds nobody back. Otherwise the body is moved straight outwards to the nearest
  // allowed distance.
  if (!vault.broken && distance(vault, body) < least)
    placeAt(body, pointAt(vault, angleTo(vault, body), least));
}

export function mendShields({ state, heist }: HeistMatch): void {
  if (heist.ot) return;
  heist.v.forEach((vault, team) => {
    // Calm means 5 s without a hit and no living rival within 260 units; a rival who merely stands
    // there stops the mending.
    const calm =
      state.t - vault.lastHitT >= HEIST.SHIELD_REGEN_DELAY &&
      countNear(state, 1 - team, vault, SIEGE_RADIUS) === 0;
    // While the egg is away the shield does not grow.
    if (!calm || heist.e[team].st !== 'vault') return;
    vault.hp = Math.min(vault.max, vault.hp + vault.max * HEIST.SHIELD_REGEN_RATE * FIXED_DT);
    // Strength builds up behind an open dome, which closes only at 35 percent. From nothing that
    // takes about 7.8 s of mending.
    if (!vault.broken || vault.hp < HEIST.SHIELD_REFORM * vault.max) return;
    vault.broken = false;
    state.events.push({ type: 'hsReform', team });
  });
}

function shotDamage(shot: Projectile): number {
  // Takes the first figure that is not 0 or absent, so a shot whose own damage is 0 falls through
  // to the next one.
  const damage = shot.meteDmg || shot.dmg || shot.orbitBaseDmg || SHOT.plain;
  // A super shot of 20 counts as 27, and even the weakest shot takes 4.
  return Math.max(SHOT.least, Math.round(shot.shape === 'super' ? damage * SHOT.superFactor : damage));
}

function hitVault({ state, heist }: HeistMatch, attacker: Fighter, damage: number, point: Point): void {
  const team = rivalOf(attacker);
  const vault = heist.v[team];
  vault.hp = Math.max(0, vault.hp - damage);
  // Each hit starts the wait before mending afresh.
  vault.lastHitT = state.t;
  heist.fs[attacker.idx].st[3] += damage;
  state.events.push({
    type: 'hsVaultHit',
    team,
    ...wholePoint(point),
    a: hundredths(angleTo(vault, point)),
    by: attacker.idx,
  });
  // Callers pass over broken vaults, so one opening gives one breach, which follows its hit in the
  // event list.
  if (vault.hp > 0) return;
  vault.broken = true;
  state.events.push({ type: 'hsBreach', team, by: attacker.idx });
}

function chargeSuper({ heist, api }: HeistMatch, attacker: Fighter): void {
  // Hits by a carrier, or with the super already full, do not advance the count either.
  if (isCarrying(heist, attacker) || attacker.superReady) return;
  const record = heist.fs[attacker.idx];
  // Runs 1, 0, 1, 0, so every second counted hit earns a charge. A half-finished pair is kept over
  // the next kickoff.
  record.vh = (record.vh + 1) % SHOT.hitsPerCharge;
  if (record.vh === 0) api.addSuperCharge(attacker);
}
