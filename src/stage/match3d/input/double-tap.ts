// Tells a double tap on the move stick: a short tap, then a second touch that dashes as it moves off or lifts.

const TAP = { longestMs: 260, farthest: 18 } as const;
const SECOND_TOUCH = { withinMs: 300, dashBeyond: 12 } as const;

export class DoubleTap {
  private beganAt = 0;
  private tapEndedAt = Number.NEGATIVE_INFINITY;
  private armed = false;
  private isSecondTouch = false;

  begin(time: number, enabled: boolean): void {
    this.beganAt = time;
    this.isSecondTouch = enabled && time - this.tapEndedAt < SECOND_TOUCH.withinMs;
    this.armed = this.isSecondTouch;
    if (this.isSecondTouch) this.tapEndedAt = Number.NEGATIVE_INFINITY;
  }

  /** Says whether to dash now. */
  move(offset: number): boolean {
    return offset > SECOND_TOUCH.dashBeyond && this.disarm();
  }

  /** Says whether to dash now. */
  end(time: number, offset: number): boolean {
    if (!this.isSecondTouch && time - this.beganAt < TAP.longestMs && offset < TAP.farthest)
      this.tapEndedAt = time;
    return this.disarm();
  }

  disarm(): boolean {
    const wasArmed = this.armed;
    this.armed = false;
    return wasArmed;
  }
}
