// What the party adds to a match and its results. A member that is absent only switches its own feature off.
import type { Member } from '../../../game/meta/party/members';
import type { ArenaResultContext } from '../results/types';
import type { RematchScope } from '../types';

export interface PartyHooks {
  /** A party waits for the player after this match. */
  waitsAfterMatch(): boolean;
  returnToPartyLobby(): void;
  /** Whom a guest has followed into the match. */
  leader(): Pick<Member, 'uid' | 'name'> | undefined;
  /** The player goes on without the party. */
  forgetReturn(): void;
  /** The match was left for the menus, not for the party. */
  onExitMatch(): void;
  /** To be called when the player leaves that match, or its results. */
  rematchFarewell(scope: RematchScope): (() => void) | null;
  rematchControl(scope: RematchScope): ArenaResultContext['rematch'];
}

export const party: Partial<PartyHooks> = {};
