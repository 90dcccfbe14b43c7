// What the match host holds. There is at most one frame, one early load and one running match.
import type { FaultGuardConfig } from '../../../game/wire/match-handoff';
import type { MatchPage } from '../../../game/wire/match-page';
import type { LiveKind, MatchRequest } from '../../../game/wire/match-request';
import type { MatchResult } from '../../../game/wire/match-result';
import type { Render3dDecision } from '../../../stage/gate/decision';
import type { LocalMatchOptions, OwnFighter } from '../types';

export interface Match3dSetup {
  kind: LiveKind;
  /** The player first. */
  players: readonly OwnFighter[];
  opts: LocalMatchOptions;
  trophies: number;
  musicTrack?: string;
}

export interface MatchFrame {
  element: HTMLIFrameElement;
  /** Once it has loaded. */
  page?: MatchPage;
  revealed: boolean;
  /** Gives up a load that is still under way. */
  cancelLoad(): void;
}

/** One start of the match page. */
export interface FrameRun {
  page: MatchPage;
  req: MatchRequest;
  matchP: Promise<MatchResult>;
  guard: Partial<FaultGuardConfig> | false;
  hold: boolean;
  /** `matchP` has settled, so the page will never become ready. */
  ended: boolean;
}

export interface EarlyLoad {
  setup: Match3dSetup;
  /** Null when it failed or was dropped. */
  run: Promise<FrameRun | null>;
  /** Aborted when nobody wants it any more. */
  life: AbortController;
  expiry: ReturnType<typeof setTimeout>;
  /** Held, so that the browser keeps them ready for the veil that may follow the intro. */
  veilPictures: HTMLImageElement[];
  settled: boolean;
}

export interface RunningMatch {
  setup: Match3dSetup;
  tier: string | null;
  restarted: boolean;
  /** Aborted when the player leaves, and at the end. */
  life: AbortController;
  /** The player's result, known a few seconds before the page hands back. */
  decided: MatchResult | null;
  onDecided?(result: MatchResult): void;
}

interface Host {
  frame: MatchFrame | null;
  early: EarlyLoad | null;
  match: RunningMatch | null;
  /** When a developer's launch was armed; 0 when none is. */
  armedAt: number;
  lastDecision: Render3dDecision | null;
  lastKind: LiveKind | null;
  lastLoadMs: number;
  lastRequest: MatchRequest | null;
  lastResult: MatchResult | null;
}

export const host: Host = {
  frame: null,
  early: null,
  match: null,
  armedAt: 0,
  lastDecision: null,
  lastKind: null,
  lastLoadMs: 0,
  lastRequest: null,
  lastResult: null,
};

export function busy(): boolean {
  return host.match !== null;
}

export function earlyOn(): boolean {
  return host.early !== null;
}
