// The app's settings come in with each request, and what the player changes in the match goes back.
import { attempt } from '../../../../game/core/report';
import type { MatchStartOptions } from '../../../../game/wire/match-page';
import type { MatchRequest } from '../../../../game/wire/match-request';
import {
  applyHostSettings,
  HOST_SETTING_KEYS,
  onSettingsChange,
  overlayHostPrefs,
  viewerSettings,
} from '../../../kit3d/page/settings';
import { matchMusic } from '../../audio/match-music';
import { setMatchLang } from '../../hud/texts';
import { setControlOffsets } from '../../input/control-layout';
import { fitGroundTo, setWinterForced } from '../../looks';

/**
 * `winter` is passed on even when absent, as false, so a request without it does not inherit it
 * from the last match.
 */
export function applyRequestSettings({ mode, lang, prefs, winter, settings }: MatchRequest): void {
  fitGroundTo(mode);
  setMatchLang(lang);
  overlayHostPrefs(prefs);
  setWinterForced(Boolean(winter));
  applyHostSettings(settings);
  setControlOffsets(settings?.controlOffsets);
  // Unlike `winter`, a missing `musicOn` leaves the music as it was.
  if (settings?.musicOn !== undefined) matchMusic.setMusicEnabled(Boolean(settings.musicOn));
}

/** Returns its end. */
export function mirrorSettings(onSetting: MatchStartOptions['onSetting']): () => void {
  // Changes are measured from the settings in force at this call, so earlier ones are not
  // reported.
  let known = viewerSettings();
  return onSettingsChange((settings) => {
    const changed = HOST_SETTING_KEYS.filter((key) => settings[key] !== known[key]);
    // Moved on before the callbacks run, so a setting changed from inside `onSetting` is not
    // compared with outdated values.
    known = settings;
    for (const key of changed) attempt('match.onSetting', () => onSetting?.(key, settings[key]));
  });
}
