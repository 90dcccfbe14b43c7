// `MV.render.quality`: the menus always draw at full quality, and the online match's loop asks here which frames to
// leave out. It holds 60 a second, and 30 for a while on a device that cannot keep up.
import { localStore } from '../base/platform/storage';
import { keys } from '../game/core/keys';
import { renderServices } from './render-services';

const FPS = { usual: 60, sparing: 30 };
const SLACK_MS = 1.6;
const WINDOW = { frames: 90, slowAboveMs: 38, slowInARow: 2 };
const BACK_OFF_MS = 10_000;
/** A longer gap was a pause, and says nothing about the device. */
const LONGEST_GAP_MS = 1000;

export class FramePacer {
  fps = FPS.usual;

  private drawnAt: number | undefined;
  private windowMs = 0;
  private windowFrames = 0;
  private slowWindows = 0;
  private sparesUntil = 0;

  /** True for a frame to leave out. */
  skips(now: number): boolean {
    const gap = now - (this.drawnAt ?? -Infinity);
    if (gap < 1000 / this.fps - SLACK_MS) return true;
    this.drawnAt = now;
    this.windowMs += gap;
    this.windowFrames += 1;
    if (gap < LONGEST_GAP_MS && this.windowFrames < WINDOW.frames) return false;
    if (gap < LONGEST_GAP_MS) this.judgeWindow(now);
    this.windowMs = 0;
    this.windowFrames = 0;
    return false;
  }

  private judgeWindow(now: number): void {
    const isSlow = this.fps === FPS.usual && this.windowMs / WINDOW.frames > WINDOW.slowAboveMs;
    this.slowWindows = isSlow ? this.slowWindows + 1 : 0;
    if (this.slowWindows >= WINDOW.slowInARow) {
      this.slowWindows = 0;
      this.fps = FPS.sparing;
      this.sparesUntil = now + BACK_OFF_MS;
    } else if (now > this.sparesUntil) {
      this.fps = FPS.usual;
    }
  }
}

const pacer = new FramePacer();

renderServices.quality = { low: false, mode: 'high', level: 'high', paceSkip: (time) => pacer.skips(time) };
// Older versions let the player choose.
for (const key of [keys.gfxMode, keys.gfxAutoLow]) localStore.remove(key);
