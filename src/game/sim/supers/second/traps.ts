// The zones that wait for their moment: mines, teleport marks and portal doors.
import { isLiveFoe } from '../../combat/foes';
import { showLine } from '../../effects/attack-fx';
import type { DuelState, Fighter, Point, ZoneEffect, ZoneOptions } from '../../types';
import { distance } from '../../world/geometry';
import { ahead, spotOf } from '../aiming';
import { blinkTo, jumpTo, landingSpot } from './jumps';
import { addZone2, endZone, explode, zonesOf } from './zones';

type MarkPlan = Pick<ZoneOptions, 'arr' | 'dep' | 'vt' | 'invuln'>;

interface ThrownMarkPlan extends MarkPlan {
  dist: number;
  /** Seconds in the air, and on the ground before the caster follows. */
  flightT?: number;
  hangT?: number;
}

interface PortalPlan extends Pick<ZoneOptions, 'r' | 't' | 'lockT' | 'vt' | 'chip'> {
  a: Point;
  b: Point;
}

const MARK = { thrownR: 36, returnR: 30, flightT: 0.45, hangT: 0.15, spareLife: 0.4, linger: 0.35 };
/** A traveler must stand `inset` deep in a door, and cannot use one again for `lockT`, nor before stepping out. */
const DOOR = { r: 44, t: 6, delay: 0.3, lockT: 0.6, stepOutT: 0.1, inset: 8 };

export function stepMine(state: DuelState, mine: ZoneEffect, owner: Fighter): void {
  const trodden = state.fighters.some(
    (foe) => isLiveFoe(state, owner.idx, foe) && distance(mine, foe) <= mine.r + foe.r,
  );
  if (trodden) detonateMine(state, mine, owner, 1);
}

/** A mine goes off once, for that share of its damage. */
export function detonateMine(state: DuelState, mine: ZoneEffect, owner: Fighter, share: number): void {
  if (mine.fired || !mine.payload) return;
  endZone(mine);
  explode(state, owner, mine, { ...mine.payload, dmg: Math.round(mine.payload.dmg * share) }, mine.vt);
}

/** The caster jumps to the mark shortly after it has landed. */
export function thrownMark(state: DuelState, fighter: Fighter, plan: ThrownMarkPlan): ZoneEffect {
  const { dist, flightT = MARK.flightT, hangT = MARK.hangT, ...mark } = plan;
  const landing = landingSpot(state, fighter, ahead(fighter, dist));
  const delay = flightT + hangT;
  return addZone2(state, fighter, 'mark', {
    ...landing,
    ...mark,
    r: MARK.thrownR,
    delay,
    t: delay + MARK.spareLife,
    ex: { mk: 'thrown' },
  });
}

/** The caster jumps back here after `delay` seconds. It replaces the caster's pending one. */
export function returnMark(
  state: DuelState,
  fighter: Fighter,
  plan: MarkPlan & { delay: number },
): ZoneEffect {
  for (const mark of zonesOf(state, fighter, 'mark')) if (mark.ex?.mk === 'return') endZone(mark);
  return addZone2(state, fighter, 'mark', {
    ...plan,
    r: MARK.returnR,
    t: plan.delay + MARK.spareLife,
    ex: { mk: 'return' },
  });
}

export function stepMark(state: DuelState, mark: ZoneEffect, owner: Fighter): void {
  if (mark.fired) return;
  mark.fired = true;
  mark.t = Math.min(mark.t, MARK.linger);
  if (!owner.alive) return;
  if (mark.dep) explode(state, owner, owner, mark.dep, mark.vt);
  blinkTo(state, owner, mark, { invuln: mark.invuln });
  if (mark.arr) explode(state, owner, owner, mark.arr, mark.vt);
}

/** Two doors that carry anyone, friend or foe, to each other. */
export function portal(state: DuelState, fighter: Fighter, { a, b, ...door }: PortalPlan): ZoneEffect[] {
  const pairId = state.nextFxId++;
  return [a, b].map((place) =>
    addZone2(state, fighter, 'portal', {
      ...place,
      r: DOOR.r,
      t: DOOR.t,
      delay: DOOR.delay,
      pairId,
      ...door,
    }),
  );
}

export function stepPortal(state: DuelState, door: ZoneEffect, owner: Fighter): void {
  const partner = state.effects.find(
    (effect): effect is ZoneEffect =>
      effect.kind === 'zone' && effect.pairId === door.pairId && effect !== door,
  );
  if (!partner || door.fired) return;
  for (const traveler of state.fighters) {
    if (!traveler.alive || distance(door, traveler) > door.r + traveler.r - DOOR.inset) continue;
    if (traveler.portalT > 0) {
      traveler.portalT = Math.max(traveler.portalT, DOOR.stepOutT);
      continue;
    }
    const from = spotOf(traveler);
    jumpTo(state, traveler, partner);
    traveler.portalT = door.lockT ?? DOOR.lockT;
    if (door.chip) {
      explode(state, owner, from, { r: door.chip.r, dmg: door.chip.dmg }, door.vt);
      explode(state, owner, traveler, door.chip, door.vt);
    }
    showLine(state, 'portal', from, traveler, { idx: traveler.idx });
  }
}
