// Checks that the live model of every form covers its still. Run it after the creatures were forged again:
// npx tsx tools/still-overlap.ts [sheet.png] [hat]. With a hat it only makes the sheet.
import { openDevPage } from './dev-page';

const LEAST_OVERLAP = 0.9;
const LIMIT_MS = 15 * 60_000;
const SHEET = { width: 2500, height: 1950 };

const [sheetPath, hat = ''] = process.argv.slice(2);
const { page, close } = await openDevPage(`/tools/creature-gallery/?room=sheet&hat=${hat}`, SHEET);
try {
  const failure = new Promise((_, reject) => page.on('pageerror', reject));
  await Promise.race([page.waitForSelector('.sheet[data-done]', { timeout: LIMIT_MS }), failure]);
  if (sheetPath) await page.screenshot({ path: sheetPath });
  const forms = await page.$$eval('figure', (figures) =>
    figures.map(({ dataset }) => ({ model: dataset.model, overlap: Number(dataset.overlap) })),
  );
  if (!hat) {
    forms.sort((one, other) => one.overlap - other.overlap);
    console.log(
      `${forms.length} forms, median overlap ${forms[forms.length >> 1].overlap.toFixed(3)}. The worst:`,
    );
    console.table(forms.slice(0, 5));
    if (forms[0].overlap < LEAST_OVERLAP) process.exitCode = 1;
  }
} finally {
  await close();
}
