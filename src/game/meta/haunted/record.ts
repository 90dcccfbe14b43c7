// What the save says about the haunted house. Light: the lobby asks it without loading the hall.
import { fmtDecimals } from '../../core/texts';
import type { HauntedRun } from '../save/parts/haunted';
import type { SaveRecord } from '../save-record';

export const MIN_TROPHIES = 500;

const DAYS_OF_AN_ESCAPE = 6;

export function getRun({ haunted }: SaveRecord): HauntedRun | null {
  return haunted?.run ?? null;
}

export function escaped({ haunted }: SaveRecord): boolean {
  return Boolean(haunted?.escaped) || (haunted?.clearDays?.length ?? 0) >= DAYS_OF_AN_ESCAPE;
}

/** Escaped, and in no run: only speed runs are left. */
export function isAllDone(save: SaveRecord): boolean {
  return escaped(save) && !getRun(save);
}

/** A won run stays in the save until its ending has been shown. */
export function isWon(run: HauntedRun | null): boolean {
  return Boolean(run?.flags.free_ashpanther);
}

export function bankLeft({ haunted }: SaveRecord): number {
  return haunted?.bank?.left ?? 0;
}

/** A speed run's clock does not pause while the player is away. */
export function elapsed({ ms, t0 }: HauntedRun, now: number): number {
  return ms || Math.max(0, now - t0);
}

/** As in 1:05.3, or 1:05,3 in German. Cut, not rounded, so that no minute has 60 seconds. */
export function formatRunTime(ms: number): string {
  const tenths = Math.floor(Math.max(0, ms) / 100);
  return `${Math.floor(tenths / 600)}:${fmtDecimals((tenths % 600) / 10, 1).padStart(4, '0')}`;
}
