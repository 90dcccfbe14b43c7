// Joins the code that a page starts with into a few files. Left to itself the bundler gives each set of modules that
// some later part shares a file of its own: over 150 for the app page, and a phone far from the server waits for each.
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { normalizePath, type Rolldown } from 'vite';
import { ROOT } from './paths';

type ModuleGraph = Pick<Rolldown.PluginContext, 'getModuleInfo'>;

const PAGES = join(ROOT, 'src/pages');
const APP_PAGE = pathOf('app.ts');
const SERVICE_WORKER = pathOf('sw.ts');

/** Names the file for a module: the same for all that the same pages load at their start, and the same pages later. */
export function startFiles(): (module: string, graph: ModuleGraph) => string | null {
  let pages: { path: string; atStart: Set<string>; everything: Set<string> }[] | undefined;
  return (module, graph) => {
    pages ??= pagePaths().map((path) => ({
      path,
      atStart: loadedBy(path, graph, { alsoLater: false }),
      everything: loadedBy(path, graph, { alsoLater: true }),
    }));
    const isPage = pages.some(({ path }) => path === module);
    const loadedAtStart = pages.filter(({ atStart }) => atStart.has(module));
    const loadedLater = pages.filter((page) => page.everything.has(module) && !loadedAtStart.includes(page));
    // A menu that needs one small module of the match must not load the whole match.
    const isLeftToBundler = loadedAtStart.length === 0 || loadedLater.some(({ path }) => path === APP_PAGE);
    if (isPage || isLeftToBundler) return null;
    return [
      'start',
      ...loadedAtStart.map(shortName),
      ...loadedLater.map((page) => `later-${shortName(page)}`),
    ].join('-');
  };
}

function pagePaths(): string[] {
  const scripts = readdirSync(PAGES).filter((name) => /^[\w-]+\.ts$/.test(name));
  return scripts.map(pathOf).filter((path) => path !== SERVICE_WORKER);
}

function pathOf(script: string): string {
  return normalizePath(join(PAGES, script));
}

function shortName({ path }: { path: string }): string {
  return path.slice(PAGES.length + 1).replace(/(-view)?\.ts$/, '');
}

function loadedBy(page: string, graph: ModuleGraph, { alsoLater }: { alsoLater: boolean }): Set<string> {
  const found = new Set([page]);
  for (const module of found) {
    const info = graph.getModuleInfo(module);
    for (const id of info?.importedIds ?? []) found.add(id);
    if (alsoLater) for (const id of info?.dynamicallyImportedIds ?? []) found.add(id);
  }
  return found;
}
