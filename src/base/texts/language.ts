// Which language the page speaks: the address, else the player's choice, else the device, else English.
import { keys } from '../../game/core/keys';
import { firstOffered, LANGUAGE_NAMES, normalizeTag, PSEUDO } from '../../game/core/language-tags';
import { register } from '../../game/core/registry';
import { attempt, report } from '../../game/core/report';
import * as texts from '../../game/core/texts';
import { urlSwitch } from '../platform/address';
import { localStore } from '../platform/storage';
import { withTimeout } from '../platform/with-timeout';
import { applyDom } from './apply-dom';
import { catalogIsWhole, loadCatalog, loadWholeCatalog, OFFERED_LANGUAGES } from './catalogs';

export { applyDom };

let chosen: string | null = null;

/** A line that has gone silent must not keep the player out. */
const LONGEST_WAIT_MS = 10_000;

/**
 * Await this before the first render. Until a catalog is loaded, the game speaks English, and texts that come later than
 * what names them are drawn by `redraw`.
 */
export async function loadLanguage(redraw = () => {}): Promise<void> {
  chosen = normalizeTag(localStore.get(keys.lang));
  speak(normalizeTag(urlSwitch('lang')) ?? chosen ?? deviceLanguage() ?? 'en');
  const whenLate = () => {
    applyDom(document);
    redraw();
  };
  try {
    await withTimeout(loadCatalog(texts.currentLanguage(), whenLate), LONGEST_WAIT_MS, 'catalog');
  } catch (error) {
    report('i18n.load', error);
  }
  applyDom(document);
}

/** For when the page is idle, and for frames, which take their texts from here. */
export function loadAllTexts(): Promise<void> {
  return loadWholeCatalog(texts.currentLanguage());
}

/** `null` or "auto" follows the device. The new catalog arrives with the next start of the page. */
export function setLang(value?: string | null): boolean {
  const followsDevice = value === null || value === undefined || value === 'auto';
  const tag = followsDevice ? null : normalizeTag(value);
  if (!followsDevice && !tag) return false;
  chosen = tag;
  speak(tag ?? deviceLanguage() ?? 'en');
  attempt('i18n.store', () => {
    if (tag) localStore.area().setItem(keys.lang, tag);
    else localStore.area().removeItem(keys.lang);
  });
  return true;
}

export const i18n = {
  t: texts.t,
  tn: texts.tn,
  td: texts.td,
  has: texts.has,
  numberInSentence: texts.numberInSentence,
  fmtInt: texts.fmtInt,
  locale: texts.locale,
  register: texts.registerTexts,
  onLocalize: texts.onLocalize,
  localizeData: texts.localizeData,
  tables: texts.tables,
  normalize: normalizeTag,
  device: deviceLanguage,
  setLang,
  applyDom,
  supported: OFFERED_LANGUAGES,
  names: LANGUAGE_NAMES,
  get lang(): string {
    return texts.currentLanguage();
  },
  get isWhole(): boolean {
    return catalogIsWhole(texts.currentLanguage());
  },
  /** The stored choice; `null` while the game follows the device. */
  get chosen(): string | null {
    return chosen;
  },
};

function deviceLanguage(): string | null {
  const preferred = navigator.languages?.length ? navigator.languages : [navigator.language];
  return firstOffered(preferred, OFFERED_LANGUAGES);
}

function speak(tag: string): void {
  document.documentElement.lang = tag === PSEUDO ? 'en' : tag;
  texts.useLanguage(tag);
}

declare module '../../game/core/registry' {
  interface Modules {
    i18n: typeof i18n;
  }
}
register('i18n', i18n);
