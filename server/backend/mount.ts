// Puts a backend on an HTTP server that is listening: its WebSocket, the sign-in's way back, and STUN beside it.
import type { IncomingMessage, ServerResponse } from 'node:http';
import type { Server } from 'node:net';
import type { Duplex } from 'node:stream';
import { type WebSocket, WebSocketServer } from 'ws';
import { attempt, report } from '../../src/game/core/report';
import { LINK_PATH } from '../../src/game/meta/social/friend-codes';
import { SIGN_IN_RETURN, SOCKET_PATH } from '../../src/game/wire/backend/protocol';
import { EVERY_ADDRESS, lineOf } from './addresses';
import { workFor } from './guard/payers';
import { countWaiting, handOver, watchConnections } from './guard/web';
import type { RunningBackend } from './index';
import { SOCKET_LIMITS } from './limits';
import { Outbox } from './outbox';
import { answerStun } from './peers/stun';
import { answerSignInReturn } from './sign-in-return';

const WEB_ORIGIN = /^https?:\/\/(.+)$/;
const HOST_NAME = /^([\w.-]+|\[[\da-f:]+\])(:\d+)?$/i;
const GOODBYE_MS = 2000;

const UNTRUSTED_PROXY =
  'Players come through a proxy, but TRUST_PROXY is not set: the limits of an address cannot tell them apart.';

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
  const sockets = new WebSocketServer({
    noServer: true,
    maxPayload: SOCKET_LIMITS.frameBytes,
    autoPong: false,
  });
  const { guard, settings } = backend;
  const { trustedProxies } = settings;
  if (!trustedProxies) watchConnections(server, guard);
  const silent = new WeakSet<WebSocket>();
  let hasWarned = false;
  const listening = server.address();
  if (!listening || typeof listening === 'string') throw new Error('The server is not listening on a port');
  // Players ask past the proxy, which passes on no datagrams.
  const stun = await answerStun(trustedProxies ? EVERY_ADDRESS : listening.address, listening.port);

  function upgrade(request: IncomingMessage, connection: Duplex, head: Buffer): void {
    connection.on('error', () => connection.destroy());
    if (request.url !== SOCKET_PATH) {
      // In development the other sockets are Vite's.
      if (server.listenerCount('upgrade') === 1) turnAway(connection, '404 Not Found');
      return;
    }
    if (!trustedProxies && request.headers['x-forwarded-for'] && !hasWarned) {
      hasWarned = true;
      report('backend.proxy', new Error(UNTRUSTED_PROXY));
    }
    const address = lineOf(request, trustedProxies);
    const line = guard.line(address);
    countWaiting(line, request.socket);
    const open = async () => {
      await guard.turn(line.guest());
      if (line.guest().isOut) return turnAway(connection, '429 Too Many Requests');
      handOver(connection);
      guard.makeRoomForStranger(line);
      sockets.handleUpgrade(request, connection, head, (socket) => serve(socket, request, address));
    };
    workFor(line.guest(), open).catch((error) => report('backend.upgrade', error));
  }

  function serve(socket: WebSocket, request: IncomingMessage, address: string | null): void {
    const connection = request.socket;
    const outbox = new Outbox(socket, connection);
    const session = backend.accept({
      address,
      stunUrl: stunUrlFor(request, stun.port),
      send: (text) => outbox.send(text),
      close: () => sayGoodbye(socket, outbox),
      cut: () => socket.terminate(),
      unsentLength: () => outbox.length,
      listen: (isListening) => (isListening ? socket.resume() : socket.pause()),
      untilRead: () => outbox.untilRead(),
    });
    // Before the frames that it completes.
    connection.prependListener('data', ({ length }: Buffer) => {
      // Whoever still has much to say after the goodbye is not waited for.
      if (socket.readyState !== socket.OPEN && length > SOCKET_LIMITS.helloBytes) socket.terminate();
      else session.receiveBytes(length);
    });
    socket.on('message', (data) => {
      silent.delete(socket);
      attempt('backend.frame', () => session.receive(data.toString()));
    });
    socket.on('ping', (data) => socket.pong(data));
    socket.on('pong', () => silent.delete(socket));
    socket.on('error', () => socket.terminate());
    socket.on('close', () => void session.end());
  }

  const pings = setInterval(() => {
    for (const socket of sockets.clients) {
      // Nothing that it says can be heard at the moment.
      if (socket.isPaused) continue;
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

function sayGoodbye(socket: WebSocket, outbox: Outbox): void {
  if (socket.readyState !== socket.OPEN) return;
  outbox.close();
  setTimeout(() => socket.terminate(), GOODBYE_MS).unref();
}

function turnAway(connection: Duplex, status: string): void {
  connection.end(`HTTP/1.1 ${status}\r\nConnection: close\r\n\r\n`, () => connection.destroy());
}

/**
 * Under the name by which the player reached the server. A proxy may put another into `Host`, but the page tells where it
 * came from. A phone shell's pages come from the phone. Browsers do not look up "localhost" for STUN.
 */
function stunUrlFor({ headers }: IncomingMessage, port: number): string | undefined {
  const page = WEB_ORIGIN.exec(headers.origin ?? '')?.[1];
  const names = [page, headers.host].flatMap((host) => HOST_NAME.exec(host ?? '')?.[1] ?? []);
  const name = names.find((known) => known !== 'localhost') ?? names[0];
  return name && `stun:${name === 'localhost' ? '127.0.0.1' : name}:${port}`;
}
