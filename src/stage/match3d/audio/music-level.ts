// How loud the battle music is: the track's gain, the player's setting, a duck and the match's intensity, eased.
import { clamp, clamp01 } from '../../../game/core/numbers';
import { viewerSettings } from '../../kit3d/page/settings';

export const MUSIC_GAIN = 0.46;
const MUSIC_INTENSITY_RATES = [1, 1.03, 1.06, 1.12] as const;

const TICK_MS = 40;
/** Shares of the gap covered in one tick, and the gaps that count as none. */
const DUCK = { falling: 0.35, rising: 0.08, settled: 0.002 } as const;
const INTENSITY = { pace: 0.04, settled: 0.0005 } as const;

export class MusicLevel {
  gain = MUSIC_GAIN;
  intensity = 0;
  private duckLevel = 1;
  private duckTarget = 1;
  private intensityFactor = 1;
  private ticker?: ReturnType<typeof setTimeout>;
  private readonly restorers = new Set<ReturnType<typeof setTimeout>>();

  constructor(private readonly onChange: () => void) {}

  get volume(): number {
    return clamp01(this.gain * viewerSettings().music * this.duckLevel * this.intensityFactor);
  }

  /** Each duck brings the full level back after its own time, whatever came in between. */
  duck(level: number, ms: number): void {
    this.aimDuck(level);
    const restorer = setTimeout(() => {
      this.restorers.delete(restorer);
      this.aimDuck(1);
    }, ms);
    this.restorers.add(restorer);
  }

  raiseIntensity(level: number): number {
    this.intensity = Math.max(
      this.intensity,
      clamp(Math.trunc(level) || 0, 0, MUSIC_INTENSITY_RATES.length - 1),
    );
    this.keepTicking();
    return this.intensity;
  }

  /** For a new track: nothing of the last one's ducks or heat carries over. */
  reset(): void {
    for (const restorer of this.restorers) clearTimeout(restorer);
    this.restorers.clear();
    this.duckLevel = 1;
    this.duckTarget = 1;
    this.intensity = 0;
    this.intensityFactor = 1;
  }

  private aimDuck(level: number): void {
    this.duckTarget = level;
    this.keepTicking();
  }

  private keepTicking(): void {
    this.ticker ??= setTimeout(() => this.tick(), TICK_MS);
  }

  private tick(): void {
    this.ticker = undefined;
    const duckGap = this.duckTarget - this.duckLevel;
    const intensityGap = MUSIC_INTENSITY_RATES[this.intensity] - this.intensityFactor;
    const ducking = Math.abs(duckGap) > DUCK.settled;
    const heating = Math.abs(intensityGap) > INTENSITY.settled;
    if (ducking) this.duckLevel += duckGap * (duckGap < 0 ? DUCK.falling : DUCK.rising);
    if (heating) this.intensityFactor += intensityGap * INTENSITY.pace;
    if (!ducking && !heating) return;
    this.onChange();
    this.keepTicking();
  }
}
