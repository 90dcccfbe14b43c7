// `MV.render3d`: the one place that decides whether something may be drawn in 3D on this device.
import { onFirstReport } from '../../base/platform/page-services';
import { register } from '../../game/core/registry';
import { cfgAge, cfgKnown, config, DEFAULT_CFG, minBuild, needsRefresh, sanitize, setConfig } from './config';
import {
  canRetry,
  cantText,
  decide,
  describe,
  NO2D_HARD,
  noteCant,
  noteRefusal,
  unavailable,
} from './decision';
import { benchTier, deviceClass, readDevice } from './device';
import { diag, status } from './diagnostics';
import { clearFaults, demoted, faults, locked, noteClean, noteFault } from './faults';
import { note, stat, stats } from './log';
import { COMPETITIVE, kindFor, MODES, NET_KINDS, netKindFor } from './modes';
import { PACK_CAPS, PACK_FOR_TIER, packEpoch, packName } from './pack-names';
import * as preference from './preference';
import * as restraint from './restraint';
import * as sentinel from './sentinel';
import { LS, stamp } from './store';
import * as forViewers from './viewers';

type Pull = () => Promise<unknown>;

let pulling: Promise<boolean> | undefined;

export const render3d = {
  ...{ DEFAULT_CFG, config, sanitize, setConfig, cfgAge, cfgKnown, needsRefresh, minBuild, whenConfig },
  ...{ readDevice, deviceClass, benchTier, PACK_CAPS, PACK_FOR_TIER, packName, packEpoch },
  ...{ MODES, NET_KINDS, COMPETITIVE, kindFor, netKindFor },
  ...{ decide, unavailable, canRetry, NO2D_HARD, cantText, describe, noteRefusal, noteCant },
  ...{ faults, clearFaults, noteFault, noteClean, locked, demoted },
  ...{ note, stat, stats, diag, status, stamp, LS },
  ...preference,
  ...restraint,
  ...sentinel,
  ...forViewers,
  /** The page puts here how the configuration is fetched. */
  pullHook: null as Pull | null,
};

declare module '../../game/core/registry' {
  interface Modules {
    render3d: typeof render3d;
  }
}
register('render3d', render3d);
onFirstReport(note);
restraint.newBuild();

/** Whether a configuration is known within `ms`; fetches one when there is none. */
export async function whenConfig(ms: number): Promise<boolean> {
  if (cfgKnown()) return true;
  if (!render3d.pullHook) return false;
  pulling ??= pull(render3d.pullHook);
  return Promise.race([pulling, new Promise<boolean>((resolve) => setTimeout(resolve, ms, false))]);
}

async function pull(fetchConfig: Pull): Promise<boolean> {
  const answer = await fetchConfig().catch(() => false);
  pulling = undefined;
  return answer === true || cfgKnown();
}
