// Gives each release a folder of its own, `code/<release>/`, with all of its pages. The app opens its frames there, so an
// open page never meets those of another release. The list of files beside them is what the app keeps for offline.
import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Plugin, Rolldown } from 'vite';
import { filesBelow } from '../server/files';
import type { ReleaseFiles } from '../src/base/platform/release';
import { ROOT } from './paths';

/** The 3D diagnostics name the build by when it was made. */
const BUILT_AT = new Date().toISOString();
const PUBLIC = join(ROOT, 'public');
/** Without these neither the app nor a match starts. */
const FIRST_PAGES = ['index.html', '3d/embed.html'];
/** The viewers look for it beside their own page. */
const LIST_OF_MODELS = '3d/creatures.json';
/** What the menus and the fighters of any match are drawn with. */
const LOOKS = [
  /^assets\/(chests|heist|hud|icons|mutations|prism|trainers|ui|worlds)\/.*\.(webp|jpg|png|svg)$/,
  /^models\/creatures\/.*\.foe\.glb$/,
];
const KEPT_FILE = /^code\/.*\.(js|css|html)$/;
const CODE_IN_PAGE = /(?<=")\/code\/[^"]+\.(?:js|css)(?=")/g;
const NAME_LENGTH = 10;

export function releaseFolder(): Plugin {
  return {
    name: 'release-folder',
    transformIndexHtml: () => [
      { tag: 'meta', attrs: { name: 'mv-build-stamp', content: BUILT_AT }, injectTo: 'head' },
    ],
    generateBundle: {
      order: 'post',
      handler(_, bundle) {
        const pages = Object.values(bundle).filter(isPage);
        const models = readFileSync(join(PUBLIC, LIST_OF_MODELS));
        const shipped = filesBelow(PUBLIC);
        const folder = `code/${nameOf(bundle, pages, [String(models), ...shipped])}`;
        for (const page of pages) {
          const address = `/${folder}/${page.fileName}`;
          // A page that tells its address can't be taken for another one.
          page.source = String(page.source).replace(
            '</title>',
            `$&\n    <meta name="mv-page" content="${address}">`,
          );
          this.emitFile({ type: 'asset', fileName: address.slice(1), source: page.source });
        }
        this.emitFile({ type: 'asset', fileName: `${folder}/${LIST_OF_MODELS}`, source: models });
        const looks = LOOKS.flatMap((wanted) => shipped.filter((path) => wanted.test(path)));
        const list: ReleaseFiles = {
          ...codeToKeep(folder, Object.keys(bundle), pages),
          looks: looks.map((path) => `/${path}`),
        };
        this.emitFile({ type: 'asset', fileName: `${folder}/files.json`, source: JSON.stringify(list) });
      },
    },
  };
}

function isPage(file: Rolldown.OutputAsset | Rolldown.OutputChunk): file is Rolldown.OutputAsset {
  return file.type === 'asset' && file.fileName.endsWith('.html');
}

/** The same sources give the same name, on whichever machine they are built. */
function nameOf(
  bundle: Rolldown.OutputBundle,
  pages: readonly Rolldown.OutputAsset[],
  shipped: readonly string[],
): string {
  const content = [...Object.keys(bundle).sort(), ...pages.map(({ source }) => String(source)), ...shipped];
  const text = content.join('\n').replaceAll(BUILT_AT, '');
  return createHash('sha256').update(text).digest('hex').slice(0, NAME_LENGTH);
}

function codeToKeep(
  folder: string,
  names: readonly string[],
  pages: readonly Rolldown.OutputAsset[],
): Pick<ReleaseFiles, 'first' | 'later'> {
  const addressOf = (page: string) => `/${folder}/${page}`;
  const firstPages = pages.filter(({ fileName }) => FIRST_PAGES.includes(fileName));
  const firstCode = firstPages.flatMap(({ source }) => String(source).match(CODE_IN_PAGE) ?? []);
  const first = new Set([...FIRST_PAGES.map(addressOf), ...firstCode]);
  const all = [
    ...pages.map(({ fileName }) => addressOf(fileName)),
    addressOf(LIST_OF_MODELS),
    ...names.filter((name) => KEPT_FILE.test(name)).map((name) => `/${name}`),
  ];
  return { first: [...first], later: [...new Set(all)].filter((address) => !first.has(address)) };
}
