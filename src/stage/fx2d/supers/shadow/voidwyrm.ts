// A rift tears open ahead of the wyrm and draws the light in.
import { contextAt, EDGES, edgedSprite, wispDef } from '../earthly';
import {
  type EmitterDef,
  easeIn,
  easeOut,
  IMPACT,
  openingBeats,
  type Point,
  type PoseFrame,
  pose,
  poseBox,
  progress,
  type SuperContext,
  type SuperRecipe,
  smooth,
  together,
  WHITE,
} from '../parts';

const DISTANCE = 190;

export const voidwyrm: SuperRecipe = {
  label: 'Space rift tear',
  kit: 'shadow',
  duration: 1.5,
  reach: 180,
  anchor: 'zone',
  make(caster) {
    const rift = caster.along(DISTANCE);
    // Moves the origin for emissions to the rift, so they can use 0, 0. The vortex and the tear
    // take the point as an argument, since they pose their sprites at explicit coordinates.
    const context = contextAt(caster, rift);
    const { reach, at, emit } = context;
    const opening = openingBeats(
      context,
      { frame: 'sha_shard', size: [14, 20], radius: 0.6 * reach },
      { burst: 'sha_ring', burstRadius: 0.7 * reach, ring: false, ringRadius: 0.85 * reach, shockAlpha: 0.4 },
    );
    const vortex = riftVortex(context, rift);
    const tear = cracklingTear(context, rift);
    // The speeds are negative, so the particles fly towards the rift: for a reach of 180 they
    // start 153 to 198 out and move at 396 to 504. One from 198 at 396 takes 0.5, the longest life
    // given.
    const inflow: EmitterDef = {
      frames: ['glow', 'sha_shard'],
      life: [0.35, 0.5],
      speed: [-2.2 * reach, -2.8 * reach],
      startRadius: [0.85 * reach, 1.1 * reach],
      aligned: true,
      stretch: 0.003,
      size: [12, 20],
      colours: [WHITE, 0xe080ff, 0x8a30e0],
      alpha: [0, 0, 0.2, 1, 1, 0.3],
    };
    // Five bursts of seven, the last at IMPACT + 0.4, well before the rift starts to close at
    // 0.75.
    for (let index = 0; index < 5; index++) at(IMPACT + 0.1 * index, () => emit(inflow, 0, 0, 0, 7));
    // The wisps escape from the middle just after the closing has begun.
    at(IMPACT + 0.8, () => emit(wispDef({ startRadius: [0, 30], speed: [30, 90] }), 0, 0, 0, 5));
    return together(opening, vortex, tear);
  },
};

/**
 * Vortex and tear both take their opening from here and their closing from the function below.
 * Change the times there, so that the two stay in step.
 */
function opened(time: number): number {
  return easeOut(progress(time, IMPACT, IMPACT + 0.25));
}

/**
 * Left without easing on purpose of its two uses: callers apply easeIn to it for the size and
 * smooth for the alpha.
 */
function closed(time: number): number {
  return progress(time, IMPACT + 0.75, IMPACT + 1.05);
}

function riftVortex(context: SuperContext, { x, y }: Point): PoseFrame {
  const { sprite, edge } = edgedSprite(context, 'sha_vortex', EDGES.shadow, 0.45);
  return (time) => {
    const open = opened(time);
    // For a reach of 180 the vortex starts at 115.2, opens to 288 and has shrunk to 144 by the
    // time it is gone.
    const size = 1.6 * context.reach * (0.4 + 0.6 * open) * (1 - 0.5 * easeIn(closed(time)));
    // The alpha is held at 0.7 once open passes about 0.93, and the closing then takes it to 0.
    pose(sprite, x, y, size, Math.min(0.7, 0.75 * open) * (1 - smooth(closed(time))), -4 * time);
    edge();
  };
}

/** Lies across the aim. */
function cracklingTear(context: SuperContext, { x, y }: Point): PoseFrame {
  const { aim, kit, reach } = context;
  const { sprite: tear, edge } = edgedSprite(context, 'storm_bolt', EDGES.shadow, 0.6);
  const second = context.sprite('storm_bolt2');
  tear.tint = 0xffc8ff;
  second.tint = kit.mid;
  return (time) => {
    const open = opened(time);
    // A fast shiver of at most 0.04 radians. It is added to one bolt and subtracted from the
    // other, so the two scissor against each other.
    const trembling = 0.04 * Math.sin(50 * time);
    // The tear grows to 270 for a reach of 180 and closes to a tenth of that, much further than
    // the vortex shrinks.
    const length = 1.5 * reach * open * (1 - 0.9 * easeIn(closed(time)));
    const alpha = open > 0 ? 0.95 * (1 - smooth(closed(time))) : 0;
    // The floor of 5 keeps the box from collapsing to no length while open is 0; the alpha is 0 at
    // that time, so the stub is not seen.
    poseBox(tear, x, y, Math.max(5, length), 50 * (0.6 + 0.4 * open), alpha);
    // poseBox is given no angle, so the rotation is set separately, and before edge() so that the
    // sprite is complete when the edge is updated.
    tear.rotation = aim + Math.PI / 2 + trembling;
    edge();
    // The second bolt is a tenth shorter, thinner and fainter, and has no edge of its own.
    poseBox(second, x, y, Math.max(5, 0.9 * length), 36, 0.7 * alpha);
    second.rotation = aim + Math.PI / 2 - trembling;
  };
}
