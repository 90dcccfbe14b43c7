// The curves that make painted art move: bob and sway, breath and stride, the flinch of a hit, the fall of a knock-out.
import { motionScale } from '../../../base/ui/feel/motion';
import { clamp, clamp01, finiteOr } from '../../../game/core/numbers';
import type { ArtSpriteRecord, Figure } from './types';

/**
 * A speed of exactly 8 still counts as standing.
 */
export const MOVING_ABOVE = 8;

/**
 * `wider` and `taller` have opposite signs, so the body flattens as it broadens. At the top of the
 * pulse a moving creature is 1.05 wide and 0.94 high, a standing one 0.978 and 1.035. `bob` is a
 * share of the radius, `sway` is not.
 */
const GAITS = {
  moving: {
    bobRate: 11,
    bob: 0.085,
    swayRate: 7,
    sway: 0.085,
    pulseRate: 9,
    wider: 0.05,
    taller: -0.06,
    lean: 0.06,
  },
  standing: {
    bobRate: 3,
    bob: 0.05,
    swayRate: 2.2,
    sway: 0.04,
    pulseRate: 2,
    wider: -0.022,
    taller: 0.035,
    lean: 0,
  },
};
const HIT = { fullFlash: 0.22, squash: 0.16, tilt: 0.3, push: 0.5, reducedMotion: 0.4 };
const SQUASH = { least: 0.84, most: 1.16 };
const FALL = { seconds: 0.9, tilt: 1.15, sink: 0.16 };

/**
 * Keeps no state: the same input gives the same bob, which lets the ground shadow find the lift
 * for itself. A negative bob is upwards, as y grows downwards on a canvas.
 */
export function creatureAnim({ vx = 0, vy = 0, time = 0, phase = 0, r = 20 }): {
  moving: boolean;
  bob: number;
  sway: number;
} {
  const moving = Math.hypot(vx, vy) > MOVING_ABOVE;
  const gait = GAITS[moving ? 'moving' : 'standing'];
  return {
    moving,
    bob: Math.sin(time * gait.bobRate + phase) * r * gait.bob,
    sway: Math.sin(time * gait.swayRate + phase) * gait.sway,
  };
}

/** How high the bob has lifted the creature, 0 to 1. */
export function liftOf(bob: number, radius: number): number {
  // Measured against the moving bob, so a standing creature reaches at most 0.05 / 0.085, about
  // 0.59. Below its rest position the lift is 0. The `|| 1` avoids 0 / 0 for a radius of 0.
  return clamp01(-bob / (GAITS.moving.bob * radius || 1));
}

export function flashOf({ hitFlash = 0 }: ArtSpriteRecord): number {
  return clamp01(hitFlash / HIT.fullFlash);
}

/**
 * Changes the figure in place. Width and height are replaced, while rotation and position are
 * added to, so these and `size` and `moving` must be set beforehand.
 */
export function addBodyMotion(
  figure: Figure,
  record: ArtSpriteRecord,
  facing: number,
  radius: number,
  time: number,
): void {
  const gait = GAITS[figure.moving ? 'moving' : 'standing'];
  const pulse = Math.sin(gait.pulseRate * time + (record.phase ?? 0));
  const flinch = flashOf(record) ** 2;
  // A full hit on a moving creature could give 1.05 * 1.16 = 1.218 here, which is held at 1.16.
  figure.width = clamp((1 + gait.wider * pulse) * (1 + HIT.squash * flinch), SQUASH.least, SQUASH.most);
  figure.height = clamp((1 + gait.taller * pulse) * (1 - HIT.squash * flinch), SQUASH.least, SQUASH.most);
  figure.rotation += gait.lean * facing;
  if (flinch > 0) knockBack(figure, record, facing, radius, flinch);
  // Null and undefined both mean it is not knocked out; 0 counts as the first moment of the fall.
  if (typeof record.deadT !== 'number') return;
  // Fast at first, then slowing: after 0.45 of the 0.9 seconds it has fallen 1 - 0.5 ** 3 = 0.875
  // of the way. Later it stays at 1, lying down.
  const fallen = 1 - (1 - Math.min(1, record.deadT / FALL.seconds)) ** 3;
  figure.rotation -= FALL.tilt * fallen * facing;
  figure.y += FALL.sink * figure.size * fallen;
}

/** Away from the blow, or where that is not known, against its own aim. */
function knockBack(
  figure: Figure,
  { hitAway, aim = 0 }: ArtSpriteRecord,
  facing: number,
  radius: number,
  flinch: number,
): void {
  const known = Number.isFinite(hitAway);
  // With an aim of 0 and no known direction this is pi, so the creature is pushed to the left. At
  // full force the push is half a radius.
  const away = finiteOr(hitAway, aim + Math.PI);
  const force = known ? flinch * motionScale(HIT.reducedMotion) : flinch;
  figure.rotation += HIT.tilt * force * (known ? Math.cos(away) : -facing);
  figure.x += Math.cos(away) * HIT.push * radius * force;
  figure.y += Math.sin(away) * HIT.push * radius * force;
}
