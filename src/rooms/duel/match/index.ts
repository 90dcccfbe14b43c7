// Everything between PLAY and the way back. `../match-code.ts` loads it after the lobby.
import { urlSwitch } from '../../../base/platform/address';
import { onAway } from '../../../base/platform/visibility';
import { MV, register } from '../../../game/core/registry';
import { report } from '../../../game/core/report';
import { myCos } from '../cosmetics';
import type { debugScenes } from '../debug-scenes';
import { laterHelpers } from '../helpers';
import { startHost } from '../host';
import { duelUtil } from '../util';
import * as eventStarts from './event-starts';
import { exitMatch } from './exit';
import { guardStart } from './failures';
import * as kinds from './kinds';
import { launchShowdown, startPracticeZone } from './launch';
import './loop';
import { partyHeistResult, partySantaResult } from './party-results';
import { applyDeathAward } from './rewards';
import { startLocal } from './runner';
import { startSantaLocal } from './santa';
import { startTutorialLocal } from './tutorial';
import './match.css';

const matchCode = {
  ...kinds,
  ...eventStarts,
  ...{ launchShowdown, startPracticeZone, startTutorialLocal, startSantaLocal },
  ...{ startLocal, exitMatch, guardStart },
};

/** Members of `DuelApp` that the lobby does not use. */
const laterMembers = {
  myCos,
  startTutorialLocal: guarded(startTutorialLocal),
  startSantaLocal: guarded(startSantaLocal),
};

type LaterMembers = typeof laterMembers & ReturnType<typeof debugScenes>;

export type MatchCode = typeof matchCode;

declare module '../../../base/needs/match' {
  interface DuelAppFace extends Partial<LaterMembers> {}
}

declare module '../../../game/core/registry' {
  interface Modules {
    startSantaShowdown(): void;
    partyHeistResult: typeof partyHeistResult;
    partySantaResult: typeof partySantaResult;
  }
}

export function startMatchCode(): MatchCode {
  startHost();
  register('startSantaShowdown', guarded(eventStarts.startSantaShowdown));
  register('partyHeistResult', partyHeistResult);
  register('partySantaResult', partySantaResult);
  Object.assign(duelUtil, laterHelpers);
  addToDuelApp(laterMembers);
  if (urlSwitch('debug') === '1') {
    import('../debug-scenes')
      .then((module) => addToDuelApp(module.debugScenes()))
      .catch((error) => report('duel.debug', error));
  }
  // A page that is hidden may never run again.
  onAway((away) => away && applyDeathAward());
  window.addEventListener('pagehide', applyDeathAward);
  return matchCode;
}

function addToDuelApp(members: Partial<LaterMembers>): void {
  if (MV.DuelApp) Object.assign(MV.DuelApp, members);
}

function guarded<Values extends unknown[]>(start: (...values: Values) => void): (...values: Values) => void {
  return (...values) => guardStart(() => start(...values));
}
