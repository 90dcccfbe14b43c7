// Gives the monkey's page its quick matches, and keeps it inside the game.
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { build } from 'vite';
import { ROOT } from '../paths';

/** The whole match page as one script. */
export async function bundleQuickMatch(): Promise<string> {
  const built = await build({
    root: ROOT,
    configFile: false,
    publicDir: false,
    logLevel: 'error',
    build: {
      write: false,
      lib: { entry: join(ROOT, 'tools/monkey/quick-match.ts'), formats: ['iife'], name: 'quickMatch' },
    },
  });
  const outputs = Array.isArray(built) ? built.flatMap(({ output }) => output) : [];
  const script = outputs.find((file) => file.type === 'chunk');
  if (!script) throw new Error('The quick match gave no script.');
  return script.code;
}

export async function serveQuickMatches(page: Page, script: string): Promise<void> {
  await page.route('**/3d/embed.html*', (route) =>
    route.fulfill({
      contentType: 'text/html',
      body: '<!doctype html><script src="/quick-match.js"></script>',
    }),
  );
  await page.route('**/quick-match.js', (route) =>
    route.fulfill({ contentType: 'text/javascript', body: script }),
  );
}

export async function stayInside(page: Page, origin: string): Promise<void> {
  page.on('popup', (popup) => popup.close().catch(() => {}));
  await page.route(
    (url) => /^https?:$/.test(url.protocol) && url.origin !== origin,
    (route) => route.abort('aborted'),
  );
}
