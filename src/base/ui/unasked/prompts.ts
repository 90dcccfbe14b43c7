// Hints and questions that the player can do without: between two matches only one of them is shown.
import { funFlags } from '../../../game/core/flags';
import { keys } from '../../../game/core/keys';
import { isRecord } from '../../../game/core/records';
import { localStore } from '../../platform/storage';
import { S } from '../../save/store';
import { breakCalm, calmFor } from './calm';

const SETTLE_MS = 2500;

const STALE_AFTER_MS = 4000;

/** In the order in which they were first made. */
const requests = new Map<string, { priority: number; renewedAt: number }>();

/** Ask at every look, for as long as the prompt is due. True means: show it now. */
export function takeTurn(id: string, priority: number): boolean {
  if (!funFlags.on('promptQueue')) return true;
  dropStaleRequests();
  requests.set(id, { priority, renewedAt: performance.now() });
  if (calmFor() < SETTLE_MS || turnIsSpent() || bestRequest() !== id) return false;
  requests.delete(id);
  localStore.setJson(keys.promptsSpent, { m: S.matchesPlayed });
  breakCalm();
  return true;
}

export function withdraw(id: string): void {
  requests.delete(id);
}

function turnIsSpent(): boolean {
  const spent = localStore.getJson(keys.promptsSpent);
  return isRecord(spent) && spent.m === S.matchesPlayed;
}

function dropStaleRequests(): void {
  for (const [id, { renewedAt }] of requests)
    if (performance.now() - renewedAt > STALE_AFTER_MS) withdraw(id);
}

function bestRequest(): string {
  const [[id]] = [...requests].sort(([, one], [, other]) => other.priority - one.priority);
  return id;
}
