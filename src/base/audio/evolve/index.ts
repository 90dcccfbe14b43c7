// `MV.evolveSeq`: the timing of an evolution, and its score played live on the sound bank's engine.
import { register } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { S } from '../../save/store';
import { sfx } from '../sfx';
import { isSilentPage, isSimulator } from '../silence';
import { approach, NEAR_SILENCE } from '../web-audio';
import { Band } from './band';
import { type Buses, playBuildUp, playImpact, playReveal, playShortImpact } from './score';
import { cues, type EvolveMode, heartbeats, TL, timeline, warp3d } from './timeline';

/**
 * Schedules an evolution's score on the sound bank's audio context and registers it together with
 * the timing functions. `play` asks `audible` what may be heard, then `perform` lays out build-up,
 * impact and reveal ahead of time on one `Band` and returns a handle. Through that handle `skip`
 * brings the reveal forward and `stop` ends the band. Both check `isStopped`, so a late call after
 * the end does nothing.
 */
export interface Evolution {
  mode?: EvolveMode;
  stage?: number;
  prism?: boolean;
}

interface EvolveScoreHandle {
  skip(): void;
  stop(): void;
}

const MUSIC_LEVELS = { buildUp: 0.5, reveal: 0.6 };
const SECONDS = { ahead: 0.06, aheadOnSkip: 0.04, ringOut: 4, revealHasBegun: 0.05 };
const SKIP_FADES = { buildUp: 0.02, reveal: 0.01 };
const FINAL_STAGE = 2;

export const evolveSeq = { timeline, warp3d, heartbeats, cues, audible, play, TL };

function audible(): { sfx: boolean; music: boolean } {
  if (typeof document === 'undefined' || isSilentPage() || isSimulator()) return { sfx: false, music: false };
  // Only an explicit `false` turns the music off; a save without the setting counts as on.
  return { sfx: sfx.enabled() && sfx.getVolume() > 0, music: S.musicOn !== false };
}

/** `null` when there is nothing to hear; the evolution then runs without its score. */
function play(evolution: Evolution = {}): EvolveScoreHandle | null {
  const { mode = 'wow' } = evolution;
  const heard = audible();
  if (mode === 'classic' || !(heard.sfx || heard.music)) return null;
  // The timeline is in milliseconds and the audio clock in seconds: for `wow` this asks for 8 + 4
  // = 12 seconds.
  const context = sfx.ctx(TL[mode].total / 1000 + SECONDS.ringOut);
  return (context && attempt('evolve.score', () => perform(context, { ...evolution, mode }, heard))) ?? null;
}

function perform(
  context: AudioContext,
  { mode = 'wow', stage, prism }: Evolution,
  heard: ReturnType<typeof audible>,
): EvolveScoreHandle {
  const band = new Band(context);
  const times = TL[mode];
  const performance = { band, times, big: stage === FINAL_STAGE || Boolean(prism), calm: mode === 'calm' };
  // A muted kind still gets a bus, at level 0, so the score can schedule its notes without asking
  // what is switched on.
  const openBuses = (musicLevel: number): Buses => ({
    music: band.bus(heard.music ? musicLevel : 0),
    sound: band.bus(heard.sfx ? sfx.getVolume() : 0),
  });
  // Two pairs, so that a skip can fade the build-up and leave a reveal that has already begun
  // untouched.
  const [buildUp, reveal] = [openBuses(MUSIC_LEVELS.buildUp), openBuses(MUSIC_LEVELS.reveal)];
  const start = context.currentTime + SECONDS.ahead;
  let revealAt = start + times.swap / 1000;
  let isStopped = false;

  playBuildUp(performance, buildUp, start);
  // The impact goes to the reveal's bus because the build-up's own buses are faded out at 4.5 s,
  // before the flash at 4.66 s.
  if (!performance.calm) playImpact(band, reveal.sound, start + times.flash / 1000);
  playReveal(performance, reveal, revealAt);
  const ringOut = setTimeout(stop, times.total + (SECONDS.ahead + SECONDS.ringOut) * 1000);

  function skip(): void {
    if (isStopped) return;
    mute(buildUp, SKIP_FADES.buildUp);
    // A reveal that is under 0.05 s away, or already sounding, is left to play. This also absorbs
    // a second skip: the first one sets `revealAt` just 0.04 s ahead.
    if (context.currentTime >= revealAt - SECONDS.revealHasBegun) return;
    mute(reveal, SKIP_FADES.reveal);
    revealAt = context.currentTime + SECONDS.aheadOnSkip;
    // The first reveal's notes stay scheduled on their muted buses, so the early one needs fresh
    // buses to be heard.
    const earlyReveal = openBuses(MUSIC_LEVELS.reveal);
    playReveal(performance, earlyReveal, revealAt);
    playShortImpact(band, earlyReveal.sound, revealAt);
  }

  function stop(): void {
    if (isStopped) return;
    isStopped = true;
    clearTimeout(ringOut);
    band.stop();
  }

  return { skip, stop };
}

function mute({ music, sound }: Buses, timeConstant: number): void {
  for (const bus of [music, sound]) approach(bus, NEAR_SILENCE, timeConstant);
}

declare module '../../../game/core/registry' {
  interface Modules {
    evolveSeq: typeof evolveSeq;
  }
}
register('evolveSeq', evolveSeq);
