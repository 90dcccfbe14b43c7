// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { HOSTILE } from '../../../game/meta/testing/damaged-saves';
import { reportClientError } from '../../backend/client-errors';
import { askToUseMobileData } from '../../platform/packs/app-packs';
import { VIEWS } from '../navigation';
import { byId, findAll, pageElement } from '../page';
import { lend, mountAppPage, tap, textOf } from '../testing/app-page';
import {
  confirmDialog,
  hideOverlay,
  installOverlayHost,
  layer,
  leave,
  modal,
  overlayIsShown,
  showOverlay,
  showRewards,
  toast,
} from './index';

const settle = (ms = 0) => vi.advanceTimersByTimeAsync(ms);
const pressEscape = () =>
  document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
const CARD = '<div class="modal"><h2>Hello</h2></div>';

beforeEach(() => {
  vi.useFakeTimers();
  mountAppPage();
  installOverlayHost();
  VIEWS.home = () => '';
});
afterEach(async () => {
  hideOverlay();
  await settle(1000);
});

it('shows markup in a toast as text, and gives a newer toast its own full time', async () => {
  toast('first');
  await settle(1000);
  toast(HOSTILE);
  expect(findAll('#toast img').map((image) => image.getAttribute('src'))).toEqual([
    '/assets/icons/currencies/coins.webp',
  ]);
  await settle(1000);
  expect(pageElement('toast').className).toBe('show');
  await settle(700);
  expect(pageElement('toast').className).toBe('');
});

it('tells the player of an uncaught failure', () => {
  vi.spyOn(console, 'error').mockImplementationOnce(() => {});
  reportClientError('x'.repeat(200), 'unhandledrejection');
  expect(textOf('#toast')).toBe(`Error (unhandledrejection): ${'x'.repeat(140)}`);
});

it('makes the page behind a dialog inert, names the dialog, and undoes both', async () => {
  const onClose = vi.fn();
  confirmDialog('', { title: 'Sure?', onClose });
  await settle();
  expect(['app', 'toast'].map((id) => pageElement(id).hasAttribute('inert'))).toEqual([true, false]);
  expect(byId(pageElement('overlay').getAttribute('aria-labelledby') ?? '')?.textContent).toBe('Sure?');
  pressEscape();
  await settle();
  expect([overlayIsShown(), pageElement('app').hasAttribute('inert'), onClose.mock.calls.length]).toEqual([
    false,
    false,
    1,
  ]);
});

it.each([
  ['a plain card', () => showOverlay(CARD), true],
  ['a full page', () => showOverlay('<div class="modal" style="min-height:100vh"></div>'), false],
  ['a kit modal', () => modal({ html: CARD }), true],
  ['a kit modal that must be answered', () => modal({ html: CARD, dismissable: false }), false],
])('%s: close button and backdrop tap', async (_, open, dismissable) => {
  open();
  await settle();
  expect(findAll('#overlay .modal-x')).toHaveLength(Number(dismissable));
  tap('#overlay');
  expect(overlayIsShown()).toBe(!dismissable);
});

it('never lets the handle of a replaced dialog, or a fade under way, close the next one', async () => {
  const onClose = vi.fn();
  const first = confirmDialog('', { onClose });
  await settle();
  leave();
  showOverlay(CARD);
  first.close();
  await settle(200);
  expect([overlayIsShown(), onClose.mock.calls.length, findAll('#overlay .modal')[0].dataset.swap]).toEqual([
    true,
    0,
    '1',
  ]);
});

it('closes only the top layer on Escape, and gives the focus back', () => {
  const first = layer({ html: '<button id="opener">x</button>' });
  pageElement('opener').focus();
  const second = layer({ html: '' });
  expect(second.el.style.zIndex).toBe('1101');
  pressEscape();
  expect([first.el.isConnected, second.el.isConnected, document.activeElement?.id]).toEqual([
    true,
    false,
    'opener',
  ]);
  first.close();
});

it('opens a chest before the reward, unless the reveal takes it', async () => {
  showRewards('Won', '', { coins: 1500, gems: 0, xp: 30 }, 'coins', { chestTier: 'epic' });
  expect(byId('chestIntroClosed')?.getAttribute('src')).toBe('/assets/chests/chest-epic-closed.webp');
  await settle(560);
  expect(findAll('#overlay .reward-row b').map(({ textContent }) => textContent)).toEqual(['+1500']);
  tap('[data-reward="close"]');

  const reveal = vi.fn(() => true);
  lend({ claim: { revealOn: () => true, reveal } });
  showRewards('<b>Won</b>', '', { dna: 5 }, 'dna', { chestTier: 'rare' });
  expect(overlayIsShown()).toBe(false);
  expect(reveal).toHaveBeenCalledWith(
    expect.objectContaining({ title: 'Won', items: [{ kind: 'dna', amount: 5 }] }),
  );
});

it.each([
  ['now', () => tap('[data-answer="now"]')],
  ['wait', () => tap('#overlay .back')],
  ['wait', () => showOverlay(CARD)],
])('the question about mobile data always gets its answer: %s', async (answer, act) => {
  const asked = askToUseMobileData(30 * 2 ** 20);
  expect(await askToUseMobileData(1)).toBeUndefined();
  act();
  await settle();
  expect(await asked).toBe(answer);
});
