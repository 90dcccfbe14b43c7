// The match page's language: its own address first, then the request, then the app, then the browser.
import { hostWindow, urlSwitch } from '../../../../base/platform/address';
import { loadCatalog } from '../../../../base/texts/catalogs';
import { normalizeTag } from '../../../../game/core/language-tags';
import { own } from '../../../../game/core/own';
import { pseudoLocalize } from '../../../../game/core/pseudo-locale';
import { mapValues } from '../../../../game/core/records';
import { report } from '../../../../game/core/report';
import { registerTexts, tables, useLanguage } from '../../../../game/core/texts';

const RTL_LANGS = ['ar', 'he', 'fa', 'ur', 'yi'];

/** Called when the page starts and at every match start, before anything of the match is built. */
export function setMatchLang(requested?: string): void {
  const appLanguage = hostWindow()?.MV?.i18n?.lang;
  const wanted =
    urlSwitch('lang') || requested || appLanguage || navigator.languages?.[0] || navigator.language;
  const language = normalizeTag(wanted) ?? 'en';
  if (language !== 'en') provideCatalog(language);
  useLanguage(language);
  document.documentElement.lang = language;
  document.documentElement.dir = RTL_LANGS.includes(language) ? 'rtl' : 'ltr';
}

function provideCatalog(language: string): void {
  // With `pseudo` in the address, what is not translated is dressed up as the language, to check layouts.
  if (urlSwitch('pseudo') !== null) {
    const dressedUp = mapValues(tables.en, (english) => pseudoLocalize(english, language));
    registerTexts(language, { ...dressedUp, ...own(tables, language) });
  }
  // What the app has loaded is here at once; what it lacks follows.
  const app = hostWindow()?.MV?.i18n;
  const apps = own(app?.tables ?? {}, language);
  if (apps) registerTexts(language, apps);
  if (!apps || !app?.isWhole) loadCatalog(language).catch((error) => report('i18n.load', error));
}
