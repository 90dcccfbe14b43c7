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

export type MatchCode = typeof matchCode;

declare module '../../../base/needs/match' {
  interface DuelAppFace extends Partial<ReturnType<typeof debugScenes>> {
    myCos?: typeof myCos;
  }
}

declare module '../../../game/core/registry' {
  interface Modules {
    partyHeistResult: typeof partyHeistResult;
    partySantaResult: typeof partySantaResult;
  }
}

export function startMatchCode(): MatchCode {
  startHost();
  register('partyHeistResult', partyHeistResult);
  register('partySantaResult', partySantaResult);
  Object.assign(duelUtil, laterHelpers);
  addToDuelApp({ myCos });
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

function addToDuelApp(members: Partial<typeof MV.DuelApp>): void {
  if (MV.DuelApp) Object.assign(MV.DuelApp, members);
}
