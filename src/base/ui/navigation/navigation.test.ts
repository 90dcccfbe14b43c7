// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { report } from '../../../game/core/report';
import { goBack } from '../back/go-back';
import { elementOf, html } from '../html';
import { installMenus } from '../install';
import { ticking } from '../markup';
import { onDemand } from '../on-demand';
import { closeLayers } from '../overlays';
import { byId, findAll, pageElement } from '../page';
import { mountAppPage, tap, textOf } from '../testing/app-page';
import { coverMenus, currentView, followLink, go, render, type Screen, screenIsReady } from '.';
import { addRoom } from './rooms';

/**
 * Runs the real menus in a simulated page under fake timers, with one test room that supplies
 * home, a list, a screen that fails to load and a detail screen. The tests move about with `go`,
 * `goBack`, links and taps, then check what is shown, where the focus is, which timers remain and
 * what was reported. They share the page, the room and the mutable `state`, so each starts from
 * reset values and a fresh visit home, and open layers and reports are cleared after it.
 */
declare module './types' {
  interface Views {
    testList: string | undefined;
    testGone: undefined;
    testDetail: undefined;
  }
}

const ticks = vi.fn();
const state = { unread: 0, isBroken: false };

const list: Screen<string | undefined> = {
  // The interval belongs to the lifetime of the visit, so `ticks` shows whether a screen that was
  // left still runs.
  enter: ({ lifetime }) => lifetime.every(100, ticks),
  render({ arg }) {
    if (state.isBroken) throw new Error('broken');
    return html`<h1>${arg} ${state.unread}</h1><input id="search"><button id="more">More</button><p>${ticking(() => String(Date.now()))}</p>`;
  },
};

// The fake clock comes first, so that timers started while mounting and installing are under its
// control too.
vi.useFakeTimers();
mountAppPage();
installMenus();
// The tabs are listed against their positions to show that sorting decides their order. `testGone`
// has no `fromLink`, so no link can open it, while `testList` refuses only the text "no".
addRoom({
  screens: {
    home: {
      load: () => ({ render: () => html`<button id="play">Play</button>` }),
      tab: 'home',
      isKept: true,
    },
    testList: { load: async () => list, tab: 'testList', fromLink: (arg) => (arg === 'no' ? null : { arg }) },
    testGone: { load: () => Promise.reject(new Error('404')) },
    testDetail: { load: () => ({ render: () => html`<h1>Detail</h1>`, back: () => go('testList') }) },
  },
  tabs: [
    { view: 'testList', position: 1, label: () => 'List', badge: () => state.unread },
    { view: 'home', position: 0, label: () => 'Home' },
  ],
});

beforeEach(() => {
  Object.assign(state, { unread: 0, isBroken: false });
  go('home');
});
afterEach(() => {
  closeLayers();
  report.clear();
});

// The heading holds just the count, as `arg` is undefined here, while the badge stops at 99 for
// 120 unread. Comparing the focused element with `search` itself proves that the redraw kept the
// same input.
it('keeps the focus and what was typed over a redraw, and brings the tabs up to date', async () => {
  tap('[data-tab="testList"]');
  await screenIsReady();
  const search = Object.assign(pageElement('search'), { value: 'vol' });
  search.focus();
  state.unread = 120;
  render();
  expect([textOf('h1'), textOf('.nav.on .badge')]).toEqual(['120', '99']);
  expect(document.activeElement).toBe(search);
  expect(findAll('.nav').map(({ dataset }) => dataset.tab)).toEqual(['home', 'testList']);
});

it.each([
  ['Back', goBack],
  ['a match', () => coverMenus(true)],
])('leaves nothing of a screen running after %s', async (_, leave) => {
  go('testList');
  await screenIsReady();
  leave();
  // Cleared after leaving, so only later ticks count; an interval left running would tick 50 times
  // in the 5000 ms.
  ticks.mockClear();
  vi.advanceTimersByTime(5000);
  expect([ticks.mock.calls.length, vi.getTimerCount(), byId('search')]).toEqual([0, 0, null]);
  // Uncovers the menus for the tests that follow; after the Back case they are not covered and
  // this does nothing.
  coverMenus(false);
});

it('gives a kept screen back as it was, with its focus', async () => {
  const play = pageElement('play');
  play.focus();
  go('testList');
  await screenIsReady();
  expect(document.activeElement?.getAttribute('data-view')).toBe('testList');
  // The first step back leaves the list, the second finds no way further from home. The focus is
  // read last, after both, and must be on the very same button, because home is kept.
  expect([goBack(), goBack(), document.activeElement]).toEqual([true, false, play]);
});

// The detail screen's `back` itself calls `go('testList')`. That visit counts as a return because
// it happens during `goBack`, whereas the later plain `go` does not.
it('gives the focus back to the button that led on, but not on a fresh visit', async () => {
  go('testList');
  await screenIsReady();
  pageElement('more').focus();
  go('testDetail');
  goBack();
  await screenIsReady();
  expect(document.activeElement).toBe(pageElement('more'));
  go('testList');
  await screenIsReady();
  expect(document.activeElement?.getAttribute('data-view')).toBe('testList');
});

// "constructor" exists on every plain object by inheritance, so it checks that only views really
// added are followed.
it.each([
  ['testList:all', 'testList'],
  ['testList:no', 'home'],
  ['testGone', 'home'],
  ['constructor', 'home'],
])('follows the link %s to %s', (link, view) => {
  followLink(link);
  expect(currentView()).toBe(view);
});

// The two failures differ in their main button: Reload when the screen did not load, the way home
// when it could not draw. Each must be reported exactly once.
it('says so when a screen does not come or cannot draw itself, and leads home', async () => {
  go('testGone');
  await screenIsReady();
  expect(textOf('#screen [role="alert"] .btn.primary')).toBe('Reload');
  state.isBroken = true;
  go('testList');
  await screenIsReady();
  tap('#screen [role="alert"] .btn.primary');
  expect([currentView(), report.counts()]).toEqual([
    'home',
    { 'screen.testGone.load': 1, 'screen.testList': 1 },
  ]);
});

it('offers a reload for a sheet that does not come, and takes piled-up taps as one', async () => {
  const open = vi.fn();
  // The single rejection is used up by the first tap; later calls get the resolved sheet set as
  // the default below.
  const fetchSheet = vi.fn<() => Promise<{ open(): void }>>().mockRejectedValueOnce(new Error('404'));
  const openSheet = onDemand('sheet', fetchSheet.mockResolvedValue({ open })).offer((sheet) => sheet.open);
  openSheet();
  await vi.advanceTimersByTimeAsync(0);
  expect(textOf('[role="dialog"] .btn.primary')).toBe('Reload');
  // Both taps come before the pending fetch can settle, so they must end in one `open`.
  openSheet();
  openSheet();
  await vi.advanceTimersByTimeAsync(0);
  expect(open).toHaveBeenCalledOnce();
});

it('walks through choices with the arrow keys, round their ends, and past what is locked', () => {
  const choices = elementOf(html`<div role="radiogroup">
    <button role="radio">1</button><button role="radio" disabled>2</button><button role="radio">3</button>
  </div>`);
  document.body.append(choices);
  choices.querySelector('button')?.focus();
  // From 1, right skips the disabled 2 and reaches 3, down wraps round to 1, left wraps back to 3,
  // and Enter moves nothing.
  const walked = ['ArrowRight', 'ArrowDown', 'ArrowLeft', 'Enter'].map((key) => {
    document.activeElement?.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
    return document.activeElement?.textContent;
  });
  choices.remove();
  expect(walked).toEqual(['3', '1', '3', '3']);
});
