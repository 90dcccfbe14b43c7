// Five vents burst open in a fan, each with a white jet of steam over a glowing throat.
import { times } from '../../../../game/core/numbers';
import {
  bell,
  dice,
  type EmitterDef,
  FADING,
  fade,
  fanAngle,
  IMPACT,
  openingBeats,
  type PoseFrame,
  polar,
  pose,
  poseBeam,
  poseBox,
  progress,
  type SuperContext,
  type SuperRecipe,
  smokeDef,
  splashCrown,
  springOut,
  together,
  tongueSprite,
  WHITE,
} from '../parts';

const VENTS = 5;

const SPARKS: EmitterDef = {
  frames: 'glow',
  life: [0.35, 0.6],
  speed: [50, 120],
  spread: 1.3,
  gravity: 480,
  size: [6, 10],
  colours: [WHITE, 0xffc080, 0xff6a20],
  alpha: FADING,
};

export const steamdrake: SuperRecipe = {
  label: 'Steam vent fan',
  kit: 'steam',
  duration: 1.6,
  reach: 180,
  anchor: 'caster',
  hollow: 0.36,
  make(context) {
    const { kit, reach, at, emit } = context;
    const opening = openingBeats(
      context,
      { size: [12, 20], radius: 0.36 * reach },
      {
        burst: 'water_spray',
        burstRadius: 0.42 * reach,
        burstTint: 0xffe0cc,
        ring: false,
        ringRadius: 0.36 * reach,
        shockAlpha: 0.35,
      },
    );
    const vents = times(VENTS, (index) => vent(context, index));
    const cloud = smokeDef(kit, { size: [54, 76], lift: 50, colours: [WHITE, 0xe8eef4] });
    // The last vent starts 0.21 seconds after the blow and begins to fade 0.5 seconds later, so
    // this cloud rises just as the last jet gives way.
    at(IMPACT + 0.7, () => {
      const { x, y } = context.along(0.6 * reach);
      emit(cloud, x, y - 30, 0, 3);
    });
    return together(opening, ...vents);
  },
};

/**
 * One vent, with everything in it timed from its own start. A single force value drives throat,
 * jet and steam, so they swell and die together.
 */
function vent(context: SuperContext, index: number): PoseFrame {
  const { kit, reach, at, emit, sprite, stream } = context;
  const { between } = dice(context);
  const isFar = index % 2 === 1;
  // Odd vents stand farther out, which makes the fan zigzag. With a reach of 180 the near ones lie
  // at about 94 to 104 pixels and the far ones at 122 to 133, so chance never mixes the two rows.
  const distance = reach * (0.52 + (isFar ? 0.16 : 0) + between(0, 0.06));
  const { x, y } = polar(fanAngle(context, index, VENTS, 0.28), distance);
  // The vents open one after another, 0.045 seconds apart, in the order of the fan.
  const start = IMPACT + 0.03 + 0.045 * index;
  const strength = between(0.85, 1.15);
  const glow = sprite('glow');
  const throat = tongueSprite(context);
  const jet = sprite(isFar ? 'smoke_a' : 'smoke_c', 'normal');
  // Anchored near its lower edge, so that the jet grows upwards from the vent when its height is
  // stretched.
  jet.anchor.set(0.5, 0.92);
  const crown = splashCrown(context, {
    x,
    y: y + 6,
    start,
    life: 0.45,
    scale: [0.26, 0.3],
    alpha: 0.7,
    tint: 0xfff0e4,
  });
  throat.tint = 0xffc080;
  const steam = smokeDef(kit, {
    rate: 14,
    life: [0.6, 0.95],
    speed: [10, 30],
    lift: 120,
    drag: 0.6,
    size: [30, 46],
    colours: [WHITE, 0xdfe6ee],
    alpha: [0, 0, 0.15, 0.34, 1, 0],
    scale: [0, 0.5, 1, 1.6],
    alphaMax: 0.36,
  });
  at(start + 0.04, () => emit(SPARKS, x, y - 20, -Math.PI / 2, 4));

  return (time, dt) => {
    // Rises over 0.2 seconds, holds, then fades between 0.5 and 0.85 seconds after the start.
    // Strength makes some vents up to 15 percent weaker or stronger than others.
    const force =
      springOut(progress(time, start, start + 0.2)) * fade(time, start + 0.5, start + 0.85) * strength;
    pose(glow, x, y, 64, 0.7 * bell(progress(time, start, start + 0.7)), 0, 0xff7a2a);
    // The alpha reaches its cap of 0.75 at a force of about 0.54, so the throat is at its
    // brightest well before its full length.
    poseBeam(throat, x, y + 2, -Math.PI / 2, 46 * force, 26, Math.min(0.75, 1.4 * force));
    // Hidden until the force passes 0.02, while the box would be almost flat.
    const jetAlpha = force > 0.02 ? Math.min(0.62, 1.2 * force) : 0;
    // Height follows the force fully and width only in part: at force 1 the jet is 48.4 by 130
    // pixels, at 0.5 it is 41.8 by 65.
    poseBox(jet, x, y - 4, 44 * (0.8 + 0.3 * force), 130 * force, jetAlpha);
    crown(time, dt);
    // Steam leaves a little below the middle of the jet, and stops once the force drops to 0.35.
    if (force > 0.35) stream(steam, x, y - 60 * force, 0, dt);
  };
}
