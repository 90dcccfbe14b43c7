// The look of the season, decided once at start from the date, stored switches and the dates last read from the backend.
import { funFlags } from '../../game/core/flags';
import { keys } from '../../game/core/keys';
import { isRecord } from '../../game/core/records';
import { DEFAULT_SEASON_TWO_START } from '../../game/rules/economy';
import { urlSwitch } from '../platform/address';
import { localStore } from '../platform/storage';
import { rootHasClass } from './page';

export interface SeasonTheme {
  seasonTwo: boolean;
  autumn: boolean;
  halloween: boolean;
}

const AUTUMN_START = Date.parse('2026-10-01T07:00:00Z');
const DEFAULT_SEASON_TWO_END = Date.parse('2027-03-15T08:00:00Z');
/** A configured date outside of this is taken for a mistake. */
const PLAUSIBLE = { after: Date.parse('2026-10-01T00:00:00Z'), before: Date.parse('2027-12-31T00:00:00Z') };
const SHORTEST_SEASON_MS = 30 * 86_400_000;
const NOVEMBER = 10;

export function seasonThemeAt(now: number): SeasonTheme {
  const { start, end } = seasonTwoDates();
  const seasonTwo = seasonTwoByChoice() ?? (now >= start && now < end);
  const autumn = !seasonTwo && funFlags.on('fallTheme') && now >= AUTUMN_START && now < start;
  return { seasonTwo, autumn, halloween: autumn && new Date(now).getMonth() < NOVEMBER };
}

/** The painting behind the lobby, as a path for `assetUrl`. */
export function lobbyBackdrop(): string {
  return rootHasClass('mv-hallow') ? 'assets/backgrounds/home-fall.webp' : 'assets/ui/lobby-landscape-bg.jpg';
}

function seasonTwoByChoice(): boolean | undefined {
  const lastSeen = localStore.get(keys.s2Splash);
  if (lastSeen === 'on' || lastSeen === 'off') return lastSeen === 'on';
  return urlSwitch('season') === '2' || localStore.get(keys.season2Preview) === '1' || undefined;
}

function seasonTwoDates(): { start: number; end: number } {
  const stored = localStore.getJson(keys.seasonCfg);
  const configured = isRecord(stored) ? stored : {};
  const start = plausibleDate(configured.s2Start) ?? DEFAULT_SEASON_TWO_START;
  const end = plausibleDate(configured.s2End) ?? DEFAULT_SEASON_TWO_END;
  return { start, end: Math.max(end, start + SHORTEST_SEASON_MS) };
}

function plausibleDate(text: unknown): number | undefined {
  const date = typeof text === 'string' ? Date.parse(text) : Number.NaN;
  return date > PLAUSIBLE.after && date < PLAUSIBLE.before ? date : undefined;
}
