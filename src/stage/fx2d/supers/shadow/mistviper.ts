// A serpent of mist writhes at the target with a glowing head that drips venom.
import { edgedRibbon, poisonCloud, wispDef } from '../earthly';
import {
  type EmitterDef,
  easeOut,
  FADING,
  fade,
  IMPACT,
  openingBeats,
  type PoseFrame,
  pose,
  progress,
  type SuperContext,
  type SuperRecipe,
  together,
  WHITE,
} from '../parts';

/**
 * Must be at least 2, since the position along the body is divided by POINTS - 1.
 */
const POINTS = 20;

const VENOM: EmitterDef = {
  frames: 'glow',
  life: [0.35, 0.55],
  speed: [120, 220],
  spread: 1.3,
  gravity: 200,
  size: [8, 14],
  colours: [WHITE, 0xb8ff70, 0x5a9a30],
  alpha: FADING,
};

export const mistviper: SuperRecipe = {
  label: 'Serpent venom cone',
  kit: 'shadow',
  duration: 1.55,
  reach: 200,
  anchor: 'caster',
  hollow: 0.38,
  make(context) {
    const { aim, at, emit } = context;
    const opening = openingBeats(
      context,
      { frame: 'sha_shard', size: [12, 18], radius: 80 },
      { burst: 'sha_wisps', burstRadius: 100, ring: false, ringRadius: 70, shockAlpha: 0.35 },
    );
    const serpent = mistSerpent(context);
    // Kept in a constant because both bursts of mist use it.
    const greenMist = poisonCloud([0xc8ff90, 0x70b040]);
    at(IMPACT + 0.05, () => {
      emit(poisonCloud([0xc890ff, 0x6a3a9a]), 0, 0, aim, 5);
      emit(greenMist, 0, 0, aim, 4);
    });
    at(IMPACT + 0.35, () => {
      emit(greenMist, 0, 0, aim, 3);
      emit(wispDef({ spread: 1, speed: [60, 140], startRadius: [60, 120] }), 0, 0, aim, 4);
    });
    return together(opening, serpent);
  },
};

function mistSerpent(context: SuperContext): PoseFrame {
  const { aim, reach, sprite, stream } = context;
  const { light, dark, move } = edgedRibbon(context, POINTS, 0x1c3a10);
  const head = sprite('glow');
  light.view.tint = 0xc070ff;
  // The rate goes into a copy, so the shared VENOM definition stays as it is.
  const venom = { ...VENOM, rate: 18 };
  return (time, dt) => {
    const come = easeOut(progress(time, IMPACT - 0.05, IMPACT + 0.5));
    const lasting = fade(time, IMPACT + 0.6, IMPACT + 1.05);
    for (let index = 0; index < POINTS; index++) {
      const share = index / (POINTS - 1);
      // The swing widens from 6.6 at the tail to 28.6 at the head. Subtracting 16 * time makes the
      // wave travel from tail to head.
      const bend = 22 * (0.3 + share) * Math.sin(7 * share - 16 * time);
      // Before the serpent comes out, all points lie at distance 26. With come at 1 and a reach of
      // 200 they spread from 26 to 226, the last index being the head.
      move(index, context.along(26 + reach * come * share, bend));
    }
    // Hides ribbon and head while the points are still bunched together at the caster.
    const shown = come > 0.02 ? lasting : 0;
    light.width(12 + 22 * lasting);
    // Two wider than the light ribbon at any moment, so a dark rim of 1 remains on both sides
    // while the two shrink together.
    dark.width(14 + 22 * lasting);
    light.view.alpha = 0.95 * shown;
    dark.view.alpha = 0.475 * shown;
    // Read after the loop has moved the points, so that head and venom sit on the end of the body
    // in this frame.
    const { x, y } = light.points[POINTS - 1];
    pose(head, x, y, 46, 0.9 * shown, 0, 0xc8ff80);
    // Venom waits until the head has left the caster and stops before the serpent has quite faded,
    // so no drops come from an invisible head.
    if (come > 0.1 && lasting > 0.3) stream(venom, x, y, aim, dt);
  };
}
