// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { mountAppPage, textOf } from '../../base/ui/testing/app-page';
import { keys } from '../../game/core/keys';
import { openSplash } from './splash';

// The mark is set once and the splash opened twice: the first opening greets and uses up the mark,
// the second shows the usual words.
it('welcomes a player back, once, after a reload that a lost match asked for', () => {
  // openSplash loads fonts and decodes a picture at once, so both get instant answers here.
  Object.assign(document, { fonts: { load: async () => [] } });
  vi.spyOn(HTMLImageElement.prototype, 'decode').mockResolvedValue();
  const wordsAtStart = () => {
    mountAppPage();
    openSplash();
    return [textOf('.mv-splash-kicker'), textOf('.mv-splash-label')];
  };
  sessionStorage.setItem(keys.session.idleReloadLoading, '1');
  expect(wordsAtStart()).toEqual(['Welcome back', 'Loading your creatures']);
  expect(wordsAtStart()).toEqual([undefined, 'Preparing creatures…']);
});
