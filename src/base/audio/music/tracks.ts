// Every piece of music. Battle tracks have their names and moods in the texts, under music.battle.<id>.
import type { DEFAULT_BATTLE_TRACK as DefaultOfSave } from '../../../game/meta/save/parts/settings';

export type MusicKey = keyof typeof TRACK_FILES;

export const STEM_SAMPLE_RATE = 44_100;

/** Id -> the exact length of its loop in samples. Each also ships as a core and a drive stem. */
export const BATTLE_LOOPS = {
  'banners-of-ash': 3_654_000,
  emberclash: 4_384_799,
  'sunspear-charge': 4_038_631,
  hollowstorm: 4_513_764,
  'where-the-wildroot-runs': 3_598_559,
  'zizadeduv-vanguard': 4_262_999,
};

/** Written again, and checked by the compiler, so that the match page need not load the save's parts. */
export const DEFAULT_BATTLE_TRACK: typeof DefaultOfSave = 'banners-of-ash';
export const WINTER_BATTLE_TRACK = 'zizadeduv-vanguard';
export const BATTLE_TRACKS = Object.keys(BATTLE_LOOPS).filter((id) => id !== WINTER_BATTLE_TRACK);
export const WINTER_LOBBY_FILE = musicFile('lobby-where-the-snow-keeps-watch');

export const TRACK_FILES = {
  lobby: [
    musicFile('lobby-crossing-the-chasm'),
    musicFile('lobby-heroic-age'),
    musicFile('lobby-where-the-falls-remember'),
    musicFile('lobby-when-the-lanterns-wake'),
  ],
  battle: BATTLE_TRACKS.map(battleFile),
  heist: [musicFile('scene-heist-vault-tiptoe')],
  forge: [musicFile('scene-forge-prism-facets')],
  sanctuary: [musicFile('scene-sanctuary-meadow-hours')],
  santa: [musicFile('scene-naughty-list-shuffle')],
};

export const BASE_LEVELS: Record<MusicKey, number> = {
  lobby: 0.5,
  battle: 0.46,
  heist: 0.46,
  forge: 0.5,
  sanctuary: 0.5,
  santa: 0.46,
};

/** The two stems add up to the track when the drive plays at this level. */
export const DRIVE_LEVEL = 0.6;

export function battleFile(id: string): string {
  return musicFile(`battle-${id}`);
}

export function stemFile(id: string, stem: 'core' | 'drive'): string {
  return musicFile(`stems/battle-${id}-${stem}`);
}

export function allTrackFiles(): string[] {
  return [...Object.values(TRACK_FILES).flat(), WINTER_LOBBY_FILE, battleFile(WINTER_BATTLE_TRACK)];
}

/** A season's track comes round twice: second, and again just past the middle. */
export function withWinterTrack<Track>(tracks: readonly Track[], winterTrack: Track): Track[] {
  const mixed = [...tracks];
  mixed.splice(1, 0, winterTrack);
  mixed.splice(Math.floor(tracks.length / 2) + 2, 0, winterTrack);
  return mixed;
}

function musicFile(name: string): string {
  return `assets/audio/${name}.m4a`;
}
