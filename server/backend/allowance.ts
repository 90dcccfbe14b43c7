// An amount that is used up and fills again at a steady rate. Who wants more than there is waits in line. Whoever has used
// less of late goes first, and anybody may leave: so nobody waits for the greedy, nor for those who are gone.

interface Turn {
  /** When it would be done if all in line were served at once, a little each. So small requests overtake large ones. */
  doneAt: number;
  amount: number;
  begin(): void;
}

interface Taker {
  /** Whoever uses the same key counts as one. */
  key: string;
  /** Whoever calls one of them ends a wait. */
  exits: Set<() => void>;
}

const MOST_REMEMBERED = 5000;

export class Allowance {
  private left: number;
  private filledAt = performance.now();
  private readonly line = new Set<Turn>();
  private isServing = false;
  /** How much each in line would have been given by now. */
  private lineAt = 0;
  /** How far each has come who uses it while there is a line. */
  private readonly usedUntil = new Map<string, number>();

  /** A debt never grows beyond `longestDebtMs`. */
  constructor(
    private readonly most: number,
    private readonly perMs: number,
    private readonly longestDebtMs: number,
  ) {
    this.left = most;
  }

  /** Uses up what was not asked for. Tells for how many milliseconds there will be nothing more. */
  take(amount: number, key?: string): number {
    this.fill();
    this.left = Math.max(-this.longestDebtMs * this.perMs, this.left - amount);
    if (this.line.size && key) this.noteUse(key, amount);
    return Math.max(0, -this.left / this.perMs);
  }

  /** Takes the amount as soon as something is left for it. */
  async takeInTurn(amount: number, { key, exits }: Taker): Promise<void> {
    if (!this.line.size && this.take(0) === 0) {
      this.take(amount);
      return;
    }
    await new Promise<void>((resolve) => {
      const turn: Turn = {
        doneAt: this.noteUse(key, amount),
        amount,
        begin: () => {
          this.line.delete(turn);
          exits.delete(turn.begin);
          resolve();
        },
      };
      exits.add(turn.begin);
      this.line.add(turn);
      if (!this.isServing) this.serveLater();
    });
  }

  get isFull(): boolean {
    this.fill();
    return this.left === this.most && !this.line.size;
  }

  private noteUse(key: string, amount: number): number {
    if (this.usedUntil.size > MOST_REMEMBERED) this.usedUntil.clear();
    const until = Math.max(this.lineAt, this.usedUntil.get(key) ?? 0) + amount;
    this.usedUntil.set(key, until);
    return until;
  }

  private serveLater(): void {
    this.isServing = true;
    setTimeout(() => this.serve(), Math.ceil(this.take(0))).unref();
  }

  private serve(): void {
    for (let turn = this.nextTurn(); turn && this.take(0) === 0; turn = this.nextTurn()) {
      this.lineAt += turn.amount / this.line.size;
      this.take(turn.amount);
      turn.begin();
    }
    this.isServing = false;
    if (this.line.size) this.serveLater();
    else this.usedUntil.clear();
  }

  private nextTurn(): Turn | undefined {
    let next: Turn | undefined;
    for (const turn of this.line) if (!next || turn.doneAt < next.doneAt) next = turn;
    return next;
  }

  private fill(): void {
    const now = performance.now();
    this.left = Math.min(this.most, this.left + Math.max(0, now - this.filledAt) * this.perMs);
    this.filledAt = now;
  }
}
