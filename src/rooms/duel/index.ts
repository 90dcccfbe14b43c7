// The match application's face. The lobby needs nothing of what starts, hosts and ends a match, so all of that is
// loaded after it: when the page is idle, or at the first tap that asks for it.
import { whenIdle } from '../../base/platform/idle-time';
import type { Room } from '../../base/ui/navigation';
import { onDemand } from '../../base/ui/on-demand';
import { register } from '../../game/core/registry';
import { report } from '../../game/core/report';
import '../../stage/gate';
import type { MatchCode } from './match';
import { duel } from './state';

declare module '../../game/core/registry' {
  interface RoomFaces {
    DuelApp: typeof DuelApp;
  }
}

const MATCH_CODE_WAIT = { idleLimitMs: 1000, fallbackMs: 300 };

export const matchCode = onDemand('duel', async () => (await import('./match')).startMatchCode());

const DuelApp = {
  launchShowdown: wayIn((code) => code.launchShowdown),
  startPracticeZone: wayIn((code) => code.startPracticeZone),
  startMutationShowdown: wayIn((code) => code.startMutationShowdown),
  startSantaShowdown: wayIn((code) => code.startSantaShowdown),
  startTaming: wayIn((code) => code.startTaming),
  startLocal: wayIn((code) => code.startLocal),
  prepareLocal: wayIn((code) => code.prepareLocal),
  startShowdownLocal: wayIn((code) => code.startShowdownLocal),
  startPracticeLocal: wayIn((code) => code.startPracticeLocal),
  startTameLocal: wayIn((code) => code.startTameLocal),
  startBushWarLocal: wayIn((code) => code.startBushWarLocal),
  startHeistLocal: wayIn((code) => code.startHeistLocal),
  startMutationLocal: wayIn((code) => code.startMutationLocal),
  startTutorialLocal: wayIn((code) => code.startTutorialLocal),
  startSantaLocal: wayIn((code) => code.startSantaLocal),
  exitMatch: (): void => matchCode.loaded?.exitMatch(),
  currentMatchKind: () => duel.localMatchKind,
  currentMapId: () => duel.mapId,
};

export const duelRoom: Room = {
  beforeFirstScreen: { 'duel.start': () => register('DuelApp', DuelApp) },
  inBackground: { 'duel.warm': warmMatchCode },
};

/** Can be called at any time. A start that fails leads back to the menus. */
function wayIn<Values extends unknown[]>(choose: (code: MatchCode) => (...values: Values) => void) {
  return matchCode.offer(
    (code) =>
      (...values: Values) =>
        code.guardStart(() => choose(code)(...values)),
  );
}

function warmMatchCode(): void {
  const load = () => matchCode.load().catch((error) => report('duel.load', error));
  whenIdle(load, MATCH_CODE_WAIT.idleLimitMs, MATCH_CODE_WAIT.fallbackMs);
}
