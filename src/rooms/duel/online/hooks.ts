// What friends add to an online match. A member that is absent only switches its own feature off.
import type { DuelNet } from '../../../base/net/transport';
import type { Lifetime } from '../../../base/platform/lifetime';
import type { WatchMode } from '../../../game/meta/social/watch';

/** Account ids by seat. */
export type SeatUids = readonly (string | null)[];

/** A match on screen, played or watched. */
interface LiveMatch {
  net: DuelNet;
  /** -1 for a spectator. */
  mySlot: number;
  seatUids: SeatUids;
  /** Matches of one series share it, and so their mutes. */
  talkScope?: string;
  /** Lies over the match and lets touches through. */
  overlay: HTMLElement;
  life: Lifetime;
}

interface MetPlayer {
  uid: string;
  name?: string;
  sp: string;
  stage: number;
}

export interface SocialHooks {
  isBlocked(uid: string): boolean;
  isFriend(uid: string): boolean;
  anyFriendOnline(): boolean;
  invite(uid: string): void;
  /** Null once the match is left. Without a `roomId` it cannot be watched. */
  setBattleActivity(activity: { roomId: string | null; mode: WatchMode } | null): void;
  setWatcherCount(count: number): void;
  /** The other people of a match that starts. */
  notePlayers(players: readonly MetPlayer[], mode: string, roomId: string): void;
  /** The place to set up emotes. */
  onLiveMatch(match: LiveMatch): void;
  /** Hearts over that fighter. */
  showCheer(slot: number): void;
}

export const social: Partial<SocialHooks> = {};
/** What comes along whenever online play is loaded. */
export const companions: (() => Promise<unknown>)[] = [];
