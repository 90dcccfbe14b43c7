// What a socket, an account and an address use up. A player may open many sockets, and a new one must not start afresh:
// so each request and each byte counts for all three.
import { Allowance } from './allowance';
import { MINUTE, SECOND, type UsageLimits } from './limits';

export class Usage {
  /** In small requests. A large one counts as many: see `COSTS`. */
  readonly requests: Allowance;
  readonly bytes: Allowance;

  constructor(limits: UsageLimits, share = 1) {
    const { requestBurst, requestsPerSecond, bytesPerMinute, longestDebtMs } = limits;
    this.requests = new Allowance(requestBurst * share, (requestsPerSecond * share) / SECOND, longestDebtMs);
    this.bytes = new Allowance(bytesPerMinute * share, (bytesPerMinute * share) / MINUTE, longestDebtMs);
  }
}

export class Usages {
  private readonly byKey = new Map<string, Usage>();

  constructor(
    private readonly limits: UsageLimits,
    private readonly share = 1,
  ) {}

  of(key: string): Usage {
    const usage = this.byKey.get(key) ?? new Usage(this.limits, this.share);
    this.byKey.set(key, usage);
    return usage;
  }

  /** Forgets whoever has all of it again. */
  tidy(): void {
    for (const [key, { requests, bytes }] of this.byKey)
      if (requests.isFull && bytes.isFull) this.byKey.delete(key);
  }
}
