// How many people are online, asked now and then: it decides how long a search for players is worth waiting.
import { roomBackend } from '../../../base/net/rooms';
import { MINUTE_MS } from '../../../game/core/time-units';

const ESTIMATE_MS = { askedEvery: 90_000, holdsFor: 10 * MINUTE_MS, waitedFor: 6000 };

let estimate = { players: 0, at: -Infinity };
let askedAt = -Infinity;

export function playersOnline(): number {
  return performance.now() - estimate.at <= ESTIMATE_MS.holdsFor ? estimate.players : 0;
}

export async function refreshOnlineEstimate(): Promise<void> {
  if (performance.now() - askedAt < ESTIMATE_MS.askedEvery) return;
  askedAt = performance.now();
  const service = await roomBackend(ESTIMATE_MS.waitedFor).catch(() => null);
  if (service) estimate = { players: await service.estimateOnlinePlayers(), at: performance.now() };
}
