// What a page costs in processor time, which stays the same when the machine is busy with other things.
import type { Browser, Page } from 'playwright-core';

/** Times are in microseconds. `tdur` is how long the thread has really worked, `tts` how long since it began. */
interface TraceEvent {
  name: string;
  ph: string;
  pid: number;
  tid: number;
  ts: number;
  tts?: number;
  dur?: number;
  tdur?: number;
}

export interface ProcessorTime {
  /** Milliseconds of every task of the page's thread, the browser's own work for it included. */
  all: number[];
  /** Milliseconds of each task in which the page itself did something. The driver's questions are tasks too. */
  tasks: number[];
  /** Milliseconds of the animation callbacks of each frame, those of embedded pages included. */
  frames: number[];
  /** Milliseconds of each stretch that the page marked with `WORK_BEGINS` and `WORK_ENDS`, in their order. */
  marked: number[];
  /** Milliseconds of each time that the page stood still to collect garbage. */
  collections: number[];
}

const CATEGORIES = ['toplevel', 'devtools.timeline', 'blink.user_timing'];
export const WORK_BEGINS = 'work begins';
export const WORK_ENDS = 'work ends';
const TASK = 'ThreadControllerImpl::RunTask';
const COLLECTIONS = ['MinorGC', 'MajorGC'];
const OWN_WORK = [
  'FireAnimationFrame',
  'TimerFire',
  'FireIdleCallback',
  'EventDispatch',
  'HandlePostMessage',
];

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
  const ownWork = events.filter((event) => OWN_WORK.includes(event.name) && isOfPage(event));
  const within = ({ ts, dur = 0 }: TraceEvent) => ownWork.filter((own) => own.ts >= ts && own.ts < ts + dur);
  const tasks = events.filter((event) => event.name === TASK && isOfPage(event) && within(event).length > 0);
  const framesOf = (task: TraceEvent) => within(task).filter((own) => callbacks.includes(own));
  const frames = tasks.map(framesOf).filter((inTask) => inTask.length > 0);
  const collections = events.filter((event) => COLLECTIONS.includes(event.name) && isOfPage(event));
  return {
    all: events.filter((event) => event.name === TASK && isOfPage(event)).map(workOf),
    tasks: tasks.map(workOf),
    frames: frames.map((inTask) => sum(inTask.map(workOf))),
    marked: markedWork(trace.traceEvents),
    collections: collections.map(workOf),
  };
}

function markedWork(events: readonly TraceEvent[]): number[] {
  const timesOf = (mark: string) =>
    events
      .filter(({ name }) => name === mark)
      .map(({ tts = 0 }) => tts)
      .sort((a, b) => a - b);
  const begins = timesOf(WORK_BEGINS);
  return timesOf(WORK_ENDS).map((end, stretch) => (end - begins[stretch]) / 1000);
}

function workOf({ tdur = 0 }: TraceEvent): number {
  return tdur / 1000;
}

function sum(values: readonly number[]): number {
  return values.reduce((all, value) => all + value, 0);
}
