// `npm run tour [words] [quick] [3d] [lang=de,ja]`: measures the stops whose name or file holds one of the words, at every
// size that a screen must fit, and writes a contact sheet for each. "quick" takes four sizes, "smallest" two, "390x844" that
// one; "3d" leaves the viewers on; "lang" takes other languages than English, "lang=all" all of them. "taps" does not
// measure: it taps each button several times in a row, and fails when a later tap does what the first one had not shown.
import { mkdirSync } from 'node:fs';
import { availableParallelism, tmpdir } from 'node:os';
import { join } from 'node:path';
import { TRANSLATIONS } from '../../src/game/core/language-tags';
import { openPage } from '../chromium';
import type { PlannedStop } from './in-page';
import { openBundledSite, openSourceSite, type Site } from './site';
import { hangUp, type Phone, tapThrough } from './taps';
import { type Pass, planTour, type Sighting, tourFiles, visit } from './walk';

const FULL: Pass[] = [
  {
    sizes: [
      [640, 360],
      [844, 340],
      [844, 390],
      [1024, 768],
      [1440, 900],
      [2560, 1440],
      [360, 640],
      [390, 844],
      [768, 1024],
    ],
  },
  {
    sizes: [
      [640, 360],
      [360, 640],
    ],
    isStrained: true,
  },
  { sizes: [[390, 844]], languages: TRANSLATIONS },
];
const QUICK: Pass[] = [
  {
    sizes: [
      [640, 360],
      [844, 390],
      [360, 640],
      [390, 844],
    ],
  },
];
const SMALLEST: Pass[] = [
  {
    sizes: [
      [640, 360],
      [360, 640],
    ],
  },
];
const PAGES_AT_ONCE = Math.max(1, Math.floor(availableParallelism() / 2));
const SHEET = { width: 1900, largestPicture: 844, shrunkTo: 0.5, patienceMs: 180_000 };
const FOLDER = join(tmpdir(), 'morvalo-tour');

const OPTIONS = ['quick', 'smallest', '3d', 'taps'];
const LANGUAGE = /^lang=/;
const SIZE = /^(\d+)x(\d+)$/;
const given = process.argv.slice(2);
const words = given.filter((word) => !OPTIONS.includes(word) && !LANGUAGE.test(word) && !SIZE.test(word));
const asked = given.find((word) => LANGUAGE.test(word))?.replace(LANGUAGE, '');
const languages = asked === 'all' ? TRANSLATIONS : asked?.split(',');
const passes = choosePasses();
const isWanted = (text: string) => words.length === 0 || words.some((word) => text.includes(word));
/** By size, the buttons that were tapped already, in another state of the same screen. */
const tappedAt = new Map<Pass['sizes'][number], Set<string>>();
const extras = { has3dViewers: given.includes('3d'), takesPictures: true };

/** Bundling the game first takes a while, and makes each visit several times faster. */
const hasManyVisits = words.length === 0 || given.includes('taps') || (languages?.length ?? 1) > 1;
const site = await (hasManyVisits && !extras.has3dViewers
  ? openBundledSite()
  : openSourceSite(extras.has3dViewers));
try {
  mkdirSync(FOLDER, { recursive: true });
  const named = tourFiles().filter(isWanted);
  const planned = await planTour(site, named.length ? named : tourFiles());
  const stops = planned.stops.filter(({ file, name }) => isWanted(`${file} ${name}`));
  if (stops.length === 0) {
    console.error(`No stop of the tour has "${words.join('" or "')}" in its name or file.`);
    process.exitCode = 2;
  }
  const work = given.includes('taps') ? tapEach : visitEach;
  const waiting = stops[Symbol.iterator]();
  await Promise.all(Array.from({ length: hasManyVisits ? PAGES_AT_ONCE : 1 }, () => work(waiting)));
} finally {
  await site.close();
}

function choosePasses(): Pass[] {
  const sizes = given.flatMap((word) => {
    const [, width, height] = word.match(SIZE) ?? [];
    return width ? [[Number(width), Number(height)] as const] : [];
  });
  const usual = given.includes('smallest') ? SMALLEST : given.includes('quick') ? QUICK : FULL;
  const chosen = sizes.length ? [{ sizes }] : usual;
  return languages ? chosen.flatMap((pass) => (pass.languages ? [] : { ...pass, languages })) : chosen;
}

/** Several of these share the stops. */
async function visitEach(stops: Iterable<PlannedStop>): Promise<void> {
  for (const stop of stops) {
    const sightings: Sighting[] = [];
    for (const pass of passes) sightings.push(await visit(site, stop, { ...pass, ...extras }));
    const faults = sightings.flatMap((sighting) => sighting.faults);
    // A long tour goes on without it.
    const sheet = await writeSheet(site, [stop.name, asked].filter(Boolean).join('.'), sightings).catch(
      (error) => `has no sheet: ${error}`,
    );
    report(`${stop.name}  ${sheet}`, faults);
  }
}

async function tapEach(stops: Iterable<PlannedStop>): Promise<void> {
  const phone: Phone = {};
  for (const stop of stops) {
    for (const size of passes[0].sizes) {
      const tapped = tappedAt.get(size) ?? new Set();
      tappedAt.set(size, tapped);
      const found = await tapThrough(site, stop, size, { tapped, phone }).catch((error) => [
        `not reached: ${error}`,
      ]);
      report(`${stop.name}  ${size.join('x')}`, found);
    }
  }
  await hangUp(phone);
}

function report(what: string, faults: readonly string[]): void {
  console.log([`${faults.length ? 'FAIL' : 'ok  '} ${what}`, ...faults].join('\n     '));
  if (faults.length) process.exitCode = 1;
}

async function writeSheet({ browser }: Site, name: string, sightings: Sighting[]): Promise<string> {
  const pictures = sightings
    .flatMap((sighting) => sighting.pictures)
    .toSorted((one, other) => other.width - one.width)
    .map(({ width, png }) => {
      const shownWidth = width > SHEET.largestPicture ? width * SHEET.shrunkTo : width;
      return `<img width="${shownWidth}" src="data:image/png;base64,${png.toString('base64')}">`;
    });
  const { page } = await openPage(browser, { width: SHEET.width, height: 100 });
  page.setDefaultTimeout(SHEET.patienceMs);
  const look = 'margin:0;display:flex;flex-wrap:wrap;align-items:flex-start;gap:8px;background:#222';
  await page.setContent(`<body style="${look}">${pictures.join('')}</body>`);
  const path = join(FOLDER, `${name}.jpg`);
  await page.screenshot({ path, fullPage: true, quality: 85 });
  await page.close();
  return path;
}
