// Starts the game as a player does and checks that it answers, and ends cleanly on Ctrl-C or with npm.
import assert from 'node:assert/strict';
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createInterface } from 'node:readline';
import type { Readable } from 'node:stream';
import { setTimeout } from 'node:timers/promises';
import { playerAt } from '../src/base/backend/testing/players';
import { doc } from '../src/game/wire/backend/paths';
import { ROOT } from './paths';

const LOOK_AGAIN_MS = 100;
const dataFolder = mkdtempSync(join(tmpdir(), 'morvalo-data-'));
/**
 * Port 0 lets the system pick a free port, so the address has to be read from the piped output.
 * Both starts share the temporary data folder.
 */
const start = (command: string, ...words: string[]) =>
  spawn(command, words, {
    cwd: ROOT,
    env: { ...process.env, PORT: '0', DATA_DIR: dataFolder },
    stdio: ['ignore', 'pipe', 'inherit'],
  });
const server = start(process.execPath, '--import', 'tsx', 'server/start.ts');
/**
 * Listening starts before the checks, so an early exit is not missed.
 */
const ended = once(server, 'exit');

try {
  const origin = await printedAddress(server.stdout);
  assert.match(await (await fetch(origin)).text(), /<title>Morvalo/);
  assert.equal((await fetch(`${origin}/package.json`)).status, 404);
  const player = await playerAt(origin);
  player.onStatus(player.close);
  assert.deepEqual(await player.read(doc('chatConfig')), { enabled: true });
} finally {
  // Sent even when a check fails, so that the server does not outlive the script.
  server.kill('SIGINT');
}
// Code 0 and no signal: the server ended by itself after the interrupt instead of being killed by
// it.
assert.deepEqual(await ended, [0, null]);

// As a simple supervisor does it: the signal reaches npm alone.
const npm = start('npm', 'start');
const origin = await printedAddress(npm.stdout);
npm.kill();
// A refused connection becomes null and ends the loop, so this waits until the server behind npm
// has stopped answering; only then is its data folder removed.
while (await fetch(origin).catch(() => null)) await setTimeout(LOOK_AGAIN_MS);
rmSync(dataFolder, { recursive: true });
console.log('The built game starts with its backend, answers and ends cleanly.');

/**
 * Reads line by line and returns the first address it meets. If the output ends without one, the
 * process has closed it too early, and the error says so instead of waiting on.
 */
async function printedAddress(output: Readable): Promise<string> {
  for await (const line of createInterface(output)) {
    const address = /http:\S+/.exec(line);
    if (address) return address[0];
  }
  throw new Error('The server ended without printing its address.');
}
