// Rings of heat ripple out, dark haze billows, and ash and embers drift down.
import { times } from '../../../../game/core/numbers';
import {
  bell,
  during,
  type EmitterDef,
  easeOut,
  emberDef,
  FILL_MAX,
  flatten,
  IMPACT,
  openingBeats,
  type PoseFrame,
  pose,
  progress,
  type SuperContext,
  type SuperRecipe,
  smokeDef,
  smooth,
  together,
} from '../parts';

/**
 * Has no `startRadius`, because that depends on the reach of the super; `make` adds it to a copy
 * and leaves this shared definition alone.
 */
const ASH: EmitterDef = {
  frames: ['smoke_b', 'smoke_c'],
  blend: 'normal',
  layer: 'normal',
  life: [1, 1.4],
  speed: [6, 26],
  gravity: 46,
  drag: 1,
  spin: [-5, 5],
  size: [14, 22],
  colours: [0x4a4a50, 0x2a2a2e],
  alpha: [0, 0, 0.15, 0.95, 0.8, 0.85, 1, 0],
};

export const ashblaze: SuperRecipe = {
  label: 'Heat-haze + ash fall',
  kit: 'fire',
  duration: 1.75,
  reach: 140,
  anchor: 'caster',
  hollow: 0.4,
  // Sprites and timed emissions are set up once here. The function returned at the end takes the
  // time and poses everything from it.
  make(context) {
    const { kit, reach, at, emit } = context;
    const rings = times(3, (index) => heatRing(context, index));
    // The opening draws no ring of its own, as `heatRing` supplies three.
    const opening = openingBeats(
      context,
      { frame: 'fire_embers', size: [12, 20], radius: 0.6 * reach },
      {
        burst: 'fire_burst',
        burstRadius: 0.55 * reach,
        ring: false,
        ringRadius: 0.6 * reach,
        shockAlpha: 0.3,
      },
    );
    const glow = emberGlow(context);
    // With a reach of 140 the ash starts anywhere up to 133 from its emitting point, so it falls
    // over the whole area and not from one spot.
    const ash = { ...ASH, startRadius: [0, 0.95 * reach] } as const;
    const embers = emberDef({
      life: [0.6, 1],
      speed: [6, 30],
      startRadius: [0, 0.9 * reach],
      lift: -20,
      gravity: 40,
      size: [8, 14],
    });
    const haze = smokeDef(kit, {
      life: [1, 1.4],
      speed: [30, 60],
      startRadius: [0.3 * reach, 0.6 * reach],
      lift: 14,
      size: [64, 92],
      colours: [0x2a2a30, 0x5a5a62],
      alpha: [0, 0, 0.15, 0.3, 0.7, 0.24, 1, 0],
    });
    // Negative y is up, so with a reach of 140 the ash starts around a point 105 above the caster
    // and the embers around one 98 above. It is called twice, for 22 flakes of ash and 9 embers in
    // all.
    const ashFall = (ashes: number, embersCount: number) => {
      emit(ash, 0, -0.75 * reach, 0, ashes);
      emit(embers, 0, -0.7 * reach, 0, embersCount);
    };
    at(IMPACT, () => emit(haze, 0, 0, 0, 12));
    at(IMPACT + 0.02, () => ashFall(12, 5));
    at(IMPACT + 0.15, () => emit(haze, 0, -10, 0, 6));
    at(IMPACT + 0.3, () => ashFall(10, 4));
    const shimmer = context.shimmer(14);
    return together(opening, ...rings, glow, (time) => shimmer(bell(progress(time, IMPACT, IMPACT + 1.4))));
  },
};

function heatRing({ reach, sprite }: SuperContext, index: number): PoseFrame {
  const ring = sprite('shock_ring');
  ring.tint = index === 0 ? 0xffd0a0 : 0xffb070;
  // The rings set off 0.16 seconds apart. The third starts at IMPACT + 0.32 and is gone at IMPACT
  // + 0.97.
  const start = IMPACT + 0.16 * index;
  return (time) => {
    const widened = progress(time, start, start + 0.65);
    // With a reach of 140 a ring widens from 84 to 294 across.
    const size = 2 * reach * (0.3 + 0.75 * easeOut(widened));
    // `during` hides the ring before its start and after its end; in between, alpha sinks from
    // 0.75 to 0 as the ring widens.
    pose(ring, 0, 0, size, during(widened, 0.75 * (1 - smooth(widened))), 0.5 * time);
    // Has to follow `pose`, which sets the size afresh on each frame and would undo the
    // flattening.
    flatten(ring, 0.9);
  };
}

function emberGlow({ sprite }: SuperContext): PoseFrame {
  const glow = sprite('glow');
  return (time) => {
    // Shrinks from 110 to 66 while the bell curve below brings the light up and down again.
    const size = 110 * (1 - 0.4 * progress(time, IMPACT, IMPACT + 0.7));
    pose(glow, 0, -14, size, FILL_MAX * bell(progress(time, IMPACT - 0.05, IMPACT + 0.7)), 0, 0xff7a2a);
  };
}
