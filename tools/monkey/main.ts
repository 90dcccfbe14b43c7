// `npm run monkey -- [seed] [steps] [save]` taps at random through the game, from one fixture save or from each, until
// something breaks. The same seed goes the same way again, as far as the machine's pace allows. At the end it
// opens every door of the lobby again and again, which shows what grows.
import { writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { keysOf } from '../../src/game/core/records';
import { FIXTURES, type FixtureName } from '../../src/game/meta/testing/fixtures';
import type { Weight } from './growth';
import { type Life, live, type Obituary } from './run';
import { openJungle } from './site';

const [seed = '1', steps = '2000', save = ''] = process.argv.slice(2);
const isFixture = (name: string): name is FixtureName => Object.hasOwn(FIXTURES, name);
const saves = isFixture(save) ? [save] : keysOf(FIXTURES);

const ROUNDS = 9;

const jungle = await openJungle();
try {
  const common = { seed: Number(seed), steps: Number(steps), rounds: ROUNDS };
  const lives = saves.map((save): Life => ({ save, ...common }));
  await Promise.all(lives.map(async (life) => tell(life, await live(jungle, life))));
} finally {
  await jungle.close();
}

function tell({ save: name }: Life, obituary: Obituary): void {
  const { faults, step, trail, seen, picture } = obituary;
  console.log(
    `${faults.length ? 'FAIL' : 'ok  '} ${name}, seed ${seed}: ${step} steps, ${seen.length} screens`,
  );
  console.log(`     listeners/nodes/MB at home: ${inShort(obituary.weights)}`);
  console.log(`     after each round at the end: ${inShort(obituary.roundWeights)}`);
  if (faults.length === 0) return;
  console.log(['', ...trail, ...faults].join('\n     '));
  if (picture) {
    const path = join(tmpdir(), `monkey-${name}-${seed}.png`);
    writeFileSync(path, picture);
    console.log(`     Its last sight: ${path}`);
  }
  process.exitCode = 1;
}

function inShort(weights: readonly Weight[]): string {
  return weights.map(({ listeners, nodes, heapMB }) => `${listeners}/${nodes}/${heapMB}`).join(' ');
}
