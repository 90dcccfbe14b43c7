// The results of a match. They come with the match code; other rooms reach their parts through `MV.results`.
import { register } from '../../../game/core/registry';
import { fetchResultPictures } from './backdrop';
import { celebrate } from './celebration';
import { setNextActionProvider, setUnlockProvider } from './goals';
import { highlightsCardHTML } from './match-card';
import { watchPlates } from './plate-fit';
import { showRankUpAnimation } from './rank-up';
import { cancelReveal, cue, runReveal } from './reveal';
import { closeResults, showResults } from './screen';

export type { ArenaResultContext } from './types';
/**
 * These four can be imported directly as well as reached through the registered object.
 */
export { celebrate, closeResults, showRankUpAnimation, showResults };

const results = {
  showResults,
  closeResults,
  showRankUpAnimation,
  celebrate,
  setUnlockProvider,
  setNextActionProvider,
  highlightsCardHTML,
  watchPlates,
  runReveal,
  cancelReveal,
  cue,
};

/**
 * The type is read off the object itself, so a member added to `results` is known to the registry
 * without a second list to keep in step.
 */
declare module '../../../game/core/registry' {
  interface Modules {
    results: typeof results;
  }
}
register('results', results);
// Runs once, as the module loads, and does not wait for a match to end.
fetchResultPictures();
