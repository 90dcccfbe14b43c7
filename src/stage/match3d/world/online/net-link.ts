// What the controller and the HUD know of an online match.
import { attempt } from '../../../../game/core/report';
import type { RemoteOptions } from '../../../../game/wire/match-page';
import type { NetQuality, NetRole } from '../../../../game/wire/remote-view';
import type { ConnectionStatus, RemoteMatch } from './remote-match';

export interface MatchNetLink {
  role: NetRole;
  remote: RemoteMatch;
  spectator: boolean;
  /** The own slot, or the one a spectator follows. */
  heroSlot(): number;
  overview(): boolean;
  status(): ConnectionStatus;
  rtt(): number;
  quality(): NetQuality;
  /** Players who are at their controls. */
  humanCount(): number;
  humanSeat(slot: number): boolean;
  /** Only for the player's own wish to leave: the app gives the seat up. */
  leave(): void;
}

export function netLinkFor(remote: RemoteMatch, options: RemoteOptions): MatchNetLink {
  const { spectator, state } = remote;
  return {
    role: spectator ? 'spectator' : remote.role,
    remote,
    spectator,
    heroSlot: () => (spectator ? remote.follow : remote.mySlot),
    overview: () => spectator && remote.overview,
    status: () => remote.status,
    rtt: () => options.rtt?.() ?? 0,
    quality: () => options.quality?.() ?? 'good',
    humanCount: () => state.fighters.filter(({ idx, isBot }) => remote.humanSeat(idx) && !isBot).length,
    humanSeat: (slot) => remote.humanSeat(slot),
    leave() {
      if (!state.over) attempt('remote.leave', () => options.onLeave?.());
    },
  };
}
