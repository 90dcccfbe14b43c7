// The languages on offer, and their texts. A language is offered only once it is whole.
import { firstSubtag, PSEUDO, TRANSLATIONS } from '../../game/core/language-tags';
import { registerTexts } from '../../game/core/texts';
import { loadFaces } from './faces';
import { isWhole, loadRest, loadTranslation } from './translations/whole';

export const OFFERED_LANGUAGES: readonly string[] = ['en', ...TRANSLATIONS];

const loads = new Map<string, Promise<void>>();

/** Once for each language. One without a catalog loads nothing and reads as English. */
export function loadCatalog(tag: string, whenLate?: () => void): Promise<void> {
  const loading = loads.get(tag) ?? load(tag, whenLate);
  loads.set(tag, loading);
  return loading;
}

/** Also the texts of code that is not here yet. From then on nothing waits for its texts. */
export async function loadWholeCatalog(tag: string): Promise<void> {
  const language = translationFor(tag);
  if (language) await loadRest(language);
}

export function catalogIsWhole(tag: string): boolean {
  const language = translationFor(tag);
  return !language || isWhole(language);
}

async function load(tag: string, whenLate?: () => void): Promise<void> {
  if (tag === PSEUDO) {
    const { buildPseudoTable } = await import('../../game/core/pseudo-locale');
    const { ENGLISH } = await import('../../locales/en');
    registerTexts(PSEUDO, buildPseudoTable(ENGLISH));
    return;
  }
  const language = translationFor(tag);
  if (language) await Promise.all([loadTranslation(language, whenLate), loadFaces(language)]);
}

function translationFor(tag: string) {
  return TRANSLATIONS.find((offered) => offered === tag || offered === firstSubtag(tag));
}
