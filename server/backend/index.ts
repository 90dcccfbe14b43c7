// The backend of one process: its store, its sessions, and the sweep. It knows nothing of HTTP: see `mount.ts`.
import { report } from '../../src/game/core/report';
import { sweepUnusedAccounts } from './accounts';
import { identityProviders } from './functions/identity-providers';
import { MINUTE, USAGE_LIMITS, USUAL_PLAYERS_PER_ADDRESS } from './limits';
import { type Peer, Session } from './session';
import type { BackendSettings } from './settings';
import type { Store } from './store';
import { hidden } from './store/kinds';
import { openStore } from './store/open';
import { Topics } from './topics';
import { Usages } from './usage';
import { Watches } from './watches';

export interface RunningBackend {
  settings: BackendSettings;
  store: Store;
  addresses: Usages;
  accept(peer: Peer): Session;
  /** Removes what has expired. It runs by itself each minute. */
  sweep(): Promise<void>;
  close(): Promise<void>;
}

const SWEEP = { everyMs: MINUTE, atOnce: 200 };
/** Never stored: its lock lets one process sweep at a time. */
const SWEEPER = hidden('account', 'the sweeper');

export async function startBackend(settings: BackendSettings, now?: () => number): Promise<RunningBackend> {
  const store = await openStore(settings, now);
  const topics = new Topics();
  store.driver.onNotice((notice) => topics.tell(notice));
  const providers = identityProviders(settings.providers);
  const accounts = new Usages(USAGE_LIMITS.account);
  const addresses = new Usages(USAGE_LIMITS.address, settings.playersPerAddress / USUAL_PLAYERS_PER_ADDRESS);
  const watches = new Watches(store, topics);
  const services = { settings, store, topics, providers, watches, accounts, addresses };
  const sessions = new Set<Session>();

  // In small steps, so that players' commits get their turn in between.
  async function sweep(): Promise<void> {
    const sweepExpired = () => store.step(null, [SWEEPER], (step) => step.deleteExpired(SWEEP.atOnce));
    for (const sweepSome of [sweepExpired, () => sweepUnusedAccounts(store, SWEEP.atOnce)]) {
      while ((await sweepSome()) === SWEEP.atOnce);
    }
  }
  const sweeper = setInterval(() => {
    accounts.tidy();
    addresses.tidy();
    sweep().catch((error) => report('backend.sweep', error));
  }, SWEEP.everyMs).unref();

  return {
    settings,
    store,
    addresses,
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
      for (const session of sessions) session.end();
      return store.driver.close();
    },
  };
}
