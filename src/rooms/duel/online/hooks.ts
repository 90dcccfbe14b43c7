// What the party and the friends add to an online match. Each fills in its own record; a member that is absent only
// switches its own feature off.
import type { DuelNet } from '../../../base/net/transport';
import type { Lifetime } from '../../../base/platform/lifetime';
import type { MatchResultState } from '../../../game/meta/result-state';
import type { WatchMode } from '../../../game/meta/social/watch';
import type { MatchPlayer } from '../../../game/wire/match-request';
import type { ArenaResultContext } from '../results/types';
import type { PlayedMatch, RematchScope } from '../types';

/** Account ids by seat. */
export type SeatUids = readonly (string | null)[];

export interface PartyHooks {
  /** A party waits for the player after this match. */
  waitsAfterMatch(): boolean;
  returnToPartyLobby(): void;
  /** The player goes on without the party. */
  forgetReturn(): void;
  /** The match was left for the menus, not for the party. */
  onExitMatch(): void;
  rematchControl(scope: RematchScope): ArenaResultContext['rematch'];
  /** These two pay and show the results themselves. */
  endPartyHeist(match: PlayedMatch, result: MatchResultState): void;
  endPartySanta(
    match: PlayedMatch,
    result: MatchResultState,
    players: readonly MatchPlayer[],
    santaIdx: number,
  ): void;
}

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

export const party: Partial<PartyHooks> = {};
export const social: Partial<SocialHooks> = {};
