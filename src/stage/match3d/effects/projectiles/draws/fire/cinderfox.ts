// How Cinderfox's shots fly and end.
import { ACROSS } from '../../../directions';
import type { DrawSet, Shot } from '../../shot';
import { flame, sparking } from './parts';

/**
 * Tint for the puffs, the impact flash and the outbound glow; flameWheel swaps it for the kit's
 * hot tone in the glow once the shot is returning.
 */
const FOXFIRE = 0xcfe6ff;

export const CINDERFOX_DRAWS: DrawSet = {
  'cinderfox:boomerang': {
    replace: true,
    draw: flameWheel,
    trail(shot) {
      if (shot.every(0.03))
        shot
          .at('circle_05', 6)
          .flat()
          .life(0.5)
          .size(4 * shot.radius, 1.2 * shot.radius)
          .tint(FOXFIRE, shot.kit.mid)
          .alpha(0.55)
          .drift(10)
          .go();
    },
    impact: (shot) => shot.groundFlash(6, 70, 0.3, FOXFIRE),
  },
  'cinderfox:embers': {
    replace: true,
    draw(shot) {
      const { radius, kit } = shot;
      // One offset feeds both sprites, so the hot spark stays centred on the softer disc while
      // they swing sideways together. At radius 10 the swing is 12 times the wave.
      const weave = 1.2 * radius * shot.wave(34);
      shot
        .sprite('circle_05', 0, weave)
        .size(3 * radius)
        .tint(kit.mid)
        .alpha(0.6)
        .go();
      shot
        .sprite('spark_05', 0, weave)
        .size(1.8 * radius)
        .tint(kit.hot)
        .turn(9 * shot.clock)
        .go();
    },
    trail: sparking(0.04, 6, 0.6),
  },
};

function flameWheel(shot: Shot): void {
  const { radius, kit } = shot;
  const { returning } = shot.projectile;
  shot
    .sprite('fire_ring')
    .size(11 * radius)
    .turn(-18 * shot.clock)
    .go();
  for (let blade = 0; blade < 3; blade++) {
    // The blades stand 2.094 radians apart, a third of a turn, and the id gives each shot its own
    // starting phase.
    const angle = 18 * shot.clock + shot.id + blade * 2.094;
    // Returning blades grow from 5.6 to 6.5 radii, so 56 to 65 at radius 10.
    flame(shot, angle, 2.6 * radius, angle - ACROSS, (returning ? 6.5 : 5.6) * radius, kit.mid);
  }
  shot.glow(5 * radius, returning ? kit.hot : FOXFIRE);
}
