// The device's key-value storage behind calls that never throw. Private windows, blocked cookies and
// a full disk all read as "nothing there" and "not written". The save needs to tell those apart and
// goes to `area()` itself.

export interface Store {
  /** The storage itself, which may throw at every step. */
  area(): Storage;
  keys(): string[];
  get(key: string): string | null;
  /** False when the value could not be written. */
  set(key: string, value: string): boolean;
  remove(key: string): boolean;
  /** `null` when absent or not JSON. The shape is unknown: check it. */
  getJson(key: string): unknown;
  setJson(key: string, value: unknown): boolean;
}

export const localStore = guardedStore(() => window.localStorage);
export const sessionStore = guardedStore(() => window.sessionStorage);

export function guardedStore(area: () => Storage): Store {
  return {
    area,
    keys: () =>
      orNull(() => Array.from({ length: area().length }, (_, index) => area().key(index) ?? '')) ?? [],
    get: (key) => orNull(() => area().getItem(key)),
    set: (key, value) => succeeds(() => area().setItem(key, value)),
    remove: (key) => succeeds(() => area().removeItem(key)),
    getJson: (key) => orNull(() => JSON.parse(area().getItem(key) ?? 'null')),
    setJson: (key, value) => succeeds(() => area().setItem(key, JSON.stringify(value))),
  };
}

function orNull<Value>(read: () => Value): Value | null {
  try {
    return read();
  } catch {
    return null;
  }
}

function succeeds(write: () => void): boolean {
  try {
    write();
    return true;
  } catch {
    return false;
  }
}
