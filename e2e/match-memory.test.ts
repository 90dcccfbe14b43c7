// Everything a match made is gone after it: on the graphics card, in the document and on the heap.
import { expect, it } from 'vitest';
import { sampleRequest } from '../src/stage/match3d/testing/sample-matches';
import { playFrames, startMatch } from '../tools/match-page';
import { openGame } from './support/game';
import { BY_HAND, MANY_MATCHES, MATCH_PAGE, SMALL } from './support/quick-matches';

/** Shapes and pictures that all matches share count from their first showing. A leak would add 18 or more. */
const SHARED_LATECOMERS = 5;

it('twenty matches leave no more behind than two', MANY_MATCHES, async () => {
  const { page, problems } = await openGame(`${MATCH_PAGE}&autoplay`, SMALL);
  const devTools = await page.context().newCDPSession(page);
  const playAndWeigh = async (matches: number) => {
    for (let match = 0; match < matches; match++) {
      await startMatch(page, sampleRequest('quickmatch'), BY_HAND);
      await playFrames(page, 4, 10);
      await page.evaluate(() => MV3D.abort());
    }
    await devTools.send('HeapProfiler.collectGarbage');
    const { jsEventListeners, nodes } = await devTools.send('Memory.getDOMCounters');
    const { usedSize } = await devTools.send('Runtime.getHeapUsage');
    const { textures, geometries } = await page.evaluate(() => MV3D.info());
    return { textures, geometries, jsEventListeners, nodes, usedSize };
  };
  const early = await playAndWeigh(2);
  const late = await playAndWeigh(18);
  for (const count of ['textures', 'geometries', 'jsEventListeners', 'nodes'] as const) {
    expect(late[count], count).toBeLessThanOrEqual(early[count] + SHARED_LATECOMERS);
  }
  // Code that has been optimised meanwhile lives on the heap too.
  expect(late.usedSize).toBeLessThan(early.usedSize * 1.25);
  expect(problems).toEqual([]);
});
