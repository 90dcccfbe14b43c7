// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { standInStorage } from '../../../base/platform/testing/stand-ins';
import { openSave, S, SAVE_KEY } from '../../../base/save';
import { toast } from '../../../base/ui/overlays';
import { t } from '../../../game/core/texts';
import { pickMap } from '../../../game/meta/ranked/maps';
import type { SaveRecord } from '../../../game/meta/save-record';
import { type Arena, RankedMatch } from './match';

// Checks what a running match does when the stored save changes under it. The other tab is played
// by editing the stored JSON directly, and a further `stake` makes this tab meet the change. An
// unrelated change must leave the match alone, while a missing pending record must end it with one
// toast.
vi.mock('../../../base/ui/overlays', () => ({ toast: vi.fn(), topLayer() {} }));

it('ends when another tab has booked it as left, and goes on after whatever else that tab saves', async () => {
  const storage = standInStorage();
  openSave();
  const rival = { uid: 'bot', name: 'Bob', rp: 100 };
  const arena: Partial<Arena> = { exitMatch() {} };
  const venue = { arena: arena as Arena, searchAgain() {} };
  const match = new RankedMatch({ ...venue, id: 'm', kind: 'bot', rival, map: pickMap('m') });
  const saveInOtherTab = async (change: (save: SaveRecord) => void) => {
    const save = JSON.parse(storage.content[SAVE_KEY]);
    change(save);
    storage.content[SAVE_KEY] = JSON.stringify(save);
    // The next phase begins.
    match.stake();
    // The match puts off its check with a timer of 0 ms, so the test has to let timers run before
    // it looks.
    await new Promise((resolve) => setTimeout(resolve, 10));
  };
  // Until a stake has succeeded, the match ignores what other tabs save.
  match.stake();
  await saveInOtherTab((save) => (save.coins = 77));
  // The 77 coins prove that the other tab's save was really taken over, and that the match went on
  // regardless.
  expect([S.coins, S.rankedPending?.matchId, match.life.ended]).toEqual([77, 'm', false]);
  await saveInOtherTab((save) => delete save.rankedPending);
  expect([S.rankedPending, match.life.ended]).toEqual([undefined, true]);
  expect(toast).toHaveBeenCalledExactlyOnceWith(t('ranked.match.left'), expect.anything());
});
