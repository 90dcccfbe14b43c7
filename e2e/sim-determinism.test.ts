// Peers and servers run different engines, and one different bit makes a different match.
import { expect, it, onTestFinished } from 'vitest';
import { goldenLines } from '../src/game/sim/golden/fingerprint';
import { launchBrowser } from '../tools/chromium';
import { bundleGoldenMatches } from '../tools/golden-bundle';

it('the golden matches have the same hashes in Chromium as in Node', async () => {
  const browser = await launchBrowser();
  onTestFinished(() => browser.close());
  const page = await browser.newPage();
  await page.addScriptTag({ content: await bundleGoldenMatches() });
  expect(await page.evaluate('golden.goldenLines()')).toEqual(goldenLines());
});
