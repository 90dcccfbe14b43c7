// Nine pillars of flame spring up around the lion while a cone of fire leaps at the target.
import { times } from '../../../../game/core/numbers';
import {
  bell,
  cooling,
  dice,
  type EmitterDef,
  emberDef,
  FILL_MAX,
  fade,
  frameScale,
  IMPACT,
  markGround,
  openingBeats,
  type PoseFrame,
  polar,
  pose,
  poseStretched,
  progress,
  puffDef,
  type SuperContext,
  type SuperRecipe,
  shade,
  smokeDef,
  sparkDef,
  springOut,
  TAU,
  together,
  tongueSprite,
  WHITE,
} from '../parts';

const PILLARS = 9;
/**
 * Base scale for both tongues of a pillar. The widths and heights below are multiples of it, so
 * changing it resizes the whole ring of flames.
 */
const TONGUE_SCALE = frameScale('fire_tongue', 192);

const FOOT_BURST = puffDef('fire_burst', [WHITE, 0xffa030, 0xd03010], { life: [0.22, 0.3], size: [52, 66] });
const SPARKS = sparkDef([WHITE, 0xffd060, 0xff6a10], { life: [0.3, 0.55], speed: [220, 380] });
/**
 * Thrown along the aim by the fourth argument of `emit`. The flames grow to 1.6 times their size
 * as they fade, so the cone widens on its way out.
 */
const FLAME_CONE: EmitterDef = {
  frames: ['fire_tongue', 'fire_burst'],
  life: [0.4, 0.6],
  speed: [340, 480],
  spread: 0.95,
  startRadius: [20, 36],
  drag: 2.2,
  aligned: true,
  stretch: 0.0012,
  size: [50, 78],
  colours: [WHITE, 0xffd060, 0xff7a18, 0xc02808],
  alpha: [0, 0, 0.12, 1, 0.6, 0.8, 1, 0],
  scale: [0, 0.5, 0.5, 1.2, 1, 1.6],
};

export const blazelion: SuperRecipe = {
  label: 'Flame pillar ring',
  kit: 'fire',
  duration: 1.55,
  reach: 120,
  anchor: 'caster',
  hollow: 0.5,
  make(context) {
    const { aim, kit, reach, at, emit } = context;
    const opening = openingBeats(
      context,
      { frame: 'fire_embers', size: [18, 30], radius: 0.8 * reach },
      { burstRadius: 1.1 * reach, ringRadius: 1.02 * reach, ringSpin: 0.5 },
    );
    // Each pillar also schedules its own foot burst and smoke, so building it here is all that is
    // needed besides running its pose function.
    const pillars = times(PILLARS, (index) => pillar(context, index));
    at(IMPACT, () => {
      emit(SPARKS, 0, 0, 0, 16);
      emit(FLAME_CONE, 0, 0, aim, 12);
      markGround(context, 'fire_scorch', 2 * reach, {
        life: 2.4,
        fade: 1.2,
        alpha: 0.45,
      });
    });
    // A second, smaller gust follows the first 12 flames and makes the cone look like a breath and
    // not a single puff.
    at(IMPACT + 0.07, () => emit(FLAME_CONE, 0, 0, aim, 8));
    at(IMPACT + 0.7, () => emit(smokeDef(kit, { size: [60, 86], lift: 40 }), 0, -10, 0, 3));
    const shimmer = context.shimmer(9);
    return together(opening, ...pillars, (time) => shimmer(bell(progress(time, IMPACT, IMPACT + 1.05))));
  },
};

function pillar(context: SuperContext, index: number): PoseFrame {
  const { kit, reach, at, emit, stream } = context;
  const { between, turn } = dice(context);
  const under = context.sprite('fire_tongue', 'normal');
  const glow = context.sprite('glow');
  const outer = tongueSprite(context);
  const inner = tongueSprite(context);
  inner.tint = 0xfff6d8;
  // Nine pillars stand about 0.7 radians apart, and the random shift is at most 0.2. Neighbours
  // therefore keep their order and a gap of about 0.5 or more. The 0.92 flattens the circle a
  // little.
  const foot = polar((index / PILLARS) * TAU + between(0, 0.2), reach, 0.92);
  // The ring springs up in order: the last pillar, index 8, starts 0.224 seconds after the first.
  const start = IMPACT + 0.028 * index;
  const strength = between(0.85, 1.2);
  const phase = turn();
  const embers = emberDef({ rate: 7, life: [0.5, 0.95], lift: 90, gravity: -40, size: [7, 15] });

  at(start + 0.02, () => emit(FOOT_BURST, foot.x, foot.y));
  // Just the even indexes smoke, which makes five of the nine pillars.
  if (index % 2 === 0) at(IMPACT + 0.45, () => emit(smokeDef(kit, { lift: 50 }), foot.x, foot.y - 30));

  return (time, dt) => {
    const risen = springOut(progress(time, start, start + 0.24));
    // One number drives size, light and embers, so they rise and die together. A grown pillar of
    // strength 1.2 stands at 0.84, starts sinking 0.55 seconds after its start and is gone at
    // 0.95.
    const height = 0.7 * risen * strength * fade(time, start + 0.55, start + 0.95);
    const sway = 0.08 * Math.sin(19 * time + phase);
    // Hides the flame while it is almost flat. Alpha then follows the height up to a cap of 0.75,
    // reached at a height of about 0.36.
    const alpha = height > 0.014 ? Math.min(0.75, 2.1 * height) : 0;

    // The sway is added to the outer width here and taken from the inner width below, and the two
    // also lean opposite ways. The flame seems to lick instead of swelling as one piece.
    const width = TONGUE_SCALE * (0.72 + sway) * (0.75 + 0.35 * height);
    poseStretched(outer, foot.x, foot.y, width, TONGUE_SCALE * 0.95 * height, alpha);
    outer.rotation = 0.7 * sway;
    outer.tint = cooling(progress(time, start, start + 0.95), WHITE, 0xffd2a0, 0xff9a70);

    const innerWidth = TONGUE_SCALE * (0.45 - sway) * (0.7 + 0.3 * height);
    poseStretched(inner, foot.x + 4, foot.y + 2, innerWidth, TONGUE_SCALE * 0.62 * height, 0.9 * alpha);
    inner.rotation = -sway;

    // Comes after the outer tongue has its size, rotation and tint for this frame, so that the
    // dark copy matches it.
    shade(under, outer, 0x8a1800, 0.45);
    pose(glow, foot.x, foot.y - 30 * height, 120 * height, FILL_MAX * height, 0, kit.mid);
    // Embers come off tall pillars and stop one second after impact. `dt` lets the emitter turn
    // its rate into a number of particles for this frame.
    if (height > 0.4 && time < IMPACT + 1) stream(embers, foot.x, foot.y - 40 * height, 0, dt);
  };
}
