// WebKit through its own WebDriver, on a screen that nobody sees.
import { existsSync } from 'node:fs';
import { findOnPath } from '../chromium';
import { type EnginePage, freePort, PHONE, patiently, startProgram } from './program';

const LIBRARIES = ['/usr/lib/x86_64-linux-gnu', '/usr/lib/aarch64-linux-gnu', '/usr/lib64', '/usr/libexec'];
const SCREEN = '-screen 0 1600x1000x24';
const SCRIPT_LIMIT_MS = 240_000;

export async function openWebKit(): Promise<EnginePage | undefined> {
  const [driver, screen] = ['WebKitWebDriver', 'xvfb-run'].map(findOnPath);
  const binary = LIBRARIES.map((folder) => `${folder}/webkit2gtk-4.1/MiniBrowser`).find(existsSync);
  if (!driver || !screen || !binary) return undefined;

  const port = await freePort();
  const stop = startProgram(screen, ['-a', '-s', SCREEN, driver, `--port=${port}`]);
  const root = `http://127.0.0.1:${port}/session`;
  const browser = { 'webkitgtk:browserOptions': { binary, args: ['--automation'] } };
  const { sessionId } = await patiently(() => command(root, { capabilities: { alwaysMatch: browser } }));
  const session = `${root}/${sessionId}`;
  await command(`${session}/timeouts`, { script: SCRIPT_LIMIT_MS });

  const page: EnginePage = {
    open: (url) => command(`${session}/url`, { url }),
    async ask(expression) {
      const script = `const tell = arguments[0];
        (async () => ${expression})().then((value) => tell({ value }), (error) => tell({ error: String(error) }));`;
      const { value, error } = await command(`${session}/execute/async`, { script, args: [] });
      if (error) throw new Error(error);
      return value;
    },
    picture: async () => Buffer.from(await command(`${session}/screenshot`), 'base64'),
    async close() {
      await command(session, undefined, 'DELETE');
      stop();
    },
  };
  await fitWindow(page, (size) => command(`${session}/window/rect`, size));
  return page;
}

/** The size that can be set is that of the window with its bars. */
async function fitWindow(page: EnginePage, resize: (size: typeof PHONE) => Promise<unknown>): Promise<void> {
  await resize(PHONE);
  const bars = Number(await page.ask(`${PHONE.height} - innerHeight`));
  await resize({ ...PHONE, height: PHONE.height + bars });
}

async function command(address: string, body?: object, method = body ? 'POST' : 'GET') {
  const response = await fetch(address, { method, body: body && JSON.stringify(body) });
  const { value } = await response.json();
  if (!response.ok) throw new Error(`${value.error} at ${address}: ${value.message}`);
  return value;
}
