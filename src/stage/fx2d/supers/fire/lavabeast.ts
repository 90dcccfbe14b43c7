// Lava pools around the beast, geysers spout from it, and bombs of crust arc out and splash.
import { times } from '../../../../game/core/numbers';
import {
  arcPoint,
  bell,
  dice,
  during,
  type EmitterDef,
  easeOut,
  emberDef,
  FADING,
  FILL_MAX,
  fade,
  flatten,
  IMPACT,
  markGround,
  onEllipse,
  openingBeats,
  type PoseFrame,
  polar,
  pose,
  poseBeam,
  progress,
  puffDef,
  type SuperContext,
  type SuperRecipe,
  shade,
  smokeDef,
  springOut,
  TAU,
  together,
  tongueSprite,
  WHITE,
} from '../parts';

/**
 * Spacing and number both come from this count, so the geysers stay evenly spread when it changes.
 * BOMBS works the same way.
 */
const GEYSERS = 5;
const BOMBS = 11;

const SPLASH = puffDef('fire_burst', [WHITE, 0xffa030, 0xc02a08], { size: [40, 54] });
const DROPLETS: EmitterDef = {
  frames: 'glow',
  life: [0.4, 0.7],
  speed: [80, 200],
  lift: 200,
  gravity: 600,
  size: [7, 12],
  colours: [WHITE, 0xff9a30, 0xa02008],
  alpha: FADING,
};

export const lavabeast: SuperRecipe = {
  label: 'Lava fountain + crust pool',
  kit: 'magma',
  duration: 1.7,
  reach: 180,
  anchor: 'caster',
  hollow: 0.42,
  make(context) {
    const { kit, reach, at, emit } = context;
    const opening = openingBeats(
      context,
      { frame: 'fire_embers', size: [16, 26], radius: 0.6 * reach },
      { burst: 'fire_burst', burstRadius: 0.8 * reach, ring: false, ringRadius: reach, shockAlpha: 0.5 },
    );
    // Pool, geysers and bombs are independent of each other: each reads the time itself, and they
    // share nothing but the context.
    const pool = lavaPool(context);
    const geysers = times(GEYSERS, (index) => geyser(context, index));
    const bombs = times(BOMBS, (index) => bomb(context, index));
    at(IMPACT, () => {
      emit(DROPLETS, 0, -10, 0, 12);
      markGround(context, 'fire_scorch', 1.7 * reach, { life: 2.6, fade: 1.2, alpha: 0.5 });
    });
    // Smoke rises just as the pool starts to fade, at 0.9 seconds after impact.
    at(IMPACT + 0.9, () => emit(smokeDef(kit, { size: [60, 86], lift: 44 }), 0, -16, 0, 3));
    const shimmer = context.shimmer(8);
    return together(opening, pool, ...geysers, ...bombs, (time) =>
      shimmer(bell(progress(time, IMPACT, IMPACT + 1.3))),
    );
  },
};

function lavaPool({ reach, sprite }: SuperContext): PoseFrame {
  const glow = sprite('glow');
  const ring = sprite('fire_ring');
  const under = sprite('fire_ring', 'normal');
  return (time) => {
    const spread = easeOut(progress(time, IMPACT, IMPACT + 0.25));
    const lasting = fade(time, IMPACT + 0.9, IMPACT + 1.45);
    // The sine makes the glow flicker between 0.7 and 1 of its strength, so it does not go above
    // FILL_MAX.
    const glowAlpha = FILL_MAX * spread * lasting * (0.85 + 0.15 * Math.sin(11 * time));
    pose(glow, 0, 6, 1.1 * reach * (0.5 + 0.5 * spread), glowAlpha, 0, 0xff5a10);
    flatten(glow, 0.7);
    // With a reach of 180 the ring spreads from about 103 to 171 across, and breathes by 3% either
    // way.
    const ringSize = 0.95 * reach * (0.6 + 0.4 * spread) * (1 + 0.03 * Math.sin(9 * time));
    pose(ring, 0, 6, ringSize, 0.7 * spread * lasting, -0.4 * time, 0xffa070);
    flatten(ring, 0.62);
    // Must come after both `pose` and `flatten`, or the dark copy would not match the flattened
    // ring.
    shade(under, ring, 0x3a0a02, 0.55);
  };
}

function geyser(context: SuperContext, index: number): PoseFrame {
  // Geysers stand about 1.26 radians apart and shift by at most 0.5, so they do not trade places
  // or meet.
  const angle = (index / GEYSERS) * TAU + dice(context).between(0, 0.5);
  // The radii are about 83 and 72 at a reach of 180, which puts the geysers inside the pool.
  const { x, y } = onEllipse(angle, 0.46 * context.reach, 0.4 * context.reach);
  const start = IMPACT + 0.03 * index;
  const tongue = tongueSprite(context);
  const under = tongueSprite(context, 'normal');
  tongue.tint = 0xffd0a0;
  return (time) => {
    // Rises within 0.16 seconds, holds until 0.3 and is gone 0.6 seconds after its start. Length
    // and alpha both follow it, so a spent geyser has neither.
    const force = springOut(progress(time, start, start + 0.16)) * fade(time, start + 0.3, start + 0.6);
    // An angle of -π/2 points straight up, since y grows downwards. Alpha reaches its cap of 0.75
    // at a force of 0.375, so the jet is bright well before it is tall.
    poseBeam(tongue, x, y, -Math.PI / 2, 74 * force, 34, Math.min(0.75, 2 * force));
    shade(under, tongue, 0x5a0e00, 0.5);
  };
}

function bomb(context: SuperContext, index: number): PoseFrame {
  const { reach, at, emit, sprite, stream } = context;
  const { about, between, turn } = dice(context);
  const angle = (index / BOMBS) * TAU + about(0.2);
  // Bombs leave from a small ellipse 20 above the centre, each already on the side to which it
  // will fly.
  const from = { x: 18 * Math.cos(angle), y: 14 * Math.sin(angle) - 20 };
  // With a reach of 180 they land 108 to 189 out, so some come down just beyond the reach.
  const landing = polar(angle, reach * between(0.6, 1.05), 0.9);
  const height = between(130, 200);
  // Starts are scattered over about a quarter of a second. The latest landing is at IMPACT + 0.02
  // + 0.26 + 0.7 = 0.98, well within the duration.
  const start = IMPACT + 0.02 + between(0, 0.26);
  const end = start + between(0.55, 0.7);
  const spin = turn();
  const crust = sprite('fire_scorch', 'normal');
  const core = sprite('fire_burst');
  const trail = emberDef({ rate: 26, life: [0.2, 0.4], speed: [0, 20], lift: 0, gravity: 0, size: [7, 12] });
  // Uses the same `end` as the flight below, so the splash comes as the bomb vanishes.
  at(end, () => emit(SPLASH, landing.x, landing.y));
  return (time, dt) => {
    const flown = progress(time, start, end);
    const { x, y } = arcPoint(flown, from, landing, height);
    pose(crust, x, y, 30, during(flown, 1), spin + 6 * time, 0x3a1206);
    // The fiery core sits 2 up and to the left of the dark crust and spins the other way, so the
    // glow seems to shift across a tumbling rock.
    pose(core, x - 2, y - 2, 34, during(flown, 0.95), spin - 9 * time);
    if (during(flown, 1)) stream(trail, x, y, 0, dt);
  };
}
