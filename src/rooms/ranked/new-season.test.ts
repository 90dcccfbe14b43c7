// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { standInStorage } from '../../base/platform/testing/stand-ins';
import { announceAppState } from '../../base/platform/visibility';
import { openSave, S } from '../../base/save';
import { HOUR_MS } from '../../game/core/time-units';
import { SEASONS, softResetRp } from '../../game/meta/ranked/seasons';
import { rankedRoom } from '.';

// The trusted clock never goes back, so it must not see the real date.
vi.hoisted(() => vi.useFakeTimers({ now: new Date('2026-11-01T11:00:00Z') }));

// Two returns to the page, one on each side of the season's end. The first shows that coming back
// alone takes no points.
it('settles a season that ends while the page is put away', async () => {
  standInStorage();
  openSave();
  const [{ id, endsAtUtcMs }] = SEASONS;
  Object.assign(S, { rankedSeasonId: id, rankedRp: 720, rankedWins: 12, rankedLosses: 3 });
  const { coins } = S;
  rankedRoom.afterFirstScreen?.['ranked.season']();
  // An hour before the end the 720 points must still stand. An hour after it they must be what
  // softResetRp makes of 720.
  for (const [now, rp] of [
    [endsAtUtcMs - HOUR_MS, 720],
    [endsAtUtcMs + HOUR_MS, softResetRp(720)],
  ]) {
    // The clock moves between leaving and returning, so the end falls into the absence.
    announceAppState(false);
    vi.setSystemTime(now);
    announceAppState(true);
    // Timers are faked, so delayed work runs only when time is advanced here. Code loaded on
    // demand needs its own wait.
    await vi.advanceTimersByTimeAsync(6000);
    await vi.dynamicImportSettled();
    expect(S.rankedRp).toBe(rp);
  }
  expect(S.coins).toBeGreaterThan(coins);
});
