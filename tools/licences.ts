// A build step: whoever gets the game also gets the licences of the packages whose code and type it carries.
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { normalizePath, type Plugin } from 'vite';
import { ROOT } from './paths';

const PACKAGE_NAME = /node_modules\/((?:@[^/]+\/)?[^/]+)\/(?!.*node_modules)/;
const LICENCE_FILE = /^licen[cs]e/i;

export function shippedLicences(): Plugin {
  return {
    name: 'shipped-licences',
    apply: 'build',
    generateBundle(_, bundle) {
      // Assets are not among the module ids, so their original file names have to lead to their
      // packages.
      const files = Object.values(bundle).flatMap((file) =>
        file.type === 'asset' ? file.originalFileNames : [],
      );
      const names = [...this.getModuleIds(), ...files].flatMap(
        (path) => PACKAGE_NAME.exec(normalizePath(path))?.[1] ?? [],
      );
      // Many modules share one package, hence the set. Sorting keeps the text independent of
      // module order.
      const source = [...new Set(names)].sort().map(licenceOf).join('\n\n');
      this.emitFile({ type: 'asset', fileName: 'licences.txt', source });
    },
  };
}

/**
 * A package without a matching file throws, which stops the build.
 */
function licenceOf(name: string): string {
  const folder = join(ROOT, 'node_modules', name);
  const file = readdirSync(folder).find((each) => LICENCE_FILE.test(each));
  if (!file) throw new Error(`${name} names no licence, so it cannot be shipped.`);
  return `==== ${name} ====\n\n${readFileSync(join(folder, file), 'utf8').trim()}`;
}
