// The page's own trainer on the real backend, for tests in a test document.

import { onTestFinished, vi } from 'vitest';
import { withFields } from '../../../game/core/records';
import { FIXTURES } from '../../../game/meta/testing/fixtures';
import type { Backend, Fields } from '../../backend';
import { realBackend } from '../../backend/testing/real-backend';
import { load, SAVE_KEY } from '../../save';
import { ensureAccount, forgetAccount, social } from '..';
import { becomeTrainer, befriendByCode } from './company';

/**
 * Tries `look` again every 5 ms until it no longer throws, then gives its result. So put an
 * `expect` inside it.
 */
export const soon = <Result>(look: () => Result) => vi.waitFor(look, { interval: 5 });

/**
 * Call it inside a running test, because `onTestFinished` needs one to attach to.
 */
export async function playOnline() {
  const server = await realBackend();
  const own = await server.player();
  localStorage.clear();
  // The save has to lie in storage before `load()` runs, and after `clear()`, which would wipe it.
  localStorage.setItem(SAVE_KEY, JSON.stringify(FIXTURES.week(Date.now())));
  load();
  // Replaced before `ensureAccount`, so that a connection made from there on is `own`, the same
  // backend that later accepts the requests.
  social.connect = async () => own;
  onTestFinished(forgetAccount);
  const account = await ensureAccount({ silent: true });
  if (!account) throw new Error('no account');

  async function stranger(name: string, fields?: Fields<'user'>): Promise<Backend & { code: string }> {
    const player = await server.player();
    return withFields(player, { code: await becomeTrainer(player, name, fields) });
  }

  // Resolves after the acceptance, so a test can count on the friendship at once.
  const friend = async (name: string, fields?: Fields<'user'>) => {
    const player = await stranger(name, fields);
    await befriendByCode(player, own, account);
    return player;
  };

  return { server, own, account, stranger, friend };
}
