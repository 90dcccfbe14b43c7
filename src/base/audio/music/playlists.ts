// Which tracks a screen or a battle gets: the player's choice, and what the winter season mixes in.
import { funFlags } from '../../../game/core/flags';
import { keys } from '../../../game/core/keys';
import { td } from '../../../game/core/texts';
import type { SaveRecord } from '../../../game/meta/save-record';
import { askSeasonTwo } from '../../platform/season-two';
import { localStore } from '../../platform/storage';
import {
  BATTLE_TRACKS,
  battleFile,
  DEFAULT_BATTLE_TRACK,
  type MusicKey,
  TRACK_FILES,
  WINTER_BATTLE_TRACK,
  WINTER_LOBBY_FILE,
  withWinterTrack,
} from './tracks';

/**
 * The saved choice, the season and the map are turned into an ordered list of tracks, of which
 * `startMode` draws one and `advance` plays the rest in turn. Battle lists are built as ids and
 * become files only in `playlistOf`, so the settings can offer the same ids by name. The choices
 * are passed in with each call, so a changed save counts from the next track on.
 */
export type MusicChoices = Partial<Pick<SaveRecord, 'musicOn' | 'battleTrack' | 'battleTrackPicked'>>;

const WINTER_MAPS = ['oasis', 'oasis-clash', 'canyons', 'commons', 'bramble', 'rubble', 'mirror', 'santa'];
/** The choice of all battle tracks in turn. */
export const SHUFFLE = 'shuffle';

/**
 * It lasts as long as the page, so the winter opening is given at most once per load.
 */
let hasOpenedWinterLobby = false;

export function seasonMusicOn(): boolean {
  return askSeasonTwo('isActive') && funFlags.on('s2Music');
}

export function playlistOf(key: MusicKey, choices: MusicChoices, mapId?: string | null): readonly string[] {
  if (key === 'battle') return battleTracksFor(choices, mapId).map(battleFile);
  if (key === 'lobby' && seasonMusicOn()) return withWinterTrack(TRACK_FILES.lobby, WINTER_LOBBY_FILE);
  return TRACK_FILES[key];
}

export function battleTracksFor(choices: MusicChoices, mapId?: string | null): readonly string[] {
  const chosen = choices.battleTrack === SHUFFLE ? undefined : choices.battleTrack;
  // The default track counts as the player's own choice only when it was picked on purpose; any
  // other id counts by itself. An own choice keeps the season out.
  const isOwnChoice = chosen && (choices.battleTrackPicked || chosen !== DEFAULT_BATTLE_TRACK);
  if (seasonMusicOn() && !isOwnChoice) {
    // On a winter map the season's track plays alone. Elsewhere it joins the default, or is mixed
    // into the full list when there is no single choice.
    if (isWinterArena(mapId)) return [WINTER_BATTLE_TRACK];
    return chosen ? [chosen, WINTER_BATTLE_TRACK] : withWinterTrack(BATTLE_TRACKS, WINTER_BATTLE_TRACK);
  }
  if (!chosen) return BATTLE_TRACKS;
  // A saved id that is not on offer now, such as the winter track once the season is over, gives
  // way to the default.
  return [offeredBattleTracks().includes(chosen) ? chosen : DEFAULT_BATTLE_TRACK];
}

export function offeredBattleTracks(): readonly string[] {
  return seasonMusicOn() ? [...BATTLE_TRACKS, WINTER_BATTLE_TRACK] : BATTLE_TRACKS;
}

export function battleOptions(): { id: string; name: string; mood: string }[] {
  return offeredBattleTracks().map((id) => ({
    id,
    name: td(`music.battle.${id}.name`, id),
    mood: td(`music.battle.${id}.mood`, ''),
  }));
}

/** What a match request says about music; the match page plays its own. */
export function pickFor3d({ battleTrack, battleTrackPicked }: MusicChoices): string | undefined {
  // Shuffle is not the default, so it is passed on as it stands even in the season.
  const isDefault = !battleTrackPicked && (!battleTrack || battleTrack === DEFAULT_BATTLE_TRACK);
  return isDefault && seasonMusicOn() ? 'season-default' : battleTrack;
}

/** The season announces itself: its track opens the lobby until it has been heard with the season live. */
export function winterOpening(playlist: readonly string[]): number | undefined {
  const index = playlist.indexOf(WINTER_LOBBY_FILE);
  // A playlist without the winter track returns before the flag is set, so it does not use up the
  // opening.
  if (index < 0 || hasOpenedWinterLobby) return undefined;
  hasOpenedWinterLobby = true;
  if (localStore.get(keys.s2MusicSeen)) return undefined;
  // Before the season is live nothing is stored, so the next page load opens with the track again.
  // `undefined` leaves the choice to the random draw.
  if (askSeasonTwo('isLive')) localStore.set(keys.s2MusicSeen, '1');
  return index;
}

/**
 * No map at all becomes an empty name, which is not in the list.
 */
function isWinterArena(mapId?: string | null): boolean {
  return WINTER_MAPS.includes(mapId ?? '') && askSeasonTwo('dressingOn') && funFlags.on('s2WinterMaps');
}
