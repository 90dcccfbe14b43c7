// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { newGame, S } from '../../../../base/save';
import { byId, findAll } from '../../../../base/ui/page';
import { lend, mountAppPage, tap } from '../../../../base/ui/testing/app-page';
import { cancelIntro } from '..';
import type { CardIntroKind, IntroOptions } from '../types';
import { playCardIntro } from '.';
import { layOut } from './layout';
import { showcasePlan } from './plan';

/**
 * Plays whole card intros on fake timers and checks when they end, how they are laid out and what
 * they show. Most timing cases go through `endsOf`, which collects every report of the end, so a
 * second report would fail the test as surely as a missing one. The expected times are exact
 * milliseconds: a change to the pacing has to be carried over here. The tests share one document,
 * so the hooks rebuild the page and undo the root element's class and font size.
 */
const NEVER = () => new Promise(() => {});

/**
 * Seats fill the teams in order, and the last seat is the local player: four players in teams of
 * two get the teams 0, 0, 1, 1.
 */
const players = (count: number, teamSize = 1) =>
  Array.from({ length: count }, (_, seat) => ({
    sp: 'voltfox',
    name: `<i>${seat}`,
    team: Math.floor(seat / teamSize),
    isLocal: seat === count - 1,
  }));

/** The moments at which it reported its end. */
async function endsOf(kind: CardIntroKind, count: number, options: IntroOptions = {}): Promise<number[]> {
  const [startedAt, ends] = [Date.now(), [] as number[]];
  playCardIntro(kind, players(count), options, () => void ends.push(Date.now() - startedAt));
  // Longer than the slowest case, which ends at 48,888 ms; the next line then proves that neither
  // the element nor a timer is left behind.
  await vi.advanceTimersByTimeAsync(60_000);
  expect([byId('pcIntro'), vi.getTimerCount()]).toEqual([null, 0]);
  return ends;
}

beforeEach(() => {
  mountAppPage();
  newGame();
  localStorage.clear();
  vi.useFakeTimers();
});

afterEach(() => {
  cancelIntro();
  vi.useRealTimers();
  document.documentElement.classList.remove('mv-rm');
  document.documentElement.style.fontSize = '';
});

it('plans the showcase alike on every device', () => {
  // The parts add up: ten cards of 240 ms after 2765 give 5165, and the exit follows 600 ms later.
  // In the duel, two cards of 1600 ms after 790 give 3990.
  expect(showcasePlan('solo', [10], false)).toEqual({
    perCard: 240,
    spotStart: 2765,
    finalAt: 5165,
    exitAt: 5765,
    end: 6285,
  });
  expect(showcasePlan('versus', [1, 1], false)).toEqual({
    perCard: 1600,
    spotStart: 790,
    finalAt: 3990,
    exitAt: 4590,
    end: 4934,
  });
});

it.each<[CardIntroKind, number[], number, number]>([
  ['solo', [10], 104, 5],
  ['versus', [3, 3], 118, 3],
  ['duos', [2, 2, 2, 2, 2], 102, 1],
  ['trios', [3, 3, 3, 3], 97, 3],
])('lays %s out for a phone', (kind, sizes, cardWidth, columns) => {
  const layout = layOut(kind, sizes, { width: 832, height: 305, gap: 7 });
  expect([layout.cardWidth, layout.columns(sizes[0])]).toEqual([cardWidth, columns]);
});

it('grows on a monitor, and on nothing smaller', () => {
  // The width follows the root font size only above 16px: 24px gives 280 × 24 / 16 = 420, while
  // 10px stays at 280.
  const widthAt = (rootFontSize: string) => {
    document.documentElement.style.fontSize = rootFontSize;
    playCardIntro('solo', players(1), {}, vi.fn());
    const width = findAll('.pci-stage').at(-1)?.style.getPropertyValue('--pc-w');
    cancelIntro();
    return width;
  };
  expect(['10px', '16px', '24px'].map(widthAt)).toEqual(['280px', '280px', '420px']);
});

describe('reports its end exactly once', () => {
  // The two online cases end exactly where the plans above do, at 6285 and 4934. A gate that never
  // opens holds the intro 46,000 ms longer than one that opens or fails at once.
  it.each<[string, CardIntroKind, number, IntroOptions, number]>([
    ['against bots', 'solo', 10, {}, 3408],
    ['online', 'solo', 10, { online: true }, 6285],
    ['in a duel', 'versus', 2, { online: true }, 4934],
    ['behind a gate that opens', 'solo', 10, { gate: async () => true }, 2888],
    ['behind a gate that fails', 'solo', 10, { gate: () => Promise.reject(new Error('no match')) }, 2888],
    ['behind a gate that never opens', 'solo', 10, { gate: NEVER }, 48_888],
  ])('%s', async (_, kind, count, options, ms) => expect(await endsOf(kind, count, options)).toEqual([ms]));

  it('with reduced motion', async () => {
    document.documentElement.classList.add('mv-rm');
    expect(await endsOf('versus', 2, { showcase: false })).toEqual([1100]);
  });

  it('when a step fails', async () => {
    // Only the card sound throws, so the intro gets under way before it breaks. It then ends
    // early, at 896 ms in place of 3408, but still reports.
    const play = vi.fn().mockImplementation((key) => {
      if (key === 'intro_card') throw new Error('no sound');
    });
    lend({ sfx: { play } });
    expect(await endsOf('solo', 10)).toEqual([896]);
  });
});

it('never reports once it is cancelled, also from behind its gate', async () => {
  const done = vi.fn();
  // The gate opens at 5000 ms, after the cancel at 4000, so the late opening must not bring the
  // intro back.
  playCardIntro('solo', players(4), { gate: () => new Promise((open) => setTimeout(open, 5000)) }, done);
  await vi.advanceTimersByTimeAsync(4000);
  cancelIntro();
  await vi.advanceTimersByTimeAsync(60_000);
  expect([done.mock.calls, byId('pcIntro')]).toEqual([[], null]);
});

it('offers its skip button only while a tap skips', () => {
  // One mock serves both rounds, so the expected count is a running total: 0 after the first tap,
  // 1 after the second.
  const done = vi.fn();
  for (const hold of ['0', '1']) {
    localStorage.setItem('mvDebugIntroHold', hold);
    playCardIntro('versus', players(2), {}, done);
    vi.advanceTimersByTime(1000);
    tap('.pci-skip');
    expect([findAll('.pci-can-skip'), done.mock.calls.length]).toEqual([[], Number(hold)]);
  }
});

it("shows the player's team first and no third, a stranger's card cut down, and names as typed", () => {
  S.name = 'Robin';
  const stranger = {
    sp: 'voltfox',
    team: 'a',
    isReal: true,
    name: '<i>Ann',
    card: { f: 'x"y', b: ['r:gold', 'l:7'] },
  };
  // The local player comes last on purpose: team c has to move to the front, team a stays as the
  // foe, and team b is left out. The save's name also replaces "Host".
  const others = [
    { sp: 'voltfox', team: 'b' },
    { sp: 'voltfox', team: 'c', name: 'Host', isLocal: true },
  ];
  playCardIntro('versus', [stranger, ...others], {}, vi.fn());
  const [own, foe] = findAll('.pc');
  expect(findAll('.pc-name').map(({ textContent }) => textContent)).toEqual(['Robin', '<i>Ann']);
  expect([own, foe].map((card) => findAll('.pc-standing > b, .pc-badges > *', card).length)).toEqual([1, 1]);
  // The stranger's frame name contains a quote mark, and the card falls back to the classic frame.
  expect(foe.classList.contains('pc-f-classic')).toBe(true);
  // A fighter without a species cannot be shown, and the call says so by returning false.
  expect(playCardIntro('solo', [{ sp: '' }], {}, vi.fn())).toBe(false);
});
