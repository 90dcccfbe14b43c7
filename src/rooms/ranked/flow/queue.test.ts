// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest';
import { Lifetime } from '../../../base/platform/lifetime';
import { holdTabLock } from '../../../base/platform/tab-locks';
import { freshCreature, newGame, S } from '../../../base/save';
import { toast } from '../../../base/ui/overlays';
import { lend } from '../../../base/ui/testing/app-page';
import { t } from '../../../game/core/texts';
import { SPECIES_IDS } from '../../../game/rules/creatures';
import { search } from '../net/search';
import { joinQueue } from '.';

// The rest of the backend module stays real; only the connection is replaced.
vi.mock('../../../base/backend', async (original) => ({
  ...(await original<object>()),
  connectBackend: async () => ({}),
}));
vi.mock('../../../base/ui/overlays', () => ({ toast: vi.fn(), topLayer() {} }));
vi.mock('../net/search', () => ({ search: vi.fn() }));
vi.mock('../screens/queue', () => ({ showQueueScreen() {} }));

beforeEach(() => {
  vi.clearAllMocks();
  localStorage.clear();
  newGame();
  S.creatures = SPECIES_IDS.slice(0, 6).map((sp) => freshCreature(sp));
  lend({ online: { load: async () => ({}) } });
});

// The lock's name has to be the one that `joinQueue` takes, or the two tabs would not exclude each
// other.
it('a second tab does not search while the first one does', async () => {
  const firstTab = new Lifetime();
  holdTabLock('mv-ranked-match', firstTab);
  const visit = new Lifetime();
  vi.mocked(search).mockImplementation(async () => {
    // Ending the visit inside the search keeps `joinQueue` from going on to a match after the
    // null.
    visit.end();
    return null;
  });
  await joinQueue(visit, () => {});
  expect(search).not.toHaveBeenCalled();
  expect(toast).toHaveBeenCalledExactlyOnceWith(t('ranked.queue.failed'), expect.anything());
  // The lock lasts as long as the lifetime it was taken with. Once that ends, the same call gets
  // through to the search.
  firstTab.end();
  await joinQueue(visit, () => {});
  expect(search).toHaveBeenCalledOnce();
});

it('shows no search any more when the player searches or plays on another device', async () => {
  const lives: Lifetime[] = [];
  vi.mocked(search).mockImplementation(async (life) => {
    lives.push(life);
    return 'elsewhere';
  });
  const visit = new Lifetime();
  await joinQueue(visit, () => {});
  // The search runs in a lifetime of its own, which must end while the visit goes on: the player
  // stays in the room and only the search disappears.
  expect([lives.map(({ ended }) => ended), visit.ended]).toEqual([[true], false]);
  expect(toast).toHaveBeenLastCalledWith(t('ranked.queue.elsewhere'), expect.anything());
});
