/*
 * Exercises the pack manager end to end: real HTTP requests to a small local server, with a Map as
 * the disk. A call of `startPage` stands for a page start, so a second call within a test is a
 * restart that finds just what the first one left in `disk`. Tests queue faults on the server
 * before they ask for a pack, then read `server.ranges` to see how many requests were made and
 * from which byte. Server, disk, room and clock are renewed before each test.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { keys } from '../../../game/core/keys';
import { report } from '../../../game/core/report';
import { assetUrl } from '../assets';
import { standInStorage } from '../testing/stand-ins';
import { pathKeyOf } from './container';
import { createPacks } from './manager';
import { type ConsentAnswer, NetPolicy } from './net-policy';
import type { PackSettings } from './state';
import { type Fault, startPackServer } from './testing/pack-server';

/**
 * Packed with its header this makes a container of 4096 bytes, so a connection cut halfway leaves
 * 2048.
 */
const FILES = { 'icons/a.webp': 'hello', '3d/models/x.glb': 'm'.repeat(4000) };
const MIB = 2 ** 20;

let server: Awaited<ReturnType<typeof startPackServer>>;
let disk: Map<string, unknown>;
/**
 * Counted in packs, not bytes.
 */
let roomForPacks: number;
let clock: number;

/** A manager as a freshly started page has it: only the disk is shared with earlier ones. */
function startPage(settings: Partial<PackSettings> = {}) {
  const packsOnDisk = () => [...disk.keys()].filter((key) => !key.startsWith('__'));
  return createPacks({
    base: server.base,
    bundledBase: '',
    store: {
      get: async (key) => disk.get(key),
      del: async (key) => disk.delete(key),
      keys: async () => [...disk.keys()],
      // Bookkeeping keys are written even when the disk is full. A pack that is already stored
      // needs a free place too when it is written again.
      async put(key, value) {
        if (!key.startsWith('__') && packsOnDisk().length >= roomForPacks)
          throw new DOMException('full', 'QuotaExceededError');
        disk.set(key, value);
      },
    },
    fetch,
    flagOn: () => true,
    creatureFlag: () => true,
    tex: () => 'phone',
    // Every reading differs from the last, so two uses never tie when the longest unused pack is
    // sought.
    now: () => clock++,
    idleMs: 1500,
    retryDelayMs: 1,
    hashTimeoutMs: 1000,
    ...settings,
  });
}

function policyOn(network: { metered: boolean }, answer: ConsentAnswer = 'wait') {
  const host = {
    // `network` is spread anew at each call, so a test can change its `metered` later and the
    // policy sees it.
    network: () => ({ type: 'unknown', saveData: false, slow: false, ...network }),
    hidden: () => false,
    lowPower: () => false,
    ask: vi.fn(async () => answer),
    notify: vi.fn(),
  };
  return { host, net: new NetPolicy(host) };
}

const creature = (sp: string, details = {}) => ({ kind: 'creature', sp, epoch: 'cr1', ...details });

beforeEach(async () => {
  server = await startPackServer();
  [disk, roomForPacks, clock] = [new Map(), 99, 1];
  // Every test therefore starts with `art` listed at version 1.
  server.publish('art', FILES);
  report.clear();
  vi.stubGlobal('window', globalThis);
  standInStorage();
});
afterEach(() => server.close());

it.each([
  ['https://game.example/assets/creatures/a.webp?v=3', 'creatures/a.webp'],
  ['/3d/models/x.glb', '3d/models/x.glb'],
  ['./models/x.glb#a', '3d/models/x.glb'],
  ['https://game.example/img/x.png', undefined],
])('looks for %s under %s', (address, key) => {
  expect(pathKeyOf(address)).toBe(key);
});

describe('a download', () => {
  it('is shared, stored, and answers for its files after an offline restart', async () => {
    const first = startPage();
    // Two callers at once must share one request; the single empty range proves it.
    await Promise.all([first.ensure('art'), first.ensure('art')]);
    expect(server.ranges).toEqual(['']);
    server.close();
    // Shaped like a stored pack, but its blob is no container, so the next start has to delete it.
    disk.set('junk', { bytes: 9, blob: new Blob(['no pack!!']) });

    const packs = startPage();
    expect([await packs.init(), await packs.ensure('art'), disk.has('junk')]).toEqual([
      ['art'],
      'art',
      false,
    ]);
    const response = await fetch(assetUrl('assets/icons/a.webp'));
    expect([await response.text(), response.headers.get('content-type')]).toEqual(['hello', 'image/webp']);
    // Eviction also takes the file out of the lookup, so the address falls back to the game's own
    // path.
    await packs.evict('art');
    expect(assetUrl('assets/icons/a.webp')).toBe('/assets/icons/a.webp');
  });

  it.each<[Fault[], boolean]>([
    [['cut'], true],
    [['stall'], true],
    [['cut', 'ignore range'], true],
    [[503], false],
  ])('survives %j', async (faults, resumes) => {
    server.faults.push(...faults);
    await startPage().ensure('art');
    // A broken transfer goes on from the half it has, `bytes=2048-`. After a 503 there is nothing
    // to build on, so the whole is asked for. When the server ignores the range and sends
    // everything, the kept half must not be put in front of it, or the hash would not match.
    expect(server.ranges).toEqual(['', resumes ? `bytes=${server.packs.art.bytes >> 1}-` : '']);
    expect(disk.has('__part:art')).toBe(false);
  });

  it('goes on after a restart, unless the pack has changed meanwhile', async () => {
    // Two cuts use up both tries of one `ensure`. The first leaves 2048 bytes, the second adds
    // half of the other 2048, so 3072 of 4096 are kept: 75 percent, above the 70 checked below.
    server.faults.push('cut', 'cut');
    await expect(startPage().ensure('art')).rejects.toMatchObject({ code: 'network' });
    // Held here because a finished download deletes its part; it is put back below to meet a newer
    // pack.
    const part = disk.get('__part:art');
    await startPage().ensure('art');
    expect(Number(/\d+/.exec(server.ranges[2]))).toBeGreaterThan(server.packs.art.bytes * 0.7);

    disk.set('__part:art', part);
    // The new content has the same length, so the size cannot give the change away.
    server.publish('art', { ...FILES, 'icons/a.webp': 'HELLO' }, { version: 2 });
    await startPage().ensure('art');
    expect(server.ranges[3]).toBe('');
  });

  it.each<[Fault, string]>([
    ['corrupt', 'pack hash mismatch'],
    [404, 'pack download failed: 404'],
  ])('fails for good on %s, and keeps nothing', async (fault, message) => {
    server.faults.push(fault);
    await expect(startPage().ensure('art')).rejects.toThrow(message);
    // One request means no retry, and the lone index key means that neither a pack nor a part
    // stayed behind.
    expect([server.ranges.length, [...disk.keys()]]).toEqual([1, ['__index']]);
  });

  it('makes room on a full disk from the longest unused creature pack only', async () => {
    for (const sp of ['a1', 'b1', 'c1']) server.publish(sp, FILES, creature(sp));
    const packs = startPage();
    await packs.prefetch(['art', 'a1', 'b1']);
    // Leaves `b1` as the longest unused creature pack. `art` was used earlier still, but is no
    // creature pack and must stay.
    await packs.touch('a1');
    roomForPacks = 3;
    await packs.ensure('c1');
    expect(Object.keys(packs.status().installed)).toEqual(['art', 'a1', 'c1']);
    await packs.creature.evictLru(0);
    // `art` now fills the only place and no creature pack is left to give way, so the write fails
    // for good.
    roomForPacks = 1;
    await expect(packs.ensure('b1')).rejects.toThrow('full');
    expect([packs.has('art'), report.counts()['packs.quota']]).toEqual([true, 1]);
  });
});

describe('keeping up with the index', () => {
  it('removes an unlisted pack only on the word of the server', async () => {
    // Puts an index on the disk that does not know `late` yet. The offline page below falls back
    // on it.
    await startPage().index();
    const listing = { dir: '/packs', packs: { late: server.publish('late', FILES) } };
    const bgAssets = { list: async () => listing, done: vi.fn(async () => {}) };
    // `fileSrc` points the phone's folder at the test server, while the pack server's own address
    // leads nowhere.
    const offline = startPage({ bgAssets, fileSrc: () => server.base, base: 'http://127.0.0.1:1' });
    expect(await offline.init()).toEqual(['late']);
    expect(bgAssets.done).toHaveBeenCalledWith({ names: ['late'], have: { late: 1 } });
    // The stored index lacks `late` as well, but an old copy is no proof that the pack was
    // withdrawn.
    expect((await offline.sync()).removed).toEqual([]);

    delete server.packs.late;
    offline.config({ base: server.base });
    expect((await offline.sync()).removed).toEqual(['late']);
  });

  it('keeps preinstalled packs, updates when asked, and drops earlier epochs', async () => {
    const packs = startPage({ bundledBase: server.base });
    await packs.init();
    // `art` came with the app, so it has to outlive both its removal from the index and the
    // eviction to zero bytes at the end.
    delete server.packs.art;
    const names = ['3d1-low', '3d2-high', 'cr3d1-voltfox', 'cr3d2-voltfox-hd', 'cr3d1-krakling'];
    for (const name of names) server.publish(name, FILES);
    await packs.sync();
    await packs.prefetch(names);
    // `low` and `high` belong to one line, and `-hd` does not make a line of its own.
    // `cr3d1-krakling` stays because no later epoch of it is installed.
    expect(await packs.evictStale()).toEqual(['3d1-low', 'cr3d1-voltfox']);
    server.publish('3d2-high', FILES, { version: 2 });
    expect(await packs.sync()).toEqual({ updated: [], removed: [], stale: ['3d2-high'] });
    expect((await packs.sync({ autoUpdate: true })).updated).toEqual(['3d2-high']);
    await packs.evictLru(0);
    expect(Object.keys(packs.status().installed)).toEqual(['art']);
  });
});

it('picks the newest creature pack that fits the screen, and waits only so long', async () => {
  server.publish('fox-tablet', FILES, creature('voltfox', { epoch: 'cr2', tex: 'tablet' }));
  server.publish('fox-any', FILES, creature('voltfox', { epoch: 'cr2' }));
  server.publish('fox-old', FILES, creature('voltfox', { tex: 'phone' }));
  server.publish('squid', FILES, creature('krakling'));
  const packs = startPage();
  await packs.ensure('fox-old');
  // `fox-tablet` is as new as `fox-any` but does not fit a phone, so `fox-any` is the one upgrade
  // over `fox-old`.
  expect([packs.creature.state('voltfox-b.foe'), packs.creature.upgrades()]).toEqual(['have', ['fox-any']]);
  expect((await packs.creature.prefetch(['krakling'], { budgetBytes: 10 })).ok).toEqual([]);

  server.faults.push('stall');
  // `krakling-a` and `krakling` come down to one species and `voltfox` is already there, which
  // leaves a single need.
  const wanted = ['krakling-a', 'voltfox', 'krakling'];
  expect(await packs.creature.ensureWithin(wanted, 50)).toEqual({
    need: ['krakling'],
    ready: [],
    missing: ['krakling'],
    timedOut: true,
  });
  // The stall was spent on the first request, so the download can recover after 1500 ms without
  // data, well within this limit.
  expect(await packs.creature.ensureWithin(wanted, 30_000)).toMatchObject({
    ready: ['krakling'],
    timedOut: false,
  });
});

describe('the download policy', () => {
  // Mode counts for nothing on an unmetered network. On a metered one a speculative download waits
  // even under `any`, and `noPrompt` turns a question into a wait.
  it.each([
    [false, 'wifi', { bytes: 30 * MIB }, 'go unmetered'],
    [true, 'any', { bytes: 1, speculative: true }, 'defer metered'],
    [true, 'any', { bytes: 30 * MIB }, 'go mode-any'],
    [true, 'wifi', { bytes: 1 }, 'defer wifi-only'],
    [true, 'nonsense', { bytes: 10 * MIB }, 'go small'],
    [true, 'ask', { bytes: 30 * MIB }, 'ask cellular-large'],
    [true, 'ask', { bytes: 30 * MIB, noPrompt: true }, 'defer needs-consent'],
  ])('metered %s, mode %s, %j: %s', (metered, mode, request, decision) => {
    standInStorage({ [keys.packNet]: mode });
    const { action, reason } = policyOn({ metered }).net.evaluate(request);
    expect(`${action} ${reason}`).toBe(decision);
  });

  it('asks once, holds what the player put off, and starts it on Wi-Fi', async () => {
    const network = { metered: true };
    const { net, host } = policyOn(network);
    // Both requests are large enough to need consent, yet they must share one question.
    await Promise.all([net.gate({ bytes: 30 * MIB }), net.gate({ bytes: 40 * MIB })]);
    const packs = startPage({ net });
    server.publish('second', FILES);
    const { failed } = await packs.prefetch(['art', 'second'], { user: true });
    expect(failed).toEqual([{ name: 'art', error: 'pack download deferred: declined' }]);
    // `resume` starts nothing while the network is still metered. It returns the number of
    // downloads it starts, hence 1 once that changes.
    expect([host.ask.mock.calls.length, host.notify.mock.calls.length, net.resume()]).toEqual([1, 1, 0]);
    network.metered = false;
    expect(net.resume()).toBe(1);
    // `resume` does not wait for the download it starts.
    await vi.waitFor(() => expect(packs.has('art')).toBe(true));
  });
});

it('keeps the addresses it has handed out when it is started a second time', async () => {
  await startPage().ensure('art');
  const packs = startPage();
  await packs.init();
  const address = String(packs.url('assets/icons/a.webp'));
  // Installing the same version again would revoke `address`, and the fetch below would fail.
  await packs.init();
  expect(await (await fetch(address)).text()).toBe('hello');
});
