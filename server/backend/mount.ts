// Puts a backend on an HTTP server that is listening: its WebSocket, the sign-in's way back, and STUN beside it.
import type { IncomingMessage, ServerResponse } from 'node:http';
import type { Server } from 'node:net';
import type { Duplex } from 'node:stream';
import { type WebSocket, WebSocketServer } from 'ws';
import { attempt } from '../../src/game/core/report';
import { LINK_PATH } from '../../src/game/meta/social/friend-codes';
import { SIGN_IN_RETURN, SOCKET_PATH } from '../../src/game/wire/backend/protocol';
import { addressOf } from './addresses';
import type { RunningBackend } from './index';
import { SOCKET_LIMITS } from './limits';
import { answerStun } from './peers/stun';
import { answerSignInReturn } from './sign-in-return';

const HOST_NAME = /^([\w.-]+|\[[\da-f:]+\])(:\d+)?$/i;
const GOODBYE_MS = 2000;

/** True when the request was the backend's to answer. */
export function answerBackendRequest(request: IncomingMessage, response: ServerResponse): boolean {
  if (request.method === 'GET' && request.url?.startsWith(LINK_PATH)) {
    const friend = request.url.slice(LINK_PATH.length).split(/[/?]/)[0];
    response.writeHead(302, { Location: `/?${new URLSearchParams({ friend })}` }).end();
    return true;
  }
  if (request.method !== 'POST' || request.url !== SIGN_IN_RETURN.path) return false;
  answerSignInReturn(request, response).catch(() => response.destroy());
  return true;
}

/** Returns its end. */
export async function mountBackend(server: Server, backend: RunningBackend) {
  const sockets = new WebSocketServer({ noServer: true, maxPayload: SOCKET_LIMITS.frameBytes });
  const socketsByAddress = new Map<string | null, number>();
  const silent = new WeakSet<WebSocket>();
  const listening = server.address();
  if (!listening || typeof listening === 'string') throw new Error('The server is not listening on a port');
  const stun = await answerStun(listening.address, listening.port);

  function upgrade(request: IncomingMessage, connection: Duplex, head: Buffer): void {
    connection.on('error', () => connection.destroy());
    if (request.url !== SOCKET_PATH) {
      // In development the other sockets are Vite's.
      if (server.listenerCount('upgrade') === 1) turnAway(connection, '404 Not Found');
      return;
    }
    const address = addressOf(request, backend.settings.trustedProxies);
    if (address && (socketsByAddress.get(address) ?? 0) >= SOCKET_LIMITS.perAddress) {
      turnAway(connection, '429 Too Many Requests');
      return;
    }
    const stunUrl = stunUrlFor(request, stun.port);
    sockets.handleUpgrade(request, connection, head, (socket) => serve(socket, connection, address, stunUrl));
  }

  function serve(socket: WebSocket, connection: Duplex, address: string | null, stunUrl?: string): void {
    countSocket(address, 1);
    const session = backend.accept({
      address,
      stunUrl,
      send: (text) => send(socket, connection, text),
      close: () => sayGoodbye(socket),
    });
    socket.on('message', (data) => {
      silent.delete(socket);
      attempt('backend.frame', () => session.receive(data.toString()));
    });
    socket.on('pong', () => silent.delete(socket));
    socket.on('error', () => socket.terminate());
    socket.on('close', () => {
      countSocket(address, -1);
      session.end();
    });
  }

  function countSocket(address: string | null, change: number): void {
    const count = (socketsByAddress.get(address) ?? 0) + change;
    if (count) socketsByAddress.set(address, count);
    else socketsByAddress.delete(address);
  }

  const pings = setInterval(() => {
    for (const socket of sockets.clients) {
      if (silent.has(socket)) socket.terminate();
      else socket.ping();
      silent.add(socket);
    }
  }, SOCKET_LIMITS.pingEveryMs).unref();
  server.on('upgrade', (request: IncomingMessage, connection: Duplex, head: Buffer) =>
    attempt('backend.upgrade', () => upgrade(request, connection, head)),
  );

  return (): void => {
    clearInterval(pings);
    stun.close();
    sockets.close();
    for (const socket of sockets.clients) socket.terminate();
  };
}

/** All that one batch of commits has for a socket leaves in one write. */
function send(socket: WebSocket, connection: Duplex, text: string): void {
  if (socket.bufferedAmount > SOCKET_LIMITS.unsentBytes) {
    socket.terminate();
    return;
  }
  if (!connection.writableCorked) {
    connection.cork();
    process.nextTick(() => connection.uncork());
  }
  socket.send(text);
}

function sayGoodbye(socket: WebSocket): void {
  if (socket.readyState !== socket.OPEN) return;
  socket.close();
  setTimeout(() => socket.terminate(), GOODBYE_MS).unref();
}

function turnAway(connection: Duplex, status: string): void {
  connection.end(`HTTP/1.1 ${status}\r\nConnection: close\r\n\r\n`, () => connection.destroy());
}

/** Under the name by which the player reached the server. Browsers do not look up "localhost" for STUN. */
function stunUrlFor({ headers }: IncomingMessage, port: number): string | undefined {
  const name = HOST_NAME.exec(headers.host ?? '')?.[1];
  return name && `stun:${name === 'localhost' ? '127.0.0.1' : name}:${port}`;
}
