// The fights of the sheet: every arena of every mode, each with a hero that is hard to see on it.
import { HEISTMAP, mapIds } from '../../src/game/arenas';
import { own } from '../../src/game/core/own';
import type { MatchModeId } from '../../src/game/wire/match-modes';
import type { MatchRequest } from '../../src/game/wire/match-request';
import { PLATE_ARENAS } from '../../src/stage/match3d/looks';
import { sampleRequest } from '../../src/stage/match3d/testing/sample-matches';

const DUEL_PREFIX = 'duel_';
const MODES_WITH_ONE_ARENA: readonly MatchModeId[] = [
  'elementwar',
  'livingarena',
  'bushwar',
  'mutation',
  'santa',
  'duos',
  'duel',
  'practice',
];
/** Hero and first foe, in the colours of the ground. */
const CAMOUFLAGED = {
  canyons: ['blazelion', 'stonegolem'],
  hollow: ['nightraven', 'voidwyrm'],
  rubble: ['magmabull', 'cinderfox'],
  mirror: ['frostbear', 'cryswolf'],
  bramble: ['thornstag', 'leafmantis'],
  oasis: ['boulderawk', 'voltfox'],
} as const;

export function sheetFights(): Map<string, MatchRequest> {
  const fights = new Map<string, MatchRequest>();
  for (const map of mapIds())
    fights.set(`showdown-${map}`, sampleRequest('showdown', { map, species: own(CAMOUFLAGED, map) }));
  for (const map of HEISTMAP.ids()) fights.set(`heist-${map}`, sampleRequest('heist', { map }));
  for (const { id } of PLATE_ARENAS.filter((arena) => arena.id.startsWith(DUEL_PREFIX) && arena.plate)) {
    const map = id.slice(DUEL_PREFIX.length);
    fights.set(`ranked-${map}`, sampleRequest('ranked', { map }));
  }
  for (const mode of MODES_WITH_ONE_ARENA) fights.set(mode, sampleRequest(mode));
  return fights;
}
