// How Torrentdrake's shots fly and end.
import type { DrawSet } from '../../shot';
import { dripping, FOAM, waterSplash } from './parts';

/** Deeper than the drake and than the shallows that it fights in, around a heart of foam. */
const TORRENT = 0x1f5cff;

export const TORRENTDRAKE_DRAWS: DrawSet = {
  'torrentdrake:torrent': {
    replace: true,
    draw(shot) {
      const { radius } = shot;
      const weave = 0.9 * radius * Math.sin(26 * shot.clock + 2.1 * shot.id);
      shot.sideStreak(0, weave, 110, 18 + 3.4 * radius, TORRENT);
      shot.sideStreak(0, weave, 70, 8 + radius, FOAM);
      shot
        .sprite('water_swirl', -radius, weave)
        .size(5.4 * radius)
        .turn(14 * shot.clock)
        .go();
    },
    trail: dripping(0.045, TORRENT, 1.4, 1),
    impact: (shot) => waterSplash(shot, TORRENT, 30, 4),
  },
  'torrentdrake:super': {
    replace: true,
    draw: (shot) => shot.streak(120, 12 + shot.radius, TORRENT),
    trail: dripping(0.03, TORRENT, 1.6, 0.8),
    impact: (shot) => waterSplash(shot, TORRENT, 36, 5),
  },
};
