// Which music a match gets.

import { seasonMusicOn } from '../../../base/audio/music/playlists';
import {
  BATTLE_TRACKS,
  DEFAULT_BATTLE_TRACK,
  WINTER_BATTLE_TRACK,
  withWinterTrack,
} from '../../../base/audio/music/tracks';
import type { LookId } from '../../../game/arenas/ids';
import type { MatchModeId } from '../../../game/wire/match-modes';
import { isWinterMap } from '../looks';

interface MusicSeason {
  season: boolean;
  /**
   * Counts only together with season: trackChoices looks at it inside the season branch alone.
   */
  winterMap: boolean;
}

const SEASON_DEFAULT = [DEFAULT_BATTLE_TRACK, WINTER_BATTLE_TRACK];
const SEASON_SHUFFLE = withWinterTrack(BATTLE_TRACKS, WINTER_BATTLE_TRACK);
const CALM_MODES = ['practice', 'crates', 'attackpreview'];
const NO_SEASON: MusicSeason = { season: false, winterMap: false };

/** The file's name under /assets/audio/. The same seed always picks the same track. */
export function battleMusicTrack(
  mode: MatchModeId,
  track: string | undefined,
  seed = '',
  season = NO_SEASON,
): string {
  if (mode === 'heist') return 'scene-heist-vault-tiptoe.m4a';
  if (CALM_MODES.includes(mode)) return 'scene-sanctuary-meadow-hours.m4a';
  if (season.season && mode === 'santa') return 'scene-naughty-list-shuffle.m4a';
  const choices = trackChoices(track ?? DEFAULT_BATTLE_TRACK, season);
  // The remainder keeps the index inside the list: 'abc' hashes to 96354, so a list of two gives
  // index 0. A list of one ignores the seed.
  return `battle-${choices[hashOf(seed) % choices.length]}.m4a`;
}

export function seasonMusic(mapId: LookId): MusicSeason {
  const season = seasonMusicOn();
  return { season, winterMap: season && isWinterMap(mapId) };
}

/**
 * Never empty, as the remainder above needs. A requested name gets into the file name only if it
 * is listed, or is the winter track in season; '../../secret' ends as the default track.
 */
function trackChoices(track: string, { season, winterMap }: MusicSeason): readonly string[] {
  if (season && (track === 'season-default' || track === 'shuffle')) {
    if (winterMap) return [WINTER_BATTLE_TRACK];
    return track === 'shuffle' ? SEASON_SHUFFLE : SEASON_DEFAULT;
  }
  if (track === 'shuffle') return BATTLE_TRACKS;
  return BATTLE_TRACKS.includes(track) || (season && track === WINTER_BATTLE_TRACK)
    ? [track]
    : [DEFAULT_BATTLE_TRACK];
}

/**
 * The `| 0` wraps the hash to 32 bits, so long seeds stay exact integers. The sign has to go at
 * the end, because a negative remainder would index nothing.
 */
function hashOf(seed: string): number {
  let hash = 0;
  for (let position = 0; position < seed.length; position++)
    hash = (hash * 31 + seed.charCodeAt(position)) | 0;
  return Math.abs(hash);
}
