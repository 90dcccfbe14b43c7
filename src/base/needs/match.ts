// What the shell asks of the match application and of the lobby around it.
import type { CreatureRecord, SaveRecord } from '../../game/meta/save-record';
import type { NotifCenterItem, NotifSource } from '../ui/frame/notices';

export interface EconomyHooks {
  bumpStat?(stat: string, amount?: number): void;
  trackCreatureTrophies?(creature: CreatureRecord, change: number): void;
}

/** The members that come with online play and friends. The match application adds those that it has. */
export interface DuelAppFace {
  joinLobby?(roomId: string): Promise<unknown>;
  openFriendRequests?(): void;
  friendRequests?(): { fromName?: string }[];
  social?: { metThisMatch(): boolean; openMatchPlayers(): void };
  openTeamMode?(): void;
  openRankedHome?(): void;
  attemptGuestReconnect?(): unknown;
}

export interface InviteCallbacks {
  onJoin(invite: { roomId: string }): void;
  suppressed(): boolean;
  onCount(): void;
  onLocalAction(item: NotifCenterItem): void;
}

declare module '../../game/core/registry' {
  interface Modules {
    DuelApp: DuelAppFace;
    selectSpecialAttack(sp: string, tier: number): void;
    LOBBY: { role?: string | null; roomId?: string | null };
    inviteWatch: {
      start(callbacks: InviteCallbacks): void;
      registerLocalSource(source: () => NotifSource): void;
      recount(): void;
      toggle(): void;
      readonly pending: number;
      readonly wiggleUntil: number;
    };
    PlayerCard: { migrate(record: SaveRecord): unknown };
    MVHomeHub: { schedule(): void };
    openProfile(): void;
  }
}
