// Where friends and the party meet. The party offers `party`; without it friends cannot be invited or nudged.
import type { PartySituation } from '../../game/meta/social/friends-play';
import type { Fields } from '../backend';

export interface PartyOffer {
  situation(): PartySituation;
  /** Invites, hosting a party first if there is none, and says how it went. Unless `stay`, it leads to the lobby. */
  play(uid: string, options?: { stay?: boolean }): Promise<unknown>;
  nudge(uid: string): Promise<unknown>;
  /** The pings that may still go to that friend, counting one that is allowed now. */
  nudgesLeft(uid: string): number;
  openInviteSheet(): void;
  showPing(uid: string, name: string): void;
  /** A tapped push or an app link. */
  followInvite(roomId: string): void;
  /** That friend sits in the party, and what they picked is a secret for now. */
  hidesPickOf?(uid: string): boolean;
}

/** A party with at least one guest, as its chat needs to know it. */
export interface ChattingParty {
  roomId: string;
  room: Fields<'room'>;
  /** The leader starts without marking ready. */
  leaderStarts: boolean;
  showBubble(uid: string, text: string): void;
}

export interface PartyChat {
  /** For every version of the room; null once the party is left or has lost its last guest. */
  follow(party: ChattingParty | null): void;
  /** False where the operator has switched it off: the chat button then offers quick chat. */
  isOn(): boolean;
  /** Opens the panel, or closes it. */
  toggle(): void;
  /** Takes a fresh quick-chat line into the conversation. False: show no bubble for it. */
  hearQuickLine(line: { uid: string; name: string; text: string; isCopy?: boolean }): boolean;
}

declare module '../ui/slots' {
  interface Offers {
    party: PartyOffer;
  }
}
