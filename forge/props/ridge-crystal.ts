// The crystals of the ridge: a tall one among smaller ones, grown out of the same rock as the boulders.
import { times } from '../../src/game/core/numbers';
import { hexColor } from '../../src/stage/kit3d/geometry/colors';
import { around } from '../../src/stage/kit3d/props/mesh/space';
import { type PropPalette, propPalette } from '../../src/stage/kit3d/props/paint/palette';
import type { PropBuildContext } from '../../src/stage/kit3d/props/recipes/context';
import { crystalSpikes } from '../../src/stage/kit3d/props/recipes/stones';
import { breakStone, growTuft } from './ridge-boulder';

/** In shares of the whole prop, round the middle. */
const STONES = [
  { away: 0, angle: 0, size: 0.33, flanks: 6, tall: 0.55 },
  { away: 0.3, angle: 0.6, size: 0.16, flanks: 5, tall: 0.8 },
  { away: 0.32, angle: 2.9, size: 0.13, flanks: 5, tall: 0.7 },
];
const TUFTS = { count: 4, away: 0.4 };

export const RIDGE_CRYSTAL: { recipe: typeof ridgeCrystal; palette: PropPalette } = {
  recipe: ridgeCrystal,
  palette: {
    ...propPalette('meadow'),
    crys: [
      [0x6a34c8, 0xdcb0ff],
      [0xc04a96, 0xffb8d8],
    ].map((pair) => pair.map(hexColor)),
  },
};

function ridgeCrystal(context: PropBuildContext): void {
  for (const { away, angle, ...stone } of STONES) breakStone(context, { ...stone, at: around(angle, away) });
  crystalSpikes(context, { n: 7, hs: 1.25, spread: 0.95, scale: 1.15 });
  times(TUFTS.count, (tuft) => growTuft(context, around(1.7 * tuft, TUFTS.away)));
}
