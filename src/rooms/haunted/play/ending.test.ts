// @vitest-environment happy-dom
import { expect, it, onTestFinished, vi } from 'vitest';
import { newGame, S } from '../../../base/save';
import { installMenus } from '../../../base/ui/install';
import { findAll } from '../../../base/ui/page';
import { mountAppPage, tap } from '../../../base/ui/testing/app-page';
import { restart } from '../../../game/meta/haunted/runs';
import { playThrough } from '../../../game/meta/haunted/testing';
import { openHall } from './screen';

// Mounts the page, starts a run and drives the real hall by taps to check how it is left and how
// it ends. The first test needs the house to be closed, since only then does leaving ask a
// question. The second uses fake timers to step through the delays of the ending.
it('lets nobody leave for good without a word', async () => {
  mountAppPage();
  installMenus();
  newGame();
  restart(S, 7, true, Date.now());
  openHall({ startOver: vi.fn(), finish: vi.fn() });
  tap('.hh-bar > button');
  expect(document.body.textContent).toContain('closed until next Halloween');
  tap('.mv-question .btn:not(.danger)');
  // The question resolves a promise, so its removal has to be waited for before the hall can be
  // checked.
  await vi.waitFor(() => expect(findAll('.mv-question')).toEqual([]));
  expect(findAll('.hh-stage')).toHaveLength(1);
});

it('ends a won run once, whatever is touched meanwhile', () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  mountAppPage();
  installMenus();
  newGame();
  playThrough(restart(S, 7, false, Date.now()), 'lanternLit');
  const finish = vi.fn();
  openHall({ startOver: vi.fn(), finish });
  for (const story of findAll('.hh-skip')) story.click();

  tap('[data-item=lantern_o], [data-thing=lantern_o]');
  tap('[data-thing=firebowl]');
  vi.advanceTimersByTime(500);
  // This second tap falls inside the 900 ms before the closing story. If it started another
  // ending, there would be two cards below.
  tap('[data-thing=firebowl]');
  vi.advanceTimersByTime(2000);
  expect(findAll('.hh-story-card')).toHaveLength(1);
  tap('.hh-skip');
  // Gives any second ending time to show itself before finish is counted.
  vi.advanceTimersByTime(2000);
  expect(finish).toHaveBeenCalledOnce();
  expect(findAll('.hh-story-card, .hh-stage')).toEqual([]);
});
