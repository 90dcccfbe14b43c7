// The record that the files of the creature viewer share.
import type { DirectionalLight, Group, Object3D, PerspectiveCamera, Scene, WebGLRenderer } from 'three';
import type { Send } from '../protocol/envelope';
import type { ImageBox, PlatformEllipse, PreviewKind, TileFraming } from '../protocol/framing';
import type { Evolution } from './evolve/evolution';
import type { Figure } from './figure';
import type { IdleLife } from './idle-life';
import type { CreatureRequest, ViewerQuery } from './query';
import type { Turntable } from './turntable';

/** How one mode places the camera and sizes the creature. */
export interface Framing {
  /** Podium, glow disc or contact shadow: hidden during an attack preview. */
  readonly decor: Object3D | null;
  /** Where the feet stand in the art square, when the framing knows. */
  readonly feet?: number;
  readonly isEasing?: boolean;
  /** For a canvas of this size, with the creature drawn `pull` times as large as would fit. */
  fit(width: number, height: number, pull: number): void;
  update?(dt: number): void;
  /** For inspection: how well the creature stays inside what it was fitted to. */
  audit?(): object;
}

/** The creature on show, and all that goes when the next one comes. */
export interface Exhibit {
  readonly figure: Figure;
  readonly life: IdleLife;
  readonly framing: Framing;
  readonly evolution: Evolution | null;
  /** Shrinks a creature whose hat would leave the frame. */
  hatPull: number;
}

/** Plays attack previews in place of the usual picture. */
interface PreviewPlayer {
  readonly active: boolean;
  run(exhibit: Exhibit, kind: PreviewKind): void;
  update(frameSeconds: number): boolean;
  render(): boolean;
  stop(): void;
}

export interface CreatureView {
  readonly query: ViewerQuery;
  readonly canvas: HTMLCanvasElement;
  readonly renderer: WebGLRenderer;
  readonly scene: Scene;
  /** Holds the figures; the morph makes it swell. */
  readonly world: Group;
  readonly camera: PerspectiveCamera;
  readonly keyLight: DirectionalLight;
  readonly turntable: Turntable;
  readonly send: Send;
  /** Draws every frame for a while. */
  keepAwake(ms?: number): void;

  request: CreatureRequest;
  /** The load to come after the running one. */
  pending: CreatureRequest | null;
  isLoading: boolean;
  /** Set once the creature is ready. */
  exhibit: Exhibit | null;
  isPaused: boolean;
  awakeUntil: number;

  platform: PlatformEllipse;
  imageBox: ImageBox | null;
  tile: TileFraming;
  /** Canvas sizes, as "width x height": the one last fitted to, and the one last told to the host. */
  fittedSize: string;
  reportedSize: string;

  preview: PreviewPlayer | null;
  /** The start of a preview whose code is still being fetched; a cancel takes it away. */
  previewTicket: object | null;
}

export function isRunning(view: CreatureView): boolean {
  return !view.isPaused && !document.hidden;
}

export function sizeOf({ clientWidth, clientHeight }: HTMLCanvasElement): string {
  return `${clientWidth}x${clientHeight}`;
}

export function fitViewer(view: CreatureView, exhibit = view.exhibit): void {
  if (!exhibit) return;
  const { canvas, renderer } = view;
  const [width, height] = [Math.max(1, canvas.clientWidth), Math.max(1, canvas.clientHeight)];
  // Setting a size empties the canvas, even when it is the same.
  if (view.fittedSize !== sizeOf(canvas)) renderer.setSize(width, height, false);
  view.fittedSize = sizeOf(canvas);
  exhibit.framing.fit(width, height, exhibit.hatPull);
}
