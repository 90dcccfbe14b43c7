// How every family of the forge delivers its files.
import { mkdirSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { PUBLIC_FOLDER } from '../../tools/paths';

export function publicPath(path: string): string {
  return join(PUBLIC_FOLDER, path);
}

export function writePublic(path: string, content: Uint8Array | string): void {
  mkdirSync(dirname(publicPath(path)), { recursive: true });
  writeFileSync(publicPath(path), content);
}

/** Rewrites one line in a terminal; in a log it prints only the last. */
export function showProgress(label: string, done: number, total: number): void {
  if (process.stdout.isTTY) process.stdout.write(`\r${label} ${done}/${total}${done === total ? '\n' : ''}`);
  else if (done === total) console.log(`${label} ${done}/${total}`);
}
