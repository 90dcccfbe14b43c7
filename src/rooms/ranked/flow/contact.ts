// How long this player and the rival have been in touch, or out of it. Time that this device has slept through counts as
// neither: it would have heard nobody. Who looks away may hear the rival, but does not answer when asked for.
import type { Lifetime } from '../../../base/platform/lifetime';
import { isAway } from '../../../base/platform/visibility';

const CHECK_EVERY_MS = 1000;
const LONGEST_PAUSE_MS = 3000;

export class Contact {
  silentMs = 0;
  private togetherMs = 0;
  private heardAt = Date.now();
  private checkedAt = Date.now();

  /** `onSilence` is called at each check that finds the rival silent. */
  constructor(
    life: Lifetime,
    private readonly hearsRival: () => boolean,
    private readonly onSilence: () => void,
  ) {
    life.every(CHECK_EVERY_MS, () => this.check());
  }

  /** Nobody who has just woken or looked away, or lost the line, can say that. */
  get isSteady(): boolean {
    return this.togetherMs >= LONGEST_PAUSE_MS && Date.now() - this.checkedAt < LONGEST_PAUSE_MS;
  }

  /** Since the two were last there together, asleep or not. */
  get apartMs(): number {
    return Date.now() - this.heardAt;
  }

  private check(): void {
    const ms = Date.now() - this.checkedAt;
    const hasSlept = ms > LONGEST_PAUSE_MS;
    this.checkedAt += ms;
    if (this.hearsRival()) {
      this.silentMs = 0;
      this.togetherMs = hasSlept || isAway() ? 0 : this.togetherMs + ms;
      if (!isAway()) this.heardAt = this.checkedAt;
      return;
    }
    this.togetherMs = 0;
    if (!hasSlept) this.silentMs += ms;
    this.onSilence();
  }
}
