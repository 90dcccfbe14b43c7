// Scenes for the console, loaded only with `debug=1` in the address. They drive the real screens on sample data.

import { chosenFighter } from '../../base/save/duel-roster';
import { withFields } from '../../game/core/records';
import { payAndShowEvent } from './match/event-awards';
import { leaveResults } from './match/hand-off';
import { startLocal } from './match/runner';
import { showResults } from './results';
import { showMatchScreen } from './screens';
import { newMatch } from './state';

/**
 * No trophies change hands in this sample: the delta is 0 and both totals stay at 2400, with
 * `rankedUp` null to match. Change the three together, since nothing here derives one from
 * another.
 */
const SAMPLE_RESULT = { place: 1, kos: 3, reward: { coins: 120 }, seasonXp: 20, rankXp: 0, pending: false };
const SAMPLE_TROPHIES = { trophyDelta: 0, oldTrophies: 2400, newTrophies: 2400, rankedUp: null };
const SAMPLE_HEIST = {
  kind: 'heist',
  won: true,
  draw: false,
  score: { mine: 3, theirs: 1 },
  kills: 2,
  deeds: { caps: 2, returns: 1, carrierKOs: 1 },
} as const;

// Puts `mvDebugMatch` on the window, so a scene is run from the console as
// `mvDebugMatch.battle()`. Nothing starts on import.
withFields(window, {
  mvDebugMatch: {
    battle(): void {
      showMatchScreen();
      startLocal(chosenFighter());
    },
    results(): void {
      const context = { total: 12, modeLabel: 'PARTY SHOWDOWN', hideAgain: true, onClose: leaveResults };
      showResults({ ...SAMPLE_RESULT, ...SAMPLE_TROPHIES, context });
    },
    /** Pays, as the real result does. */
    heistResults(): void {
      // One fighter serves both the match and the `uid` in the result, so both speak of the same
      // creature.
      const fighter = chosenFighter();
      const match = newMatch({ origin: 'party', fighter, forTrophies: true });
      // `again` does nothing, so asking for another round starts no match from this scene; closing
      // goes through the real `leaveResults`.
      const ways = { party: true, close: leaveResults, again() {} };
      showMatchScreen();
      payAndShowEvent(match, 'heist', { ...SAMPLE_HEIST, uid: fighter.uid, party: true }, ways);
    },
  },
});
