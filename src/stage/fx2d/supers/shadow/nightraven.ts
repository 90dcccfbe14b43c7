// Feathers are sucked into a spinning vortex that collapses, and dark wisps burst out of it.
import { EDGES, edgedSprite, leafDef, voidShardDef, wispDef } from '../earthly';
import {
  bell,
  easeIn,
  easeOut,
  fillCap,
  IMPACT,
  openingBeats,
  type PoseFrame,
  pose,
  progress,
  type SuperContext,
  type SuperRecipe,
  smokeDef,
  together,
} from '../parts';

export const nightraven: SuperRecipe = {
  label: 'Feather vortex',
  kit: 'shadow',
  duration: 1.35,
  reach: 150,
  anchor: 'zone',
  hollow: 0.42,
  make(context) {
    const { kit, reach, at, emit } = context;
    const opening = openingBeats(
      context,
      { frame: 'sha_shard', size: [12, 18], radius: 0.7 * reach },
      {
        burst: 'sha_wisps',
        burstRadius: 0.75 * reach,
        ring: false,
        ringRadius: 0.7 * reach,
        shockAlpha: 0.5,
      },
    );
    const vortex = featherVortex(context);
    const flash = collapseFlash(context);
    // Negative speeds draw the feathers inwards. With a reach of 150 they start 120 to 172.5 out
    // and move at 240 to 330: one from 120 at 240 needs 0.5 to reach the middle, the shortest life
    // given here. Drag, gravity and lift are zero so that nothing bends or slows the path.
    const feathers = leafDef({
      frames: 'sha_shard',
      layer: 'add',
      life: [0.5, 0.7],
      speed: [-1.6 * reach, -2.2 * reach],
      startRadius: [0.8 * reach, 1.15 * reach],
      drag: 0,
      gravity: 0,
      lift: 0,
      size: [18, 26],
      aligned: true,
      stretch: 0.002,
      colours: [0xf0d8ff, 0xb070ff, 0x6030c0],
      alpha: [0, 0, 0.15, 1, 0.8, 1, 1, 0],
      scale: [0, 1, 1, 0.5],
    });
    const smoke = smokeDef(kit, {
      size: [50, 70],
      colours: [0x4a2a70, 0x201030],
      alpha: [0, 0, 0.15, 0.3, 1, 0],
    });
    // The first ten feathers set off before IMPACT, so they are already on their way in as the
    // vortex opens; ten more follow 0.14 later.
    at(IMPACT - 0.12, () => emit(feathers, 0, 0, 0, 10));
    at(IMPACT + 0.02, () => emit(feathers, 0, 0, 0, 10));
    // Falls in the last quarter of the collapse, which runs from 0.3 to 0.5 after IMPACT, and just
    // after the flash begins at 0.42.
    at(IMPACT + 0.45, () => {
      emit(wispDef({ startRadius: [10, 40], speed: [40, 110] }), 0, 0, 0, 6);
      emit(voidShardDef({ speed: [140, 260] }), 0, 0, 0, 10);
      emit(smoke, 0, -10, 0, 4);
    });
    return together(opening, vortex, flash);
  },
};

function featherVortex(context: SuperContext): PoseFrame {
  const { sprite, edge } = edgedSprite(context, 'sha_vortex', EDGES.shadow, 0.4);
  // Cold as the night, where voidwyrm's rift glows.
  sprite.tint = 0x9fb0ff;
  return (time) => {
    const grown = easeOut(progress(time, IMPACT - 0.1, IMPACT + 0.15));
    const collapsed = progress(time, IMPACT + 0.3, IMPACT + 0.5);
    // Full size is 285 for a reach of 150. The collapse takes away 92 percent, which leaves 22.8
    // when the vortex is switched off.
    const size = 1.9 * context.reach * grown * (1 - 0.92 * easeIn(collapsed));
    const shows = grown > 0 && collapsed < 1;
    // The alpha depends on the size through fillCap, never exceeds 0.75, and is 0 before the
    // vortex grows and once it has collapsed.
    const alpha = shows ? Math.min(0.75, fillCap(0.95, size) * 2.2 * (1 - 0.3 * collapsed)) : 0;
    // The floor of 1 keeps the size above zero while grown is 0. The spin factor goes from 5 to 19
    // and multiplies the whole elapsed time, so during the collapse the vortex whirls even faster
    // than the factor alone suggests.
    pose(sprite, 0, 0, Math.max(1, size), alpha, -time * (5 + 14 * collapsed));
    edge();
  };
}

function collapseFlash({ kit, sprite }: SuperContext): PoseFrame {
  const flash = sprite('glow');
  return (time) => {
    // Size and alpha share this one curve, so the glow is invisible at its smallest, 40, and
    // strongest at its largest.
    const swell = bell(progress(time, IMPACT + 0.42, IMPACT + 0.7));
    pose(flash, 0, 0, 40 + 120 * swell, 0.8 * swell, 0, kit.mid);
  };
}
