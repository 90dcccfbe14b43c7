// Holds what one screen, viewer or match has started, so that its end leaves no timer, frame or listener behind.
// No failure leaves a callback: it is reported under the lifetime's tag.
import { attempt, report } from '../../game/core/report';

/** Calls off early what was started. Harmless when that is over already. */
export type End = () => void;

interface Observer {
  disconnect(): void;
}

type EventsOf<Target> = Target extends Window
  ? WindowEventMap
  : Target extends Document
    ? DocumentEventMap
    : Target extends Element
      ? HTMLElementEventMap
      : Record<string, Event>;

export class Lifetime {
  private readonly abort = new AbortController();
  private readonly ends = new Set<End>();

  constructor(private readonly tag = 'lifetime') {}

  get ended(): boolean {
    return this.abort.signal.aborted;
  }

  /** For `fetch` and whatever else takes a signal. */
  get signal(): AbortSignal {
    return this.abort.signal;
  }

  /** Runs `end` once: when the lifetime ends, or at once if it has. */
  add(end: End): End {
    const endOnce = () => {
      if (this.ends.delete(endOnce)) attempt(`${this.tag}.end`, end);
    };
    this.ends.add(endOnce);
    if (this.ended) endOnce();
    return endOnce;
  }

  after(ms: number, work: () => unknown): End {
    const timer = setTimeout(() => {
      cancel();
      this.run('timer', work);
    }, ms);
    const cancel = this.add(() => clearTimeout(timer));
    return cancel;
  }

  every(ms: number, work: () => unknown): End {
    const timer = setInterval(() => this.run('timer', work), ms);
    return this.add(() => clearInterval(timer));
  }

  /** Never resolves once the lifetime has ended, so what awaits it simply stops. */
  wait(ms: number): Promise<void> {
    return new Promise((resolve) => this.after(ms, resolve));
  }

  nextFrame(work: (now: number) => unknown): End {
    return this.frames((now) => {
      this.run('frame', () => work(now));
      return false;
    });
  }

  /** Calls `work` on every frame until it returns `false` or fails. */
  frames(work: (now: number) => unknown): End {
    let isCancelled = false;
    const frame = (now: number) => {
      const goesOn = attempt(`${this.tag}.frame`, () => work(now) !== false);
      if (goesOn && !isCancelled) request = requestAnimationFrame(frame);
      else cancel();
    };
    let request = requestAnimationFrame(frame);
    const cancel = this.add(() => {
      isCancelled = true;
      cancelAnimationFrame(request);
    });
    return cancel;
  }

  listen<Target extends EventTarget, Type extends keyof EventsOf<Target> & string>(
    target: Target,
    type: Type,
    listener: (event: EventsOf<Target>[Type]) => unknown,
    options?: AddEventListenerOptions,
  ): End {
    const guarded = (event: Event) => this.run(type, () => listener(event as EventsOf<Target>[Type]));
    target.addEventListener(type, guarded, options);
    return this.add(() => target.removeEventListener(type, guarded, options));
  }

  keep<Kept extends Observer>(observer: Kept): Kept {
    this.add(() => observer.disconnect());
    return observer;
  }

  /** A shorter lifetime: it may end by itself, and ends with this one at the latest. */
  child(tag = this.tag): Lifetime {
    const child = new Lifetime(tag);
    child.add(this.add(() => child.end()));
    return child;
  }

  /** Ends everything, in the order in which it was started. */
  end(): void {
    this.abort.abort();
    for (const end of this.ends) end();
  }

  private run(what: string, work: () => unknown): void {
    const tag = `${this.tag}.${what}`;
    const result = attempt(tag, work);
    if (result instanceof Promise) result.catch((error) => report(tag, error));
  }
}
