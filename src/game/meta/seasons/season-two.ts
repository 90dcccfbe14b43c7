// When the winter season runs, and whether its content may be shown. Nobody else compares its dates.
// Without a page (server, tests) the default dates stand and nothing is previewed.
import { funFlags } from '../../core/flags';
import { isRecord } from '../../core/records';
import { DAY_MS } from '../../core/time-units';
import { DEFAULT_SEASON_TWO_START, setSeasonTwoStart } from '../../rules/economy';

interface SeasonDates {
  start: number;
  end: number;
}

interface SeasonTwoHost {
  /** `{ s2Start, s2End }` as last read from the backend. Unchecked. */
  configuration: unknown;
  previewOn(): boolean;
}

const DEFAULT_END = Date.parse('2027-03-15T08:00:00Z');
/** A configured date outside of this is taken for a mistake. */
const PLAUSIBLE = { after: Date.parse('2026-10-01T00:00:00Z'), before: Date.parse('2027-12-31T00:00:00Z') };
const SHORTEST_SEASON_MS = 30 * DAY_MS;

let host: SeasonTwoHost | undefined;
let dates = datesFrom(null);

/** A page connects once, so its dates hold until it is loaded again. */
export function connectSeasonTwo(newHost: SeasonTwoHost | undefined): void {
  host = newHost;
  dates = datesFrom(host?.configuration);
  setSeasonTwoStart(dates.start);
}

export function seasonTwoDates(): SeasonDates {
  return dates;
}

export function seasonTwoPreviewed(): boolean {
  return host?.previewOn() ?? false;
}

/** Really in season: only then can anything of it be claimed. */
export function seasonTwoLive(now: number): boolean {
  return now >= dates.start && now < dates.end;
}

/** Its content is shown, in season or in a preview. */
export function seasonTwoActive(now: number): boolean {
  return funFlags.on('season2') && (seasonTwoLive(now) || seasonTwoPreviewed());
}

export function winterDressingOn(now: number): boolean {
  return seasonTwoActive(now) && funFlags.on('s2Dressing');
}

export function xmasUiOn(now: number): boolean {
  return winterDressingOn(now) && funFlags.on('s2ChristmasUi');
}

/** Zuzud Oduvavur opens on December 1 by the device's calendar. */
export function santaOpensAt(): number {
  return new Date(2026, 11, 1).getTime();
}

export function santaIsOpen(now: number): boolean {
  return (
    funFlags.on('santaShowdown') && seasonTwoActive(now) && (seasonTwoPreviewed() || now >= santaOpensAt())
  );
}

export function seasonTwoDaysLeft(now: number): number {
  return Math.max(0, Math.ceil((dates.end - now) / DAY_MS));
}

/** Each date falls back by itself. */
export function datesFrom(configuration: unknown): SeasonDates {
  const configured = isRecord(configuration) ? configuration : {};
  const start = plausibleDate(configured.s2Start) ?? DEFAULT_SEASON_TWO_START;
  const end = plausibleDate(configured.s2End) ?? DEFAULT_END;
  return { start, end: Math.max(end, start + SHORTEST_SEASON_MS) };
}

function plausibleDate(text: unknown): number | undefined {
  const date = typeof text === 'string' ? Date.parse(text) : Number.NaN;
  return date > PLAUSIBLE.after && date < PLAUSIBLE.before ? date : undefined;
}
