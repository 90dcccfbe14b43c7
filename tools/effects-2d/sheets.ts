// Writes contact sheets of the 2D effects:
// npx tsx tools/effects-2d/sheets.ts <folder> [move=super,classic,special] [species=a,b] [stage=2] [at=0.2,0.5,0.8]
import { mkdirSync, writeFileSync } from 'node:fs';
import { isSpeciesId, SPECIES_IDS } from '../../src/game/rules/creatures';
import { openDevPage } from '../dev-page';
import type { ShownMove } from './main';

const SHEET_SPECIES = 12;
const MOMENTS = [0.16, 0.35, 0.65];
const WINDOW = { width: 500, height: 420 } as const;

const [folder, ...words] = process.argv.slice(2);
/**
 * The words become one query string: `move=super stage=2` is read as `move=super&stage=2`.
 */
const choice = new URLSearchParams(words.join('&'));
const species = choice.get('species')?.split(',').filter(isSpeciesId) ?? [...SPECIES_IDS];
/**
 * Filters the fixed list, so the order of the argument doesn't matter and unknown names drop out.
 * Without `move` all three are drawn.
 */
const moves: ShownMove[] = (['super', 'classic', 'special'] as const).filter(
  (move) => choice.get('move')?.split(',').includes(move) ?? true,
);

mkdirSync(folder, { recursive: true });
const { page, problems, close } = await openDevPage('/tools/effects-2d/index.html', WINDOW);
try {
  await page.waitForFunction(() => window.drawEffects2D);
  for (const move of moves)
    for (let first = 0; first < species.length; first += SHEET_SPECIES) {
      // Without `stage`, `Number(null)` makes it 0. The job is plain data because it has to cross
      // into the page.
      const job = {
        move,
        species: species.slice(first, first + SHEET_SPECIES),
        stage: Number(choice.get('stage')),
        moments: choice.get('at')?.split(',').map(Number) ?? MOMENTS,
      };
      const picture = await page.evaluate((wanted) => window.drawEffects2D?.(wanted), job);
      // Numbered from 1 for each move: the batch that starts at species 12 is 1 + 12 / 12 = 2.
      const file = `${folder}/${move}-${1 + first / SHEET_SPECIES}.png`;
      writeFileSync(file, Buffer.from(picture?.split(',')[1] ?? '', 'base64'));
      console.log(file);
    }
} finally {
  // Runs after a failure too, and prints a repeated problem once.
  for (const problem of new Set(problems)) console.log(problem);
  await close();
}
