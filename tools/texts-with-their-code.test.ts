/*
 * Feeds snippets of source code to `textsNamedIn` and compares the keys it picks, in catalog
 * order, from a small catalog.
 */
import { expect, it } from 'vitest';
import { textsNamedIn } from './texts-with-their-code';

/**
 * `shop.titles` proves that a key does not match a longer word.
 */
const CATALOG = {
  'shop.title': '',
  'shop.titles': '',
  'shop.eggs.one': '',
  'shop.eggs.other': '',
  'mode.heist.name': '',
  'mode.heist.desc': '',
};
/**
 * Kept apart so that the snippets below contain a placeholder instead of filling it in.
 */
const OPEN = '${';

it.each([
  ["t('shop.title')", ['shop.title']],
  ["tn('shop.eggs', count)", ['shop.eggs.one', 'shop.eggs.other']],
  [`t(\`mode.${OPEN}mode}.name\`)`, ['mode.heist.name']],
  [`t(\`mode.${OPEN}pick({ a })}.name\`)`, ['mode.heist.name', 'mode.heist.desc']],
  ["tk('mode.' + rest)", ['mode.heist.name', 'mode.heist.desc']],
  ["report('shop.open', error)", []],
])('%s brings %j', (code, keys) => {
  expect(Object.keys(textsNamedIn(code, CATALOG))).toEqual(keys);
});
