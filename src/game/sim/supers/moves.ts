// The moves that the classic supers are made of. Those that answer a function are a whole super.
import { type DashStrike, dashStrike } from '../attacks/dash-strike';
import { aoe, directDamage, shardScaledDamage } from '../combat/damage';
import { nearestFoe, opponentsOf } from '../combat/foes';
import { showLine } from '../effects/attack-fx';
import type { SuperRow } from '../hooks/super-kit';
import { dashPath, freeIfStuck, nudgeOut, passesThrough, placeAt, settle } from '../nav/clear-spot';
import { superSpawn } from '../shots/spawn';
import type { Blast, ConeEffect, DuelState, Fighter, Point, ShotOptions } from '../types';
import { keepInArena } from '../world/bounds';
import { crackCratesInCircle } from '../world/breakables';
import { angleTo, distance, moveTowards, pointAt } from '../world/geometry';
import { aimPoint } from './aiming';

/**
 * Shares the signature of a super's row function, so what a builder returns can be used as a row's
 * `fn` directly.
 */
type Move = SuperRow['fn'];

/**
 * A foe 250 units from the centre is dragged 100 closer; one at 60 is brought right onto it.
 */
const GREATEST_PULL = 100;
const BLINK_GAP = 10;

/** On the nearest foe in range, even a hidden one, else ahead. `track` is that foe's index. */
export function superTarget(
  state: DuelState,
  caster: Fighter,
  { range, ahead }: { range: number; ahead: number },
): Point & { track: number | null } {
  const foe = nearestFoe(state, caster, caster, range);
  const { x, y } = foe ?? aimPoint(state, caster, ahead);
  return { x, y, track: foe?.idx ?? null };
}

/**
 * Centres the shots on the aim: 3 shots with a step of 0.2 leave at -0.2, 0 and 0.2, and 4 at
 * -0.3, -0.1, 0.1 and 0.3. `options` come last and may replace the shape.
 */
export function fan(count: number, step: number, options: ShotOptions): Move {
  return (state, caster) => {
    for (let i = 0; i < count; i++)
      superSpawn(state, caster, caster.aim + (i - (count - 1) / 2) * step, { shape: 'super', ...options });
  };
}

export function shot(options: ShotOptions): Move {
  return fan(1, 0, options);
}

/** A wave keeps the caster's own shot shape. */
export function wave(options: ShotOptions): Move {
  return (state, caster) =>
    superSpawn(state, caster, caster.aim, { wave: true, type: 'water', life: 8, ...options });
}

export function rush(strike: DashStrike): Move {
  return (state, caster) => dashStrike(state, caster, strike);
}

/**
 * The caster is moved first, so the blast goes off at the landing place and not at the take-off.
 */
export function leap({ reach, ...blast }: Blast & { reach: number }): Move {
  return (state, caster) => {
    placeAt(caster, dashPath(state, caster, caster.aim, reach));
    aoe(state, caster, caster, blast);
  };
}

export function blastAhead({ ahead, ...blast }: Blast & { ahead: number }): Move {
  return (state, caster) => {
    const centre = aimPoint(state, caster, ahead);
    // useSuper reads this once the row has run, announces the super there instead of at the
    // caster, and then clears it.
    caster._superVfxPos = centre;
    aoe(state, caster, centre, blast);
  };
}

export function voidPull({ ahead, r, dmg, status }: Blast & { ahead: number }): Move {
  return (state, caster) => {
    const centre = aimPoint(state, caster, ahead);
    for (const foe of opponentsOf(state, caster)) {
      const gap = distance(foe, centre);
      // Only the foe's centre counts here, so a body that merely overlaps the rim is spared.
      if (gap >= r) continue;
      directDamage(state, caster, foe, dmg, status);
      // The damage may have felled the foe, and a fallen one is not dragged along.
      if (!foe.alive) continue;
      // `gap || 1` avoids a division by zero for a foe exactly on the centre, whose step is 0
      // anyway.
      moveTowards(foe, centre, gap || 1, Math.min(gap, GREATEST_PULL));
      // The pull ignores obstacles on its way, so a foe that cannot pass through them has to be
      // settled at its new place.
      if (!passesThrough(foe)) settle(state, foe);
    }
    crackCratesInCircle(state, centre.x, centre.y, r, shardScaledDamage(caster, dmg));
  };
}

export function breathe(
  state: DuelState,
  caster: Fighter,
  cone: Omit<ConeEffect, 'o' | 'victims' | 'lastDir'>,
): void {
  // Each cone needs a `victims` list of its own, since tickCone adds to it.
  state.effects.push({ ...cone, o: caster.idx, victims: [], lastDir: caster.aim });
}

/** Lands behind the nearest foe in range, facing the way it travelled, and answers that foe. */
export function blinkToFoe(state: DuelState, caster: Fighter, range: number): Fighter | null {
  const foe = nearestFoe(state, caster, caster, range);
  if (!foe) return null;
  const start = { x: caster.x, y: caster.y };
  // The aim must be set before the move, because the landing point is worked out along it, on the
  // far side of the foe.
  caster.aim = angleTo(caster, foe);
  placeAt(caster, pointAt(foe, caster.aim, caster.r + foe.r + BLINK_GAP));
  // The landing point is plain geometry and may lie in an obstacle or outside the arena, so three
  // corrections follow before the line is drawn to the final position.
  nudgeOut(state, caster);
  keepInArena(state, caster, caster.r);
  freeIfStuck(state, caster);
  showLine(state, 'blink', start, caster, { idx: caster.idx });
  return foe;
}
