// Pausing for an intro or for the background, and finding the way back.
import { funFlags } from '../../../game/core/flags';
import { onAway } from '../../platform/visibility';
import { sfx } from '../sfx';
import { onNextGesture } from '../web-audio';
import { restEngine } from './engine';
import { applyAudioSession } from './settings';
import { type MusicState, mayPlay, startMode } from './state';
import { BASE_LEVELS } from './tracks';

/** A phone shell reports "inactive" for a mere glance at the notifications, too. */
const GRACE_MS = 60;

export function suspend(state: MusicState): void {
  state.level.finishFade();
  state.wasPlaying ||= state.deck.playing;
  state.deck.pause();
}

export function resume(state: MusicState): void {
  sfx.fadeIn();
  state.level.apply();
  if (!state.wasPlaying) return;
  state.wasPlaying = false;
  if (!mayPlay(state)) return;
  applyAudioSession();
  state.level.set(BASE_LEVELS[state.key]);
  playOn(state);
  // Some phones let audio start again only inside a tap.
  onNextGesture(state.playInGesture);
}

/** Returns its end. */
export function pauseWhileAway(state: MusicState): () => void {
  let pendingRelease: ReturnType<typeof setTimeout> | undefined;
  /** An intro may have suspended the music before the player left; their return must not undo that. */
  let wasSuspended: boolean | undefined;

  function leave(graceMs: number): void {
    wasSuspended ??= state.wasPlaying;
    state.deck.quickFade();
    sfx.fadeOut();
    clearTimeout(pendingRelease);
    if (graceMs > 0) pendingRelease = setTimeout(() => release(state), graceMs);
    else release(state);
  }

  function comeBack(): void {
    clearTimeout(pendingRelease);
    if (wasSuspended) sfx.fadeIn();
    else if (wasSuspended === false) resume(state);
    wasSuspended = undefined;
  }

  const leaveAtOnce = () => leave(0);
  window.addEventListener('pagehide', leaveAtOnce);
  const stopListening = onAway((away) => (away ? leave(document.hidden ? 0 : GRACE_MS) : comeBack()));
  return () => {
    window.removeEventListener('pagehide', leaveAtOnce);
    stopListening();
  };
}

function release(state: MusicState): void {
  suspend(state);
  restEngine();
  if (!funFlags.on('nowPlayingRelease')) return;
  state.deck.rest();
  if (!navigator.mediaSession) return;
  navigator.mediaSession.metadata = null;
  navigator.mediaSession.playbackState = 'none';
}

function playOn(state: MusicState): void {
  state.deck.play().catch((refusal) => {
    // A pause or another track cut this start short on purpose.
    const wasInterrupted = refusal instanceof DOMException && refusal.name === 'AbortError';
    if (!wasInterrupted) startMode(state);
  });
}
