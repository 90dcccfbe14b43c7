// What some work costs the page's own thread, which stays the same when the machine is busy with other things.
import type { Page } from 'playwright-core';

/** Milliseconds. */
export interface Cost {
  script: number;
  /** With style, layout and paint. */
  all: number;
}

export async function meterOn(page: Page): Promise<(work: () => Promise<unknown>) => Promise<Cost>> {
  const session = await page.context().newCDPSession(page);
  await session.send('Performance.enable', { timeDomain: 'threadTicks' });
  const read = async (): Promise<Cost> => {
    const { metrics } = await session.send('Performance.getMetrics');
    const ms = (wanted: string) => 1000 * (metrics.find(({ name }) => name === wanted)?.value ?? 0);
    return { script: ms('ScriptDuration'), all: ms('TaskDuration') };
  };
  return async (work) => {
    const before = await read();
    await work();
    const after = await read();
    return { script: after.script - before.script, all: after.all - before.all };
  };
}
