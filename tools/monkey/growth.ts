// Counts what a page holds on to. Read after the same round, and a collection, the figures may not climb for ever.
import type { CDPSession, Page } from 'playwright-core';
import { keysOf } from '../../src/game/core/records';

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
    heapMB: Number((read(NAMES.heapMB) / MIB).toFixed(1)),
  };
}

/** Rooms keep what they once loaded, so the first rounds don't count. */
const WARM_UP_ROUNDS = 3;
/** What each further round may add on average. The browser itself keeps some 0.2 MB: compiled code and its own records. */
const MAY_GROW: Weight = { listeners: 2, nodes: 100, heapMB: 0.3 };

export function growthFaults(weights: readonly Weight[]): string[] {
  const warm = weights.slice(WARM_UP_ROUNDS);
  const half = Math.floor(warm.length / 2);
  if (half < 2) return [];
  const [before, after] = [warm.slice(0, half), warm.slice(-half)];
  return keysOf(NAMES).flatMap((name) => {
    const perRound = (median(after, name) - median(before, name)) / (warm.length - half);
    return perRound > MAY_GROW[name] ? [`${name} grow by ${perRound.toFixed(1)} with every round`] : [];
  });
}

/** A match ends in many ways, and what is still fading adds for a moment: a single round says little. */
function median(weights: readonly Weight[], name: keyof Weight): number {
  const sorted = weights.map((weight) => weight[name]).sort((one, other) => one - other);
  return sorted[Math.floor(sorted.length / 2)];
}
