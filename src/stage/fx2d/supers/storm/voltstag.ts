// Five bolts fan out like antlers, and stars of a stunned head circle their tips.
import { times } from '../../../../game/core/numbers';
import {
  crackling,
  easeOut,
  fade,
  fanAngle,
  IMPACT,
  onEllipse,
  openingBeats,
  type PoseFrame,
  polar,
  pose,
  poseStreak,
  progress,
  type SuperContext,
  type SuperRecipe,
  streakSprite,
  together,
} from '../parts';
import { boltSparks, LIGHTNING } from './bolt-sparks';

/**
 * Bolt 2 is the middle one, and the literal 2 in antler relies on there being five: its length and
 * its head start go to that index, so a different count needs both places changed.
 */
const BOLTS = 5;
/**
 * The share does two jobs: it sets how far along the bolt a tine sprouts, and how far the bolt
 * must have grown before that tine shows.
 */
const TINES = [
  { share: 0.45, side: -1 },
  { share: 0.72, side: 1 },
] as const;

export const voltstag: SuperRecipe = {
  label: 'Antler bolt fan + stun stars',
  kit: 'storm',
  duration: 1.2,
  reach: 190,
  anchor: 'caster',
  hollow: 0.36,
  make(context) {
    const { reach } = context;
    const opening = openingBeats(
      context,
      { frame: 'storm_streak', size: [24, 36], stretch: 0.002, radius: 0.36 * reach },
      {
        burst: 'flare',
        burstRadius: 0.4 * reach,
        burstSpin: 3,
        ring: false,
        ringRadius: 0.4 * reach,
        shockAlpha: 0.4,
      },
    );
    return together(opening, ...times(BOLTS, (index) => antler(context, index)));
  },
};

function antler(context: SuperContext, index: number): PoseFrame {
  const { kit, reach, at, emit, sprite } = context;
  const angle = fanAngle(context, index, BOLTS, 0.3);
  const fullLength = reach * (index === 2 ? 0.92 : 0.82);
  // The fan opens from the middle outwards: bolt 2 starts at IMPACT, bolts 1 and 3 0.025 s later,
  // bolts 0 and 4 0.05 s later.
  const start = IMPACT + 0.025 * Math.abs(index - 2);
  const glow = streakSprite(context, 'storm_bolt2');
  const bolt = streakSprite(context, 'storm_bolt3');
  // Neighbouring bolts swap the sides of their tines, so the antlers don't all branch the same
  // way.
  const mirrored = index % 2 === 0 ? 1 : -1;
  const tines = TINES.map(({ share, side }) => ({
    share,
    side: side * mirrored,
    sprite: streakSprite(context, 'storm_streak'),
  }));
  const stars = [sprite('flare'), sprite('flare')];
  glow.tint = kit.mid;
  bolt.tint = LIGHTNING;
  const crackle = crackling(context, bolt, 0.07, { mostTurn: 0.04, dimmest: 0.65 });
  // The sparks fly from the tip the bolt has without its crackle, since they are set up once while
  // the drawn direction shifts from frame to frame.
  const end = polar(angle, fullLength);
  const sparks = boltSparks(kit, 2, { life: [0.18, 0.34], speed: [160, 300], size: [16, 30] });
  at(start + 0.06, () => emit(sparks, end.x, end.y, angle, 4));

  return (time) => {
    const { turn, flip, brightness } = crackle(time);
    const grown = easeOut(progress(time, start, start + 0.08));
    const lasting = fade(time, IMPACT + 0.35, IMPACT + 0.62);
    const shows = grown > 0 && lasting > 0.01;
    const direction = angle + turn;
    const length = fullLength * grown;
    const root = polar(direction, 24);
    const alpha = shows ? 0.85 * lasting * brightness : 0;
    poseStreak(bolt, root.x, root.y, direction, length, 36 * (0.7 + 0.3 * lasting), alpha, flip);
    // The glow takes no brightness from the crackle, so a steady halo stays while the core
    // flickers. It is flipped the other way so that the two shapes don't coincide.
    poseStreak(glow, root.x, root.y, direction, 1.04 * length, 50, shows ? 0.28 * lasting : 0, -flip);
    for (const tine of tines) {
      const { x, y } = polar(direction, 24 + tine.share * length);
      // The bolt has to pass the root of a tine before that tine lights up; otherwise branches
      // would hang in the air ahead of it.
      const tineAlpha = grown > tine.share ? alpha : 0;
      poseStreak(tine.sprite, x, y, direction + 0.8 * tine.side, 0.32 * length, 18, tineAlpha, flip);
      tine.sprite.tint = 0xd8f4ff;
    }
    const tip = polar(direction, length + 30);
    // The bolts are gone by IMPACT + 0.62, and there this second fade takes over, so the stars
    // circle on alone until IMPACT + 0.9.
    const starAlpha = shows && grown > 0.9 ? 1 : fade(time, IMPACT + 0.62, IMPACT + 0.9);
    for (const [which, star] of stars.entries()) {
      // Half a turn apart, the two stars stay on opposite sides of the ellipse; the share of the
      // bolt's angle keeps the five pairs out of step.
      const round = onEllipse(9 * time + which * Math.PI + 3 * angle, 14, 7);
      const shown = time > start + 0.08 ? 0.95 * starAlpha : 0;
      pose(star, tip.x + round.x, tip.y + round.y - 6, 22, shown, 6 * time, 0xffe36a);
    }
  };
}
