// Falling snow for any canvas. Places are shares of its size, so a field follows a canvas that is resized.
import { between } from '../../../game/core/chance';
import { clamp, fract, TAU } from '../../../game/core/numbers';
import { type Pen, stamp } from '../../../stage/fx2d/canvas';
import { flakeDot } from '../effects/sprites';

const LONGEST_STEP = 0.1;
/** A flake starts and ends this far outside the field. */
const MARGIN = 0.04;

export class SnowField {
  readonly x: Float32Array;
  readonly y: Float32Array;
  /** A nearer flake is larger, brighter and faster. */
  private readonly nearness: Float32Array;
  private readonly phase: Float32Array;
  private drawnAt: number | undefined;

  constructor(length: number) {
    const drawn = (low: number, high: number) =>
      Float32Array.from({ length }, () => between(Math.random, low, high));
    this.x = drawn(0, 1);
    this.y = drawn(0, 1);
    this.nearness = drawn(0.35, 1);
    this.phase = drawn(0, TAU);
  }

  /** The caller clears the canvas. */
  draw(pen: Pen, width: number, height: number, seconds: number, most: number, isFrozen = false): void {
    const step = isFrozen ? 0 : clamp(seconds - (this.drawnAt ?? seconds), 0, LONGEST_STEP);
    const { x, y, nearness, phase } = this;
    const dot = flakeDot();
    this.drawnAt = seconds;
    pen.save();
    for (let flake = 0; flake < Math.min(x.length, most); flake++) {
      y[flake] += step * (0.045 + 0.07 * nearness[flake]);
      x[flake] += step * 0.012 * Math.sin(0.7 * seconds + phase[flake]);
      if (y[flake] > 1 + MARGIN) {
        y[flake] = -MARGIN;
        x[flake] = Math.random();
      }
      pen.globalAlpha = 0.35 + 0.5 * nearness[flake];
      stamp(pen, dot, fract(x[flake]) * width, y[flake] * height, 2 + 4 * nearness[flake]);
    }
    pen.restore();
  }
}
