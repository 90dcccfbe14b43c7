// The look of the season, decided once at start from the date, stored switches and the dates last read from the backend.
import { funFlags } from '../../game/core/flags';
import { keys } from '../../game/core/keys';
import { datesFrom } from '../../game/meta/seasons/season-two';
import { askSeasonTwo, previewIsAsked } from '../platform/season-two';
import { localStore } from '../platform/storage';
import { rootHasClass } from './page';

interface SeasonTheme {
  seasonTwo: boolean;
  autumn: boolean;
  halloween: boolean;
}

const AUTUMN_START = Date.parse('2026-10-01T07:00:00Z');
const NOVEMBER = 10;

export function seasonThemeAt(now: number): SeasonTheme {
  const { start, end } = datesFrom(localStore.getJson(keys.seasonCfg));
  const seasonTwo = seasonTwoByChoice() ?? (now >= start && now < end);
  const autumn = !seasonTwo && funFlags.on('fallTheme') && now >= AUTUMN_START && now < start;
  return { seasonTwo, autumn, halloween: autumn && new Date(now).getMonth() < NOVEMBER };
}

/** The painting behind the lobby, as a path for `assetUrl`. */
export function lobbyBackdrop(): string {
  if (askSeasonTwo('dressingOn')) return 'assets/backgrounds/home-christmas.webp';
  return rootHasClass('mv-hallow') ? 'assets/backgrounds/home-fall.webp' : 'assets/ui/lobby-landscape-bg.jpg';
}

function seasonTwoByChoice(): boolean | undefined {
  const lastSeen = localStore.get(keys.s2Splash);
  if (lastSeen === 'on' || lastSeen === 'off') return lastSeen === 'on';
  return previewIsAsked() || undefined;
}
