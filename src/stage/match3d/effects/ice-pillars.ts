// Ice that has broken out of the ground: plain attacks leave it standing, and so does hail.
import type { SpriteName } from './particles/sprites';

interface IcePillar {
  sprite: SpriteName;
  /** In radii of what it hits. */
  width: number;
  lean: number;
}

/** No two neighbours of a wall are alike. */
export const ICE_PILLARS: readonly IcePillar[] = [
  { sprite: 'ice_pillar_tall', width: 3.5, lean: 0.04 },
  { sprite: 'ice_pillar_broad', width: 3.1, lean: -0.06 },
  { sprite: 'ice_pillar_leaning', width: 3.3, lean: 0.07 },
];
