// The translations of a built game: beside each file of code lies one for each language, with the texts it names, and
// beside the app's own script one more with all the others.
import { report } from '../../../game/core/report';
import { type LocaleTable, registerTexts } from '../../../game/core/texts';
import { sleep } from '../../platform/with-timeout';
import { codeRoll } from './code-roll';

/** On a slow line code waits no longer than this, and speaks English until its texts are there. */
const LONGEST_WAIT_MS = 4000;
const ASK_AGAIN_AFTER_MS = [2000, 10_000, 60_000];

const arrived = new Set<string>();
let loadingRest: Promise<void> | undefined;
/** What was drawn in English meanwhile. */
let redraw = () => {};

/** For all code that is here by now, and from now on for all that comes. */
export async function loadTranslation(language: string, whenLate = () => {}): Promise<void> {
  redraw = whenLate;
  const load = (file: string) => loadTexts(besideCode(file, language), language);
  codeRoll.fetchTexts = (file) =>
    isWhole(language) ? undefined : Promise.race([load(file), sleep(LONGEST_WAIT_MS)]);
  await Promise.all([codeRoll.page, ...codeRoll.later].map(load));
}

/** From then on no screen waits for its texts. */
export async function loadRest(language: string): Promise<void> {
  if (isWhole(language)) return;
  loadingRest ??= loadTexts(restOf(language), language).finally(() => {
    loadingRest = undefined;
  });
  await loadingRest;
}

export function isWhole(language: string): boolean {
  return arrived.has(restOf(language));
}

/** Settles with the first answer. What failed is asked for again. */
async function loadTexts(address: string, language: string, failures = 0): Promise<void> {
  const askedAt = performance.now();
  try {
    registerTexts(language, await fetchTable(address));
  } catch (error) {
    report('i18n.load', error);
    const pauseMs = ASK_AGAIN_AFTER_MS[failures];
    if (pauseMs) setTimeout(() => loadTexts(address, language, failures + 1), pauseMs);
    return;
  }
  arrived.add(address);
  const isLate = failures > 0 || performance.now() - askedAt > LONGEST_WAIT_MS;
  if (isLate) redraw();
}

async function fetchTable(address: string): Promise<LocaleTable> {
  const response = await fetch(address);
  if (!response.ok) throw new Error(`${response.status} for ${response.url}`);
  return response.json();
}

function besideCode(file: string, ending: string): string {
  return file.replace(/js$/, `${ending}.json`);
}

function restOf(language: string): string {
  return besideCode(codeRoll.page, `${language}.rest`);
}
