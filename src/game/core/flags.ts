// Whether an optional behaviour is on: the table's default, then the player's stored overrides, then
// the address (in a frame also its host's). `funFlags.on` is the one way to ask.
// Without a host (server, tests) the defaults stand.
import { FLAG_TABLE, type FlagMeta, type FlagName, FORCIBLE_FLAGS } from './flag-table';
import { own } from './own';
import { isRecord, keysOf, mapValues } from './records';
import { register } from './registry';

export type { FlagName };

interface FlagHost {
  readOverrides(): unknown;
  /** `null` removes them all. */
  writeOverrides(overrides: Record<string, unknown> | null): void;
  /** The address switch `funoff`: "all", or names in any case with commas between. */
  switchedOff(): string | null;
  /** Whether the address says `<name>=1`. */
  switchedOn?(name: FlagName): boolean;
  warn(message: string): void;
}

const DEFAULTS: Readonly<Record<FlagName, boolean>> = mapValues(FLAG_TABLE, (flag) => flag.on);

const warnedAbout = new Set<string>();
let host: FlagHost | undefined;
let effective: Map<string, boolean> | undefined;

export const funFlags = {
  on: (name: FlagName): boolean => resolved().get(name) ?? false,
  all: (): Record<string, boolean> => Object.fromEntries(resolved()),
  set(name: FlagName, value: unknown): void {
    if (own(FLAG_TABLE, name)?.locked) {
      warnLocked(name);
      return;
    }
    host?.writeOverrides({ ...storedOverrides(), [name]: Boolean(value) });
    refreshFlags();
  },
  reset(): void {
    host?.writeOverrides(null);
    refreshFlags();
  },
  meta: (): Record<FlagName, FlagMeta> => mapValues(FLAG_TABLE, ({ on: _, ...meta }) => meta),
  DEFAULTS,
};

export function connectFlags(newHost: FlagHost | undefined): void {
  host = newHost;
  refreshFlags();
}

/** Call when the overrides may have changed behind our back, as in another frame. */
export function refreshFlags(): void {
  effective = undefined;
}

function resolved(): Map<string, boolean> {
  effective ??= resolve();
  return effective;
}

function resolve(): Map<string, boolean> {
  const values = new Map(Object.entries(DEFAULTS));
  for (const [name, value] of Object.entries(storedOverrides())) values.set(name, Boolean(value));
  for (const name of FORCIBLE_FLAGS) if (host?.switchedOn?.(name)) values.set(name, true);
  for (const name of switchedOffAmong([...values.keys()])) values.set(name, false);
  for (const name of keysOf(FLAG_TABLE)) {
    if (!FLAG_TABLE[name].locked || values.get(name) === DEFAULTS[name]) continue;
    values.set(name, DEFAULTS[name]);
    warnLocked(name);
  }
  return values;
}

function storedOverrides(): Record<string, unknown> {
  const stored = host?.readOverrides();
  return isRecord(stored) ? stored : {};
}

function switchedOffAmong(names: string[]): string[] {
  const list = host?.switchedOff() ?? '';
  if (list === 'all') return names;
  const listed = list.split(',').map((name) => name.trim().toLowerCase());
  return names.filter((name) => listed.includes(name.toLowerCase()));
}

function warnLocked(name: string): void {
  if (warnedAbout.has(name)) return;
  warnedAbout.add(name);
  host?.warn(`[funFlags] "${name}" is locked (wire/protocol flag); override ignored`);
}

declare module './registry' {
  interface Modules {
    funFlags: typeof funFlags;
  }
}
register('funFlags', funFlags);
