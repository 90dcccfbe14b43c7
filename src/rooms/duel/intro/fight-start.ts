// Holds the app's battle music back while a match is starting. The music player reads the flag from the window.
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';

const FALLBACK_MS = 10_000;

let fallback: ReturnType<typeof setTimeout> | undefined;

export function armFightIntroBattleStart(): void {
  disarmBattleStart();
  Object.assign(window, { _fiPendingBattleStart: true });
  fallback = setTimeout(() => {
    disarmBattleStart();
    attempt('intro.battleMusic', () => MV.MVMusic?.setMode('battle'));
  }, FALLBACK_MS);
}

/** True when it was armed. A match that is left early must not bring its music into the lobby. */
export function disarmBattleStart(): boolean {
  const wasArmed = fallback !== undefined;
  clearTimeout(fallback);
  fallback = undefined;
  Object.assign(window, { _fiPendingBattleStart: false });
  return wasArmed;
}
