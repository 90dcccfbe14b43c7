// Two scythes of light sweep across the aim, and a toxic cloud drifts after them.
import { EDGES, edgedRibbon, edgedSprite, leafDef, poisonCloud, pollenDef } from '../earthly';
import {
  during,
  type EmitterDef,
  easeIn,
  easeOut,
  fade,
  fillCap,
  IMPACT,
  openingBeats,
  type PoseFrame,
  polar,
  pose,
  progress,
  type SuperContext,
  type SuperRecipe,
  together,
  WHITE,
} from '../parts';

const SCYTHE_POINTS = 18;

/**
 * Carries no rate of its own. The recipe adds one before it streams them.
 */
const SPORES: EmitterDef = {
  frames: 'glow',
  life: [0.5, 0.9],
  speed: [60, 180],
  spread: 1.1,
  startRadius: [30, 60],
  drag: 1.5,
  lift: 30,
  size: [8, 16],
  colours: [WHITE, 0xd8ff70, 0x80c030],
  alpha: [0, 0, 0.2, 0.9, 1, 0],
  scale: [0, 0.3, 0.4, 1, 0.9, 1.2, 1, 0],
};

export const leafmantis: SuperRecipe = {
  label: 'Twin scythes + toxic cloud',
  kit: 'nature',
  duration: 1.5,
  reach: 170,
  anchor: 'caster',
  hollow: 0.4,
  tracks: true,
  make(context) {
    const { aim, reach, at, emit, decal, stream } = context;
    const opening = openingBeats(
      context,
      { frame: 'nat_leaf', size: [12, 18], radius: 0.5 * reach },
      {
        burst: 'nat_burst',
        burstRadius: 0.6 * reach,
        ring: false,
        ringRadius: 0.55 * reach,
        shockAlpha: 0.35,
      },
    );
    const scythes = [scythe(context, 0), scythe(context, 1)];
    const burst = flyingBurst(context);
    const cloud = poisonCloud([0xe0ff90, 0x9ad040, 0x6a9a30], {
      life: [0.9, 1.25],
      speed: [90, 170],
      startRadius: [20, 40],
      size: [56, 82],
    });
    // The first and larger part of the cloud leaves with the leaves and the moss. Four more puffs
    // from the same definition follow at 0.3 seconds, which keeps the cloud thick behind the
    // scythes.
    at(IMPACT + 0.08, () => {
      emit(cloud, 0, 0, aim, 7);
      emit(leafDef({ spread: 1.2, speed: [180, 300] }), 0, 0, aim, 8);
      const { x, y } = context.along(0.65 * reach);
      decal('nat_moss', x, y, reach, { life: 1.8, fade: 1, alpha: 0.4, rotation: aim });
    });
    const pollen = pollenDef({ spread: 1.1, speed: [60, 160], startRadius: [40, 80] });
    at(IMPACT + 0.2, () => emit(pollen, 0, 0, aim, 10));
    at(IMPACT + 0.3, () => emit(cloud, 0, 0, aim, 4));
    const spores = { ...SPORES, rate: 14 };
    return together(opening, ...scythes, burst, (time, dt) => {
      // Spores trickle out only between 0.15 and 1 second after the blow, along the aim.
      if (time > IMPACT + 0.15 && time < IMPACT + 1) stream(spores, 0, 0, aim, dt);
    });
  },
};

/**
 * The two scythes are mirror images about the aim, and the second starts 0.06 seconds after the
 * first.
 */
function scythe(context: SuperContext, which: 0 | 1): PoseFrame {
  const { aim, reach } = context;
  const { light, dark, move } = edgedRibbon(context, SCYTHE_POINTS, EDGES.nature);
  light.view.tint = which === 0 ? 0xc8ff70 : 0xf0ffb0;
  const side = which === 0 ? 1 : -1;
  const start = IMPACT + 0.06 * which;
  return (time) => {
    const swept = easeOut(progress(time, start - 0.02, start + 0.2));
    for (let index = 0; index < SCYTHE_POINTS; index++) {
      const share = index / (SCYTHE_POINTS - 1);
      // Point 0 stays 0.9 radians to one side of the aim while the last point sweeps across to 0.9
      // on the other. The middle point ends exactly on the aim, where the two blades cross.
      const angle = aim + side * (1.8 * share * swept - 0.9);
      // Bends the blade outwards: with a reach of 170 its ends lie 76.5 pixels from the caster and
      // its middle 136.
      move(index, polar(angle, reach * (0.45 + 0.35 * Math.sin(Math.PI * share))));
    }
    // Both ribbons widen with the sweep, from 8 to 30 pixels and from 12 to 38, so the dark rim
    // grows from 2 to 4 on each side.
    light.width(8 + 22 * swept);
    dark.width(12 + 26 * swept);
    // The sweep is over 0.2 seconds after the start, so the blade begins to fade only once it has
    // come to rest. The dark ribbon follows this alpha.
    light.view.alpha = swept > 0.02 ? fade(time, start + 0.22, start + 0.5) : 0;
    dark.view.alpha = 0.4 * light.view.alpha;
  };
}

/**
 * Carries a burst along the aim in the wake of the scythes.
 */
function flyingBurst(context: SuperContext): PoseFrame {
  const { reach } = context;
  const { sprite, edge } = edgedSprite(context, 'nat_burst', EDGES.nature, 0.3);
  return (time) => {
    const flown = progress(time, IMPACT + 0.04, IMPACT + 0.6);
    // With a reach of 170 it travels from 51 to 144.5 pixels out and slows down on the way.
    const { x, y } = context.along(reach * (0.3 + 0.55 * easeOut(flown)));
    const alpha = during(flown, fillCap(0.8 * (1 - easeIn(flown)), 0.8 * reach));
    // Grows from 0.4 to 0.8 of the reach as it flies. The second value is also what fillCap is
    // given above, so change them together.
    pose(sprite, x, y, 0.8 * reach * (0.5 + 0.5 * easeOut(flown)), alpha, -5 * time);
    edge();
  };
}
