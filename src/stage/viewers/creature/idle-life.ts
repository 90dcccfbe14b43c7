// What a creature does when left alone: now and then one of its gestures.
import type { Figure } from './figure';

/** Waits are seconds: `least`, and up to `more` on top. */
const TEMPERS = {
  calm: { gestures: ['idle2'], least: 4, more: 4 },
  lively: { gestures: ['idle2', 'greet', 'happy', 'taunt', 'attack', 'special'], least: 3.2, more: 3.6 },
} as const;
const FIRST_GESTURE_AT = 2.5;

/** Looking about is a kind of idling: it is drawn at the idle rate, and a tap may cut it short. */
const FIDGET = 'idle2';
/** What hosts ask for by name, even of a calm creature. */
export const ANSWERS = ['greet', 'happy'] as const;

export class IdleLife {
  private readonly temper;
  private wait = FIRST_GESTURE_AT;

  constructor(
    private readonly figure: Figure,
    readonly calm: boolean,
  ) {
    this.temper = TEMPERS[calm ? 'calm' : 'lively'];
  }

  get gestures(): readonly string[] {
    return this.temper.gestures;
  }

  get isGesturing(): boolean {
    return !this.figure.isIdle && this.figure.clipName !== FIDGET;
  }

  /** The named gesture, or any when the model lacks it. Gives the one that plays. */
  gesture(name = ''): string | undefined {
    const known = this.gestures.filter((gesture) => this.figure.actions.has(gesture));
    const chosen = this.figure.actions.has(name) ? name : known[Math.floor(Math.random() * known.length)];
    this.rest();
    return chosen && this.figure.play(chosen) ? chosen : undefined;
  }

  /** Starts the wait for the next gesture anew. */
  rest(): void {
    this.wait = this.temper.least + Math.random() * this.temper.more;
  }

  update(dt: number): void {
    this.wait -= dt;
    if (this.wait <= 0 && this.figure.isIdle) this.gesture();
  }
}
