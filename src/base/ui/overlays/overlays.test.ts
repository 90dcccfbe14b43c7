// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { t } from '../../../game/core/texts';
import { HOSTILE } from '../../../game/meta/testing/damaged-saves';
import { reportClientError } from '../../backend/client-errors';
import { goBack } from '../back/go-back';
import { html } from '../html';
import { screenHeader } from '../markup';
import { askToUseMobileData } from '../mobile-data';
import { byId, findAll, pageElement } from '../page';
import { rich } from '../rich-text';
import { mountAppPage, tap, textOf } from '../testing/app-page';
import { ask, closeLayers, openDialog, openLayer, openPage, openSheet, toast, topLayer } from './index';
import { showRewards } from './rewards';

/**
 * Moves the fake clock on and lets waiting promises run, so it works only after `beforeEach` has
 * put the fake timers in. With 0 it runs what is due now.
 */
const settle = (ms = 0) => vi.advanceTimersByTimeAsync(ms);
const content = () => html`<button id="inside">x</button>`;

beforeEach(() => {
  vi.useFakeTimers();
  mountAppPage();
});
afterEach(async () => {
  // The layer stack and the toast's timer live in their modules and outlast a test. The 2000 ms
  // cover the toast's 1700 and a layer's fade of 160, so neither runs on into the next page.
  closeLayers();
  await settle(2000);
});

it('shows markup in a toast as text, and gives a newer toast its own full time', async () => {
  toast('first');
  await settle(1000);
  toast(HOSTILE);
  // The one image expected is the coin icon that `toast` itself puts in; an image made from the
  // hostile markup would be a second entry.
  expect(findAll('#toast img').map((image) => image.getAttribute('src'))).toEqual([
    '/assets/icons/currencies/coins.webp',
  ]);
  // The first toast would end at 1700 and the second, shown at 1000, at 2700. At 2000 the old
  // timer would have hidden it already; at 2700 its own has.
  await settle(1000);
  expect(pageElement('toast').className).toBe('show');
  await settle(700);
  expect(pageElement('toast').className).toBe('');
});

it('tells the player of an uncaught failure', () => {
  vi.spyOn(console, 'error').mockImplementationOnce(() => {});
  reportClientError('x'.repeat(200), 'unhandledrejection', toast);
  // Of 200 characters 140 are left, so the message is cut before it reaches the toast.
  expect(textOf('#toast')).toBe(`Error (unhandledrejection): ${'x'.repeat(140)}`);
});

it.each<[string, (name: string) => unknown]>([
  ['a dialog', (name) => openDialog({ title: name, sub: name, content })],
  ['a sheet', (name) => openSheet({ title: t('account.name.taken', { name }), content })],
  ['a page', (name) => openPage({ title: 'Page', content: () => screenHeader({ title: name }) })],
  ['a question', (name) => ask({ title: 'Sure?', text: rich('results.seq.try', { name }), confirm: name })],
  ['a reward', (name) => showRewards({ title: name, picture: name, reward: {} })],
  ['an attribute', (name) => openLayer({ content: () => html`<p title="${name}">${name}</p>` })],
])("takes a stranger's name as text in %s", (_, open) => {
  open(HOSTILE);
  // The whole string must be readable as text, neither parsed nor stripped. For the attribute row
  // this covers only the paragraph's body; the search for `onerror` below covers the attribute.
  expect(topLayer()?.el.textContent).toContain(HOSTILE);
  expect(findAll('[onerror]')).toEqual([]);
});

// The button in the closed `details` cannot take the focus, so the summary counts as the last
// control. The event must bubble to reach the layer's listener and be cancelable for
// `defaultPrevented` to show that the layer took over.
it('leads Tab from the last control back to the first, past what is folded away', () => {
  const folded = html`<details><summary>More</summary><button>folded</button></details>`;
  openLayer({ content: () => html`<button id="inside">x</button>${folded}` });
  const summary = findAll('summary')[0];
  summary.focus();
  const tab = new KeyboardEvent('keydown', { key: 'Tab', bubbles: true, cancelable: true });
  summary.dispatchEvent(tab);
  expect([tab.defaultPrevented, document.activeElement]).toEqual([true, byId('inside')]);
});

it('makes the page behind a dialog inert, names the dialog, and undoes both', () => {
  const onClose = vi.fn();
  const { el, close } = openDialog({ title: 'Sure?', content, onClose });
  expect(['app', 'toast'].map((id) => pageElement(id).hasAttribute('inert'))).toEqual([true, false]);
  expect(byId(el.getAttribute('aria-labelledby') ?? '')?.textContent).toBe('Sure?');
  // Back closes the dialog, and the second `close` finds the lifetime ended and returns, so
  // `onClose` is counted once.
  goBack();
  close();
  expect([topLayer(), pageElement('app').hasAttribute('inert'), onClose.mock.calls.length]).toEqual([
    undefined,
    false,
    1,
  ]);
});

it.each([true, false])('a tap beside a dialog closes it if it is dismissable (%s)', (dismissable) => {
  const { el, lifetime } = openDialog({ title: '', content, dismissable });
  expect(el.querySelectorAll('.back')).toHaveLength(Number(dismissable));
  // `click()` sends no `pointerdown`; it passes as a tap because its `detail` is 0, as with a
  // click from the keyboard.
  el.click();
  expect(lifetime.ended).toBe(dismissable);
});

it('takes no tap that began before it was there for one beside it', () => {
  const { el, lifetime } = openLayer({ content });
  // A `detail` of 1 stands for a real press, which counts only after a `pointerdown` on the layer
  // itself.
  const lift = () => el.dispatchEvent(new MouseEvent('click', { detail: 1 }));
  lift();
  expect(lifetime.ended).toBe(false);
  el.dispatchEvent(new Event('pointerdown'));
  lift();
  expect(lifetime.ended).toBe(true);
});

it('closes only the top layer on Back, and gives the focus back', () => {
  const first = openLayer({ content });
  pageElement('inside').focus();
  const second = openLayer({ content: () => 'Hello' });
  // The second layer holds nothing that takes focus, so the focus rests on the layer's own
  // element.
  expect(document.activeElement).toBe(second.el);
  goBack();
  expect([topLayer(), document.activeElement?.id]).toEqual([first, 'inside']);
});

it('opens a chest before the reward', async () => {
  showRewards({ title: 'Won', reward: { coins: 1500, gems: 0 }, chestTier: 'epic' });
  expect(byId('chestIntroClosed')?.getAttribute('src')).toBe('/assets/chests/chest-epic-closed.webp');
  // Exactly the chest's 560 ms: its layer closes and the reward opens in the same step. The zero
  // gems get no row.
  await settle(560);
  expect(findAll('.reward-row b').map(({ textContent }) => textContent)).toEqual(['+1,500']);
});

it.each([
  ['now', () => tap('[role="dialog"] .btn.primary')],
  ['wait', goBack],
])('the question about mobile data always gets its answer: %s', async (answer, act) => {
  const asked = askToUseMobileData(30 * 2 ** 20);
  // A second question while the first is still open resolves to undefined and leaves the first one
  // waiting for its answer.
  expect(await askToUseMobileData(1)).toBeUndefined();
  act();
  await settle();
  expect(await asked).toBe(answer);
});
