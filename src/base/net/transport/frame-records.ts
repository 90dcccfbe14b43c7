// The records that a frame is drawn from. They are refilled, not made anew, sixty times a second.

import { TAU } from '../../../game/core/numbers';
import { setFields, withFields } from '../../../game/core/records';
import { type ProjectileRow, resolveObstacleCollision, type World } from '../../../game/sim';
import type { NetFrame, NetSnapshot, ShownFighter } from '../../../game/wire/remote-view';

export class FrameRecords {
  private readonly fighters: ShownFighter[] = [];
  private readonly shots: ProjectileRow[] = [];
  private readonly spareShots: ProjectileRow[] = [];
  private shown: { snapshot: NetSnapshot; frame: NetFrame } | undefined;

  /** A copy of the snapshot, for the caller to move its fighters and shots about. */
  fill(snapshot: NetSnapshot, mySlot: number): NetFrame {
    const { fighters, shots, spareShots } = this;
    if (this.shown?.snapshot !== snapshot) {
      const { f, p, ev, evId, over, ...rest } = snapshot;
      const frame = { ...rest, fighters, projectiles: shots, over: over === 1, mySlot };
      this.shown = { snapshot, frame };
    }
    fighters.length = snapshot.f.length;
    snapshot.f.forEach((row, slot) => {
      fighters[slot] = refillFighter(fighters[slot], row);
    });
    shots.length = snapshot.p.length;
    snapshot.p.forEach((row, index) => {
      spareShots[index] = setFields(spareShots[index] ?? {}, row);
      spareShots[index].hitR = row.hitR;
      shots[index] = spareShots[index];
    });
    this.shown.frame.mySlot = mySlot;
    return this.shown.frame;
  }
}

/** Lets all but `except` go on as they were going, but not into a wall. */
export function coast(frame: NetFrame, world: World, seconds: number, except = -1): void {
  if (seconds <= 0) return;
  frame.fighters.forEach((fighter, slot) => {
    const { x, y, vx, vy, r, type, st } = fighter;
    if (slot === except || !fighter.alive || (vx === 0 && vy === 0)) return;
    const passes = Boolean(st.ph || st.fl);
    setFields(fighter, resolveObstacleCollision(world, x + vx * seconds, y + vy * seconds, r, type, passes));
  });
  for (const shot of frame.projectiles) {
    shot.x += shot.vx * seconds;
    shot.y += shot.vy * seconds;
  }
}

/** Along the shorter arc. */
export function turnTowards(from: number, to: number, share: number): number {
  const turn = to - from;
  return from + (turn - TAU * Math.round(turn / TAU)) * share;
}

/** The heist's fields are there only while they apply, so they must not linger. */
function refillFighter(record: ShownFighter | undefined, row: ShownFighter): ShownFighter {
  const fighter = withFields(record ?? {}, row);
  fighter.cy = row.cy;
  fighter.pc = row.pc;
  fighter.bo = row.bo;
  fighter.rm = row.rm;
  return fighter;
}
