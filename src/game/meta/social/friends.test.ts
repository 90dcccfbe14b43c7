/*
 * Checks the social helpers with fixed inputs and a fixed clock: friend codes, QR codes, what is
 * kept or shown of other trainers, friend lists, alerts and match times. Mostly a small table or
 * list goes in and the whole result is compared, so order counts as well. The friend-list cases
 * share one set of friends and one party, and the alert case feeds a single object in order of
 * time.
 */
import jsQR from 'jsqr';
import { describe, expect, it } from 'vitest';
import { DAY_MS } from '../../core/time-units';
import { FriendAlerts } from './friend-alerts';
import { codeFromParts, isScannedCode, parseCode, shareUrl } from './friend-codes';
import { hubFriendsModel, onlinePill, sheetModel, stripModel } from './friends-play';
import { publicRoster } from './public-roster';
import { qrMatrix } from './qr-code';
import { cooldownDays, proofFor } from './reach';
import { addRecent, playedPicks, recentFrom } from './recent-players';
import { shownName, type Trainer, trainerFrom } from './trainer';
import { elapsedText, isLive } from './watch';

const ORIGIN = 'https://game.example';
const NOW = 100 * DAY_MS;

describe('friend codes', () => {
  // '12345' splits into '1' and '2345', as the last four digits are the tag and the name needs at
  // least one character; '1234' leaves none. '100%' cannot be URI-decoded and is read as it
  // stands, while '%2F' turns into a slash, which no key may hold.
  it.each([
    ['Sky Runner#0042', 'skyrunner#0042'],
    [' SKYRUNNER0042', 'skyrunner#0042'],
    ['morvalo://friend/SkyRunner-0042', 'skyrunner#0042'],
    [`${shareUrl({ name: 'Zoë Ö', tag: '0042' }, ORIGIN)}?from=chat`, 'zoëö#0042'],
    ['12345', '1#2345'],
    ['100%#1234', '100%#1234'],
    ['1234', null],
    ['a/b#1234', null],
    ['..%2Fusers#1234', null],
    [`${ORIGIN}/f/`, null],
  ])('reads %s', (text, key) => expect(parseCode(text)).toBe(key));

  it('takes two fields, or a whole code in the first', () => {
    const typed = [
      ['Ann', '#12 34'],
      ['Ann #9999', '1234'],
      ['Ann#1234', ''],
      ['Ann', '123'],
    ];
    // Digits in the second field win, so 'Ann #9999' loses its own before 1234 is added.
    expect(typed.map(([name, tag]) => codeFromParts(name, tag))).toEqual([
      'ann#1234',
      'ann#1234',
      'ann#1234',
      null,
    ]);
  });

  it('takes from a camera only our links and codes with their #', () => {
    const seen = [
      `${ORIGIN}/f/Ann-1234`,
      'Ann# 1234',
      'Ann1234',
      'https://elsewhere.example/f/Ann-1234',
      `${ORIGIN}/f/${'a'.repeat(512)}-1234`,
    ];
    // 'Ann1234' would parse, but has neither # nor link. The last one starts like our link and is
    // refused for its length, over 512 characters.
    expect(seen.map((text) => isScannedCode(text, ORIGIN))).toEqual([true, true, false, false, false]);
  });
});

describe('the QR code', () => {
  function readBack(text: string) {
    const matrix = qrMatrix(text) ?? [];
    const [scale, margin] = [3, 3];
    const side = (matrix.length + 2 * margin) * scale;
    // `pixel` counts row by row. In the margin the index falls outside the matrix and gives
    // undefined, which is drawn light.
    const isDark = (pixel: number) =>
      matrix[Math.floor(pixel / side / scale) - margin]?.[Math.floor((pixel % side) / scale) - margin];
    // Four bytes a pixel: three of colour and an alpha that stays 255. `at >> 2` turns the byte's
    // index into the pixel's.
    const pixels = Uint8ClampedArray.from({ length: side * side * 4 }, (_, at) =>
      at % 4 < 3 && isDark(at >> 2) ? 0 : 255,
    );
    const found = jsQR(pixels, side, side);
    return [found?.data, found?.version];
  }

  it.each([14, 26, 42, 62, 84, 106, 122, 152, 180, 213].map((most, index) => [index + 1, most]))(
    'of version %i holds %i bytes, which another reader reads back',
    (version, most) => {
      const link = shareUrl({ name: 'Wilhelmina', tag: '4821' }, ORIGIN).repeat(6);
      // The second text starts with a letter of two bytes in UTF-8, so it has `most - 3` bytes,
      // still too many for the version below. Counting characters instead of bytes would not do.
      for (const text of [link.slice(0, most), `ö${link.slice(0, most - 5)}`])
        expect(readBack(text)).toEqual([text, version]);
      // One byte more needs the next version, four modules wider: 25 after version 1. After
      // version 10 there is no matrix.
      expect(qrMatrix(link.slice(0, most + 1))?.length).toBe(version < 10 ? 21 + 4 * version : undefined);
    },
  );
});

describe('other trainers', () => {
  it('are online for 25 seconds after a heartbeat, and show only species that the game knows', () => {
    const onlineAt = (age: number) => trainerFrom('u', { online: true, lastSeen: NOW - age }, NOW).online;
    expect([onlineAt(24_999), onlineAt(25_000)]).toEqual([true, false]);
    // 'constructor' is found on any plain object through its prototype, so a careless lookup would
    // take it for a species.
    const odd = { sp: 'constructor', lvl: 1, stage: 0 };
    expect(trainerFrom('u', { creature: odd, creatures: [{ ...odd, uid: 'c', tro: 0 }] }, NOW)).toMatchObject(
      { creature: null, creatures: [] },
    );
    expect(['', 'Big Shithead', 'x'.repeat(30)].map(shownName)).toEqual([
      'Trainer',
      'Trainer',
      'x'.repeat(24),
    ]);
  });

  it('are remembered newest first, twenty at most, with what was known before', () => {
    const first = addRecent([], [{ uid: 'a', name: 'Ann', roomId: 'r.1' }, { uid: 'me' }], 'me', 1);
    // The name survives from the earlier entry, but its room does not: the new sighting came
    // without one.
    expect(addRecent(first, [{ uid: 'a', mode: 'quick' }], 'me', 2)).toEqual([
      { uid: 'a', name: 'Ann', mode: 'quick', when: 2 },
    ]);
    const crowd = addRecent(
      first,
      Array.from({ length: 25 }, (_, n) => ({ uid: `p${n}` })),
      'me',
      3,
    );
    // Later in the list counts as newer, so p24 leads, and Ann and p0 to p4 drop out.
    expect([crowd.length, crowd[0].uid, crowd[19].uid]).toEqual([20, 'p24', 'p5']);
    // Without p24, 19 are left: three rows and 16 more.
    expect(playedPicks(crowd, (uid) => uid === 'p24', false)).toMatchObject({
      rows: { 0: { uid: 'p23' }, length: 3 },
      more: 16,
    });
    expect(recentFrom([null, { uid: 7 }, { uid: 'b', lead: { sp: '__proto__' }, tag: 12 }])).toEqual([
      { uid: 'b', when: 0 },
    ]);
  });

  it('can be asked with their code, after a match of the last day, or when they are open to all', () => {
    const target = { uid: 'a', tag: '1234', reqFrom: 'played' } as const;
    const met = (when: number) => [{ uid: 'a', roomId: 'room', when }];
    expect(proofFor({ ...target, code: 'ann#1234' }, [], NOW)).toEqual({ code: 'ann#1234' });
    expect(proofFor({ uid: 'a' }, [], NOW)).toEqual({});
    expect(proofFor(target, met(NOW - DAY_MS), NOW)).toEqual({ matchRoomId: 'room', matchAt: NOW - DAY_MS });
    // One match is a millisecond too old, the other 61 seconds in the future. Neither proves
    // anything.
    expect(proofFor(target, [...met(NOW - DAY_MS - 1), ...met(NOW + 61_000)], NOW)).toBeNull();
    expect(proofFor({ ...target, reqFrom: 'code' }, met(NOW), NOW)).toBeNull();
    // Days are rounded up: a single millisecond left still reads as 1.
    expect([0, 7 * DAY_MS - 1, 7 * DAY_MS].map((ago) => cooldownDays(NOW - ago, NOW))).toEqual([7, 1, 0]);
  });

  it('show of a large collection the kept ones and the best of each kind', () => {
    const foxes = [9, 8, 7, 1].map((lvl) => ({ uid: `fox${lvl}`, sp: 'voltfox' as const, lvl, stage: 0 }));
    const roster = [...foxes, { uid: 'bear', sp: 'frostbear' as const, lvl: 2, stage: 0 }];
    // fox7 gives way to the weaker bear, the only one of its kind, and to fox1, which is kept
    // whatever its level.
    expect(publicRoster(roster, ['fox1'], 4).map(({ uid }) => uid)).toEqual(['fox9', 'fox8', 'fox1', 'bear']);
  });
});

describe('friends and play', () => {
  const friend = (name: string, fields: Partial<Trainer> = {}) => ({
    ...trainerFrom(name, { name }, NOW),
    online: true,
    ...fields,
  });
  // Deliberately not in order of name or `lastSeen`, so that the sorting shows.
  const friends = [
    friend('Busy', { inBattle: true, matchRoomId: 'r', watchable: false }),
    friend('Live', { inBattle: true, matchRoomId: 'r' }),
    ...['Zoe', 'Abe', 'Mate', 'Foe'].map((name) => friend(name)),
    friend('Asked', { online: false }),
    friend('Old', { online: false, lastSeen: 1 }),
    friend('Recent', { online: false, lastSeen: 2 }),
  ];
  const party = { seated: ['Mate'], pending: ['Asked'], blocked: (uid: string) => uid === 'Foe', isLive };

  it('lists who can be invited first, and nobody who is blocked', () => {
    const hub = hubFriendsModel(friends, party);
    // Asked is offline, but an open invite is looked at before presence. Mate is listed by
    // presence, yet gets no action because of the seat.
    expect(hub.online.map(({ friend, action }) => `${friend.name} ${action}`).join()).toBe(
      'Abe play,Zoe play,Live watch,Asked none,Busy none,Mate none',
    );
    expect(hub.offline.map(({ name }) => name)).toEqual(['Recent', 'Old']);
    const sheet = sheetModel(friends, { ...party, partyFull: true });
    // Mate is seated and so missing here. A full party turns 'play' into 'full' without changing
    // its place in the order.
    expect(sheet.online.map(({ friend, kind }) => `${friend.name} ${kind}`).join()).toBe(
      'Asked pending,Abe full,Zoe full,Live watch,Busy busy',
    );
    expect(onlinePill(friends, party)).toMatchObject({
      text: '2 ONLINE',
      name: '2 friends online, 1 live',
      hasEye: true,
    });
    // A full party disables the two invitations, but not the chip for watching.
    expect(stripModel(friends, { ...party, partyFull: true }).chips.map(({ disabled }) => disabled)).toEqual([
      true,
      true,
      false,
    ]);
    expect(stripModel(friends, { ...party, canInvite: false }).total).toBe(0);
  });

  it('announces who comes, but not who was there, who blinked, or who left again', () => {
    // One object for all three steps: each goes on from the sightings before it.
    const alerts = new FriendAlerts();
    const see = (second: number, online: boolean, uid = 'a') =>
      alerts.observe([{ uid, online }], NOW + second * 1000);
    const announcedAfter = (...sightings: Parameters<typeof see>[]) => {
      for (const sighting of sightings) see(...sighting);
      return alerts.flush();
    };
    // a was online at first sight, which counts as announced, and is then away for only 30
    // seconds.
    expect(announcedAfter([0, true], [0, false, 'b'], [1, false], [31, true])).toEqual([]);
    // a was away for 90 seconds, beyond the gap of 60, so it is a new session. b came first, at
    // 50.
    expect(announcedAfter([40, false], [50, true, 'b'], [130, true])).toEqual(['b', 'a']);
    // Leaving at 301 takes back the announcement that was waiting since 300.
    expect(announcedAfter([140, false], [300, true], [301, false])).toEqual([]);
  });

  it('tells how long a match has run, unless that cannot be true', () => {
    // An hour exactly is still shown, a second more is not. A start 10 seconds ahead of the clock
    // reads as 0:00, one 31 seconds ahead as nothing.
    expect([3600, 3601, -10, -31].map((seconds) => elapsedText(NOW - seconds * 1000, NOW))).toEqual([
      '60:00',
      '',
      '0:00',
      '',
    ]);
  });
});
