// One store and several versions of the server: after an update that was taken back, or while one is under way.
import { expect, it, onTestFinished } from 'vitest';
import { startBackend } from '../../../server/backend';
import { readBackendSettings } from '../../../server/backend/settings';
import { emptySqlite } from '../../../server/backend/testing/processes';
import { doc, errorCodeOf, type Fields, increment, remove, serverTime, type write } from './index';
import { realBackend } from './testing/real-backend';
import * as sample from './testing/samples';

/**
 * The tests cast to this type to send fields that the current types would refuse.
 */
type Update = Parameters<typeof write.update<'user'>>[1];

it("serves players whose documents a newer version has written, and keeps that version's fields", async () => {
  const server = await realBackend();
  const [ann, bob] = [await server.player(), await server.player()];
  // These stand for a newer version's data. They are spread into the expected profile again below,
  // so a change to one of them would fail the test.
  const newer = {
    pet: { sp: 'voltfox', mood: 'proud' },
    reqFrom: 'neighbours',
    badges: [{ id: 'b', at: 1 }],
  };
  const profile = doc('user', ann.uid);
  await server.put(profile, { name: 'Ann', wins: 1, ...newer } as unknown as Fields<'user'>);
  // The increment takes wins from 1 to 2. The online flag set here is removed by the next update,
  // which is why the expected profile lacks it.
  await ann.merge(profile, { wins: increment(1), online: true });
  await ann.update(profile, { lastSeen: serverTime(), online: remove() });
  expect(await bob.read(profile)).toEqual({ name: 'Ann', wins: 2, lastSeen: expect.any(Number), ...newer });

  const roomId = ann.newId();
  // The name guest1Pet looks like a field of seat 1, the very seat that bob takes next, so it
  // shows that sitting down leaves it alone.
  const room = { ...sample.sampleRoom(ann), mode: 'relay', guest1Pet: 'voltfox' };
  await server.put(doc('room', roomId), room as unknown as Fields<'room'>);
  await sample.sitDown(bob, roomId, 1);
  await ann.update(doc('room', roomId), { hostReady: true });
  // A partial match, because sitting down also writes the guest's name and creature.
  expect(await bob.read(doc('room', roomId))).toMatchObject({ ...room, guest1Uid: bob.uid, hostReady: true });

  // The same value was kept while it lay in the store, but a player can't write it. Had the update
  // gone through, the result would be undefined and not the code, and the test would fail.
  const unheardOf = { reqFrom: 'neighbours' } as unknown as Update;
  expect(await ann.update(profile, unheardOf).catch(errorCodeOf)).toBe('invalid');
});

it('stores of what a newer page writes only what it can check', async () => {
  const server = await realBackend();
  const ann = await server.player();
  const profile = doc('user', ann.uid);
  const creature = { sp: 'voltfox', lvl: 3, stage: 0 };
  // Two fields to be dropped whole, and one known field with an extra key inside.
  const newer = { isAdmin: true, pet: { mood: 'proud' }, creature: { ...creature, hat: 'crown' } };
  await ann.set(profile, { name: 'Ann', ...newer } as Fields<'user'>);
  // The write is not refused: isAdmin and pet are left out, and the creature is stored without its
  // hat.
  expect(await ann.read(profile)).toEqual({ name: 'Ann', creature });
  await server.put(profile, { name: 'Ann', pet: 'voltfox' } as Fields<'user'>);
  // Three ways to touch the pet: replace it, write inside it, remove it. None has an effect, yet
  // online and wins from the same updates are stored.
  for (const fields of [{ pet: 'none' }, { 'pet.mood': 'sad' }, { pet: remove(), wins: 3 }])
    await ann.update(profile, { ...fields, online: true } as Update);
  expect(await ann.read(profile)).toEqual({ name: 'Ann', pet: 'voltfox', online: true, wins: 3 });
});

it('opens a store whose tables a newer version has added to', async () => {
  const { environment, remove: removeStore } = await emptySqlite();
  // Both starts read the same environment, so the second server opens the store that the first one
  // has left.
  const start = () => startBackend(readBackendSettings(environment));
  const newer = await start();
  await newer.store.driver.transaction([], async (sql) => {
    // The column has no default, so a row inserted without naming it simply holds NULL there.
    await sql('ALTER TABLE documents ADD COLUMN region TEXT');
    await sql('INSERT INTO schema_steps (step) VALUES (99)');
  });
  await newer.close();
  const older = await start();
  // The server closes before its store is removed, so the files aren't taken from under it.
  onTestFinished(() => older.close().then(removeStore));
  // Opening alone would prove little; a write and a read show that the changed table still works.
  await older.store.step(null, [], (step) => step.put(doc('user', 'ann'), { wins: 1 }));
  expect(await older.store.reader().read(doc('user', 'ann'))).toEqual({ wins: 1 });
});
