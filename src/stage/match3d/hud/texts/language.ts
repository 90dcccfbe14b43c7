// The match page's language: its own address first, then the request, then the app, then the browser.
import { urlSwitch } from '../../../../base/platform/address';
import { normalizeTag } from '../../../../game/core/language-tags';
import { hostWindow } from '../../../kit3d/switches';

const RTL_LANGS = ['ar', 'he', 'fa', 'ur', 'yi'];

let language = 'en';
let pseudo = false;

export function matchLang(): string {
  return language;
}

/** With the address switch `pseudo`, untranslated texts are dressed up as the language, to check layouts. */
export function pseudoTextsOn(): boolean {
  return pseudo;
}

/** Called when the page starts and at every match start, before anything of the match is built. */
export function setMatchLang(requested?: string): void {
  const appLanguage = hostWindow()?.MV?.i18n?.lang;
  language =
    normalizeTag(
      urlSwitch('lang') || requested || appLanguage || navigator.languages?.[0] || navigator.language,
    ) ?? 'en';
  pseudo = urlSwitch('pseudo') !== null && language !== 'en';
  document.documentElement.lang = language;
  document.documentElement.dir = RTL_LANGS.includes(language) ? 'rtl' : 'ltr';
}
