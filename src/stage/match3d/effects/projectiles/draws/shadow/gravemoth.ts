// How Gravemoth's shots fly and end.
import { anyAngle, between, plusMinus } from '../../../chance';
import { groundPool } from '../../../motifs';
import type { DrawSet, Shot } from '../../shot';
import { type Burst, scatter } from '../signature';
import { SIGNATURE_PALETTE as PALETTE } from '../signature-palette';
import { SHADOW } from './parts';

const MINE_RESTS_BELOW = 30;
const MOTH_DUST: Burst = {
  sprite: 'circle_05',
  from: PALETTE.paleBone,
  to: PALETTE.graveRim,
  speed: 80,
  life: 0.5,
  size: 12,
  lift: 50,
};

export const GRAVEMOTH_DRAWS: DrawSet = {
  gravemoth: {
    replace: true,
    draw(shot) {
      const { radius } = shot;
      const settles = shot.projectile.decel > 0;
      shot.shade(radius * (settles ? 6 : 10), PALETTE.paleBone, 0.7, 'smoke_05');
      shot.glow(radius * (settles ? 7 : 12), PALETTE.graveRim, 0.6, settles ? 'circle_05' : 'circle_03');
      if (settles && shot.age > 0.4) groundPool(shot, 4.5 * radius, SHADOW);
      for (let left = shot.pulse(0.06) ? 2 + shot.stage : 0; left > 0; left--)
        shot
          .at('circle_05', shot.height + plusMinus(10))
          .away(anyAngle(), between(0, 2.2 * radius))
          .life(0.35)
          .size(1.4 * radius, 2)
          .tint(PALETTE.paleBone, PALETTE.graveRim)
          .rise(24)
          .go();
    },
    impact(shot) {
      shot
        .at('smoke_05', 22)
        .solid()
        .life(0.7)
        .size(6 * shot.radius)
        .tint(PALETTE.paleBone)
        .alpha(0.45)
        .go();
      shot.groundFlash(2 * shot.radius, 5 * shot.radius, 0.5, PALETTE.graveRim, 0.3);
    },
  },
  'gravemoth:sporemine': {
    replace: true,
    draw: sporeMine,
    impact(shot) {
      shot
        .at('smoke_05', 22)
        .solid()
        .life(0.5)
        .size(4 * shot.radius)
        .tint(PALETTE.paleBone)
        .alpha(0.5)
        .go();
      scatter(shot, 6, MOTH_DUST);
    },
  },
};

/** Once at rest it shows a beacon, so that nobody walks into it unwarned. */
function sporeMine(shot: Shot): void {
  const { x, y, height, radius, clock, id } = shot;
  const size = 1.05 * Math.max(8, radius);
  const rests = shot.speed < MINE_RESTS_BELOW;
  const throb = 0.5 + 0.5 * shot.wave(6);
  shot.shade(6 * size, PALETTE.night, 0.75);
  shot
    .sprite('smoke_05')
    .solid()
    .size(3.8 * size)
    .tint(PALETTE.nightRim)
    .turn(0.6 * clock + id)
    .go();
  shot
    .at('smoke_05', height + 3)
    .solid()
    .size(2.7 * size)
    .tint(PALETTE.paleBone)
    .turn(-0.8 * clock + id)
    .go();
  shot
    .at('star_04', height + 6)
    .size((rests ? 4.2 : 2.4) * size)
    .tint(PALETTE.paleBone)
    .alpha(0.6 + 0.4 * throb)
    .go();
  if (rests) {
    shot.mark(x, y, 1.6 * size, shot.warning(PALETTE.graveRim), 0.4 + 0.35 * throb);
    shot.streaks.push(x, height + 46, y, 0, 46, 0, 4 + 2 * throb, PALETTE.graveRim);
  }
  shedSpores(shot, size, rests);
}

function shedSpores(shot: Shot, size: number, rests: boolean): void {
  const { radius } = shot;
  if (shot.pulse(rests ? 0.12 : 0.05))
    shot
      .sprite('circle_05')
      .away(anyAngle(), 0.8 * size)
      .life(rests ? 0.9 : 0.5)
      .size(1.4 * radius, 2)
      .tint(PALETTE.paleBone, PALETTE.graveRim)
      .toward(shot.heading, rests ? 0 : -30)
      .rise(30)
      .go();
  if (!rests && shot.pulse(0.07))
    shot
      .sprite('smoke_05')
      .solid()
      .life(0.6)
      .size(2 * size, 3.4 * size)
      .tint(PALETTE.paleBone)
      .alpha(0.35)
      .tumble()
      .go();
}
