// The four pillars of the mode menu, and the event mode that is featured on each UTC day.

import { inUnits } from '../core/durations';
import { funFlags } from '../core/flags';
import { register } from '../core/registry';
import { locale, t, tk } from '../core/texts';
import { DAY_MS, HOUR_MS, MINUTE_MS } from '../core/time-units';
import type { BattleMode, TeamMode } from './modes';

interface Pillar {
  readonly key: string;
  readonly name: string;
  readonly modes: readonly (BattleMode | TeamMode)[];
  readonly route: string;
}

/**
 * The `ranked` pillar lists no modes and has only its route; the mode of that name sits under
 * `showdown`.
 */
const PILLARS: readonly Pillar[] = [
  pillar('showdown', ['quick', 'ranked', 'elite'], 'showdown'),
  pillar('heist', ['heist'], 'heist'),
  pillar('ranked', [], 'rankedLadder'),
  pillar('team', ['trio', 'duos', 'versus'], 'party'),
];

const EVENT_ROTATION = ['bushwar', 'elementwar', 'livingarena'] as const;
export const EVENT_PERIOD_MS = DAY_MS;

type EventMode = (typeof EVENT_ROTATION)[number];

interface FeaturedEvent {
  mode: EventMode;
  name: string;
  startsAt: number;
  endsAt: number;
  msLeft: number;
}

/** The event modes that are switched on. Its length decides which event falls on which day. */
export function rotation(): EventMode[] {
  // The flag is read at each call. Two modes depend on no flag, so the list is never empty and the
  // modulo in featuredEvent has a divisor. Without livingarena, day 2 moves from position 2 of
  // three to position 0 of two, bushwar.
  return EVENT_ROTATION.filter((mode) => mode !== 'livingarena' || funFlags.on('livingArena'));
}

export function featuredEvent(now: number): FeaturedEvent {
  const period = Math.floor(now / EVENT_PERIOD_MS);
  const modes = rotation();
  // In JavaScript -1 % 3 is -1; adding the length and taking the remainder again gives 2, so days
  // before 1970 keep a valid index.
  const mode = modes[((period % modes.length) + modes.length) % modes.length];
  const startsAt = period * EVENT_PERIOD_MS;
  const endsAt = startsAt + EVENT_PERIOD_MS;
  return { mode, name: t(`mode.event.name.${mode}`), startsAt, endsAt, msLeft: Math.max(0, endsAt - now) };
}

export function nextEvent(now: number): FeaturedEvent {
  // endsAt is already the first millisecond of the following day, so asking again with it gives
  // the next event.
  return featuredEvent(featuredEvent(now).endsAt);
}

/** "2h" or "45m", rounded up. */
export function timeToEnd(ms: number): string {
  // Written as a negation so that NaN also ends here; `ms <= 0` would let it through.
  if (!(ms > 0)) return inUnits({ minute: 0 });
  return ms >= HOUR_MS
    ? inUnits({ hour: Math.ceil(ms / HOUR_MS) })
    : inUnits({ minute: Math.ceil(ms / MINUTE_MS) });
}

/** The same for a stamp: "2H". Other languages never write their units in capitals. */
export function formatEndsIn(ms: number): string {
  const time = timeToEnd(ms);
  return locale() === 'en-US' ? time.toUpperCase() : time;
}

export function isModeAvailable(
  mode: BattleMode | TeamMode,
  now: number,
  options?: { allModes?: boolean },
): boolean {
  const event = EVENT_ROTATION.find((candidate) => candidate === mode);
  if (!event) return true;
  // Stands before the allModes test, so that option opens events of other days but not one that is
  // switched off.
  if (!rotation().includes(event)) return false;
  return options?.allModes === true || featuredEvent(now).mode === event;
}

const modeRotation = {
  PILLARS,
  EVENT_ROTATION,
  EVENT_PERIOD_MS,
  rotation,
  featuredEvent,
  nextEvent,
  formatEndsIn,
  isModeAvailable,
};

declare module '../core/registry' {
  interface Modules {
    modeRotation: typeof modeRotation;
  }
}
register('modeRotation', modeRotation);

function pillar(key: string, modes: Pillar['modes'], route: string): Pillar {
  return {
    key,
    // Looked up at each access, so the name is not fixed when PILLARS is built at load.
    get name() {
      return tk(`mode.pillar.name.${key}`);
    },
    modes,
    route,
  };
}
