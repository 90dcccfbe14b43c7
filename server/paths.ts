// Where things lie in the repository, whichever folder the server or a tool is started from.
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const ROOT = join(fileURLToPath(import.meta.url), '../../');
export const BUILD_FOLDER = process.env.BUILD_FOLDER ?? join(ROOT, 'dist');
