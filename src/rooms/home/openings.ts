// What other rooms can put into the lobby and the profile. With `fillSlot` a room draws there itself; with `offer` it
// gives facts and deeds, and home draws them. Whatever nobody offers is not shown. Call `render` when an answer changes.
import type { Content } from '../../base/ui/html';
import type { CreatureRecord } from '../../game/meta/save-record';

interface Door {
  open(): void;
}

export interface PlayButtons {
  /** On PLAY; `sub` stands under it in small type. */
  label: string;
  sub?: string;
  look?: 'armed' | 'waiting';
  press(): void;
  mode: Door & { name: string; note: string; icon?: Content };
}

export interface FriendsPill {
  kind: 'online' | 'live';
  text: string;
  /** The same for readers, in words. */
  name: string;
  /** Some of those online are in a match. */
  hasEye?: boolean;
}

/** A second line of the friends' button. */
interface FriendsCount {
  text: string;
  /** Somebody is online. */
  isLit?: boolean;
}

export interface FriendChip {
  uid: string;
  name: string;
  kind: 'play' | 'watch';
  label: string;
  disabled?: boolean;
  trainerPortrait?: number | null;
  creature?: Pick<CreatureRecord, 'sp' | 'stage'> | null;
}

export interface FriendsStrip {
  chips: readonly FriendChip[];
  more: number;
  openSheet(): void;
  watch(uid: string): void;
  play(uid: string): Promise<unknown>;
}

export interface TodaysEvent extends Door {
  name: string;
  /** {coins}, {gems} and {dna} become icons. */
  description: string;
  /** Only while it is a limited event. */
  daysLeft?: number;
}

export interface HauntedHouse extends Door {
  iconUrl: string;
  endsLabel?: string;
  /** While locked, the label is the trophies needed. */
  status: { kind: string; label: string };
}

declare module '../../base/ui/slots' {
  interface Slots {
    /** Over the landscape, for what other rooms place there by themselves. */
    lobby: undefined;
    /** Beside the fighter: up to two `.lob-seat` on each side, the first on the ground. Size their insides in `cqw`. */
    lobbySeats: { side: 'left' | 'right' };
    /** Over the fighter's picture, which is its positioned box: a ready pill, a leader's chip, a speech bubble. */
    lobbyFighter: CreatureRecord;
    /** One line of small buttons over the stage, such as a party's. */
    lobbyBar: undefined;
    /** Under the trainer's name in the profile. */
    profileIdentity: undefined;
  }

  interface Offers {
    /** While a party stands: takes over PLAY and the mode button, and the stage makes room for seats. */
    play: PlayButtons;
    /** A new player's first battles: what PLAY starts, and what it says in small type. */
    guidedPlay: Pick<PlayButtons, 'sub' | 'press'>;
    rankedDoor: Door;
    friendlyDoor: Door;
    partyInvite: Door;
    friends: Door & { requests: number; pill?: FriendsPill; count?: FriendsCount };
    /** Shown only with the flag `friendsStrip`. */
    friendsStrip: FriendsStrip;
    /** Battle invites. `rows` is their list in the bell's panel; `showCard` is true when it dealt with the bell's tap. */
    invites: { count: number; rows(close: () => void): Content; showCard?(): boolean };
    todaysEvent: TodaysEvent;
    hauntedHouse: HauntedHouse;
    santa: Door & { daysLeft: number; hat: Content };
    /** The profile's third tab; `content` is drawn at every `render` while it shows. */
    accountTab: { content(): Content };
    /** Reserves a trainer's name online. */
    nameClaim: (
      name: string,
    ) => Promise<{ status: 'ok' | 'unknown' | 'taken' } | { status: 'invalid'; text: string }>;
    /** Rows of the settings. */
    pushSettings: Door;
    storePage: Door;
    watchPrivacy: true;
  }
}
