// Ages and moves the feedback, in place.
import type { VfxFloat, VfxParticle, VfxState } from './types';

const TEXT_RISE = 28;

export function tick({ floats, muzzles, parts, magicBursts }: VfxState, dt: number): void {
  tickFloats(floats, dt);
  age(muzzles, dt);
  tickParts(parts, dt);
  age(magicBursts, dt);
  for (const ring of magicBursts) ring.r = ring.maxR * (1 - ring.t / ring.maxT);
}

export function tickFloats(floats: VfxFloat[], dt: number): void {
  for (const float of floats) float.y -= TEXT_RISE * dt;
  age(floats, dt);
}

/** The last particle takes the place of one that has died, so the order is not kept. */
function tickParts(parts: VfxParticle[], dt: number): void {
  for (let index = parts.length - 1; index >= 0; index--) {
    const part = parts[index];
    if (part.grav) part.vy += part.grav * dt;
    if (part.spin) part.rot = (part.rot ?? 0) + part.spin * dt;
    if (part.wander) part.age = (part.age ?? 0) + dt;
    part.x += part.vx * dt;
    part.y += part.vy * dt;
    part.t -= dt;
    if (part.t > 0) continue;
    parts[index] = parts[parts.length - 1];
    parts.pop();
  }
}

function age(records: { t: number }[], dt: number): void {
  let kept = 0;
  for (const record of records) {
    record.t -= dt;
    if (record.t > 0) records[kept++] = record;
  }
  records.length = kept;
}
