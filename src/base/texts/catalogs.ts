// The languages on offer, and their texts. A language is offered only once it is whole.
import { firstSubtag, PSEUDO, TRANSLATIONS } from '../../game/core/language-tags';
import { registerTexts } from '../../game/core/texts';
import { loadFaces } from './faces';
import { loadTranslation } from './translations/whole';

export const OFFERED_LANGUAGES: readonly string[] = ['en', ...TRANSLATIONS];

const loads = new Map<string, Promise<void>>();

/** Once for each language. One without a catalog loads nothing and reads as English. */
export function loadCatalog(tag: string): Promise<void> {
  const loading = loads.get(tag) ?? load(tag);
  loads.set(tag, loading);
  return loading;
}

async function load(tag: string): Promise<void> {
  if (tag === PSEUDO) {
    const { buildPseudoTable } = await import('../../game/core/pseudo-locale');
    const { ENGLISH } = await import('../../locales/en');
    registerTexts(PSEUDO, buildPseudoTable(ENGLISH));
    return;
  }
  const language = TRANSLATIONS.find((offered) => offered === tag || offered === firstSubtag(tag));
  if (language) await Promise.all([loadTranslation(language), loadFaces(language)]);
}
