/*
 * Asks a real server over WebSocket which STUN address it names for a given `Host` and `Origin`.
 * All cases share one server on a free port, closed after the last.
 */
import { once } from 'node:events';
import { afterAll, expect, it } from 'vitest';
import { WebSocket } from 'ws';
import { SOCKET_PATH } from '../../src/game/wire/backend/protocol';
import { serveGame } from '../serve';

const server = await serveGame({ folder: import.meta.dirname, port: 0 });
const { port } = new URL(server.origin);
afterAll(server.close);

it.each([
  // As proxies pass it on that have not been told to keep it.
  ['127.0.0.1:3000', 'https://game.example', 'game.example'],
  ['morvalo', 'https://game.example:8443', 'game.example'],
  ['192.0.2.1:3000', 'http://192.0.2.1:3000', '192.0.2.1'],
  ['localhost:3000', 'http://localhost:3000', '127.0.0.1'],
  // From phone shells.
  ['game.example', 'https://localhost', 'game.example'],
  ['game.example', 'capacitor://localhost', 'game.example'],
  ['game.example', 'null', 'game.example'],
])('asked at %s by a page of %s, it names %s for STUN', async (host, origin, name) => {
  // Each case connects to 127.0.0.1. Only the headers differ, and the name is taken from them.
  const socket = new WebSocket(`ws://127.0.0.1:${port}${SOCKET_PATH}`, { origin, headers: { host } });
  await once(socket, 'open');
  socket.send('{"type":"hello","version":1}');
  const [welcome] = await once(socket, 'message');
  socket.close();
  // The page's own port is dropped: game.example:8443 gives game.example with the port of this
  // server.
  expect(JSON.parse(welcome.toString()).iceServers).toEqual([{ urls: [`stun:${name}:${port}`] }]);
});
