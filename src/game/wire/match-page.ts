// `MV3D`, the match page's one interface to the app. The two call each other directly: they share an origin.
import type { FaultGuardConfig, HandoffSnapshot } from './match-handoff';
import type { LiveSetup, MatchRequest } from './match-request';
import type { MatchResult } from './match-result';
import type { NetQuality, RemoteSetup, RemoteView } from './remote-view';

export interface RemoteOptions {
  setup: RemoteSetup;
  rtt?(): number;
  quality?(): NetQuality;
  /** The player left a match that is still running. Never called for a fault or a teardown. */
  onLeave?(): void;
}

export interface MatchStartOptions {
  /** With a record, a fault guard watches the start and the match. */
  guard?: Partial<FaultGuardConfig> | false;
  /** Stop before the intro until `go`. */
  hold?: boolean;
  /** No 3-2-1 count. */
  quickIntro?: boolean;
  remote?: RemoteOptions;
  /** The player changed one of the settings that the app keeps too. */
  onSetting?(key: string, value: boolean | number | string): void;
  onProgress?(fraction: number): void;
  onTutStep?(step: number): void;
  /** Once, as soon as the hero's outcome is certain: the page shows the end for some seconds before it hands back. */
  onDecided?(result: MatchResult): void;
}

export type LoadStage = 'assets' | 'build' | 'models' | 'settle';

export interface LoadProgress {
  frac: number;
  stage: LoadStage;
  label: string;
  done: boolean;
}

/** Counts since the last call. */
export interface PaceStats {
  fps: number;
  /** Frame-rate cap, 0 for none. */
  cap: number;
  /** Frames drawn and skipped. */
  dr: number;
  sk: number;
  /** Shots fired, projectiles born, projectiles hidden by the fair view. */
  fi: number;
  sh: number;
  fh: number;
  /** Particles dropped by the budget, times the pool was full. */
  bd: number;
  pf: number;
}

/** World records fed, pulls that gave one, pulls that gave none. */
export interface RemotePace {
  fed: number;
  pulled: number;
  empty: number;
}

export interface Liveness {
  frames: number;
  paused: boolean;
}

export interface HeroSignature {
  x: number;
  y: number;
  alive: boolean;
  /** The super is charged. */
  ready: boolean;
  fires: number;
  supers: number;
  /** The fight is on. */
  up: boolean;
}

export interface MatchPageInfo {
  music: Record<string, boolean | number | string | null>;
  running: boolean;
  memoryWarnings: number;
  tier: string;
  textures: number;
  geometries: number;
  sceneTexMB: number;
  prefetchedMB: number;
  targetMB: number;
  heapMB: number;
}

/** Without a match every member answers null, 0 or nothing. Only `requestFromLive` throws. */
export interface MatchPage {
  version: 1;
  /** Rejects with a plain error for a refusal and with a `Match3dFault` for a fault. */
  startMatch(request: MatchRequest, options?: MatchStartOptions): Promise<MatchResult>;
  remote(): RemoteView | null;
  pace(): (PaceStats & Partial<RemotePace>) | null;
  /** Ends the match, or the start that is still loading, as a quit. */
  abort(): void;
  go(): void;
  /** The first frames are on the canvas. */
  ready(): boolean;
  /** Creature models still loading. */
  pending(): number;
  progress(): LoadProgress;
  /** The device's back button: opens or closes the pause sheet. */
  back(): void;
  snapshot(): HandoffSnapshot | null;
  beat(): Liveness | null;
  hero(): HeroSignature | null;
  /** Where on the screen a fighter's head is. Null while the player cannot see it. */
  headOf(slot: number): { x: number; y: number } | null;
  unlock(): void;
  setForeground(foreground: boolean): void;
  dispose(): void;
  info(): MatchPageInfo;
  requestFromLive(setup: LiveSetup): MatchRequest;
}
