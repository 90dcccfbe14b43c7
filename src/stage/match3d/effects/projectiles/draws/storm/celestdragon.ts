// How Celestdragon's shots fly and end.
import { TAU } from '../../../../../../game/core/numbers';
import { random } from '../../../chance';
import { WHITE } from '../../../kits';
import type { DrawSet, Shot } from '../../shot';
import { GOLD, LILAC, VIOLET } from './parts';

export const CELESTDRAGON_DRAWS: DrawSet = {
  'celestdragon:meteor': {
    draw(shot) {
      // Orb, star and trail all sit 16 above this height, and starTail adds the same 16 itself, so
      // it is handed the shot as it is.
      const { radius, height } = shot;
      starTail(shot, 80);
      shot
        .at('circle_05', height + 16)
        .size(6 * radius)
        .tint(VIOLET)
        .go();
      shot
        .at('star_01', height + 16)
        .size(4 * radius)
        .tint(GOLD)
        .turn(4 * shot.clock)
        .go();
    },
    // Each mote starts gold or violet with even odds and ends violet. It drifts slowly back and
    // down while shrinking to 1.
    trail(shot) {
      if (shot.every(0.035))
        shot
          .at('star_04', shot.height + 16)
          .jitter(5)
          .life(0.5)
          .size(2.2 * shot.radius, 1)
          .tint(random() < 0.5 ? GOLD : VIOLET, VIOLET)
          .toward(shot.heading, -30)
          .rise(-10)
          .drag(1)
          .tumble()
          .spin(5)
          .go();
    },
    impact(shot) {
      // The || also catches zero, so a shot without a landing radius still gets a ring that opens
      // from 27 to 54.
      const radius = shot.landingRadius || 54;
      // May be fewer than six. Dividing the circle by this number keeps the gaps even: four stars
      // leave 90 degrees apart.
      const stars = shot.vfx.emitter.grant(6);
      shot.ring(0.5 * radius, radius, 0.3, GOLD, 0.9);
      shot
        .at('star_08', 24)
        .life(0.2)
        .size(1.4 * radius, 2 * radius)
        .tint(WHITE, LILAC)
        .alpha(0.85)
        .go();
      for (let star = 0; star < stars; star++)
        shot
          .at('star_01', 20)
          .life(0.45)
          .size(18, 4)
          .tint(GOLD, VIOLET)
          .toward((TAU * star) / stars, 140)
          .rise(50)
          .drag(2)
          .tumble()
          .go();
    },
  },
  'celestdragon:super': {
    draw(shot) {
      starTail(shot, 240);
      shot
        .at('star_01', shot.height + 10)
        .size(2.8 * shot.radius)
        .tint(GOLD)
        .turn(3 * shot.clock)
        .go();
    },
    trail(shot) {
      if (shot.every(0.02))
        shot
          .at('star_04', shot.height + 10)
          .jitter(24)
          .life(0.7)
          .size(0.9 * shot.radius, 1)
          .tint(GOLD, VIOLET)
          .rise(-20)
          .tumble()
          .go();
    },
    // The sizes are absolute, so this ring opens to 180 whatever the shot's radius.
    impact: (shot) => shot.ring(10, 180, 0.5, GOLD, 0.9),
    plainImpact: true,
  },
};

/**
 * Writes straight into the streaks by position: x, height, y, then an extent in that same order.
 * The height part is minus an eighth of the length, so a tail of 240 gets -30.
 */
function starTail({ streaks, x, y, height, dx, dy, radius }: Shot, length: number): void {
  streaks.push(x, height + 16, y, dx * length, -length / 8, dy * length, 1.3 * radius, VIOLET, false);
}
