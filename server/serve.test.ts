import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { afterAll, expect, it } from 'vitest';
import { serveGame } from './serve';

const outside = mkdtempSync(join(tmpdir(), 'morvalo-'));
const folder = join(outside, 'dist');
mkdirSync(join(folder, 'code'), { recursive: true });
writeFileSync(join(outside, 'secret.txt'), 'secret');
writeFileSync(join(folder, 'index.html'), 'the app');
writeFileSync(join(folder, 'track.m4a'), '0123456789');
writeFileSync(join(folder, 'code/app-1a2b.js'), 'play()');
writeFileSync(join(folder, 'code/app-1a2b.js.gz'), gzipSync('play()'));

const server = await serveGame({ folder, port: 0 });
const get = (path: string, headers = {}) => fetch(server.origin + path, { headers });

afterAll(async () => {
  await server.close();
  rmSync(outside, { recursive: true });
});

it('keeps hashed code for long, compressed, and asks again for the page', async () => {
  const code = await get('/code/app-1a2b.js');
  expect(code.headers.get('cache-control')).toContain('immutable');
  expect([code.headers.get('content-encoding'), await code.text()]).toEqual(['gzip', 'play()']);
  expect((await get('/?lang=de')).headers.get('cache-control')).toBe('no-cache');
});

it('serves ranges of audio and survives a senseless one', async () => {
  expect((await get('/track.m4a', { range: 'bytes=7-2' })).status).toBe(416);
  const part = await get('/track.m4a', { range: 'bytes=2-4' });
  expect([part.status, await part.text()]).toEqual([206, '234']);
});

it.each(['/missing.webp', '/shop', '/..%2fsecret.txt', '/%2e%2e%2fsecret.txt', '/%', '/constructor'])(
  'has nothing at %s',
  async (path) => expect((await get(path)).status).toBe(404),
);

it('fails on a taken port', async () => {
  const port = Number(new URL(server.origin).port);
  await expect(serveGame({ folder, port })).rejects.toMatchObject({ code: 'EADDRINUSE' });
});
