// The settings that every 3D page shares through storage. The record is replaced on each change,
// never edited, so a reader may keep the one it was given.
import { localStore } from '../../../base/platform/storage';
import { keys } from '../../../game/core/keys';
import { clamp01 } from '../../../game/core/numbers';
import { isRecord, keysOf } from '../../../game/core/records';
import { attempt } from '../../../game/core/report';
import { type HostSettings, TEXT_SIZES, type TextSize } from '../../../game/wire/match-request';

const OUTLINE_STYLES = ['classic', 'glow', 'dark', 'adaptive', 'off'] as const;
const QUALITY_CHOICES = ['auto', 'low', 'medium', 'high'] as const;

export interface ViewerSettings {
  outline: (typeof OUTLINE_STYLES)[number];
  volume: number;
  music: number;
  quality: (typeof QUALITY_CHOICES)[number];
  leftHanded: boolean;
  haptics: boolean;
  dblTapDash: boolean;
  colorblind: boolean;
  textSize: TextSize;
  reduceMotion: boolean;
  /** Degrees. */
  camYaw: number;
  projSpeed: number;
  dashLen: number;
  paintedGround: boolean;
}

export const DEFAULT_VIEWER_SETTINGS: Readonly<ViewerSettings> = {
  outline: 'adaptive',
  volume: 0.8,
  music: 1,
  quality: 'auto',
  leftHanded: false,
  haptics: true,
  dblTapDash: false,
  colorblind: false,
  textSize: 'default',
  reduceMotion: false,
  camYaw: 0,
  projSpeed: 1.3,
  dashLen: 1.8,
  paintedGround: true,
};

/** The settings that the app keeps too: it sends them with each match and hears of every change. */
export const HOST_SETTING_KEYS = [
  'colorblind',
  'textSize',
  'dblTapDash',
  'haptics',
  'volume',
  'music',
] as const;
type HostSettingKey = (typeof HOST_SETTING_KEYS)[number];

type Listener = (settings: Readonly<ViewerSettings>) => void;
type HostValues = Partial<Pick<ViewerSettings, HostSettingKey>>;

const CHOICES: Partial<Record<keyof ViewerSettings, readonly unknown[]>> = {
  outline: OUTLINE_STYLES,
  quality: QUALITY_CHOICES,
  textSize: TEXT_SIZES,
};
const HOST_APPLY_ORDER = ['colorblind', 'dblTapDash', 'haptics', 'textSize', 'volume', 'music'] as const;

const listeners = new Set<Listener>();
let current: Readonly<ViewerSettings> | undefined;

export function viewerSettings(): Readonly<ViewerSettings> {
  current ??= settingsFrom(localStore.getJson(keys.p3dSettings));
  return current;
}

export function setSetting<Key extends keyof ViewerSettings>(key: Key, value: ViewerSettings[Key]): void {
  const next = { ...viewerSettings(), [key]: value };
  localStore.setJson(keys.p3dSettings, next);
  publish(next);
}

export function onSettingsChange(listener: Listener): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

/** Stores the app's settings as ours. Values of the wrong kind and values we already have are passed over. */
export function applyHostSettings(settings: HostSettings | null | undefined): void {
  if (!settings) return;
  const values = hostValues(settings);
  for (const key of HOST_APPLY_ORDER) {
    const value = values[key];
    if (value !== undefined && value !== viewerSettings()[key]) setSetting(key, value);
  }
}

/** Lays the app's preferences over ours for the life of this page, without storing them. */
export function overlayHostPrefs(prefs: HostSettings | null | undefined): void {
  if (!prefs) return;
  const values = hostValues(prefs);
  if (prefs.musicOn === false) values.music = 0;
  publish({ ...viewerSettings(), ...values });
}

/** Stored fields over the defaults. Fields we don't know travel along; a known field of the wrong kind is dropped. */
export function settingsFrom(stored: unknown): ViewerSettings {
  if (!isRecord(stored)) return { ...DEFAULT_VIEWER_SETTINGS };
  const kept = { ...stored };
  for (const key of keysOf(DEFAULT_VIEWER_SETTINGS)) {
    if (!fits(key, kept[key])) delete kept[key];
  }
  return { ...DEFAULT_VIEWER_SETTINGS, ...kept };
}

function fits(key: keyof ViewerSettings, value: unknown): boolean {
  return CHOICES[key]?.includes(value) ?? typeof value === typeof DEFAULT_VIEWER_SETTINGS[key];
}

function hostValues(host: HostSettings): HostValues {
  const values: HostValues = {};
  for (const key of ['colorblind', 'dblTapDash', 'haptics'] as const) {
    if (typeof host[key] === 'boolean') values[key] = host[key];
  }
  if (host.textSize && fits('textSize', host.textSize)) values.textSize = host.textSize;
  if (isLevel(host.sfxVol)) values.volume = clamp01(host.sfxVol);
  if (isLevel(host.musicVol)) values.music = clamp01(host.musicVol);
  return values;
}

function isLevel(value: unknown): value is number {
  return Number.isFinite(value);
}

function publish(next: ViewerSettings): void {
  current = next;
  for (const listener of [...listeners]) attempt('settings3d.listener', () => listener(next));
}
