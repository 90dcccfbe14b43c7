// A blizzard blasts from the mouth in a cone, with lightning flickering inside it.
import { times } from '../../../../game/core/numbers';
import { iceMist } from '../ice';
import {
  bell,
  crackling,
  dice,
  during,
  type EmitterDef,
  easeIn,
  easeOut,
  FADING,
  fanAngle,
  flicker,
  IMPACT,
  openingBeats,
  type Point,
  type PoseFrame,
  polar,
  pose,
  poseStreak,
  progress,
  type SuperContext,
  type SuperRecipe,
  streakSprite,
  together,
  WHITE,
} from '../parts';

/**
 * Used both as the loop limit and as the count given to fanAngle, which needs it to spread the
 * gusts evenly.
 */
const GUSTS = 5;

const BLIZZARD: EmitterDef = {
  frames: 'ice_sparkle',
  life: [0.45, 0.75],
  speed: [240, 420],
  spread: 1.1,
  startRadius: [10, 30],
  drag: 1.3,
  spin: [-8, 8],
  size: [16, 28],
  colours: [WHITE, 0xcfeeff],
  alpha: [0, 0, 0.1, 1, 0.8, 0.8, 1, 0],
};

export const shockglacer: SuperRecipe = {
  label: 'Electrified blizzard cone',
  kit: 'frost',
  duration: 1.4,
  reach: 210,
  anchor: 'caster',
  hollow: 0.36,
  make(context) {
    const { kit, reach, at, emit } = context;
    const opening = openingBeats(
      context,
      { frame: 'storm_streak', size: [22, 34], stretch: 0.002, radius: 0.32 * reach },
      {
        burst: 'ice_burst',
        burstRadius: 0.36 * reach,
        ring: false,
        ringRadius: 0.34 * reach,
        shockAlpha: 0.4,
      },
    );
    // The mouth is 40 pixels along the aim from the caster. The burst, the two streams and the
    // gusts all leave from this one point.
    const mouth = context.along(40);
    const blast = mouthBlast(context, mouth);
    const arcs = times(4, () => strayBolt(context));
    // Spread is 0 and the speed is fixed, so the fan shape comes entirely from the angle given at
    // each emit, and the gusts travel as one front.
    const gust: EmitterDef = {
      frames: 'storm_streak',
      life: [0.35, 0.45],
      speed: 380,
      spread: 0,
      drag: 0.5,
      aligned: true,
      stretch: 0.002,
      size: [60, 70],
      colours: [WHITE, kit.mid],
      alpha: FADING,
    };
    at(IMPACT, () => {
      for (let index = 0; index < GUSTS; index++)
        emit(gust, mouth.x, mouth.y, fanAngle(context, index, GUSTS, 0.3));
    });
    return together(opening, blast, ...arcs);
  },
};

function mouthBlast(context: SuperContext, { x, y }: Point): PoseFrame {
  const burst = context.sprite('ice_burst');
  // The definition is copied once with a rate, which stream needs, instead of being rebuilt on
  // each frame.
  const blizzard = { ...BLIZZARD, rate: 110 };
  const mist = iceMist({
    rate: 22,
    life: [0.6, 0.9],
    speed: [150, 260],
    spread: 0.9,
    drag: 1.4,
    lift: 0,
    spin: [-0.5, 0.5],
    size: [60, 96],
    alpha: [0, 0, 0.2, 0.32, 1, 0],
  });
  return (time, dt) => {
    const spent = progress(time, IMPACT, IMPACT + 0.25);
    // Grows from 36 to 108 pixels in a quarter of a second. The fading value would be at its full
    // 1 before the burst begins, hence the wrapping in during.
    pose(burst, x, y, 90 * (0.4 + 0.8 * easeOut(spent)), during(spent, 1 - easeIn(spent)), 2 * time);
    // The streams run for half a second from IMPACT. The test sits below the pose so that the
    // burst is still updated outside that window.
    if (time < IMPACT || time >= IMPACT + 0.5) return;
    context.stream(blizzard, x, y, context.aim, dt);
    context.stream(mist, x, y, context.aim, dt);
  };
}

/** Lights up at another place of the cone at every flicker. */
function strayBolt(context: SuperContext): PoseFrame {
  const { aim, kit, random, reach } = context;
  const { about, between } = dice(context);
  const bolt = streakSprite(context, 'storm_bolt3');
  const glow = context.sprite('glow');
  const crackle = crackling(context, bolt, 0.06, {});
  const changes = flicker(0.06);
  // These four values are the bolt's current place. They are replaced together on a flicker and
  // held in between; isLit starts false, so nothing shows before the first one.
  let centre = context.along(0);
  let angle = aim;
  let length = 0;
  let isLit = false;
  return (time) => {
    // The returned turn, flip and brightness go unused, because this bolt picks its own angle and
    // length below.
    crackle(time);
    if (changes(time)) {
      // With a reach of 210 the centre lies 63 to about 200 pixels along the aim, with a sideways
      // offset that keeps it in the cone.
      centre = context.along(reach * between(0.3, 0.95), about(0.35 * reach));
      angle = aim + about(1.2);
      length = between(70, 120);
      // Leaves the bolt dark for about one flicker in five, so the four bolts seem to come and go.
      isLit = random() < 0.8;
    }
    const shown = isLit ? bell(progress(time, IMPACT + 0.04, IMPACT + 0.75)) : 0;
    const half = polar(angle, length / 2);
    // poseStreak takes the tail end, so half the length is stepped back first. A bolt of length
    // 100 starts 50 before its centre, where the glow sits.
    poseStreak(bolt, centre.x - half.x, centre.y - half.y, angle, length, 36, 0.85 * shown);
    bolt.tint = 0xd8f8ff;
    pose(glow, centre.x, centre.y, 70, 0.45 * shown, 0, kit.mid);
  };
}
