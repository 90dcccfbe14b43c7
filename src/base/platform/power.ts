// The device's power state, and whether frame rates are capped because of it. The phone shells feed it;
// the 3D frames get every change through their window function `mvPower`.

import { funFlags } from '../../game/core/flags';
import { keys } from '../../game/core/keys';
import { Listeners } from '../../game/core/listeners';
import { clamp, finiteOr } from '../../game/core/numbers';
import { withFields } from '../../game/core/records';
import { MV, register } from '../../game/core/registry';
import { attempt } from '../../game/core/report';
import { isMultiTouch } from './device';
import { localStore } from './storage';

interface PowerSnapshot {
  highFps: boolean;
  mobile: boolean;
  lowPower: boolean;
  /** 0 to 3. */
  thermal: number;
  saverAllowed: boolean;
  thermalGov: boolean;
  saverFps: number;
  /** 0 to 1, or -1 when unknown. */
  battery: number;
}

const SAVER_FPS = { lowest: 20, highest: 60, usual: 30 };
const HOTTEST = 3;
const CHARGING_STATES: unknown[] = [2, 3];
const LOG_LENGTH = 400;

const startedAt = Date.now();
const mobile = matchMedia('(pointer: coarse)').matches || isMultiTouch();
const state = {
  highFps: localStore.get(keys.highFps) === '1',
  lowPower: false,
  thermal: 0,
  battery: -1,
  charging: false,
};
const log: string[] = [];
const targets = new Set<object>();
const listeners = new Listeners<[PowerSnapshot]>('power.listener');

export const power = {
  snapshot,
  json: (): string => JSON.stringify(snapshot()),
  effective,
  /** True when optional visual work should be skipped or lightened. */
  eco: (): boolean => state.lowPower && snapshot().saverAllowed,
  setHighFps,
  setLowPower,
  setThermal,
  setBattery,
  addTarget,
  removeTarget: (target: object): void => void targets.delete(target),
  addFrame,
  on: (listener: (snapshot: PowerSnapshot) => void) => listeners.add(listener),
  status,
  report: (count = 40): string => log.slice(-count).join('\n'),
  mobile,
  get highFps(): boolean {
    return state.highFps;
  },
  get lowPower(): boolean {
    return state.lowPower;
  },
  get thermal(): number {
    return state.thermal;
  },
  get battery(): number {
    return state.battery;
  },
};

/** Puts up the window functions that the phone shells call. */
export function listenToDevicePower(): void {
  withFields(window, { mvLowPower: setLowPower, mvThermal: setThermal, mvBattery: setBattery });
  note('start');
}

function snapshot(): PowerSnapshot {
  const config = attempt('power.config', () => MV.render3d?.config());
  const fps = finiteOr(config?.saverFps, 0);
  return {
    highFps: state.highFps,
    mobile,
    lowPower: state.lowPower,
    thermal: state.thermal,
    saverAllowed: funFlags.on('batterySaver') && config?.batterySaver !== false,
    thermalGov: funFlags.on('thermalGov') && config?.thermalGov !== false,
    saverFps: fps >= SAVER_FPS.lowest && fps <= SAVER_FPS.highest ? Math.round(fps) : SAVER_FPS.usual,
    battery: state.battery,
  };
}

/** True while the frame cap is in force. */
function effective(): boolean {
  return snapshot().saverAllowed && (state.lowPower || (mobile && !state.highFps));
}

function setHighFps(on: unknown): void {
  if (state.highFps === Boolean(on)) return;
  state.highFps = Boolean(on);
  attempt('settings.power', () => localStore.area().setItem(keys.highFps, on ? '1' : '0'));
  announce(`high-fps ${on ? 'on' : 'off'}`);
}

function setLowPower(on: unknown): void {
  if (state.lowPower === Boolean(on)) return;
  state.lowPower = Boolean(on);
  announce(`low-power ${on ? 'on' : 'off'}`);
}

function setThermal(level: unknown): void {
  const thermal = clamp(Math.round(Number(level)) || 0, 0, HOTTEST);
  if (state.thermal === thermal) return;
  state.thermal = thermal;
  announce(`thermal ${thermal}`);
}

/** The frames do not care for the battery, so only listeners are told. */
function setBattery(level: unknown, chargeState?: unknown): void {
  state.battery = typeof level === 'number' && level >= 0 && level <= 1 ? level : -1;
  state.charging = CHARGING_STATES.includes(chargeState);
  note('battery');
  listeners.tell(snapshot());
}

function addTarget(target: object): void {
  targets.add(target);
  push(target);
}

function addFrame({ contentWindow }: HTMLIFrameElement): () => void {
  if (!contentWindow) return () => {};
  addTarget(contentWindow);
  return () => targets.delete(contentWindow);
}

function status(): string {
  const { saverFps, thermalGov } = snapshot();
  const why = state.lowPower ? 'Low Power Mode: lower resolution, fewer effects' : 'default';
  const uncapped = state.highFps ? 'high frame rate' : 'uncapped';
  return [
    effective() ? `cap ${saverFps} fps (${why})` : uncapped,
    `Low Power Mode ${state.lowPower ? 'on' : 'off'}`,
    `thermal ${state.thermal}${thermalGov ? '' : ' (governor killed)'}`,
    `batt ${batteryText()}${state.charging && state.battery >= 0 ? ' charging' : ''}`,
  ].join(' | ');
}

function announce(what: string): void {
  note(what);
  for (const target of targets) if (!push(target)) targets.delete(target);
  listeners.tell(snapshot());
}

/** False when the frame is gone. One that is still loading has no `mvPower` yet and stays a target. */
function push(target: object): boolean {
  try {
    if ('mvPower' in target && typeof target.mvPower === 'function') target.mvPower(snapshot());
    return true;
  } catch {
    return false;
  }
}

function note(what: string): void {
  const seconds = Math.floor((Date.now() - startedAt) / 1000);
  const readings = `cap ${Number(effective())} lp ${Number(state.lowPower)} thermal ${state.thermal} batt ${batteryText()}`;
  if (log.push(`${seconds}s  ${what}  ${readings}`) > LOG_LENGTH) log.shift();
}

function batteryText(): string {
  return state.battery < 0 ? 'n/a' : `${Math.round(state.battery * 100)}%`;
}

declare module '../../game/core/registry' {
  interface Modules {
    power: typeof power;
  }
}
register('power', power);
