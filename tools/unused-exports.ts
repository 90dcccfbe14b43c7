// Finds what a module offers and nobody takes: either nothing needs it any more, or it is its own file's business.
import { posix } from 'node:path';

/** Paths and sources of all code that may import something. */
export type Sources = ReadonlyMap<string, string>;

interface Taken {
  path: string;
  /** Undefined for the whole module. */
  name?: string;
}

const DECLARATION =
  /^export (?:declare )?(?:abstract )?(?:async )?(?:function\*?|const|let|class|interface|type|enum) ([\w$]+)/gm;
const NAMED_IMPORT =
  /\b(import|export)\s+(?:type\s+)?(?:[\w$]+\s*,\s*)?\{([^}]*)\}\s*from\s*['"]([^'"]+)['"]/g;
const WHOLE_IMPORT =
  /\b(?:import\s+(?:type\s+)?\*\s+as\s+[\w$]+\s+from|import\(|import\.meta\.glob(?:<[^>]*>)?\(|new URL\()\s*['"`]([^'"`]+)['"`]/g;
const STAR_EXPORT = /\bexport\s+(?:type\s+)?\*\s+from\s*['"]([^'"]+)['"]/g;
/** An interface that others add to. */
const GROWN = /\bdeclare module ['"](\.[^'"]+)['"]\s*\{\s*interface ([\w$]+)/g;
const ALIAS = /^(?:type\s+)?([\w$]+)(?:\s+as\s+([\w$]+))?$/;

/** "path:line: name", of the files for which `isChecked`. */
export function unusedExports(sources: Sources, isChecked: (path: string) => boolean): string[] {
  const taken = takenNames(sources);
  return [...sources]
    .filter(([path]) => isChecked(path) && !taken.has(path))
    .flatMap(([path, source]) =>
      offers(source)
        .filter(({ name }) => !taken.has(`${path} ${name}`))
        .map(({ name, index }) => `${path}:${source.slice(0, index).split('\n').length}: ${name}`),
    );
}

function offers(source: string): { name: string; index: number }[] {
  const declared = [...source.matchAll(DECLARATION)].map(({ 1: name, index }) => ({ name, index }));
  const passedOn = [...source.matchAll(NAMED_IMPORT)]
    .filter(([, verb]) => verb === 'export')
    .flatMap(({ 2: list, index }) => namesIn(list).map(({ here }) => ({ name: here, index })));
  return [...declared, ...passedOn];
}

/** A path alone means the whole module. What is only passed on counts once somebody takes it there. */
function takenNames(sources: Sources): Set<string> {
  const taken = new Set<string>();
  const passedOn = new Map<string, Taken[]>();
  const open: Taken[] = [];
  for (const [path, source] of sources) {
    const resolve = (written: string) => moduleAt(sources, posix.join(posix.dirname(path), written));
    for (const [, verb, list, from] of source.matchAll(NAMED_IMPORT)) {
      for (const { name, here } of namesIn(list)) {
        const original = { path: resolve(from), name };
        if (verb === 'import') open.push(original);
        else passedOn.set(`${path} ${here}`, [original]);
      }
    }
    for (const [, from] of source.matchAll(WHOLE_IMPORT)) open.push({ path: resolve(from) });
    for (const [, from, name] of source.matchAll(GROWN)) open.push({ path: resolve(from), name });
    const stars = [...source.matchAll(STAR_EXPORT)].map(([, from]) => ({ path: resolve(from) }));
    if (stars.length) passedOn.set(path, stars);
  }
  for (let next = open.pop(); next; next = open.pop()) {
    const { path, name } = next;
    const key = name ? `${path} ${name}` : path;
    if (taken.has(key)) continue;
    taken.add(key);
    open.push(...(passedOn.get(key) ?? []));
    open.push(...(passedOn.get(path) ?? []).map((star) => ({ ...star, name })));
    if (!name) {
      for (const [from, originals] of passedOn) if (from.startsWith(`${path} `)) open.push(...originals);
    }
  }
  return taken;
}

function namesIn(list: string): { name: string; here: string }[] {
  return list.split(',').flatMap((entry) => {
    const [, name, here = name] = ALIAS.exec(entry.trim()) ?? [];
    return name ? [{ name, here }] : [];
  });
}

function moduleAt(sources: Sources, path: string): string {
  return [path, `${path}.ts`, `${path}/index.ts`].find((each) => sources.has(each)) ?? path;
}
