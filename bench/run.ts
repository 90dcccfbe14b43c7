// `npm run bench [name…]` runs every <name>.bench.ts beside this file, or the named ones.
import { readdirSync } from 'node:fs';
import { reference } from './measure';

const ENDING = '.bench.ts';

const wanted = process.argv.slice(2);
const names = readdirSync(new URL('.', import.meta.url))
  .filter((file) => file.endsWith(ENDING))
  .map((file) => file.slice(0, -ENDING.length))
  .filter((name) => wanted.length === 0 || wanted.includes(name));

console.log(`reference work: ${reference().toFixed(2)} ms`);
for (const name of names) {
  console.log(`\n${name}`);
  const { run } = await import(`./${name}${ENDING}`);
  await run();
}
