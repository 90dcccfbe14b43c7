// Making and ending the zones of the redesigned supers. What they do each step is in `zone-step.ts`.
import { aoe } from '../../combat/damage';
import { addZone, zoneBurst } from '../../effects/zones';
import type {
  Blast,
  DuelState,
  Fighter,
  Point,
  ZoneEffect,
  ZoneExtras,
  ZoneMode,
  ZoneOptions,
} from '../../types';

/** `addZone`, with the hints from which the zone is drawn. */
export function addZone2(state: DuelState, owner: Fighter, mode: ZoneMode, options: ZoneOptions): ZoneEffect {
  const zone = addZone(state, owner, mode, options);
  if (zone.growTo) zone.r0 ??= zone.r;
  const ex = { ...zone.ex, ...drawingHints(zone) };
  if (Object.keys(ex).length > 0) zone.ex = ex;
  return zone;
}

export function elapsed(zone: ZoneEffect): number {
  return zone.maxT - zone.t;
}

export function isActive(zone: ZoneEffect): boolean {
  return elapsed(zone) >= zone.delay;
}

export function zonesOf(state: DuelState, owner: Fighter, mode: ZoneMode): ZoneEffect[] {
  return state.effects.filter(
    (effect): effect is ZoneEffect =>
      effect.kind === 'zone' && effect.mode === mode && effect.o === owner.idx,
  );
}

/** A zone without time left counts as past its delay and still gets one step, so it is marked as spent too. */
export function endZone(zone: ZoneEffect): void {
  zone.t = 0;
  zone.fired = true;
}

/** Damage and its picture. */
export function explode(state: DuelState, owner: Fighter, at: Point, blast: Blast, look?: string): void {
  aoe(state, owner, at, blast);
  zoneBurst(state, owner, at.x, at.y, blast.r, look);
}

function drawingHints(zone: ZoneEffect): ZoneExtras {
  const ex: ZoneExtras = zone.lane ? { la: zone.lane.a, ll: zone.lane.len, lw: zone.lane.w } : {};
  if (zone.push) ex.pu = 1;
  if (zone.swirl) ex.sw = 1;
  if (zone.pull) ex.pl = 1;
  if (zone.timeScale) ex.ts = zone.timeScale;
  if (zone.ally) ex.al = 1;
  if (zone.growTo) ex.gr = zone.growTo;
  if (zone.mobile) ex.mv = 1;
  return ex;
}
