// Ice crystals spike up in a ring around the target, stand, and shatter one by one.
import { times } from '../../../../game/core/numbers';
import { iceMist, iceShards, iceSparkles } from '../ice';
import {
  bell,
  dice,
  type EmitterDef,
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
  shade,
  springOut,
  TAU,
  together,
  WHITE,
} from '../parts';

const SPIKES = 9;
const SPIKE_SCALE = frameScale('ice_shards', 256);

export const frostbear: SuperRecipe = {
  label: 'Ice crystal spikes',
  kit: 'ice',
  duration: 1.55,
  reach: 125,
  anchor: 'zone',
  hollow: 0.5,
  make(context) {
    const { kit, reach, at, emit } = context;
    const opening = openingBeats(
      context,
      { frame: 'ice_sparkle', size: [16, 24], radius: 0.75 * reach },
      { burst: 'ice_burst', burstRadius: 0.95 * reach, ring: false, ringRadius: 1.05 * reach },
    );
    const sparkle = centreSparkle(context);
    const shards = iceShards(kit);
    const sparkles = iceSparkles(kit, [0, reach], [14, 26]);
    // The nine spikes share one set of definitions for shards and sparkles; a change to either
    // shows in every shattering spike.
    const spikes = times(SPIKES, (index) => spike(context, index, shards, sparkles));
    at(IMPACT, () => {
      emit(iceMist({}), 0, 0, 0, 8);
      emit(shards, 0, 0, 0, 10);
      markGround(context, 'ice_crack', 2 * reach, { life: 2.4, fade: 1.2, alpha: 0.5, grow: 0.08 });
    });
    at(IMPACT + 0.25, () => emit(sparkles, 0, 0, 0, 5));
    // What comes back here takes a strength and not a time, so it is wrapped below in a function
    // of time before it joins the other parts.
    const shimmer = context.shimmer(5);
    return together(opening, sparkle, ...spikes, (time) =>
      shimmer(0.8 * bell(progress(time, IMPACT, IMPACT + 0.5))),
    );
  },
};

function centreSparkle({ sprite }: SuperContext): PoseFrame {
  const sparkle = sprite('ice_sparkle', 'top');
  return (time) => {
    const swell = bell(progress(time, IMPACT - 0.05, IMPACT + 0.55));
    pose(sparkle, 0, 0, 24 + 30 * swell, 0.7 * swell, 1.4 * time);
  };
}

function spike(context: SuperContext, index: number, shards: EmitterDef, sparkles: EmitterDef): PoseFrame {
  const { reach, at, emit, sprite } = context;
  const { between, side } = dice(context);
  // Spikes stand 40 degrees apart, and the random turn of at most 0.25 radians, about 14 degrees,
  // is too small for one to overtake its neighbour.
  const angle = (index / SPIKES) * TAU + between(0, 0.25);
  const distance = reach * between(0.78, 0.98);
  const foot = polar(angle, distance, 0.85);
  // The cosine is positive on the right and negative on the left, so crystals lean outwards; those
  // straight above and below the centre stay upright.
  const lean = 0.55 * Math.cos(angle);
  // Nearer spikes come up first: at 0.78 of the reach the delay is 0.067 s, at 0.98 it is 0.079 s.
  const start = IMPACT + 0.02 + (0.06 * distance) / reach;
  const size = SPIKE_SCALE * between(0.32, 0.46);
  const flip = side();
  // The random share spreads the breaking over 0.12 s, so the ring doesn't shatter at once. The
  // last spike is gone by IMPACT + 0.88, well inside the duration.
  const shatterTime = IMPACT + 0.62 + between(0, 0.12);
  // Screen y points down, so a larger sine means a spike in front of the centre; those are drawn a
  // little fainter.
  const fullAlpha = Math.sin(angle) > 0.35 ? 0.72 : 0.82;
  const under = sprite('ice_shards', 'normal');
  const crystal = sprite('ice_shards');
  // With the anchor almost at the foot, the crystal grows up out of the ground and leans around
  // its base, not around its middle.
  crystal.anchor.set(0.5, 0.94);
  at(shatterTime, () => {
    emit(shards, foot.x, foot.y - 20, 0, 4);
    emit(sparkles, foot.x, foot.y - 26);
  });

  return (time) => {
    const risen = springOut(progress(time, start, start + 0.2));
    const broken = progress(time, shatterTime, shatterTime + 0.14);
    const sunk = easeIn(broken);
    const height = 0.75 * size * risen * (1 - 0.55 * sunk);
    const alpha = risen > 0.01 ? fullAlpha * (1 - sunk) : 0;
    poseStretched(crystal, foot.x, foot.y + 8 * sunk, flip * size * (1 + 0.25 * broken), height, alpha);
    crystal.rotation = lean * (0.6 + 0.4 * risen);
    crystal.tint = broken > 0 ? 0xdff6ff : WHITE;
    // The under sprite gets no pose of its own here. Shade is handed the crystal, so it comes
    // after the crystal's place, rotation and tint are set.
    shade(under, crystal, 0x123a7a, 0.5);
  };
}
