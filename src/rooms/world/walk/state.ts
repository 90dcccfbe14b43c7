// A walk on the screen: the pure walk, the place it is in, and all that only its drawing and its controls need.
import type { Lifetime } from '../../../base/platform/lifetime';
import { growthBeyondLaptop } from '../../../base/ui/growth';
import type { Roamer, Round, Spot } from '../../../game/meta/world/field';
import type { Scenery } from '../../../game/meta/world/regions';
import type { Walk } from '../../../game/meta/world/walk';
import type { Pen } from '../../../stage/fx2d/canvas';
import type { VfxFloat } from '../../../stage/fx2d/feedback';
import { type ControlLayout, layoutControls } from '../../../stage/match3d/input/control-layout';

export interface Place extends Scenery {
  /** Names its pictures. */
  id: string;
  name: string;
}

/** Lives on the canvas, and does not move with the camera. */
export interface Mote extends Spot {
  vx: number;
  vy: number;
  r: number;
  life: number;
  maxLife: number;
  colour: string;
  shape: 'leaf' | 'spark' | 'circle';
}

interface Stick {
  pointerId: number;
  /** Where the thumb came down, how far it has pulled the knob, and what that means for the walker. */
  origin: Spot;
  knob: Spot;
  deflection: Spot;
}

/** The canvas in CSS pixels. */
export interface View {
  width: number;
  height: number;
  pixelRatio: number;
  safeTop: number;
  safeBottom: number;
  controls: ControlLayout;
  /** The touch controls stop growing at a tablet's size; what is read and clicked grows on with a monitor. */
  growth: number;
  exit: Round;
}

export interface Exploration extends Walk {
  place: Place;
  /** Ends when the walk leaves the screen. */
  lifetime: Lifetime;
  pen: Pen;
  view: View;
  cam: Spot;
  /** What the ground's y is squashed by: less than 1 over the 3D view. */
  tilt: number;
  /** How much the panel and the stick show, and when that was last looked at, in seconds of the walk. */
  covers: { panel: number; stick: number; at: number };
  floats: VfxFloat[];
  motes: Mote[];
  /** Those that the player was last told to catch. */
  near: Set<Roamer>;
  /** In lower case. */
  keys: Set<string>;
  stick?: Stick;
  /** Nobody moves yet, and no time passes: a race begins when the player can see it. */
  isWaiting?: boolean;
  hasSeenPrismatic?: boolean;
}

/** Where the panels begin, below the device's own edge. */
export const HUD_TOP = 24;
const MOST_PIXEL_RATIO = 2;
const EXIT = { x: 32, belowTop: 18, r: 20 };

export function project(
  { cam, view, tilt }: Pick<Exploration, 'cam' | 'tilt'> & { view: Pick<View, 'width' | 'height'> },
  { x, y }: Spot,
): Spot {
  return { x: x - cam.x + view.width / 2, y: (y - cam.y) * tilt + view.height / 2 };
}

export function isInView({ width, height }: View, { x, y }: Spot, margin = 0): boolean {
  return x >= -margin && x <= width + margin && y >= -margin && y <= height + margin;
}

/** `edges` is an element whose padding is the device's own edges. */
export function measureView(canvas: HTMLElement, edges: Element): View {
  const { width, height } = canvas.getBoundingClientRect();
  const { paddingTop, paddingBottom, paddingLeft } = getComputedStyle(edges);
  const [safeTop, safeBottom, safeLeft] = [paddingTop, paddingBottom, paddingLeft].map(
    (edge) => Number.parseInt(edge, 10) || 0,
  );
  const controls = layoutControls(width, height, { safeBot: safeBottom, offsets: null });
  const growth = growthBeyondLaptop();
  const exit = {
    x: EXIT.x * growth + safeLeft,
    y: (HUD_TOP + EXIT.belowTop) * growth + safeTop,
    r: Math.round(EXIT.r * controls.s * growth),
  };
  return {
    width,
    height,
    pixelRatio: Math.min(MOST_PIXEL_RATIO, devicePixelRatio || 1),
    safeTop,
    safeBottom,
    controls,
    growth,
    exit,
  };
}
