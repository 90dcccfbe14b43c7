/*
 * Proves that one release is asked about once even while its question stays open, and that a
 * failed load asks again.
 */
import { expect, it, vi } from 'vitest';
import { offerNewVersion, tellOfNewVersion } from './new-version';

const asked = vi.hoisted(() => [] as string[]);
vi.mock('../platform/release', () => ({ newerRelease: async () => 'next' }));
vi.mock('./unasked/gifts', () => ({
  queueGift: (_name: string, _priority: number, show: () => void) => show(),
}));
vi.mock('./overlays/dialogs', () => ({
  ask: ({ id }: { id: string }) => {
    asked.push(id);
    // Never settles, so the first question still stands at the second call.
    return new Promise(() => {});
  },
}));

it('asks once for each release, also while the question still stands, and again when something did not load', async () => {
  await tellOfNewVersion();
  await tellOfNewVersion();
  expect(asked).toHaveLength(1);
  offerNewVersion();
  // `offerNewVersion` returns no promise to await, hence the polling.
  await vi.waitFor(() => expect(asked).toHaveLength(2));
});
