// @vitest-environment happy-dom
import { expect, it, onTestFinished, vi } from 'vitest';
import { hiddenDoc } from '../../../../server/backend/store/kinds';
import { doc } from '../../../base/backend';
import { realBackend } from '../../../base/backend/testing/real-backend';
import { load, newGame, S, updateSave } from '../../../base/save';
import { coverMenus } from '../../../base/ui/navigation';
import { connectDrawing } from '../../../base/ui/navigation/navigate';
import { mountAppPage, textOf } from '../../../base/ui/testing/app-page';
import { t } from '../../../game/core/texts';
import { startCloudSave, stopCloudSave, syncNow } from './runner';

/**
 * Gives the device a change the cloud copy does not have yet, by way of updateSave as in play.
 */
const win = () => updateSave((save) => void save.wins++);

/** A player whose save is in the cloud, and another device that changes it there. */
async function synced() {
  // Comes before the sync starts, so that its interval and its waits run on the fake clock that
  // the first test moves by hand.
  vi.useFakeTimers();
  onTestFinished(stopCloudSave);
  connectDrawing(() => {});
  mountAppPage();
  newGame();
  const server = await realBackend();
  const player = await server.player();
  const account = hiddenDoc('account', player.uid);
  await server.running.store.step(null, [account], (step) =>
    step.put(account, { seenAt: Date.now(), linked: ['google'] }),
  );
  win();
  await startCloudSave(player);
  const saved = (await server.read(doc('cloudSave', player.uid))) ?? expect.unreachable();
  return {
    player,
    // `change` is spread last and so wins over the rest. `rev` counts from the copy read at the
    // start, so two calls would write the same number.
    changeElsewhere: (change: Partial<typeof saved>) =>
      player.set(doc('cloudSave', player.uid), {
        ...saved,
        rev: saved.rev + 1,
        deviceId: 'other',
        ...change,
      }),
    saved,
  };
}

it('asks for both saves once a match has been won that the question had to wait for', async () => {
  const { player, changeElsewhere } = await synced();
  // startCloudSave returns at once while a sync is running, so the old one has to end before the
  // new start below can check.
  stopCloudSave();
  await changeElsewhere({ fp: 'of another device' });
  // The question is put without being awaited, so startCloudSave still resolves while the question
  // waits for the menus.
  coverMenus(true);
  await startCloudSave(player);
  win();
  coverMenus(false);
  // The wait looks for the menus every 4000 ms, so 5000 covers one look. Having waited, the runner
  // checks again, and the win made meanwhile turns the result into a conflict.
  await vi.advanceTimersByTimeAsync(5000);
  expect(textOf('#cloudQuestion h2')).toBe(t('account.conflict.head'));
});

it('wears at once what was chosen on another device, and asks nothing', async () => {
  const { changeElsewhere, saved } = await synced();
  // Held to prove by identity below that the creatures were not replaced by parsed copies.
  const [creature] = S.creatures;
  await changeElsewhere({ data: JSON.stringify({ ...JSON.parse(saved.data), trainerPortrait: 4 }) });
  expect(await syncNow()).toBe('synced');
  expect([S.trainerPortrait, S.creatures[0] === creature, document.querySelector('#cloudQuestion')]).toEqual([
    4,
    true,
    null,
  ]);
  // Loads the save again, which shows that the choice was stored too and not just set in memory.
  expect(load() && S.trainerPortrait).toBe(4);
});
