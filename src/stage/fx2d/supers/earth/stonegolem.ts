// A fortress of rock spikes rises around the golem, stands, and breaks apart.
import { times } from '../../../../game/core/numbers';
import { dustDef, rockDef } from '../earthly';
import {
  bell,
  byDepth,
  dice,
  easeIn,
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
  springOut,
  TAU,
  together,
  wideningRing,
} from '../parts';

const SPIKES = 7;
/**
 * The common base for all spikes; each takes 0.3 to 0.38 of it, so they differ in size but keep
 * their proportions.
 */
const SPIKE_SCALE = frameScale('ear_spikes', 256);

export const stonegolem: SuperRecipe = {
  label: 'Rock shard fortress',
  kit: 'earth',
  duration: 1.6,
  reach: 120,
  anchor: 'caster',
  hollow: 0.5,
  tracks: true,
  make(context) {
    const { reach, at, emit } = context;
    const opening = openingBeats(
      context,
      { frame: 'ear_shard', size: [12, 18], radius: 0.8 * reach },
      { burst: 'flare', burstRadius: 0.9 * reach, ring: false, ringRadius: reach, shockAlpha: 0.55 },
    );
    const ring = wideningRing(context, {
      frame: 'ear_dustring',
      layer: 'normal',
      seconds: 0.5,
      size: 2.5 * reach,
      from: 0.45,
      alpha: 0.75,
      flatness: 0.8,
    });
    // Each spike is rolled and put in its place by depth first, and only then given sprites, so
    // those are made in the order of depth.
    const spikes = byDepth(times(SPIKES, (index) => spikeOf(context, index))).map((spike) =>
      rockSpike(context, spike),
    );
    at(IMPACT, () => {
      // Set to live 2.4 against a duration of 1.6, so the crack outlasts the fortress.
      markGround(context, 'ear_crack', 2.1 * reach, { life: 2.4, fade: 1.2, alpha: 0.55, grow: 0.06 });
      emit(rockDef(), 0, 0, 0, 10);
      emit(dustDef(), 0, 10, 0, 6);
    });
    return together(opening, ring, ...spikes);
  },
};

/**
 * Everything random about a spike is settled here, once. The lean points outwards: on the right
 * the cosine is 1 and tips the top by 0.35 to the right, on the left it is -1.
 */
function spikeOf(context: SuperContext, index: number) {
  const { between, side } = dice(context);
  const angle = (index / SPIKES) * TAU + 0.3 + between(0, 0.2);
  return {
    at: polar(angle, context.reach * between(0.82, 0.94), 0.85),
    lean: 0.35 * Math.cos(angle),
    start: IMPACT + 0.02 + between(0, 0.06),
    scale: SPIKE_SCALE * between(0.3, 0.38),
    flip: side(),
    breakTime: IMPACT + 1 + between(0, 0.15),
  };
}

/**
 * Plans the debris ahead and poses the spike from the same breakTime, so the stones fly just as
 * the rock begins to sink. Changing one without the other would tear them apart.
 */
function rockSpike(context: SuperContext, spike: ReturnType<typeof spikeOf>): PoseFrame {
  const { kit, at, emit, sprite } = context;
  const { start, scale, flip, breakTime } = spike;
  const { x, y } = spike.at;
  const glow = sprite('glow');
  const rock = sprite('ear_spikes', 'normal');
  rock.anchor.set(0.5, 0.92);
  // Set once, since the lean stays the same from rise to fall.
  rock.rotation = spike.lean;
  at(breakTime, () => {
    // The stones leave from 20 above the foot, out of the body of the rock, while the dust starts
    // on the ground.
    emit(rockDef({ speed: [60, 140] }), x, y - 20, 0, 3);
    emit(dustDef({ size: [40, 60] }), x, y);
  });
  return (time) => {
    const risen = springOut(progress(time, start, start + 0.2));
    const broken = easeIn(progress(time, breakTime, breakTime + 0.2));
    // Breaking takes 0.2 seconds and leaves 30 percent of the height, while the foot sinks by 10
    // and the rock fades to nothing.
    const height = 0.7 * scale * risen * (1 - 0.7 * broken);
    poseStretched(rock, x, y + 10 * broken, flip * scale, height, risen > 0.01 ? 1 - broken : 0);
    // Lights the foot only around the rise, for 0.6 seconds, and is long dark when the spike
    // breaks.
    pose(glow, x, y - 6, 70 * risen, 0.45 * bell(progress(time, start, start + 0.6)), 0, kit.mid);
  };
}
