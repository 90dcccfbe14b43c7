// Makes the music player, and starts the sound bank.

import { music } from '../../base/audio/music';
import { duckMusicWith, followSoundSwitch, startSfx } from '../../base/audio/sfx';
import { S } from '../../base/save';
import { own } from '../../game/core/own';
import { MV, register } from '../../game/core/registry';
import { report } from '../../game/core/report';
import { dropUnknownBattleTrack } from '../../game/meta/normalise';

/**
 * Builds the player and ties it to the save and the running match by functions, so that it reads
 * their state whenever it asks. createMusic has to come before startMusic, which finds the player
 * in the registry and does nothing without one.
 */
const SCENE_OF_MATCH = { heist: 'heist', practice: 'sanctuary', santa: 'santa' };

export function createMusic(): void {
  const player = music({
    getSave: () => S,
    battleScene: () => own(SCENE_OF_MATCH, MV.DuelApp.currentMatchKind()) ?? null,
    battleMap: () => MV.DuelApp.currentMapId() ?? null,
  });
  register('MVMusic', player);
  duckMusicWith(player.duck);
  followSoundSwitch(() => S.sfxOn);
  // Needs the finished player, whose own options are the list of tracks that count as known.
  dropUnknownBattleTrack(
    S,
    player.battleOptions().map(({ id }) => id),
  );
}

export function startMusic(): void {
  MV.MVMusic?.armAutoplay();
  MV.MVMusic?.restore();
}

/** Once the lobby is usable: no sound is fetched before. */
export function loadSounds(): void {
  startSfx();
  import('../../base/audio/evolve').catch((error) => report('boot.evolveScore', error));
}
