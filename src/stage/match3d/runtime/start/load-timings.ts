// What loading has cost, for the developer's box.

/** Milliseconds: from opening the page to its being ready, and from the last start to its first frames. */
export const loadTimings: { load?: number; match?: number } = {};

export function resourceTally(): { jsKB: number; otherMB: number } {
  const bytes = { script: 0, other: 0 };
  for (const entry of performance.getEntriesByType('resource')) {
    if (!(entry instanceof PerformanceResourceTiming)) continue;
    const isScript = entry.initiatorType === 'script' || /\.[jt]s(\?|$)/.test(entry.name);
    bytes[isScript ? 'script' : 'other'] += entry.transferSize || entry.encodedBodySize;
  }
  return { jsKB: Math.round(bytes.script / 1024), otherMB: Number((bytes.other / 1024 / 1024).toFixed(1)) };
}
