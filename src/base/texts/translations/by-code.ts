// The translations of a built game: beside each file of code lies one for each language, with the texts it names.
import { report } from '../../../game/core/report';
import { type LocaleTable, registerTexts } from '../../../game/core/texts';
import { codeRoll } from './code-roll';

/** On a slow line code waits no longer than this, and speaks English until its texts are there. */
const LONGEST_WAIT_MS = 4000;

/** For all code that is here by now, and from now on for all that comes. */
export async function loadTranslation(language: string): Promise<void> {
  const register = (table: LocaleTable) => registerTexts(language, table);
  codeRoll.fetchTexts = (file) =>
    Promise.race([fetchTable(file, language).then(register), wait(LONGEST_WAIT_MS)]);
  const files = [codeRoll.page, ...codeRoll.later];
  const tables = await Promise.all(files.map((file) => fetchTable(file, language)));
  register(Object.assign({}, ...tables));
}

async function fetchTable(file: string, language: string): Promise<LocaleTable> {
  try {
    const response = await fetch(file.replace(/js$/, `${language}.json`));
    if (!response.ok) throw new Error(`${response.status} for ${response.url}`);
    return await response.json();
  } catch (error) {
    report('i18n.load', error);
    return {};
  }
}

function wait(ms: number): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, ms));
}
