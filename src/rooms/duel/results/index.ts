// The results of a match. Loaded after the lobby; other rooms reach its parts through `MV`.
import './needs';
import { register } from '../../../game/core/registry';
import { MVResultFX } from './celebration';
import * as goals from './goals';
import { buildHighlights, highlightsCardHTML } from './match-card';
import { CLASSIFY, classifyVictory, pickTip, recordOutcome } from './outcome';
import { MVPlateFit } from './plate-fit';
import { showRankUpAnimation } from './rank-up';
import { cancelReveal, cue, REVEAL, runReveal, SOUNDS } from './reveal';
import { showArenaModal, warmResultPictures } from './screen';
import { MVResultSeq } from './sequence';
import { selfCheckActions } from './tap-watch';

export type { ArenaResultContext } from './types';
export { MVResultFX, showArenaModal, showRankUpAnimation };

const MVResultsUX = {
  CFG: { reveal: REVEAL, classify: CLASSIFY, sounds: SOUNDS },
  ...goals,
  cue,
  recordOutcome,
  classifyVictory,
  buildHighlights,
  highlightsCardHTML,
  pickTip,
  runReveal,
  cancelReveal,
  selfCheckActions,
};

declare module '../../../game/core/registry' {
  interface Modules {
    showArenaModal: typeof showArenaModal;
    showRankUpAnimation: typeof showRankUpAnimation;
    MVResultsUX: typeof MVResultsUX;
    MVResultSeq: typeof MVResultSeq;
    MVResultFX: typeof MVResultFX;
    MVPlateFit: typeof MVPlateFit;
  }
}
register('showArenaModal', showArenaModal);
register('showRankUpAnimation', showRankUpAnimation);
register('MVResultsUX', MVResultsUX);
register('MVResultSeq', MVResultSeq);
register('MVResultFX', MVResultFX);
register('MVPlateFit', MVPlateFit);
warmResultPictures();
