// How health bars move and colour, apart from their elements.
import { rateFromPerSecond, smoothK } from '../../../kit3d/rates';

export type HealthLevel = 'full' | 'mid' | 'low';

const RATES = { fill: rateFromPerSecond(18), ghost: rateFromPerSecond(3.2) } as const;
const GHOST_HOLD_SECONDS = 0.38;
const LEVELS = { low: 0.25, mid: 0.5, hysteresis: 0.02 } as const;

/** The fill follows the health at once; a pale ghost stays behind for a moment to show what a blow took. */
export class HealthTrail {
  fill = 1;
  ghost = 1;
  private hold = 0;

  follow(share: number, dt: number): void {
    if (share < this.fill - 0.001) this.hold = GHOST_HOLD_SECONDS;
    this.ghost = Math.max(this.ghost, share);
    this.fill += (share - this.fill) * smoothK(RATES.fill, dt);
    if (this.hold > 0) this.hold -= dt;
    else this.ghost += (share - this.ghost) * smoothK(RATES.ghost, dt);
  }
}

/** Given the level it had, a bar near a threshold keeps its colour instead of flickering. */
export function healthLevel(share: number, previous: HealthLevel = 'full'): HealthLevel {
  if (share <= LEVELS.low + (previous === 'low' ? LEVELS.hysteresis : 0)) return 'low';
  return share <= LEVELS.mid + (previous === 'full' ? 0 : LEVELS.hysteresis) ? 'mid' : 'full';
}

export function showLevel(element: HTMLElement, level: HealthLevel): void {
  element.classList.toggle('mid', level === 'mid');
  element.classList.toggle('low', level === 'low');
}

/** The distance between a bar's tick marks, in percent of its width. */
export function hpTickPercent(max: number): number {
  const step = max <= 400 ? 50 : max <= 1000 ? 100 : 250;
  return (100 * step) / Math.max(1, max);
}
