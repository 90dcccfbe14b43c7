/*
 * Sends inputs, snapshots and control messages through their packers and readers and compares what
 * comes out with what went in. Seeded draws and real duels supply ordinary values, while byte
 * offsets are pinned by hand, so a shifted field fails even if both ends shift together. Other
 * cases feed values out of range, cut short or of the wrong type, and expect a bounded value or
 * null.
 */
import { describe, expect, it } from 'vitest';
import { TAU } from '../../core/numbers';
import { keysOf } from '../../core/records';
import { makeRng, rng } from '../../core/rng';
import { blankInput, createDuel, type DuelEvent, kinematicsOf, snapshot, step } from '../../sim';
import { MODE_NAMES, scenario } from '../../sim/golden/scenarios';
import type { NetSnapshot } from '../remote-view';
import { hasCap, versionOf } from './capabilities';
import { isSoundEvent } from './events';
import { packInput, packInputBatch, unpackInput, unpackInputBatch } from './inputs';
import { readGuestMessage, readHostMessage, soundCosmetics } from './messages';
import { checkedSnapshot, packSnap, packSnapShared, unpackSnap } from './snapshots';

/** Rounded, or -1 for nobody; the giant's place is in the start message; the lists are looked at one by one. */
const TOLD_OTHERWISE = ['t', 'winner', 'ss', 'f', 'p'];

/**
 * JSON drops members that are undefined, so a comparison asks only for what a message could carry.
 */
const travelled = <Value>(value: Value): Value => JSON.parse(JSON.stringify(value));

/**
 * Without walls `extrasOf` has nothing to tell and the body ends with the fighter's record, which
 * the byte counts and cuts below rely on. An `evId` of 7 makes the empty event list travel as
 * `[7]`.
 */
function loneFighter(): NetSnapshot {
  const { walls, ...picture } = snapshot(createDuel({ players: [{ sp: 'blazelion', lvl: 5, name: 'Ann' }] }));
  return { ...picture, evId: 7 };
}

describe('inputs', () => {
  it('come back as they were packed, whatever they are', () => {
    const chance = makeRng(1);
    const draw = (most: number) => Math.floor(rng(chance) * (most + 1));
    for (let seq = 1; seq < 2000; seq++) {
      // Aim stops at 65,534 because 65,535 is a full turn on this scale, the same direction as 0.
      const packed = [seq, draw(200) - 100, draw(200) - 100, draw(65_534), draw(63), draw(255)];
      expect(packInput(seq, unpackInput(travelled(packed)))).toEqual(packed);
    }
  });

  it('are brought into range on both ends', () => {
    // A quarter turn back wraps to three quarters of one: 0.75 × 65,535 = 49,151.25, sent as
    // 49,151.
    expect(packInput(1, { ...blankInput(), mx: 1.7, aim: -TAU / 4, dash: true })).toEqual([
      1, 100, 0, 49_151, 16, 255,
    ]);
    expect(unpackInput([1e99, 1e9, 'x', -5, {}, null])).toEqual({
      ...blankInput(),
      seq: 2 ** 32 - 1,
      mx: 1,
      aim: 0,
      aimDist: 1,
    });
  });

  it('travel six at a time, newest first', () => {
    const history = Array.from({ length: 120 }, (_, place) => ({ ...blankInput(), seq: place + 1 }));
    expect(packInputBatch(history).map(([seq]) => seq)).toEqual([120, 119, 118, 117, 116, 115]);
    expect(unpackInputBatch(history.map((input) => packInput(input.seq, input)))).toHaveLength(6);
  });
});

describe('snapshots', () => {
  it('lie where the format says', () => {
    const picture = loneFighter();
    const own = kinematicsOf(createDuel().fighters[0]);
    const packet = new DataView(packSnap({ ...picture, tick: 0x01020304 }, 0x0a0b0c0d, own).buffer);
    const strings = 'blazelion'.length + 'fire'.length + 'Ann'.length;
    // Fixed fields take 25 bytes and the empty map id one for its length; each list has two bytes
    // of length; a fighter takes 56 beside the letters of its three words.
    expect(packSnapShared(picture)).toHaveLength(26 + (2 + '[]'.length) + (2 + '[7]'.length) + 56 + strings);
    expect([packet.getUint8(0), packet.getUint32(1), packet.getUint8(5)]).toEqual([182, 0x0a0b0c0d, 1]);
    // After a header of 6 bytes, 29 floats of 4 bytes end at 122 and three single bytes at 125,
    // where the body starts. The 0 at 123 is an `atkShape` of -1, written one higher.
    expect([packet.getFloat32(6), packet.getUint8(122), packet.getUint8(123)]).toEqual([
      Math.fround(own.x),
      1,
      0,
    ]);
    expect(packet.getUint32(125)).toBe(0x01020304);
    expect(packSnap(picture).length - packSnapShared(picture).length).toBe(6);
  });

  it.each(MODE_NAMES)(
    'of %s arrive with all that is drawn, and every real event passes its check',
    (mode) => {
      const state = createDuel(scenario(5, mode).options);
      for (let tick = 0; tick < 900 && !state.over; tick++) {
        step(state);
        expect(
          state.events.filter((event) => !isSoundEvent(travelled(event), state.fighters.length)),
        ).toEqual([]);
        if (tick % 45 !== 0) continue;
        const sent = travelled({ ...snapshot(state), evId: tick });
        const [{ st }] = sent.f;
        // Set on the travelled copy, so the duel itself goes on unchanged while each of these bits
        // has to survive the mask.
        for (const status of keysOf(st)) st[status] = 1;
        const got = checkedSnapshot(sent);
        for (const key of keysOf(sent).filter((each) => !TOLD_OTHERWISE.includes(each)))
          expect(got?.[key], key).toEqual(sent[key]);
        expect(got?.f).toMatchObject(
          sent.f.map(({ sp, name, x, y, hp, st, alive, el, pl, cy, dcd }) =>
            travelled({ sp, name, x, y, hp, st, alive, el, pl, cy, dcd }),
          ),
        );
        expect(got?.p.map(({ id, x, shape, hitR }) => [id, x, shape, hitR])).toEqual(
          sent.p.map(({ id, x, shape, hitR }) => [id, x, shape, hitR]),
        );
        // Rounding must settle in one trip, or a snapshot checked twice would drift.
        expect(got && checkedSnapshot(got)).toEqual(got);
      }
    },
  );

  it('tell the score only at the end', () => {
    const picture = loneFighter();
    picture.f[0].ko = 3;
    expect([0, 1].map((over) => checkedSnapshot({ ...picture, over: over ? 1 : 0 })?.f[0].ko)).toEqual([
      undefined,
      3,
    ]);
  });

  it('fit what is too large into their fields', () => {
    const picture = loneFighter();
    // Too long for one text, so `writeNewest` halves the list until it fits, dropping the oldest.
    // `evId` rises by the number dropped: with 1,250 kept it would be 7 + 3,750, and the sum stays
    // 5,007.
    const ev = Array.from({ length: 5000 }, (_, x): DuelEvent => ({ type: 'crateBreak', x, y: 0 }));
    Object.assign(picture.f[0], { name: '𠮷'.repeat(100), x: 1e9, hp: Number.NaN });
    const got = checkedSnapshot({ ...picture, ev });
    expect(got?.f[0]).toMatchObject({ name: '𠮷'.repeat(24), x: 32_767 / 8, hp: 0 });
    expect(got?.ev.at(-1)).toEqual(ev.at(-1));
    expect(Number(got?.evId) + Number(got?.ev.length)).toBe(7 + ev.length);
  });

  it('may end after the last fighter’s stage, and nowhere before', () => {
    const packet = packSnap(loneFighter());
    // `sh`, the name with its length byte, `dcd` with `dsh`, and `swu` are read with `orElse`: 1 +
    // 4 + 2 + 1 = 8 bytes that may be missing.
    const tail = 1 + (1 + 'Ann'.length) + 2 + 1;
    expect(unpackSnap(packet.slice(0, -tail))?.s.f[0]).toMatchObject({
      sh: 0,
      name: '',
      dcd: 0,
      dsh: 0,
      swu: 0,
    });
    for (let length = 0; length < packet.length - tail; length++)
      expect(unpackSnap(packet.slice(0, length))).toBeNull();
    expect(unpackSnap(packet.with(0, 181))).toBeNull();
  });
});

describe('control messages', () => {
  // The level is cut to a whole number from 1 to 11, and text counts as 1. The stage is bounded by
  // the level too: 2 is kept at level 11 but becomes 0 at level 4. `constructor` is a name that
  // plain objects inherit, so a careless lookup would take it for a species.
  it.each([
    [
      { sp: 'voltfox', lvl: 1e6, stage: 99, sanc: { hp: 500 }, isBot: true },
      { lvl: 11, stage: 2 },
    ],
    [
      { sp: 'voltfox', lvl: 4.9, stage: 2 },
      { lvl: 4, stage: 0 },
    ],
    [
      { sp: 'voltfox', lvl: '9', stage: -1 },
      { lvl: 1, stage: 0 },
    ],
    [{ sp: 'constructor', lvl: 5 }, null],
    ['<b>', null],
  ])('a pick of %j plays as %j', (c, played) => {
    const fighter = played && { sp: 'voltfox', prism: 0, dispStage: played.stage, ...played };
    expect(readGuestMessage({ kind: 'pick', c })).toEqual({ kind: 'pick', c: fighter, caps: {}, cos: null });
  });

  it('keep only cosmetics that could be ids', () => {
    const hs = Object.fromEntries(Array.from({ length: 10 }, (_, place) => [`sp${place}`, 'hat']));
    const kept = soundCosmetics({ h: 'Top-hat_2', a: 'two words', t: 'x'.repeat(33), k: 7, hs });
    expect(kept).toEqual({ h: 'Top-hat_2', hs: Object.fromEntries(Object.entries(hs).slice(0, 8)) });
    expect(soundCosmetics({ h: '../x' })).toBeNull();
  });

  it('refuse a start that no game could play', () => {
    const start = { kind: 'spec_start', seed: 1, players: [{ sp: 'voltfox' }], snap: {}, dl: 90 };
    expect(readHostMessage(start)).toMatchObject({ arena: { W: 1200, H: 1200 }, dl: 60, santa: -1 });
    // Each fault alone refuses the whole message, unlike the `dl` of 90 above, which is only
    // lowered to 60.
    const faults = [
      { arena: { W: 1e9, H: 1e9 } },
      { players: [{ sp: '../x' }] },
      { players: [] },
      { mapId: 'x' },
      { ak: '<' },
    ];
    expect(faults.map((fault) => readHostMessage({ ...start, ...fault }))).toEqual(faults.map(() => null));
  });

  it('know versions and levels', () => {
    expect([versionOf({}), versionOf({ v: 3 })]).toEqual([1, 3]);
    expect([{ partySanta: 1 }, { partySanta: 2 }, null].map((caps) => hasCap(caps, 'partySanta'))).toEqual([
      false,
      true,
      false,
    ]);
  });
});
