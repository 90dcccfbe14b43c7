// The rollout configuration: its defaults, the cleaning of the remote document, and the copy kept on the device.
import { clamp, finiteOr } from '../../game/core/numbers';
import { own } from '../../game/core/own';
import { isRecord } from '../../game/core/records';
import type { LiveKind } from '../../game/wire/match-request';
import { isTierName, type QualityTier } from '../kit3d/quality/tiers';
import { MODES, type Mode3d } from './modes';
import { isPilotBuild, readRecord, writeValue } from './store';

export const DEVICE_CLASSES = ['C', 'B', 'A'] as const;
export type DeviceClass = (typeof DEVICE_CLASSES)[number];

interface Render3dConfig {
  enabled: boolean;
  /** Share of devices inside the rollout; `testers` are inside whatever it says. */
  percent: number;
  testers: string[];
  modes: Partial<Record<Mode3d, boolean>>;
  minClass: DeviceClass;
  minBench: QualityTier;
  /** Where creature packs may be used. */
  platforms: string[];
  maxFaults: number;
  /** Raising it clears every device's faults. */
  unlockEpoch: number;
  packEpoch: string;
  creatureWaitMs: number;
  frameBudgetMs: number;
  frameBudgetSec: number;
  minBuild?: number;
  loadGraceMs?: number;
  batterySaver: boolean;
  thermalGov: boolean;
  saverFps: number;
}

export const DEFAULT_CFG: Readonly<Render3dConfig> = {
  enabled: true,
  percent: 100,
  testers: [],
  modes: Object.fromEntries(MODES.map((mode) => [mode, true])),
  minClass: 'C',
  minBench: 'low',
  platforms: ['ios', 'android'],
  maxFaults: 2,
  unlockEpoch: 0,
  packEpoch: '3d3',
  creatureWaitMs: 2500,
  frameBudgetMs: 50,
  frameBudgetSec: 8,
  batterySaver: true,
  thermalGov: true,
  saverFps: 30,
};

const REFRESH_AFTER = 30 * 60_000;
const CACHE_LIFE_MS = 14 * 24 * 60 * 60_000;
const PILOT_CFG = { platforms: ['ios', 'web'], maxFaults: 99 };
const BOUNDS = [
  ['percent', 0, 100],
  ['maxFaults', 1, 10],
  ['unlockEpoch', 0, 1_000_000],
  ['creatureWaitMs', 0, 8000],
  ['frameBudgetMs', 25, 200],
  ['frameBudgetSec', 3, 60],
] as const;
const MOST = { testers: 200, minBuild: 10_000_000, loadGraceMs: 15_000 };
/** Modes added later follow their elder until the configuration names them. */
const SWITCHED_OFF_WITH = { solo: 'quick', ranked_bot: 'ranked' } as const;
const SWITCHED_ON_WITH = { ...SWITCHED_OFF_WITH, partysanta: 'santa' } as const;

/** A fresh copy at every call. Each picture of a creature asks for one, so it is not left to `structuredClone`. */
export function config(): Render3dConfig {
  const known = { ...DEFAULT_CFG, ...(isPilotBuild() ? PILOT_CFG : cachedFields()) };
  const { testers, modes, platforms } = known;
  return { ...known, testers: [...testers], modes: { ...modes }, platforms: [...platforms] };
}

export function sanitize(data: Record<string, unknown>): Partial<Render3dConfig> {
  const { enabled, testers, modes, minBench, platforms, packEpoch } = data;
  const fields: Partial<Render3dConfig> = {};
  for (const [name, least, most] of BOUNDS)
    fields[name] = clamp(finiteOr(data[name], DEFAULT_CFG[name]), least, most);
  if (typeof enabled === 'boolean') fields.enabled = enabled;
  if (Array.isArray(testers))
    fields.testers = testers.filter((uid) => typeof uid === 'string').slice(0, MOST.testers);
  if (isRecord(modes)) {
    const named = MODES.filter((mode) => typeof modes[mode] === 'boolean');
    fields.modes = Object.fromEntries(named.map((mode) => [mode, modes[mode]]));
  }
  const minClass = DEVICE_CLASSES.find((known) => known === data.minClass3);
  if (minClass) fields.minClass = minClass;
  if (isTierName(minBench)) fields.minBench = minBench;
  if (Array.isArray(platforms))
    fields.platforms = platforms.filter((name) => name === 'ios' || name === 'android');
  if (typeof packEpoch === 'string' && /^3d\d{1,3}$/.test(packEpoch)) fields.packEpoch = packEpoch;
  const minBuild = finiteOr(data.minBuild, 0);
  if (minBuild > 0) fields.minBuild = Math.min(Math.floor(minBuild), MOST.minBuild);
  if (Number.isFinite(data.loadGraceMs))
    fields.loadGraceMs = clamp(Number(data.loadGraceMs), 0, MOST.loadGraceMs);
  return fields;
}

export function setConfig(cfg: Partial<Render3dConfig> = {}): void {
  writeValue('cfg', { at: Date.now(), cfg });
}

export function cfgAge(): number {
  return Date.now() - finiteOr(readRecord('cfg')?.at, Number.NEGATIVE_INFINITY);
}

export function cfgKnown(): boolean {
  return isPilotBuild() || cfgAge() <= CACHE_LIFE_MS;
}

export function needsRefresh(): boolean {
  return cfgAge() > REFRESH_AFTER;
}

export function minBuild(): number {
  return config().minBuild ?? 0;
}

export function modeEnabled({ modes }: Render3dConfig, mode: LiveKind): boolean {
  const elder = own(SWITCHED_ON_WITH, mode);
  return own(modes, mode) ?? (elder !== undefined && modes[elder] === true);
}

/** Off for good: a mode that is merely not named still gets its one try on the low tier. */
export function modeSwitchedOff({ modes }: Render3dConfig, mode: LiveKind): boolean {
  if (Object.keys(modes).length === 0) return true;
  const elder = own(SWITCHED_OFF_WITH, mode);
  return (own(modes, mode) ?? (elder && modes[elder])) === false;
}

/** Storage is outside too, so the kept copy is cleaned again. */
function cachedFields(): Partial<Render3dConfig> {
  const cached = readRecord('cfg')?.cfg;
  if (!isRecord(cached) || cfgAge() > CACHE_LIFE_MS) return {};
  return sanitize({ ...cached, minClass3: cached.minClass });
}
