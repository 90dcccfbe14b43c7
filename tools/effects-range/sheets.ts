// Writes the range's strips as pictures:
// npx tsx tools/effects-range/sheets.ts <folder> [move=attack,super,classic] [species=a,b] [ground=home|bright|dark] [aim=90] [q=low] [foe=1]
// Without `ground` the species take turns on bright and dark ground; `ground=swap` gives each the other one, and
// `ground=home` the arena of its own element.
import { mkdirSync, writeFileSync } from 'node:fs';
import { isSpeciesId, SPECIES_IDS } from '../../src/game/rules/creatures';
import { isTierName } from '../../src/stage/kit3d/quality/tiers';
import { MOVES } from '../../src/stage/match3d/effects/testing/effects-driver';
import { openDevPage } from '../dev-page';
import type { Strip } from './strips';

/**
 * Two columns of four cells, 250 wide, and twelve rows of 150 make a full sheet 2000 by 1800
 * pixels.
 */
const SHEET = { strips: 24, columns: 2 } as const;
const WINDOW = { width: 400, height: 240 } as const;

const [folder, ...words] = process.argv.slice(2);
/**
 * Each word has the form of a query parameter, so joined with `&` they parse as one query.
 */
const choice = new URLSearchParams(words.join('&'));
const speciesList = choice.get('species')?.split(',') ?? SPECIES_IDS;
const tier = choice.get('q');

function groundOf(index: number): Strip['ground'] {
  const ground = choice.get('ground');
  if (ground === 'home' || ground === 'bright' || ground === 'dark') return ground;
  // Without `ground`, even places are bright and odd ones dark. With `swap` the number is 1
  // instead of 0, which turns this round, so two runs show each species on both.
  return index % 2 === Number(ground === 'swap') ? 'bright' : 'dark';
}

mkdirSync(folder, { recursive: true });
/**
 * `?sheets` keeps the page from drawing its form's choice at the start, which would use the same
 * canvas as the sheets.
 */
const { page, problems, close } = await openDevPage('/tools/effects-range/index.html?sheets', WINDOW);
try {
  await page.waitForFunction(() => window.drawEffectsSheet);
  for (const move of MOVES.filter((name) => choice.get('move')?.includes(name) ?? true)) {
    const common = {
      move,
      aim: (Number(choice.get('aim')) * Math.PI) / 180,
      tier: isTierName(tier) ? tier : 'high',
      foe: choice.has('foe'),
    };
    // Unknown names drop out before the index is counted, so the grounds still alternate without a
    // gap.
    const strips: Strip[] = speciesList.filter(isSpeciesId).map((species, index) => ({
      ...common,
      species,
      ground: groundOf(index),
    }));
    for (let first = 0; first < strips.length; first += SHEET.strips) {
      const job = { strips: strips.slice(first, first + SHEET.strips), columns: SHEET.columns };
      const picture = await page.evaluate(
        ({ strips, columns }) => window.drawEffectsSheet?.(strips, columns),
        job,
      );
      // `first` moves in steps of 24, so 50 strips give the files 1, 2 and 3, the last with two
      // strips.
      const file = `${folder}/${move}-${1 + first / SHEET.strips}.png`;
      writeFileSync(file, Buffer.from(picture?.split(',')[1] ?? '', 'base64'));
      console.log(file);
    }
  }
} finally {
  // Runs after a failure as well, and names a repeated problem once.
  for (const problem of new Set(problems)) console.log(problem);
  await close();
}
