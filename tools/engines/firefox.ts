// Firefox through WebDriver BiDi, which it speaks by itself.
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { WebSocket } from 'ws';
import { findOnPath } from '../chromium';
import { type EnginePage, freePort, PHONE, patiently, startUnseen, tapAt } from './program';

/** What the commands answer, as far as it is used. */
interface Results {
  'session.new': unknown;
  'browser.close': unknown;
  'browsingContext.getTree': { contexts: { context: string }[] };
  'browsingContext.setViewport': unknown;
  'browsingContext.navigate': unknown;
  'browsingContext.captureScreenshot': { data: string };
  'input.performActions': unknown;
  'script.evaluate': { result: { value?: string }; exceptionDetails?: { text: string } };
}

export async function openFirefox(): Promise<EnginePage | undefined> {
  const binary = ['firefox-esr', 'firefox'].map(findOnPath).find(Boolean);
  if (!binary) return undefined;

  const port = await freePort();
  const profile = mkdtempSync(join(tmpdir(), 'morvalo-firefox-'));
  const stop = startUnseen(binary, ['--profile', profile, `--remote-debugging-port=${port}`]);
  if (!stop) return undefined;
  // Firefox needs a moment before it listens, and a refused connection rejects, so `patiently`
  // tries again with a new socket.
  const { command, hangUp } = await patiently(() => connect(`ws://127.0.0.1:${port}/session`));
  // The other commands need a session, so this one goes first.
  await command('session.new', { capabilities: {} });
  const { contexts } = await command('browsingContext.getTree', {});
  // The tab that the browser opened with. Each later command of the page is sent to it.
  const { context } = contexts[0];
  await command('browsingContext.setViewport', { context, viewport: PHONE });

  return {
    async open(url) {
      await command('browsingContext.navigate', { context, url, wait: 'complete' });
    },
    async ask(expression) {
      // The page makes JSON of the value, so that it comes as one string and not as the nested
      // descriptions BiDi gives of objects. The `await` inside lets an expression be a promise.
      const { result, exceptionDetails } = await command('script.evaluate', {
        expression: `(async () => JSON.stringify(await (${expression})))()`,
        target: { context },
        awaitPromise: true,
      });
      if (exceptionDetails) throw new Error(exceptionDetails.text);
      // An expression without a value, such as the `void` ones in game.ts, has no JSON, so the
      // answer is `undefined` and must not be parsed.
      return result.value && JSON.parse(result.value);
    },
    async tap(x, y) {
      await command('input.performActions', { context, actions: tapAt(x, y) });
    },
    async picture() {
      const { data } = await command('browsingContext.captureScreenshot', { context });
      return Buffer.from(data, 'base64');
    },
    async close() {
      // The order matters: the command needs the open socket, and the profile can only go once the
      // programs stop writing to it. They may take a while to end, hence the retries.
      await command('browser.close', {});
      hangUp();
      stop();
      rmSync(profile, { recursive: true, force: true, maxRetries: 10, retryDelay: 200 });
    },
  };
}

async function connect(address: string) {
  const socket = new WebSocket(address);
  // The error listener stays after the opening. Without one, a later socket error would be thrown
  // as an uncaught exception.
  await new Promise((resolve, reject) => socket.on('open', resolve).on('error', reject));
  const waiting = new Map<number, (answer: string) => void>();
  let sent = 0;

  socket.on('message', (data) => {
    const answer = String(data);
    // Events carry no `id` of a command, so they find nobody waiting and are passed over.
    waiting.get(JSON.parse(answer).id)?.(answer);
  });
  async function command<Method extends keyof Results>(
    method: Method,
    params: object,
  ): Promise<Results[Method]> {
    const id = ++sent;
    // Registered before sending, so that the answer finds its entry. The ids keep commands apart
    // that are under way together.
    const answered = new Promise<string>((resolve) => waiting.set(id, resolve));
    socket.send(JSON.stringify({ id, method, params }));
    const { result, error, message } = JSON.parse(await answered);
    waiting.delete(id);
    if (error) throw new Error(`${error} at ${method}: ${message}`);
    return result;
  }
  return { command, hangUp: () => socket.close() };
}
