// The folders that tools and the forge work in.
import { join } from 'node:path';
import { ROOT } from '../server/paths';

export { BUILD_FOLDER, ROOT } from '../server/paths';
export const PUBLIC_FOLDER = join(ROOT, 'public');
