// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest';
import { Lifetime } from '../../../base/platform/lifetime';
import { MAPS } from '../../../game/meta/ranked/maps';
import { PointsMoment } from './moment';

// Runs the points moment on fake timers and checks that a skip at several points ends in the same
// picture as a run left alone. The confetti stub still returns a function, because the moment
// hands that to its lifetime, and the emblem stub returns undefined, which takes the path without
// a 3D emblem.
vi.mock('../../../base/ui/feel/confetti', () => ({ confetti: () => () => {} }));
vi.mock('../../../stage/viewers/host/emblem-host', () => ({ attachEmblem: () => undefined }));
afterEach(() => vi.useRealTimers());

function start(oldRp: number, newRp: number) {
  vi.useFakeTimers();
  const [life, root] = [new Lifetime(), document.createElement('div')];
  const match = {
    matchId: 'm',
    rivalUid: 'bot',
    rivalName: '',
    rp: oldRp,
    rivalRp: oldRp,
    mapId: '',
    pickUids: [],
  };
  const paid = {
    reward: {},
    seasonXp: 0,
    rankUpReward: null,
    botRpScale: 1,
    levelsGained: 0,
    rpDelta: newRp - oldRp,
  };
  const moment = new PointsMoment(life, root, {
    ...paid,
    match,
    won: newRp > oldRp,
    oldRp,
    newRp,
    map: MAPS[0],
    rounds: [],
  });
  // Compares text, bar and the changed mark only, since the is-skipped class rightly differs
  // between the two runs.
  const seen = () => [
    root.textContent,
    root.querySelector('.rk-track')?.getAttribute('style'),
    Boolean(root.querySelector('.has-changed')),
  ];
  return { life, moment, seen };
}

it.each([
  [70, 90, true],
  [230, 258, false],
  [485, 465, true],
])('ends the same from %i to %i RP, whenever it is skipped', async (from, to, leavesByItself) => {
  const played = start(from, to);
  await vi.advanceTimersByTimeAsync(12_000);
  expect(played.life.ended).toBe(leavesByItself);
  // 0 falls before the slam at 750 ms, 900 within the count and 2000 in the bar's run, which
  // starts at 1800 ms.
  for (const skipAt of [0, 900, 2000, 3300]) {
    const skipped = start(from, to);
    await vi.advanceTimersByTimeAsync(skipAt);
    skipped.moment.tap();
    await vi.advanceTimersByTimeAsync(12_000);
    // A skipped moment must still be open 12 seconds later: only the second tap ends it.
    expect([skipped.life.ended, ...skipped.seen()]).toEqual([false, ...played.seen()]);
    skipped.moment.tap();
    expect(skipped.life.ended).toBe(true);
  }
});
