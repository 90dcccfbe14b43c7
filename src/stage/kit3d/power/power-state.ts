// This page's copy of the device's power state. The host owns the state; the page pulls it once and takes later pushes.
import { isRecord, keysOf, setFields } from '../../../game/core/records';
import { attempt } from '../../../game/core/report';
import { hostPowerJson } from '../host-modules';

export interface PowerSnapshot {
  readonly highFps: boolean;
  readonly mobile: boolean;
  readonly lowPower: boolean;
  /** 0 cool to 3 critical. */
  readonly thermal: number;
  readonly saverAllowed: boolean;
  readonly thermalGov: boolean;
  readonly saverFps: number;
  /** 0 to 1, or -1 without a reading. */
  readonly battery: number;
}

export const DEFAULT_POWER: PowerSnapshot = {
  highFps: false,
  mobile: false,
  lowPower: false,
  thermal: 0,
  saverAllowed: true,
  thermalGov: true,
  saverFps: 30,
  battery: -1,
};

let current = DEFAULT_POWER;
const listeners = new Set<(snapshot: PowerSnapshot) => void>();

/** Replaced as a whole on every change, so a reader may keep it. */
export function powerState(): PowerSnapshot {
  return current;
}

/** Merges the known fields that have the right type; listeners run only when something changed. */
export function setPowerState(partial: unknown): void {
  if (!isRecord(partial)) return;
  const next = { ...current };
  for (const field of keysOf(DEFAULT_POWER)) {
    if (typeof partial[field] === typeof DEFAULT_POWER[field]) setFields(next, { [field]: partial[field] });
  }
  if (JSON.stringify(next) === JSON.stringify(current)) return;
  current = next;
  for (const listener of [...listeners]) attempt('power.listener', () => listener(next));
}

export function onPowerChange(listener: (snapshot: PowerSnapshot) => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

export function pullHostPower(): void {
  attempt('power.pull', () => {
    const text = hostPowerJson();
    if (text) setPowerState(JSON.parse(text));
  });
}
