// `DuelApp`, the match application: the lobby, and the road from it into a match and back.
import type { EconomyHooks } from '../../base/needs/match';
import { whenIdle } from '../../base/platform/idle-time';
import { register } from '../../game/core/registry';
import { messageOf, report } from '../../game/core/report';
import '../../stage/viewers/gate';
import { installLobby, openModePicker, paintDuelHeader, setSelectedSp } from './lobby';
import { loadedMatchCode, loadMatchCode, whenLoaded } from './match-code';
import { returnToMenus, screenElement, show } from './screens';
import { mesh3d } from './species-choice';
import { duel } from './state';

const MATCH_CODE_WAIT = { idleLimitMs: 1000, fallbackMs: 300 };
const STACK_LENGTH = 400;

const DuelApp = {
  show,
  paintDuelHeader,
  setSelectedSp,
  openModePicker,
  startLocal: whenLoaded((code) => code.startLocal),
  startShowdownLocal: whenLoaded((code) => code.startShowdownLocal),
  startPracticeLocal: whenLoaded((code) => code.startPracticeLocal),
  startTameLocal: whenLoaded((code) => code.startTameLocal),
  startBushWarLocal: whenLoaded((code) => code.startBushWarLocal),
  startHeistLocal: whenLoaded((code) => code.startHeistLocal),
  startMutationLocal: whenLoaded((code) => code.startMutationLocal),
  exitMatch: (): void => (loadedMatchCode()?.exitMatch ?? returnToMenus)(),
  currentMatchKind: () => duel.localMatchKind,
  currentMapId: () => duel.mapId,
  setEconomyHooks(hooks?: EconomyHooks): void {
    duel.economyHooks = hooks ?? null;
  },
};

const startMutationShowdown = whenLoaded((code) => code.startMutationShowdown);
const startPracticeZone = whenLoaded((code) => code.startPracticeZone);

type BuiltMembers = typeof DuelApp;

declare module '../../base/needs/match' {
  interface DuelAppFace extends BuiltMembers {}
}

declare module '../../game/core/registry' {
  interface Modules {
    launchShowdown(mode: string): void;
    startMutationShowdown: typeof startMutationShowdown;
    startPracticeZone: typeof startPracticeZone;
  }
}

export function startDuel(): void {
  register('mesh3d', mesh3d);
  register('DuelApp', DuelApp);
  register(
    'launchShowdown',
    whenLoaded((code) => code.launchShowdown),
  );
  register('startMutationShowdown', startMutationShowdown);
  register('startPracticeZone', startPracticeZone);
  try {
    installLobby();
  } catch (error) {
    report('duel.setUp', error);
    showErrorCard(error);
  }
}

/** Once the lobby is usable. */
export function warmDuel(): void {
  const load = () => loadMatchCode().catch((error) => report('duel.load', error));
  whenIdle(load, MATCH_CODE_WAIT.idleLimitMs, MATCH_CODE_WAIT.fallbackMs);
}

function showErrorCard(error: unknown): void {
  const { name, stack = '' } = error instanceof Error ? error : new Error();
  const card = Object.assign(document.createElement('p'), { className: 'duel-fault' });
  card.textContent = `${name}: ${messageOf(error)}\n${stack.slice(0, STACK_LENGTH)}`;
  screenElement('lobby').replaceChildren(card);
}
