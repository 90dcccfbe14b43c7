// A build step that lets every text travel with the code that names it, so that a page carries only the texts of what
// it has loaded. English is written into the code. Each translation gets a small file beside each file of code, which
// is fetched when that code is, and only in the player's language; one more holds the rest, for when the app is idle.
// In the sources, in tests and on the server the catalogs are simply whole.
import { createHash } from 'node:crypto';
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { normalizePath, type Plugin, type Rolldown } from 'vite';
import { TRANSLATIONS } from '../src/game/core/language-tags';
import { ENGLISH } from '../src/locales/en';
import { ROOT } from './paths';

type Catalog = Readonly<Record<string, string>>;

const GROWING_CATALOG = '\0english';
const SOURCES = normalizePath(join(ROOT, 'src'));
const TEXT_RUNTIME = `${SOURCES}/game/core/texts.ts`;
/** The first gives whole translations; the second fetches those files, and takes its place. */
const WHOLE = '/translations/whole';
const BY_CODE = `${SOURCES}/base/texts/translations/by-code.ts`;
const CODE_ROLL = `${SOURCES}/base/texts/translations/code-roll.ts`;
const APP_SCRIPT = `${SOURCES}/pages/app.ts`;
/** What a page's own script loads: its texts come in one file, not in one for each file of code. */
const PAGE_SCRIPT = new RegExp(`^${SOURCES}/pages/(?!sw\\.)[\\w-]+\\.ts$`);
/** A quoted or templated word with a dot in it: 'a.b', or `a.${b}.c` up to where it stops being simple. */
const KEY_LIKE = /['"`]([a-z][\w-]*\.(?:[\w.-]|\$\{[^{}`]*\})*)(.)/g;
const PLACEHOLDER = /\$\{[^{}]*\}/;
/** The build's own function through which every `import()` goes. */
const FETCH_CODE = {
  module: '\0vite/preload-helper.js',
  declaration: 'export const __vitePreload =',
  isUnknown: 'The build fetches code by another name now, so that code would not wait for its texts.',
};

export function textsWithTheirCode(): Plugin {
  const keysByModule = new Map<string, string[]>();
  let translations: ReadonlyMap<string, Catalog> = new Map();
  // Sorted, since modules are read in another order each time, and the same sources must give the same release.
  const keysOf = (modules: Iterable<string>) =>
    [...new Set([...modules].flatMap((id) => keysByModule.get(id) ?? []))].sort();
  const allKeys = () => keysOf(keysByModule.keys());

  return {
    name: 'texts-with-their-code',
    enforce: 'pre',
    config: (_, { command }) => {
      if (command === 'build') translations = readTranslations();
    },
    resolveId(source, importer) {
      const isRuntimesCatalog = importer?.startsWith(TEXT_RUNTIME) && source.endsWith('/locales/en');
      if (isRuntimesCatalog || source === 'virtual:english') return GROWING_CATALOG;
      return translations.size > 0 && source.endsWith(WHOLE) ? BY_CODE : null;
    },
    load: (id) => (id === GROWING_CATALOG ? 'export const ENGLISH = {};' : null),
    transform(code, id) {
      if (id === FETCH_CODE.module && translations.size > 0) return fetchCodeWithTexts(code);
      if (!id.startsWith(SOURCES) || id.startsWith(`${SOURCES}/locales/`) || !id.endsWith('.ts')) return null;
      const texts = textsNamedIn(code, ENGLISH);
      const lines: string[] = [];
      if (Object.keys(texts).length > 0) {
        keysByModule.set(id, Object.keys(texts));
        lines.push(`import { ENGLISH as namedTexts } from 'virtual:english';`);
        lines.push(`Object.assign(namedTexts, ${JSON.stringify(texts)});`);
        if (translations.size > 0)
          lines.push(`import { codeArrived } from '${CODE_ROLL}'; codeArrived(import.meta.url);`);
      }
      if (translations.size > 0 && PAGE_SCRIPT.test(id))
        lines.push(`import { pageArrived } from '${CODE_ROLL}'; pageArrived(import.meta.url);`);
      if (lines.length === 0) return null;
      // On the first line, so that the lines of a stack trace stay true.
      return { code: `${lines.join(' ')} ${code}`, map: null };
    },
    // A mended translation must change the address of its file, which browsers keep for good.
    augmentChunkHash: ({ moduleIds }) => {
      const keys = moduleIds.includes(APP_SCRIPT) ? allKeys() : keysOf(moduleIds);
      const texts = [...translations.values()].map((catalog) => keys.map((key) => catalog[key]));
      return createHash('sha256').update(JSON.stringify(texts)).digest('hex');
    },
    generateBundle(_, bundle) {
      if (!this.getModuleInfo(FETCH_CODE.module)) this.error(FETCH_CODE.isUnknown);
      const emitTexts = (codeFile: string, keys: readonly string[], ending: string) => {
        for (const [language, catalog] of translations) {
          const source = JSON.stringify(Object.fromEntries(keys.map((key) => [key, catalog[key]])));
          this.emitFile({ type: 'asset', fileName: codeFile.replace(/js$/, language + ending), source });
        }
      };
      const modulesOf = (fileName: string): string[] => {
        const file = bundle[fileName];
        return file?.type === 'chunk' ? file.moduleIds : [];
      };
      for (const file of Object.values(bundle)) {
        if (file.type !== 'chunk') continue;
        const isPage = file.moduleIds.some((id) => PAGE_SCRIPT.test(id));
        const files = isPage ? loadedWith(file.fileName, bundle) : [file.fileName];
        const keys = keysOf(files.flatMap(modulesOf));
        if (keys.length > 0) emitTexts(file.fileName, keys, '.json');
        if (!file.moduleIds.includes(APP_SCRIPT)) continue;
        const others = allKeys().filter((key) => !keys.includes(key));
        emitTexts(file.fileName, others, '.rest.json');
      }
    },
  };
}

/** Whoever fetches code waits for its texts, too. The code itself must not: see `waiting-code.ts`. */
function fetchCodeWithTexts(code: string): string {
  const { declaration } = FETCH_CODE;
  if (!code.includes(declaration)) throw new Error(FETCH_CODE.isUnknown);
  const imported = `import { withTexts } from '${CODE_ROLL}';`;
  const wrapped = `${declaration} (...request) => withTexts(fetchCode(...request));`;
  return `${imported} ${code.replace(declaration, 'const fetchCode =')}; ${wrapped}`;
}

/** A file of code and all that it imports, directly or not. */
function loadedWith(fileName: string, bundle: Rolldown.OutputBundle): string[] {
  const found = new Set([fileName]);
  for (const name of found) {
    const file = bundle[name];
    if (file?.type === 'chunk') for (const imported of file.imports) found.add(imported);
  }
  return [...found];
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

function readTranslations(): ReadonlyMap<string, Catalog> {
  return new Map(TRANSLATIONS.map((language) => [language, readTranslation(language)]));
}

export function readTranslation(language: string): Catalog {
  const folder = join(ROOT, 'src/locales', language);
  const areas = readdirSync(folder).map((file) => JSON.parse(readFileSync(join(folder, file), 'utf8')));
  return Object.assign({}, ...areas);
}
