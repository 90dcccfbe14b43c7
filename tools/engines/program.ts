// What both drivers need: a page to ask things of, and a program that ends with everything it started.
import { spawn } from 'node:child_process';
import { createServer } from 'node:net';

export interface EnginePage {
  open(address: string): Promise<void>;
  /** The value of an expression, or of its promise, as JSON brings it over. */
  ask(expression: string): Promise<unknown>;
  picture(): Promise<Buffer>;
  close(): Promise<void>;
}

export const PHONE = { width: 844, height: 390 };

const START = { attempts: 100, everyMs: 200 };

/** Returns its end. */
export function startProgram(path: string, words: string[]): () => void {
  const { pid } = spawn(path, words, { stdio: 'ignore', detached: true });
  if (!pid) throw new Error(`${path} did not start.`);
  // It leads a group of its own, which its children belong to.
  const stop = () => process.kill(-pid, 'SIGTERM');
  process.once('exit', stop);
  // Else a broken-off run would leave without that.
  process.once('SIGINT', () => process.exit());
  process.once('SIGTERM', () => process.exit());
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
