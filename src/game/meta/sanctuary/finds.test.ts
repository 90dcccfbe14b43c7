/*
 * Checks the daily wisps, the crate from the sea, the doubling of a harvest and the reminders
 * against a freshly entered sanctuary. Time is passed in as a fixed number and luck as a function,
 * so a test picks a branch by the value it lets the function return. Several expectations put a
 * command and the balances in one array: the elements are evaluated from left to right, so the
 * balances are read after the command has run.
 */
import { expect, test } from 'vitest';
import { randomStream } from '../../core/rng';
import { DAY_MS, HOUR_MS, MINUTE_MS } from '../../core/time-units';
import { newCreature, newSaveRecord } from '../new-save';
import { collectAll, doubleHarvest } from './collecting';
import { enterSanctuary } from './entering';
import { catchWisp, openCrate, tideCrate, wispsLeft } from './finds';
import { START_ZONE } from './land';
import { addFacility } from './records';
import { comingEvents } from './reminders';
import { assign } from './workers';

const NOW = 1_800_000_000_000;
/**
 * As high as a roll gets here, so a chance below that fails and a range gives nearly its upper
 * end; `always` passes the chances and gives the lower end.
 */
const never = () => 0.999;
const always = () => 0;

function visited() {
  // The purse starts empty, so the balances in the tests are exactly what the finds and harvests
  // have paid.
  const save = { ...newSaveRecord('Robin', 'phone'), coins: 0, dna: 0, gems: 0 };
  save.creatures.push(newCreature(save, 'voltfox', 1));
  enterSanctuary(save, NOW, randomStream(1));
  const map = save.sancMap ?? expect.fail('entering made no map');
  return { save, map, hq: map.facilities[0], uid: save.creatures[save.creatures.length - 1].uid };
}

test('twelve wisps a day pay, each a little of one currency', () => {
  const { save, hq, uid } = visited();
  // Nobody works in the headquarters yet, so the rate falls back to 40 + 20 = 60 coins an hour. A
  // tenth of that is 6, rounded to 5, and the minimum lifts it to 25.
  expect(catchWisp(save, NOW, never)).toEqual({ ok: true, reward: { coins: 25 } });
  expect(catchWisp(save, NOW, () => 0.2)).toEqual({ ok: true, reward: { dna: 3 } });
  expect(catchWisp(save, NOW, () => 0.05)).toEqual({ ok: true, reward: { gems: 1 } });
  // With six workers at level 5 the real rate counts, and the reward rises above the minimum.
  Object.assign(hq, { level: 5, assignedUids: Array(6).fill(uid) });
  expect(catchWisp(save, NOW, never)).toMatchObject({ reward: { coins: 110 } });
  // Four wisps are caught above and eight here, which makes twelve; the next one must be refused
  // without paying.
  for (let count = 4; count < 12; count++) catchWisp(save, NOW, never);
  const { coins } = save;
  expect([catchWisp(save, NOW, never).ok, save.coins, wispsLeft(save, NOW)]).toEqual([false, coins, 0]);
  expect(catchWisp(save, NOW + DAY_MS, never).ok).toBe(true);
});

test('a crate comes after four hours, stays where it can, and pays once', () => {
  const { save, map } = visited();
  expect(tideCrate(save, NOW - 4 * HOUR_MS + 1, NOW, always).ok).toBe(false);
  // A roll equal to the chance of 0.3 fails, as the one before failed by a single millisecond of
  // absence.
  expect(tideCrate(save, NOW - 4 * HOUR_MS, NOW, () => 0.3).ok).toBe(false);
  expect(tideCrate(save, NOW - 4 * HOUR_MS, NOW, always).ok).toBe(true);
  const first = { ...save.sanctuary?.crate } as { x: number; y: number; at: number };
  expect(tideCrate(save, 0, NOW + 1, never).ok).toBe(false);

  // A building right on the crate breaks both placement rules, so the crate has to move. The last
  // visit of 0 and the unlucky roll below show that moving needs neither absence nor luck.
  addFacility(map, 'training', first);
  expect(tideCrate(save, 0, NOW + 1, never).ok).toBe(true);
  const moved = save.sanctuary?.crate;
  // The moved crate keeps the time of its first arrival, not `NOW + 1`.
  expect(moved).toMatchObject({ at: NOW });
  expect(moved).not.toEqual(first);

  expect(openCrate(save, always)).toEqual({ ok: true, reward: { coins: 120, dna: 14, gems: 12 } });
  expect([openCrate(save, always).ok, save.coins, save.dna, save.gems]).toEqual([false, 120, 14, 12]);
});

test('a crate near a building, yet outside its outline, lies well at every visit', () => {
  for (let seed = 1; seed <= 20; seed++) {
    const { save } = visited();
    const chance = randomStream(seed);
    // Each round has a 30 percent chance, so the loop repeats until this seed brings a crate.
    while (!save.sanctuary?.crate) tideCrate(save, NOW - 5 * HOUR_MS, NOW, chance);
    expect(tideCrate(save, NOW - 5 * HOUR_MS, NOW, chance)).toMatchObject({ reason: 'lies well' });
  }
});

test('doubling takes its price from the gems that are there, then pays the same again', () => {
  const { save, hq, uid } = visited();
  assign(save, hq.id, uid, NOW, never);
  const collected = collectAll(save, NOW + 2 * HOUR_MS, never);
  if (!collected.ok) return expect.fail('nothing was collected');
  const { coins } = save;
  expect([doubleHarvest(save, collected).ok, save.coins]).toEqual([false, coins]);
  save.gems = 9;
  // The purse was empty before collecting, so paying the same again doubles `coins`; the price
  // takes the 9 gems down to 1.
  expect([doubleHarvest(save, collected).ok, save.coins, save.gems]).toEqual([true, 2 * coins, 1]);
});

test('reminds of the first full store and of every construction', () => {
  const { save, map, hq, uid } = visited();
  expect(comingEvents(save, NOW)).toEqual([]);
  const inAnHour = NOW + HOUR_MS;
  Object.assign(hq, { lastCollectMs: NOW - HOUR_MS, assignedUids: [uid] });
  // Three hours are banked already, so this store is full in three more, ahead of the headquarters
  // at five. The gem shrine with six banked is full now and gives no reminder.
  addFacility(map, 'research', START_ZONE, { assignedUids: [uid], bankHr: 3, lastCollectMs: NOW });
  addFacility(map, 'gemshrine', START_ZONE, { assignedUids: [uid], bankHr: 6, lastCollectMs: NOW });
  addFacility(map, 'training', START_ZONE, { assignedUids: [uid], constructEnd: inAnHour });
  addFacility(map, 'magiclibrary', START_ZONE, { constructEnd: inAnHour });
  addFacility(map, 'habitat', START_ZONE, { constructEnd: NOW });
  expect(comingEvents(save, NOW)).toEqual([
    { kind: 'full', atMs: NOW + 3 * HOUR_MS },
    { kind: 'built', type: 'training', atMs: inAnHour },
  ]);
  Object.assign(hq, { upgrading: true, constructEnd: inAnHour });
  expect(comingEvents(save, NOW)).toContainEqual({
    kind: 'upgraded',
    type: 'hq',
    toLevel: 2,
    atMs: inAnHour,
  });
  // The store that fills in one minute is passed over, and the next one to fill is reported.
  expect(comingEvents(save, NOW + 3 * HOUR_MS - MINUTE_MS)).toEqual([
    { kind: 'full', atMs: NOW + 5 * HOUR_MS },
  ]);
});
