// What the music player remembers, and the two moves that every switch is made of: start a mode, stop.
import { keys } from '../../../game/core/keys';
import { isOwnKey } from '../../../game/core/own';
import { isDevelopmentPage } from '../../platform/address';
import { localStore } from '../../platform/storage';
import { isAway } from '../../platform/visibility';
import { isSimulator } from '../silence';
import { onNextGesture } from '../web-audio';
import { Deck } from './deck';
import { MusicLevel } from './level';
import { type MusicChoices, playlistOf, seasonMusicOn, winterOpening } from './playlists';
import { BASE_LEVELS, type MusicKey, TRACK_FILES } from './tracks';

export interface MusicOptions {
  /** Without a save the music stays off. */
  getSave?: () => MusicChoices | null;
  random?: () => number;
  /** The scene whose track takes the place of battle music in the current match. */
  battleScene?: () => string | null | undefined;
  battleMap?: () => string | null | undefined;
}

export interface MusicState {
  options: MusicOptions;
  deck: Deck;
  level: MusicLevel;
  /** What was asked for, and the table that plays for it. */
  mode: MusicKey;
  key: MusicKey;
  scene: MusicKey | null;
  playlistIndex: number;
  started: boolean;
  previewing: boolean;
  /** A result or an evolution has the stage. */
  held: boolean;
  /** It was playing when it was suspended, or was asked to while the player was away. */
  wasPlaying: boolean;
  /** Waits for a gesture when the browser wants one, so it must stay the same function. */
  playInGesture(): void;
}

export const FADE_MS = {
  start: 800,
  mode: 350,
  scene: 450,
  stop: 300,
  brief: 200,
  preview: 400,
  trackEnd: 3000,
};

export function createMusicState(options: MusicOptions): MusicState {
  const deck = new Deck({ progressed: (msLeft) => fadeTrackEnd(state, msLeft), ended: () => advance(state) });
  const state: MusicState = {
    options,
    deck,
    level: new MusicLevel((volume) => deck.setVolume(volume)),
    mode: 'lobby',
    key: 'lobby',
    scene: null,
    playlistIndex: 0,
    started: false,
    previewing: false,
    held: false,
    wasPlaying: false,
    playInGesture: () => playInGesture(state),
  };
  return state;
}

export function musicOn({ options }: MusicState): boolean {
  if (isSimulator() || (isDevelopmentPage() && localStore.get(keys.musicDev) !== '1')) return false;
  const choices = options.getSave?.();
  return Boolean(choices) && choices?.musicOn !== false;
}

export function asMusicKey(name: unknown): MusicKey | null {
  return isOwnKey(TRACK_FILES, name) ? name : null;
}

export function keyOfMode({ mode, scene, options }: MusicState): MusicKey {
  if (mode === 'lobby') return scene ?? mode;
  if (mode !== 'battle') return mode;
  const battleScene = asMusicKey(options.battleScene?.());
  return battleScene === 'santa' && !seasonMusicOn() ? mode : (battleScene ?? mode);
}

export function startMode(state: MusicState): void {
  if (state.held) return;
  state.started = true;
  state.key = keyOfMode(state);
  const playlist = currentPlaylist(state);
  const { random = Math.random } = state.options;
  const drawn = Math.floor(random() * playlist.length);
  state.playlistIndex = winterOpening(playlist) ?? drawn;
  state.deck.load(playlist[state.playlistIndex], playlist.length === 1);
  fadeIn(state, BASE_LEVELS[state.key], FADE_MS.start);
}

export function fadeIn(state: MusicState, level: number, ms: number): void {
  state.level.set(0);
  // A hidden page stays silent: the track waits on the deck for the player's return.
  state.wasPlaying = isAway();
  if (state.wasPlaying) return;
  state.deck.play().catch((refusal) => {
    if (refusal.name === 'NotAllowedError') onNextGesture(state.playInGesture);
  });
  state.level.fadeTo(level, ms);
}

export function mayPlay(state: MusicState): boolean {
  return musicOn(state) && !state.held && !state.previewing;
}

function playInGesture(state: MusicState): void {
  if (!mayPlay(state) || state.wasPlaying || isAway()) return;
  state.deck.wakeEngine();
  if (!state.deck.playing) fadeIn(state, BASE_LEVELS[state.key], FADE_MS.start);
}

/** Runs `next` once the music has faded and paused; at once when nothing plays. */
export function afterFadeOut(state: MusicState, ms: number, next?: () => void): void {
  if (!state.deck.playing) {
    next?.();
    return;
  }
  state.level.fadeTo(0, ms, () => {
    state.deck.pause();
    next?.();
  });
}

export function startOrStop(state: MusicState): void {
  if (musicOn(state)) startMode(state);
  else afterFadeOut(state, FADE_MS.stop);
}

/** The tracks are made as loops and have no ending of their own. */
function fadeTrackEnd({ level }: MusicState, msLeft: number): void {
  if (msLeft < FADE_MS.trackEnd && !level.isFading) level.fadeTo(0, msLeft);
}

function advance(state: MusicState): void {
  const playlist = currentPlaylist(state);
  if (state.previewing || state.held || !musicOn(state) || playlist.length < 2) return;
  state.level.finishFade();
  // The track ended in the middle of a switch, which has just started the next one.
  if (state.deck.playing) return;
  state.playlistIndex = (state.playlistIndex + 1) % playlist.length;
  state.deck.load(playlist[state.playlistIndex], false);
  fadeIn(state, BASE_LEVELS[state.key], FADE_MS.start);
}

function currentPlaylist({ key, options }: MusicState): readonly string[] {
  return playlistOf(key, options.getSave?.() ?? {}, options.battleMap?.());
}
