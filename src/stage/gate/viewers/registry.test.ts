// @vitest-environment happy-dom
import { beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { lend } from '../../../base/ui/testing/app-page';
import { muteFrames, putAt } from '../../viewers/testing/host-page';
import { keepDevice } from '../device';
import { vrect } from './placement';
import { gate, stillsOk } from './viewer-gate';
import { type ViewerOptions, viewers } from './viewer-registry';
import { viewerSrc } from './viewer-source';

/**
 * Sets the two things the address lookup reads, the query and the delivery tag. Replacing the
 * whole head keeps a tag from an earlier test from being found first.
 */
function open(search = '', delivery = 'bundle'): void {
  history.replaceState(null, '', `/${search}`);
  document.head.innerHTML = `<meta name="mv-has-3d" content="${delivery}">`;
}

beforeAll(muteFrames);
beforeEach(() => {
  vi.spyOn(console, 'info').mockReturnValue();
  // The registry lives as long as the module, so entries and a forced cap would otherwise leak
  // into the next test.
  viewers._reset();
  // Accepted addresses are remembered here and would outlive the switch that brought them.
  sessionStorage.clear();
  open();
});

describe('the registry', () => {
  // Each row holds the case's name, the viewers already present, the newcomer's options, and the
  // kinds that must be left, in order of registration.
  it.each<[string, ViewerOptions[], ViewerOptions, string[]]>([
    ['a modal one evicts a plain one', [{ kind: 'a' }], { modal: true }, ['new']],
    ['an equal one is denied', [{ kind: 'a' }], {}, ['a']],
    ['a warm one gives way to anything', [{ kind: 'a', warm: true, pri: 9 }], { pri: 0.1 }, ['new']],
    [
      'the older unseen one goes',
      [
        { kind: 'a', visible: false },
        { kind: 'b', visible: () => false, pri: 0 },
      ],
      {},
      ['b', 'new'],
    ],
    [
      'the least important one goes',
      [
        { kind: 'a', pri: 2 },
        { kind: 'b', pri: 1 },
      ],
      { pri: 3 },
      ['a', 'new'],
    ],
  ])('when full, %s', (_, present, newcomer, left) => {
    // The cap equals the number already present, so the newcomer finds the registry exactly full
    // whatever device the test runs on.
    viewers._setCap(present.length);
    for (const options of present) viewers.register(options);
    viewers.register({ kind: 'new', ...newcomer });
    expect(viewers.list().map(({ kind }) => kind)).toEqual(left);
  });

  it('takes a frame down and announces its place even when its host throws', () => {
    const freed = vi.fn();
    window.addEventListener('mv3d-viewer-freed', freed);
    const iframe = document.body.appendChild(document.createElement('iframe'));
    // Parsing a lone brace throws, which makes this a host whose release callback fails.
    viewers.register({ kind: 'egg', iframe, release: () => JSON.parse('{') });
    viewers.register({ kind: 'emblem' });
    // The array is evaluated from left to right, so the size and the frame's state are read after
    // the release. The emblem is not among the named kinds and stays.
    expect([viewers.releaseAll('hatch', ['egg', 'chest']), viewers.size(), iframe.isConnected]).toEqual([
      1,
      1,
      false,
    ]);
    // An unknown id must change nothing and announce nothing, which is why the next line still
    // expects a single event.
    expect(viewers.unregister(999)).toBe(false);
    expect(freed.mock.calls.map(([{ detail }]) => detail)).toEqual([{ kind: 'egg', reason: 'hatch' }]);
  });
});

describe("a viewer's address", () => {
  it.each([
    'https://elsewhere.example/3d/creatureview.html',
    '//elsewhere.example/creatureview',
    '\\\\elsewhere.example/creatureview',
    'javascript:alert(1)//creatureview',
    'data:text/html,/creatureview',
    `blob:${location.origin}/creatureview`,
    '/index.html',
    '/index.html?/creatureview',
    '/notcreatureview.html',
  ])('is never %s, neither from the address nor from storage', (address) => {
    // Encoding keeps a `?` inside the address part of the switch's value, so that the check on the
    // path is what refuses it.
    open(`?egg3d=${encodeURIComponent(address.replace('creature', 'egg'))}`);
    expect(viewerSrc('eggview')).toBe('/3d/eggview.html');
    open(`?pedestal3d=${encodeURIComponent(address)}`);
    // The empty storage shows that a refused address is not remembered either.
    expect([viewerSrc(), sessionStorage.length]).toEqual(['/3d/creatureview.html', 0]);
    // Planted directly, past the check on the switch, because a kept address has to be checked
    // again when it is read.
    sessionStorage.setItem('mv.p3d.src', address);
    expect(viewerSrc()).toBe('/3d/creatureview.html');
  });

  it('may be another copy on this origin, whose neighbours are found and kept for the tab', () => {
    // Under `pack` there is no fallback to the app's own page, so whatever comes back here stems
    // from the switch or from storage.
    open('?pedestal3d=x/y/creatureview', 'pack');
    expect([viewerSrc('creatureview', { remember: false }), viewerSrc('emblemview')]).toEqual([
      'x/y/creatureview',
      'x/y/emblemview.html',
    ]);
    // With the switch gone, the creature page is empty because it was asked with `remember:
    // false`, while the emblem page, derived from its neighbour, was kept.
    open('', 'pack');
    expect([viewerSrc(), viewerSrc('emblemview')]).toEqual(['', 'x/y/emblemview.html']);
  });
});

describe('the gate', () => {
  it('is open with nothing stored; a weak device gets stills only', () => {
    expect(gate()).toMatchObject({ ok: true, src: '/3d/creatureview.html' });
    Object.assign(navigator, { deviceMemory: 2 });
    // The same weak device is refused a live viewer and still allowed stills.
    expect([gate(), stillsOk()]).toMatchObject([{ ok: false, low: true, reasons: ['device-memory'] }, true]);
    // The navigator is shared by the tests in this file, so the memory is raised again for those
    // that follow.
    Object.assign(navigator, { deviceMemory: 8 });
  });

  it('fetches missing packs once, and opens when they are there', async () => {
    const installed: Record<string, unknown> = {};
    // Writes into the same object that `status` hands out, so a later check sees the pack as
    // installed.
    const ensure = vi.fn(async (name: string) => Object.assign(installed, { [name]: {} }));
    // The creature always counts as present, which leaves the device's pack as the only thing
    // missing.
    const creature = { state: () => 'have', prefetch: vi.fn(), packName: String, evictLru: async () => [] };
    lend({
      packs: {
        init() {},
        index: async () => {},
        names: () => null,
        status: () => ({ installed }),
        ensure,
        creature,
      },
    });
    open('', 'pack');
    const ask = () => gate('creatureview', { species: 'voltfox' });
    // The asks below walk through the refusals in the order of the check: device not read yet,
    // wrong platform, then missing pack.
    expect(ask().pack?.why).toBe('device-pending');
    await ask().pack?.pending;
    expect(ask().pack?.why).toBe('platform');
    keepDevice({ platform: 'ios', model: 'iPhone15,2', os: '' });
    expect(ask().pack).toMatchObject({ why: 'tier-pack-not-installed', tier: '3d3-high' });
    // This ask repeats the wish of the line before within the five minutes, so it gets the running
    // queue to wait for. That is why `ensure` is expected only once.
    await ask().pack?.pending;
    expect([ask().ok, ensure.mock.calls.length, creature.prefetch.mock.calls[0][0]]).toEqual([
      true,
      1,
      ['voltfox'],
    ]);
  });
});

// The two widths stand for web views that leave the zoom out of the rectangle and those that
// include it; both must end at 130.
it.each([100, 130])('a zoomed element reported %i wide is 130 wide on the screen', (reported) => {
  document.body.innerHTML = '<div style="zoom: 1.3"><p style="width: 100px"></p></div>';
  const element = document.body.children[0].children[0];
  putAt(element, 0, 0, reported);
  expect(vrect(element).width).toBeCloseTo(130);
});
