// A crown of thorns bursts out around the stag, under a turning rune and a pale shield.
import { times } from '../../../../game/core/numbers';
import { EDGES, edgedSprite, leafDef, pollenDef } from '../earthly';
import {
  byDepth,
  dice,
  easeIn,
  fade,
  frameScale,
  IMPACT,
  markGround,
  onEllipse,
  openingBeats,
  type PoseFrame,
  pose,
  poseStretched,
  progress,
  type SuperContext,
  type SuperRecipe,
  springOut,
  TAU,
  together,
} from '../parts';

/**
 * Kept even, because every other thorn starts late: with an odd count two neighbours in the closed
 * ring would rise together.
 */
const THORNS = 10;
const THORN_SCALE = frameScale('ear_shard2', 46);
const GLOW_SCALE = frameScale('fire_tongue', 60);

export const thornstag: SuperRecipe = {
  label: 'Thorn crown + hex shield',
  kit: 'nature',
  duration: 1.6,
  reach: 110,
  anchor: 'caster',
  hollow: 0.55,
  tracks: true,
  make(context) {
    const { reach, at, emit } = context;
    const opening = openingBeats(
      context,
      { frame: 'nat_leaf', size: [14, 20], radius: 0.8 * reach },
      {
        burst: 'nat_burst',
        burstRadius: 1.15 * reach,
        ring: false,
        ringRadius: 0.95 * reach,
        shockAlpha: 0.5,
      },
    );
    const shield = runeShield(context);
    // Sorted before the map, since standingThorn makes the sprites and so the order of the list is
    // the order in which they are made.
    const thorns = byDepth(times(THORNS, (index) => thornOf(context, index))).map((thorn) =>
      standingThorn(context, thorn),
    );
    at(IMPACT, () => {
      emit(leafDef(), 0, 0, 0, 10);
      markGround(context, 'nat_moss', 1.8 * reach, { life: 2, fade: 1, alpha: 0.45 });
    });
    const pollen = pollenDef({ startRadius: [0.4 * reach, 1.1 * reach] });
    at(IMPACT + 0.35, () => emit(pollen, 0, 0, 0, 8));
    return together(opening, shield, ...thorns);
  },
};

function runeShield(context: SuperContext): PoseFrame {
  const { reach, sprite } = context;
  const rune = edgedSprite(context, 'nat_rune', EDGES.nature, 0.35);
  const ring = sprite('sha_ring');
  return (time) => {
    const opened = springOut(progress(time, IMPACT, IMPACT + 0.3));
    // These times count from the start of the super and not from the blow, so that the shield is
    // gone exactly when the duration of 1.6 runs out. The check on opened keeps it hidden before
    // the blow.
    const lasting = opened > 0 ? fade(time, 1.15, 1.6) : 0;
    const pulse = 1 + 0.04 * Math.sin(14 * time);
    // With a reach of 110 the rune opens from about 116 to 192.5 pixels and then breathes by 4
    // percent.
    pose(rune.sprite, 0, 0, 1.75 * reach * (0.6 + 0.4 * opened) * pulse, 0.9 * lasting, 1.1 * time, 0xfff0a0);
    rune.edge();
    const ringAlpha = 0.35 * lasting * (0.8 + 0.2 * Math.sin(9 * time));
    // Turns against the rune and a little slower, and ends larger, at 214.5 pixels, so it frames
    // it.
    pose(ring, 0, 0, 1.95 * reach * (0.5 + 0.5 * opened), ringAlpha, -0.7 * time, 0xd8ff70);
  };
}

/**
 * Settles place and chance without making any sprites, so the thorns can be sorted by depth first.
 */
function thornOf(context: SuperContext, index: number) {
  const angle = (index / THORNS) * TAU + 0.15;
  return {
    at: onEllipse(angle, 0.86 * context.reach, 0.8 * context.reach),
    angle,
    start: IMPACT + 0.03 + 0.05 * (index % 2),
    size: dice(context).between(0.85, 1.15),
  };
}

function standingThorn({ sprite }: SuperContext, thorn: ReturnType<typeof thornOf>): PoseFrame {
  const { at, angle, start, size } = thorn;
  const glow = sprite('fire_tongue');
  const spike = sprite('ear_shard2', 'normal');
  glow.tint = 0xc8ff60;
  spike.tint = 0x7aa848;
  for (const part of [glow, spike]) {
    part.anchor.set(0.5, 0.95);
    // Turns art that is painted upright so that its tip points away from the stag. With the anchor
    // near the foot, each thorn grows outwards from the ring.
    part.rotation = angle + Math.PI / 2;
  }
  return (time) => {
    // Springs up within 0.22 seconds of its own start. All thorns draw back together between 1.05
    // and 1.45, before the shield has quite faded.
    const risen = springOut(progress(time, start, start + 0.22)) * (1 - easeIn(progress(time, 1.05, 1.45)));
    const scale = THORN_SCALE * 1.15 * size;
    // Only the length follows the rise; the width is fixed, so the thorn seems to push out of the
    // ground instead of swelling.
    poseStretched(spike, at.x, at.y, scale, scale * risen, risen > 0.02 ? 1 : 0);
    poseStretched(glow, at.x, at.y, 0.5 * GLOW_SCALE, GLOW_SCALE * risen, 0.35 * risen);
  };
}
