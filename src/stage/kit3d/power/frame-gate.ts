// Caps the frame rate. Drawn frames stay on a fixed grid, so 30 frames on a 60 Hz screen come evenly.

const STALL_PERIODS = 2.5;

export class FrameGate {
  drawn = 0;
  skipped = 0;
  private last: number | undefined;

  /** `cap` in frames a second (0: none); `jitter` is how many milliseconds early a frame may come for its slot. */
  constructor(
    public cap = 0,
    public jitter = 1.5,
  ) {}

  /** Whether to draw the frame at `now` (milliseconds). */
  gate(now: number): boolean {
    if (!(this.cap > 0) || this.last === undefined) return this.draw(now);
    const period = 1000 / this.cap;
    const since = now - this.last;
    if (since < period - this.jitter) {
      this.skipped++;
      return false;
    }
    if (since > STALL_PERIODS * period) return this.draw(now);
    return this.draw(this.last + period * Math.floor((since + this.jitter) / period));
  }

  reset(): void {
    this.last = undefined;
  }

  private draw(slot: number): true {
    this.last = slot;
    this.drawn++;
    return true;
  }
}
