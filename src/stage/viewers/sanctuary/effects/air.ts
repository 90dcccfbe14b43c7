// What every emitter is given in each frame.
import { Color } from 'three';
import { lerp } from '../../../../game/core/numbers';
import type { PointPool } from './point-pool';

/** The part of the map on the screen, in map pixels, and the screen pixels of one. */
export interface MapWindow {
  cx: number;
  cy: number;
  width: number;
  height: number;
  scale: number;
}

export interface Air {
  glow: PointPool;
  soft: PointPool;
  /** Seconds, standing still while motion is unwanted. */
  time: number;
  /** From 0 by day to 1 at night. */
  night: number;
  view: MapWindow;
}

export type Emitter = (air: Air) => void;

const SMOKE = { dark: new Color(0x6e625c), light: new Color(0xd8d8e0), warm: new Color(0xfff0dc) };
const tone = new Color();

/** A puff of the given age, from 0 to 1, with a lit side. */
export function addSmoke(
  { soft, night }: Air,
  at: { x: number; y: number; z: number },
  age: number,
  size: number,
  opacity: number,
  warmth: number,
): void {
  const brightness = lerp(1, 0.38, night);
  const alpha = opacity * Math.sin(Math.PI * age) ** 0.9 * Math.min(1, age / 0.1);
  tone
    .copy(SMOKE.dark)
    .lerp(SMOKE.light, Math.min(1, 1.5 * age))
    .multiplyScalar(brightness);
  soft.add(at.x, at.y, at.z, tone, size, alpha);
  tone
    .copy(SMOKE.light)
    .lerp(SMOKE.warm, warmth * (1 - age))
    .multiplyScalar(brightness);
  soft.add(at.x - 0.16 * size, at.y + 0.14 * size, at.z - 0.1 * size, tone, 0.62 * size, 0.8 * alpha);
}
