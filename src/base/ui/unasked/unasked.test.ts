// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest';
import { newGame, S } from '../../save';
import { coverMenus } from '../navigation';
import { closeLayers, openLayer } from '../overlays';
import { pageElement } from '../page';
import { mountAppPage } from '../testing/app-page';
import { queueGift } from './gifts';
import { takeTurn } from './prompts';

/**
 * Also runs the timers that fall due on the way, such as the looks of the gift queue.
 */
const pass = (ms: number) => vi.advanceTimersByTime(ms);
const openSomething = () => openLayer({ content: () => null });

/** Who gets a turn while all of them keep asking. */
function turnsWithin(ms: number, priorities: Record<string, number>): string[] {
  const turns: string[] = [];
  // Asks every 100 ms, well within the 2 seconds after which calm is broken and the 4 after which
  // a request lapses.
  for (let passed = 0; passed <= ms; passed += 100, pass(100))
    turns.push(...Object.keys(priorities).filter((id) => takeTurn(id, priorities[id])));
  return turns;
}

vi.useFakeTimers();
beforeEach(() => {
  mountAppPage();
  pageElement('mvSplash').remove();
  newGame();
  // Calm and requests live in their modules and outlast newGame. Five seconds without a look let
  // both lapse.
  pass(5000);
});

it('shows one prompt between two matches: the most urgent, after a calm', () => {
  const asking = { intro: 30, name: 30, reveal: 50 };
  expect(turnsWithin(2400, asking)).toEqual([]);
  expect(turnsWithin(20_000, asking)).toEqual(['reveal']);
  S.matchesPlayed += 1;
  // Equal priorities go by who asked first. Intro has kept its place in the queue since the first
  // calls, though name is asked first here.
  expect(turnsWithin(20_000, { name: 30, intro: 30 })).toEqual(['intro']);
});

it("does not hold a new game's prompts back for those of the old one", () => {
  expect(turnsWithin(3000, { name: 30 })).toEqual(['name']);
  newGame();
  expect(turnsWithin(3000, { name: 30 })).toEqual(['name']);
});

it('shows gifts by priority, each when the one before has closed', () => {
  const shown: string[] = [];
  for (const [name, priority] of Object.entries({ thanks: 5, season: 6 }))
    queueGift(name, priority, () => shown.push(name) && openSomething());
  pass(30_000);
  expect(shown).toEqual(['season']);
  closeLayers();
  // Less than the 1200 ms that a gift needs. Calm starts at a look, and looks come every 250 ms,
  // so the second gift is due by 1500 ms, within the next pass.
  pass(1100);
  expect(shown).toEqual(['season']);
  pass(500);
  expect(shown).toEqual(['season', 'thanks']);
  closeLayers();
});

it.each([
  ['a match', () => coverMenus(true), () => coverMenus(false)],
  ['a dialog', openSomething, closeLayers],
  [
    'a text field',
    () => document.body.appendChild(document.createElement('input')).focus(),
    () => document.querySelector('input')?.remove(),
  ],
])('lets nothing come over %s', (_what, begin, end) => {
  const show = vi.fn();
  begin();
  queueGift('season', 6, show);
  expect([turnsWithin(30_000, { name: 30 }), show.mock.calls]).toEqual([[], []]);
  end();
  // The gift has stayed in the queue all along and needs no second call.
  pass(2000);
  expect(show).toHaveBeenCalledOnce();
});
