// `npm run bench [name…]` runs every <name>.bench.ts beside this file, or the named ones.
import { readdirSync } from 'node:fs';
import { reference } from './measure';

const ENDING = '.bench.ts';

const benches = readdirSync(new URL('.', import.meta.url))
  .filter((file) => file.endsWith(ENDING))
  .map((file) => file.slice(0, -ENDING.length));
const asked = process.argv.slice(2);
const unknown = asked.find((name) => !benches.includes(name));
if (unknown) {
  console.error(`There is no bench "${unknown}". There are: ${benches.join(' ')}`);
  process.exit(2);
}

console.log(`reference work: ${reference().toFixed(2)} ms`);
for (const name of asked.length > 0 ? asked : benches) {
  console.log(`\n${name}`);
  const { run } = await import(`./${name}${ENDING}`);
  await run();
}
// A player who was never let in would try on for ever.
process.exit();
