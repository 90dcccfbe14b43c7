// `npm run forge -- <family> [options]`. The forge is a package of its own, so that playing and testing
// need none of its libraries; they are installed here at the first use.
import { execSync } from 'node:child_process';
import { existsSync, readdirSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { writeAssetManifest } from './asset-manifest';
import { ROOT } from './paths';

const FORGE = join(ROOT, 'forge');

const families = readdirSync(FORGE).filter((name) => existsSync(join(FORGE, name, 'make.ts')));
const [family, ...options] = process.argv.slice(2);

if (family !== 'manifest' && !families.includes(family)) {
  console.error(`Say what to make: npm run forge -- <${families.join(' | ')} | manifest>`);
  process.exit(2);
}
if (family !== 'manifest') {
  if (!existsSync(join(FORGE, 'node_modules'))) execSync('npm ci', { cwd: FORGE, stdio: 'inherit' });
  const { make } = await import(pathToFileURL(join(FORGE, family, 'make.ts')).href);
  await make(options);
}
writeAssetManifest();
