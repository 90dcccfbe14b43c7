// Thorn spikes erupt one after another in a line that runs up to the target.
import { times } from '../../../../game/core/numbers';
import { leafDef, pollenDef } from '../earthly';
import {
  bell,
  byDepth,
  dice,
  easeIn,
  frameScale,
  IMPACT,
  openingBeats,
  type PoseFrame,
  poseStretched,
  progress,
  type SuperContext,
  type SuperRecipe,
  springOut,
  together,
} from '../parts';

const SPIKES = 7;
const LINE_LENGTH = 210;
const SPIKE_SCALE = frameScale('ear_spikes', 74);
const GLOW_SCALE = frameScale('fire_tongue', 80);

export const thornwolf: SuperRecipe = {
  label: 'Thorn spike line',
  kit: 'nature',
  duration: 1.4,
  reach: 120,
  anchor: 'zone',
  hollow: 0.4,
  make(context) {
    const { aim, at, emit, decal } = context;
    const opening = openingBeats(
      context,
      { frame: 'nat_leaf', size: [12, 18], radius: 70 },
      { burst: 'nat_ring', burstRadius: 130, burstSpin: 0.2, ring: false, ringRadius: 70, shockAlpha: 0.5 },
    );
    // Each spike takes its start from its index before the sort, so sorting by depth changes which
    // covers which but not the order in which they erupt.
    const spikes = byDepth(times(SPIKES, (index) => spikeOf(context, index))).map((spike) =>
      eruptingSpike(context, spike),
    );
    at(IMPACT, () => {
      // Centres the moss 94.5 pixels back from the target, near the middle of the line.
      const { x, y } = context.along(-0.45 * LINE_LENGTH);
      decal('nat_moss', x, y, 0.85 * LINE_LENGTH, { life: 2, fade: 1, alpha: 0.42, rotation: aim });
      emit(pollenDef({ startRadius: [0, 60] }), 0, 0, 0, 6);
    });
    return together(opening, ...spikes);
  },
};

/** The farthest rises first. */
function spikeOf(context: SuperContext, index: number) {
  const { between, side } = dice(context);
  // Puts the spikes to the left and right of the line by turns, 8 to 18 pixels off it, so they
  // never stand in a straight row.
  const offset = (index % 2 === 0 ? -1 : 1) * between(8, 18);
  // Index 0 stands 210 pixels back, index 3 about 113 and index 6 about 17, just short of the
  // target. They start 0.045 seconds apart, the first 0.08 before the blow and the last 0.19 after
  // it, and grow larger towards the target.
  return {
    at: context.along(-LINE_LENGTH * (1 - (0.92 * index) / (SPIKES - 1)), offset),
    start: IMPACT - 0.08 + 0.045 * index,
    size: 0.75 + (0.35 * index) / SPIKES + between(0, 0.15),
    flip: side(),
  };
}

function eruptingSpike(context: SuperContext, spike: ReturnType<typeof spikeOf>): PoseFrame {
  const { at, emit, sprite } = context;
  const { start, size, flip } = spike;
  const { x, y } = spike.at;
  const glow = sprite('fire_tongue');
  const thorns = sprite('ear_spikes', 'normal');
  glow.anchor.set(0.5, 0.9);
  // Anchored near the foot, so that stretching the height lifts the points and leaves the base in
  // place.
  thorns.anchor.set(0.5, 0.9);
  glow.tint = 0x9cff50;
  thorns.tint = 0x8cc860;
  at(start + 0.03, () => emit(leafDef({ speed: [80, 170], size: [12, 18] }), x, y - 10, 0, 2));
  return (time) => {
    // Size is already part of risen, so the height must not be multiplied by it again, whereas the
    // width below has to be.
    const risen = size * springOut(progress(time, start, start + 0.16));
    const sunk = easeIn(progress(time, start + 0.7, start + 1));
    const width = 0.9 * flip * SPIKE_SCALE * size;
    // Sinking takes away only 80 percent of the height. The slip of 10 pixels downwards and the
    // falling alpha hide the rest.
    const height = SPIKE_SCALE * risen * (1 - 0.8 * sunk);
    poseStretched(thorns, x, y + 10 * sunk, width, height, risen > 0.02 ? 1 - sunk : 0);
    // The glow lasts 0.5 seconds and is over before the spike begins to sink at 0.7.
    const glowAlpha = 0.45 * bell(progress(time, start, start + 0.5));
    poseStretched(glow, x, y, 0.7 * GLOW_SCALE * size, GLOW_SCALE * risen * (1 - sunk), glowAlpha);
  };
}
