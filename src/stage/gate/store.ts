// What the gate keeps on the device, and what the page says about its own build.
import { localStore } from '../../base/platform/storage';
import { keys } from '../../game/core/keys';
import { isRecord } from '../../game/core/records';
import { report } from '../../game/core/report';

export const LS = {
  cfg: keys.r3dCfg,
  bucket: keys.r3dBucket,
  pref: keys.r3dPref,
  def: keys.r3dDef,
  faults: keys.r3dFaults,
  live: keys.r3dLive,
  stats: keys.r3dStats,
  alive: keys.r3dAlive,
  deaths: keys.r3dDeaths,
  log: keys.r3dLog,
} as const;

type StoredName = keyof typeof LS;

export function readValue(name: StoredName): unknown {
  return localStore.getJson(LS[name]);
}

export function readRecord(name: StoredName): Record<string, unknown> | null {
  const value = readValue(name);
  return isRecord(value) ? value : null;
}

export function readList(name: StoredName): unknown[] {
  const value = readValue(name);
  return Array.isArray(value) ? value : [];
}

export function writeValue(name: StoredName, value: unknown): void {
  if (!localStore.setJson(LS[name], value)) report('r3d.store.write', name);
}

export function removeValue(name: StoredName): void {
  if (!localStore.remove(LS[name])) report('r3d.store.del', name);
}

/** How the 3D pages reach this build: "embed", "bundle" or "pack". Empty when they do not. */
export function delivery(): string {
  return metaContent('mv-has-3d') ?? '';
}

/** A build for testers, with everything switched on. */
export function isPilotBuild(): boolean {
  return metaContent('mv-pilot') !== undefined;
}

export function stamp(): string {
  return metaContent('mv-build-stamp') ?? '';
}

export function announce(event: 'mv3d-pref' | 'mv3d-config' | 'mv3d-device', detail?: unknown): void {
  window.dispatchEvent(new CustomEvent(event, { detail }));
}

function metaContent(name: string): string | undefined {
  return document.querySelector<HTMLMetaElement>(`meta[name="${name}"]`)?.content;
}
