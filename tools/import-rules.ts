// Which folder may import which, where the linter's patterns cannot say it. Imports of types count too.
import { posix } from 'node:path';

/** Within each of these folders, a part imports only from the parts named before it. */
const ORDERS: Readonly<Record<string, readonly string[]>> = {
  'src/game': ['core', 'rules', 'arenas', 'sim', 'wire', 'meta'],
  'src/game/sim': [
    ...['constants', 'types', 'switches', 'streams', 'input', 'rounding'],
    ...['world', 'nav', 'arena'],
    ...['effects', 'hooks', 'combat', 'shots', 'attacks', 'supers'],
    ...['pacing', 'bots', 'fighters', 'shards', 'plugins'],
    ...['clone', 'create', 'ending', 'snapshot', 'prediction', 'step'],
    ...['members', 'modes', 'index', 'golden'],
  ],
  'src/base': ['platform', 'texts', 'save', 'backend', 'net', 'audio', 'ui', 'social'],
  'src/stage': [
    'render-services',
    'render-quality',
    'kit3d',
    'fx2d',
    'gate',
    'creatures2d',
    'match3d',
    'viewers',
  ],
  'src/stage/match3d': [
    ...['looks', 'scenery', 'dressing', 'scene'],
    ...['crates', 'effects', 'fighters', 'input', 'camera', 'audio'],
    ...['world', 'hud', 'runtime'],
  ],
  'src/rooms/sanctuary': [
    ...['common', 'map', 'actions', 'enter', 'map-layers'],
    ...['rank', 'islands', 'build', 'effects', 'facility', 'controls', 'canvas-controls'],
    ...['home', 'map-screen', 'notices', 'index', 'sanctuary.tour'],
  ],
};

/**
 * Finds only paths written out in quotes that begin with a dot. Packages and computed paths are
 * not looked at.
 */
const RELATIVE_IMPORT = /\b(?:from|import|import\(|import\.meta\.glob\()\s*['"`](\.\.?(?:\/[^'"`]*)?)['"`]/g;
/**
 * Such code is free of the order of parts and of the server's rule, but not of the rule for rooms.
 */
const TEST_CODE = /\.test\.ts$|\/testing\//;

/** Each forbidden import of one file, as "path:line: why". `path` is relative to the repository. */
export function importFaults(path: string, source: string): string[] {
  return [...source.matchAll(RELATIVE_IMPORT)].flatMap(({ 1: written, index }) => {
    // From `src/rooms/duel/lobby/view.ts`, `../../zoo` becomes `src/rooms/zoo`.
    const target = posix.join(posix.dirname(path), written);
    // The first rule that objects gives the reason, so an import has at most one fault.
    const fault = roomFault(path, target) ?? serverFault(path, target) ?? orderFault(path, target);
    // The match begins at the word `from`, so an import over several lines is reported at the line
    // where its path stands.
    return fault ? [`${path}:${source.slice(0, index).split('\n').length}: ${fault} ('${written}')`] : [];
  });
}

function roomFault(path: string, target: string): string | undefined {
  const room = partOf('src/rooms', path);
  if (!room) return undefined;
  // A target outside the rooms counts as the room itself and so isn't foreign, unless it is a
  // page.
  const isForeign = (partOf('src/rooms', target) ?? room) !== room || partOf('src', target) === 'pages';
  return isForeign
    ? 'a room imports neither a page nor another room: ARCHITECTURE.md says how modules find each other'
    : undefined;
}

function serverFault(path: string, target: string): string | undefined {
  const leansOnTools = path.startsWith('server/') && target.startsWith('tools/') && !TEST_CODE.test(path);
  return leansOnTools ? 'the tools import the server, never the other way round' : undefined;
}

function orderFault(path: string, target: string): string | undefined {
  if (TEST_CODE.test(path)) return undefined;
  // Folders in the table can lie within each other, and each is checked by itself. An import from
  // `match3d/hud` to `match3d/runtime` stays within one part of `src/stage`, but breaks the order
  // of `src/stage/match3d`.
  for (const [folder, order] of Object.entries(ORDERS)) {
    const from = partOf(folder, path);
    const to = partOf(folder, target);
    if (!from || !to || from === to) continue;
    // Must come before the comparison: `indexOf` gives -1 for an unknown part, so a target without
    // a place would pass as the earliest of all.
    const unplaced = [from, to].find((part) => !order.includes(part));
    if (unplaced) return `give ${folder}/${unplaced} its place in tools/import-rules.ts`;
    if (order.indexOf(to) > order.indexOf(from)) return `in ${folder}, ${from} comes before ${to}`;
  }
  return undefined;
}

/** The name directly below `folder` that `path` lies in. */
function partOf(folder: string, path: string): string | undefined {
  // The slash keeps `src/game` from matching a neighbour such as `src/gamepad`. The folder itself
  // has no part and gives undefined.
  if (!path.startsWith(`${folder}/`)) return undefined;
  const [name] = path.slice(folder.length + 1).split('/');
  // A file and an import of it without its ending get the same name. Only the last `.ts` goes, so
  // `sanctuary.tour.ts` becomes `sanctuary.tour`, as the table has it.
  return name.replace(/\.ts$/, '');
}
