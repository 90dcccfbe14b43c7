// @vitest-environment happy-dom
import { afterEach, describe, expect, it, vi } from 'vitest';
import { keys } from '../../game/core/keys';
import { firstOffered, LANGUAGE_NAMES } from '../../game/core/language-tags';
import { pseudoize } from '../../game/core/pseudo-locale';
import { report } from '../../game/core/report';
import {
  fmtDecimals,
  fmtInt,
  numberInSentence,
  onLocalize,
  ordinal,
  registerTexts,
  t,
  td,
  tk,
  tn,
} from '../../game/core/texts';
import { applyDom, i18n, loadLanguage, setLang } from './language';

afterEach(() => {
  // "auto" also removes the stored choice, which the next `loadLanguage` would otherwise read. The
  // address is reset apart, because it outranks that choice.
  setLang('auto');
  history.replaceState(null, '', '/');
});

describe('choosing the language', () => {
  // A region falls back to its language, and a language without a match passes the turn to the
  // next: zh-CN is skipped for ja, while zh_HK finds the traditional script. The malformed "de-"
  // does not count as German.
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
    // `pt_BR` is spoken as pt, while the choice and the store both keep de.
    expect([i18n.lang, i18n.chosen, localStorage.getItem(keys.lang)]).toEqual(['pt', 'de', 'de']);
    // A refused tag changes nothing, which is why the next line still reads Portuguese.
    expect(setLang('de-')).toBe(false);
    expect(t('ui.modal.dialog')).toBe('Caixa de diálogo');
  });

  it('offers a pseudo-locale that keeps placeholders', async () => {
    // The placeholder must come through unaccented, or no value would be filled in. The padding
    // grows with the text: one tilde for three letters, two for the six of "Dialog" below.
    expect(pseudoize('abc{name}')).toBe('[áƀç{name}~]');
    history.replaceState(null, '', '/?lang=pseudo');
    await loadLanguage();
    // The document calls itself English, since `speak` does not pass the pseudo tag on to the
    // page.
    expect([t('ui.modal.dialog'), document.documentElement.lang]).toEqual(['[Ðíáļöĝ~~]', 'en']);
  });
});

describe('texts', () => {
  it('checks keys and values at compile time, and shows a missing key, reported once', () => {
    // @ts-expect-error: the text asks for a rank.
    expect(t('boot.season.overSub', {})).toBe('Final rank {rank}');
    // @ts-expect-error: there is no such key.
    expect([t('no.such'), tk('no.such'), td('no.such', 'Plain')]).toEqual(['no.such', 'no.such', 'Plain']);
    // Three lookups of the same key above, one count.
    expect(report.counts()['i18n.missing']).toBe(1);
  });

  it('counts and writes numbers as the language does', () => {
    expect([numberInSentence(12345), fmtInt(12345)]).toEqual(['12345', '12,345']);
    // `JSON.parse` returns `any`, which gets a string past the types. It is written as 0, so
    // markup cannot enter a sentence in the place of a number.
    expect([numberInSentence, fmtInt].map((format) => format(JSON.parse('"<img>"')))).toEqual(['0', '0']);
    expect([1, 2].map((n) => tn('haunted.status.pumpkins', n))).toEqual(['1 pumpkin', '2 pumpkins']);
    expect([1, 2].map((n) => t('sanctuary.amt.coins', { n }))).toEqual(['1 coin', '2 coins']);
    // 11, 13 and 112 take TH in spite of their last digit, unlike 21 and 22.
    const places = [3, 11, 13, 21, 22, 112].map((place) => ordinal('results.place', place));
    expect(places).toEqual(['3RD', '11TH', '13TH', '21ST', '22ND', '112TH']);
    // Polish puts 3 in the plural class "few", which this table lacks, so `tn` has to fall back to
    // `.other`.
    registerTexts('pl', { 'haunted.crack.one': 'one', 'haunted.crack.other': '{n} more' });
    setLang('pl');
    expect([tn('haunted.crack', 1), tn('haunted.crack', 3)]).toEqual(['one', '3 more']);
    setLang('de');
    expect([numberInSentence(999.5), numberInSentence(1234.567)]).toEqual(['999,5', '1.234,57']);
    expect([fmtDecimals(7, 1), fmtDecimals(0.5, 2)]).toEqual(['7,0', '0,50']);
    expect(t('sanctuary.rate.dna-hr', { n: 6.3 })).toBe('+6,3 DNA/h');
  });

  // A final vowel takes 를, 가, 로 and a final consonant 을, 이, 으로, but after ㄹ, as in 물, it is 로.
  // Digits go by how they are read, and the mark in "Golem!" is passed over. A sign without a
  // sound keeps both forms.
  it.each([
    ['단풍이', '단풍이를 단풍이가 단풍이로'],
    ['곰', '곰을 곰이 곰으로'],
    ['물', '물을 물이 물로'],
    [10, '10을 10이 10으로'],
    ['1,234', '1,234를 1,234가 1,234로'],
    ['Golem!', 'Golem!을 Golem!이 Golem!으로'],
    ['Bumpus', 'Bumpus를 Bumpus가 Bumpus로'],
    ['♥', '♥을(를) ♥이(가) ♥(으)로'],
  ])('lets a Korean particle follow the sound of %s', (name, sentence) => {
    // The second name stands in quotes, so the particle must look past the closing quote for the
    // sound. The quotes are taken out again before comparing.
    registerTexts('ko', { 'notice.test': '{name}을(를) "{name}"이(가) {name}(으)로' });
    setLang('ko');
    expect(tk('notice.test', { name }).replaceAll('"', '')).toBe(sentence);
  });

  it('ends a sentence with one full stop, also after an abbreviation', () => {
    registerTexts('de', { 'notice.test': 'Wieder da in <b>{time}</b>. Bis dann...' });
    setLang('de');
    const sentenceWith = (time: string) => tk('notice.test', { time });
    // The value brings its own full stop, so the one behind `</b>` goes. The three dots at the end
    // stay.
    expect(sentenceWith('2 Std.')).toBe('Wieder da in <b>2 Std.</b> Bis dann...');
    expect(sentenceWith('30 s')).toBe('Wieder da in <b>30 s</b>. Bis dann...');
  });

  it('rewrites data texts for another language and once more on the way back', () => {
    const localizer = vi.fn();
    onLocalize(localizer);
    // The first en changes nothing, de calls once, the way back calls again, and the repeated en
    // is ignored: two calls.
    for (const tag of ['en', 'de', 'en', 'en']) setLang(tag);
    expect(localizer).toHaveBeenCalledTimes(2);
  });

  it('translates marked markup and leaves its icons and spaces', () => {
    // `$&` is a pattern to `String.replace`: given as a plain string, it would put the old word
    // back and yield "Fenster Dialog".
    registerTexts('de', { 'ui.modal.dialog': 'Fenster $&' });
    setLang('de');
    document.body.innerHTML =
      '<p data-i18n="ui.modal.dialog" data-i18n-aria="ui.modal.dialog"><i></i> Dialog </p>';
    // Elements are counted, not marks: this one bears two. In English `applyDom` would return 0,
    // so the language is set first.
    expect(applyDom(document)).toBe(1);
    const marked = document.querySelector('p');
    expect([marked?.textContent, marked?.getAttribute('aria-label')]).toEqual([' Fenster $& ', 'Fenster $&']);
  });
});
