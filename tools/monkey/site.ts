// Where the monkey lives: the whole game with its backend, but with matches that are over in a moment.
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { build } from 'vite';
import { ROOT } from '../paths';
import { openBundledSite, type Site } from '../tour/site';
import type { Ending } from './quick-match';

export interface Jungle extends Site {
  /** The page that stands in for the match page. */
  quickMatch: string;
}

const ANY_ENDING: readonly Ending[] = ['won', 'played', 'fell', 'fell', 'quit'];

export async function openJungle(): Promise<Jungle> {
  const [site, quickMatch] = await Promise.all([openBundledSite(), bundleQuickMatch(ANY_ENDING)]);
  return { ...site, quickMatch };
}

export async function bundleQuickMatch(endings: readonly Ending[]): Promise<string> {
  const built = await build({
    root: ROOT,
    configFile: false,
    publicDir: false,
    logLevel: 'error',
    define: { ENDINGS: JSON.stringify(endings) },
    build: {
      write: false,
      lib: { entry: join(ROOT, 'tools/monkey/quick-match.ts'), formats: ['iife'], name: 'quickMatch' },
    },
  });
  const outputs = Array.isArray(built) ? built.flatMap(({ output }) => output) : [];
  const script = outputs.find((file) => file.type === 'chunk');
  if (!script) throw new Error('The quick match gave no script.');
  return `<!doctype html><script>${script.code.replaceAll('</script', '<\\/script')}</script>`;
}

/**
 * Gives what ends it. Only this one address is intercepted: `page.route` would slow down every other request too.
 */
export async function serveQuickMatches(page: Page, quickMatch: string): Promise<() => Promise<void>> {
  const device = await page.context().newCDPSession(page);
  const answer = {
    responseCode: 200,
    responseHeaders: [{ name: 'Content-Type', value: 'text/html; charset=utf-8' }],
    body: Buffer.from(quickMatch).toString('base64'),
  };
  // The frame may have gone in the meantime.
  device.on('Fetch.requestPaused', ({ requestId }) => {
    device.send('Fetch.fulfillRequest', { requestId, ...answer }).catch(() => {});
  });
  await device.send('Fetch.enable', { patterns: [{ urlPattern: '*/3d/embed.html*' }] });
  return () => device.detach();
}
