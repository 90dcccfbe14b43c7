// The morph as numbers: how far it has come, and what that means for each of its parts.
import { clamp01, lerp, smoothstep } from '../../../../game/core/numbers';

/** Progress at given times, so that the morph follows the beats of the screen's own sequence. */
export type Warp = readonly (readonly [seconds: number, progress: number])[];

/** From "0:0;2.4:.1;8:1". Null unless there are two pairs or more, and their times rise. */
export function parseWarp(text: string | null): Warp | null {
  const pairs = (text ?? '').split(';').map((pair) => pair.split(':').map(Number.parseFloat));
  const isSound = (pair: number[], i: number) =>
    pair.length === 2 && pair.every(Number.isFinite) && (i === 0 || pair[0] > pairs[i - 1][0]);
  return pairs.length >= 2 && pairs.every(isSound)
    ? pairs.map(([seconds, progress]) => [seconds, progress])
    : null;
}

export class MorphClock {
  /** Share of the duration. */
  u = 0;
  private frozenFor = 0;

  constructor(
    private readonly duration: number,
    private readonly warp: Warp | null,
  ) {}

  get progress(): number {
    const { warp } = this;
    if (!warp) return this.u;
    const seconds = this.u * this.duration;
    const next = warp.findIndex(([at]) => at >= seconds);
    if (next <= 0) return warp[next === 0 ? 0 : warp.length - 1][1];
    const [[fromTime, from], [toTime, to]] = [warp[next - 1], warp[next]];
    return lerp(from, to, (seconds - fromTime) / (toTime - fromTime));
  }

  /** Also when a warp falls short of 1: the creature must not stay half dissolved. */
  get isOver(): boolean {
    return this.u >= 1 || this.progress >= 1;
  }

  advance(dt: number): void {
    if (this.frozenFor > 0) this.frozenFor -= dt;
    else this.u = Math.min(1, this.u + dt / this.duration);
  }

  /** Holds do not add up: the longest wins. */
  hold(seconds: number): void {
    this.frozenFor = Math.max(this.frozenFor, seconds);
  }

  seek(u: number): void {
    this.frozenFor = 0;
    this.u = clamp01(u);
  }
}

/** `gone` runs from 0, whole, to 1, dissolved. */
export function morphCurves(progress: number) {
  const rise = (from: number, to: number) => smoothstep(from, to, progress);
  const arch = (from: number, to: number) => Math.sin(Math.PI * rise(from, to));
  const burning = rise(0.15, 0.6);
  const tension = rise(0, 0.2) * (1 - burning);
  const glow = 0.5 * tension + 0.35 * arch(0.15, 0.75);
  return {
    from: { gone: Math.min(1, 1.05 * burning), glow },
    to: { gone: 1 - rise(0.2, 0.65), glow: 0.8 * glow * (1 - rise(0.6, 1)) },
    swell: 1 + 0.14 * arch(0.1, 0.75) + 0.04 * Math.sin(60 * progress) * tension,
    sparkOpacity: 0.95 * arch(0.1, 0.85),
    ringSize: 0.3 + 2.4 * rise(0.3, 0.8),
    ringOpacity: 0.9 * arch(0.3, 0.8),
  };
}
