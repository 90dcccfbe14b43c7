// How Voltfox's shots fly and end.
import { isFoe } from '../../../../../../game/sim';
import { between } from '../../../chance';
import { WHITE } from '../../../kits';
import { lightningFlash } from '../../../supers/lightning';
import type { DrawSet, Shot } from '../../shot';
import { boltTrail, GOLD, PALE_YELLOW, SPARK, stormDie, stormGlow } from './parts';

/**
 * Draws three kinds of shot, the bounce, the chainbolt and the super. While a shot flies, draw
 * builds its picture and the bounce also drops trail particles; impact shows its end. Only the
 * super looks at the fight itself: after its burst, struckFoe compares the place of impact with
 * the fighters, and on a strike link joins the two ends of the flight with a bolt.
 */
const ORANGE = 0xffa31a;
/** Of the super's shot, and of the link that it leaves between those whom it has struck. */
const CHAIN = {
  tail: 240,
  width: 7,
  jitter: 24,
  orb: 130,
  linkWidth: 13,
  seconds: 0.26,
  shortest: 60,
} as const;
/**
 * Slack added to the two radii, so that a shot that ended just short of touching still counts as a
 * strike.
 */
const CONTACT = 16;

export const VOLTFOX_DRAWS: DrawSet = {
  'voltfox:bounce': {
    replace: true,
    draw(shot) {
      shot.shade(56, shot.backing, 0.5);
      shot.streak(70, 12, ORANGE);
      shot.bolt(110, 4, 8, ORANGE);
      shot.sprite('storm_orb').size(50).tumble().go();
    },
    trail(shot) {
      if (shot.every(0.03))
        shot
          .sprite('trace_04')
          .life(0.22)
          .size(10, 3)
          .tint(SPARK, ORANGE)
          .toward(shot.heading, -160)
          .drift(25)
          .rise(between(-15, 35))
          .stretch(4)
          .drag(2)
          .go();
    },
    impact(shot) {
      shot.at('spark_01', 30).life(0.12).size(40, 26).tint(WHITE, ORANGE).alpha(0.95).go();
      shot.ring(shot.radius, 3 * shot.radius, 0.25, ORANGE);
    },
  },
  'voltfox:chainbolt': {
    replace: true,
    draw(shot) {
      boltTrail(shot, PALE_YELLOW, { length: 60, width: 3, jitter: 12, forks: true });
      stormGlow(shot, PALE_YELLOW, 3.4);
    },
    impact: stormDie(ORANGE, 1, 0.9),
  },
  'voltfox:super': {
    replace: true,
    draw(shot) {
      boltTrail(shot, GOLD, { length: CHAIN.tail, width: CHAIN.width, jitter: CHAIN.jitter });
      boltTrail(shot, ORANGE, { length: 90, width: 5, jitter: 14, forks: true });
      stormGlow(shot, GOLD, 5);
      shot.sprite('storm_orb').size(CHAIN.orb).tumble().go();
    },
    impact(shot) {
      stormDie(ORANGE, 2, 0.55)(shot);
      if (struckFoe(shot)) link(shot);
    },
  },
};

/**
 * Judged by distance alone, from where the fighters stand now; without a state the answer is
 * false. With foe.r 20 and radius 10, the centres must be less than 46 apart.
 */
function struckFoe({ vfx, projectile: { ownerIdx }, radius, x, y }: Shot): boolean {
  const { state } = vfx;
  return (
    state?.fighters.some(
      (foe) => isFoe(state, ownerIdx, foe) && Math.hypot(foe.x - x, foe.y - y) < foe.r + radius + CONTACT,
    ) ?? false
  );
}

/** From where the shot came to where it struck. */
function link(shot: Shot): void {
  const { vfx, x, y, dx, dy, heading, height } = shot;
  // Age times speed stands for the path flown: 0.2 seconds at 900 gives 180, more than the 60 that
  // a link needs, so the bolt starts 180 back along dx and dy.
  const flown = shot.age * shot.speed;
  // The bolt that turns back begins within the foe, who has just been lit.
  if (flown < CHAIN.shortest) return;
  vfx.boltsAdd
    .span(x - dx * flown, y - dy * flown, height, x, y, height)
    .bolt(CHAIN.linkWidth, CHAIN.jitter, GOLD, CHAIN.seconds);
  lightningFlash(vfx, shot, heading);
}
