// Who may send whom a friend request. The server decides; these rules tell beforehand, and gather the proof.
import { funFlags } from '../../core/flags';
import { DAY_MS } from '../../core/time-units';
import { openToAnyone } from './friend-codes';
import { playedEntry, type RecentPlayer } from './recent-players';
import type { Trainer } from './trainer';

export const REACH_LEVELS = ['played', 'code', 'anyone'] as const;
export type Reach = (typeof REACH_LEVELS)[number];

/** What goes with a request to show that it may be sent. Empty for someone who is open to anyone. */
interface Proof {
  code?: string;
  matchRoomId?: string;
  matchAt?: number;
}

type Target = Pick<Trainer, 'uid' | 'tag' | 'reqFrom' | 'code'>;

export const DECLINE_COOLDOWN_MS = 7 * DAY_MS;

export function reachFrom(stored: unknown): Reach {
  if (stored === 'anyone') return stored;
  return stored === 'played' && funFlags.on('friendsPlay') ? stored : 'code';
}

/** Null when no request can reach that trainer. */
export function proofFor(target: Target, recent: readonly RecentPlayer[], now: number): Proof | null {
  if (target.code) return { code: target.code };
  if (openToAnyone(target)) return {};
  const played = reachFrom(target.reqFrom) === 'played' && playedEntry(recent, target.uid, now);
  return played ? { matchRoomId: played.roomId, matchAt: played.when } : null;
}

/** The server does not say why it refused: a request that should have passed is taken as blocked. */
export function denialCause(
  target: Pick<Trainer, 'reqFrom'>,
  sent: Proof,
  isBlocked: boolean,
): 'blocked' | 'codeonly' {
  return isBlocked || sent.code || target.reqFrom === 'anyone' ? 'blocked' : 'codeonly';
}

/** Whole days until someone who declined may be asked again; 0 once they may. */
export function cooldownDays(declinedAt: number | undefined, now: number): number {
  return declinedAt ? Math.max(0, Math.ceil((declinedAt + DECLINE_COOLDOWN_MS - now) / DAY_MS)) : 0;
}
