// A lumpy ring of mud splashes out and wobbles as it spreads.
import { dustDef } from '../earthly';
import {
  type EmitterDef,
  easeOut,
  fade,
  flatten,
  IMPACT,
  markGround,
  openingBeats,
  type PoseFrame,
  pose,
  progress,
  type SuperContext,
  type SuperRecipe,
  together,
} from '../parts';

export const mudgolem: SuperRecipe = {
  label: 'Lumpy sludge ring',
  kit: 'earth',
  duration: 1.5,
  reach: 160,
  anchor: 'zone',
  hollow: 0.42,
  make(context) {
    const { reach, at, emit } = context;
    const opening = openingBeats(
      context,
      { size: [12, 18], radius: 0.6 * reach },
      {
        burst: 'water_spray',
        burstRadius: 0.6 * reach,
        burstTint: 0xb08a50,
        ring: false,
        ringRadius: 0.5 * reach,
        shockAlpha: 0.35,
      },
    );
    // The ring sets off at the impact itself; the splash below follows 0.06 seconds later, out of
    // mud that is already moving.
    const ring = mudRing(context);
    const dust = dustDef({ startRadius: [0.5 * reach, 0.9 * reach], colours: [0xd8c098, 0xa08458] });
    at(IMPACT + 0.06, () => {
      emit(sludge(reach), 0, 0, 0, 12);
      emit(drops(reach), 0, 0, 0, 10);
      emit(dust, 0, 0, 0, 6);
      // Two marks lie over each other, a wide crack and a fainter, narrower splash that is gone
      // sooner.
      markGround(context, 'ear_crack', 1.9 * reach, { life: 2.2, fade: 1.1, alpha: 0.35 });
      markGround(context, 'water_spray', 1.6 * reach, { life: 2, fade: 1, alpha: 0.18 });
    });
    return together(opening, ring);
  },
};

/**
 * Clods that are thrown up and pulled down again, the gravity working against the lift. Normal
 * blending matters for them: brown added as light could only brighten the ground, not cover it.
 */
function sludge(reach: number): EmitterDef {
  return {
    frames: 'smoke_c',
    blend: 'normal',
    layer: 'normal',
    life: [0.5, 0.75],
    speed: [160, 280],
    startRadius: [0.3 * reach, 0.5 * reach],
    lift: 140,
    gravity: 560,
    drag: 0.4,
    spin: [-5, 5],
    size: [26, 40],
    colours: [0x9a7a48, 0x6a4c28],
    alpha: [0, 1, 0.8, 1, 1, 0],
    scale: [0, 0.6, 0.85, 1, 1, 1.3],
  };
}

/**
 * Finer spatter to go with the clods. It has a shorter life and no drag, and may start further
 * out, up to 0.6 of the reach instead of 0.5.
 */
function drops(reach: number): EmitterDef {
  return {
    frames: 'glow',
    blend: 'normal',
    layer: 'normal',
    life: [0.4, 0.6],
    speed: [140, 260],
    startRadius: [0.3 * reach, 0.6 * reach],
    lift: 120,
    gravity: 520,
    size: [8, 14],
    colours: [0xd8c098, 0x8a6a40],
    alpha: [0, 0.9, 1, 0],
  };
}

/**
 * Builds the ring from three layers: dust beneath the idea of a rim, dark mud, and a lighter shine
 * of the same foam frame.
 */
function mudRing({ reach, sprite }: SuperContext): PoseFrame {
  const dust = sprite('ear_dustring', 'normal');
  const mud = sprite('water_foam', 'normal');
  const shine = sprite('water_foam');
  return (time) => {
    const widened = progress(time, IMPACT, IMPACT + 0.55);
    // Fades from 0.45 on, while the ring still widens until 0.55, so it does not stand still at
    // full strength. The check on widened hides it before the impact.
    const lasting = widened > 0 ? fade(time, IMPACT + 0.45, IMPACT + 1.1) : 0;
    // Swells and shrinks the ring by 5 percent, three to four times a second.
    const wobble = 1 + 0.05 * Math.sin(22 * time);
    // The wobble is part of the common size, so all three layers shake together. With a reach of
    // 160 the size grows from 86 to 344, give or take the wobble.
    const size = 2.15 * reach * (0.25 + 0.75 * easeOut(widened)) * wobble;
    pose(dust, 0, 0, size, 0.9 * lasting, 0.8 * time, 0xa89070);
    pose(mud, 0, 0, 0.95 * size, 0.55 * lasting, -1.2 * time, 0x7a5a30);
    // Mud and shine turn at the same rate, which keeps the light on the same lumps; the dust turns
    // the other way.
    pose(shine, 0, 0, 0.92 * size, 0.35 * lasting, -1.2 * time, 0xa89060);
    // Has to follow the poses, which give each ring an even size again every moment.
    for (const ring of [dust, mud, shine]) flatten(ring, 0.82);
  };
}
