// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { newGame } from '../../../base/save';
import { lend } from '../../../base/ui/testing/app-page';
import { decideLaunch } from './decide';
import { prepare, waitFor3d } from './packs';

it('a launch that lacks its pack starts one download, and waits for it no longer than it was told', async () => {
  document.head.innerHTML = '<meta name="mv-has-3d" content="pack">';
  newGame();
  // The fake store's list of installed packs. The launch decision changes only once `ensure` adds
  // to it.
  const installed: Record<string, object> = {};
  let finishDownload = () => {};
  const ensure = vi.fn(async (name: string) => {
    // The download hangs until the test calls `finishDownload`, so the first wait can run out
    // while it is still under way.
    await new Promise<void>((resolve) => {
      finishDownload = resolve;
    });
    installed[name] = {};
    return name;
  });
  const evictFamily = vi.fn();
  const nothing = async () => [];
  const creature = {
    prefetch: async () => ({ ok: [] }),
    evictLru: nothing,
    packName: String,
    upgrades: () => [],
  };
  const store = { init: nothing, evictStale: nothing, names: () => [], status: () => ({ installed }) };
  const server = { index: async () => ({ packs: {} }), sync: async () => ({ stale: [] }) };
  lend({ packs: { ...store, ...server, ensure, evictFamily, creature } });

  expect(decideLaunch('quick').reason).toBe('pack-missing');
  expect(await waitFor3d('quick', null, 20)).toBe(false);
  // This joins the download that the first wait left running, which is why `ensure` is called once
  // in all.
  const secondWait = waitFor3d('quick', null, 60_000);
  // `finishDownload` does nothing until `ensure` has been called, so calling it earlier would
  // leave the download hanging.
  await vi.waitFor(() => expect(ensure).toHaveBeenCalled());
  finishDownload();
  expect(await secondWait).toBe(true);
  expect([ensure.mock.calls, evictFamily.mock.calls]).toEqual([[['3d3-low']], [['3d3-', ['3d3-low']]]]);
  // With the pack installed, there is nothing left to prepare.
  expect(prepare()).toBeNull();
});
