// `npm run monkey -- [seed] [steps] [save]` taps at random through the built game, from one fixture save or from each,
// until something breaks. The same seed goes the same way again, as far as the machine's pace allows.

import { keysOf } from '../../src/game/core/records';
import { FIXTURES, type FixtureName } from '../../src/game/meta/testing/fixtures';
import { serveBuiltGame } from '../built-game';
import { launchBrowser } from '../chromium';
import { live } from './run';
import { bundleQuickMatch } from './site';

const [seed = '1', steps = '2000', save] = process.argv.slice(2);
const isFixture = (name: string): name is FixtureName => Object.hasOwn(FIXTURES, name);
const saves = save && isFixture(save) ? [save] : keysOf(FIXTURES);

const server = await serveBuiltGame();
const browser = await launchBrowser();
try {
  const site = { browser, origin: server.origin, quickMatch: await bundleQuickMatch() };
  for (const name of saves) {
    const life = { seed: Number(seed), steps: Number(steps), save: name };
    const { faults, step, trail, seen, weights } = await live(
      site,
      life,
      process.env.MONKEY_TALKS ? console.log : undefined,
    );
    console.log(
      `${faults.length ? 'FAIL' : 'ok  '} seed ${seed}, ${name}: ${step} steps, ${seen.size} screens`,
    );
    console.log(weights.map(({ listeners, nodes, heapMB }) => `${listeners}/${nodes}/${heapMB}`).join(' '));
    if (faults.length) console.log(['', ...trail, ...faults].join('\n     '));
    if (faults.length) process.exitCode = 1;
    if (process.env.MONKEY_SEEN) console.log([...seen].sort().join('\n'));
  }
} finally {
  await browser.close();
  await server.close();
}
