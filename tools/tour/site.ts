// The game as the tour sees it: with the tour's own files, and without the loading ahead that follows the start,
// which is most of a page's work and which only the 3D viewers depend on.
import { extname } from 'node:path';
import type { Browser } from 'playwright-core';
import { build, type Plugin, type Rolldown } from 'vite';
import { openDevSite } from '../dev-page';
import { ROOT } from '../paths';

/** By a bundled file's address: the line at which each of its sources begins. */
export type SourceLines = Record<string, [line: number, source: string][]>;

export interface Site {
  browser: Browser;
  origin: string;
  sourceLines: SourceLines;
  close(): Promise<void>;
}

export const IN_PAGE = 'tools/tour/in-page.ts';

const BACKGROUND_WORK = /(loadSounds|startBackgroundWork)\(\);/g;
const SOURCE_MARK = '//#region ';
const CONTENT_TYPES: Record<string, string> = { '.html': 'text/html', '.css': 'text/css' };

const withoutBackgroundWork: Plugin = {
  name: 'without-background-work',
  transform: (code, id) => (id.endsWith('/pages/app.ts') ? code.replace(BACKGROUND_WORK, '') : null),
};

/** On the sources, for a few stops: a mistake in another room does not keep it from opening. */
export async function openSourceSite(has3dViewers: boolean): Promise<Site> {
  return { ...(await openDevSite(has3dViewers ? [] : [withoutBackgroundWork])), sourceLines: {} };
}

/** Bundled in memory, for all stops: each page then starts several times faster. */
export async function openBundledSite(): Promise<Site> {
  const files = await bundle();
  const sourceLines = Object.fromEntries(
    files.flatMap((file) => (file.type === 'chunk' ? [[`/${file.fileName}`, sourceLinesOf(file.code)]] : [])),
  );
  return { ...(await openDevSite([serving(files)])), sourceLines };
}

async function bundle(): Promise<Rolldown.RolldownOutput['output']> {
  const entryFileNames = ({ name }: { name: string }) => (name === 'in-page' ? IN_PAGE : 'code/[name].js');
  const built = await build({
    root: ROOT,
    logLevel: 'error',
    plugins: [withoutBackgroundWork],
    build: {
      write: false,
      minify: false,
      rolldownOptions: {
        input: [IN_PAGE],
        preserveEntrySignatures: 'allow-extension',
        output: { entryFileNames },
      },
    },
  });
  if (!('output' in built)) throw new Error('The build gave no files.');
  return built.output;
}

function serving(files: Rolldown.RolldownOutput['output']): Plugin {
  const contents = new Map(
    files.map((file) => [`/${file.fileName}`, file.type === 'chunk' ? file.code : file.source]),
  );
  return {
    name: 'bundled-tour',
    configureServer({ middlewares }) {
      middlewares.use(({ url = '' }, response, next) => {
        const path = url.replace(/\?.*/, '').replace(/^\/$/, '/index.html');
        if (!contents.has(path)) return next();
        response.setHeader('Content-Type', CONTENT_TYPES[extname(path)] ?? 'text/javascript');
        response.end(contents.get(path));
      });
    },
  };
}

function sourceLinesOf(code: string): SourceLines[string] {
  return code
    .split('\n')
    .flatMap((line, index): SourceLines[string] =>
      line.startsWith(SOURCE_MARK) ? [[index + 1, line.slice(SOURCE_MARK.length)]] : [],
    );
}
