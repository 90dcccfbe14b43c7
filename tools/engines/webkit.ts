// WebKit through its own WebDriver.
import { existsSync } from 'node:fs';
import { findOnPath } from '../chromium';
import { type EnginePage, freePort, PHONE, patiently, startUnseen, tapAt } from './program';

const LIBRARIES = ['/usr/lib/x86_64-linux-gnu', '/usr/lib/aarch64-linux-gnu', '/usr/lib64', '/usr/libexec'];
/**
 * Four minutes. The golden matches are played within a single `ask`, which WebDriver's usual 30
 * seconds for a script could cut short.
 */
const SCRIPT_LIMIT_MS = 240_000;
/** The port for Linux ends its page now and then while the graphics card draws a 2D canvas. Apple's draws otherwise. */
const PLAIN_CANVAS = '--features=-CanvasUsesAcceleratedDrawing';

export async function openWebKit(): Promise<EnginePage | undefined> {
  const driver = findOnPath('WebKitWebDriver');
  // The folder differs between distributions and processors, and the first that has the program is
  // taken.
  const binary = LIBRARIES.map((folder) => `${folder}/webkit2gtk-4.1/MiniBrowser`).find(existsSync);
  if (!driver || !binary) return undefined;

  const port = await freePort();
  // Only the driver is started here. It opens the browser itself when the session is asked for.
  const stop = startUnseen(driver, [`--port=${port}`]);
  if (!stop) return undefined;
  const root = `http://127.0.0.1:${port}/session`;
  const browser = { 'webkitgtk:browserOptions': { binary, args: ['--automation', PLAIN_CANVAS] } };
  const { sessionId } = await patiently(() => command(root, { capabilities: { alwaysMatch: browser } }));
  const session = `${root}/${sessionId}`;
  await command(`${session}/timeouts`, { script: SCRIPT_LIMIT_MS });

  const page: EnginePage = {
    open: (url) => command(`${session}/url`, { url }),
    async ask(expression) {
      // WebDriver hands an asynchronous script its callback as the last argument, which is the
      // first here because `args` is empty. A failure is told as a value too, and becomes an error
      // again below.
      const script = `const tell = arguments[0];
        (async () => ${expression})().then((value) => tell({ value }), (error) => tell({ error: String(error) }));`;
      const { value, error } = await command(`${session}/execute/async`, { script, args: [] });
      if (error) throw new Error(error);
      return value;
    },
    tap: (x, y) => command(`${session}/actions`, { actions: tapAt(x, y) }),
    picture: async () => Buffer.from(await command(`${session}/screenshot`), 'base64'),
    async close() {
      // Without a body the method would be GET, so DELETE is named. It ends the session while the
      // driver still runs to hear it.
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
  // If a window 390 high leaves 310 for the page, the bars take 80, and the second call asks for
  // 470.
  const bars = Number(await page.ask(`${PHONE.height} - innerHeight`));
  await resize({ ...PHONE, height: PHONE.height + bars });
}

async function command(address: string, body?: object, method = body ? 'POST' : 'GET') {
  const response = await fetch(address, { method, body: body && JSON.stringify(body) });
  // WebDriver wraps its answers in `value`, and for a failure that holds the kind of error and its
  // message.
  const { value } = await response.json();
  if (!response.ok) throw new Error(`${value.error} at ${address}: ${value.message}`);
  return value;
}
