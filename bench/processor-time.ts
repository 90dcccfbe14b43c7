// What a page costs in processor time, which stays the same when the machine is busy with other things.
import type { Browser, Page } from 'playwright-core';

/** Times are in microseconds. `tdur` is how long the thread has really worked. */
interface TraceEvent {
  name: string;
  ph: string;
  pid: number;
  tid: number;
  ts: number;
  dur?: number;
  tdur?: number;
}

export interface ProcessorTime {
  /** Milliseconds of each task of the page's thread. */
  tasks: number[];
  /** Milliseconds of the animation callbacks of each frame, those of embedded pages included. */
  frames: number[];
}

const CATEGORIES = ['toplevel', 'devtools.timeline'];
const TASK = 'ThreadControllerImpl::RunTask';

export async function processorTime(
  browser: Browser,
  page: Page,
  work: () => Promise<void>,
): Promise<ProcessorTime> {
  await browser.startTracing(page, { categories: CATEGORIES });
  await work();
  const trace: { traceEvents: TraceEvent[] } = JSON.parse((await browser.stopTracing()).toString());
  const events = trace.traceEvents.filter(({ ph }) => ph === 'X');
  const callbacks = events.filter(({ name }) => name === 'FireAnimationFrame');
  const isOfPage = ({ pid, tid }: TraceEvent) => callbacks[0]?.pid === pid && callbacks[0]?.tid === tid;
  const tasks = events.filter((event) => event.name === TASK && isOfPage(event));
  const within = ({ ts, dur = 0 }: TraceEvent) =>
    callbacks.filter((callback) => callback.ts >= ts && callback.ts < ts + dur);
  const frames = tasks.map(within).filter((inTask) => inTask.length > 0);
  return { tasks: tasks.map(workOf), frames: frames.map((inTask) => sum(inTask.map(workOf))) };
}

function workOf({ tdur = 0 }: TraceEvent): number {
  return tdur / 1000;
}

function sum(values: readonly number[]): number {
  return values.reduce((all, value) => all + value, 0);
}
