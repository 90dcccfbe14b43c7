import { createHash } from 'node:crypto';
import { createSocket } from 'node:dgram';
import { once } from 'node:events';
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { afterAll, expect, it } from 'vitest';
import { SIGN_IN_RETURN } from '../src/game/wire/backend/protocol';
import { serveGame } from './serve';

const outside = mkdtempSync(join(tmpdir(), 'morvalo-'));
const folder = join(outside, 'dist');
mkdirSync(join(folder, 'code'), { recursive: true });
writeFileSync(join(outside, 'secret.txt'), 'secret');
writeFileSync(
  join(folder, 'index.html'),
  '<script>early()</script><script src="/code/app-1a2b.js"></script>',
);
writeFileSync(join(folder, 'rebuilt.webp'), 'soon gone');
writeFileSync(join(folder, 'unreadable.webp'), 'soon a folder');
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

it.each([
  ['bytes=2-4', 206, '234'],
  ['bytes=0-0', 206, '0'],
  ['bytes=-5', 206, '56789'],
  ['bytes=7-', 206, '789'],
  ['bytes=0-9007199254740992', 206, '0123456789'],
  ['bytes=7-2', 416, 'Range not satisfiable'],
  [`bytes=${'9'.repeat(400)}-`, 416, 'Range not satisfiable'],
  ['bytes=-0', 416, 'Range not satisfiable'],
])('answers the range %.30s', async (range, status, text) => {
  const part = await get('/track.m4a', { range });
  expect([part.status, await part.text()]).toEqual([status, text]);
});

it('outlives a file that has gone, and one that cannot be read', async () => {
  for (const name of ['rebuilt.webp', 'unreadable.webp']) rmSync(join(folder, name));
  mkdirSync(join(folder, 'unreadable.webp'));
  expect((await get('/rebuilt.webp')).status).toBe(404);
  await expect(get('/unreadable.webp').then((response) => response.text())).rejects.toThrow();
  expect((await get('/')).status).toBe(200);
});

it('allows no eval, and of inline scripts only those of its pages', async () => {
  const policy = (await get('/')).headers.get('content-security-policy')?.split('; ');
  const hash = createHash('sha256').update('early()').digest('base64');
  expect(policy).toContain(`script-src 'self' 'wasm-unsafe-eval' 'sha256-${hash}'`);
});

it("hands a provider's answer on as text, whatever was posted", async () => {
  const body = new URLSearchParams({ state: '"><script>alert(1)</script>' });
  const page = await (await fetch(server.origin + SIGN_IN_RETURN.path, { method: 'POST', body })).text();
  expect(page.match(/<script/g)).toHaveLength(1);
});

it('tells a device its address by STUN, at its own port number, and ignores other datagrams', async () => {
  const device = createSocket('udp4');
  const id = 'a1'.repeat(12);
  for (const hex of ['', '0001', `0001ffff2112a442${id}`, `000100002112a442${id}`]) {
    device.send(Buffer.from(hex, 'hex'), Number(new URL(server.origin).port), '127.0.0.1');
  }
  const [answer] = await once(device, 'message');
  const hiddenPort = (device.address().port ^ 0x2112).toString(16).padStart(4, '0');
  device.close();
  expect(answer.toString('hex')).toBe(`0101000c2112a442${id}002000080001${hiddenPort}5e12a443`);
});

it.each(['/missing.webp', '/shop', '/..%2fsecret.txt', '/%2e%2e%2fsecret.txt', '/%', '/constructor'])(
  'has nothing at %s',
  async (path) => expect((await get(path)).status).toBe(404),
);

it('fails on a taken port', async () => {
  const port = Number(new URL(server.origin).port);
  await expect(serveGame({ folder, port })).rejects.toMatchObject({ code: 'EADDRINUSE' });
});
