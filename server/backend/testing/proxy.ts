// A proxy in front of a server or its database, which can fail in the two ways that real ones do.
import { once } from 'node:events';
import { connect, createServer, type Socket } from 'node:net';

interface FaultyProxy {
  origin: string;
  /** How often somebody has sent something, and then waited for the answer. */
  roundTrips(): number;
  /** The present connections swallow all that is sent and say nothing. New ones work. */
  goMute(): void;
  /** Closes the present connections, and all new ones until `mend`. */
  cut(): void;
  mend(): void;
  close(): void;
}

export async function faultyProxy(serverOrigin: string): Promise<FaultyProxy> {
  const sockets = new Set<Socket>();
  let isCut = false;
  let roundTrips = 0;
  const server = createServer((near) => {
    if (isCut) return void near.destroy();
    const far = connect(Number(new URL(serverOrigin).port), '127.0.0.1');
    for (const socket of [near, far]) sockets.add(socket.on('error', () => socket.destroy()));
    near.pipe(far).pipe(near);
    let isAnswered = true;
    near.on('data', () => {
      if (isAnswered) roundTrips++;
      isAnswered = false;
    });
    far.on('data', () => {
      isAnswered = true;
    });
  }).listen(0, '127.0.0.1');
  await once(server, 'listening');
  const address = server.address();
  const cut = () => {
    isCut = true;
    for (const socket of sockets) socket.destroy();
  };
  return {
    origin: `http://localhost:${typeof address === 'object' && address?.port}`,
    roundTrips: () => roundTrips,
    goMute() {
      for (const socket of sockets) socket.unpipe().resume();
    },
    cut,
    mend() {
      isCut = false;
    },
    close() {
      cut();
      server.close();
    },
  };
}
