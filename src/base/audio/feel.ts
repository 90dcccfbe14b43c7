// Tuning values that shape the game's feel, kept on the device. Each page reads its own copy once.
import { keys } from '../../game/core/keys';
import { finiteOr } from '../../game/core/numbers';
import { own } from '../../game/core/own';
import { isRecord } from '../../game/core/records';
import { register } from '../../game/core/registry';
import { localStore } from '../platform/storage';

/**
 * Keeps the tuning values in one object, `tuning`, read from storage at first use and shared by
 * all readers on the page. `feel.set` changes that object and stores it whole, while `feelNumber`
 * reads through `feel.get` and falls back to the defaults here.
 */
export const FEEL_DEFAULTS = {
  hitstopScale: 1,
  zoomPunch: 0.02,
  lookaheadPx: 40,
  sfxMaster: 0.8,
  pitchJitter: 0.1,
  duckDepth: 0.35,
};

export type FeelNumber = keyof typeof FEEL_DEFAULTS;

let tuning: Record<string, unknown> | undefined;

export const feel = {
  // `??` lets a stored `false` or 0 stand; just `null` and `undefined` give way to the fallback.
  get: (name: string, fallback: unknown): unknown => own(loaded(), name) ?? fallback,
  set(name: string, value: unknown): void {
    // `loaded()` has to run before the write below, since it is what fills `tuning`.
    loaded()[name] = value;
    localStore.setJson(keys.feelTuning, tuning);
  },
};

export function feelNumber(name: FeelNumber): number {
  return finiteOr(feel.get(name, undefined), FEEL_DEFAULTS[name]);
}

function loaded(): Record<string, unknown> {
  if (!tuning) {
    const stored = localStore.getJson(keys.feelTuning);
    // Stored data that is not a record is replaced by an empty one, so each name falls back to its
    // default.
    tuning = isRecord(stored) ? stored : {};
  }
  return tuning;
}

declare module '../../game/core/registry' {
  interface Modules {
    feel: typeof feel;
  }
}
register('feel', feel);
