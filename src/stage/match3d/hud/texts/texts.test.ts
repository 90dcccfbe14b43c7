// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest';
import { pseudoLocalize } from '../../../../game/core/pseudo-locale';
import { registerTexts } from '../../../../game/core/texts';
import {
  fighterLabel,
  formatFixed,
  formatInt,
  matchText,
  setMatchLang,
  shardUnlockTexts,
  superLabel,
  typeLabel,
  upperText,
} from '.';

// The language outlives a test. The address is reset before it, because a `lang` switch there
// would win over the argument.
afterEach(() => {
  vi.restoreAllMocks();
  history.replaceState(null, '', '/');
  setMatchLang('en');
});

test('placeholders without a value stay, and only built-in names are translated', () => {
  // A value that looks like a placeholder is not filled in again, and `{total}` stays for want of
  // a value. `constructor` is no own key of the built-in names, so it passes through unchanged.
  expect(matchText('res.won', { name: '{place}' })).toBe('{place} won. You finished #{place} of {total}.');
  expect([fighterLabel('Blaze'), fighterLabel('constructor'), fighterLabel('', 'Santa?')]).toEqual([
    'Blaze',
    'constructor',
    'Santa?',
  ]);
});

test('numbers follow the language', () => {
  // `Math.round` takes halves upwards, so -2.5 becomes -2.
  expect([formatInt(1234.5), formatInt(-2.5), formatFixed(1.5)]).toEqual(['1235', '-2', '1.50']);
  setMatchLang('de');
  expect([formatInt(1234.5), formatFixed(1.5)]).toEqual(['1.235', '1,50']);
});

test('a language that the platform refuses still gets capitals', () => {
  vi.spyOn(String.prototype, 'toLocaleUpperCase').mockImplementation(() => {
    throw new RangeError('unknown language');
  });
  expect(upperText('pride call')).toBe('PRIDE CALL');
});

test("names of supers, types and shard abilities come from the app's catalog in the page's language", () => {
  expect([superLabel('blazelion', '?'), superLabel('blazelion', '?', false)]).toEqual([
    'Pride Call',
    'Fire Breath',
  ]);
  // Only these two texts are registered in French, so the word around the ability's name still
  // comes out in English.
  registerTexts('fr', { 'type.name.fire': 'Feu', 'shard.ability.fire.name': 'Surchauffe' });
  setMatchLang('fr');
  expect(typeLabel('fire')).toBe('Feu');
  expect(shardUnlockTexts('fire', 'fire').title).toBe('SURCHAUFFE UNLOCKED!');
  // An unknown ability gets the general name and no description.
  expect(shardUnlockTexts('fire', 'unknown')).toEqual({ title: 'SHARD ABILITY UNLOCKED!', description: '' });
});

// Placeholders and `&` survive the dressing up. The Japanese samples come out shorter than their
// source, the others longer.
test.each([
  ['Sound effects', 'fr', 'Soùndem éfféctsem'],
  ['WIN', 'de', 'WINUN'],
  ['KO {n}', 'ru', 'КОА {n}'],
  ['WIN', 'ja', '闘終'],
  ['Tiny & Fast', 'ja', '攻始&えき'],
])('"%s" dressed up as %s', (text, language, expected) => {
  expect(pseudoLocalize(text, language)).toBe(expected);
});

test('the pseudo switch leaves values and English alone', () => {
  // The switch has to be in the address before `setMatchLang`, which reads it while it provides
  // the catalog. Texts are dressed up there, before values go in, so `x` stays as it is.
  history.replaceState(null, '', '/?pseudo');
  setMatchLang('ru');
  expect(matchText('hud.ko', { n: 'x' })).toBe('КОА x');
  setMatchLang('en');
  expect(matchText('hud.ko', { n: 3 })).toBe('KO 3');
});
