/*
 * Plays two builds that want the same folder, on a real temporary directory, with a stale folder
 * already in the way.
 */
import { mkdirSync, mkdtempSync, readdirSync, rmSync, utimesSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it, onTestFinished } from 'vitest';
import { takeTurn } from './build-turn';

it('lets one build at a time, each into an empty folder, also after one that was cut short', async () => {
  const root = mkdtempSync(join(tmpdir(), 'morvalo-turns-'));
  onTestFinished(() => rmSync(root, { recursive: true }));
  const folder = join(root, '.next');
  mkdirSync(folder);
  writeFileSync(join(folder, 'half a page'), '');
  // Dated 1970, the folder counts as abandoned, and the first turn clears it without waiting.
  utimesSync(folder, 0, 0);

  const endFirst = await takeTurn(folder);
  const found = [readdirSync(folder)];
  writeFileSync(join(folder, 'page'), '');
  const second = takeTurn(folder).then((end) => {
    found.push(readdirSync(folder));
    return end();
  });
  await new Promise((resolve) => setTimeout(resolve, 100));
  // The second is still waiting, as the first has only just made its folder.
  expect(found).toEqual([[]]);
  await endFirst();
  await second;
  // The second never saw `page`, and both ends removed the folder.
  expect([found, readdirSync(root)]).toEqual([[[], []], []]);
});
