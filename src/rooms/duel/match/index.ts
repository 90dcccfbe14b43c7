// Everything between PLAY and the way back. `../match-code.ts` loads it after the lobby.
import { onAway } from '../../../base/platform/visibility';
import { startHost } from '../host';
import { startBushShowdown, startHeist, startMutationShowdown } from './event-starts';
import { exitMatch } from './exit';
import { guardStart } from './failures';
import * as kinds from './kinds';
import { launchShowdown, startPracticeZone } from './launch';
import { applyDeathAward } from './rewards';
import { startLocal } from './runner';
import './match.css';

const matchCode = {
  ...kinds,
  ...{ launchShowdown, startPracticeZone, startHeist, startBushShowdown, startMutationShowdown },
  ...{ startLocal, exitMatch, guardStart },
};

export type MatchCode = typeof matchCode;

export function startMatchCode(): MatchCode {
  startHost();
  // A page that is hidden may never run again.
  onAway((away) => away && applyDeathAward());
  window.addEventListener('pagehide', applyDeathAward);
  return matchCode;
}
