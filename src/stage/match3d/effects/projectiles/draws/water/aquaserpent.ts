// How Aquaserpent's shots fly and end.
import type { DrawSet } from '../../shot';
import { dripping, FOAM, waterSplash, wave } from './parts';

/**
 * Draws a jet that swings from side to side around a straight streak of foam, and two waves that
 * the shared factory builds in one colour; the super's bows more strongly and has no trail.
 */
const LAGOON = 0x2fb7b0;

export const AQUASERPENT_DRAWS: DrawSet = {
  'aquaserpent:jet': {
    replace: true,
    draw(shot) {
      const { radius } = shot;
      shot.sideStreak(0, 0.9 * radius * shot.wave(30), 150, 16 + 2 * radius, LAGOON);
      shot.streak(120, 6 + radius, FOAM);
      shot
        .sprite('water_crest', -radius)
        .solid()
        .size(5 * radius)
        .turn(9 * shot.clock)
        .go();
    },
    trail: dripping(0.05, LAGOON, 1, 0.7),
    impact: (shot) => waterSplash(shot, LAGOON, 24, 4),
  },
  'aquaserpent:tidewave': wave(LAGOON, 0.9, dripping(0.04, LAGOON, 2, 0.9)),
  'aquaserpent:super': wave(LAGOON, 1.1),
};
