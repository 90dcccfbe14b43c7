// A black hole opens ahead of the caster, swallows light from all around, and bursts.
import { contextAt, EDGES, edgedSprite, voidShardDef } from '../earthly';
import {
  bell,
  type EmitterDef,
  easeIn,
  easeOut,
  FILL_MAX,
  flatten,
  IMPACT,
  openingBeats,
  type Point,
  type PoseFrame,
  pose,
  progress,
  type Sprite,
  type SuperContext,
  type SuperRecipe,
  together,
  WHITE,
} from '../parts';

/**
 * How far ahead of the caster the hole opens, in absolute units; it does not scale with the reach.
 */
const DISTANCE = 160;

export const voidgale: SuperRecipe = {
  label: 'Black hole accretion ring',
  kit: 'shadow',
  duration: 1.6,
  reach: 170,
  anchor: 'zone',
  make(caster) {
    const hole = caster.along(DISTANCE);
    // Emissions at 0, 0 through this context belong to the hole. The sprites in accretion are
    // posed at explicit coordinates, so the same point is handed over there too.
    const context = contextAt(caster, hole);
    const { kit, reach, at, emit } = context;
    const opening = openingBeats(
      context,
      { size: [10, 16], radius: 0.6 * reach },
      { burst: 'flare', burstRadius: 0.5 * reach, ring: false, ringRadius: 0.9 * reach, shockAlpha: 0.4 },
    );
    const blackHole = accretion(context, hole);
    // Negative speeds pull the streaks inwards. For a reach of 170 they start 153 to 195.5 out and
    // move at 340 to 442, so one from 153 at 340 arrives after 0.45, within the range of lives.
    const inflow: EmitterDef = {
      frames: 'storm_streak',
      life: [0.35, 0.5],
      speed: [-2 * reach, -2.6 * reach],
      startRadius: [0.9 * reach, 1.15 * reach],
      aligned: true,
      size: [30, 46],
      colours: [WHITE, kit.mid, kit.deep],
      alpha: [0, 0, 0.25, 1, 1, 0],
    };
    // Six bursts of five, from IMPACT to IMPACT + 0.5, look like one steady inflow.
    for (let index = 0; index < 6; index++) at(IMPACT + 0.1 * index, () => emit(inflow, 0, 0, 0, 5));
    // Leaves together with the start of the flash in accretion, while the hole is closing; keep
    // the two times equal.
    at(IMPACT + 1, () => emit(voidShardDef({ speed: [220, 380] }), 0, 0, 0, 14));
    return together(opening, blackHole);
  },
};

function accretion(context: SuperContext, { x, y }: Point): PoseFrame {
  const { kit, reach, sprite } = context;
  const vortex = sprite('sha_vortex');
  const core = sprite('smoke_a', 'normal');
  const ring = edgedSprite(context, 'sha_ring', EDGES.shadow, 0.35);
  const rune = sprite('sha_rune');
  const flash = sprite('glow');

  return (time) => {
    const open = easeOut(progress(time, IMPACT - 0.05, IMPACT + 0.25));
    // Falls from 1 to 0 as the hole closes. It shrinks the vortex, core, ring and rune, and also
    // dims them through lasting, which is 0 until the hole begins to open.
    const left = 1 - easeIn(progress(time, IMPACT + 0.95, IMPACT + 1.1));
    const lasting = open > 0 ? left : 0;
    // Lays ring and rune in the same slanted plane. The flattening must come after pose, which
    // sets the size afresh. With a reach of 170 the ring grows from 161.5 to 323 as the hole
    // opens.
    const tilted = (disc: Sprite, size: number, alpha: number, tint: number) => {
      pose(disc, x, y, size * reach * (0.5 + 0.5 * open) * left, alpha, 0.35, tint);
      flatten(disc, 0.42);
    };
    // The alpha stops rising at 0.3, when open is about 0.86, although the vortex still grows.
    pose(vortex, x, y, 1.5 * reach * open * left, Math.min(0.3, 0.35 * open) * lasting, -3 * time);
    pose(core, x, y, 70 * open * left, 0.85 * lasting, 0, 0x0a0010);
    tilted(ring.sprite, 1.9, 0.9 * lasting, WHITE);
    ring.edge();
    // The pulse moves between 0.4 and 1, so the rune's alpha swings from 0.2 to 0.5 while the hole
    // is open.
    tilted(rune, 1.4, 0.5 * lasting * (0.7 + 0.3 * Math.sin(12 * time)), 0xffd0ff);
    const burst = bell(progress(time, IMPACT + 1, IMPACT + 1.3));
    // One glow serves two purposes: a faint light of up to 0.3 while the hole is open, and the
    // final burst, in which it swells from 60 to as much as 220. Taking the larger value joins the
    // two without adding them up.
    pose(flash, x, y, 60 + 160 * burst, Math.max(0.3 * open * left, 2 * FILL_MAX * burst), 0, kit.mid);
  };
}
