// Behind the ranked ladder: standing stones at dusk, under the isles that are there to be climbed.
import { BEACON, banner, standing } from './foregrounds';
import type { Composition } from './landscape/composition';

export const RANKED_BACKDROPS: Record<string, Composition> = {
  'assets/ui/ranked-landscape-bg.webp': {
    region: 'dusk',
    seed: 733,
    sun: [330, 330],
    valleyX: 380,
    drop: 20,
    rises: [420, 240, 120],
    lake: 110,
    clouds: [
      [120, 130, 90],
      [820, 110, 110],
      [1450, 190, 130],
    ],
    far: [
      { kind: 'isle', x: 700, y: 330, scale: 0.6 },
      { kind: 'isle', x: 1020, y: 230, scale: 0.8 },
    ],
    near: [
      ...standing(banner('#e8483c'), [640, 720, 0.8], [1240, 730, 0.85]),
      ...standing(BEACON, [130, 850, 1.35], [1540, 860, 1.4]),
    ],
    foreground: [
      [-20, 1010, 230],
      [1700, 1020, 240],
    ],
    dim: 0.12,
  },
};
