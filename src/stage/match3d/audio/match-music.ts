// The match page's own music: one looping element at a time, started only after a user gesture,
// stopped while the app is away, and watched, because phones stall audio without saying so.

import { applyAudioSession } from '../../../base/audio/music/settings';
import { sfx } from '../../../base/audio/sfx';
import { type Clip, prepareClip } from '../../../base/audio/sfx/clip';
import { isSilentPage } from '../../../base/audio/silence';
import { allowRefusal, onNextGesture } from '../../../base/audio/web-audio';
import { assetUrl } from '../../../base/platform/assets';
import type { MatchPageInfo } from '../../../game/wire/match-page';
import { viewerSettings } from '../../kit3d/page/settings';
import { MUSIC_GAIN, MusicLevel } from './music-level';
import { closeContext, MusicOutput } from './music-output';

interface Track {
  file: string;
  element: HTMLAudioElement;
}

const FOLDER = '/assets/audio/';
const FADE_STEP_MS = 50;
const VOICE = { file: 'fight-voice.mp3', fullAtVolume: 0.8, longestMs: 3000 } as const;
const WATCHDOG = { everyMs: 2000, graceMs: 1500 } as const;

export class MatchMusic {
  /** The match has ended: nothing may start this track again. */
  held = false;
  away = false;
  appliedVolume = 0;
  track: Track | null = null;
  readonly level = new MusicLevel(() => this.applyVolume());
  private readonly output = new MusicOutput();
  private enabled = true;
  private unlocked = false;
  private fightVoice?: Clip;
  private watchdog?: ReturnType<typeof setInterval>;

  playTrack(file: string, gain = MUSIC_GAIN): void {
    if (isSilentPage() || !this.enabled) return;
    this.level.gain = gain;
    this.held = false;
    if (this.track?.file === file) {
      this.applyVolume();
      return;
    }
    this.fadeOutMusic();
    this.level.reset();
    this.load(file);
    this.tryResume();
  }

  fadeOutMusic(seconds = 0.6): void {
    const element = this.track?.element;
    this.track = null;
    clearInterval(this.watchdog);
    if (!element) return;
    if (seconds <= 0) {
      this.release(element);
      return;
    }
    const from = this.appliedVolume;
    let elapsedMs = 0;
    const fade = setInterval(() => {
      elapsedMs += FADE_STEP_MS;
      const left = 1 - elapsedMs / (seconds * 1000);
      this.output.setLevel(element, from * Math.max(0, left));
      if (left > 0) return;
      clearInterval(fade);
      this.release(element);
    }, FADE_STEP_MS);
  }

  holdMusic(seconds = 0.2): void {
    this.held = true;
    this.fadeOutMusic(seconds);
  }

  duckMusic(level = 0.12, ms = 900): void {
    if (this.track) this.level.duck(level, ms);
  }

  raiseIntensity(level: number): number {
    return this.level.raiseIntensity(level);
  }

  setMusicEnabled(on: boolean): void {
    this.enabled = on;
    if (!on) this.fadeOutMusic(0);
  }

  /** Hands the player's volumes to the sound bank and the music. */
  applySettings(): void {
    sfx.setVolume(viewerSettings().volume);
    this.applyVolume();
  }

  unlockAudio(): void {
    if (isSilentPage() || this.unlocked) return;
    this.unlocked = true;
    applyAudioSession();
    this.applySettings();
    sfx.armUnlock();
    this.fightVoice = prepareClip(FOLDER + VOICE.file);
    this.tryResume();
  }

  suspendAudio(): void {
    this.away = true;
    sfx.fadeOut();
    this.track?.element.pause();
    this.output.suspend();
  }

  resumeAudio(): void {
    this.away = false;
    sfx.fadeIn();
    this.tryResume();
    onNextGesture(this.tryResume);
  }

  closeAudio(): void {
    this.fadeOutMusic(0);
    this.level.reset();
    closeContext(sfx.ctx());
    this.output.close();
  }

  /** Resolves when the voice has ended, failed or taken too long. */
  async playFightVoice(): Promise<void> {
    const { volume } = viewerSettings();
    if (!this.fightVoice || volume <= 0 || !sfx.enabled()) return;
    const tooLong = new Promise((done) => setTimeout(done, VOICE.longestMs));
    await Promise.race([this.fightVoice(Math.min(1, volume / VOICE.fullAtVolume)), tooLong]);
  }

  musicState(): MatchPageInfo['music'] {
    const element = this.track?.element;
    return {
      silent: isSilentPage(),
      unlocked: this.unlocked,
      wanted: Boolean(element),
      held: this.held,
      paused: element?.paused ?? null,
      t: element ? Number(element.currentTime.toFixed(2)) : null,
      vol: element ? Number(this.appliedVolume.toFixed(3)) : null,
      routed: element ? this.output.isRouted(element) : null,
      ctx: this.output.context?.state ?? null,
      ready: element?.readyState ?? null,
      net: element?.networkState ?? null,
      err: element?.error?.code ?? null,
      dur: element?.duration ?? null,
      file: this.track?.file ?? null,
    };
  }

  private load(file: string): HTMLAudioElement {
    const element = new Audio(assetUrl(FOLDER + file));
    element.loop = true;
    this.track = { file, element };
    this.applyVolume();
    clearInterval(this.watchdog);
    this.watchdog = setInterval(() => this.watch(), WATCHDOG.everyMs);
    return element;
  }

  private release(element: HTMLAudioElement): void {
    this.output.release(element);
    if (!this.track) this.output.suspend();
  }

  private applyVolume(): void {
    if (!this.track) return;
    this.appliedVolume = this.level.volume;
    this.output.setLevel(this.track.element, this.appliedVolume);
  }

  private get audible(): boolean {
    return !isSilentPage() && !this.away && !document.hidden;
  }

  private readonly tryResume = (): void => {
    if (!this.audible) return;
    const bankContext = sfx.ctx();
    if (bankContext && bankContext.state !== 'running') allowRefusal(bankContext.resume());
    const element = this.track?.element;
    if (!element || !this.unlocked) return;
    this.output.route(element);
    applyAudioSession();
    if (element.paused) element.play().catch(() => onNextGesture(this.tryResume));
  };

  private watch(): void {
    const { track } = this;
    if (!track || !this.audible || !this.unlocked) return;
    if (track.element.paused) {
      onNextGesture(this.tryResume);
      this.tryResume();
    } else if (this.isMuffled(track)) {
      this.tryResume();
      setTimeout(() => this.isMuffled(track) && this.rebuild(track), WATCHDOG.graceMs);
    }
  }

  /** Playing into a context that has stopped. */
  private isMuffled(track: Track): boolean {
    const { element } = track;
    return (
      this.track === track &&
      this.output.isRouted(element) &&
      !element.paused &&
      this.output.context?.state !== 'running'
    );
  }

  /** An element cannot leave its context, so a new one takes over, unrouted, where the old one stood. */
  private rebuild({ file, element }: Track): void {
    const position = element.currentTime;
    this.output.release(element);
    const fresh = this.load(file);
    fresh.currentTime = position;
    allowRefusal(fresh.play());
  }
}

/** One for the life of the page. */
export const matchMusic = new MatchMusic();
