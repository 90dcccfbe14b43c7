// The match as the files of this folder see it. `MatchController` builds it and is the only one to know them all.
import type { Lifetime } from '../../../../base/platform/lifetime';
import type { Fighter, Point } from '../../../../game/sim';
import type { MatchModeId } from '../../../../game/wire/match-modes';
import type { EndedBy, MatchResult } from '../../../../game/wire/match-result';
import type { FrameGate } from '../../../kit3d/power/frame-gate';
import type { currentPowerCaps } from '../../../kit3d/power/power-bridge';
import type { CuePlayer } from '../../audio/cue-player';
import type { NetUi } from '../../hud/online/net-ui';
import type { InputReader } from '../../input/input-reader';
import type { CamDebug } from '../../world/camera-debug';
import type { Game3d } from '../../world/game3d';
import type { WorldOptions } from '../../world/match-options';
import type { AppLifecycle } from '../app-lifecycle';
import type { FaultGuard } from '../faults/fault-guard';
import type { MatchLayers } from '../layers/compose';
import type { Cheats } from './qa';
import type { ViewTime } from './view-time';

/**
 * Declares the one object through which the parts of the match controller reach the world, the
 * layers and each other. A part receives it in its constructor or as a first argument and calls
 * its neighbours through it, as the knock-out reaction does with `ending` and `time`. Most of it
 * is readonly; a small group of fields is shared state that parts may write.
 */
export interface MatchControllerOptions extends WorldOptions {
  /** The element "ui". */
  root: HTMLElement;
  lifecycle: AppLifecycle;
  guard?: FaultGuard;
  quickIntro?: boolean;
  onTutStep?(step: number): void;
  onDecided?(result: MatchResult): void;
}

export interface RunningMatch extends Peers {
  readonly options: MatchControllerOptions;
  readonly modeId: MatchModeId;
  readonly game: Game3d;
  readonly layers: MatchLayers;
  /**
   * This and the next two may be undefined, so whoever uses them has to check first.
   */
  readonly netUi: NetUi | undefined;
  readonly cameraDebug: CamDebug | undefined;
  readonly cheats: Cheats | undefined;
  readonly life: Lifetime;
  readonly reader: InputReader;
  readonly cues: CuePlayer;
  readonly time: ViewTime;
  readonly powerCaps: ReturnType<typeof currentPowerCaps>;
  readonly frameGate: FrameGate;
  readonly mouse: Point;
  /**
   * Readonly for the parts, which can ask but not decide; `started` and `ended` below are open to
   * writing.
   */
  readonly playing: boolean;
  readonly disposed: boolean;

  started: boolean;
  ended: boolean;
  clock: number;
  /**
   * Written by the knock-out reaction when the hero falls, as survivors plus one.
   */
  place: number;
  result: MatchResult | null;

  togglePause(): void;
  finish(endedBy: EndedBy): void;
  dispose(): void;
  onDone(result: MatchResult): void;
}

/** What the parts of the controller ask of each other. */
interface Peers {
  readonly prediction: {
    predictFire(aim: number | null): void;
    noteShot(): void;
    showShot(shooter: Fighter, at: Point, angle: number): void;
  };
  /**
   * Readonly at this end only: `MatchPause` itself sets the flag, the others just look at it.
   */
  readonly pause: { readonly userPaused: boolean; closeSheet(): void };
  readonly ending: { check(): void; stamp(kind: 'victory' | 'ko'): void };
  /**
   * Left writable so that parts can add to them. `PaceCounters` reports differences, so setting
   * `fires` or `fairHidden` back would give a negative count.
   */
  readonly counters: Record<'frames' | 'fires' | 'fairHidden' | 'heroFires' | 'heroSupers', number>;
  readonly work: { startWindup(slot: number): void };
  readonly loop: { readonly fps: number };
}
