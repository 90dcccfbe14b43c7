// Counts what a page holds on to. Read at home, after a collection, the figures may not climb for ever.
import type { CDPSession, Page } from 'playwright-core';

export interface Weight {
  listeners: number;
  nodes: number;
  heapMB: number;
}

const NAMES = { listeners: 'JSEventListeners', nodes: 'Nodes', heapMB: 'JSHeapUsedSize' } as const;
const MIB = 1024 * 1024;

export async function openScales(page: Page): Promise<() => Promise<Weight>> {
  const device = await page.context().newCDPSession(page);
  await device.send('Performance.enable');
  return () => weigh(device);
}

async function weigh(device: CDPSession): Promise<Weight> {
  // What a first collection ends can free more in a second.
  for (let times = 0; times < 2; times++) await device.send('HeapProfiler.collectGarbage');
  const { metrics } = await device.send('Performance.getMetrics');
  const read = (name: string) => metrics.find((metric) => metric.name === name)?.value ?? 0;
  return {
    listeners: read(NAMES.listeners),
    nodes: read(NAMES.nodes),
    heapMB: Math.round(read(NAMES.heapMB) / MIB),
  };
}
