// Two claws rake across the target, a ring implodes, and shards fly out.
import { EDGES, edgedSprite, voidShardDef, wispDef } from '../earthly';
import {
  during,
  easeIn,
  easeOut,
  fade,
  IMPACT,
  openingBeats,
  type PoseFrame,
  pose,
  progress,
  type SuperContext,
  type SuperRecipe,
  smooth,
  together,
  WHITE,
} from '../parts';

export const shadowpanther: SuperRecipe = {
  label: 'Claw rake + void implosion',
  kit: 'shadow',
  duration: 1.2,
  reach: 140,
  anchor: 'zone',
  hollow: 0.42,
  make(context) {
    const { aim, reach, at, emit } = context;
    const opening = openingBeats(
      context,
      { frame: 'sha_shard', size: [12, 18], radius: 0.7 * reach },
      { burst: 'flare', burstRadius: 90, ring: false, ringRadius: 0.8 * reach, shockAlpha: 0.4 },
    );
    // The second claw starts 0.05 before the first has finished, so the strokes cross. It is a
    // little smaller, mirrored and tinted.
    const claws = [
      clawRake(context, { start: IMPACT - 0.04, end: IMPACT + 0.12, size: 1.9, side: 1, tint: WHITE }),
      clawRake(context, { start: IMPACT + 0.07, end: IMPACT + 0.2, size: 1.7, side: -1, tint: 0xffd8ff }),
    ];
    const ring = implodingRing(context);
    at(IMPACT + 0.05, () => emit(voidShardDef(), 0, 0, aim, 10));
    // Timed to the moment the ring has finished closing, so the shards seem to be thrown out by
    // the implosion.
    at(IMPACT + 0.5, () => {
      emit(voidShardDef({ speed: [240, 400] }), 0, 0, 0, 14);
      emit(wispDef({ startRadius: [20, 60] }), 0, 0, 0, 4);
    });
    return together(opening, ...claws, ring);
  },
};

interface Rake {
  start: number;
  /**
   * The claw stops moving and growing here; its fade begins 0.02 or 0.03 later, depending on the
   * side.
   */
  end: number;
  /** Of the reach. */
  size: number;
  /** -1 mirrors the claw. */
  side: number;
  tint: number;
}

function clawRake(context: SuperContext, { start, end, size, side, tint }: Rake): PoseFrame {
  const { sprite, edge } = edgedSprite(context, 'sha_claws', EDGES.shadow, 0.45);
  // The first claw fades from 0.15 to 0.45 after IMPACT, the second from 0.22 to 0.52.
  const fadeStart = end + (side > 0 ? 0.03 : 0.02);
  return (time) => {
    const raked = progress(time, start, end);
    const { x, y } = context.along(30 * raked);
    // Without the test on raked the claw could be seen waiting before its start, as fade covers
    // only the end.
    const alpha = raked > 0 ? fade(time, fadeStart, fadeStart + 0.3) : 0;
    const rotation = context.aim + 0.25 * side;
    // For the first claw and a reach of 140, the size goes from about 160 to 266 during the
    // stroke.
    pose(sprite, x, y, size * context.reach * (0.6 + 0.4 * easeOut(raked)), alpha, rotation, tint);
    // This multiplies the scale in place, so it relies on pose setting the size anew just before.
    // Placed above pose the mirroring would be lost, and without a fresh scale a side of -1 would
    // flip the claw on every frame.
    sprite.scale.x *= side;
    edge();
  };
}

function implodingRing(context: SuperContext): PoseFrame {
  const { sprite, edge } = edgedSprite(context, 'sha_ring', EDGES.shadow, 0.3);
  return (time) => {
    const closed = progress(time, IMPACT + 0.2, IMPACT + 0.5);
    // The ring fades in over the first third of the closing, which is 0.1 of time.
    const alpha = during(closed, 0.9 * smooth(Math.min(1, 3 * closed)));
    // The ring shrinks to a fifth of its width, from 308 to 61.6 for a reach of 140, slowly at
    // first and then in a rush.
    pose(sprite, 0, 0, 2.2 * context.reach * (1 - 0.8 * easeIn(closed)), alpha, 3 * time);
    edge();
  };
}
