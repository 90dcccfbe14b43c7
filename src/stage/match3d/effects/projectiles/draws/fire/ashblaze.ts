// How Ashblaze's shots fly and end.
import type { DrawSet, Shot } from '../../shot';
import { ASH, DARK_ASH, sparking } from './parts';

/**
 * Draws three kinds of shot around the same glowing ball of ash, which ashOrb paints from the
 * shot's radius and clock. The kinds differ in what they add: a flat ring with sparks, a line of
 * smoke puffs, or scattered flakes with a small burst at the end. Trails are spaced by shot.every,
 * and accents and flashes take their colours from the shot's kit.
 */
export const ASHBLAZE_DRAWS: DrawSet = {
  'ashblaze:halo': {
    replace: true,
    draw(shot) {
      ashOrb(shot);
      shot
        .at('circle_01', shot.height - 4)
        .flat()
        .size(90)
        .tint(shot.kit.accent)
        .alpha(0.8)
        .go();
    },
    trail: sparking(0.05, 6, 0.8),
    impact: (shot) => shot.groundFlash(8, 50, 0.3, shot.kit.hot, 0.9),
  },
  'ashblaze:chainbolt': {
    replace: true,
    draw: ashOrb,
    trail(shot) {
      // Each puff starts 8 above the shot and halves in size while its tint goes from light to
      // dark ash.
      if (shot.every(0.05))
        shot
          .at('smoke_a', shot.height + 8)
          .solid()
          .life(0.7)
          .size(3 * shot.radius, 1.5 * shot.radius)
          .tint(ASH, DARK_ASH)
          .alpha(0.85)
          .rise(10, 90)
          .go();
    },
    impact: (shot) => shot.groundFlash(4, 40, 0.25, shot.kit.accent, 0.7),
  },
  'ashblaze:blaze': {
    replace: true,
    draw: ashOrb,
    trail(shot) {
      if (shot.every(0.05))
        shot
          .at('dirt_01', shot.height + 8)
          .solid()
          .jitter(7)
          .life(0.7)
          .size(2 * shot.radius, 0.8 * shot.radius)
          .tint(ASH, DARK_ASH)
          .alpha(0.85)
          .drift(12)
          .rise(10, 90)
          .go();
    },
    impact(shot) {
      // The flakes use fixed sizes and speeds, so this ending looks the same for any radius.
      for (let left = shot.vfx.count(4); left > 0; left--)
        shot
          .at('dirt_01', 20)
          .solid()
          .life(0.6)
          .size(14, 6)
          .tint(ASH, DARK_ASH)
          .alpha(0.9)
          .drift(45)
          .rise(60, 200)
          .go();
      shot.groundFlash(4, 34, 0.25, shot.kit.accent, 0.6);
    },
  },
};

function ashOrb(shot: Shot): void {
  const { kit } = shot;
  // Everything but the ring on the ground scales from this, so a radius of 5 still gives a ball of
  // 72.
  const size = Math.max(shot.radius, 12);
  shot.shade(9 * size, kit.mid, 0.7);
  shot
    .sprite('smoke_a')
    .solid()
    .size(6 * size)
    .tint(ASH)
    .turn(2 * shot.clock + shot.id)
    .go();
  shot
    .sprite('fire_burst')
    .size(3.4 * size)
    .turn(-6 * shot.clock)
    .go();
  // Limited to the fresh call, since the ring has a life of its own and would pile up if it were
  // added each time.
  if (shot.fresh) shot.at('spark_02', 2).flat().life(0.45).size(140).tint(kit.accent).alpha(0.35).go();
}
