// A haptic pulse from a 3D page: through the phone shell where there is one, else the browser's vibration.
import { type NativeHaptics, nativeBridge } from '../../../base/platform/native-bridge';
import { viewerSettings } from '../page/settings';
import type { HapticKind } from './cue-command';

/** Milliseconds, vibration and pause in turn. */
const VIBRATIONS: Record<HapticKind, number[]> = {
  light: [8],
  medium: [16],
  heavy: [30],
  success: [12, 40, 24],
  warning: [20, 30, 20],
  error: [40, 40, 60],
};

const NATIVE_PULSES: Record<HapticKind, (device: NativeHaptics) => unknown> = {
  light: (device) => device.impact('LIGHT'),
  medium: (device) => device.impact('MEDIUM'),
  heavy: (device) => device.impact('HEAVY'),
  success: (device) => device.notification('SUCCESS'),
  warning: (device) => device.notification('WARNING'),
  error: (device) => device.notification('ERROR'),
};

const LEAST_GAP_MS = 45;

let lastPulseAt = Number.NEGATIVE_INFINITY;

/** Pulses that crowd each other are dropped, except the heavy ones and errors. */
export function hapticPulse(kind: HapticKind = 'light'): void {
  const now = performance.now();
  const crowded = now - lastPulseAt < LEAST_GAP_MS && kind !== 'heavy' && kind !== 'error';
  if (crowded || !viewerSettings().haptics) return;
  lastPulseAt = now;
  // A motor that will not run is not worth a report.
  send(kind).catch(() => {});
}

async function send(kind: HapticKind): Promise<unknown> {
  const device = nativeBridge()?.haptics;
  if (device) return NATIVE_PULSES[kind](device);
  // Browsers complain about a vibration before the first touch.
  return navigator.userActivation?.hasBeenActive !== false && navigator.vibrate?.(VIBRATIONS[kind]);
}
