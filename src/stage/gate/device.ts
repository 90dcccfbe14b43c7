// What device this is, and how much it can draw.
import { nativeBridge } from '../../base/platform/native-bridge';
import { localStore } from '../../base/platform/storage';
import { keys } from '../../game/core/keys';
import { finiteOr } from '../../game/core/numbers';
import { isRecord } from '../../game/core/records';
import { report } from '../../game/core/report';
import { isTierName, type QualityTier } from '../kit3d/quality/tiers';
import type { DeviceClass } from './config';

/**
 * Reads what the device is and rates its drawing power from two sources: the model number and the
 * tier last measured. `readDevice` only returns what it found; `keepDevice` must be called with it
 * before `currentDevice` and `appBuild` can answer from the shared variable. The class comes from
 * the model text alone, and the measured tier from local storage.
 */
export interface DeviceInfo {
  /** "ios", "android" or "web". */
  platform: string;
  /** Such as "iPhone15,2". */
  model: string;
  os: string;
  build?: string;
}

export const WEB_DEVICE: Readonly<DeviceInfo> = { platform: 'web', model: '', os: '' };
const BENCH_LIFE_MS = 30 * 24 * 60 * 60_000;

let current: DeviceInfo | null = null;

/** Null until it has been read. */
export function currentDevice(): DeviceInfo | null {
  return current;
}

export function keepDevice(device: DeviceInfo | null): void {
  current = device;
}

export function appBuild(): string {
  return current?.build ?? '';
}

export async function readDevice(bridge = nativeBridge()): Promise<DeviceInfo> {
  try {
    // The app query has its own catch, so its failure costs only the build number, while a failing
    // device query gives up the whole answer for the web device.
    const [device, app] = await Promise.all([
      bridge?.device?.getInfo(),
      bridge?.app?.getInfo().catch(() => null),
    ]);
    return {
      platform: device?.platform || document.documentElement.dataset.native || WEB_DEVICE.platform,
      model: device?.model ?? '',
      os: device?.osVersion ?? '',
      build: String(app?.build ?? ''),
    };
  } catch (error) {
    report('r3d.device', error);
    return { ...WEB_DEVICE };
  }
}

/** Only Apple's model numbers say enough about the graphics chip. */
export function deviceClass(model = ''): DeviceClass | null {
  // A model that does not match in full leaves `family` undefined, and the class is null.
  const [, family, major, minor] = /^(iPhone|iPad)(\d+),(\d+)$/.exec(model) ?? [];
  if (!family) return null;
  return (family === 'iPhone' ? phoneClass : tabletClass)(Number(major), Number(minor));
}

/** The tier on which the match page last settled on this device. */
export function benchTier(): QualityTier | null {
  const measured = localStore.getJson(keys.autoTier3d);
  if (!isRecord(measured) || !isTierName(measured.t)) return null;
  // A record without a time counts as written at zero, and is therefore too old to use.
  return Date.now() - finiteOr(measured.at, 0) < BENCH_LIFE_MS ? measured.t : null;
}

function phoneClass(major: number, minor: number): DeviceClass | null {
  if (major < 11) return null;
  // The minor number decides within a generation: `iPhone12,8` is C but `iPhone12,1` is B, and
  // `iPhone14,6` is B but `iPhone14,2` is A.
  if (major === 11 || (major === 12 && minor === 8)) return 'C';
  return major <= 13 || (major === 14 && minor === 6) ? 'B' : 'A';
}

function tabletClass(major: number, minor: number): DeviceClass | null {
  if (major < 8) return null;
  // Classes do not rise with the major number here: 11 and 12 are C, while 8 is B. Within 13,
  // `iPad13,1` and `iPad13,18` are B and `iPad13,4` is A.
  if (major === 11 || major === 12) return 'C';
  return major === 8 || (major === 13 && (minor < 3 || minor > 17)) ? 'B' : 'A';
}
