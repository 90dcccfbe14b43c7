// The translations that ship: src/locales/<language>/index.ts gathers a language's JSON areas into one
// chunk. A language gets that file only once it is whole, so a half-made one is never on offer.
import { firstSubtag, LANGUAGE_NAMES, PSEUDO } from '../../game/core/language-tags';
import { own } from '../../game/core/own';
import { keysOf } from '../../game/core/records';
import { type LocaleTable, registerTexts } from '../../game/core/texts';

const chunks = import.meta.glob<LocaleTable>(['../../locales/*/index.ts', '!../../locales/en/index.ts'], {
  import: 'TEXTS',
});

export const OFFERED_LANGUAGES: readonly string[] = keysOf(LANGUAGE_NAMES).filter(
  (tag) => tag === 'en' || chunkOf(tag) !== undefined,
);

/** A language without a catalog loads nothing and reads as English. */
export async function loadCatalog(tag: string): Promise<void> {
  if (tag === PSEUDO) {
    const { buildPseudoTable } = await import('../../game/core/pseudo-locale');
    const { ENGLISH } = await import('../../locales/en');
    registerTexts(PSEUDO, buildPseudoTable(ENGLISH));
    return;
  }
  const load = chunkOf(tag) ?? chunkOf(firstSubtag(tag));
  if (load) registerTexts(tag, await load());
}

function chunkOf(tag: string) {
  return own(chunks, `../../locales/${tag}/index.ts`);
}
