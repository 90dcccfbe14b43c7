// @vitest-environment happy-dom
import { afterEach, describe, expect, it, vi } from 'vitest';
import { keys } from '../../game/core/keys';
import { firstOffered, LANGUAGE_NAMES } from '../../game/core/language-tags';
import { pseudoize } from '../../game/core/pseudo-locale';
import { report } from '../../game/core/report';
import { fmtInt, numberInSentence, onLocalize, registerTexts, t, td, tk, tn } from '../../game/core/texts';
import { applyDom, i18n, loadLanguage, setLang } from './language';

afterEach(() => {
  setLang('auto');
  history.replaceState(null, '', '/');
});

describe('choosing the language', () => {
  it.each([
    [['fr-CA', 'en-US'], 'fr'],
    [['zh-CN', 'ja'], 'ja'],
    [['zh_HK'], 'zh-Hant'],
    [['de-', 'xx'], null],
  ])('a device that prefers %j gets %s', (preferred, tag) => {
    expect(firstOffered(preferred, Object.keys(LANGUAGE_NAMES))).toBe(tag);
  });

  it('lets the address win without storing it', async () => {
    setLang('de');
    history.replaceState(null, '', '/?lang=pt_BR');
    await loadLanguage();
    expect([i18n.lang, i18n.chosen, localStorage.getItem(keys.lang)]).toEqual(['pt', 'de', 'de']);
    expect(setLang('de-')).toBe(false);
    expect(t('ui.modal.dialog')).toBe('Dialog');
  });

  it('offers a pseudo-locale that keeps placeholders', async () => {
    expect(pseudoize('abc{name}')).toBe('[áƀç{name}~]');
    history.replaceState(null, '', '/?lang=pseudo');
    await loadLanguage();
    expect([t('ui.modal.dialog'), document.documentElement.lang]).toEqual(['[Ðíáļöĝ~~]', 'en']);
  });
});

describe('texts', () => {
  it('checks keys and values at compile time, and shows a missing key, reported once', () => {
    // @ts-expect-error: the text asks for a rank.
    expect(t('boot.season.overSub', {})).toBe('Final rank {rank}');
    // @ts-expect-error: there is no such key.
    expect([t('no.such'), tk('no.such'), td('no.such', 'Plain')]).toEqual(['no.such', 'no.such', 'Plain']);
    expect(report.counts()['i18n.missing']).toBe(1);
  });

  it('counts and writes numbers as the language does', () => {
    expect([numberInSentence(12345), fmtInt(12345)]).toEqual(['12345', '12,345']);
    expect([numberInSentence, fmtInt].map((format) => format(JSON.parse('"<img>"')))).toEqual(['0', '0']);
    expect([1, 2].map((n) => tn('haunted.status.pumpkins', n))).toEqual(['1 pumpkin', '2 pumpkins']);
    expect([1, 2].map((n) => t('sanctuary.amt.coins', { n }))).toEqual(['1 coin', '2 coins']);
    registerTexts('pl', { 'haunted.crack.one': 'one', 'haunted.crack.other': '{n} more' });
    setLang('pl');
    expect([tn('haunted.crack', 1), tn('haunted.crack', 3)]).toEqual(['one', '3 more']);
    setLang('de');
    expect([numberInSentence(999.5), numberInSentence(1234.567)]).toEqual(['999.5', '1.234,57']);
  });

  it('rewrites data texts for another language and once more on the way back', () => {
    const localizer = vi.fn();
    onLocalize(localizer);
    for (const tag of ['en', 'de', 'en', 'en']) setLang(tag);
    expect(localizer).toHaveBeenCalledTimes(2);
  });

  it('translates marked markup and leaves its icons and spaces', () => {
    registerTexts('de', { 'ui.modal.dialog': 'Fenster $&' });
    setLang('de');
    document.body.innerHTML =
      '<p data-i18n="ui.modal.dialog" data-i18n-aria="ui.modal.dialog"><i></i> Dialog </p>';
    expect(applyDom(document)).toBe(1);
    const marked = document.querySelector('p');
    expect([marked?.textContent, marked?.getAttribute('aria-label')]).toEqual([' Fenster $& ', 'Fenster $&']);
  });
});
