// Peers and servers run different engines, and one different bit makes a different match.
import { build } from 'vite';
import { expect, it, onTestFinished } from 'vitest';
import { goldenLines } from '../src/game/sim/golden/fingerprint';
import { launchBrowser } from '../tools/chromium';
import { ROOT } from '../tools/paths';

it('the golden matches have the same hashes in Chromium as in Node', async () => {
  const browser = await launchBrowser();
  onTestFinished(() => browser.close());
  const page = await browser.newPage();
  await page.addScriptTag({ content: await bundleGoldenMatches() });
  expect(await page.evaluate('golden.goldenLines()')).toEqual(goldenLines());
});

/** Minified like the shipped game, which itself does not contain these matches. */
async function bundleGoldenMatches(): Promise<string> {
  const lib = { entry: 'src/game/sim/golden/fingerprint.ts', name: 'golden', formats: ['iife' as const] };
  const result = await build({
    root: ROOT,
    configFile: false,
    publicDir: false,
    logLevel: 'error',
    build: { lib, write: false },
  });
  const [bundle] = [result].flat();
  if (!('output' in bundle)) throw new Error('The build is watching in place of bundling.');
  return bundle.output[0].code;
}
