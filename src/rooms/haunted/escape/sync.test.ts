// @vitest-environment happy-dom
import { expect, it } from 'vitest';
import { BackendError, doc } from '../../../base/backend';
import { S } from '../../../base/save';
import { playOnline } from '../../../base/social/testing/playing';
import { loadSpeedBoard, syncHaunted } from './sync';

it('sends what an offline escape could not, and a best time that came during a write', async () => {
  const { server } = await playOnline();
  const backend = await server.player();
  // Kept in a variable because the test changes it later, while it is part of the save.
  const house = { escaped: true, best: 70_000 };
  Object.assign(S, { name: 'A'.repeat(30), haunted: house });
  // The failed connection must neither reject nor leave a mark in the save.
  await syncHaunted(() => Promise.reject(new BackendError('unavailable', 'offline')));
  expect(S.haunted).toEqual({ escaped: true, best: 70_000 });

  await syncHaunted(async () => {
    // The sync has read 70 seconds by now, so it sends and marks that. The mark then differs from
    // the best time, which makes loadSpeedBoard send 60 seconds.
    house.best = 60_000;
    return backend;
  });
  expect(S.haunted).toMatchObject({ marker: 1, sent: 70_000 });
  expect(await loadSpeedBoard(async () => backend)).toMatchObject([
    { name: 'A'.repeat(24), ms: 60_000, isOwn: true },
  ]);

  // The backend has a lower limit of its own: 14,999 ms is refused and 15,000 ms is taken.
  const entry = doc('hauntedSpeed', backend.uid);
  await expect(backend.merge(entry, { ms: 14_999 })).rejects.toThrow();
  await backend.merge(entry, { ms: 15_000 });
});
