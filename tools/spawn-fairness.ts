// Plays seeded bot showdowns and prints how often each spawn wins, as a multiple of its fair share.
// `npx tsx tools/spawn-fairness.ts [matches] [map id …]`; fails when a spawn is below half or above twice its share.

import { compile, mapIds } from '../src/game/arenas';
import { distance } from '../src/game/arenas/geometry';
import { isMapId, type MapId } from '../src/game/arenas/ids';
import { hashSeed, randomStream } from '../src/game/core/rng';
import { SPECIES_IDS } from '../src/game/rules/creatures';
import { createDuel, FIXED_DT, step } from '../src/game/sim';

/**
 * These constants must stand above the call of `judge`, which runs while the module is still
 * loading.
 */
const FIGHTERS = 10;
const LEVEL = 20;
const LONGEST_MATCH_SECONDS = 600;
const PRINT_EVERY = 250;
const FAIR = { least: 0.5, most: 2 };

const [matches = '2000', ...asked] = process.argv.slice(2);
const verdicts = (asked.length > 0 ? asked.filter(isMapId) : mapIds()).map((id) =>
  judge(id, Number(matches)),
);
process.exitCode = verdicts.every(Boolean) ? 0 : 1;

function judge(id: MapId, count: number): boolean {
  const map = compile(id);
  if (!map) throw new Error(`There is no map "${id}".`);
  // The tallies sit on copies, so the spawns of the compiled map gain no extra fields.
  const spawns = map.spawns.map((spawn) => ({ ...spawn, starts: 0, wins: 0 }));
  for (let match = 0; match < count; match++) {
    if (match > 0 && match % PRINT_EVERY === 0) printShares(id, match, spawns);
    // The seed comes from the map and the match number, so a longer run begins with the same
    // matches as a shorter one.
    const state = startMatch(id, hashSeed(`${id}-${match}`), Boolean(map.features));
    // Each fighter is matched to the spawn nearest to it. This must happen before the first step,
    // since fighters move afterwards.
    const starts = state.fighters.map((fighter) =>
      spawns.reduce((a, b) => (distance(b, fighter) < distance(a, fighter) ? b : a)),
    );
    for (let tick = 0; tick < LONGEST_MATCH_SECONDS / FIXED_DT && !state.over; tick++) step(state);
    starts.forEach((spawn, index) => {
      spawn.starts++;
      // `starts` keeps the order of `fighters`, so the winner's index also finds its spawn.
      if (state.winner === index) spawn.wins++;
    });
  }
  return printShares(id, count, spawns);
}

function printShares(id: string, played: number, spawns: { starts: number; wins: number }[]): boolean {
  // With ten fighters a fair spawn wins a tenth of its starts: 20 wins in 200 starts give 1.00,
  // and 30 give 1.50. A spawn nobody started from gives NaN, which fails both bounds.
  const shares = spawns.map(({ wins, starts }) => (wins * FIGHTERS) / starts);
  const fair = shares.every((share) => share >= FAIR.least && share <= FAIR.most);
  const figures = shares.map((share) => share.toFixed(2)).join(' ');
  console.log(`${id.padEnd(12)} ${String(played).padStart(5)} ${fair ? 'fair  ' : 'UNFAIR'} ${figures}`);
  return fair;
}

/** Without the pacing director, which would choose starting places of its own. */
function startMatch(mapId: MapId, seed: number, mapFeatures: boolean) {
  // Each species draws its lot once, before sorting, so the comparisons stay consistent and the
  // seed alone settles which ten play and in what order.
  const random = randomStream(seed);
  const players = SPECIES_IDS.map((sp) => ({ sp, lot: random() }))
    .sort((a, b) => a.lot - b.lot)
    .slice(0, FIGHTERS)
    .map(({ sp }) => ({ sp, lvl: LEVEL, isBot: true }));
  return createDuel({
    seed,
    mapId,
    players,
    shards: true,
    funPacing: false,
    rules: mapFeatures ? { mapFeatures } : null,
  });
}
