// What screens ask of the music: a mode, a scene, a hold, a preview.
import { offeredBattleTracks } from './playlists';
import {
  afterFadeOut,
  asMusicKey,
  FADE_MS,
  fadeIn,
  keyOfMode,
  type MusicState,
  musicOn,
  startMode,
  startOrStop,
} from './state';
import { BASE_LEVELS, battleFile, type MusicKey } from './tracks';

/**
 * Turns the wishes of screens into changes of one shared MusicState, and leaves the choice and
 * start of a track to startMode() or startOrStop(), often behind a fade. The flags held and
 * previewing decide who is heard: during a hold setMode() is ignored, and during a hold or a
 * preview setScene() only notes the scene. A preview or a hold ends through its own function,
 * which clears the flag before the music starts again.
 */
export function setMode(state: MusicState, mode: MusicKey): void {
  if (state.held) return;
  const isUnchanged = mode === state.mode && keyOfMode(state) === state.key && !state.previewing;
  if (isUnchanged && state.deck.playing) return;
  state.previewing = false;
  state.mode = asMusicKey(mode) ?? 'lobby';
  if (musicOn(state)) afterFadeOut(state, FADE_MS.mode, () => startMode(state));
  else afterFadeOut(state, FADE_MS.stop);
}

export function setScene(state: MusicState, name: string | null): void {
  const scene = asMusicKey(name);
  if (scene === state.scene) return;
  state.scene = scene;
  const isFree = state.mode === 'lobby' && state.started && !state.held && !state.previewing;
  if (isFree && musicOn(state) && keyOfMode(state) !== state.key) {
    afterFadeOut(state, FADE_MS.scene, () => startMode(state));
  }
}

/** After the music switch was flipped. */
export function refresh(state: MusicState): void {
  state.previewing = false;
  state.level.set(0);
  state.deck.pause();
  if (musicOn(state)) startMode(state);
}

export function holdForResult(state: MusicState): void {
  state.held = true;
  state.deck.takeBack();
  afterFadeOut(state, FADE_MS.brief);
}

/** Does nothing when the hold is over, so that a late timer cannot put lobby music over a match. */
export function endResultHold(state: MusicState, mode?: MusicKey): void {
  if (!state.held) return;
  state.held = false;
  // Without a usable mode the earlier one stays, unlike in setMode(), which falls back to the
  // lobby.
  state.mode = asMusicKey(mode) ?? state.mode;
  startOrStop(state);
}

export function previewBattle(state: MusicState, id: string): void {
  if (!offeredBattleTracks().includes(id) || !musicOn(state)) return;
  // Set before the fade, so that setMode() and endPreview() already see a preview while the old
  // track is fading.
  state.previewing = true;
  afterFadeOut(state, FADE_MS.brief, () => {
    state.key = 'battle';
    state.deck.load(battleFile(id), true);
    fadeIn(state, BASE_LEVELS.battle, FADE_MS.preview);
  });
}

export function endPreview(state: MusicState): void {
  if (!state.previewing) return;
  state.previewing = false;
  startOrStop(state);
}
