// Notes the timers, frames and page-wide listeners that opening a screen starts, to see what outlives it.
import type { SourceLines } from './site';

declare global {
  var tourLeftovers: { begin(): void; end(): void; list(): string[] };
}

/** Runs before the page's own scripts, so it can use nothing from outside itself. */
export function watchLeftovers(sourceLines: SourceLines): void {
  const STARTED_BY_A_SCREEN = /navigation\/stay|overlays\/layers|on-demand|\.tour\.ts|lit-html/;
  /** These serve the whole page, whoever wakes them first. */
  const SERVICES = /\/src\/(base\/(audio|backend|net|social|platform\/visibility)|stage)\b/;
  /** A toast or a fade may run out by itself. */
  const SHORT_MS = 3000;
  const running = new Map<unknown, string>();
  let isWatching = false;
  let isInScreensWork = false;
  Error.stackTraceLimit = 40;

  function sourceAt(place: string, file: string, line: string): string {
    return `/${sourceLines[file]?.findLast(([first]) => first <= Number(line))?.[1] ?? place}`;
  }

  /** Where in the game's code the call comes from, if a screen is behind it. */
  function origin(): string | undefined {
    if (!isWatching) return undefined;
    const stack = (new Error().stack ?? '').replace(/(\/code\/[^:]+):(\d+)/g, sourceAt);
    const isScreens = isInScreensWork || window.event?.type === 'click' || STARTED_BY_A_SCREEN.test(stack);
    if (!isScreens || SERVICES.test(stack)) return undefined;
    return stack.match(/src\/[\w/.-]+/g)?.find((file) => !file.includes('lifetime'));
  }

  function watchTimers(start: string, stop: string, repeats = false): void {
    const [startTimer, stopTimer] = [Reflect.get(window, start), Reflect.get(window, stop)];
    const kind = stop === 'cancelAnimationFrame' ? 'frame' : 'timer';
    Reflect.set(window, start, (work: (...values: unknown[]) => void, ms = 0, ...rest: unknown[]) => {
      const file = origin();
      if (!file) return startTimer(work, ms, ...rest);
      const run = (...values: unknown[]) => {
        if (!repeats) running.delete(kind + id);
        isInScreensWork = true;
        try {
          work(...values);
        } finally {
          isInScreensWork = false;
        }
      };
      const id: number = startTimer(run, ms, ...rest);
      if (repeats || kind === 'frame' || ms > SHORT_MS) running.set(kind + id, `${start} from ${file}`);
      return id;
    });
    Reflect.set(window, stop, (id: number) => {
      running.delete(kind + id);
      stopTimer(id);
    });
  }

  function watchListeners(target: EventTarget): void {
    const { addEventListener, removeEventListener } = EventTarget.prototype;
    target.addEventListener = (type, listener, options) => {
      const file = origin();
      const endsByItself = typeof options === 'object' && (options.once || options.signal);
      if (file && !endsByItself) running.set(listener, `"${type}" listener from ${file}`);
      addEventListener.call(target, type, listener, options);
    };
    target.removeEventListener = (type, listener, options) => {
      running.delete(listener);
      removeEventListener.call(target, type, listener, options);
    };
  }

  watchTimers('setTimeout', 'clearTimeout');
  watchTimers('setInterval', 'clearInterval', true);
  watchTimers('requestAnimationFrame', 'cancelAnimationFrame');
  for (const target of [window, document]) watchListeners(target);
  globalThis.tourLeftovers = {
    begin() {
      isWatching = true;
    },
    end() {
      isWatching = false;
    },
    list: () => [...new Set(running.values())],
  };
}
