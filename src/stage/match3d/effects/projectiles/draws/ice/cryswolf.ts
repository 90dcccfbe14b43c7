// How Cryswolf's shots fly and end.
import type { DrawSet } from '../../shot';
import { glinting, iceOrbBody, iceShatter, PALE_LILAC } from './parts';

const LILAC = 0xb59cff;

export const CRYSWOLF_DRAWS: DrawSet = {
  'cryswolf:howl': {
    replace: true,
    body: ({ radius }) => 8.4 * radius,
    draw(shot) {
      // The fixed 5 keeps the streak visible for a tiny radius; at 10 it is passed as 15 and drawn
      // 28.5 wide.
      iceOrbBody(shot, LILAC, 34, 5 + shot.radius);
      shot
        .sprite('slash_03', 2)
        .size(8 * shot.radius)
        .tint(LILAC)
        .point(shot.heading)
        .go();
      // One shot in three sends out rings, chosen by id, so a volley does not flood the ground
      // with light.
      if (shot.id % 3 === 0 && shot.every(0.14))
        shot.groundFlash(shot.radius, 4 * shot.radius, 0.35, PALE_LILAC, 0.5);
    },
    trail: glinting(0.06, PALE_LILAC, 10, 1.1),
    impact: (shot) => iceShatter(shot, PALE_LILAC, { count: 3, scale: 0.8 }),
  },
};
