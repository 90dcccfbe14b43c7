// Six tentacles of ink lash out of a splash on the target and writhe.
import { times } from '../../../../game/core/numbers';
import {
  dice,
  type EmitterDef,
  easeOut,
  fade,
  IMPACT,
  markGround,
  openingBeats,
  type PoseFrame,
  polar,
  pose,
  progress,
  type StrokeSet,
  type SuperContext,
  type SuperRecipe,
  smokeDef,
  splashCrown,
  TAU,
  together,
  WHITE,
} from '../parts';

const TENTACLES = 6;
const POINTS = 15;
/**
 * These are indexes into the points of a tentacle, so they must stay below POINTS; the suckers
 * then ride along with every bend.
 */
const SUCKER_POINTS = [3, 6, 9, 12];

/**
 * Ink has to darken what lies behind it, which is why it asks for normal blending: added as light,
 * colours this dark would hardly show.
 */
const INK_DROPS: EmitterDef = {
  frames: 'glow',
  blend: 'normal',
  layer: 'normal',
  life: [0.4, 0.7],
  speed: [120, 240],
  lift: 150,
  gravity: 560,
  size: [9, 15],
  colours: [0x2a1a4a, 0x3b2a6b],
  alpha: [0, 0.95, 1, 0],
};

export const krakling: SuperRecipe = {
  label: 'Ink tentacle surge',
  kit: 'ink',
  duration: 1.5,
  reach: 175,
  anchor: 'zone',
  hollow: 0.3,
  make(context) {
    const { kit, reach, at, emit } = context;
    const opening = openingBeats(
      context,
      { size: [12, 20], radius: 0.6 * reach },
      {
        burst: 'water_spray',
        burstRadius: 0.7 * reach,
        burstTint: 0xd0c4ff,
        ringRadius: 0.85 * reach,
        ringSpin: -0.6,
        ringHold: 0.3,
        shockAlpha: 0.4,
      },
    );
    // The arms are made before the crown but listed after it below, so their sprites are created
    // first while their frames are posed last.
    const arms = tentacles(context);
    const crown = splashCrown(context, {
      y: 14,
      start: IMPACT,
      scale: [0.5, 0.56],
      alpha: 0.75,
      tint: 0xc8b8ff,
      edge: 0x1a1030,
    });
    const cloud = smokeDef(kit, {
      life: [0.9, 1.3],
      speed: [30, 70],
      startRadius: [10, 0.5 * reach],
      lift: 4,
      size: [44, 70],
      colours: [0x2a1f3d, 0x3b2a5b],
      alpha: [0, 0, 0.15, 0.3, 1, 0],
    });
    const glints: EmitterDef = {
      frames: 'ice_sparkle',
      life: [0.3, 0.5],
      speed: [10, 40],
      startRadius: [0.2 * reach, 0.9 * reach],
      size: [12, 20],
      colours: [WHITE, kit.mid],
      alpha: [0, 0, 0.3, 1, 1, 0],
    };
    at(IMPACT, () => {
      emit(INK_DROPS, 0, -10, 0, 14);
      emit(cloud, 0, 0, 0, 6);
      markGround(context, 'fire_scorch', 1.4 * reach, { life: 2.3, fade: 1, alpha: 0.55, tint: 0x3a2a6a });
    });
    at(IMPACT + 0.35, () => emit(glints, 0, 0, 0, 6));
    return together(opening, crown, arms);
  },
};

function tentacles(context: SuperContext): PoseFrame {
  // All six arms draw into these two sets. They are opened once before the arms and closed once
  // after them, so a single arm must not begin or end a set itself.
  const dark = context.strokes('normal');
  const light = context.strokes();
  const arms = times(TENTACLES, (index) => tentacle(context, index, dark, light));
  return (time, dt) => {
    dark.begin();
    light.begin();
    for (const arm of arms) arm(time, dt);
    dark.end();
    light.end();
  };
}

function tentacle(context: SuperContext, index: number, dark: StrokeSet, light: StrokeSet): PoseFrame {
  const { between } = dice(context);
  // Arms stand 60 degrees apart, and the random turn of at most 0.35 radians, about 20 degrees,
  // keeps them in their order around the circle.
  const angle = (index / TENTACLES) * TAU + between(0, 0.35);
  // A phase of its own for every arm keeps the tentacles from writhing in step.
  const phase = between(0, 6);
  const fullLength = context.reach * between(0.72, 1);
  const suckers = SUCKER_POINTS.map((point) => ({ point, disc: context.shape('disc') }));
  const points = new Float32Array(POINTS * 2);

  return (time) => {
    // From IMPACT + 0.6 the arms draw back by up to 30 percent, and they begin to fade 0.2 s into
    // that, so they shrink and vanish together.
    const retreat = 1 - 0.3 * progress(time, IMPACT + 0.6, IMPACT + 1.1);
    const grown = easeOut(progress(time, IMPACT, IMPACT + 0.35)) * retreat;
    const lasting = fade(time, IMPACT + 0.8, IMPACT + 1.2);
    const shows = lasting > 0.01 && grown > 0.01;
    // The points are worked out even while the arm is hidden, because the suckers below read their
    // places from them in every frame.
    for (let point = 0; point < POINTS; point++) {
      const share = point / (POINTS - 1);
      // The bend grows with the share, so the root holds still and the tip swings by up to 0.3
      // radians, about 17 degrees. Time is subtracted inside the sine, so the wave runs from root
      // to tip.
      const bend = 0.3 * share * Math.sin(4 * share - 9 * time + phase);
      const { x, y } = polar(angle + bend, 14 + share * fullLength * grown, 0.9);
      points[point * 2] = x;
      points[point * 2 + 1] = y;
    }
    if (shows) {
      // Three tapering strokes lie over one another, widest and darkest first. In another order
      // the dark outline would cover the violet body.
      dark.stroke(points, POINTS, 30, 4, 0x22163e, 0.92 * lasting);
      dark.stroke(points, POINTS, 20, 2, 0x5a40a8, 0.9 * lasting);
      light.stroke(points, POINTS, 5, 1, 0xa898ff, 0.6 * lasting);
    }
    for (const { point, disc } of suckers) {
      // Suckers shrink towards the tip as the arm does: point 3 gets a radius of about 4.6 px,
      // point 12 about 2.1 px.
      const radius = 1.5 + 4 * (1 - point / (POINTS - 1));
      const alpha = shows ? 0.55 * lasting : 0;
      pose(disc, points[point * 2], points[point * 2 + 1], 2 * radius, alpha, 0, 0xe0d8ff);
    }
  };
}
