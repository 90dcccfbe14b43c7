// @vitest-environment happy-dom
import { expect, it, onTestFinished, vi } from 'vitest';
import { newGame, S } from '../../../base/save';
import { installMenus } from '../../../base/ui/install';
import { findAll } from '../../../base/ui/page';
import { mountAppPage, tap } from '../../../base/ui/testing/app-page';
import { restart } from '../../../game/meta/haunted/runs';
import { playThrough } from '../../../game/meta/haunted/testing';
import { openHall } from './screen';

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
  tap('[data-thing=firebowl]');
  vi.advanceTimersByTime(2000);
  expect(findAll('.hh-story-card')).toHaveLength(1);
  tap('.hh-skip');
  vi.advanceTimersByTime(2000);
  expect(finish).toHaveBeenCalledOnce();
  expect(findAll('.hh-story-card, .hh-stage')).toEqual([]);
});
