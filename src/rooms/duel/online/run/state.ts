// One online match on this device, from its start to its results.
import type { DuelNet } from '../../../../base/net/transport';
import type { Lifetime } from '../../../../base/platform/lifetime';
import type { MatchResultState } from '../../../../game/meta/result-state';
import type { DuelEvent } from '../../../../game/sim';
import type { NetFrame } from '../../../../game/wire/remote-view';
import type { OnlineView } from '../../host/online-view';
import type { MatchTerms, PlayedMatch, RematchScope } from '../../types';
import type { SeatUids } from '../hooks';
import type { Overlay } from '../overlay';

/** The link was lost; the host has left; this player has, or cannot go on. */
export type BreakOff = 'drop' | 'left' | 'quit';

export interface NetLoopOptions {
  /** Absent for a round of a series, which pays nothing itself. */
  terms?: MatchTerms;
  matchRoomId?: string | null;
  /** On the server's clock, of a match that the player comes back to. */
  beganAt?: number;
  seatUids?: SeatUids | null;
  /** The host admits spectators. */
  watchesSpectators?: boolean;
  /** Ends what admits latecomers. */
  specUnsub?(): void;
  talkScope?: string;
  rematch?: RematchScope | null;
  /** On a guest: the host is a party's. */
  partyHost?: boolean;
  noSpectate?: boolean;
  /** For a round of a ranked series: the run pays and shows nothing, and leaves the transport open. */
  onMatchEnd?(result: MatchResultState): void;
  /** The same round is over, and the view is still playing its end. */
  onRoundDecided?(result: MatchResultState): void;
  /** The round broke off. The transport is closed; the match screen is the caller's to leave. */
  onMatchLost?(how: BreakOff): void;
}

export interface MatchRun {
  net: DuelNet;
  options: NetLoopOptions;
  match: PlayedMatch;
  style: 'showdown' | 'heist' | 'santa' | 'ranked';
  life: Lifetime;
  overlay: Overlay;
  startedAt: number;
  /** On the server's clock. */
  beganAt: number;
  view: OnlineView | null;
  frame: NetFrame | null;
  /** Those that the view has yet to get. */
  events: DuelEvent[];
  /** A bot plays because the view is down; because the player is away. */
  isViewDown: boolean;
  isAway: boolean;
  viewBackAt: number;
  /** The player is out of a match that goes on. */
  outAt: number | null;
  /** The results cover a match that goes on, so the app adds no sounds of it. */
  isQuiet: boolean;
  /** The match is over, and the view is playing its end. */
  ending: { at: number; result: MatchResultState } | null;
  /** On a guest that has lost the host: its search for the way back. */
  wayBack: { life: Lifetime; check(): void } | null;
  /** Closes the transport and ends the admission. */
  hangUp(): void;
}
