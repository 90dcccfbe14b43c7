// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest';
import { lend, mountAppPage, tap, textOf } from '../../../base/ui/testing/app-page';
import { rewardFor, rollPresent } from '../../../game/meta/seasons/santa';
import type { WaysOut } from '../needs';
import { showResults } from '../results';
import { showSantaResult } from './results';
import { showSantaWheel } from './wheel';

// Vitest lifts this above the imports, so the code under test gets the stub too: a spy that keeps
// the context, and a close that does nothing.
vi.mock('../results', () => ({ showResults: vi.fn(), closeResults() {} }));
vi.useFakeTimers();

const NAMES = ['Robin', 'Pyra', 'Onyx', '<i>Rook</i>', 'Sable'];

/**
 * Plays one ending through the real reward rules and returns the context that reached the results.
 * The constant chance of 0 makes the presents the same each time, and `lastCall` keeps calls from
 * earlier tests out of the way.
 */
function finish(outcome: 'santa' | 'elves' | 'draw', iAmSanta: boolean, ways: Partial<WaysOut> = {}) {
  const earned = rewardFor(outcome, iAmSanta);
  const presents = Array.from({ length: earned.presents }, () => rollPresent(() => 0));
  const paid = {
    earned,
    presents,
    creature: undefined,
    oldTro: 50,
    newTro: 50 + earned.tro,
    seasonXp: 5,
    creatureXp: 20,
  };
  showSantaResult({ outcome, iAmSanta, kills: 0, santaName: 'Pyra' }, paid, {
    close() {},
    again() {},
    ...ways,
  });
  return vi.mocked(showResults).mock.lastCall?.[0].context ?? {};
}

beforeEach(mountAppPage);

it('the wheel rests on the given seat, ignores early taps, and is done once', async () => {
  const onDone = vi.fn();
  showSantaWheel({ names: NAMES, santa: 3, mySlot: 0, onDone });
  await vi.advanceTimersByTimeAsync(4600);
  const turned = document.querySelector<HTMLElement>('.santa-wheel-ov')?.style.getPropertyValue('--turned');
  // The slice of seat 3 spans 3 to 4 fifths of a turn, so its middle is at 3.5. The wheel turns
  // backwards, hence the minus: `--turned` must lie between -0.75 and -0.65, well clear of the
  // dividers.
  expect(Math.abs(-Number.parseFloat(turned ?? '') * NAMES.length - 3.5)).toBeLessThanOrEqual(0.25);
  // The name holds markup on purpose: it has to appear as text, tags included.
  expect(textOf('.sw-reveal b')).toBe('<i>Rook</i> is Santa!');
  // At 4600 ms a tap is still too early; 200 ms later it counts. The long wait at the end shows
  // that no timer reports a second time.
  tap('.sw-wheel');
  expect(onDone).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(200);
  tap('.sw-wheel');
  expect(onDone).toHaveBeenCalledTimes(1);
  await vi.advanceTimersByTimeAsync(5000);
  expect(onDone).toHaveBeenCalledTimes(1);
});

// The last three columns are the line below the headline, the label of the next action, and
// whether the coal note is there.
it.each([
  ['santa', true, 'YOU TOOK ON ALL FOUR', 'UNWRAP PRESENTS', false],
  ['santa', false, 'PYRA BEAT YOUR TEAM', undefined, true],
  ['elves', true, 'THE FOUR BROUGHT YOU DOWN', undefined, false],
  ['elves', false, 'YOUR TEAM BROUGHT PYRA DOWN', 'UNWRAP PRESENT', false],
  ['draw', false, 'NOBODY LEFT STANDING', undefined, false],
] as const)('%s, as Santa: %s', (outcome, iAmSanta, ...shown) => {
  const { sub, nextAction, noteHTML } = finish(outcome, iAmSanta);
  expect([sub, nextAction?.label, Boolean(noteHTML)]).toEqual(shown);
});

it("a party's rematch waits until the presents are unwrapped, and is let go with the closing card", () => {
  const [detach, close] = [vi.fn(), vi.fn()];
  const rematch = { attach: vi.fn(() => detach) };
  // The stub unwraps nothing and calls on at once, so the closing card is open as soon as the
  // action returns.
  lend({ progression: { showPresentUnwraps: (_presents: unknown, then: () => void) => then() } });
  // Santa has lost here and gets no presents, so the rematch is on the results themselves.
  expect(finish('elves', true, { party: true, rematch })).toMatchObject({ rematch, hideAgain: true });
  finish('santa', true, { party: true, rematch, close }).nextAction?.action?.();
  // The continue button is plain only because the rematch is the primary one.
  tap('#santaClosing .btn.plain');
  expect([rematch.attach, detach, close].map(({ mock }) => mock.calls.length)).toEqual([1, 1, 1]);
});
