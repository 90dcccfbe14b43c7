// A repeating timer that costs nothing while the player is away.
import { register } from '../../game/core/registry';
import { attempt } from '../../game/core/report';
import { isAway, onAway } from './visibility';

export interface Repeater {
  start(): void;
  stop(): void;
  running(): boolean;
}

/** Starts at once; the first run comes after one period. `catchUp` adds a run at every return. */
export function visibleInterval(work: () => void, periodMs: number, { catchUp = true } = {}): Repeater {
  let timer: ReturnType<typeof setInterval> | undefined;
  let stopListening: (() => void) | undefined;

  function run(): void {
    attempt('visibleInterval', work);
  }

  function arm(): void {
    if (!isAway()) timer ??= setInterval(run, periodMs);
  }

  function disarm(): void {
    clearInterval(timer);
    timer = undefined;
  }

  function followPlayer(away: boolean): void {
    if (away) disarm();
    else arm();
    if (catchUp && timer !== undefined) run();
  }

  function start(): void {
    stopListening ??= onAway(followPlayer);
    arm();
  }

  function stop(): void {
    stopListening?.();
    stopListening = undefined;
    disarm();
  }

  start();
  return { start, stop, running: () => timer !== undefined };
}

declare module '../../game/core/registry' {
  interface Modules {
    visibleInterval: typeof visibleInterval;
  }
}
register('visibleInterval', visibleInterval);
