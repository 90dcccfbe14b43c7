// A wheel of sectors: painted once, then turned as a whole. Angles begin at the right and grow clockwise.
import type { Lifetime } from '../../../base/platform/lifetime';
import { reducedMotion } from '../../../base/ui/feel';
import { shadeColour } from '../../../game/core/colour';
import { clamp01, TAU } from '../../../game/core/numbers';
import { fillDisc, INK, isLoaded, type Pen, stamp, withStops } from '../../../stage/fx2d/canvas';
import { hudFont, outlinedLabel, strokeArc, strokeWith, traceLine } from '../../../stage/fx2d/strokes';

export interface Sector {
  colour: string;
  picture: HTMLImageElement | null;
  /** Stands in while the picture is missing. */
  initial: string;
  text?: string;
}

export interface Spin {
  /** Where it ends, whole turns included. */
  angle: number;
  ms: number;
  /** A border between two sectors has passed the pointer. `speed` is in radians for each sixtieth of a second. */
  onTick?(speed: number): void;
}

/** The dial is drawn in a square of this side, whatever its size on the screen. */
const SIDE = 260;
const RADIUS = 118;
const GOLD = { light: '#fff0a8', plain: '#ffc62e', dark: '#b86a12' };
const MOST_PIXEL_RATIO = 3;
const FRAME_MS = 16.67;
const REDUCED_MOTION_MS = 600;

/** At which the middle of a sector stands under the pointer at the top, after some whole turns. */
export function landingAngle(sector: number, sectors: number, turns: number): number {
  return turns * TAU + ((1.75 * TAU - ((sector + 0.5) * TAU) / sectors) % TAU);
}

export function paintDial(canvas: HTMLCanvasElement, sectors: readonly Sector[]): void {
  canvas.width = Math.round((canvas.clientWidth || SIDE) * Math.min(MOST_PIXEL_RATIO, devicePixelRatio || 1));
  canvas.height = canvas.width;
  const pen = canvas.getContext('2d');
  if (!pen) return;
  pen.scale(canvas.width / SIDE, canvas.width / SIDE);
  pen.translate(SIDE / 2, SIDE / 2);
  const arc = TAU / sectors.length;
  for (const sector of sectors) {
    paintSector(pen, sector, arc);
    pen.rotate(arc);
  }
  strokeArc(pen, INK, 20, 0, 0, RADIUS);
  strokeArc(
    pen,
    withStops(pen.createRadialGradient(0, 0, RADIUS - 7, 0, 0, RADIUS + 7), [
      [0, GOLD.dark],
      [0.4, GOLD.plain],
      [1, GOLD.light],
    ]),
    14,
    0,
    0,
    RADIUS,
  );
  for (const _ of sectors) {
    fillDisc(pen, '#fffbe6', RADIUS, 0, 4.5);
    strokeWith(pen, GOLD.dark, 1.5);
    pen.rotate(arc);
  }
}

/** Settles when the wheel stands, and never if `lifetime` ends first. */
export function spinDial(
  canvas: HTMLElement,
  sectors: number,
  { angle, ms, onTick }: Spin,
  lifetime: Lifetime,
): Promise<void> {
  const bordersAt = (turned: number) => Math.floor(turned / (TAU / sectors));
  if (reducedMotion()) {
    canvas.style.rotate = `${angle}rad`;
    return lifetime.wait(REDUCED_MOTION_MS);
  }
  let began: number | undefined;
  let last = { now: 0, turned: 0 };
  return new Promise((resolve) => {
    lifetime.frames((now) => {
      began ??= now;
      const progress = clamp01((now - began) / ms);
      const turned = angle * (1 - (1 - progress) ** 5);
      canvas.style.rotate = `${turned}rad`;
      if (bordersAt(turned) !== bordersAt(last.turned))
        onTick?.((turned - last.turned) / Math.min(3, (now - last.now) / FRAME_MS));
      last = { now, turned };
      if (progress === 1) resolve();
      return progress < 1;
    });
  });
}

function paintSector(pen: Pen, { colour, picture, initial, text }: Sector, arc: number): void {
  traceLine(pen, 0, 0);
  pen.arc(0, 0, RADIUS, 0, arc);
  pen.closePath();
  pen.fillStyle = withStops(pen.createRadialGradient(0, 0, 16, 0, 0, RADIUS), [
    [0, shadeColour(colour, -0.5)],
    [0.75, colour],
  ]);
  pen.fill();
  strokeWith(pen, GOLD.light, 1.5);
  pen.save();
  pen.rotate(arc / 2 + Math.PI / 2);
  const [out, half] = text ? [0.58 * RADIUS, 14] : [0.62 * RADIUS, 27];
  pen.font = hudFont(text ? 15 : 26);
  if (isLoaded(picture)) stamp(pen, picture, 0, -out, half);
  else outlinedLabel(pen, '#fff', initial.charAt(0).toUpperCase(), 0, -out);
  if (text) outlinedLabel(pen, '#fff', text, 0, -0.81 * RADIUS);
  pen.restore();
}
