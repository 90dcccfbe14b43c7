// What kind of network the device is on. The phone shell knows better than the browser.
import { withFields } from '../../../game/core/records';
import { report } from '../../../game/core/report';
import { type NativeNetworkStatus, nativeBridge } from '../native-bridge';

export interface NetworkReading {
  /** Null when nobody can tell. */
  metered: boolean | null;
  type: string;
  saveData: boolean;
  slow: boolean;
}

/**
 * Each field is optional because browsers differ in what they report, and some have no connection
 * object at all.
 */
interface BrowserConnection extends EventTarget {
  type?: string;
  effectiveType?: string;
  saveData?: boolean;
}

const UNKNOWN_TYPES = ['none', 'unknown'];
const FREE_TYPES = ['wifi', 'ethernet'];

let nativeStatus: NativeNetworkStatus | undefined;

export function readNetwork(): NetworkReading {
  const { type = 'unknown', effectiveType, saveData = false } = browserConnection() ?? {};
  // Only `cellular` counts as metered here. A missing type becomes `unknown` and gives null, while
  // any other named type gives false.
  const metered = UNKNOWN_TYPES.includes(type) ? null : type === 'cellular';
  const reading = { metered, type, saveData, slow: effectiveType === 'slow-2g' || effectiveType === '2g' };
  // The shell's word is used only while it reports a connection and names its type; otherwise the
  // browser's reading stands.
  if (!nativeStatus?.connected || !nativeStatus.connectionType) return reading;
  reading.type = nativeStatus.connectionType;
  // The expensive mark outweighs the type, so Wi-Fi marked expensive is metered. A type that is
  // neither cellular nor free keeps the browser's verdict.
  if (reading.type === 'cellular' || nativeStatus.expensive) reading.metered = true;
  else if (FREE_TYPES.includes(reading.type)) reading.metered = false;
  return reading;
}

/** Also puts up `mvNetwork`, which the phone shells call. */
export function watchNetwork(onChange: () => void): void {
  const takeStatus = (status: NativeNetworkStatus) => {
    // The status is stored before the callback runs, so a listener that calls `readNetwork`
    // already sees the new one.
    nativeStatus = status;
    onChange();
  };
  const mvNetwork = (connectionType: string, expensive: unknown) =>
    takeStatus({ connected: connectionType !== 'none', connectionType, expensive: Boolean(expensive) });
  withFields(window, { mvNetwork });
  browserConnection()?.addEventListener('change', onChange);
  window.addEventListener('online', onChange);
  const service = nativeBridge()?.network;
  service?.onChange(takeStatus);
  // Asked for once at the start, since a listener alone would learn nothing until the first
  // change.
  service?.getStatus().then(takeStatus, (error) => report('packs.network', error));
}

function browserConnection(): BrowserConnection | undefined {
  const withConnection: Navigator & { connection?: BrowserConnection } = navigator;
  return withConnection.connection;
}
