// A build step that lets every English text travel with the code that names it, so that a page carries only the
// texts of what it has loaded. In the sources, in tests and on the server the catalog is simply whole.
import { join } from 'node:path';
import { normalizePath, type Plugin } from 'vite';
import { ENGLISH } from '../src/locales/en';
import { ROOT } from './paths';

type Catalog = Readonly<Record<string, string>>;

const GROWING_CATALOG = '\0english';
const SOURCES = normalizePath(join(ROOT, 'src'));
const TEXT_RUNTIME = `${SOURCES}/game/core/texts.ts`;
/** A quoted or templated word with a dot in it: 'a.b', or `a.${b}.c` up to where it stops being simple. */
const KEY_LIKE = /['"`]([a-z][\w-]*\.(?:[\w.-]|\$\{[^{}`]*\})*)(.)/g;
const PLACEHOLDER = /\$\{[^{}]*\}/;

export function englishWithItsCode(): Plugin {
  return {
    name: 'english-with-its-code',
    enforce: 'pre',
    resolveId(source, importer) {
      const isRuntimesCatalog = importer?.startsWith(TEXT_RUNTIME) && source.endsWith('/locales/en');
      return isRuntimesCatalog || source === 'virtual:english' ? GROWING_CATALOG : null;
    },
    load: (id) => (id === GROWING_CATALOG ? 'export const ENGLISH = {};' : null),
    transform(code, id) {
      if (!id.startsWith(SOURCES) || id.startsWith(`${SOURCES}/locales/`) || !id.endsWith('.ts')) return null;
      const texts = textsNamedIn(code, ENGLISH);
      if (Object.keys(texts).length === 0) return null;
      // On the first line, so that the lines of a stack trace stay true.
      const addition = `Object.assign(namedTexts, ${JSON.stringify(texts)});`;
      return {
        code: `import { ENGLISH as namedTexts } from 'virtual:english'; ${addition} ${code}`,
        map: null,
      };
    },
  };
}

/** A key names its text and all below it (the forms of a counted text); a template names all that it can spell. */
export function textsNamedIn(code: string, catalog: Catalog): Catalog {
  const patterns = [...code.matchAll(KEY_LIKE)].map(([, word, next]) => patternOf(word, next === '$'));
  if (patterns.length === 0) return {};
  const named = new RegExp(`^(?:${[...new Set(patterns)].join('|')})`);
  return Object.fromEntries(Object.entries(catalog).filter(([key]) => named.test(key)));
}

function patternOf(word: string, goesOn: boolean): string {
  const pattern = word
    .split(PLACEHOLDER)
    .map((piece) => piece.replaceAll('.', '\\.'))
    .join('.*');
  return goesOn || word.endsWith('.') ? pattern : `${pattern}(?:$|\\.)`;
}
