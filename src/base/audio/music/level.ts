// How loud the music is: the fade, times the duck, times the player's volume.
import { clamp01, lerp } from '../../../game/core/numbers';
import { attempt } from '../../../game/core/report';
import { FEEL_DEFAULTS } from '../feel';
import { storedVolume, storeVolume } from './settings';

const STEP_MS = 40;
const DUCK = { usualMs: 500, shortestMs: 60, lowest: 0.2 };

export class MusicLevel {
  private fade = 0;
  private ducked = 1;
  private userVolume = storedVolume();
  private fading: { stop(): void; done?: () => void } | undefined;
  private stopDuck: (() => void) | undefined;

  constructor(private readonly output: (volume: number) => void) {}

  get isFading(): boolean {
    return this.fading !== undefined;
  }

  /** Jumps there. A running fade is dropped, and so is what was to follow it. */
  set(level: number): void {
    this.fading?.stop();
    this.fading = undefined;
    this.fade = level;
    this.apply();
  }

  fadeTo(target: number, ms: number, done?: () => void): void {
    this.finishFade();
    const from = this.fade;
    const stop = inSteps(ms, (share) => {
      this.fade = lerp(from, target, share);
      this.apply();
      if (share === 1) this.endFade();
    });
    this.fading = { stop, done };
  }

  /** Cuts a running fade short but lets what was to follow happen, which may itself be a fade. */
  finishFade(): void {
    while (this.fading) this.endFade();
  }

  duck(depth = FEEL_DEFAULTS.duckDepth, ms = DUCK.usualMs): void {
    const floor = Math.max(DUCK.lowest, 1 - clamp01(depth));
    const recover = (share: number) => {
      this.ducked = lerp(floor, 1, 1 - (1 - share) ** 2);
      this.apply();
    };
    this.stopDuck?.();
    recover(0);
    this.stopDuck = inSteps(Math.max(DUCK.shortestMs, ms || DUCK.usualMs), recover);
  }

  getVolume(): number {
    return this.userVolume;
  }

  setVolume(volume: number): number {
    if (Number.isNaN(Number(volume))) return this.userVolume;
    this.userVolume = clamp01(volume);
    storeVolume(this.userVolume);
    this.apply();
    return this.userVolume;
  }

  apply(): void {
    this.output(clamp01(this.fade * this.ducked * this.userVolume));
  }

  private endFade(): void {
    const ended = this.fading;
    this.fading = undefined;
    ended?.stop();
    ended?.done?.();
  }
}

/** Calls `step` with the share done, last with 1. Returns its end. */
function inSteps(ms: number, step: (share: number) => void): () => void {
  const steps = Math.max(1, Math.round(ms / STEP_MS));
  let taken = 0;
  const timer = setInterval(() => {
    if (++taken === steps) clearInterval(timer);
    attempt('music.fade', () => step(taken / steps));
  }, STEP_MS);
  return () => clearInterval(timer);
}
