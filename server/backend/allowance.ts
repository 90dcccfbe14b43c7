// An amount that is used up and fills again at a steady rate. Who takes more than there is must wait for it.

export class Allowance {
  private left: number;
  private filledAt = performance.now();

  constructor(
    private readonly most: number,
    private readonly perMs: number,
  ) {
    this.left = most;
  }

  /** Tells how many milliseconds the amount was taken ahead of its time. The next to take waits so much longer. */
  take(amount: number): number {
    this.fill();
    this.left -= amount;
    return Math.max(0, -this.left / this.perMs);
  }

  get isFull(): boolean {
    this.fill();
    return this.left === this.most;
  }

  private fill(): void {
    const now = performance.now();
    this.left = Math.min(this.most, this.left + Math.max(0, now - this.filledAt) * this.perMs);
    this.filledAt = now;
  }
}
