// The translations as the sources have them. A built game fetches them by the code that names them (by-code.ts).
import { type LocaleTable, registerTexts } from '../../../game/core/texts';

const areas = import.meta.glob<LocaleTable>('../../../locales/*/*.json', { import: 'default' });

/** Nothing is left to be fetched. */
export async function loadRest(_language: string): Promise<void> {}

export function isWhole(_language: string): boolean {
  return true;
}

export async function loadTranslation(language: string, _whenLate?: () => void): Promise<void> {
  const own = Object.entries(areas).filter(([path]) => path.includes(`/locales/${language}/`));
  for (const table of await Promise.all(own.map(([, load]) => load()))) registerTexts(language, table);
}
