// Stick curves and the turn from screen to world. Distances are CSS pixels, angles radians.
import { clamp } from '../../../game/core/numbers';
import type { Point } from '../../../game/sim';

interface StickValue extends Point {
  /** 0..1 */
  mag: number;
}

/** The dead zones grow with the control scale; full deflection does not. */
const STICKS = {
  move: { deadZone: 7, full: 60 },
  aim: { deadZone: 3.5, full: 110 },
} as const;
const SCREEN = { phoneSide: 500, referenceSide: 430, largestScale: 1.5 } as const;

/** A drag becomes a manual aim beyond the first length, and automatic again below the second. */
const MANUAL_AIM = { beyond: 10, releasedBelow: 7 } as const;

export function controlScale(width: number, height: number): number {
  const side = Math.min(width, height);
  return side <= SCREEN.phoneSide ? 1 : clamp(side / SCREEN.referenceSide, 1, SCREEN.largestScale);
}

export function stickCurve(x: number, y: number, deadZone: number, full = 1): StickValue {
  const length = Math.hypot(x, y);
  if (length <= deadZone) return { x: 0, y: 0, mag: 0 };
  const mag = Math.min(1, (length - deadZone) / Math.max(full - deadZone, 1e-6));
  return { x: (x / length) * mag, y: (y / length) * mag, mag };
}

export function stickOf(x: number, y: number, kind: keyof typeof STICKS, scale: number): StickValue {
  return stickCurve(x, y, STICKS[kind].deadZone * scale, STICKS[kind].full);
}

export function worldAim(screenAngle: number, cameraYaw: number): number {
  return screenAngle - cameraYaw;
}

/** A direction on the screen as a direction in the world. */
export function rotate(x: number, y: number, cameraYaw: number): Point {
  const cos = Math.cos(cameraYaw);
  const sin = Math.sin(cameraYaw);
  return { x: cos * x + sin * y, y: -sin * x + cos * y };
}

/** Four direction buttons as a direction of length 1, or none. */
export function padDirection(left: boolean, right: boolean, up: boolean, down: boolean): Point {
  const x = Number(right) - Number(left);
  const y = Number(down) - Number(up);
  const length = Math.hypot(x, y) || 1;
  return { x: x / length, y: y / length };
}

/** One finger on the aim stick. */
export class AimDrag {
  dx = 0;
  dy = 0;
  manual = false;
  private peak: Point = { x: 0, y: 0 };

  constructor(private readonly start: Point) {}

  /** Says whether the drag has just become a manual aim. */
  moveTo(x: number, y: number): boolean {
    this.dx = x - this.start.x;
    this.dy = y - this.start.y;
    const length = Math.hypot(this.dx, this.dy);
    if (length > Math.hypot(this.peak.x, this.peak.y)) this.peak = { x: this.dx, y: this.dy };
    const wasManual = this.manual;
    this.manual = wasManual ? length >= MANUAL_AIM.releasedBelow : length > MANUAL_AIM.beyond;
    return this.manual && !wasManual;
  }

  /** The drag that counts. A thumb that springs back as it lifts still shoots where it aimed. */
  releaseAt(x: number, y: number): Point {
    this.moveTo(x, y);
    return !isAimed(this.dx, this.dy) && isAimed(this.peak.x, this.peak.y)
      ? this.peak
      : { x: this.dx, y: this.dy };
  }
}

export function isAimed(dx: number, dy: number): boolean {
  return Math.hypot(dx, dy) > MANUAL_AIM.beyond;
}
