/*
 * Checks the file name that comes back for a mode, a requested track and the season flags. The
 * seed stays 'abc', so rows that choose from a list give the same answer on every run. Unlisted
 * names fall back to the default track, while heist, crates and santa in season ignore the
 * request.
 */
import { expect, it } from 'vitest';
import { battleMusicTrack } from './battle-tracks';

it.each([
  ['showdown', 'hollowstorm', false, false, 'battle-hollowstorm.m4a'],
  ['showdown', '../../secret', false, false, 'battle-banners-of-ash.m4a'],
  ['showdown', 'zizadeduv-vanguard', false, false, 'battle-banners-of-ash.m4a'],
  ['showdown', 'zizadeduv-vanguard', true, false, 'battle-zizadeduv-vanguard.m4a'],
  ['showdown', 'shuffle', false, false, 'battle-where-the-wildroot-runs.m4a'],
  ['showdown', 'shuffle', true, true, 'battle-zizadeduv-vanguard.m4a'],
  ['showdown', 'season-default', true, false, 'battle-banners-of-ash.m4a'],
  ['santa', 'shuffle', true, false, 'scene-naughty-list-shuffle.m4a'],
  ['heist', 'shuffle', true, true, 'scene-heist-vault-tiptoe.m4a'],
  ['crates', undefined, false, false, 'scene-sanctuary-meadow-hours.m4a'],
] as const)(
  '%s asking for %s (season %s, winter map %s) plays %s',
  (mode, track, season, winterMap, file) => {
    expect(battleMusicTrack(mode, track, 'abc', { season, winterMap })).toBe(file);
  },
);
