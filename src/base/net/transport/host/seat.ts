// What the host knows of one guest, and how it tells that a player has gone idle.
import type { DuelInput, Fighter } from '../../../../game/sim';
import type { SlotCosmetics } from '../../../../game/wire/match-request';
import type { Capabilities } from '../../../../game/wire/peer/capabilities';
import type { End } from '../../../platform/lifetime';
import type { Link } from '../link';
import type { PickedFighter } from '../types';
import { InputQueue } from './input-queue';

export interface Seat extends SeatInMatch {
  slot: number;
  link: Link;
  pick: PickedFighter | null;
  caps: Capabilities;
  cos: SlotCosmetics | null;
  /** Only this account may come back through it. */
  rejoinUid?: string;
  /** It speaks another version. */
  isRefused?: boolean;
  emotedAt: number;
  /** Calls off the wait for a lost link. */
  endGrace?: End;
}

interface SeatInMatch {
  /** The last snapshot body that has reached it. */
  heardBody: number;
  inputs: InputQueue;
  idle: IdleWatch;
  /** Why a bot plays it for the moment. After a goodbye, and after idling, the guest must rejoin. */
  standIn: 'silence' | 'link' | 'goodbye' | 'idle' | null;
}

const IDLE = { takeOverMs: 17_000, armedAfterMs: 30_000, deadZone: 0.08 };

export function newSeatInMatch(): SeatInMatch {
  return { heardBody: 0, inputs: new InputQueue(), idle: new IdleWatch(), standIn: null };
}

export class IdleWatch {
  private idleMs = 0;
  private aliveMs = 0;
  private hasMoved = false;

  /** True when the player has been idle too long. One who has yet to move may still be loading, and gets more time. */
  count(fighter: Fighter | undefined, input: DuelInput, ms: number): boolean {
    const isPlayed = fighter?.alive && !fighter.isBot && !fighter.eliminated && fighter.respawnT <= 0;
    const isIdle = isIdleInput(input);
    if (isPlayed) this.aliveMs += ms;
    if (isPlayed && !isIdle) this.hasMoved = true;
    const counts = isPlayed && isIdle && (this.hasMoved || this.aliveMs >= IDLE.armedAfterMs);
    this.idleMs = counts ? this.idleMs + ms : 0;
    return this.idleMs >= IDLE.takeOverMs;
  }
}

export function isIdleInput(input: DuelInput): boolean {
  const isCentred = Math.abs(input.mx) < IDLE.deadZone && Math.abs(input.my) < IDLE.deadZone;
  return isCentred && !(input.fire || input.special || input.super || input.dash);
}
