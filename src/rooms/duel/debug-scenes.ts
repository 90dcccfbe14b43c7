// Scenes for the console, loaded only with `debug=1` in the address. They drive the real screens on sample data.
import { chosenFighter } from './lobby/roster';
import { exitMatch } from './match/exit';
import { leaveResults, showResults } from './match/hand-off';
import { partyHeistResult } from './match/party-results';
import { startLocal } from './match/runner';
import type { ArenaResultContext } from './results/types';
import { show } from './screens';

const SAMPLE = { kills: 3, coins: 120, trophies: 2400, seasonXp: 20, fighters: 12 };
const SAMPLE_HEIST = {
  won: true,
  draw: false,
  score: { A: 3, B: 1 },
  kills: 2,
  st: { caps: 2, returns: 1, carrierKOs: 1 },
};

export function debugScenes() {
  return {
    _talkDebug: {
      battle(): void {
        show('game');
        startLocal(chosenFighter());
      },
      results: showPartyResults,
      /** Pays, as the real result does. */
      heistResults: () => partyHeistResult({ ...SAMPLE_HEIST, creature: chosenFighter() }, exitMatch),
    },
  };
}

function showPartyResults(): void {
  const { kills, coins, trophies, seasonXp, fighters } = SAMPLE;
  const context: ArenaResultContext = {
    total: fighters,
    modeLabel: 'PARTY SHOWDOWN',
    hideAgain: true,
    onClose: leaveResults,
  };
  showResults(1, kills, { coins }, 0, trophies, trophies, null, 0, seasonXp, false, context);
}
