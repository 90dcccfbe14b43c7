// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { AppLifecycle } from './app-lifecycle';

it('collapses the signals of one absence, and a page shown while hidden is still away', () => {
  const heard: string[] = [];
  const lifecycle = new AppLifecycle({
    suspend: () => heard.push('suspend'),
    resume: () => heard.push('resume'),
  });
  // With `hidden` held at true, the first pageshow below meets the guard in the constructor and
  // must not bring the state back.
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  document.dispatchEvent(new Event('visibilitychange'));
  window.dispatchEvent(new Event('pagehide'));
  window.dispatchEvent(new Event('pageshow'));
  expect(lifecycle.state).toBe('background');
  hidden.mockReturnValue(false);
  // This one resumes. The signal after it finds the state already set and adds nothing.
  window.dispatchEvent(new Event('pageshow'));
  document.dispatchEvent(new Event('visibilitychange'));
  expect(heard).toEqual(['suspend', 'resume']);
});

it('finds the mark of a match that never finished, once', () => {
  // The mark lies in storage, so a second instance can find it, and reading it removes it.
  new AppLifecycle().markMatch(true);
  const next = new AppLifecycle();
  expect([next.consumeCrash(), next.consumeCrash()]).toEqual([true, false]);
});
