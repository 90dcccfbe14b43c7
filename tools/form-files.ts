// The files that the table of all forms was measured on. Their digest stands in the table, so a test can tell when it is
// older than they are.
import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { filesBelow } from '../server/files';
import { PUBLIC_FOLDER } from './paths';

const MEASURED = /^(models\/creatures\/.*(\.glb|\.still-s\.webp)|assets\/creatures\/[^/]*\.webp)$/;

export function digestFormFiles(): string {
  const hash = createHash('sha1');
  for (const path of filesBelow(PUBLIC_FOLDER).filter((file) => MEASURED.test(file)))
    hash.update(path).update(readFileSync(join(PUBLIC_FOLDER, path)));
  return hash.digest('hex');
}
