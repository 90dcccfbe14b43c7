// How Voidwyrm's shots fly and end.
import { floorVortex, voidOrb } from '../../../motifs';
import type { DrawSet, Shot } from '../../shot';
import { SIGNATURE_PALETTE as PALETTE } from '../signature-palette';
import { MOONLIGHT, SHADOW } from './parts';

export const VOIDWYRM_DRAWS: DrawSet = {
  voidwyrm: {
    replace: true,
    body: ({ radius }) => 10.5 * radius,
    draw: rift,
    impact(shot) {
      shot
        .at('sha_ring', 24)
        .life(0.3)
        .size(12 * shot.radius, 1.5 * shot.radius)
        .tint(PALETTE.voidRing)
        .alpha(0.9)
        .go();
      shot
        .at('flare_01', 26)
        .life(0.16)
        .size(2 * shot.radius, 6 * shot.radius)
        .tint(PALETTE.galeHot, PALETTE.voidRing)
        .go();
    },
  },
};

function rift(shot: Shot): void {
  const { vfx, radius, clock, stage } = shot;
  shot.shade((stage === 2 ? 16 : 13) * radius, PALETTE.voidRing, 0.75);
  shot.shade(9 * radius, PALETTE.voidCore);
  shot.shade(5.6 * radius, PALETTE.voidCore, 1, 'smoke_08');
  voidOrb(shot, 6 * radius, SHADOW);
  if (shot.projectile.decel > 0 && shot.age > 0.5) floorVortex(shot, 110, SHADOW);
  shot
    .sprite('circle_03')
    .solid()
    .size(9.5 * radius)
    .tint(MOONLIGHT)
    .turn(6 * clock + shot.id)
    .go();
  if (stage >= 1)
    shot
      .sprite('sha_ring')
      .size(11 * radius)
      .tint(PALETTE.voidRing)
      .alpha(0.7)
      .turn(-4 * clock + shot.id)
      .go();
  for (let spark = vfx.countFactor < 0.75 ? 1 : 3; spark > 0; spark--)
    shot
      .sprite('spark_05')
      .away(7 * clock + 2.09 * spark, radius * (3.6 - 0.6 * Math.sin(3 * clock + spark)))
      .size(2.2 * radius)
      .tint(PALETTE.galeHot)
      .go();
}
