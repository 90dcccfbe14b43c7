// The shots of the earth species: stone, mud, iron, roots and spores.
import type { DrawSet } from '../../shot';
import { BOULDERAWK_DRAWS } from './boulderawk';
import { GRAVEMOSS_DRAWS } from './gravemoss';
import { IRONGROVE_DRAWS } from './irongrove';
import { MUDGOLEM_DRAWS } from './mudgolem';
import { ROOTKIN_DRAWS } from './rootkin';
import { STONEGOLEM_DRAWS } from './stonegolem';

export const EARTH_DRAWS: DrawSet = {
  ...BOULDERAWK_DRAWS,
  ...GRAVEMOSS_DRAWS,
  ...IRONGROVE_DRAWS,
  ...MUDGOLEM_DRAWS,
  ...ROOTKIN_DRAWS,
  ...STONEGOLEM_DRAWS,
};
