// Where the touch controls sit on a screen. All values are CSS pixels.
import { clamp, finiteOr } from '../../../game/core/numbers';
import type { Circle, Point } from '../../../game/sim';
import type { ControlName, ControlOffsets } from '../../../game/wire/match-request';
import { controlScale } from './sticks';

export interface ControlLayout {
  /** Control scale. */
  s: number;
  pad: number;
  baseR: number;
  knobR: number;
  move: Point;
  aim: Point;
  /**
   * Null unless the options ask for specials.
   */
  special: Circle | null;
  superB: Circle;
  dash: Circle;
}

interface LayoutOptions {
  /**
   * Lifts the sticks, and the button row with them.
   */
  safeBot?: number;
  /** The safe-area inset on the side of the aim stick. */
  safeSide?: number;
  /**
   * With specials the special takes the place next to the dash and the super moves to the inner
   * one.
   */
  specials?: boolean;
  lefty?: boolean;
  /** The app's offsets when absent. */
  offsets?: ControlOffsets | null;
}

interface Metrics {
  width: number;
  height: number;
  pad: number;
  baseR: number;
  buttonR: number;
  dashR: number;
  safeBot: number;
  /** The dash button's centre goes no further right. */
  lastDashX: number;
}

/** `outer` is the button next to the dash; `inner` is used only when there are specials. */
interface Places {
  move: Point;
  aim: Point;
  /**
   * One height for the whole button row.
   */
  rowY: number;
  innerX: number;
  outerX: number;
  dashX: number;
}

/**
 * Pixels at scale 1, except `dashShare`, which is a share of the button's radius: 0.88 * 30 =
 * 26.4.
 */
const SIZES = { pad: 14, base: 52, knob: 26, button: 30, dashShare: 0.88 } as const;
/**
 * These distances, like the portrait ones, are added without the control scale.
 */
const LANDSCAPE = {
  tabletSide: 700,
  stickGap: 18,
  floorGap: 12,
  rowGap: 14,
  buttonInset: 34,
  dashGap: 10,
} as const;
const PORTRAIT = { stickGap: 18, rowLift: 76, leastSpread: 42, dashGap: 8 } as const;
const CONTROLS: readonly ControlName[] = ['move', 'aim', 'special', 'superB', 'dash'];

/**
 * Shared by every layout that is given no offsets of its own.
 */
let hostOffsets: ControlOffsets | null = null;

/**
 * An empty object counts as none. The object is kept, not copied, so later changes to it show in
 * the next layout.
 */
export function setControlOffsets(offsets: ControlOffsets | null | undefined): void {
  hostOffsets = offsets && Object.keys(offsets).length > 0 ? offsets : null;
}

export function controlOffsetsText(): string {
  return hostOffsets ? JSON.stringify(hostOffsets) : '';
}

export function layoutControls(width: number, height: number, options: LayoutOptions = {}): ControlLayout {
  // Only absent offsets fall back to the app's; null asks for a layout without any.
  const { safeBot = 0, safeSide = 0, offsets = hostOffsets } = options;
  const scale = controlScale(width, height);
  const [pad, baseR, buttonR] = [SIZES.pad * scale, SIZES.base * scale, SIZES.button * scale];
  const dashR = SIZES.dashShare * buttonR;
  const metrics = {
    width,
    height,
    pad,
    baseR,
    buttonR,
    dashR,
    safeBot,
    lastDashX: width - Math.max(pad, safeSide + 4) - dashR,
  };
  // A square screen counts as portrait.
  const { move, aim, rowY, innerX, outerX, dashX } = width > height ? landscape(metrics) : portrait(metrics);
  // Serves as either the special or the super, never both, so the loop below moves it only once.
  const outer = { x: outerX, y: rowY, r: buttonR };
  const layout: ControlLayout = {
    s: scale,
    pad,
    baseR,
    knobR: SIZES.knob * scale,
    move,
    aim,
    special: options.specials ? outer : null,
    superB: options.specials ? { x: innerX, y: rowY, r: buttonR } : outer,
    dash: { x: dashX, y: rowY, r: dashR },
  };
  // Moves the fresh objects in place. Only a control with an offset is clamped, by its own radius,
  // so that it stays whole on screen.
  for (const name of CONTROLS) {
    const control: (Point & { r?: number }) | null = layout[name];
    if (!control) continue;
    const offset = offsets?.[name];
    const radius = control.r ?? baseR;
    if (offset) {
      control.x = clamp(control.x + finiteOr(offset.dx, 0), radius, width - radius);
      control.y = clamp(control.y + finiteOr(offset.dy, 0), radius, height - radius);
    }
    // Comes after the offset, so a drag is mirrored too: 20 to the left becomes 20 to the right.
    if (options.lefty) control.x = width - control.x;
  }
  return layout;
}

function landscape({ width, height, pad, baseR, buttonR, dashR, safeBot, lastDashX }: Metrics): Places {
  const tablet = height > LANDSCAPE.tabletSide;
  // At 844 wide a phone gives 0.14 * 844 = 118.16; at 1366 a tablet gives 136.6. The line below
  // keeps the stick's base clear of the edge when this is too little.
  const reach = tablet ? Math.max(Math.min(0.1 * width, 200), 96) : Math.min(0.14 * width, 168);
  const inset = Math.max(pad + baseR + LANDSCAPE.stickGap, reach);
  const y = height - safeBot - (tablet ? 0.16 * height : pad + baseR + LANDSCAPE.floorGap);
  const outerX = width - inset - LANDSCAPE.buttonInset;
  // The dash alone gives way at `lastDashX`, which narrows its gap to the outer button.
  return {
    move: { x: inset, y },
    aim: { x: width - inset, y },
    rowY: y - baseR - buttonR - LANDSCAPE.rowGap,
    innerX: inset + LANDSCAPE.buttonInset,
    outerX,
    dashX: Math.min(outerX + buttonR + LANDSCAPE.dashGap + dashR, lastDashX),
  };
}

function portrait({ width, height, pad, baseR, buttonR, dashR, safeBot, lastDashX }: Metrics): Places {
  const inset = pad + baseR + PORTRAIT.stickGap;
  const y = height - inset - safeBot;
  // The inner and outer buttons stand two spreads apart, which leaves at least 10 pixels between
  // their rims.
  const spread = Math.max(PORTRAIT.leastSpread, buttonR + 5);
  const toDash = buttonR + PORTRAIT.dashGap + dashR;
  // Here the whole row moves left to make room, so the dash keeps its gap. At scale 1, 390 wide
  // and without insets, 349.6 - 64.4 = 285.2 wins over 348, and the dash lands on 349.6.
  const outerX = Math.min(width - inset + spread, lastDashX - toDash);
  return {
    move: { x: inset, y },
    aim: { x: width - inset, y },
    rowY: y - baseR - PORTRAIT.rowLift,
    innerX: outerX - 2 * spread,
    outerX,
    dashX: outerX + toDash,
  };
}
