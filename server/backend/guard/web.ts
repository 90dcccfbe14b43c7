// Plain web requests, and connections that have yet to say what they want, as the guard sees them.
import type { IncomingMessage, ServerResponse } from 'node:http';
import type { Server, Socket } from 'node:net';
import { lineOf } from '../addresses';
import type { Guard } from './index';
import type { Connection, Guest, Line } from './lines';
import { workOnFor } from './payers';

/** What each takes: a parser and its buffers, or an open file and what is read of it. */
const LENGTHS = { stranger: 10 * 1024, request: 100 * 1024 };
/** No browser and no proxy sends another request before it has an answer to the last. */
const MOST_UNANSWERED = 8;

const connections = new WeakMap<object, Connection>();
const unanswered = new WeakMap<object, number>();

/** Not for a server behind a proxy: there all come from the proxy's, which has limits of its own. */
export function watchConnections(server: Pick<Server, 'prependListener'>, guard: Guard): void {
  server.prependListener('connection', (socket: Socket) => {
    const line = guard.line(lineOf({ socket, headers: {} }, 0));
    // Node's own listener comes next, and makes the parser.
    workOnFor(line.guest());
    if (line.guest().isOut) return void socket.destroy();
    guard.makeRoomForStranger(line);
    connections.set(socket, enter('stranger', line.guest(), socket, socket));
  });
}

/** Whoever waits for a session counts, also behind a proxy, which keeps what else they do to itself. */
export function countWaiting(line: Line, socket: Socket): void {
  if (!connections.has(socket)) connections.set(socket, enter('stranger', line.guest(), socket, socket));
}

/** From now on its session stands for it. */
export function handOver(connection: object): void {
  const known = connections.get(connection);
  known?.guest.line.connections.delete(known);
}

/** Answers when the guard has time for it, and not at all whom it has let go. */
export function answerInTurn(
  guard: Guard,
  trustedProxies: number,
  request: IncomingMessage,
  response: ServerResponse,
  answer: () => void,
): void {
  const { socket } = request;
  // Whatever else it has sent is read in the same go.
  if (socket.destroyed) return;
  const count = (unanswered.get(socket) ?? 0) + 1;
  unanswered.set(socket, count);
  response.once('close', () => unanswered.set(socket, (unanswered.get(socket) ?? 1) - 1));
  const line = guard.line(lineOf(request, trustedProxies));
  if (count > MOST_UNANSWERED) {
    // Node has much to tidy up then.
    socket.prependOnceListener('close', () => workOnFor(line.guest()));
    return void socket.destroy();
  }
  const connection = connections.get(socket);
  if (connection) connection.lastAskedAt = performance.now();
  enter('request', line.guest(), response, socket);
  // Also what else this connection has sent, which Node goes on to read.
  workOnFor(line.guest());
  void (async () => {
    await guard.turn(line.guest());
    if (line.guest().isOut) socket.destroy();
    else if (!socket.destroyed) answer();
  })();
}

function enter(
  kind: 'stranger' | 'request',
  guest: Guest,
  until: Pick<Socket | ServerResponse, 'once'>,
  socket: Socket,
): Connection {
  const connection: Connection = {
    kind,
    guest,
    lastAskedAt: performance.now(),
    keptLength: () => LENGTHS[kind],
    close: () => socket.destroy(),
  };
  guest.line.connections.add(connection);
  until.once('close', () => guest.line.connections.delete(connection));
  return connection;
}
