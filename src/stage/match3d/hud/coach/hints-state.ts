// When a new player is shown the type advantage and the shard crates, and what the app should remember of it.
import { clamp01 } from '../../../../game/core/numbers';
import type { Circle } from '../../../../game/sim';
import type { MatchHints } from '../../../../game/wire/match-request';
import type { HintsSeen } from '../../../../game/wire/match-result';

export interface HintsInput {
  dt: number;
  heroAlive: boolean;
  over: boolean;
  shards: number;
  /** The slot of a foe in view that the hero's type is strong against. */
  advFoe?: number;
  /** The nearest crate in view. */
  crate?: Circle;
}

export interface HintsOutput {
  adv?: { idx: number; opacity: number };
  ring?: Circle;
  /** The opacity of "STRONGER!". */
  payoff?: number;
}

/**
 * `from` is match time and the rest is the plate's own age, all in seconds.
 */
const PLATE = { from: 4.5, seconds: 4.2, fadeIn: 0.25, fadeOut: 0.5 } as const;
const PAYOFF = { seconds: 1.8, fadeIn: 0.15, fadeOut: 0.4 } as const;
const COACH = { from: 3.5, mostMatches: 3 } as const;

export class HintsState {
  private readonly seen: HintsSeen = {};
  private time = 0;
  private plateWanted: boolean;
  /**
   * Keeps the foe first seen, so the plate does not jump to another one while it shows.
   */
  private plate: { idx: number; since: number } | undefined;
  private coaching: boolean;
  private matchesCoached: number;
  private counted = false;
  /**
   * Minus infinity makes the time since the pickup infinite, so no payoff shows before a real one.
   */
  private pickedAt = Number.NEGATIVE_INFINITY;
  /** Unknown before the first frame: shards that a fighter starts with were not picked up. */
  private shards: number | undefined;

  constructor(hints: MatchHints, { shardsOn, tutorial }: { shardsOn: boolean; tutorial: boolean }) {
    this.plateWanted = !tutorial && hints.typeAdv;
    this.coaching = !tutorial && shardsOn && hints.shardCoach;
    // A fraction is cut off, and NaN or a negative count becomes 0.
    this.matchesCoached = Math.max(0, Math.trunc(hints.shardsSeen) || 0);
  }

  frame(input: HintsInput): HintsOutput {
    this.time += input.dt;
    // In the first frame the count is compared with itself and so never reads as a pickup. The old
    // count must be read before it is overwritten below.
    if (this.coaching && input.shards > (this.shards ?? input.shards)) {
      this.pickedAt = this.time;
      // Ends the coaching before the ring is worked out, so the ring leaves in the very frame of
      // the pickup.
      this.finishCoach();
    }
    this.shards = input.shards;
    const sincePickup = this.time - this.pickedAt;
    return {
      adv: this.advantagePlate(input),
      ring: this.ringedCrate(input),
      payoff: sincePickup < PAYOFF.seconds ? opacityAt(sincePickup, PAYOFF) : undefined,
    };
  }

  /**
   * Undefined means there is nothing new to remember. Otherwise the caller gets a copy.
   */
  result(): HintsSeen | undefined {
    return Object.keys(this.seen).length > 0 ? { ...this.seen } : undefined;
  }

  private advantagePlate({ advFoe, over }: HintsInput): HintsOutput['adv'] {
    // Only the start depends on `over` and on a foe in view. A plate that has begun runs its full
    // 4.2 s.
    if (this.plateWanted && !over && advFoe !== undefined && this.time > PLATE.from) {
      this.plateWanted = false;
      this.plate = { idx: advFoe, since: this.time };
      this.seen.typeAdv = true;
    }
    if (!this.plate || this.time - this.plate.since > PLATE.seconds) return undefined;
    return { idx: this.plate.idx, opacity: opacityAt(this.time - this.plate.since, PLATE) };
  }

  private ringedCrate({ crate, over, heroAlive }: HintsInput): Circle | undefined {
    if (!this.coaching || !crate || over || !heroAlive || this.time < COACH.from) return undefined;
    // A match counts once, at the first frame that could ring a crate, so one without a crate in
    // view uses up nothing. With 3 matches before, the count becomes 4 and the coach retires
    // without a ring.
    if (!this.counted) {
      this.counted = true;
      this.seen.shardsSeen = ++this.matchesCoached;
    }
    if (this.matchesCoached <= COACH.mostMatches) return crate;
    this.finishCoach();
    return undefined;
  }

  private finishCoach(): void {
    this.coaching = false;
    this.seen.shardCoachDone = true;
    // Also written when shards were picked up before any ring; the count is then the one the match
    // began with.
    this.seen.shardsSeen = this.matchesCoached;
  }
}

/**
 * The product of both ramps: a plate aged 0.1 s has 0.1 / 0.25 = 0.4, and a payoff aged 1.6 s has
 * 0.2 / 0.4 = 0.5. At age 0 the result is 0.
 */
function opacityAt(age: number, { seconds, fadeIn, fadeOut }: typeof PLATE | typeof PAYOFF): number {
  return clamp01(age / fadeIn) * clamp01((seconds - age) / fadeOut);
}
