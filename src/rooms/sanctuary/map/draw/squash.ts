// A building that has just been finished lands with a bounce. The 3D view has a cheer of its own.
import { footLine } from '../../../../game/meta/sanctuary/footprints';
import type { Facility } from '../../../../game/meta/save/parts/sanctuary';
import type { Pen } from '../../../../stage/fx2d/canvas';

const BOUNCE = { seconds: 1.1, depth: 0.3, damping: 5, speed: 16, widening: 0.7 };

const startedAt = new Map<number, number>();

/** `time` is the map's animation time. */
export function squash(facilityId: number, time: number): void {
  startedAt.set(facilityId, time);
}

export function withSquash(pen: Pen, facility: Facility, time: number, draw: () => void): void {
  const age = time - (startedAt.get(facility.id) ?? Number.NEGATIVE_INFINITY);
  // Its time begins anew with every visit to the map.
  if (age < 0 || age > BOUNCE.seconds) {
    startedAt.delete(facility.id);
    draw();
    return;
  }
  const height = 1 - BOUNCE.depth * Math.exp(-BOUNCE.damping * age) * Math.sin(BOUNCE.speed * age);
  const foot = facility.y + footLine(facility.level);
  pen.save();
  pen.translate(facility.x, foot);
  pen.scale(1 + BOUNCE.widening * (1 - height), height);
  pen.translate(-facility.x, -foot);
  draw();
  pen.restore();
}
