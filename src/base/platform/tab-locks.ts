// What only one of the game's tabs may be doing. The browser gives a lock back when its page ends, however it ends.
// Browsers offer locks only where the connection is safe; elsewhere nobody seems to hold one.
import { report } from '../../game/core/report';
import type { Lifetime } from './lifetime';

type TabLock = 'mv-ranked-match' | 'mv-online-seat' | 'mv-match-due';

export function holdTabLock(name: TabLock, life: Lifetime): void {
  const untilEnd = () => new Promise<void>((resolve) => life.add(resolve));
  navigator.locks?.request(name, untilEnd).catch((error) => report('tab.lock', error));
}

/** Also when that tab is this one. */
export async function isTabLockHeld(name: TabLock): Promise<boolean> {
  const locks = await navigator.locks?.query().catch(() => undefined);
  return locks?.held?.some((lock) => lock.name === name) ?? false;
}
