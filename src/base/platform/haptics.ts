// Haptic feedback through the phone shell; on the web every call does nothing.
import { own } from '../../game/core/own';
import type { End } from './lifetime';
import { type NativeHaptics, nativeBridge } from './native-bridge';

const IMPACTS: readonly string[] = ['light', 'medium', 'heavy'];
const IMPACT_GAP_MS = 30;
const CONFIRM_MS = { second: 120, success: 260 };
const PRESS = { gapMs: 45, ancestors: 5 };
const CONTROL =
  'button, select, [role="button"], input[type="button"], input[type="submit"], input[type="checkbox"], input[type="radio"]';
const CONTROL_CLASS = /^(btn|chip|pill|tab|key|swatch|toggle|fab|menu)(-|$)/i;
const DISABLED = ':disabled, [aria-disabled="true"], .disabled, .locked, .is-disabled';

const PULSES = {
  light: () => pulse((device) => device.impact('LIGHT')),
  medium: () => pulse((device) => device.impact('MEDIUM')),
  heavy: () => pulse((device) => device.impact('HEAVY')),
  success: () => pulse((device) => device.notification('SUCCESS')),
  warning: () => pulse((device) => device.notification('WARNING')),
  error: () => pulse((device) => device.notification('ERROR')),
  selection() {
    pulse((device) => device.selectionStart());
    pulse((device) => device.selectionEnd());
  },
  confirm() {
    PULSES.heavy();
    setTimeout(PULSES.heavy, CONFIRM_MS.second);
    setTimeout(PULSES.success, CONFIRM_MS.success);
  },
};

export const MVHaptics = {
  ...PULSES,
  get available(): boolean {
    return nativeBridge()?.haptics !== undefined;
  },
};

let isWanted = (): boolean => true;
let lastImpactAt = Number.NEGATIVE_INFINITY;
let lastAskedAt = Number.NEGATIVE_INFINITY;

/** The menus' one entry. An unknown kind is a light tap; impacts that crowd each other are dropped. */
export function mvHaptic(kind = 'light'): void {
  const now = performance.now();
  lastAskedAt = now;
  if (!isWanted()) return;
  if (IMPACTS.includes(kind)) {
    if (now - lastImpactAt < IMPACT_GAP_MS) return;
    lastImpactAt = now;
  }
  (own(PULSES, kind) ?? PULSES.light)();
}

/** When `mvHaptic` was last called, on the page's monotonic clock. */
export function lastHapticAt(): number {
  return lastAskedAt;
}

/** `setting` gives the player's choice. On a phone, every control then answers the finger as it lands. */
export function installHaptics(setting: () => boolean): End {
  isWanted = setting;
  let lastPressAt = Number.NEGATIVE_INFINITY;
  const answerPress = ({ target }: Event) => {
    const control = target instanceof Element ? controlAround(target, PRESS.ancestors) : null;
    if (!control || control.matches(DISABLED) || performance.now() - lastPressAt < PRESS.gapMs) return;
    lastPressAt = performance.now();
    PULSES.medium();
  };
  if (MVHaptics.available) document.addEventListener('pointerdown', answerPress, true);
  return () => document.removeEventListener('pointerdown', answerPress, true);
}

function controlAround(element: Element | null, ancestorsLeft: number): Element | null {
  if (!element || ancestorsLeft < 0) return null;
  const isControl =
    element.matches(CONTROL) ||
    (element instanceof HTMLElement && Boolean(element.onclick)) ||
    [...element.classList].some((name) => CONTROL_CLASS.test(name));
  return isControl ? element : controlAround(element.parentElement, ancestorsLeft - 1);
}

function pulse(play: (device: NativeHaptics) => unknown): void {
  const device = nativeBridge()?.haptics;
  if (!device || !isWanted()) return;
  // A motor that will not run is not worth a report.
  new Promise((resolve) => resolve(play(device))).catch(() => {});
}
