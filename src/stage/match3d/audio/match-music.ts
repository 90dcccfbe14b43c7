// The match page's own music: one looping track, started once audio is unlocked, stopped while the app is away, and
// watched, because phones stall audio without saying so.
import { ElementRun } from '../../../base/audio/music/element-run';
import { closeEngine } from '../../../base/audio/music/engine';
import { applyAudioSession } from '../../../base/audio/music/settings';
import type { Clip } from '../../../base/audio/sfx/clip';
import { isSilentPage } from '../../../base/audio/silence';
import { onNextGesture } from '../../../base/audio/web-audio';
import { hostWindow } from '../../../base/platform/address';
import type { MatchPageInfo } from '../../../game/wire/match-page';
import { viewerSettings } from '../../kit3d/page/settings';
import { MUSIC_GAIN, MusicLevel } from './music-level';
import { bank, closeBank, setBankVolume } from './sound-bank';

interface Track {
  file: string;
  run: ElementRun;
}

const FOLDER = '/assets/audio/';
const FADE_STEP_MS = 50;
/**
 * The voice is at its loudest from a volume setting of 0.8 upwards: 0.4 gives 0.5, and 1 is capped
 * at 1.
 */
const VOICE = { file: 'fight-voice.mp3', fullAtVolume: 0.8, longestMs: 3000 } as const;
const WATCHDOG_MS = 2000;
const DUCK = { usualDepth: 0.35, lowestLevel: 0.2 } as const;

export class MatchMusic {
  /** The match has ended: nothing may start this track again. */
  held = false;
  away = false;
  appliedVolume = 0;
  /**
   * Null from the moment a fade begins, although the run sounds on until the fade's last step.
   */
  track: Track | null = null;
  readonly level = new MusicLevel(() => this.applyVolume());
  /**
   * Kept from track to track, so that the element once unlocked is used again. Only closeAudio
   * lets go of it.
   */
  private run: ElementRun | undefined;
  private enabled = true;
  private unlocked = false;
  private fightVoice?: Clip;
  private fade?: ReturnType<typeof setInterval>;
  private watchdog?: ReturnType<typeof setInterval>;

  /**
   * Asking for the current file again changes its gain but does not restart it. Loading comes
   * before applyVolume, which does nothing without a track.
   */
  playTrack(file: string, gain = MUSIC_GAIN): void {
    if (isSilentPage() || !this.enabled) return;
    this.level.gain = gain;
    this.held = false;
    const isNew = this.track?.file !== file;
    if (isNew) this.load(file);
    this.applyVolume();
    if (isNew) this.tryResume();
  }

  /**
   * Track and volume are captured first, because clearing the track is what keeps level changes,
   * resumes and the watchdog off the fading run. With 0.6 seconds there are 12 steps, and the
   * sixth is at half volume.
   */
  fadeOutMusic(seconds = 0.6): void {
    const { track, appliedVolume } = this;
    this.track = null;
    clearInterval(this.watchdog);
    if (!track) return;
    let elapsedMs = 0;
    const step = () => {
      elapsedMs += FADE_STEP_MS;
      const left = 1 - elapsedMs / (seconds * 1000);
      track.run.setVolume(appliedVolume * Math.max(0, left));
      if (left <= 0) this.unload();
    };
    this.fade = setInterval(step, FADE_STEP_MS);
    // With zero seconds the share left is minus infinity, so this one step silences and unloads at
    // once. It has to follow setInterval, since unload clears that timer.
    if (seconds <= 0) step();
  }

  /**
   * Within this class `held` is only reported; it is the cleared track that leaves a later resume
   * nothing to start.
   */
  holdMusic(seconds = 0.2): void {
    this.held = true;
    this.fadeOutMusic(seconds);
  }

  duckMusic(level = 0.12, ms = 900): void {
    if (this.track) this.level.duck(level, ms);
  }

  /** As loud sounds ask for it: by how much, instead of down to what. */
  readonly stepBack = (depth: number = DUCK.usualDepth, ms?: number): void =>
    this.duckMusic(Math.max(DUCK.lowestLevel, 1 - depth), ms);

  raiseIntensity(level: number): number {
    return this.level.raiseIntensity(level);
  }

  /**
   * Switching on again starts nothing by itself: the next playTrack does.
   */
  setMusicEnabled(on: boolean): void {
    this.enabled = on;
    if (!on) this.fadeOutMusic(0);
  }

  /** Hands the player's volumes to the sound bank and the music. */
  applySettings(): void {
    setBankVolume(viewerSettings().volume);
    this.applyVolume();
  }

  /**
   * Works once. The flag is set before tryResume, which would otherwise give up, and the next
   * gesture serves as a second chance if the start is refused now.
   */
  unlockAudio(): void {
    if (isSilentPage() || this.unlocked) return;
    this.unlocked = true;
    applyAudioSession();
    this.applySettings();
    this.fightVoice = bank.prepareClip(FOLDER + VOICE.file);
    this.tryResume();
    onNextGesture(this.tryResume);
  }

  /**
   * Stops the run without unloading it and keeps the track, so that resumeAudio can go on with it.
   */
  suspendAudio(): void {
    this.away = true;
    bank.fadeOut();
    this.track?.run.stop();
  }

  resumeAudio(): void {
    this.away = false;
    bank.fadeIn();
    this.tryResume();
    onNextGesture(this.tryResume);
  }

  /** The app gets its element back; what this page has opened itself is closed. */
  closeAudio(): void {
    // If a fade is already under way the track is null and this call returns early, so the
    // explicit unload below is what ends that fade.
    this.fadeOutMusic(0);
    this.unload();
    this.level.reset();
    if (this.run) appsMusic()?.takeBack(this.run);
    this.run = undefined;
    closeBank();
    closeEngine();
  }

  /** Resolves when the voice has ended, failed or taken too long. */
  async playFightVoice(): Promise<void> {
    const { volume } = viewerSettings();
    if (!this.fightVoice || volume <= 0 || !bank.enabled()) return;
    const tooLong = new Promise((done) => setTimeout(done, VOICE.longestMs));
    // Whichever comes first wins, so a clip that never ends cannot hold up the caller for more
    // than three seconds.
    await Promise.race([this.fightVoice(Math.min(1, volume / VOICE.fullAtVolume)), tooLong]);
  }

  musicState(): MatchPageInfo['music'] {
    const run = this.track?.run;
    const element = run?.media;
    return {
      silent: isSilentPage(),
      unlocked: this.unlocked,
      wanted: Boolean(element),
      held: this.held,
      paused: element?.paused ?? null,
      t: element ? Number(element.currentTime.toFixed(2)) : null,
      vol: element ? Number(this.appliedVolume.toFixed(3)) : null,
      routed: run?.routed ?? null,
      ctx: run?.engineState ?? null,
      ready: element?.readyState ?? null,
      net: element?.networkState ?? null,
      err: element?.error?.code ?? null,
      dur: element?.duration ?? null,
      file: this.track?.file ?? null,
    };
  }

  /**
   * Unloading first also ends a fade that is still running. Its steps act on the same run and
   * would otherwise turn down and unload the new track.
   */
  private load(file: string): void {
    this.unload();
    this.level.reset();
    // The app's element is preferred; a run of its own is made only when there is no app or it
    // lends nothing.
    this.run ??= appsMusic()?.lend(this.stepBack) ?? new ElementRun();
    this.run.load(FOLDER + file, true, 0);
    this.track = { file, run: this.run };
    clearInterval(this.watchdog);
    this.watchdog = setInterval(() => this.watch(), WATCHDOG_MS);
  }

  private unload(): void {
    clearInterval(this.fade);
    this.run?.unload();
  }

  /**
   * Also called by the level on each tick that changes it. Without a track it must do nothing, or
   * it would work against a fade.
   */
  private applyVolume(): void {
    if (!this.track) return;
    this.appliedVolume = this.level.volume;
    this.track.run.setVolume(this.appliedVolume);
  }

  private get audible(): boolean {
    return !isSilentPage() && !this.away && !document.hidden;
  }

  /**
   * An arrow field, so that it can be handed to onNextGesture as it is. The bank's context is
   * asked for before the track is checked, so sounds get their chance even when there is no music.
   */
  private readonly tryResume = (): void => {
    if (!this.audible) return;
    bank.ctx();
    const run = this.track?.run;
    if (!run || !this.unlocked) return;
    run.allowRouting();
    run.start().catch(() => onNextGesture(this.tryResume));
  };

  private watch(): void {
    const run = this.track?.run;
    if (!run || !this.audible || !this.unlocked) return;
    // A routed element can count as running while its engine stands still, and then nothing is
    // heard.
    const isMuffled = run.routed && run.engineState !== 'running';
    if (run.running && !isMuffled) return;
    onNextGesture(this.tryResume);
    this.tryResume();
  }
}

/** Phones let a match's music begin only on an element that a tap in the app has started. */
function appsMusic() {
  return hostWindow()?.MV?.MVMusic;
}

/** One for the life of the page. */
export const matchMusic = new MatchMusic();
