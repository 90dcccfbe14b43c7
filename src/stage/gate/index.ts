// `MV.render3d`: the one place that decides whether something may be drawn in 3D on this device.
import { onFirstReport } from '../../base/platform/page-services';
import { register } from '../../game/core/registry';
import { cfgKnown, config, minBuild, needsRefresh } from './config';
import { decide, unavailable } from './decision';
import { diag, status } from './diagnostics';
import { forgetBrokenOffLoads, note, stat } from './log';
import { primeDevice, refresh, wants3d } from './preference';
import { newBuild } from './restraint';
import { checkSentinel, noteAlive } from './sentinel';
import './viewers/viewer-registry';

type Pull = () => Promise<unknown>;

let pulling: Promise<boolean> | undefined;

/** For the rooms, the shared services and the console. Code of the stage imports the file that it needs. */
const render3d = {
  config,
  minBuild,
  cfgKnown,
  needsRefresh,
  refresh,
  primeDevice,
  noteAlive,
  checkSentinel,
  decide,
  unavailable,
  wants3d,
  note,
  stat,
  diag,
  status,
  /** The page puts here how the configuration is fetched. */
  pullHook: null as Pull | null,
};

declare module '../../game/core/registry' {
  interface Modules {
    render3d: typeof render3d;
  }
}
register('render3d', render3d);
forgetBrokenOffLoads();
onFirstReport(note);
newBuild();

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
