// A whirlpool swirls up around the serpent, and two crests roll out at the target.
import { times } from '../../../../game/core/numbers';
import {
  bell,
  during,
  type EmitterDef,
  easeIn,
  easeOut,
  facing,
  fade,
  fillCap,
  frameScale,
  IMPACT,
  markGround,
  openingBeats,
  type PoseFrame,
  polar,
  pose,
  poseStretched,
  progress,
  type Sprite,
  type SuperContext,
  type SuperKit,
  type SuperRecipe,
  smokeDef,
  splashCrown,
  TAU,
  together,
  WHITE,
} from '../parts';

const SPIRAL_POINTS = 16;
const CREST_SCALE = frameScale('water_crest', 256);

export const aquaserpent: SuperRecipe = {
  label: 'Tidal whirl + crest ring',
  kit: 'water',
  duration: 1.5,
  reach: 170,
  anchor: 'caster',
  hollow: 0.42,
  make(context) {
    const { kit, reach, at, emit } = context;
    const opening = openingBeats(
      context,
      { size: [10, 16] },
      {
        burst: 'water_spray',
        burstRadius: 0.7 * reach,
        ringRadius: 0.95 * reach,
        ringSpin: -0.8,
        ringHold: 0.25,
        shockAlpha: 0.45,
      },
    );
    // The helpers are called once here to create their sprites; what they return runs every frame.
    // Anything that should not be made anew per frame belongs in their outer part.
    const swirl = whirlpool(context);
    const crown = splashCrown(context, {
      y: 18,
      start: IMPACT,
      scale: [0.42, 0.46],
      rise: [0.22, 0.26],
      alpha: 0.65,
    });
    const crests = [rollingCrest(context), sideCrest(context)];
    const spirals = times(3, (index) => spiral(context, index));

    at(IMPACT, () => {
      emit(droplets(kit), 0, -10, 0, 22);
      markGround(context, 'water_spray', 1.5 * reach, { life: 1.4, fade: 0.9, alpha: 0.3, grow: 0.15 });
    });
    const spray: EmitterDef = {
      frames: 'water_spray',
      life: [0.3, 0.45],
      speed: [20, 60],
      size: [40, 60],
      spin: [-3, 3],
      colours: [WHITE, kit.mid],
      alpha: [0, 0.9, 1, 0],
      scale: [0, 0.5, 1, 1.2],
    };
    // Four puffs follow the crest outwards. With a reach of 170 they burst at 51, 93.5, 136 and
    // 178.5 px, 0.07 s apart, the last a little beyond the reach.
    for (let index = 0; index < 4; index++)
      at(IMPACT + 0.08 + 0.07 * index, () => {
        const { x, y } = context.along(reach * (0.3 + 0.25 * index));
        emit(spray, x, y, 0, 2);
      });
    const mist = smokeDef(kit, {
      life: [0.7, 1.1],
      size: [30, 48],
      speed: [30, 70],
      lift: 14,
      colours: [0xe8fbff, 0x8fd8f0],
      alpha: [0, 0, 0.15, 0.26, 1, 0],
    });
    at(IMPACT + 0.35, () => emit(mist, 0, 0, 0, 4));
    return together(opening, swirl, ...spirals, crown, ...crests);
  },
};

function droplets(kit: SuperKit): EmitterDef {
  return {
    frames: 'glow',
    life: [0.45, 0.75],
    speed: [150, 300],
    lift: 120,
    gravity: 520,
    drag: 0.6,
    aligned: true,
    stretch: 0.004,
    size: [10, 18],
    colours: [WHITE, kit.mid, kit.deep],
    alpha: [0, 1, 0.7, 0.9, 1, 0],
  };
}

function whirlpool({ reach, sprite }: SuperContext): PoseFrame {
  const swirl = sprite('water_swirl');
  return (time) => {
    const grown = easeOut(progress(time, 0, IMPACT + 0.25));
    // The whirl is never smaller than 0.6 of the reach, 102 px, and grows to 1.7 of it, 289 px.
    // Its alpha also carries the growth, so the smallest size isn't seen popping up.
    const size = reach * (0.6 + 1.1 * grown);
    const alpha = fillCap(0.85 * grown * fade(time, IMPACT + 0.35, IMPACT + 0.85), size);
    // The square root climbs fastest at the start and works against the steady spin, so the whirl
    // gathers speed instead of turning at full rate at once. At 1.4 s the angle is 3 - 9.8 = -6.8
    // radians.
    pose(swirl, 0, 0, size, alpha, 3 * Math.sqrt(progress(time, 0, 1.4)) - 7 * time);
  };
}

function spiral({ reach, ribbon }: SuperContext, index: number): PoseFrame {
  const streak = ribbon('streak', SPIRAL_POINTS, 16);
  streak.view.tint = index === 1 ? WHITE : 0xa8ecff;
  return (time) => {
    const grown = easeOut(progress(time, IMPACT - 0.05, IMPACT + 0.6));
    for (let point = 0; point < SPIRAL_POINTS; point++) {
      const share = point / (SPIRAL_POINTS - 1);
      // The index sets the three arms a third of a turn apart, the share winds each arm by 2.5
      // radians from root to tip, and the time turns the whole figure.
      const angle = (TAU * index) / 3 + 2.5 * share - 4.5 * time;
      // Growth scales the whole radius, so the arms unroll from the centre. Fully grown at a reach
      // of 170, they run from about 52 px to 181 px.
      const { x, y } = polar(angle, 0.95 * reach * (0.32 + 0.8 * share) * grown);
      streak.move(point, x, y);
    }
    streak.width(10 + 18 * grown);
    streak.view.alpha = 0.9 * fade(time, IMPACT + 0.45, IMPACT + 0.95) * grown;
  };
}

function crestSprite({ sprite }: SuperContext): Sprite {
  const crest = sprite('water_crest');
  // The anchor sits low in the picture, so a change of height moves mostly the top of the wave and
  // its foot stays near the ground.
  crest.anchor.set(0.5, 0.75);
  return crest;
}

function rollingCrest(context: SuperContext): PoseFrame {
  const crest = crestSprite(context);
  // The facing goes into the width alone: a wave rolling left is mirrored and still stands
  // upright. The height must stay positive for that.
  const width = facing(context) * CREST_SCALE;
  return (time) => {
    const rolled = progress(time, IMPACT + 0.04, IMPACT + 0.7);
    const come = easeOut(rolled);
    // The crest rolls from 0.4 to 1.2 of the reach, 68 to 204 px, and so runs out past the edge.
    const { x, y } = context.along(context.reach * (0.4 + 0.8 * come));
    const height = CREST_SCALE * (0.6 + 0.45 * bell(rolled));
    // The wave is at full strength after a sixth of its roll, then thins out with the eased second
    // factor until nothing is left at the end.
    const alpha = during(rolled, Math.min(1, 6 * rolled) * (1 - easeIn(rolled)));
    poseStretched(crest, x, y + 10, width * (0.7 + 0.45 * come), height, alpha);
  };
}

function sideCrest(context: SuperContext): PoseFrame {
  const crest = crestSprite(context);
  crest.tint = 0xb8ecff;
  const width = 0.4 * facing(context) * CREST_SCALE;
  return (time) => {
    const rolled = progress(time, IMPACT + 0.12, IMPACT + 0.8);
    // This crest starts 0.08 s after the big one and ends 0.1 s after it, so it trails behind as a
    // second, smaller swell.
    const { x, y } = context.along(context.reach * (0.35 + 0.6 * easeOut(rolled)), 34);
    const swell = bell(rolled);
    // Height and alpha both hang on the swell alone, so this wave rises from flat water and sinks
    // back into it, whereas the big crest keeps a least height.
    poseStretched(crest, x, y + 6, width, 0.34 * CREST_SCALE * swell, during(rolled, 0.75 * swell));
  };
}
