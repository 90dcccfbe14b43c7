// A ring of ash and ghostly flames turns around the target and tightens while embers rise.
import { times } from '../../../../game/core/numbers';
import {
  bell,
  dice,
  easeOut,
  emberDef,
  frameScale,
  IMPACT,
  markGround,
  openingBeats,
  type PoseFrame,
  polar,
  pose,
  poseStretched,
  progress,
  type SuperContext,
  type SuperRecipe,
  smooth,
  TAU,
  together,
  WHITE,
} from '../parts';

/**
 * The puffs stand at index / 9 of a full turn, 40 degrees apart, and the spacing follows this
 * count if it changes. The three smoke frames are dealt out by index, so with nine puffs each
 * frame is used three times.
 */
const PUFFS = 9;
const SMOKE = ['smoke_a', 'smoke_b', 'smoke_c'] as const;
const FLAME_SCALE = frameScale('sha_flames', 90);

export const ashpanther: SuperRecipe = {
  label: 'Ash smoke ring',
  kit: 'shadow',
  duration: 1.6,
  reach: 130,
  anchor: 'zone',
  hollow: 0.48,
  make(context) {
    const { reach, at, stream } = context;
    const opening = openingBeats(
      context,
      { frame: 'fire_embers', size: [14, 22], radius: 0.7 * reach },
      {
        burst: 'fire_burst',
        burstRadius: 0.8 * reach,
        ring: false,
        ringRadius: 0.9 * reach,
        shockAlpha: 0.4,
      },
    );
    const puffs = times(PUFFS, (index) => ashPuff(context, index));
    const embers = emberDef({
      rate: 22,
      life: [0.5, 0.9],
      speed: [20, 60],
      startRadius: [0.4 * reach, 0.95 * reach],
      lift: 70,
      size: [7, 13],
      colours: [WHITE, 0xffc040, 0xff5a10, 0x601808],
    });
    at(IMPACT, () => {
      markGround(context, 'fire_scorch', 2 * reach, { life: 2.2, fade: 1.1, alpha: 0.4 });
    });
    // Embers stream strictly between IMPACT and IMPACT + 1, and passing dt lets the amount follow
    // the length of the frame.
    return together(opening, ...puffs, (time, dt) => {
      if (time > IMPACT && time < IMPACT + 1) stream(embers, 0, 0, 0, dt);
    });
  },
};

function ashPuff({ random, reach, sprite }: SuperContext, index: number): PoseFrame {
  const { between, turn } = dice({ random });
  const smoke = sprite(SMOKE[index % SMOKE.length], 'normal');
  const flame = sprite('sha_flames');
  // With the anchor near the foot, a change in height stretches the flame upwards from its place
  // on the ring.
  flame.anchor.set(0.5, 0.9);
  flame.tint = 0xffc0a0;
  const size = between(0.85, 1.15);
  // One random phase offsets the smoke's rotation, the flicker and the start of the flame, so
  // neighbouring puffs don't move in lockstep.
  const phase = turn();
  const flameStart = IMPACT + 0.05 + 0.02 * phase;
  return (time) => {
    const closed = easeOut(progress(time, IMPACT - 0.05, IMPACT + 0.4));
    const left = progress(time, IMPACT + 0.9, IMPACT + 1.4);
    // The 0.9 * time part is the same for all puffs, so the ring turns as a whole and keeps its
    // gaps.
    const angle = (index / PUFFS) * TAU + 0.9 * time;
    // The radius shrinks from 1.25 to 0.85 of the reach: with a reach of 130, from 162.5 to 110.5.
    const { x, y } = polar(angle, reach * (1.25 - 0.4 * closed), 0.82);
    // For a size of 1 the smoke grows from 64.4 to 92 while the ring closes, then to 110.4 as it
    // disperses.
    const smokeSize = 92 * size * (0.7 + 0.3 * closed) * (1 + 0.2 * easeOut(left));
    pose(smoke, x, y - 10, smokeSize, 0.62 * closed * (1 - smooth(left)), 0.6 * time + phase, 0x3a3440);
    const burning = bell(progress(time, flameStart, flameStart + 0.85));
    const height = FLAME_SCALE * size * burning * (0.9 + 0.1 * Math.sin(16 * time + phase));
    // The width stays fixed; burning drives both height and alpha, so a flame shoots up and sinks
    // back instead of swelling.
    poseStretched(flame, x, y, 0.8 * FLAME_SCALE * size, height, 0.7 * burning);
  };
}
