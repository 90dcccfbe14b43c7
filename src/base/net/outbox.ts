// Messages that reach the backend in their order and each once, also over a line that breaks. Such a line may have swallowed
// all that is not answered yet, or only the answers.
import { report } from '../../game/core/report';
import { type Backend, errorCodeOf } from '../backend';
import type { Lifetime } from '../platform/lifetime';

interface Letter {
  /** Makes a document that the server takes only once. */
  write: () => Promise<void>;
  kind: string;
  mayHaveArrived: boolean;
}

const RETRY_MS = 1000;

export class Outbox {
  private readonly unanswered = new Set<Letter>();
  private isCatchingUp = false;

  /** It gives up when `life` ends. */
  constructor(
    private readonly backend: Backend,
    private readonly life: Lifetime,
  ) {}

  async post(kind: string, write: () => Promise<void>): Promise<void> {
    const letter = { write, kind, mayHaveArrived: false };
    this.unanswered.add(letter);
    const mayGoAhead = this.backend.status === 'online' && !this.isCatchingUp;
    if (!mayGoAhead || !(await this.deliver(letter))) await this.catchUp();
  }

  /** One after the other, or a later message could overtake one that has to wait. */
  private async catchUp(): Promise<void> {
    if (this.isCatchingUp) return;
    this.isCatchingUp = true;
    for (const letter of this.unanswered)
      while (!this.life.ended && !(await this.deliver(letter))) await this.life.wait(RETRY_MS);
    this.isCatchingUp = false;
  }

  /** False while the backend is unavailable. */
  private async deliver(letter: Letter): Promise<boolean> {
    try {
      await letter.write();
    } catch (error) {
      const code = errorCodeOf(error);
      if (code === 'unavailable') {
        letter.mayHaveArrived = true;
        return false;
      }
      const hasArrived = letter.mayHaveArrived && code === 'permission-denied';
      if (!hasArrived) report('net.signal.send', error, { kind: letter.kind });
    }
    this.unanswered.delete(letter);
    return true;
  }
}
