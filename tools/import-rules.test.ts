/*
 * Feeds `importFaults` small sources under made-up paths, which needs no such files on disk. The
 * first table holds imports that must be refused, with a part of the expected reason, the second
 * those that must pass.
 */
import { expect, it } from 'vitest';
import { importFaults } from './import-rules';

it.each([
  ['src/rooms/zoo/view.ts', "import { state } from '../duel/state';", /another room/],
  ['src/rooms/duel/lobby/view.ts', "const zoo = () => import('../../zoo');", /another room/],
  ['src/rooms/zoo/view.ts', "import '../../pages/app';", /neither a page/],
  [
    'src/base/platform/pad.ts',
    "\nimport type {\n  Toast } from '../ui/toast';",
    /:3: .* platform comes before ui/,
  ],
  ['src/stage/match3d/hud/bar.ts', "export * from '../runtime/pause';", /hud comes before runtime/],
  ['src/stage/match3d/weather/rain.ts', "import { look } from '../looks';", /give .*weather its place/],
  ['server/start.ts', "import { ROOT } from '../tools/paths';", /the tools import the server/],
])('refuses %s: %s', (path, source, why) => {
  // The list must have exactly one entry, so an import that breaks two rules may still be reported
  // only once.
  expect(importFaults(path, source)).toEqual([expect.stringMatching(why)]);
});

// Among them a folder named like another room but inside its own, and a test that may ignore the
// order.
it.each([
  ['src/rooms/zoo/pens/view.ts', "import { a } from '..'; import { b } from '../../../base/ui/html';"],
  ['src/rooms/zoo/view.ts', "import { a } from './home/duel';"],
  ['src/base/ui/toast.ts', "import { a } from '../platform/lifetime';"],
  ['src/base/platform/pad.test.ts', "import { lend } from '../ui/testing/app-page';"],
])('allows %s: %s', (path, source) => {
  expect(importFaults(path, source)).toEqual([]);
});
