/*
 * Pins down the core helpers by their results: lookups by outside ids, escaping, seeded draws,
 * arithmetic held against Math, written times, failure reports, the clock and the flags. Time,
 * storage, warnings and the address come in through small fake hosts, so a test can set them and
 * read back what was written. Flags, reports and the language live in their modules and outlast a
 * test, so tests connect a host of their own, clear the reports or put the language back.
 */
import { afterEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { clockTime, inTenths, inUnits } from './durations';
import { esc } from './escape';
import * as exact from './exact-math';
import { connectFlags, funFlags } from './flags';
import { keys } from './keys';
import { own } from './own';
import { MV, register } from './registry';
import { attempt, connectReports, report } from './report';
import { hashSeed, makeRng, randomStream, rangeI, rng } from './rng';
import { registerTexts, useLanguage } from './texts';
import { createTrustedClock } from './trusted-clock';

describe('borders', () => {
  it('finds no inherited member by an outside id', () => {
    const ids = ['oasis', 'constructor', '__proto__', null];
    // Plain indexing would find `constructor` and `__proto__` on Object.prototype, so both have to
    // come back undefined, as does a null id.
    expect(ids.map((id) => own({ oasis: 1 }, id))).toEqual([1, undefined, undefined, undefined]);
  });

  it('escapes what could leave a text or an attribute', () => {
    expect(esc(`<a b="c" d='e'>&`)).toBe('&lt;a b=&quot;c&quot; d=&#39;e&#39;&gt;&amp;');
  });

  it('refuses a second module of one name', () => {
    expect(MV.keys).toBe(keys);
    // Importing `keys` has registered it already, so this call is the second.
    expect(() => register('keys', keys)).toThrow('twice');
  });

  it('takes the chat lists off the device with the account', () => {
    expect(keys.account()).toEqual(expect.arrayContaining(['mvChatFav', 'mvChatRecent', 'mvChatMute']));
    expect(new Set(keys.allLocal()).size).toBe(keys.allLocal().length);
  });
});

describe('seeded chance', () => {
  it('gives the draws that stored matches rely on', () => {
    const state = makeRng(0);
    // Times 2 ** 32, a draw becomes the whole 32-bit number behind it, which can be compared
    // exactly. Another result here would make stored matches play out differently.
    const words = [rng(state), rng(state), rng(state)].map((draw) => draw * 2 ** 32);
    expect(words).toEqual([1144304738, 1416247, 958946056]);
    expect(state.a).toBe(1199730143);
    expect(rangeI(makeRng(0), 1, 6)).toBe(2);
    expect([hashSeed('abc'), hashSeed('')]).toEqual([1792905582, 167010153]);
    // As 32 bits, -1 and 4294967295 are the same seed.
    expect(makeRng(-1)).toEqual(makeRng(4294967295));
  });
});

describe('exact math', () => {
  it.each([
    ['sin', -2000, 2000],
    ['cos', -2000, 2000],
    ['atan', -30, 30],
    ['atan2', -3000, 3000],
    ['asin', -1, 1],
    ['acos', -1, 1],
    ['hypot', -4000, 4000],
    ['exp', -30, 30],
    ['log', 0.0001, 5000],
    ['pow', 0.01, 4],
  ] as const)('%s agrees with the engine to 1e-14', (name, low, high) => {
    const ours = { ...exact }[name];
    // Seeded by the function's name, so a failing round comes back on the next run.
    const random = randomStream(hashSeed(name));
    let worst = 0;
    for (let round = 0; round < 50_000; round++) {
      const [a, b] = [low + (high - low) * random(), low + (high - low) * random()];
      const truth = Math[name](a, b);
      // Absolute error for results up to 1, relative above that: a hypot of 2000 may be off by
      // almost 2e-11, a sine near 0 by almost 1e-14.
      worst = Math.max(worst, Math.abs(ours(a, b) - truth) / Math.max(1, Math.abs(truth)));
    }
    expect(worst).toBeLessThan(1e-14);
  });

  it('is exact on the axes', () => {
    const axes = [0, -0, 1, -1];
    // `toBe` tells 0 from -0, so the sign of zero is checked too: atan2(0, -1) is pi, atan2(-0,
    // -1) is -pi.
    for (const y of axes) for (const x of axes) expect(exact.atan2(y, x)).toBe(Math.atan2(y, x));
    expect([exact.cos(0), exact.pow(3, 2), exact.pow(0, 1.5), exact.exp(0)]).toEqual([1, 9, 0, 1]);
  });
});

it('writes seconds as a clock does', () => {
  // Fractions are cut off, not rounded, negative time stands at zero, and minutes run on past an
  // hour's worth without a new unit.
  expect([75.9, 5, -3, 600].map(clockTime)).toEqual(['1:15', '0:05', '0:00', '10:00']);
});

it("writes lengths of time in the language's own units", () => {
  // A function, because the texts are looked up at the moment of the call. The minute of 0 must
  // still be written: only an amount left undefined drops out.
  const written = () => [inUnits({ hour: 1, minute: 0 }), inTenths(7)];
  expect(written()).toEqual(['1h 0m', '7.0s']);
  registerTexts('de', { 'time.hour': '{n} Std.', 'time.minute': '{n} Min.', 'time.second': '{n} s' });
  registerTexts('ja', { 'time.hour': '{n}時間', 'time.minute': '{n}分', 'time.second': '{n}秒' });
  // Set up before the first switch, so English returns even when an expectation below fails.
  onTestFinished(() => useLanguage('en'));
  useLanguage('de');
  expect(written()).toEqual(['1 Std. 0 Min.', '7,0 s']);
  useLanguage('ja');
  expect(written()).toEqual(['1時間0分', '7.0秒']);
});

describe('reports', () => {
  afterEach(report.clear);

  it('stays quiet about a failure that repeats', () => {
    const host = { now: () => 7, warn: vi.fn(), note: vi.fn() };
    connectReports(host);
    // 105 rounds pass each limit: warnings come for the 1st, 2nd, 3rd and 100th failure, the note
    // once, the list stops at 50 entries and a message of 500 characters is cut to 160.
    for (let round = 0; round < 105; round++) report('frame', new Error('x'.repeat(500)));
    const labels = host.warn.mock.calls.map(([label]) => label);
    expect(labels).toEqual(['', ' x2', ' x3', ' x100'].map((count) => `[report] frame${count}`));
    expect(host.note).toHaveBeenCalledOnce();
    expect(report.counts()).toEqual({ frame: 105 });
    expect(report.list()).toEqual(Array(50).fill({ t: 7, tag: 'frame', msg: 'x'.repeat(160) }));
  });

  it('never throws, whatever it is given', () => {
    // The host's own `warn` throws here, so each report below also has to survive its host.
    connectReports({ now: () => 0, warn: () => JSON.parse('{'), note: () => {} });
    report();
    // An object without a prototype has no toString, so turning it into text throws; the message
    // becomes "?".
    report('odd', Object.create(null));
    expect(attempt('parse', () => JSON.parse('{'))).toBeUndefined();
    expect(report.list()).toMatchObject([{ tag: 'unknown', msg: '' }, { msg: '?' }, { tag: 'parse' }]);
  });
});

describe('the trusted clock', () => {
  // Returns the device itself, so a test can move its time after the clock was made and see what
  // the clock stored.
  function deviceWith(stored: string) {
    const device = { time: 0, stored };
    const storage = {
      getItem: () => device.stored,
      setItem: (_: string, value: string) => {
        device.stored = value;
      },
    };
    return { device, clock: createTrustedClock({ clock: () => device.time, storage }) };
  }

  // The first two rows are behind the stored time: now() holds at 10000000 in both, but 200000
  // back is tolerated and 400000 back counts as rolled back. The last two are ahead: now() follows
  // the device, yet a lead of 20000 isn't written to storage while 30000 is.
  it.each([
    { time: 9_800_000, now: 10_000_000, rolledBack: false, stored: '10000000' },
    { time: 9_600_000, now: 10_000_000, rolledBack: true, stored: '10000000' },
    { time: 10_020_000, now: 10_020_000, rolledBack: false, stored: '10000000' },
    { time: 10_030_000, now: 10_030_000, rolledBack: false, stored: '10030000' },
  ])('at $time after having seen 10000000', ({ time, ...expected }) => {
    const { device, clock } = deviceWith('10000000');
    device.time = time;
    // `stored` is read last, after now() has had its chance to write.
    expect({ now: clock.now(), rolledBack: clock.rolledBack(), stored: device.stored }).toEqual(expected);
  });

  it.each(['abc', '-5', 'Infinity', '1e17'])('starts afresh from a stored %s', (stored) => {
    expect(deviceWith(stored).clock.maxSeen()).toBe(0);
  });
});

describe('flags', () => {
  // `stored` plays the device's storage, so what `set` and `reset` write is what the next
  // resolving reads.
  function pageWith(overrides: unknown, funoff: string | null) {
    const warn = vi.fn();
    let stored = overrides;
    const writeOverrides = (written: unknown) => {
      stored = written;
    };
    connectFlags({ readOverrides: () => stored, writeOverrides, switchedOff: () => funoff, warn });
    return warn;
  }

  it('lets the address win over stored overrides, and those over the defaults', () => {
    // Names are trimmed and the empty one matches nothing. "all" counts only when it is the whole
    // text, so `ftue` stays on.
    pageWith({ menuPerf: true, pacing: true }, ' pacing ,,all');
    expect(funFlags.all()).toMatchObject({ menuPerf: true, pacing: false, ftue: true });
    // 0 is stored as false beside the earlier overrides, which is why `menuPerf` survives.
    funFlags.set('ftue', 0);
    expect(funFlags.all()).toMatchObject({ menuPerf: true, ftue: false });
    funFlags.reset();
    expect(funFlags.all()).toMatchObject({ menuPerf: false, ftue: true });
  });

  it('takes whole names from the address, in any case, and lets it force only a few flags on', () => {
    // "notpacing" contains a flag's name but isn't one. `switchedOn` says yes to everything, yet
    // only the forcible flags are asked: `posts3d` comes on against its override, `assetPacks`
    // stays off.
    const address = { switchedOff: () => 'projcontrast,hats3d,notpacing', switchedOn: () => true };
    connectFlags({ readOverrides: () => ({ posts3d: false }), writeOverrides() {}, warn() {}, ...address });
    const expected = { projContrast: false, pacing: true, hats3d: false, posts3d: true, assetPacks: false };
    expect(funFlags.all()).toMatchObject(expected);
  });

  it('keeps each locked flag at its default and says so once', () => {
    const warn = pageWith('damaged', 'all');
    // A locked flag is refused before anything is written, and this gives the first warning.
    funFlags.set('bigMaps', false);
    expect(Object.entries(funFlags.all()).filter(([, on]) => on)).toEqual([
      ['bigMaps', true],
      ['profilePrivateOnly', true],
    ]);
    // One for `bigMaps`, not repeated when "all" tries to switch it off too, and one for
    // `profilePrivateOnly`. The module remembers warned names across hosts, so an earlier test
    // that trips a lock would lower this count.
    expect(warn).toHaveBeenCalledTimes(2);
  });
});
