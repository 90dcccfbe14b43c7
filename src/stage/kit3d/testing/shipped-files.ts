// Answers `fetch` from the shipped files, so that tests load the real models.
import { existsSync, readFileSync } from 'node:fs';
import { vi } from 'vitest';

/** Paths that match `missing` answer 404. Returns the list of all paths asked for, which keeps growing. */
export function serveShippedFiles(missing = /^$/): string[] {
  const asked: string[] = [];
  vi.stubGlobal('fetch', async (address: string) => {
    const path = new URL(address, 'http://localhost/').pathname;
    asked.push(path);
    const found = !missing.test(path) && existsSync(`public${path}`);
    const arrayBuffer = async () => new Uint8Array(readFileSync(`public${path}`)).buffer;
    return {
      ok: found,
      status: found ? 200 : 404,
      arrayBuffer,
      json: async () => JSON.parse(readFileSync(`public${path}`, 'utf8')),
    };
  });
  return asked;
}
