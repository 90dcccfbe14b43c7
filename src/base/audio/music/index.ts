// `MV.music` makes the app's music player; the one that the app made stands as `MV.MVMusic`.

import { clamp01 } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import { register } from '../../../game/core/registry';
import type { Ducker } from './deck';
import type { ElementRun } from './element-run';
import { armAutoplay, restore } from './first-play';
import { pauseWhileAway, resume, suspend } from './pausing';
import { battleOptions, pickFor3d } from './playlists';
import { mixOn, setMix, storedVolume, storeVolume } from './settings';
import { createMusicState, type MusicOptions } from './state';
import * as switches from './switches';
import type { MusicKey } from './tracks';

/**
 * One call of `createMusic` makes one state, and the methods of its player close over it and hand
 * it to the modules that do the work. The last player made is also remembered here, so that the
 * volume functions on the registered `music` reach it. Until there is one, they read and write the
 * stored setting.
 */
type MusicPlayer = ReturnType<typeof createMusic>;

let latestPlayer: { setVolume(volume: number): number; getVolume(): number } | undefined;

export function createMusic(options: MusicOptions = {}) {
  const state = createMusicState(options);
  // Building this object already has an effect: `pauseWhileAway` runs at once and adds its
  // listeners, and `dispose` is the function it returns to remove them.
  const player = {
    setMode: (mode: MusicKey) => switches.setMode(state, mode),
    setScene: (scene: 'sanctuary' | 'forge' | null) => switches.setScene(state, scene),
    refresh: () => switches.refresh(state),
    holdForResult: () => switches.holdForResult(state),
    endResultHold: (mode?: MusicKey) => switches.endResultHold(state, mode),
    previewBattle: (id: string) => switches.previewBattle(state, id),
    endPreview: () => switches.endPreview(state),
    armAutoplay: () => armAutoplay(state),
    restore: () => restore(state),
    suspend: () => suspend(state),
    resume: () => resume(state),
    // While something is lent to the deck, the duck goes to that loan and not to the level.
    duck: (depth?: number, ms?: number) => (state.deck.loan ?? state.level).duck(depth, ms),
    lend: (duck: Ducker) => state.deck.lend(duck),
    takeBack: (run: ElementRun) => state.deck.takeBack(run),
    setVolume: (volume: number) => state.level.setVolume(volume),
    getVolume: () => state.level.getVolume(),
    isPlaying: () => state.deck.playing,
    battleOptions,
    setMix,
    mixOn,
    dispose: pauseWhileAway(state),
  };
  // A later call of `createMusic` takes this place over from the earlier player.
  latestPlayer = player;
  return player;
}

export const music = setFields(createMusic, {
  pickFor3d,
  setMix,
  mixOn,
  getVolume: (): number => latestPlayer?.getVolume() ?? storedVolume(),
  // Without a player, 1.4 is stored as 1, and a value that is no number changes nothing. The
  // return value is what now holds.
  setVolume(volume: number): number {
    if (latestPlayer) return latestPlayer.setVolume(volume);
    if (!Number.isNaN(Number(volume))) storeVolume(clamp01(volume));
    return storedVolume();
  },
});

declare module '../../../game/core/registry' {
  interface Modules {
    music: typeof music;
    MVMusic: MusicPlayer;
  }
}
register('music', music);
