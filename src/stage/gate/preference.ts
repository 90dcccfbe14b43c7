// Whether this player gets 3D: the rollout, the stored choice, and the two inputs that arrive late.
import { funFlags } from '../../game/core/flags';
import { report } from '../../game/core/report';
import { type DocumentRef, doc } from '../../game/wire/backend/paths';
import { cfgKnown, config, sanitize, setConfig } from './config';
import { currentDevice, type DeviceInfo, keepDevice, readDevice } from './device';
import { locked } from './faults';
import { announce, isPilotBuild, readValue, writeValue } from './store';

const BUCKETS = 10_000;

/** Drawn once for each device. */
export function bucket(): number {
  const stored = readValue('bucket');
  if (typeof stored === 'number' && stored >= 0 && stored < BUCKETS) return stored;
  const drawn = Math.floor((crypto.getRandomValues(new Uint32Array(1))[0] / 2 ** 32) * BUCKETS);
  writeValue('bucket', drawn);
  return drawn;
}

export function isInRollout({ percent } = config()): boolean {
  return bucket() < (percent * BUCKETS) / 100;
}

export function isTester(uid?: string, { testers } = config()): boolean {
  return isPilotBuild() || Boolean(uid && testers.includes(uid));
}

export function wants3d(): boolean {
  const choice = readValue('pref');
  if (isPilotBuild()) return choice !== 'classic';
  // Models ship with the game, so a device that has heard nothing yet gets 3D at once.
  return (choice === '3d' && config().enabled) || (computeDefault() ?? (readValue('def') ?? 1) === 1);
}

/** Null while the configuration or the device is unknown. */
function computeDefault(): boolean | null {
  if (!funFlags.on('render3d') || locked()) return false;
  if (!cfgKnown()) return null;
  if (!config().enabled) return false;
  return currentDevice() ? isInRollout() : null;
}

function syncDefault(): void {
  const on = computeDefault();
  if (isPilotBuild() || on === null || readValue('def') === Number(on)) return;
  writeValue('def', Number(on));
  const choice = readValue('pref');
  if (choice !== '3d' && choice !== 'classic') announce('mv3d-pref', { on });
}

export function setDevice(device: DeviceInfo): void {
  keepDevice(device);
  syncDefault();
}

export async function primeDevice(): Promise<DeviceInfo> {
  const device = await readDevice();
  setDevice(device);
  return device;
}

/** The one thing that the gate asks of the backend. */
interface ConfigReader {
  read(document: DocumentRef<'render3dConfig'>): Promise<Record<string, unknown> | null>;
}

/** False, with the kept configuration untouched, when the document could not be read. */
export async function refresh(backend: ConfigReader): Promise<boolean> {
  try {
    const fields = await backend.read(doc('render3dConfig'));
    setConfig(fields ? sanitize(fields) : {});
  } catch (error) {
    report('r3d.refresh', error);
    return false;
  }
  syncDefault();
  announce('mv3d-config');
  return true;
}
