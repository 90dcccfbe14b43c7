// How an emblem stands at each moment of its entrance, its exit and its rest.
import { easeOut, easeOutBack } from '../../../game/core/easing';
import { clamp01 } from '../../../game/core/numbers';

export type EmblemMode = 'idle' | 'reveal' | 'out';
export type EmblemPose = typeof AT_REST;

export const REVEAL_SEC = 3.6;
export const FLASH_SEC = 1.02;
export const OUT_SEC = 0.55;

/** `sweep` turns the reflections; `pull` draws the camera back. */
const AT_REST = {
  pitch: 0,
  yaw: 0,
  lift: 0,
  scale: 1,
  sweep: 0,
  glow: 0.3,
  shadow: 0.5,
  flash: 0,
  pull: 0,
};

export function revealPose(time: number): EmblemPose {
  const left = (seconds: number) => 1 - easeOut(time / seconds);
  const bell = (at: number, width: number) => Math.exp(-(((time - at) / width) ** 2));
  return {
    scale: time < 0.3 ? 0.34 * easeOut(time / 0.3) : 0.34 + 0.66 * easeOutBack(time / 1.25, 1.2),
    lift: -1.9 * left(1.15),
    yaw: -left(2.1) * 6 * Math.PI + 0.05 * Math.sin(5 * time) * left(3),
    pitch: 0.3 * left(1.4) + 0.03 * Math.sin(3 * time) * (1 - time / REVEAL_SEC),
    sweep: 2.2 * left(2.6),
    glow: 0.3 + 0.9 * bell(1.12, 0.5),
    shadow: 0.5 * easeOut(time / 1.4),
    pull: 0.42 * (1 - cubicInOut(time / 1.9)),
    flash: time >= FLASH_SEC ? bell(FLASH_SEC, 0.22) : 0,
  };
}

export function outPose(time: number): EmblemPose {
  const gone = time / OUT_SEC;
  const scale = Math.max(0.001, 1 + 0.14 * easeOut(2 * gone) - 1.1 * easeOut(gone));
  return {
    ...AT_REST,
    scale,
    yaw: 5 * gone ** 2,
    lift: 0.25 * gone,
    glow: 0.3 + 0.45 * gone,
    flash: 0.8 * gone,
    sweep: 1.5 * gone,
  };
}

/** The sway sets in over the first second, so that the entrance does not end with a jerk. */
export function idlePose(phase: number, idleFor: number): EmblemPose {
  const sway = (reach: number, speed: number) => reach * Math.sin(speed * phase) * easeOut(idleFor);
  return {
    ...AT_REST,
    yaw: sway(0.34, 0.55),
    pitch: sway(0.06, 0.41),
    lift: sway(0.03, 1.1),
    sweep: sway(0.8, 0.32),
    glow: 0.3 + sway(0.05, 0.9),
  };
}

function cubicInOut(progress: number): number {
  const share = clamp01(progress);
  return share < 0.5 ? 4 * share ** 3 : 1 - (2 - 2 * share) ** 3 / 2;
}
