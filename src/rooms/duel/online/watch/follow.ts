// Whom a spectator's camera follows: the friend, until the spectator picks somebody else or that fighter is out.
import type { DuelGuest } from '../../../../base/net/transport';
import { followSlot, followTarget } from '../../../../game/meta/social/watch';
import type { NetFrame } from '../../../../game/wire/remote-view';

export interface WatchedFriend {
  uid: string;
  name: string;
  matchMode?: string | null;
  /** On the server's clock. */
  matchStartedAt?: number | null;
}

export const EVERYONE = -1;

export class Follow {
  readonly friendSlot: number;
  slot: number;

  private memory = { koAt: 0 };

  constructor({ seats, players }: Pick<DuelGuest, 'seats' | 'players'>, friend: WatchedFriend) {
    this.friendSlot = followSlot(seats, friend.uid, players, friend.name);
    this.slot = this.friendSlot;
  }

  pick(slot: number): void {
    this.slot = slot;
    this.memory = { koAt: 0 };
  }

  /** The seat for the camera in this frame. */
  target({ fighters }: NetFrame, now: number): number {
    const fighter = fighters[this.slot];
    const target = fighter ? followTarget(fighter, this.memory, now) : 'all';
    if (target === 'out') this.slot = EVERYONE;
    return target === 'follow' || target === 'hold' ? this.slot : EVERYONE;
  }
}
