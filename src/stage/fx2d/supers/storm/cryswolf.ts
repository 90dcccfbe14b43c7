// Three rings of a howl burst outwards with shards of ice, while frosty arcs sweep at the target.
import { times } from '../../../../game/core/numbers';
import { iceMist, iceSparkles } from '../ice';
import {
  bell,
  dice,
  during,
  easeOut,
  IMPACT,
  openingBeats,
  type PoseFrame,
  polar,
  pose,
  progress,
  type SuperContext,
  type SuperRecipe,
  shade,
  smooth,
  TAU,
  together,
  WHITE,
} from '../parts';

/**
 * Shards are dealt out to the three rings by index % 3, so nine gives each ring three.
 */
const SHARDS = 9;
const ARC_POINTS = 12;

export const cryswolf: SuperRecipe = {
  label: 'Howl rings + crystal shards',
  kit: 'frost',
  duration: 1.4,
  reach: 160,
  anchor: 'caster',
  hollow: 0.42,
  make(context) {
    const { kit, reach, at, emit } = context;
    const opening = openingBeats(
      context,
      { frame: 'ice_sparkle', size: [14, 22], radius: 0.6 * reach },
      { burst: 'ice_burst', burstRadius: 0.7 * reach, ring: false, ringRadius: reach, shockAlpha: 0.45 },
    );
    const rings = times(3, (index) => howlRing(context, index));
    const arcs = times(3, (index) => frostArc(context, index));
    const shards = times(SHARDS, (index) => ridingShard(context, index));
    const mist = iceMist(
      { life: [0.8, 1.1], speed: [60, 110], startRadius: [20, 40], size: [50, 76] },
      0.26,
      1.4,
    );
    at(IMPACT, () => emit(mist, 0, 0, 0, 6));
    at(IMPACT + 0.3, () => emit(iceSparkles(kit, [0.3 * reach, reach], [14, 24]), 0, 0, 0, 7));
    return together(opening, ...rings, ...arcs, ...shards);
  },
};

/**
 * The one clock for a ring and the shards riding on it. Rings start 0.13 seconds apart and widen
 * for 0.6, so the third runs from IMPACT + 0.26 to IMPACT + 0.86.
 */
function ringProgress(time: number, ring: number): number {
  const start = IMPACT + 0.13 * ring;
  return progress(time, start, start + 0.6);
}

/** As a share of the reach. */
function ringRadius(widened: number): number {
  // Goes from 0.2 to 1.05, which for a reach of 160 means 32 to 168 pixels.
  return 0.2 + 0.85 * easeOut(widened);
}

function howlRing({ kit, reach, sprite }: SuperContext, index: number): PoseFrame {
  const ring = sprite('storm_ring');
  const shock = sprite('shock_ring');
  // Follows the staggered start, leaving neighbouring rings 1.17 radians apart so their patterns
  // don't line up.
  const firstTurn = 9 * (IMPACT + 0.13 * index);
  return (time) => {
    const widened = ringProgress(time, index);
    // pose takes a full width, so the radius is doubled here. ridingShard uses the same radius
    // undoubled to place its sprites.
    const size = 2 * reach * ringRadius(widened);
    const lasting = during(widened, 1 - smooth(widened));
    pose(ring, 0, 0, size, 0.85 * lasting, 0.8 * time + firstTurn, 0xe0f6ff);
    pose(shock, 0, 0, 1.02 * size, 0.4 * lasting, 0, kit.mid);
  };
}

function frostArc({ aim, reach, ribbon }: SuperContext, index: number): PoseFrame {
  const arc = ribbon('streak', ARC_POINTS, 14);
  arc.view.tint = index === 1 ? WHITE : 0xa8e4ff;
  const start = IMPACT + 0.1 * index;
  return (time) => {
    const swept = progress(time, start, start + 0.55);
    // Each arc travels from 0.4 to 1.2 of the reach, 64 to 192 pixels, and so ends beyond the
    // rings.
    const radius = reach * (0.4 + 0.8 * easeOut(swept));
    for (let point = 0; point < ARC_POINTS; point++) {
      // Centres the points on the aim. The span narrows from 1.25 to 0.95 radians on the way: the
      // first point starts at aim - 0.625 and the last at aim + 0.625.
      const angle = aim + (point / (ARC_POINTS - 1) - 0.5) * (1.25 - 0.3 * swept);
      const { x, y } = polar(angle, radius);
      arc.move(point, x, y);
    }
    // Replaces the width given at creation on each frame, thinning the arc from 23 to 5.
    arc.width(18 * (1 - swept) + 5);
    arc.view.alpha = during(swept, 0.95 * (1 - smooth(swept)));
  };
}

function ridingShard(context: SuperContext, index: number): PoseFrame {
  const { about, between } = dice(context);
  // Nine sectors of about 0.7 radians each, with at most 0.3 added, so a shard stays inside its
  // own sector and the circle has no big gaps.
  const angle = (index / SHARDS) * TAU + between(0, 0.3);
  const spin = about(4);
  const size = 40 * between(0.8, 1.2);
  const under = context.sprite('ice_shards', 'normal');
  const shard = context.sprite('ice_shards');
  return (time) => {
    // Neighbouring shards ride different rings, so each ring carries its three spread around the
    // circle.
    const widened = ringProgress(time, index % 3);
    const { x, y } = polar(angle, context.reach * ringRadius(widened), 0.9);
    // One bell drives both size and alpha, so a shard is largest and brightest midway and gone at
    // either end.
    const swell = bell(widened);
    pose(shard, x, y, size * (0.4 + 0.6 * swell), 0.8 * swell, angle + spin * time);
    // Comes after the pose because the dark copy is shaded from the shard as it stands in this
    // frame.
    shade(under, shard, 0x123a7a, 0.45);
  };
}
