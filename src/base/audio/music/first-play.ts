// How the music begins: carried over from the page before through the address, or at the first gesture.
import { clamp01, finiteOr } from '../../../game/core/numbers';
import { isRecord } from '../../../game/core/records';
import { attempt } from '../../../game/core/report';
import { onNextGesture } from '../web-audio';
import { asMusicKey, FADE_MS, fadeIn, keyOfMode, type MusicState, musicOn, startMode } from './state';
import { allTrackFiles, BASE_LEVELS } from './tracks';

const CARRY_OVER_SWITCH = 'ms';

export function armAutoplay(state: MusicState): void {
  onNextGesture(() => {
    state.deck.allowRouting();
    if (musicOn(state) && !state.deck.playing && !state.held && !state.wasPlaying) begin(state);
  });
}

export function restore(state: MusicState): void {
  const carried = attempt('music.restore', takeCarriedTrack);
  // The address comes from outside: it can name one of our own tracks and nothing else.
  const file = allTrackFiles().find((known) => known === carried?.src);
  if (!carried || !file || carried.playing !== true || !musicOn(state)) return;
  state.mode = asMusicKey(carried.mode) ?? 'lobby';
  state.key = keyOfMode(state);
  state.started = true;
  state.deck.load(file, false, finiteOr(carried.t, 0));
  fadeIn(state, clamp01(finiteOr(carried.vol, 0)) || BASE_LEVELS[state.key], FADE_MS.brief);
}

/** A track that was refused before the gesture still waits on the deck. */
function begin(state: MusicState): void {
  if (state.started && keyOfMode(state) === state.key) fadeIn(state, BASE_LEVELS[state.key], FADE_MS.start);
  else startMode(state);
}

function takeCarriedTrack(): Record<string, unknown> | undefined {
  const address = new URL(location.href);
  const text = address.searchParams.get(CARRY_OVER_SWITCH);
  if (text === null) return undefined;
  address.searchParams.delete(CARRY_OVER_SWITCH);
  history.replaceState(history.state, '', address);
  const carried: unknown = JSON.parse(decodeURIComponent(text));
  return isRecord(carried) ? carried : undefined;
}
