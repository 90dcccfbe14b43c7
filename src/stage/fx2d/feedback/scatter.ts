// What the spawners share: dice, flight, and thrift on a weak device.
import { between } from '../../../game/core/chance';
import { TAU } from '../../../game/core/numbers';
import { renderServices } from '../../render-services';
import type { Range, VfxParticle } from './types';

export function isLowQuality(): boolean {
  return Boolean(renderServices.quality?.low);
}

export function within([from, to]: Range): number {
  return between(Math.random, from, to);
}

export function anyDirection(): number {
  return Math.random() * TAU;
}

export function lasting(seconds: number): { t: number; maxT: number } {
  return { t: seconds, maxT: seconds };
}

export function flying(speed: number, direction = anyDirection()): { vx: number; vy: number } {
  return { vx: Math.cos(direction) * speed, vy: Math.sin(direction) * speed };
}

/** Adds `wanted` particles, or half as many at low quality. */
export function scatter(
  parts: VfxParticle[],
  wanted: number,
  make: (index: number, count: number) => VfxParticle,
): void {
  const count = isLowQuality() ? Math.max(1, Math.ceil(wanted / 2)) : wanted;
  for (let index = 0; index < count; index++) parts.push(make(index, count));
}
