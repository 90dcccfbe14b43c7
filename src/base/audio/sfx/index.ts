// The sound bank, `MV.sfx`. Any member may be called at any time; none throws.
import { register } from '../../../game/core/registry';
import { attempt, report } from '../../../game/core/report';
import { hasWebAudio, onNextGesture } from '../web-audio';
import { prepareClip } from './clip';
import { cry } from './cries';
import { cryVoice, hashStr } from './cry-voice';
import { duck } from './duck';
import { stopHeartbeat } from './heartbeat';
import { BASE_PATH, MANIFEST, SAMPLE_VARIANTS } from './manifest';
import { matchSounds } from './match-sounds';
import { ctx, existingMixer, fadeIn, fadeOut, getVolume, rest, setVolume, wake } from './mixer';
import { setListener } from './placement';
import { type PlayOptions, play } from './play';
import { watchPlayer } from './player-watch';
import { loadSamples, sampleStatus } from './samples';
import { enabled } from './sound-switch';
import { SYNTH_RECIPES } from './synth-recipes';
import { keyCounts, soundingVoices, totals } from './voices';

export { duckMusicWith } from './duck';
export type { WatchedFighter } from './player-watch';
export { followSoundSwitch } from './sound-switch';
/**
 * Gathers the sound functions into one object and registers it under 'sfx' for the rest of the
 * game. Members passed through guarded() run inside attempt(); the others, such as ctx and
 * prepareClip, are handed over as they are. startSfx() sets the page going: it arms the first
 * gesture, which wakes the engine and loads the samples, and it also schedules the loading by
 * timer.
 */
export type SoundBank = typeof sfx;

/** Leaves the first moments of a page to what is seen. */
const LOAD_DELAY_MS = 1200;

/**
 * armUnlock() can be reached from startSfx() and from the bank itself; this flag keeps a second
 * call from adding another set of listeners.
 */
let isUnlockArmed = false;

export const sfx = {
  ...guarded({
    ...matchSounds,
    play,
    // An empty key also becomes the tap sound, which ?? would not do.
    ui: (key?: string, options?: PlayOptions): void => play(key || 'ui_tap', options),
    cry,
    watchPlayer,
    stopHeartbeat,
    setListener,
    duck,
    fadeOut,
    fadeIn,
  }),
  setVolume,
  getVolume,
  enabled,
  armUnlock,
  ctx,
  prepareClip,
  stats,
  sampleStatus,
  cryVoice,
  hashStr,
  ready: hasWebAudio(),
  MANIFEST,
  SAMPLE_VARIANTS,
  SYNTH_KEYS: Object.keys(SYNTH_RECIPES),
  BASE_PATH,
};

/** Each page calls this once it is usable. */
export function startSfx(): void {
  armUnlock();
  // Loading is asked for here and again at the first gesture, so an early tap need not wait out
  // the delay.
  setTimeout(loadSamples, LOAD_DELAY_MS);
  // Matches the word anywhere in the query string; the panel's code is only imported then.
  if (!location.search.includes('feel')) return;
  import('../feel-panel')
    .then(({ openFeelPanel }) => openFeelPanel())
    .catch((error) => report('feel.panel', error));
}

function armUnlock(): void {
  if (isUnlockArmed) return;
  isUnlockArmed = true;
  onNextGesture(() => {
    ctx();
    loadSamples();
  });
  document.addEventListener('visibilitychange', () => (document.hidden ? rest() : wake()));
}

function stats() {
  // Before there is a mixer, the figures fall back to 0 voices, state 'none' and no reduction.
  const mixer = existingMixer();
  return {
    voices: mixer ? soundingVoices(mixer.context.currentTime).length : 0,
    ...totals,
    keys: keyCounts,
    state: mixer?.context.state ?? 'none',
    limiterReduction: mixer?.limiter.reduction ?? 0,
  };
}

/** A sound that fails is reported, and the tap or the frame that asked for it goes on. */
function guarded<Members extends Record<string, (...values: never[]) => void>>(members: Members): Members {
  // Each wrapper keeps its member's name, so a failure in play is labelled 'sfx.play'. A new
  // member that may throw belongs inside the guarded group.
  const guards = Object.entries(members).map(([name, member]) => [
    name,
    (...values: never[]) => attempt(`sfx.${name}`, () => member(...values)),
  ]);
  return Object.fromEntries(guards);
}

declare module '../../../game/core/registry' {
  interface Modules {
    sfx: SoundBank;
  }
}
register('sfx', sfx);
