// What both drivers need: a page to ask things of, and a program that ends with everything it started.
import { spawn } from 'node:child_process';
import { createServer } from 'node:net';
import { findOnPath } from '../chromium';

export interface EnginePage {
  open(address: string): Promise<void>;
  /** The value of an expression, or of its promise, as JSON brings it over. */
  ask(expression: string): Promise<unknown>;
  tap(x: number, y: number): Promise<void>;
  picture(): Promise<Buffer>;
  close(): Promise<void>;
}

/** A tap as both drivers take it. */
export function tapAt(x: number, y: number): object[] {
  const actions = [
    { type: 'pointerMove', x, y },
    ...['pointerDown', 'pointerUp'].map((type) => ({ type, button: 0 })),
  ];
  return [{ type: 'pointer', id: 'finger', actions }];
}

export const PHONE = { width: 844, height: 390 };

const SCREEN = '-screen 0 1600x1000x24';
const START = { attempts: 100, everyMs: 200 };

// Else a broken-off run would leave its browsers behind.
for (const signal of ['SIGINT', 'SIGTERM']) process.once(signal, () => process.exit());

/** On a screen that nobody sees, which Firefox needs to draw WebGL. Returns the program's end, where it can start. */
export function startUnseen(path: string, words: string[]): (() => void) | undefined {
  const screen = findOnPath('xvfb-run');
  if (!screen) return undefined;
  const { pid } = spawn(screen, ['-a', '-s', SCREEN, path, ...words], { stdio: 'ignore', detached: true });
  if (!pid) throw new Error(`${path} did not start.`);
  // It leads a group of its own, which its children belong to.
  const stop = () => process.kill(-pid, 'SIGTERM');
  process.once('exit', stop);
  return () => {
    process.off('exit', stop);
    stop();
  };
}

export function freePort(): Promise<number> {
  return new Promise((resolve, reject) => {
    const server = createServer().on('error', reject);
    server.listen(0, '127.0.0.1', () => {
      const address = server.address();
      server.close(() => resolve(typeof address === 'object' && address ? address.port : 0));
    });
  });
}

/** Until the program listens, nothing answers. */
export async function patiently<Answer>(ask: () => Promise<Answer>): Promise<Answer> {
  for (let attempt = 1; ; attempt++) {
    try {
      return await ask();
    } catch (error) {
      if (attempt === START.attempts) throw error;
      await new Promise((resolve) => setTimeout(resolve, START.everyMs));
    }
  }
}
