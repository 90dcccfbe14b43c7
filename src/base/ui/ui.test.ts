// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { keys } from '../../game/core/keys';
import { t, useLanguage } from '../../game/core/texts';
import { wornMastery } from '../../game/meta/mastery-titles';
import { deployment } from '../platform/deployment';
import { standInShell, standInStorage } from '../platform/testing/stand-ins';
import { newGame, S } from '../save';
import { MVArt } from './art/painted';
import { swipeCommits } from './back/swipe-back';
import { sfxPlay } from './feel';
import { dragSideways } from './feel/sideways';
import { installTapFeel } from './feel/tap-feel';
import { fmtCurrency } from './format';
import { renderInto } from './html';
import { holdBackFromWallet, ownedMasteryTitles, walletHTML } from './markup';
import { byId, pageElement } from './page';
import { onRender } from './redraw';
import { seasonThemeAt } from './season-theme';
import { lend, tap } from './testing/app-page';
import { startUpdateGate } from './update-gate';

/**
 * Made anew before each test. Tests fill its content to set what was stored, or read it to see
 * what the code has written.
 */
let storage = standInStorage();

beforeEach(() => {
  vi.useFakeTimers();
  storage = standInStorage();
});
// Timers that a test leaves behind would otherwise fire when a later one moves the clock.
afterEach(() => vi.clearAllTimers());

it('writes amounts', () => {
  const amounts = [9999, 10_000, 12_399, 999_999, 1_250_000, -12_345, 'abc'];
  // Short forms start at 10,000 and are cut, not rounded: 12,399 gives 12.3k and 999,999 stays
  // below a million as 999.9k. A zero after the point is dropped, and what is no number reads as
  // 0.
  expect(amounts.map(fmtCurrency)).toEqual(['9,999', '10k', '12.3k', '999.9k', '1.2M', '-12.3k', '0']);
  // Registered before the switch, so English comes back even if the check below fails.
  onTestFinished(() => useLanguage('en'));
  useLanguage('de');
  expect([9999, 12_345].map(fmtCurrency)).toEqual(['9.999', '12,3k']);
});

it('a gain flies to the wallet before it counts, unless it is hidden or has flown already', () => {
  newGame();
  const wallet = document.body.appendChild(document.createElement('div'));
  const draw = () => renderInto(wallet, walletHTML());
  const gains = () => [...document.querySelectorAll('.mv-fly')].map(({ textContent }) => textContent);
  const shownCoins = () => wallet.querySelector('[data-currency="coins"]')?.textContent;
  // Without layout every box would be empty; this gives all elements a place and a size.
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue(new DOMRect(10, 10, 60, 20));
  Object.assign(Element.prototype, { animate() {} });
  // Read at each call of elementFromPoint, so setting it later covers or uncovers the wallet.
  let topmost: Element | null = document.body;
  Object.assign(document, { elementFromPoint: () => topmost });
  onTestFinished(() => {
    vi.restoreAllMocks();
    wallet.remove();
  });
  const earn = (coins: number) => {
    S.coins += coins;
    draw();
  };
  draw();

  // The body is topmost, so the wallet counts as hidden and the gain doesn't fly. It is added
  // quietly, from 1,200 to 1,210.
  earn(10);
  expect(gains()).toEqual([]);
  vi.advanceTimersByTime(2000);
  topmost = wallet.querySelector('[data-currency="coins"] b');
  // Now the coin count itself is topmost. The amount stays at 1,210 while +250 is in the air and
  // becomes 1,460 once it has landed.
  earn(250);
  expect([gains(), shownCoins()]).toEqual([['+250 '], '1,210']);
  vi.advanceTimersByTime(2000);
  expect([gains(), shownCoins()]).toEqual([[], '1,460']);

  // After the release no line here draws the wallet, so draw has to be registered for redraws.
  const stopDrawing = onRender(draw);
  // While the 40 are held back, the wallet shows 1,460 although S.coins is 1,500. Released, they
  // are added without a second flight.
  const release = holdBackFromWallet({ coins: 40 });
  earn(40);
  expect(shownCoins()).toBe('1,460');
  release();
  expect(gains()).toEqual([]);
  vi.advanceTimersByTime(2000);
  expect(shownCoins()).toBe('1,500');
  stopDrawing();
});

it('paints outlines and shades', () => {
  // Four scallops without a bump give a plain round: the points lie at 10 on the axes, the control
  // points at 10 times the cosine of 45 degrees, which is 7.1.
  expect(MVArt.fluff({ cx: 0, cy: 0, rx: 10, ry: 10 }, { scallops: 4, bump: 0 })).toBe(
    'M10 0Q7.1 7.1 0 10Q-7.1 7.1 -10 0Q-7.1 -7.1 0 -10Q7.1 -7.1 10 0Z',
  );
  // The ends of the scale are a dark brown and a warm white, not black and white.
  expect([0, -1, 1].map((amount) => MVArt.shade('#336699', amount))).toEqual([
    '#336699',
    '#2a1710',
    '#fffaec',
  ]);
  // Equal arguments still give different markup, so two crowns can't be compared as text.
  expect(MVArt.crown(24)).not.toBe(MVArt.crown(24));
});

it('lists a title once for each species, and puts on an only title', () => {
  newGame();
  // One title is earned and none was picked, so it is worn without asking.
  S.creatureTrophies = { c1: 250 };
  expect(wornMastery(S)).toMatchObject({ sp: 'blazelion', tier: 0 });
  S.creatures[1].sp = 'blazelion';
  // Two creatures of one species with 750 each bring three titles, not three for each. With
  // several to choose from and none picked, none is worn.
  Object.assign(S, { creatureTrophies: { c1: 750, c2: 750 }, equippedTitle: null });
  expect([ownedMasteryTitles().length, wornMastery(S)]).toEqual([3, undefined]);
});

const SHORT_SEASON = {
  [keys.seasonCfg]: '{"s2Start":"2026-12-01T08:00:00Z","s2End":"2026-12-10T08:00:00Z"}',
};
// A date alone is read as midnight UTC. The stored switch "off" ends the look, "idle" does not,
// and the preview beats even Halloween. With the short season the look starts with s2Start, is
// still on twenty days after s2End, and is gone by the new year.
it.each([
  ['2026-09-15', {}, ''],
  ['2026-10-15', {}, 'autumn halloween'],
  ['2026-11-05', {}, 'autumn'],
  ['2026-11-21', {}, 'seasonTwo'],
  ['2026-11-21', { [keys.s2Splash]: 'off' }, ''],
  ['2026-11-21', { [keys.s2Splash]: 'idle', [keys.seasonCfg]: '{"s2Start":"2025-01-01"}' }, 'seasonTwo'],
  ['2026-10-15', { [keys.season2Preview]: '1' }, 'seasonTwo'],
  ['2026-11-21', SHORT_SEASON, 'autumn'],
  ['2026-12-30', SHORT_SEASON, 'seasonTwo'],
  ['2027-01-01', SHORT_SEASON, ''],
])('on %s with %j the look is "%s"', (date, stored, look) => {
  Object.assign(storage.content, stored);
  const on = Object.entries(seasonThemeAt(Date.parse(date))).filter(([, isOn]) => isOn);
  expect(on.map(([name]) => name).join(' ')).toBe(look);
});

it('goes back on a long drag or a quick flick', () => {
  // A drag of 400 goes back even at speed 0, one of 30 does at speed 0.6, but 300 at 0.1 is
  // neither long nor quick enough.
  expect([swipeCommits(400, 0, 1000), swipeCommits(30, 0.6, 1000), swipeCommits(300, 0.1, 1000)]).toEqual([
    true,
    true,
    false,
  ]);
});

// Each outcome is the scroll position and the count of presses. The mouse pulls 160 - 100 = 60 and
// its click is swallowed; 3 px are still a press. A touch is left alone.
it.each([
  ['mouse', 100, [60, 0]],
  ['mouse', 157, [0, 1]],
  ['touch', 100, [0, 1]],
])(
  'a strip that the %s pulls from 160 to %i scrolls, or else is pressed',
  (pointerType, clientX, outcome) => {
    let presses = 0;
    document.body.innerHTML = '<div id="strip"><button id="card"></button></div>';
    const [strip, card] = [pageElement('strip'), pageElement('card')];
    card.onclick = () => presses++;
    strip.onpointerdown = dragSideways;
    const send = (type: string, x: number) =>
      card.dispatchEvent(new PointerEvent(type, { bubbles: true, pointerType, clientX: x }));
    send('pointerdown', 160);
    send('pointermove', clientX);
    send('pointerup', clientX);
    card.click();
    expect([strip.scrollLeft, presses]).toEqual(outcome);
    // The click is swallowed only until a timer has run, so one millisecond later the card can be
    // pressed again.
    vi.advanceTimersByTime(1);
    card.click();
    expect(presses).toBe(outcome[1] + 1);
  },
);

it('adds to a tap only the feedback that its handler did not give', () => {
  const sounds: string[] = [];
  const { calls } = standInShell();
  lend({ sfx: { play: (key: string) => sounds.push(key) } });
  document.body.innerHTML =
    '<button id="plain"></button><button id="loud"></button><p data-notap><button id="mute"></button></p>';
  pageElement('loud').onclick = () => sfxPlay('buy');
  installTapFeel();
  // The two taps on the plain button lie 50 ms apart and make one ui_tap between them. The loud
  // one plays buy instead of it, and the one inside data-notap adds no sound.
  for (const [id, pauseMs] of [
    ['plain', 50],
    ['plain', 500],
    ['loud', 500],
    ['mute', 500],
  ] as const) {
    tap(`#${id}`);
    vi.advanceTimersByTime(pauseMs);
  }
  expect([sounds, calls]).toEqual([
    ['ui_tap', 'buy'],
    ['LIGHT', 'LIGHT'],
  ]);
});

it('offers a newer version until it is put off, and blocks an old build once the match is over', async () => {
  // Version 1.10 is newer than 1.9 because the parts are compared as numbers; read as decimals it
  // would be older.
  const { bridge, heard } = standInShell({ version: '1.9', build: '10' });
  const gate = { minBuild: 0, inMatch: false };
  const lookUp = vi.fn(async () => Response.json({ results: [{ version: '1.10' }] }));
  vi.stubGlobal('fetch', lookUp);
  // Without both a store id and a lookup host, no lookup is made.
  Object.assign(deployment, { storeId: '1', storeLookupHost: 'https://store.example' });
  lend({ render3d: { minBuild: () => gate.minBuild, stat() {} }, match3d: { busy: () => gate.inMatch } });
  await startUpdateGate(bridge.app);
  await vi.advanceTimersByTimeAsync(4000);
  // tap throws while the offer is not there yet, so waitFor tries again until it is.
  await vi.waitFor(() => tap('#mvUpdateOffer .btn.plain'));
  // Coming back to the app looks again, but the last answer is less than a minute old: fetch stays
  // at one call, and the version that was put off is not offered anew.
  heard.state(true);
  await vi.advanceTimersByTimeAsync(10);
  expect([byId('mvUpdateOffer'), storage.content[keys.updDismissed], lookUp.mock.calls.length]).toEqual([
    null,
    '1.10',
    1,
  ]);

  // Build 10 is below 11, but a match is on, so the block only sets its timer of 20 seconds and
  // comes when that runs out.
  Object.assign(gate, { minBuild: 11, inMatch: true });
  window.dispatchEvent(new Event('mv3d-config'));
  expect(byId('mvUpdateBlock')).toBeNull();
  gate.inMatch = false;
  vi.advanceTimersByTime(20_000);
  expect(byId('mvUpdateBlock')?.getAttribute('role')).toBe('alertdialog');
  // This build names no store: no button that would do nothing, but the way in words.
  expect(byId('mvUpdateBlock')?.querySelector('button')).toBeNull();
  expect(byId('mvUpdateBlock')?.textContent).toContain(t('update.where'));
});
