// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest';
import { keys } from '../../game/core/keys';
import { seasonedSave } from '../../game/meta/testing/damaged-saves';
import { standInStorage } from '../platform/testing/stand-ins';
import { MVFunnel } from './funnel';
import { doc } from './index';
import { realBackend } from './testing/real-backend';

let storage = standInStorage();
const today = () => JSON.parse(storage.content[keys.usagePending])['2026-05-04'];

// Months count from 0, so this is 4 May 2026 at nine, the day `today` looks up.
beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 4, 4, 9) });
  storage = standInStorage();
  MVFunnel.init(seasonedSave());
});

// `Bush-War` is cleaned to `bushwar`, and its 7200 seconds are capped at 3600. The empty kind
// becomes `showdown`. The second outcome, a loss, adds nothing because that match already has one.
it('counts a match that another replaced as quit, and an outcome once', () => {
  MVFunnel.matchStart('Bush-War', 'voltfox');
  vi.advanceTimersByTime(2 * 3_600_000);
  MVFunnel.matchStart('', 'krakling');
  MVFunnel.matchEnd();
  MVFunnel.outcome(true, 1);
  MVFunnel.outcome(false, 9);
  MVFunnel.count('R3D-x_y', 100_000);
  expect(today()).toEqual({
    sessions: 1,
    m_bushwar_start: 1,
    s_voltfox_pick: 1,
    m_bushwar_quit: 1,
    m_bushwar_sec: 3600,
    m_showdown_start: 1,
    s_krakling_pick: 1,
    m_showdown_finish: 1,
    m_showdown_sec: 0,
    m_showdown_win: 1,
    s_krakling_win: 1,
    m_showdown_top3: 1,
    r3dx_y: 86_400,
  });
});

it('sends again what failed, and takes off only what was uploaded', async () => {
  const server = await realBackend();
  const ann = await server.player();
  for (let index = 0; index < 44; index++) MVFunnel.count(`c${index}`);
  MVFunnel.mark('friend1');
  MVFunnel.mark('nonsense');
  // Ann's client writes under a uid that is not hers, so everything must remain for the next
  // flush.
  await MVFunnel.flush(ann, 'refused', true);

  const flushing = MVFunnel.flush(ann, ann.uid, true);
  // Counted while the upload is under way, so it must survive the removal of what was sent.
  MVFunnel.count('c0', 5);
  await flushing;
  const now = Date.now();
  expect(await server.read(doc('funnel', ann.uid))).toEqual({
    updatedAt: now,
    fresh: true,
    open: now,
    friend1: now,
  });
  // `sessions` and 44 counters make 45. One flush took 40, `sessions` and `c0` to `c38`, leaving
  // five and the late 5 of `c0`.
  expect(today()).toEqual({ c0: 5, c39: 1, c40: 1, c41: 1, c42: 1, c43: 1 });

  await MVFunnel.flush(ann, ann.uid, true);
  expect(await server.read(doc('usageDay', ann.uid, '2026-05-04'))).toMatchObject({
    sessions: 1,
    c0: 6,
    c43: 1,
  });
});
