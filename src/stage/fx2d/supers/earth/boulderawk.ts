// Boulders fly out on a rising spiral, each trailing dust.
import { times } from '../../../../game/core/numbers';
import { dustDef, rockDef } from '../earthly';
import {
  bell,
  dice,
  easeOut,
  fade,
  IMPACT,
  markGround,
  openingBeats,
  type PoseFrame,
  polar,
  pose,
  progress,
  type SuperContext,
  type SuperRecipe,
  TAU,
  together,
  wideningRing,
} from '../parts';

const BOULDERS = 6;

export const boulderawk: SuperRecipe = {
  label: 'Spiralling boulders',
  kit: 'earth',
  duration: 1.3,
  reach: 190,
  anchor: 'caster',
  hollow: 0.4,
  make(context) {
    const { reach, at, emit } = context;
    const opening = openingBeats(
      context,
      { frame: 'ear_shard', size: [12, 18], radius: 90 },
      { burst: 'ear_rocks', burstRadius: 105, ring: false, ringRadius: 80, shockAlpha: 0.45 },
    );
    const ring = wideningRing(context, {
      frame: 'ear_dustring',
      layer: 'normal',
      seconds: 0.7,
      size: 1.9 * reach,
      from: 0.3,
      alpha: 0.7,
      spin: 1,
      flatness: 0.82,
    });
    // Each boulder makes its sprites and rolls its dice once, here, so its size and spin hold for
    // the whole flight.
    const boulders = times(BOULDERS, (index) => boulder(context, index));
    at(IMPACT, () => {
      emit(rockDef({ speed: [160, 300] }), 0, 0, 0, 8);
      markGround(context, 'ear_crack', 170, { life: 2, fade: 1, alpha: 0.45 });
    });
    return together(opening, ring, ...boulders);
  },
};

function boulder(context: SuperContext, index: number): PoseFrame {
  const { aim, kit, reach, sprite, stream } = context;
  const { between, side } = dice(context);
  // The first boulder leaves along the aim, the others follow at steps of 60 degrees.
  const angle = aim + (index / BOULDERS) * TAU;
  // The sign decides which way the rock tumbles, the number how fast.
  const spin = side() * between(6, 10);
  const size = between(0.9, 1.2);
  const glow = sprite('glow');
  const rock = sprite(index % 2 === 1 ? 'ear_shard' : 'ear_shard2', 'normal');
  const trail = dustDef({
    rate: 26,
    life: [0.45, 0.7],
    size: [26, 40],
    speed: [5, 20],
    lift: 10,
    alpha: [0, 0, 0.15, 0.4, 1, 0],
  });
  return (time, dt) => {
    // One clock drives path, height and dust, so they stay in step for the 0.75 seconds of flight.
    const flown = progress(time, IMPACT, IMPACT + 0.75);
    const way = easeOut(flown);
    // Angle and distance grow together, which bends the path into a spiral. With a reach of 190,
    // halfway out means 0.45 radians further round and 30 + 95 = 125 from the middle.
    const { x, y } = polar(angle + 0.9 * way, 30 + reach * way);
    // Taking away from y raises the rock on the screen, at most 26 in the middle of its flight.
    const lifted = y - 26 * bell(flown);
    // Fading begins while the rock still moves, so it does not come to rest in full view. Before
    // the impact flown is 0 and hides it.
    const lasting = flown > 0 ? fade(time, IMPACT + 0.65, IMPACT + 0.85) : 0;
    pose(rock, x, lifted, 58 * size, lasting, spin * time, 0xe0c8a8);
    pose(glow, x, lifted, 60 * size, 0.22 * lasting, 0, kit.mid);
    // Dust comes only while the rock is well under way, and a little below it. The time step lets
    // the stream keep its rate whatever the frame rate.
    if (flown > 0.02 && flown < 0.85) stream(trail, x, lifted + 8, 0, dt);
  };
}
