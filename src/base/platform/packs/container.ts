// A pack file: "MVP1", the length of a JSON header that lists its files, the header, then the files' bytes.
import { own } from '../../../game/core/own';
import { isRecord } from '../../../game/core/records';

/** Path key -> where the file lies in the container. */
export type FileTable = Map<string, { offset: number; length: number }>;

const MAGIC = 'MVP1';
const PREAMBLE_BYTES = 8;
const ASSET_PATH = /(?:^|\/)assets\/([^?#]*)/;
const MODEL_PATH = /^(?:[a-z]+:\/\/[^/]+)?\/?(?:\.\/)?(?:3d\/)?((?:ph|models)\/[^?#]*)/;
const MEDIA_TYPES = {
  webp: 'image/webp',
  png: 'image/png',
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  m4a: 'audio/mp4',
  mp3: 'audio/mpeg',
  json: 'application/json',
  js: 'text/javascript',
  woff2: 'font/woff2',
};

/** Fails with "bad pack" on anything that is no container. */
export async function readFileTable(container: Blob): Promise<FileTable> {
  const preamble = await container.slice(0, PREAMBLE_BYTES).arrayBuffer();
  const isPack =
    preamble.byteLength === PREAMBLE_BYTES && new TextDecoder().decode(preamble.slice(0, 4)) === MAGIC;
  if (!isPack) throw new Error('bad pack');
  const dataStart = PREAMBLE_BYTES + new DataView(preamble).getUint32(4, true);
  const header: unknown = JSON.parse(await container.slice(PREAMBLE_BYTES, dataStart).text());
  if (!isRecord(header) || !Array.isArray(header.files)) throw new Error('bad pack');
  const files = header.files.filter(isRecord);
  return new Map(
    files.map(({ p, o, l }) => [String(p), { offset: dataStart + Number(o), length: Number(l) }]),
  );
}

/** The key under which a pack would hold what this address names. */
export function pathKeyOf(address: string): string | undefined {
  const modelPath = MODEL_PATH.exec(address)?.[1];
  return ASSET_PATH.exec(address)?.[1] ?? (modelPath && `3d/${modelPath}`);
}

export function mediaTypeOf(pathKey: string): string {
  return own(MEDIA_TYPES, pathKey.split('.').at(-1)?.toLowerCase()) ?? 'application/octet-stream';
}
