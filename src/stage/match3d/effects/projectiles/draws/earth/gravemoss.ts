// How Gravemoss's shots fly and end.
import { between } from '../../../chance';
import { elementKit } from '../../../kits';
import type { DrawSet, Shot } from '../../shot';

const SPORE = 0x7fbe3c;
const POISON = 0xa44ce0;
/** Without its light heart the cloud would pass for a tuft of grass. */
const PALE_SPORE = 0xf4ffb4;
const VENOM = elementKit('venom');

export const GRAVEMOSS_DRAWS: DrawSet = {
  'gravemoss:spore': {
    replace: true,
    // Derived from the same width the cloud is drawn with, so the two stay in proportion: a radius
    // of 10 gives 90 and a body of 76.5.
    body: (shot) => 0.85 * cloudWidth(shot),
    draw: sporeCloud,
    trail(shot) {
      if (shot.every(0.07))
        shot
          .sprite('circle_05')
          .life(0.8)
          .size(22, 6)
          .tint(VENOM.mid, VENOM.accent)
          .alpha(0.9)
          .drift(13)
          .rise(between(24, 54))
          .go();
    },
    impact(shot) {
      for (let left = shot.vfx.count(3); left > 0; left--)
        shot
          .at('smoke_05', 18)
          .solid()
          .jitter(6)
          .life(0.9)
          .size(16, 50)
          .tint(VENOM.mid, VENOM.dark)
          .alpha(0.35)
          .rise(24)
          .tumble()
          .go();
    },
  },
};

function cloudWidth({ radius }: Shot): number {
  // Up to a radius of about 8.9 the cloud keeps its least width of 80.
  return Math.max(80, 9 * radius);
}

function sporeCloud(shot: Shot): void {
  const size = cloudWidth(shot);
  shot.shade(1.5 * size, VENOM.dark, 0.7);
  shot
    .sprite('smoke_a')
    .solid()
    .size(size)
    .tint(shot.projectile.poison ? POISON : SPORE)
    .alpha(0.95)
    .turn(0.6 * shot.clock + shot.id)
    .go();
  // The heart comes after the cloud, at just over half its width, and turns the other way and
  // faster, so the two outlines keep shifting against each other.
  shot
    .sprite('smoke_a')
    .solid()
    .size(0.55 * size)
    .tint(PALE_SPORE)
    .turn(-0.9 * shot.clock)
    .go();
  // Counting down from 0 draws no motes in the plain look; the steps of 2.094 set the three a
  // third of a turn apart.
  for (let mote = shot.rich ? 3 : 0; mote > 0; mote--) {
    const angle = 3 * shot.clock + 2.094 * mote + shot.id;
    shot
      .at('circle_05', shot.height + 6 + 4 * Math.sin(2 * angle))
      .away(angle, 0.55 * size)
      .size(22)
      .tint(VENOM.hot)
      .go();
  }
}
