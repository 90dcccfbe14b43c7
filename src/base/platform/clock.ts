// The page's trusted clock. Whatever pays by the day or waits for a date reads `mvNow`, not Date.now.
// What only rotates by the day (map, event) reads Date.now: this clock stands still after a date that was set ahead.
import { register } from '../../game/core/registry';
import { createTrustedClock, type TextStorage } from '../../game/core/trusted-clock';
import { localStore } from './storage';

const deviceStorage: TextStorage = {
  getItem: localStore.get,
  setItem: (key, value) => localStore.area().setItem(key, value),
};

export const trustedTime = {
  create: createTrustedClock,
  ...createTrustedClock({ clock: () => Date.now(), storage: deviceStorage }),
};

export const mvNow = trustedTime.now;

/** The device's own day, as "2026-12-31": what is merely counted by the day needs no trusted clock. */
export function localDate(time = Date.now()): string {
  const date = new Date(time);
  const twoDigits = (value: number) => String(value).padStart(2, '0');
  return `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`;
}

declare module '../../game/core/registry' {
  interface Modules {
    trustedTime: typeof trustedTime;
  }
}
register('trustedTime', trustedTime);
