// Opens a page of the sources in Chromium, for screenshots and for the forge. Nothing is watched, so
// editing a file meanwhile does not reload the page.
import type { Browser } from 'playwright-core';
import { createServer, type Plugin } from 'vite';
import { throwawaySettings } from '../server/backend/settings';
import { backendPlugin } from '../server/backend/vite-plugin';
import { launchBrowser, openPage, type PageOptions, type WatchedPage } from './chromium';
import { ROOT } from './paths';

export interface DevPage extends WatchedPage {
  origin: string;
  close(): Promise<void>;
}

const LOAD_LIMIT_MS = 120_000;

export async function openDevSite(
  plugins: Plugin[] = [],
): Promise<{ browser: Browser; origin: string; close(): Promise<void> }> {
  const server = await createServer({
    root: ROOT,
    logLevel: 'error',
    plugins: [backendPlugin(throwawaySettings()), ...plugins],
    // Bundling dependencies on demand would reload the page in the middle of a job.
    optimizeDeps: { noDiscovery: true, include: ['pixi.js', 'pixi.js/unsafe-eval'] },
    server: {
      host: '127.0.0.1',
      port: Number(process.env.PORT) || 20_000 + (process.pid % 20_000),
      hmr: false,
      watch: null,
    },
  });
  await server.listen();
  const origin = new URL(server.resolvedUrls?.local[0] ?? '').origin;
  const browser = await launchBrowser();
  const close = async () => {
    await browser.close();
    await server.close();
  };
  return { browser, origin, close };
}

export async function openDevPage(path: string, options: PageOptions = {}): Promise<DevPage> {
  const { browser, origin, close } = await openDevSite();
  try {
    const watched = await openPage(browser, options);
    watched.page.setDefaultTimeout(LOAD_LIMIT_MS);
    await watched.page.goto(origin + path);
    return { ...watched, origin, close };
  } catch (error) {
    await close();
    throw error;
  }
}
