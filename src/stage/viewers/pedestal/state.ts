// The records of the pedestal host. One viewer is live at a time.

import type { Lifetime } from '../../../base/platform/lifetime';
import type { SpeciesId } from '../../../game/rules/creatures';
import type { ScreenRect } from '../../gate/viewers/placement';
import type { LayoutMemory } from '../host/frame';
import type { FigureBox, PlatformEllipse, TileFraming } from '../protocol/framing';

export interface PedestalOptions {
  /** Names the surface; "creature-detail", "home" and "lobby" are treated specially. */
  key?: string;
  /** Priority in the viewer registry. */
  pri?: number;
  /** Instead of the season's hat. */
  hat?: string | null;
}

/** What the viewer last said about its figure on the podium. */
interface BoxReply {
  live: FigureBox;
  still: FigureBox;
  plat: PlatformEllipse;
}

/** How the art image has been moved to meet the platform or the live model. */
export interface ArtShift {
  /** The image's rectangle before it was first scaled. */
  origin?: ScreenRect;
  /** Downwards, to stand on the detail screen's pedestal. */
  dy: number;
  tx: number;
  ty: number;
  scale: number;
}

/** A frame and its place in the registry: a viewer's own, or the pool's. */
export interface Seat {
  frame: HTMLIFrameElement;
  /** Set on the pool's frame: the number of the load that replies must answer. */
  seq?: number;
  /** The page is loaded already and takes the creature by message. */
  isReused: boolean;
  /** The viewer has ended. */
  leave(): void;
  /** The viewer has failed, so the frame is not to be trusted again. */
  spoil?(): void;
  onReady?(): void;
}

export interface PedestalViewer {
  readonly frame: HTMLIFrameElement;
  readonly img: HTMLImageElement;
  readonly key: string;
  readonly sp: SpeciesId;
  /** "a", "b" or "c". */
  readonly stage: string;
  /** Empty without one. */
  readonly hat: string;
  readonly isOnPodium: boolean;
  readonly isInTile: boolean;
  done: boolean;
  /** The viewer has reported ready. */
  shown: boolean;
  /** The frame is visible over the image. */
  laidOut: boolean;
  /** The image is on screen, so the viewer draws. */
  running: boolean;

  readonly seat: Seat;
  readonly life: Lifetime;
  /** The caller's fallback. */
  readonly fallback?: () => void;
  /** Wraps a callback so that its exception fails this viewer. */
  guard<Values extends unknown[]>(
    work: (...values: Values) => unknown,
    label: string,
  ): (...values: Values) => void;

  /** The image's vertical object position, 0 to 1. */
  readonly objY: number;
  readonly layoutMemory: LayoutMemory;
  feet: number;
  plat?: PlatformEllipse;
  tl?: TileFraming;
  /** The layout values last sent. */
  sent: string;
  box?: BoxReply;
  framed: { width: number; height: number };

  /** The painted art that a still replaced, and that still's opaque box. */
  art0?: string;
  stillBox?: FigureBox;
  shift?: ArtShift;
  revealTries: number;
  isRevealing: boolean;
  lastPoke: number;

  /** An attack preview runs, and the frame covers its whole stage. */
  previewing: boolean;
  cancelPreviewLimit?(): void;
}

export const DETAIL_KEY = 'creature-detail';
export const SURFACE = 'pedestal3d';

export const host: { active: PedestalViewer | null; lastRefusal: string } = { active: null, lastRefusal: '' };

export function announce(
  event: 'mv-pedestal-live' | 'mv-pedestal-gone' | 'mv-atk-preview',
  detail: object,
): void {
  document.dispatchEvent(new CustomEvent(event, { detail }));
}
