// A guest's inputs between their arrival and the step that uses them. Each is used once, in order.
import { blankInput, type DuelInput } from '../../../../game/sim';
import { type NumberedInput, withoutPresses } from '../../../../game/wire/peer/inputs';

/** A long queue is lag that the player feels, so it is cut short. */
const BACKLOG = { longest: 4, cutTo: 2 };
/** While the host does not step, nothing would bound the queue. */
const MOST_WAITING = 64;

export class InputQueue {
  current: DuelInput = blankInput();
  /** The number of the last input that was taken. */
  ack = 0;
  /** Null until the first batch. */
  heardAt: number | null = null;

  private readonly waiting: NumberedInput[] = [];
  private lastSeq = 0;
  private isFresh = false;

  /** `batch` is newest first. */
  add(batch: readonly NumberedInput[], now: number): void {
    this.heardAt = now;
    for (const input of batch.toReversed()) {
      if (input.seq <= this.lastSeq) continue;
      this.lastSeq = input.seq;
      this.waiting.push(input);
    }
    this.cutTo(MOST_WAITING);
  }

  /** Without a new one the guest keeps its direction, and presses nothing. */
  take(): DuelInput {
    if (this.waiting.length > BACKLOG.longest) this.cutTo(BACKLOG.cutTo);
    const next = this.waiting.shift();
    if (next) this.ack = next.seq;
    this.current = next ?? (this.isFresh ? withoutPresses(this.current) : this.current);
    this.isFresh = next !== undefined;
    return this.current;
  }

  private cutTo(length: number): void {
    const skipped = this.waiting.splice(0, Math.max(0, this.waiting.length - length));
    const [heir] = this.waiting;
    for (const { fire, special, super: isSuper, dash, pass } of skipped) {
      heir.fire ||= fire;
      heir.special ||= special;
      heir.super ||= isSuper;
      heir.dash ||= dash;
      if (pass) heir.pass = true;
    }
  }
}
