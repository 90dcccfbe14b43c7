// Holds the timers, listeners and observers of one viewer, so that its end leaves none of them behind.
import { attempt } from '../../../game/core/report';

type End = () => void;

interface Observer {
  disconnect(): void;
}

export class Lifetime {
  private readonly ends = new Set<End>();
  private isOver = false;

  /** Each of these returns what calls it off early. */
  onEnd(end: End): End {
    if (this.isOver) end();
    else this.ends.add(end);
    return () => {
      if (this.ends.delete(end)) end();
    };
  }

  after(ms: number, work: () => void): End {
    const timer = setTimeout(() => {
      cancel();
      work();
    }, ms);
    const cancel = this.onEnd(() => clearTimeout(timer));
    return cancel;
  }

  every(ms: number, work: () => void): End {
    const timer = setInterval(work, ms);
    return this.onEnd(() => clearInterval(timer));
  }

  listen<Type extends keyof WindowEventMap>(
    type: Type,
    listener: (event: WindowEventMap[Type]) => void,
    options?: AddEventListenerOptions,
  ): End {
    window.addEventListener(type, listener, options);
    return this.onEnd(() => window.removeEventListener(type, listener, options));
  }

  keep<Kept extends Observer>(observer: Kept): Kept {
    this.onEnd(() => observer.disconnect());
    return observer;
  }

  end(): void {
    this.isOver = true;
    for (const end of this.ends) attempt('viewer.end', end);
    this.ends.clear();
  }
}
