// An amount that is used up and fills again at a steady rate.

export class Allowance {
  private left: number;
  private filledAt = performance.now();

  constructor(
    private readonly most: number,
    private readonly perMs: number,
  ) {
    this.left = most;
  }

  /** False, and nothing taken, when there is not that much. */
  take(amount: number): boolean {
    const now = performance.now();
    this.left = Math.min(this.most, this.left + Math.max(0, now - this.filledAt) * this.perMs);
    this.filledAt = now;
    if (amount > this.left) return false;
    this.left -= amount;
    return true;
  }
}
