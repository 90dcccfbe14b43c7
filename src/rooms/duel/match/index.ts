// Everything between PLAY and the way back. The room's face loads it after the lobby.
import { urlSwitch } from '../../../base/platform/address';
import { onAway } from '../../../base/platform/visibility';
import { report } from '../../../game/core/report';
import '../../../stage/render-quality';
import { startHost } from '../host';
import * as eventStarts from './event-starts';
import { exitMatch } from './exit';
import { guardStart } from './failures';
import * as kinds from './kinds';
import { launchShowdown, startPracticeZone } from './launch';
import './loop';
import { payLeftOvers } from './left-over';
import { payOwed } from './rewards';
import { prepareLocal, startLocal } from './runner';
import { startSantaLocal } from './santa';
import { startTutorialLocal } from './tutorial';
import './match.css';

const matchCode = {
  ...kinds,
  ...eventStarts,
  launchShowdown,
  startPracticeZone,
  startTutorialLocal,
  startSantaLocal,
  startLocal,
  prepareLocal,
  exitMatch,
  guardStart,
};

/**
 * Derived from the object, so a starter added there joins the type without a second list to keep
 * in step.
 */
export type MatchCode = typeof matchCode;

export function startMatchCode(): MatchCode {
  startHost();
  // Imported on demand, so the debug scenes are loaded only with `debug=1`. A failed load is
  // reported and does not hold up the start.
  if (urlSwitch('debug') === '1') import('../debug-scenes').catch((error) => report('duel.debug', error));
  // Not awaited: the match code is returned while left-overs may still be being paid.
  payLeftOvers().catch((error) => report('match.leftOver', error));
  // A page that is hidden may never run again.
  onAway((away) => away && payOwed());
  // Leaving the page can set off both this and the handler above, and `teardownMatchView` calls
  // `payOwed` as well, so it must bear being called when nothing is owed any more.
  window.addEventListener('pagehide', () => payOwed());
  return matchCode;
}
