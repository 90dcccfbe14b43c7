// How Voidgale's shots fly and end.
import { anyAngle } from '../../../chance';
import { voidOrb } from '../../../motifs';
import type { DrawSet } from '../../shot';
import { underTrail } from '../signature';
import { SIGNATURE_PALETTE as PALETTE } from '../signature-palette';
import { SHADOW } from './parts';

export const VOIDGALE_DRAWS: DrawSet = {
  voidgale: {
    replace: true,
    draw(shot) {
      const { radius, stage } = shot;
      // Gives 120, 138 and 156 for stages 0, 1 and 2. The dark band and the outer streak share it,
      // and the hot core takes 65 percent, 78 at stage 0.
      const length = 120 + 18 * stage;
      underTrail(shot, length, 14 + radius, PALETTE.galeDark, 0.9);
      shot.streak(length, 13 + 1.6 * radius, PALETTE.gale);
      shot.streak(0.65 * length, 7 + 0.8 * radius, PALETTE.galeHot);
      shot.glow((stage === 2 ? 7 : 5) * radius, PALETTE.galeHot, 0.9, 'star_04');
      // Each twirl sits 24 further back, smaller and fainter: the first is 5.6 radii at alpha
      // 0.75, the fourth 2.3 radii at 0.45. A seventh would get a negative size.
      for (let twirl = 0; twirl < (shot.vfx.countFactor < 0.75 ? 2 : 4); twirl++)
        shot
          .sprite('twirl_01', -24 - 24 * twirl)
          .size(radius * (5.6 - 1.1 * twirl))
          .tint(PALETTE.gale)
          .alpha(0.75 - 0.1 * twirl)
          .turn(8 * shot.clock + twirl)
          .go();
    },
    impact(shot) {
      shot.groundFlash(28 + 3 * shot.radius, 3, 0.25, PALETTE.gale, 0.9);
      shot
        .at('flare_01', 28)
        .life(0.16)
        .size(4 * shot.radius, 1.5 * shot.radius)
        .tint(PALETTE.galeHot, PALETTE.gale)
        .go();
    },
  },
  'voidgale:voidnode': {
    replace: true,
    draw(shot) {
      const { radius, clock } = shot;
      // Scales the shade and the vortex only; voidOrb is handed the full radius.
      const size = radius * shot.grown(0.12);
      shot.shade(8 * size, PALETTE.voidCore);
      voidOrb(shot, 3 * radius, SHADOW);
      shot
        .sprite('sha_vortex')
        .size(6 * size)
        .alpha(0.9)
        .turn(-5 * clock + shot.id)
        .go();
      if (!shot.pulse(0.05)) return;
      // One angle serves both the offset and the motion. The spark starts 3 radii out and, at
      // minus 9.6 radii a second for 0.3 seconds, travels 2.88 radii back, ending just short of
      // the centre.
      const angle = anyAngle();
      shot
        .sprite('spark_05')
        .away(angle, 3 * radius)
        .life(0.3)
        .size(0.9 * radius, 2)
        .tint(PALETTE.galeHot, PALETTE.gale)
        .toward(angle, -9.6 * radius)
        .go();
    },
    impact(shot) {
      // The flare below grows from 2 to 5 radii, the reverse of the plain shot's, which shrinks
      // from 4 to 1.5.
      shot.groundFlash(4, 30 + 2 * shot.radius, 0.25, PALETTE.gale, 0.9);
      shot
        .at('flare_01', 24)
        .life(0.14)
        .size(2 * shot.radius, 5 * shot.radius)
        .tint(PALETTE.galeHot, PALETTE.gale)
        .go();
    },
  },
};
