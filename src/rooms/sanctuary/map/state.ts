// The open map: where it is looked at, what moves on it and what the player is doing. It exists only while the map
// is on the screen. Everything else in this room may import this file; this file imports none of it.
import type { Lifetime } from '../../../base/platform/lifetime';
import type { FacilityType, Price } from '../../../game/meta/sanctuary/catalogue';
import type { IslandId } from '../../../game/meta/sanctuary/islands';
import type { Point } from '../../../game/meta/sanctuary/shapes';

/** A creature at work, or one of the two builders at a construction. Positions are map pixels, times are seconds. */
export interface Walker extends Point {
  uid: string | null;
  facilityId: number;
  targetX: number;
  targetY: number;
  speed: number;
  phase: number;
  job: string;
  facesRight: boolean;
  isBuilder: boolean;
  /** From 0 to 1: which side of its building it favours. */
  seed: number;
  activity: string;
  step?: WorkStep;
  /** Seconds left of the activity. */
  hold?: number;
  stepCount: number;
  focus?: Point;
}

export interface WorkStep extends Point {
  activity: string;
  seconds: number;
  focus?: Point;
  /** Shown on the way there. */
  travel?: string;
}

/** What is being placed and follows the finger. Without a position it has not been put anywhere yet. */
export interface Placing {
  what:
    | { kind: 'new'; type: FacilityType; cost: Price }
    | { kind: 'moved'; type: string; facilityId: number; level: number; island: IslandId }
    | { kind: 'decoration'; name: string; width: number };
  label: string;
  spot: Point | null;
  isValid: boolean;
  isDragged: boolean;
}

/** A flight of the camera to another zoom and place. */
interface Flight {
  from: { center: Point; scale: number };
  to: { center: Point; scale: number };
  elapsed: number;
  seconds: number;
  arrived?: () => void;
}

export interface MapState {
  readonly outer: HTMLElement;
  readonly canvas: HTMLCanvasElement;
  readonly context: CanvasRenderingContext2D;
  /** Ends when the player leaves the map. */
  readonly lifetime: Lifetime;
  /** In CSS pixels. */
  width: number;
  height: number;
  pixelRatio: number;
  /** A map point shows at (x * scale + offsetX, y * scale * stretch + offsetY). */
  scale: number;
  /** More than 1 where the overview is seen from higher up, to fill an upright screen. */
  stretch: number;
  offsetX: number;
  offsetY: number;
  limits: { smallest: number; largest: number; home: number };
  pan: { minX: number; maxX: number; minY: number; maxY: number };
  walkers: Walker[];
  /** Whose sheet is open. */
  selected: number | null;
  placing: Placing | null;
  draggedWorker: (Point & { uid: string; fromFacility: number }) | null;
  flight: Flight | null;
  /** Seconds of animation. */
  time: number;
  /** From 1 to 6 while the tutorial runs, -1 after it. */
  tutorialStep: number;
  /** Whether the 3D view draws the world in this frame. */
  isDrawnIn3d: boolean;
  /** The 3D view is on its way, and its loading card shows: nothing of the world is drawn meanwhile. */
  isWaitingFor3d: boolean;
  /** Frames drawn since the map opened. */
  frame: number;
}

export type Surface = Pick<MapState, 'outer' | 'canvas' | 'context' | 'lifetime'>;

let openMap: MapState | null = null;
let wakeLoop: () => void = () => {};

/** Nothing stands on it and nothing moves. It has still to be measured and centred. */
export function blankMap({ outer, canvas, context, lifetime }: Surface): MapState {
  return {
    outer,
    canvas,
    context,
    lifetime,
    width: 0,
    height: 0,
    pixelRatio: 1,
    scale: 1,
    stretch: 1,
    offsetX: 0,
    offsetY: 0,
    limits: { smallest: 1, largest: 1, home: 1 },
    pan: { minX: 0, maxX: 0, minY: 0, maxY: 0 },
    walkers: [],
    selected: null,
    placing: null,
    draggedWorker: null,
    flight: null,
    time: 0,
    tutorialStep: -1,
    isDrawnIn3d: false,
    isWaitingFor3d: false,
    frame: 0,
  };
}

/** Null while the map is closed. */
export function mapState(): MapState | null {
  return openMap;
}

/** For the map's own screen: `wake` turns an idle pause into a frame at once. */
export function setMapState(state: MapState | null, wake: () => void = () => {}): void {
  openMap = state;
  wakeLoop = wake;
}

/** After any change that should show at once, and at every input. */
export function wakeMap(): void {
  wakeLoop();
}

type Placement = Pick<MapState, 'scale' | 'stretch' | 'offsetX' | 'offsetY'>;

export function toScreen({ scale, stretch, offsetX, offsetY }: Placement, { x, y }: Point): Point {
  return { x: x * scale + offsetX, y: y * scale * stretch + offsetY };
}

export function toMap({ scale, stretch, offsetX, offsetY }: Placement, { x, y }: Point): Point {
  return { x: (x - offsetX) / scale, y: (y - offsetY) / (scale * stretch) };
}
