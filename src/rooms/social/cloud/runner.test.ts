// @vitest-environment happy-dom
import { expect, it, onTestFinished, vi } from 'vitest';
import { hiddenDoc } from '../../../../server/backend/store/kinds';
import { doc } from '../../../base/backend';
import { realBackend } from '../../../base/backend/testing/real-backend';
import { newGame, updateSave } from '../../../base/save';
import { coverMenus } from '../../../base/ui/navigation';
import { connectDrawing } from '../../../base/ui/navigation/navigate';
import { mountAppPage, textOf } from '../../../base/ui/testing/app-page';
import { t } from '../../../game/core/texts';
import { startCloudSave, stopCloudSave } from './runner';

it('asks for both saves once a match has been won that the question had to wait for', async () => {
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
  const win = () => updateSave((save) => void save.wins++);
  win();
  await startCloudSave(player);
  stopCloudSave();
  const saved = (await server.read(doc('cloudSave', player.uid))) ?? expect.unreachable();
  await player.set(doc('cloudSave', player.uid), { ...saved, rev: saved.rev + 1, fp: 'of another device' });

  coverMenus(true);
  await startCloudSave(player);
  win();
  coverMenus(false);
  await vi.advanceTimersByTimeAsync(5000);
  expect(textOf('#cloudQuestion h2')).toBe(t('account.conflict.head'));
});
