// Paints a glyph in its own units: the origin in the middle, y downwards, shapes as SVG path data.

import { shadeColour } from '../../../../game/core/colour';
import { INK, type Paint, type Pen, type Stops, withStops } from '../../../fx2d/canvas';

type Point = readonly [x: number, y: number];

export class Easel {
  constructor(
    private readonly pen: Pen,
    /** The particle's colour. */
    readonly colour: string,
  ) {
    pen.lineCap = 'round';
    pen.lineJoin = 'round';
  }

  tint(amount: number): string {
    return shadeColour(this.colour, amount);
  }

  /** The usual run of a lit body: a light shade, the colour itself at `middle`, a dark shade. */
  shaded(light: number, middle: number, dark: number): Stops {
    return [
      [0, this.tint(light)],
      [middle, this.colour],
      [1, this.tint(dark)],
    ];
  }

  linear(from: Point, to: Point, stops: Stops): CanvasGradient {
    return withStops(this.pen.createLinearGradient(...from, ...to), stops);
  }

  radial(from: Point, to: Point, radius: number, stops: Stops, innerRadius = 0): CanvasGradient {
    return withStops(this.pen.createRadialGradient(...from, innerRadius, ...to, radius), stops);
  }

  fill(path: string, paint: Paint): void {
    this.pen.fillStyle = paint;
    this.pen.fill(new Path2D(path));
  }

  line(path: string, width: number, paint: Paint): void {
    this.pen.lineWidth = width;
    this.pen.strokeStyle = paint;
    this.pen.stroke(new Path2D(path));
  }

  /** Filled and outlined. */
  body(path: string, paint: Paint, outlineWidth: number, outline = INK): void {
    this.fill(path, paint);
    this.line(path, outlineWidth, outline);
  }

  /** Paints once as given and once mirrored. */
  bothSides(paint: () => void): void {
    for (const side of [-1, 1]) this.within(() => this.pen.scale(side, 1), paint);
  }

  turned(angle: number, paint: () => void): void {
    this.within(() => this.pen.rotate(angle), paint);
  }

  /** Paints so many times, turned evenly around the middle. */
  around(times: number, paint: () => void): void {
    for (let step = 0; step < times; step++) this.turned((2 * Math.PI * step) / times, paint);
  }

  private within(setUp: () => void, paint: () => void): void {
    this.pen.save();
    setUp();
    paint();
    this.pen.restore();
  }
}

export function oval(x: number, y: number, radiusX: number, radiusY = radiusX, tilt = 0): string {
  const [across, down] = [radiusX * Math.cos(tilt), radiusX * Math.sin(tilt)];
  const half = `A${radiusX} ${radiusY} ${(tilt * 180) / Math.PI} 0 1`;
  return `M${x - across} ${y - down}${half} ${x + across} ${y + down}${half} ${x - across} ${y - down}Z`;
}

/** Around the origin, clockwise, less than half a turn. */
export function arc(radius: number, from: number, to: number): string {
  const at = (angle: number) => `${radius * Math.cos(angle)} ${radius * Math.sin(angle)}`;
  return `M${at(from)}A${radius} ${radius} 0 0 1 ${at(to)}`;
}

export function white(opacity: number): string {
  return `rgba(255,255,255,${opacity})`;
}
