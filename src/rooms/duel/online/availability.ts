// Whether an online match could be played here at all.
import { attempt } from '../../../game/core/report';
import type { LiveKind } from '../../../game/wire/match-request';
import { cantText, describe, noteCant, unavailable } from '../../../stage/gate/decision';
import { isMode3d } from '../../../stage/gate/modes';
import { decideLaunch } from '../host/decide';
import { host } from '../host/state';
import { LONG_TOAST_MS, toast } from '../util';

/** True when it cannot, and the player has been told why. */
export function refuseIfNo3d(kind: LiveKind | null): boolean {
  const reason = kind ? unavailable(kind, { online: true }) : 'mode-unsupported';
  if (!reason) return false;
  noteCant(reason, kind);
  toast(cantText(reason), LONG_TOAST_MS);
  return true;
}

/** For the diagnostics: what the gate would say. */
export function noteOnline(kind: LiveKind): void {
  attempt('match3d.noteOnline', () => {
    host.lastKind = kind;
    host.lastDecision = decideLaunch(isMode3d(kind) ? kind : 'quick', { online: true, net3d: true });
    console.info(`[3d] online: ${describe(host.lastDecision, kind)}`);
  });
}
