// Dark clouds gather ahead of the drake, and a slanting monsoon falls from them.
import {
  dice,
  type EmitterDef,
  easeOut,
  FADING,
  facing,
  fade,
  fanAngle,
  flatten,
  IMPACT,
  openingBeats,
  type Point,
  type PoseFrame,
  pose,
  progress,
  type Range,
  type SuperContext,
  type SuperRecipe,
  smokeDef,
  together,
  WHITE,
} from '../parts';

/**
 * Builds the monsoon: an opening burst, a fan of gusts from the caster, a row of clouds, and
 * slanting rain with splashes under them. `make` schedules the gusts and the mist as single
 * events, while the clouds and the rain are frame functions joined with the opening. The rain and
 * the mist share one centre at 0.65 of the reach, close to the middle of the cloud row.
 */
const GUSTS = 5;
const CLOUDS = ['smoke_a', 'smoke_b', 'smoke_c', 'smoke_a'] as const;
const SPLASHES_A_SECOND = 22;

export const torrentdrake: SuperRecipe = {
  label: 'Monsoon rain cone',
  kit: 'water',
  duration: 1.6,
  reach: 200,
  anchor: 'caster',
  hollow: 0.36,
  make(context) {
    const { kit, reach, at, emit } = context;
    const opening = openingBeats(
      context,
      { size: [10, 16], radius: 0.32 * reach },
      {
        burst: 'water_spray',
        burstRadius: 0.4 * reach,
        ring: false,
        ringRadius: 0.34 * reach,
        shockAlpha: 0.4,
      },
    );
    const clouds = CLOUDS.map((frame, index) => rainCloud(context, frame, index));
    const mouth = context.along(36);
    const centre = context.along(0.65 * reach);
    const gust: EmitterDef = {
      frames: 'streak',
      life: [0.32, 0.42],
      speed: 350,
      spread: 0,
      aligned: true,
      size: [70, 80],
      colours: [WHITE, kit.mid],
      alpha: FADING,
    };
    const mist = smokeDef(kit, {
      life: [0.7, 1],
      size: [44, 66],
      speed: [20, 60],
      lift: 6,
      colours: [0xe8fbff, 0xa8d8f0],
      alpha: [0, 0, 0.2, 0.24, 1, 0],
    });
    at(IMPACT, () => {
      for (let index = 0; index < GUSTS; index++)
        emit(gust, mouth.x, mouth.y, fanAngle(context, index, GUSTS, 0.28));
    });
    at(IMPACT + 0.5, () => emit(mist, centre.x, centre.y, 0, 4));
    return together(opening, ...clouds, rainfall(context, centre));
  },
};

function rainCloud(context: SuperContext, frame: (typeof CLOUDS)[number], index: number): PoseFrame {
  // Every roll is made once per cloud; inside the frame function they would make it jump about.
  const { about, between } = dice(context);
  // With a reach of 200 the four clouds stand 80, 114, 148 and 182 ahead, each shifted a little to
  // the side.
  const { x, y } = context.along(context.reach * (0.4 + 0.17 * index), about(25));
  const height = between(92, 106);
  const size = 120 * between(0.85, 1.15);
  const rotation = about(0.2);
  const cloud = context.sprite(frame, 'normal');
  return (time) => {
    const grown = easeOut(progress(time, IMPACT, IMPACT + 0.25));
    // The time test keeps the cloud unseen before `IMPACT`; from then on the fade alone decides
    // its alpha.
    const alpha = time >= IMPACT ? 0.62 * fade(time, IMPACT + 0.85, IMPACT + 1.25) : 0;
    pose(cloud, x, y - height, size * (0.5 + 0.5 * grown), alpha, rotation, 0x4a5a72);
    // This must follow `pose`, which sets the size anew in each frame.
    flatten(cloud, 0.7);
  };
}

function rainfall(context: SuperContext, { x, y }: Point): PoseFrame {
  const { kit, reach, emit, stream } = context;
  const width: Range = [-0.42 * reach, 0.42 * reach];
  const rain: EmitterDef = {
    frames: 'streak',
    rate: 70,
    life: [0.18, 0.24],
    speed: [480, 560],
    spread: 0.05,
    offsetX: width,
    offsetY: [-10, 10],
    aligned: true,
    size: [44, 62],
    colours: [WHITE, 0xa8e8ff],
    alpha: [0, 0.95, 1, 0.4],
  };
  const splash: EmitterDef = {
    frames: 'shock_ring',
    life: [0.25, 0.35],
    offsetX: width,
    offsetY: [-0.28 * reach, 0.28 * reach],
    size: [26, 34],
    colours: [WHITE, kit.mid],
    alpha: [0, 0.9, 1, 0],
    scale: [0, 0.3, 1, 1],
  };
  const slant = 0.35 * facing(context);
  let splashes = 0;
  return (time, dt) => {
    if (time <= IMPACT + 0.12 || time >= IMPACT + 0.85) return;
    // Starting point and direction share `slant`, so they turn over together with the facing. With
    // a slant of 0.35 the rain starts 35 to one side and drifts back by 35 for every 100 it falls.
    stream(rain, x - 100 * slant, y - 80, Math.atan2(1, slant), dt);
    // Fractions are saved up because a short frame earns less than one splash: 22 a second is
    // about 0.37 at 60 frames a second. The sum also grows during the wait below, so the first
    // splashes come as a small group.
    splashes += SPLASHES_A_SECOND * dt;
    // The first drops are still falling.
    if (time <= IMPACT + 0.25 || splashes < 1) return;
    emit(splash, x, y + 6, 0, Math.floor(splashes));
    // Only the whole splashes were emitted; the remainder carries over and keeps the rate
    // independent of the frame length.
    splashes %= 1;
  };
}
