// A huge bolt strikes straight down out of the sky, debris flies, and arcs crackle around the crater.
import { times } from '../../../../game/core/numbers';
import {
  bell,
  crackling,
  dice,
  type EmitterDef,
  FILL_MAX,
  fade,
  fallingStreak,
  flicker,
  IMPACT,
  markGround,
  openingBeats,
  type PoseFrame,
  polar,
  pose,
  poseStreak,
  progress,
  type SuperContext,
  type SuperRecipe,
  shade,
  sparkDef,
  streakSprite,
  together,
  WHITE,
} from '../parts';

/**
 * Times both the sky bolt's crackle and the crater arcs' flicker, so changing it alters the pace
 * of both.
 */
const PERIOD = 0.05;
/**
 * Sets the ribbon's point count, the number of jitters and the divisor that spaces the points, so
 * the three stay in step.
 */
const ARC_POINTS = 10;

const DEBRIS: EmitterDef = {
  frames: 'fire_scorch',
  blend: 'normal',
  layer: 'normal',
  life: [0.45, 0.7],
  speed: [120, 240],
  lift: 170,
  gravity: 650,
  spin: [-8, 8],
  size: [10, 18],
  colours: [0x3a3020, 0x2a2418],
  alpha: [0, 1, 0.8, 1, 1, 0],
};
const SPARKS = sparkDef([WHITE, 0xffe36a, 0xc07a10], { size: [9, 15] });

export const boltpyrax: SuperRecipe = {
  label: 'Sky bolt + crater arcs',
  kit: 'gold',
  duration: 1.3,
  reach: 150,
  anchor: 'zone',
  hollow: 0.42,
  make(context) {
    const { reach, at, emit } = context;
    const opening = openingBeats(
      context,
      { frame: 'storm_streak', size: [24, 36], stretch: 0.002, radius: 0.6 * reach },
      {
        burst: 'flare',
        burstRadius: 0.8 * reach,
        ringRadius: 0.8 * reach,
        ringSpin: 1.2,
        ringHold: 0.35,
        shockAlpha: 0.6,
      },
    );
    const strike = skyBolt(context);
    const arcs = times(4, (index) => craterArc(context, index));
    at(IMPACT, () => {
      emit(DEBRIS, 0, 0, 0, 10);
      emit(SPARKS, 0, 0, 0, 16);
      markGround(context, 'fire_scorch', 1.5 * reach, { life: 2.2, fade: 1, alpha: 0.5 });
    });
    return together(opening, strike, ...arcs);
  },
};

/**
 * Poses the same bolt shape in three layers plus a glowing column. The root stays at the
 * creature's feet while the crackle changes turn, flip and brightness.
 */
function skyBolt(context: SuperContext): PoseFrame {
  const column = context.sprite('glow');
  const streak = fallingStreak(context, 0xffe890);
  const under = streakSprite(context, 'storm_bolt', 'normal');
  const wide = streakSprite(context, 'storm_bolt2');
  const bolt = streakSprite(context, 'storm_bolt');
  bolt.tint = 0xfff0a0;
  wide.tint = context.kit.mid;
  const crackle = crackling(context, bolt, PERIOD, { mostTurn: 0.07, shapes: 2 });
  return (time, dt) => {
    streak(time, dt);
    const { turn, flip, brightness } = crackle(time);
    // Without the IMPACT check the bolt would already show during the opening, because the fade
    // only describes how it ends.
    const lasting = time >= IMPACT ? fade(time, IMPACT + 0.14, IMPACT + 0.4) : 0;
    // Negative y is up the screen, so a quarter turn back points the streak upwards: rooted at y 4
    // with length 310, its top is near y -306 when turn is 0.
    const angle = turn - Math.PI / 2;
    poseStreak(bolt, 0, 4, angle, 310, 92, 0.85 * lasting * brightness, flip);
    poseStreak(wide, 0, 4, angle, 320, 150, 0.4 * lasting, -flip);
    pose(column, 0, -150, 360, FILL_MAX * lasting, 0, context.kit.mid);
    // Has to follow pose, since it narrows the scale that call has just set. A glow posed at 360
    // ends up about 162 wide.
    column.scale.x *= 0.45;
    shade(under, bolt, 0x3a2400, 0.35);
  };
}

function craterArc(context: SuperContext, index: number): PoseFrame {
  const { about, turn } = dice(context);
  const ribbon = context.ribbon('storm_streak', ARC_POINTS, 22);
  ribbon.view.tint = 0xffe36a;
  const changes = flicker(PERIOD);
  let start = 0;
  // Empty until the first flicker, so the loop below moves no points before then.
  let jitters: number[] = [];
  return (time) => {
    // Place and shape change only on a flicker and hold still between two of them, which makes the
    // arc jump instead of slide.
    if (changes(time)) {
      start = turn();
      jitters = times(ARC_POINTS, () => about(8));
    }
    for (const [point, jitter] of jitters.entries()) {
      // Ten points span 0.9 radians in steps of 0.1, so the last one sits at start + 0.9.
      const angle = start + (0.9 * point) / (ARC_POINTS - 1);
      const { x, y } = polar(angle, 0.78 * context.reach + jitter, 0.9);
      ribbon.move(point, x, y);
    }
    const shown = bell(progress(time, IMPACT + 0.02, IMPACT + 0.95));
    // The sine swings the factor between 0.2 and 1, and index shifts its phase so the four arcs
    // don't dim together.
    ribbon.view.alpha = shown * (0.6 + 0.4 * Math.sin(60 * time + index));
  };
}
