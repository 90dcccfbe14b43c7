// Run by `npm run check`: holds every source file to the rules of import-rules.ts.
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { filesBelow } from '../server/files';
import { importFaults } from './import-rules';
import { ROOT } from './paths';

const faults = ['src', 'server']
  .flatMap((folder) => filesBelow(join(ROOT, folder)).map((file) => `${folder}/${file}`))
  .filter((path) => path.endsWith('.ts'))
  .flatMap((path) => importFaults(path, readFileSync(join(ROOT, path), 'utf8')));

for (const fault of faults) console.error(fault);
if (faults.length > 0) process.exitCode = 1;
