// The backend of one process: its store, its sessions, and the sweep. It knows nothing of HTTP: see `mount.ts`.
import { report } from '../../src/game/core/report';
import { MINUTE_MS } from '../../src/game/core/time-units';
import { sweepUnusedAccounts } from './accounts';
import { Backlogs } from './backlog';
import { identityProviders } from './functions/identity-providers';
import { Guard } from './guard';
import { type Peer, Session } from './session';
import type { BackendSettings } from './settings';
import type { Store } from './store';
import { hiddenDoc } from './store/kinds';
import { openStore } from './store/open';
import { Topics } from './topics';
import { Watches } from './watches';

export interface RunningBackend {
  settings: BackendSettings;
  store: Store;
  guard: Guard;
  accept(peer: Peer): Session;
  /** Removes what has expired. It runs by itself each minute. */
  sweep(): Promise<void>;
  close(): Promise<void>;
}

const SWEEP = { everyMs: MINUTE_MS, atOnce: 20 };
/** Never stored: its lock lets one process sweep at a time. */
const SWEEPER = hiddenDoc('account', 'the sweeper');

export async function startBackend(settings: BackendSettings, now?: () => number): Promise<RunningBackend> {
  const store = await openStore(settings, now);
  const topics = new Topics();
  store.driver.onNotice((notice) => topics.tell(notice));
  const providers = identityProviders(settings.providers);
  const guard = new Guard(settings.playersPerAddress);
  const watches = new Watches(store, topics, guard);
  const services = { settings, store, topics, providers, watches, guard, backlogs: new Backlogs() };
  const sessions = new Set<Session>();

  // In small steps, so that players' commits come in between.
  async function sweep(): Promise<void> {
    const sweepExpired = () => store.step(null, [SWEEPER], (step) => step.deleteExpired(SWEEP.atOnce));
    for (const sweepSome of [sweepExpired, () => sweepUnusedAccounts(store, SWEEP.atOnce)]) {
      while ((await sweepSome()) === SWEEP.atOnce);
    }
  }
  const sweeper = setInterval(() => {
    sweep().catch((error) => report('backend.sweep', error));
  }, SWEEP.everyMs).unref();

  return {
    settings,
    store,
    guard,
    sweep,
    accept(peer) {
      const session: Session = new Session(services, {
        ...peer,
        close() {
          sessions.delete(session);
          peer.close();
        },
      });
      sessions.add(session);
      return session;
    },
    close() {
      clearInterval(sweeper);
      guard.close();
      for (const session of sessions) session.end();
      return store.driver.close();
    },
  };
}
