// Every score of the game.
import type { Track } from '../score';
import { bannersOfAsh } from './battle-banners-of-ash';
import { emberclash } from './battle-emberclash';
import { hollowstorm } from './battle-hollowstorm';
import { sunspearCharge } from './battle-sunspear-charge';
import { whereTheWildrootRuns } from './battle-where-the-wildroot-runs';
import { zizadeduvVanguard } from './battle-zizadeduv-vanguard';
import { crossingTheChasm } from './lobby-crossing-the-chasm';
import { heroicAge } from './lobby-heroic-age';
import { whenTheLanternsWake } from './lobby-when-the-lanterns-wake';
import { whereTheFallsRemember } from './lobby-where-the-falls-remember';
import { whereTheSnowKeepsWatch } from './lobby-where-the-snow-keeps-watch';
import { forgePrismFacets } from './scene-forge-prism-facets';
import { heistVaultTiptoe } from './scene-heist-vault-tiptoe';
import { naughtyListShuffle } from './scene-naughty-list-shuffle';
import { sanctuaryMeadowHours } from './scene-sanctuary-meadow-hours';

/**
 * Gathers the finished scores into one list, so that code which needs them all can import a single
 * name. It runs through the five lobby tracks, then the six battle loops and the four scene
 * pieces. A new score needs both an import and an entry here, as the import alone does not list
 * it. The readonly type keeps importers from adding or reordering entries.
 */
export const TRACKS: readonly Track[] = [
  crossingTheChasm,
  heroicAge,
  whereTheFallsRemember,
  whenTheLanternsWake,
  whereTheSnowKeepsWatch,
  bannersOfAsh,
  emberclash,
  sunspearCharge,
  hollowstorm,
  whereTheWildrootRuns,
  zizadeduvVanguard,
  heistVaultTiptoe,
  forgePrismFacets,
  sanctuaryMeadowHours,
  naughtyListShuffle,
];
