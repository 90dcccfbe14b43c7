// @vitest-environment happy-dom
import { afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { lend } from '../../../base/ui/testing/app-page';
import { connectFlags } from '../../../game/core/flags';
import type { SpeciesId } from '../../../game/rules/creatures';
import { clearStrikes } from '../../gate/restraint';
import { viewers } from '../../gate/viewers/viewer-registry';
import { evolve3d } from '../host/evolution-host';
import {
  FRAME,
  firstImage,
  heardBy,
  muteFrames,
  pass,
  putAt,
  queryOf,
  reply,
  standArt,
} from '../testing/host-page';
import { pedestal3d as host, installPedestalHost, type PedestalOptions, type PedestalViewer } from '.';
import { platformUnder } from './platform';

/**
 * Drives the pedestal, its attack previews and the evolution host through their public functions,
 * on a page whose frames are muted. The tests play the viewer's part: `reply` speaks for a frame
 * and `heardBy` reads what the host sent it. Time is faked, so `pass` decides which timers have
 * run, and many expectations sit just before or after a limit from `TIMING`. The host is installed
 * once for all tests; the cleanup after each one resets seats, strikes and flags.
 */
const fallback = vi.fn();
const attach = (
  image: HTMLImageElement,
  options: PedestalOptions = { key: 'lobby' },
  sp: SpeciesId = 'blazelion',
) => host.attach(image, options, sp, 'a', fallback);
const typesHeardBy = ({ frame }: Pick<PedestalViewer, 'frame'>) => heardBy(frame).map(({ type }) => type);

function active(): PedestalViewer {
  const viewer = host._active();
  // Throws the host's own diagnosis, so a refused viewer explains itself in the test's output.
  if (!viewer) throw new Error(host.attachWhy('blazelion'));
  return viewer;
}

async function live(key = 'lobby', image = standArt()): Promise<PedestalViewer> {
  attach(image, { key });
  const viewer = active();
  // `seq` is undefined unless the frame is pooled.
  reply(viewer.frame, 'ready', { seq: viewer.seat.seq });
  await pass(1000);
  // Drops the messages of the start, so that a test sees what follows them.
  heardBy(viewer.frame);
  return viewer;
}

function switchOn(flags: Record<string, boolean>): void {
  connectFlags({ readOverrides: () => flags, writeOverrides() {}, switchedOff: () => null, warn() {} });
}

/** How things stood while the network was down. */
const offline = { refusal: '', fetches: 0 };

beforeAll(async () => {
  muteFrames();
  // Must precede the installation, or the host's first timers would run on the real clock.
  vi.useFakeTimers();
  vi.spyOn(console, 'info').mockReturnValue();
  const fetch = vi.fn().mockRejectedValueOnce(new TypeError('offline'));
  // The first fetch fails and later ones get the list. They share one `Response`, whose body can
  // be read a single time.
  vi.stubGlobal('fetch', fetch.mockResolvedValue(new Response('["blazelion","blazelion-a","voltfox"]')));
  installPedestalHost();
  // Stops short of the half minute after which the list is requested again, so the snapshot below
  // shows one fetch and no list.
  await pass(29_000);
  Object.assign(offline, { refusal: host.attachWhy('blazelion'), fetches: fetch.mock.calls.length });
  await vi.waitFor(() => pass(1000).then(() => expect(host.supports('blazelion')).toBe(true)));
});

beforeEach(() => lend({ MVPedestal: { attach } }));

afterEach(async () => {
  document.body.replaceChildren();
  // Seats are released before the registry is reset, and the pause lets remaining timers run out
  // before strikes and flags are cleared.
  viewers.releaseAll();
  viewers._reset();
  await pass(1000);
  clearStrikes();
  switchOn({});
  fallback.mockClear();
});

describe('a pedestal', () => {
  it('asks for the list of models again half a minute after the network failed', () => {
    expect(offline).toMatchObject({ refusal: 'species list not loaded yet', fetches: 1 });
    // `krakling` is missing from the list above.
    expect([host.supports('voltfox'), host.supports('krakling')]).toEqual([true, false]);
  });

  it('loads after the menu, and hides the art only once the model stands over it', async () => {
    const image = standArt();
    attach(image);
    const viewer = active();
    expect([image.nextSibling, viewer.frame.src]).toEqual([viewer.frame, '']);
    // The art is 200 wide and a tile's margin is 0.18 of that, 36 on either side: left -36, width
    // 200 + 72 = 272.
    expect(viewer.frame.style).toMatchObject({ left: '-36px', width: '272px', visibility: 'hidden' });
    // Exactly the deferral in `TIMING.pedestal`; until then the frame has no address.
    await pass(900);
    expect(queryOf(viewer.frame)).toMatchObject({ sp: 'blazelion-a', stage: '0', tile: '1', calm: '1' });
    // 200 / 272 = 0.7353, and the art is centred in the frame, so both centre values are 0.
    expect(queryOf(viewer.frame).tl).toBe('0.7353,0.7353,0.0000,0.0000');

    reply(viewer.frame, 'ready');
    await pass(500);
    expect([viewer.laidOut, image.style.visibility]).toEqual([false, '']);
    await pass(40);
    // For a moment both are visible, so there is no gap between the still and the model.
    expect([viewer.frame.style.visibility, image.style.visibility]).toEqual(['visible', '']);
    await pass(200);
    expect(image.style.visibility).toBe('hidden');
    host.release(null, 'lobby');
    expect([image.style.visibility, viewer.frame.isConnected, viewers.size()]).toEqual(['', false, 0]);
  });

  it('listens to nobody but its own frame on its own origin', () => {
    attach(standArt());
    // Three errors that must be ignored: one from a strange frame, one from another origin and one
    // with the wrong `mv3dView`.
    reply(document.body.appendChild(document.createElement('iframe')), 'error');
    reply(active().frame, 'error', {}, 'https://elsewhere.example');
    reply(active().frame, 'error', { mv3dView: 0 });
    expect(active().done).toBe(false);
  });

  it('pauses out of sight, also when it went there while loading, and ends with its image', async () => {
    const image = standArt();
    attach(image);
    const viewer = active();
    // Moved above the window before the deferred load begins, so the viewer becomes ready out of
    // sight.
    putAt(image, 100, -900, 200);
    await pass(1000);
    heardBy(viewer.frame);
    reply(viewer.frame, 'ready');
    await pass(2000);
    // Moving the image also changes the layout, and those messages are not the point here.
    expect(typesHeardBy(viewer).filter((type) => type !== 'tile')).toEqual(['pause']);
    putAt(image, 100, 100, 200);
    await pass(2000);
    expect(typesHeardBy(viewer).filter((type) => type !== 'tile')).toEqual(['resume']);
    image.remove();
    await pass(400);
    expect([viewer.done, viewers.size()]).toEqual([true, 0]);
  });

  it('falls back at a failure, tries again after 20 s, and gives up at the third', async () => {
    const image = standArt();
    attach(image);
    for (const tries of [1, 2]) {
      reply(active().frame, 'error', { why: 'contextlost' });
      expect(fallback).toHaveBeenCalledTimes(tries);
      // Just short of the 20 s pause nothing may be active; the 400 ms after it bring the next
      // viewer.
      await pass(19_900);
      expect(host._active()).toBeNull();
      await pass(400);
    }
    // The third viewer gets no reply at all, so it fails by exceeding its 20 s to get ready.
    await pass(20_000);
    expect(fallback).toHaveBeenCalledTimes(3);
    // Far longer than the earlier pauses, to show that no further try follows.
    await pass(120_000);
    expect([host._active(), host.attachWhy('blazelion')]).toEqual([null, 'marked bad this session']);
    expect(image.style.visibility).toBe('');
  });

  it('gives way to the showcase on a phone and returns after it, but not after a match', async () => {
    // With a single slot the showcase can open only by taking the pedestal's.
    viewers._setCap(1);
    const first = await live();
    expect([host.openFull('blazelion', 'a', { name: '<b>' }), host.openFull('voltfox', 'a')]).toEqual([
      true,
      false,
    ]);
    await pass(1000);
    // The name must arrive as text: parsed as markup, `<b>` would leave the heading empty.
    expect([first.done, host._active(), document.querySelector('h2')?.textContent]).toEqual([
      true,
      null,
      '<b>',
    ]);
    window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }));
    await pass(300);
    expect([active().img, document.querySelector('.mv-p3d-full')]).toEqual([first.img, null]);
    // Released for a match and not evicted, so the image is not queued and no frame may come back.
    viewers.releaseAll('match');
    await pass(5000);
    expect(document.querySelector(FRAME)).toBeNull();
  });

  it('passes on pokes, at most one in 700 ms, and drags that begin near the creature', async () => {
    const viewer = await live();
    // The second poke falls within 700 ms of the first: it is accepted, yet one `gesture` is sent.
    // No viewer has the key `results`.
    expect([host.poke('lobby'), host.poke(viewer.img), host.poke('results')]).toEqual([true, true, false]);
    expect(typesHeardBy(viewer)).toEqual(['gesture']);
    putAt(viewer.frame, 0, 0, 100);
    const drag = (...places: number[]) => {
      for (const [i, clientX] of places.entries())
        window.dispatchEvent(new PointerEvent(i ? 'pointermove' : 'pointerdown', { clientX, clientY: 50 }));
      window.dispatchEvent(new PointerEvent('pointerup'));
      return heardBy(viewer.frame).map(({ dx }) => dx ?? 'end');
    };
    // A drag from 15 starts too far from the creature. One of 5 pixels is too short to turn it,
    // but its end is told. In the last, 58 - 50 gives 8 in one step, then 57 - 58 gives -1.
    expect([drag(15, 60), drag(50, 55), drag(50, 55, 58, 57)]).toEqual([[], ['end'], [8, -1, 'end']]);
  });

  it('shares one pooled frame among creatures, and ignores answers to an older load', async () => {
    switchOn({ viewerpool3d: true });
    const first = await live();
    attach(standArt('voltfox'), { key: 'crlist' }, 'voltfox');
    expect(active().frame).toBe(first.frame);
    expect(heardBy(first.frame).slice(-2)).toMatchObject([
      { type: 'load', sp: 'voltfox', seq: 1 },
      { type: 'resume' },
    ]);
    reply(first.frame, 'ready', { seq: 0 });
    expect(active().shown).toBe(false);
    // Disposing of the pool also ends the viewer that sits in it.
    window.dispatchEvent(new Event('mvMemoryWarning'));
    expect([host._active(), first.frame.isConnected, viewers.size()]).toEqual([null, false, 0]);
  });

  it('leaves no frame, timer or listener after fifty of each kind', async () => {
    const listeners = new Set<unknown>();
    vi.spyOn(window, 'addEventListener').mockImplementation((type, listener) => {
      listeners.add(`${type}${listener}`);
    });
    vi.spyOn(window, 'removeEventListener').mockImplementation((type, listener) => {
      listeners.delete(`${type}${listener}`);
    });
    const image = standArt();
    for (let round = 0; round < 50; round++) {
      attach(image);
      host.openFull('blazelion', 'a');
      host.closeFull();
      evolve3d.attach(document.body, { sp: 'blazelion', from: 0, to: 1 })?.release();
      host.release(image);
    }
    // More than eight registrations a round. Without this check, the empty set below would also
    // pass if the spies had seen nothing.
    expect(vi.mocked(window.addEventListener).mock.calls.length).toBeGreaterThan(400);
    vi.mocked(window.addEventListener).mockRestore();
    vi.mocked(window.removeEventListener).mockRestore();
    await pass(240);
    expect([[...listeners], vi.getTimerCount(), document.querySelector(FRAME)]).toEqual([[], 0, null]);
  });

  it("finds the lobby's platform where the backdrop paints it", () => {
    document.body.innerHTML = `<div id="lobby" style="background-size: 200% auto; background-position: 50% 100%">
      <div id="stageSlot"><img></div></div>`;
    const lobby = document.body.children[0];
    putAt(lobby, 0, 0, 836, 400);
    // The test page computes no layout, so the sizes have to be defined by hand.
    Object.defineProperties(lobby, { clientWidth: { value: 836 }, clientHeight: { value: 400 } });
    const art = { left: 0, top: 0, s: 100 };
    expect(platformUnder(firstImage(), art)).toEqual({ cx: 544, cy: 117, rx: 184, ry: 56 });
    // Outside the lobby the platform follows from the art's side of 100: centre at 50 and 90,
    // radius 42, and 0.3 of that for the height.
    expect(platformUnder(standArt(), art)).toEqual({ cx: 50, cy: 90, rx: 42, ry: 12.6 });
  });
});

describe('an attack preview', () => {
  const KEY = 'creature-detail';
  const states: string[] = [];
  // Stays for the whole group, so the list is emptied before each test.
  document.addEventListener('mv-atk-preview', (event) => states.push(Reflect.get(event, 'detail').state));
  beforeEach(() => void states.splice(0));

  it('is timed from the last request, and reported once', async () => {
    const viewer = await live(KEY);
    expect([host.preview('lobby', 'basic'), host.previewWhy('lobby')]).toEqual([
      false,
      `active viewer is "${KEY}"`,
    ]);
    // Requests at 0, 15 and 30 s. The loop ends at 45 s, which is 15 s after the last one, and
    // still nothing has failed.
    for (let tap = 0; tap < 3; tap++) {
      host.preview(KEY, 'super');
      await pass(15_000);
    }
    expect(states).toEqual(['request']);
    // Now 20 s have passed since the last request, and the failure is reported once for all three.
    await pass(5000);
    expect([states, typesHeardBy(viewer)]).toEqual([
      ['request', 'fail'],
      ['atk', 'atk', 'atk', 'atkcancel'],
    ]);
  });

  it('gets a fresh page when its code could not be fetched', async () => {
    const viewer = await live(KEY);
    reply(viewer.frame, 'atk', { state: 'fail', stale: true });
    await pass(1);
    // A new viewer has the same image, and the species is not struck: a stale page is not held
    // against the model.
    expect([viewer.done, active().img, host.supports('blazelion')]).toEqual([true, viewer.img, true]);
  });
});

describe('an evolution', () => {
  function evolve() {
    document.body.innerHTML = '<div><i class="cx-plinth"></i><p><img id="evofxImg"></p></div>';
    const [stage, plinth, holder] = document.querySelectorAll<HTMLElement>('div, i, p');
    putAt(stage, 0, 0, 400);
    putAt(plinth, 100, 300, 200, 60);
    putAt(holder, 100, 100, 200);
    const handle = evolve3d.attach(stage, { sp: 'blazelion', from: 0, to: 1, color: 'red' });
    const frame = stage.querySelector<HTMLIFrameElement>(FRAME);
    if (!handle || !frame) throw new Error('refused');
    return { handle, frame, image: firstImage() };
  }

  it("joins the screen's clock when it is ready", async () => {
    const { handle, frame, image } = evolve();
    // In shares of the stage's 400 pixels: the plinth's centre is at 200 and 330, half its width
    // is 100, and 60 / 200 gives 0.3. The holder gives `ib` as 100, 100, 200 and 200 over 400.
    const plat = '0.5000,0.8250,0.2500,0.3000';
    expect(queryOf(frame)).toEqual({
      sp: 'blazelion',
      stage: '0',
      to: '1',
      dur: '3.8',
      plat,
      ib: '0.2500,0.2500,0.5000,0.5000',
    });
    handle.hold(160);
    await pass(1200);
    reply(frame, 'ready');
    // The screen's clock has run 1.2 s by the time the viewer is ready, so the model starts there
    // instead of at 0.
    expect(heardBy(frame).filter(({ type }) => type !== 'platform')).toMatchObject([
      { type: 'play', at: 1.2 },
    ]);
    expect(image.style.visibility).toBe('hidden');
    handle.release();
    expect(image.style.visibility).toBe('');
  });

  it('remembers an early skip, and is struck when it takes too long', async () => {
    const skipped = evolve();
    // Sent before the viewer can listen, so the host has to keep it until `ready`.
    skipped.handle.finish();
    reply(skipped.frame, 'ready');
    expect(typesHeardBy(skipped)).toEqual(['platform', 'finish']);
    const slow = evolve();
    // The whole of `TIMING.evolve.ready` without a reply: the frame goes and the species is no
    // longer allowed.
    await pass(8000);
    expect([slow.frame.isConnected, evolve3d.allowed('blazelion')]).toEqual([false, false]);
  });
});
