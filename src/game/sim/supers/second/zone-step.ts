// What runs before and after the core's own step of a zone: growth and drift, then the zone's mode and its follow-up.
import { clamp01, lerp } from '../../../core/numbers';
import { isFoe } from '../../combat/foes';
import { placeAt } from '../../nav/clear-spot';
import type { DuelState, Fighter, Projectile, ZoneEffect, ZoneMode } from '../../types';
import { clampToArena, fitsInArena } from '../../world/bounds';
import { distance, pointAt } from '../../world/geometry';
import { stepBeam, stepFence, stepField } from './fields';
import { stepMark, stepMine, stepPortal } from './traps';
import { addZone2, elapsed, isActive } from './zones';

type ZoneStep = (state: DuelState, zone: ZoneEffect, owner: Fighter, dt: number) => void;

const STEPS: Partial<Record<ZoneMode, ZoneStep>> = {
  field2: stepField,
  fence: stepFence,
  beam: stepBeam,
  mine: stepMine,
  mark: stepMark,
  portal: stepPortal,
};

const FOLLOW_UP = { r: 50, t: 2 };

export function zonePre(state: DuelState, zone: ZoneEffect, dt: number): void {
  // Growth runs from the first step, even during the delay. With r0 40, growTo 100, maxT 4 and 1
  // second left, 3/4 of the way gives a radius of 85.
  if (zone.growTo)
    zone.r = Math.round(lerp(zone.r0 ?? zone.r, zone.growTo, clamp01(elapsed(zone) / (zone.maxT || 1))));
  if (!zone.mobile || !isActive(zone)) return;
  const { x, y } = pointAt(zone, zone.mobile.a, zone.mobile.spd * dt);
  // A step that would end outside the arena is dropped whole, so the zone stops there instead of
  // sliding along the edge.
  if (fitsInArena(state, x, y, 0)) placeAt(zone, clampToArena(state, x, y, 0));
}

export function zonePost(state: DuelState, zone: ZoneEffect, dt: number, owner: Fighter): void {
  // `projScale` reads this flag, so a bubble still in its delay slows nothing.
  zone.on = isActive(zone);
  if (zone.on) STEPS[zone.mode]?.(state, zone, owner, dt);

  // A blast may have time left when it has fired; the other modes finish by running out.
  const finished = zone.mode === 'blast' ? zone.fired : zone.t <= 0;
  if (!zone.leave || !finished) return;
  const { mode = 'field2', ...followUp } = zone.leave;
  // Cleared first, so a zone that is still finished on a later step leaves nothing twice.
  zone.leave = null;
  // `followUp` is spread last, so its own place, size, time or type wins over these defaults.
  addZone2(state, owner, mode, {
    x: zone.x,
    y: zone.y,
    ...FOLLOW_UP,
    type: zone.vt ?? zone.type,
    ...followUp,
  });
}

/** Inside a hostile time bubble a shot flies, and ages, more slowly. */
export function projScale(state: DuelState, shot: Projectile): number {
  let scale = 1;
  for (const zone of state.effects) {
    if (zone.kind !== 'zone' || !zone.timeScale || !zone.on) continue;
    const shooter = state.fighters[shot.ownerIdx];
    // Overlapping bubbles don't multiply: 0.5 and 0.7 give 0.5.
    if (shooter && isFoe(state, zone.o, shooter) && distance(zone, shot) < zone.r)
      scale = Math.min(scale, zone.timeScale);
  }
  return scale;
}
