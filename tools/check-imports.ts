// Run by `npm run check`: holds every source file to the rules of import-rules.ts, and finds exports that nobody takes.
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { filesBelow } from '../server/files';
import { importFaults } from './import-rules';
import { ROOT } from './paths';
import { unusedExports } from './unused-exports';

const SHIPPED = /^(src|server)\//;
/** The build itself names these, and the tour finds its files by their ending. */
const TAKEN_BY_TOOLS = /\/translations\/(by-code|code-roll)\.ts$|\.tour\.ts$|^src\/locales\//;

const paths = ['src', 'server', 'tools', 'bench', 'e2e', 'forge']
  .flatMap((folder) => filesBelow(join(ROOT, folder)).map((file) => `${folder}/${file}`))
  .filter((path) => path.endsWith('.ts') && !path.includes('node_modules/'));
const sources = new Map(paths.map((path) => [path, readFileSync(join(ROOT, path), 'utf8')]));

const faults = [
  ...[...sources]
    .filter(([path]) => SHIPPED.test(path))
    .flatMap(([path, source]) => importFaults(path, source)),
  ...unusedExports(sources, (path) => SHIPPED.test(path) && !TAKEN_BY_TOOLS.test(path)).map(
    (place) => `${place}: no other file imports it`,
  ),
];
for (const fault of faults) console.error(fault);
if (faults.length > 0) process.exitCode = 1;
