// Asks the 3D gate about a launch, with what only the host knows: how the pages are delivered, and who forces it.

import { urlSwitch } from '../../../base/platform/address';
import { localStore } from '../../../base/platform/storage';
import { social } from '../../../base/social/state';
import { keys } from '../../../game/core/keys';
import { MV } from '../../../game/core/registry';
import type { LiveKind } from '../../../game/wire/match-request';
import { type DecisionContext, decide, type Render3dDecision } from '../../../stage/gate/decision';
import { delivery } from '../../../stage/gate/store';
import { host } from './state';

export type Launch = Pick<DecisionContext, 'force' | 'online' | 'net3d' | 'retryLow'>;

const FORCED_FOR_MS = 30_000;

/** The developer's switch: `play3d=1` in the address keeps it on, `play3d=0` turns it off again. */
export function enabled(): boolean {
  const asked = urlSwitch('play3d');
  if (asked === '1') localStore.set(keys.play3d, '1');
  if (asked === '0') localStore.remove(keys.play3d);
  return localStore.get(keys.play3d) === '1';
}

export function arm(): void {
  host.armedAt = Date.now();
}

export function disarm(): void {
  host.armedAt = 0;
}

export function isForced(): boolean {
  return Date.now() - host.armedAt < FORCED_FOR_MS && enabled();
}

export function decideLaunch(kind: LiveKind, launch: Launch = {}): Render3dDecision {
  return decide(kind, {
    ...launch,
    uid: social.account?.uid,
    hasBundle: Boolean(delivery() || launch.force),
    packReady:
      delivery() === 'pack' ? (name) => Object.hasOwn(MV.packs?.status().installed ?? {}, name) : null,
  });
}
