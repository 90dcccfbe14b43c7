// A small real pack server for tests. `faults` says how it answers the next requests for a pack file.
import { createHash } from 'node:crypto';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { PackEntries, PackEntry } from '../state';

/**
 * Each fault is spent on one request. `cut` and `stall` send half of what was asked for, then drop
 * the connection or leave it open; `corrupt` keeps the length but reverses the bytes; a number
 * becomes the status.
 */
export type Fault = 'cut' | 'stall' | 'corrupt' | 'ignore range' | number;

/**
 * Layout: `MVP1`, the header's length as four little-endian bytes, the JSON header, then the
 * contents end to end. Offsets count from the first content byte: `hello` lies at 0 with length 5,
 * so the next file starts at 5. Contents must be ASCII, because lengths are counted in characters.
 */
function packBytes(files: Record<string, string>): Buffer {
  let offset = 0;
  const listed = Object.entries(files).map(([p, content]) => {
    offset += content.length;
    return { p, o: offset - content.length, l: content.length };
  });
  const header = Buffer.from(JSON.stringify({ files: listed }));
  const headerLength = Buffer.alloc(4);
  headerLength.writeUInt32LE(header.length);
  return Buffer.concat([
    Buffer.from('MVP1'),
    headerLength,
    header,
    Buffer.from(Object.values(files).join('')),
  ]);
}

export async function startPackServer() {
  const containers = new Map<string, Buffer>();
  const packs: PackEntries = {};
  const faults: Fault[] = [];
  /** The range asked for by each request for a pack file; empty for the whole. */
  const ranges: string[] = [];

  function answer(request: IncomingMessage, response: ServerResponse): void {
    const file = request.url?.split('/').at(-1) ?? '';
    const container = containers.get(file);
    response.setHeader('Access-Control-Allow-Origin', '*');
    // Any address that names no published container gets the index, without using up a fault or
    // adding a range.
    if (!container) {
      response.end(JSON.stringify({ schema: 1, packs }));
      return;
    }
    ranges.push(request.headers.range ?? '');
    const fault = faults.shift();
    const from = fault === 'ignore range' ? 0 : Number(/\d+/.exec(request.headers.range ?? '0')?.[0]);
    const body = container.subarray(from);
    // Half of the rest, not of the container: from byte 2048 of 4096 it is 1024 bytes.
    const half = body.subarray(0, body.length >> 1);
    response.statusCode = typeof fault === 'number' ? fault : from ? 206 : 200;
    if (fault === 'stall') response.write(half);
    else if (fault === 'cut') response.write(half, () => setTimeout(() => response.destroy(), 150));
    else response.end(fault === 'corrupt' ? Buffer.from(body).reverse() : body);
  }

  const server = createServer(answer);
  // Port 0 lets the system pick a free one.
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  const address = server.address();
  return {
    base: `http://127.0.0.1:${typeof address === 'object' && address?.port}`,
    packs,
    faults,
    ranges,
    // Publishing a name again replaces its container and its entry. `details` come last and
    // override the defaults, such as version 1.
    publish(name: string, files: Record<string, string>, details: Partial<PackEntry> = {}): PackEntry {
      const container = packBytes(files);
      const sha256 = createHash('sha256').update(container).digest('hex');
      containers.set(`${name}.mvp`, container);
      packs[name] = { version: 1, bytes: container.length, sha256, file: `${name}.mvp`, ...details };
      return packs[name];
    },
    /** Ends a stalled download at a moment of the test's choosing. */
    cutConnections: () => server.closeAllConnections(),
    close(): void {
      server.close();
      // A stalled answer never ends by itself and would keep the server open.
      server.closeAllConnections();
    },
  };
}
