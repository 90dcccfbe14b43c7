// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { findAll, pageElement } from '../../../base/ui/page';
import { lend, mountAppPage } from '../../../base/ui/testing/app-page';
import { cancelIntro, showShowdownIntroCards, showTeamIntroCards } from '.';

/**
 * Seats are dealt to teams in order: with teams of three, seats 0 to 2 are team 0 and seats 3 to 5
 * team 1. Seat 4 is the player, so the player's team is not the first one. The tag in the name
 * shows whether names are treated as markup.
 */
const cards = (count: number, teamSize = count) =>
  Array.from({ length: count }, (_, seat) => ({
    sp: 'voltfox',
    name: `<i>${seat}`,
    team: Math.floor(seat / teamSize),
    isLocal: seat === 4,
  }));
const names = () => findAll('.card-name').map(({ textContent }) => textContent);

/**
 * The fake clock moves with the timers, so the difference is the intro's exact length. It is 0
 * when done is called at once, and undefined when it is never called.
 */
function lengthOf(intro: (done: () => void) => void): number | undefined {
  const startedAt = Date.now();
  let length: number | undefined;
  intro(() => {
    length = Date.now() - startedAt;
  });
  vi.runAllTimers();
  return length;
}

beforeEach(() => {
  vi.useFakeTimers();
  mountAppPage();
  // These intros play where the player cards are switched off.
  localStorage.setItem('mvPlayerCards', '0');
});

// Reduced motion is a class on the root element, which would otherwise leak into the next test.
afterEach(() => {
  vi.useRealTimers();
  document.documentElement.classList.remove('mv-rm');
});

// The last card lands at 3500, the hold ends at 4900, and 9 * 50 + 550 + 80 for leaving makes
// 5980.
it('plays ten Showdown cards under the longest swell', () => {
  const play = vi.fn();
  lend({ sfx: { play } });
  expect(lengthOf((done) => showShowdownIntroCards(cards(10), done))).toBe(5980);
  expect(play).toHaveBeenCalledWith('intro_swell', { variant: 2 });
  expect(play).toHaveBeenCalledTimes(11);
  expect(pageElement('sdIntro').style.display).toBe('none');
});

// Moving heist: the last landing at 1010, VS at 1160, at rest by 1760, plus 300 + 220 + 30.
// Reduced heist: 150 to settle plus 150 + 120 + 30; the duos' glow settles at 430 instead. The 1v1
// has no layout here and ends at once.
it.each([
  ['creature-heist-3v3', 3, false, 2310],
  ['creature-heist-3v3', 3, true, 450],
  ['showdown-duos', 2, true, 730],
  ['versus-1v1', 3, false, 0],
])('%s in teams of %i, reduced motion %s, lasts %i ms', (mode, teamSize, reduced, ms) => {
  document.documentElement.classList.toggle('mv-rm', reduced);
  expect(lengthOf((done) => showTeamIntroCards(mode, cards(6, teamSize), done))).toBe(ms);
});

it("shows the player's team first, no third team, and names as typed", () => {
  showTeamIntroCards('bush-showdown-3v3', cards(9, 3), vi.fn());
  expect(names()).toEqual([3, 4, 5, 0, 1, 2].map((seat) => `<i>${seat}`));
});

it('leaves nothing running and never reports when it is replaced or cancelled', () => {
  const done = vi.fn();
  showTeamIntroCards('showdown-trios', cards(12, 3), done);
  showShowdownIntroCards(cards(10), done);
  cancelIntro();
  expect(vi.getTimerCount()).toBe(0);
  expect(names()).toEqual([]);
  expect(done).not.toHaveBeenCalled();
});
