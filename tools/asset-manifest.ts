// public/manifest.json lists what the forge made, with sizes: a lost or stray file shows in the diff
// and fails a test.
import { statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { filesBelow } from '../server/files';
import { PUBLIC_FOLDER } from './paths';

const MANIFEST_NAME = 'manifest.json';
export const MANIFEST_PATH = join(PUBLIC_FOLDER, MANIFEST_NAME);

/** Path under public/ -> bytes. */
export function listAssets(): Record<string, number> {
  const paths = filesBelow(PUBLIC_FOLDER).filter((path) => path !== MANIFEST_NAME);
  return Object.fromEntries(paths.map((path) => [path, statSync(join(PUBLIC_FOLDER, path)).size]));
}

export function writeAssetManifest(): void {
  writeFileSync(MANIFEST_PATH, `${JSON.stringify(listAssets(), null, 1)}\n`);
}
