// What the shots of several water species share.
import { between } from '../../../chance';
import type { DecalKind } from '../../../kit-tables';
import { type Tone, WHITE } from '../../../kits';
import type { ProjectileFx, Shot, ShotDraw } from '../../shot';

export const FOAM = 0xa9dcff;
export const DEEP_INK = 0x0d0a26;
/** Waves begin as a drop and grow. */
const SMALLEST_WAVE = 14;

/** `spread` and `size` are in radii of the shot. */
export function dripping(interval: number, color: Tone, spread: number, size: number): ShotDraw {
  return (shot) => {
    const { radius } = shot;
    if (shot.every(interval))
      shot
        .sprite('circle_05')
        .jitter((spread * radius) / 2)
        .life(0.45)
        .size(2 * radius * size, radius * size)
        .tint(color)
        .alpha(0.95)
        .toward(shot.heading, -40)
        .drift(25)
        .rise(between(50, 130), 700)
        .go();
  };
}

export function waterSplash(
  shot: Shot,
  color: Tone,
  radius: number,
  count: number,
  stain: DecalKind = 'wet',
): void {
  const { vfx } = shot;
  shot.ring(0.3 * radius, radius, 0.3, color, 0.75);
  for (let left = vfx.emitter.grant(count); left > 0; left--)
    shot
      .at('circle_05', 20)
      .life(0.45)
      .size(16, 6)
      .tint(WHITE, color)
      .alpha(0.95)
      .outward(130)
      .rise(between(110, 230), 800)
      .go();
  vfx.decal(stain, shot.x, shot.y, 0.8 * radius, 2);
}

export function wave(color: Tone, bow: number, trail?: ShotDraw): ProjectileFx {
  return {
    draw: (shot) => waveCrest(shot, color, bow),
    trail,
    impact: (shot) => waterSplash(shot, color, 2.4 * shot.radius, 6),
  };
}

/** A wall of water with a rolling crest of foam. Its fit narrows it, so lengths along the flight are kept short. */
function waveCrest(shot: Shot, color: Tone, bow: number): void {
  const { heading, clock } = shot;
  const radius = Math.max(SMALLEST_WAVE, shot.radius);
  const full = shot.vfx.countFactor === 1;
  const size = radius * (full ? 1 : 1.3);
  for (let place = -3; place <= 3; place += full ? 1 : 2) {
    const side = place / 3;
    const ahead = (1 - side * side) * bow * 0.45 * radius;
    shot
      .sprite('flame_05', ahead - 0.5 * radius, 2.6 * radius * side)
      .height(8)
      .solid()
      .size(4.6 * size)
      .tint(color)
      .alpha(0.9)
      .point(heading + Math.PI)
      .go();
    shot
      .sprite('smoke_05', ahead, 2.8 * radius * side)
      .height(22 - 10 * side * side)
      .size(size * (2.2 + 0.3 * Math.sin(13 * clock + 2 * place)))
      .tint(FOAM)
      .turn(6 * clock + place)
      .go();
  }
  if (shot.every(0.06))
    shot
      .sprite('smoke_05', 0.45 * bow * radius)
      .height(24)
      .solid()
      .life(0.4)
      .size(0.8 * radius, 1.4 * radius)
      .tint(color, FOAM)
      .alpha(0.6)
      .toward(heading, 50)
      .rise(60)
      .tumble()
      .go();
}
